/*
 * Shows a button with the current choice and a native popover with the rows to choose from. The
 * browser itself opens and closes the popover through `popoverTarget`, and `isOpen` only follows
 * it. A click on a row runs `onChoose` through `useSingleFlight`; until its promise settles, the
 * button and all rows are disabled. The list is then hidden if the answer was true and left alone
 * if it was false.
 */
import { Check, ChevronDown, LoaderCircle, type LucideIcon } from 'lucide-react'
import { type ReactNode, useId, useRef, useState } from 'react'
import { useHiddenWhenLeft } from '@/ui/floating'
import { useSingleFlight } from '@/ui/useSingleFlight'

/**
 * What a wrapper such as `TenantSwitcher` accepts from its own caller and hands on unchanged.
 */
export interface SwitcherProps {
  /** The edge of the button with which the open list aligns. */
  dropdownAlign?: 'left' | 'right'
  /** In a narrow window the symbol alone stays, and the name is its tooltip. */
  makesRoom?: boolean
}

interface SwitcherRow {
  /**
   * Goes to `onChoose` and is the React key, so it must be unique among the rows.
   */
  id: string
  name: ReactNode
  detail?: ReactNode
  /**
   * Adds the tick and the colour only. The row can still be clicked unless `isFixed` is set too.
   */
  isCurrent: boolean
  /** Can't be chosen. */
  isFixed?: boolean
}

interface SwitcherMenuProps extends SwitcherProps {
  icon: LucideIcon
  current: string
  /**
   * Stands before the current name in the button's tooltip, as in 'tooltip: name'. Without it the
   * name stands alone.
   */
  tooltip?: string
  title: string
  rows: readonly SwitcherRow[]
  /** Returns whether the list may close. */
  onChoose: (id: string) => Promise<boolean>
}

/**
 * A button in the header that names the current branch or business, and the list to change it. One change runs at a
 * time.
 */
export function SwitcherMenu({
  icon: Icon,
  current,
  tooltip,
  title,
  rows,
  onChoose,
  dropdownAlign = 'left',
  makesRoom = false,
}: SwitcherMenuProps) {
  // A copy of the popover's state for `aria-expanded`. Setting it would neither open nor close the
  // list.
  const [isOpen, setOpen] = useState(false)
  const { busy: isBusy, run } = useSingleFlight()
  // Ties the button to its own list, so several switchers can share a page.
  const listId = useId()
  const list = useRef<HTMLDivElement>(null)
  useHiddenWhenLeft(list)

  const choose = (id: string) =>
    run(async () => {
      // The component may be gone by the time the change ends, hence the `?.`. Hiding the popover
      // fires its toggle event, and that sets `isOpen` to false.
      if (await onChoose(id)) list.current?.hidePopover()
    })
  // The spinner is also visible in a narrow window, where `makesRoom` hides the arrow.
  const Chevron = isBusy ? LoaderCircle : ChevronDown
  // An 'auto' popover closes on Escape or on a click outside without any code here, and it lies
  // above the page, so the header can't clip it.
  return (
    <>
      <button
        type="button"
        popoverTarget={listId}
        title={[tooltip, current].filter(Boolean).join(': ')}
        aria-haspopup="true"
        aria-expanded={isOpen}
        disabled={isBusy}
        className={`relative flex h-8 min-w-10 items-center gap-2 rounded-md px-2 text-muted text-sm hover:bg-sunken hover:text-ink ${makesRoom ? 'justify-center min-[1440px]:min-w-32' : 'lg:min-w-32'}`}
      >
        <Icon className="size-4 shrink-0" aria-hidden />
        <span className={`max-w-[150px] truncate ${makesRoom ? 'max-[1440px]:sr-only' : ''}`}>{current}</span>
        <Chevron
          className={`size-4 shrink-0 ${isBusy ? 'animate-spin' : makesRoom ? 'max-[1440px]:hidden' : ''}`}
          aria-hidden
        />
      </button>
      <div
        ref={list}
        id={listId}
        popover="auto"
        className={`inset-auto mt-1 w-72 rounded-lg border border-line bg-raised text-ink shadow-raised [-webkit-app-region:no-drag] ${dropdownAlign === 'right' ? '[position-area:bottom_span-left]' : '[position-area:bottom_span-right]'}`}
        onBeforeToggle={event => setOpen(event.newState === 'open')}
      >
        <p className="border-line border-b px-4 py-2 font-medium text-sm">{title}</p>
        <ul className="max-h-64 overflow-y-auto p-1">
          {rows.map(({ id, name, detail, isCurrent, isFixed }) => (
            <li key={id}>
              <button
                type="button"
                aria-current={isCurrent}
                disabled={isBusy || isFixed}
                className={`flex w-full items-start gap-2 rounded-md px-3 py-2 text-left hover:bg-sunken ${isCurrent ? 'bg-accent-soft' : ''}`}
                onClick={() => choose(id)}
              >
                <span className="min-w-0 flex-1">
                  <span className="font-medium">{name}</span>
                  {detail && <span className="block text-muted text-xs">{detail}</span>}
                </span>
                {isCurrent && <Check className="size-4 shrink-0 text-accent" aria-hidden />}
              </button>
            </li>
          ))}
        </ul>
      </div>
    </>
  )
}
