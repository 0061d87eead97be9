import type { LucideIcon } from 'lucide-react'
import { type ComponentProps, type FocusEvent, type MouseEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'

const PLACES = { lower: 'bottom-6', upper: 'bottom-20' }

interface MarginButtonProps extends Pick<ComponentProps<'button'>, 'ref' | 'onFocus' | 'onClick'> {
  /** The two places lie one above the other. */
  place: keyof typeof PLACES
  icon: LucideIcon
  text: string
  /** The button's accessible name. */
  label: string
  /** The number of unread chats, in three characters at most. */
  count?: string
}

/**
 * Opens a panel that floats over every page. The button stands in the margin that each page keeps free at its left
 * edge, and covers a part of the page only while it is hovered or focused.
 */
export const MarginButton = ({ place, icon: Icon, text, label, count, ...button }: MarginButtonProps) => (
  <button
    type="button"
    aria-label={label}
    className={`group absolute left-0 z-40 flex h-12 w-6 flex-col items-center justify-center gap-0.5 rounded-r-md border border-line-strong border-l-0 bg-raised font-medium text-ink shadow-raised -outline-offset-2 hover:w-auto hover:flex-row hover:gap-2 hover:px-5 focus-visible:w-auto focus-visible:flex-row focus-visible:gap-2 focus-visible:px-5 ${PLACES[place]}`}
    {...button}
  >
    <Icon className="size-4 shrink-0 text-accent-ink" aria-hidden />
    <span className="hidden group-hover:inline group-focus-visible:inline">{text}</span>
    {count && (
      <span className="rounded-sm bg-red px-px font-semibold text-2xs text-on-tone tabular-nums tracking-tighter">
        {count}
      </span>
    )}
  </button>
)

/**
 * The state of a panel that its `MarginButton` replaces while it is closed. Closing returns the focus to the field that
 * had it before, so that the user can go on typing there.
 */
export function useMarginPanel(startsOpen: boolean | (() => boolean) = false) {
  const [isOpen, setOpen] = useState(startsOpen)
  const button = useRef<HTMLButtonElement>(null)
  const focusedBefore = useRef<Element>(undefined)
  const isPressedByKey = useRef(false)
  const onFocus = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (!relatedTarget || currentTarget.contains(relatedTarget)) return
    focusedBefore.current = relatedTarget
    isPressedByKey.current = false
  }
  return {
    isOpen,
    setOpen,
    close() {
      // The button must be rendered before it can take the focus.
      flushSync(() => setOpen(false))
      const before = isPressedByKey.current ? button.current : focusedBefore.current
      if (before instanceof HTMLElement) before.focus({ preventScroll: true })
    },
    button: {
      ref: button,
      onFocus,
      onClick({ detail }: MouseEvent) {
        isPressedByKey.current = detail === 0
        setOpen(true)
      },
    },
    panel: { onFocus },
  }
}
