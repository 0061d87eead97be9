import type { LucideIcon } from 'lucide-react'
import { type Ref, useRef, useState } from 'react'
import { flushSync } from 'react-dom'

const PLACES = { lower: 'bottom-6', upper: 'bottom-20' }

interface MarginButtonProps {
  ref: Ref<HTMLButtonElement>
  /** Where it waits: one above the other. */
  place: keyof typeof PLACES
  icon: LucideIcon
  text: string
  /** Its accessible name. */
  label: string
  /** What is new behind it, in three characters at most. */
  count?: string
  onClick: () => void
}

/**
 * Opens what floats over every page. It waits in the margin that each page keeps free at its left edge, and grows over
 * the page only while somebody reaches for it.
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

/** A panel in whose place its button waits while it is closed. Whoever closes it finds the focus on the button. */
export function useMarginPanel(startsOpen: boolean | (() => boolean) = false) {
  const [isOpen, setOpen] = useState(startsOpen)
  const button = useRef<HTMLButtonElement>(null)
  const close = () => {
    // The button must be there again before it can take the focus.
    flushSync(() => setOpen(false))
    button.current?.focus()
  }
  return { isOpen, setOpen, close, button }
}
