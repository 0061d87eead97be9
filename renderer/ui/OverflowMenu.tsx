/*
 * Renders a button and, while `opening` is set, a portalled menu beside it. Opening records which
 * item to focus and which content widths were reached; the menu is then rendered invisibly,
 * measured, placed and only then focused. Keys move among the usable items found in the DOM.
 * Choosing an item, Tab and Escape close the menu and give the focus back to the button, while a
 * press elsewhere, a scroll that moves the button, a resize or a new dialog just closes it.
 */
import { Ellipsis, type LucideIcon } from 'lucide-react'
import {
  type KeyboardEvent,
  type RefObject,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { createPortal } from 'react-dom'
import { buttonClass } from './Button'
import type { ContainerBreakpoint } from './containerWidth'
import { useFloatingHost } from './floating'
import { itemForKey } from './menuKeys'
import { menuPlace } from './menuPlace'

/**
 * `key` must be unique within a menu: it identifies the row for React and tells the menu when its
 * set of items has changed.
 */
export interface MenuItem {
  key: string
  label: string
  /** Explains the consequences, in small type under the label. */
  note?: string
  icon?: LucideIcon
  onClick: () => void
  disabled?: boolean
  title?: string
  danger?: boolean
  /** For a colour with a meaning, such as that of a status. */
  className?: string
  /** Shown only while the content is narrower than this. */
  visibleBelow?: ContainerBreakpoint
}

interface OverflowMenuProps {
  items: readonly MenuItem[]
  label?: string
  icon?: LucideIcon
  iconOnly?: boolean
  className?: string
}

/**
 * Taken once per opening, so the items don't come and go with the content width while the menu is
 * open.
 */
interface Opening {
  /** The item that gets the focus. */
  aim: 'first' | 'last'
  /** The content widths reached when the menu opened. */
  widths: readonly string[]
}

/** A button with further actions behind it. */
export function OverflowMenu({
  items,
  label = 'Daha fazla',
  icon: Icon = Ellipsis,
  iconOnly = false,
  className = '',
}: OverflowMenuProps) {
  const id = useId()
  const trigger = useRef<HTMLButtonElement>(null)
  const [opening, setOpening] = useState<Opening | null>(null)

  // Without a content area or its `data-cw`, the widths are empty and every item is shown. With
  // `data-cw="a b"`, an item whose `visibleBelow` is `b` is left out, as that width has been
  // reached.
  const open = (aim: Opening['aim']) => {
    const area = trigger.current?.closest<HTMLElement>('[data-content-area]')
    setOpening({ aim, widths: area?.dataset.cw?.split(' ') ?? [] })
  }
  const openWithArrow = (event: KeyboardEvent) => {
    if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return
    // Otherwise the arrow key would also scroll the page.
    event.preventDefault()
    open(event.key === 'ArrowDown' ? 'first' : 'last')
  }

  return (
    <div className={className}>
      <button
        ref={trigger}
        type="button"
        id={`${id}-trigger`}
        aria-haspopup="menu"
        aria-expanded={opening !== null}
        aria-controls={opening ? `${id}-menu` : undefined}
        aria-label={iconOnly ? label : undefined}
        title={iconOnly ? label : undefined}
        className={buttonClass({ look: iconOnly ? 'quiet' : 'secondary', size: 'sm' })}
        onClick={event => {
          // Keeps the press from also triggering a click handler around the button, such as that
          // of a table row.
          event.stopPropagation()
          if (opening) setOpening(null)
          else open('first')
        }}
        onKeyDown={openWithArrow}
      >
        <Icon size={16} aria-hidden />
        {!iconOnly && label}
      </button>
      {opening && (
        <Menu
          id={id}
          trigger={trigger}
          opening={opening}
          items={items.filter(({ visibleBelow }) => !visibleBelow || !opening.widths.includes(visibleBelow))}
          onClose={() => setOpening(null)}
        />
      )}
    </div>
  )
}

interface MenuProps {
  id: string
  trigger: RefObject<HTMLButtonElement | null>
  opening: Opening
  items: readonly MenuItem[]
  onClose: () => void
}

/**
 * Read from the DOM at each call, so the order is the visible one and disabled items are skipped.
 * Gives an empty array before the menu exists.
 */
const usableItems = (menu: HTMLElement | null) => [
  ...(menu?.querySelectorAll<HTMLElement>('[role="menuitem"]:not(:disabled)') ?? []),
]

function Menu({ id, trigger, opening, items, onClose }: MenuProps) {
  const host = useFloatingHost()
  const menu = useRef<HTMLDivElement>(null)
  const [place, setPlace] = useState<ReturnType<typeof menuPlace>>()
  const isPlaced = place !== undefined
  // A string, because `items` is a new array at each render of the parent and would make the
  // effect below run each time.
  const shown = items.map(item => item.key).join()

  // biome-ignore lint/correctness/useExhaustiveDependencies: other items need another place
  useLayoutEffect(() => {
    // While there is no host, nothing is rendered and the ref is empty. `host` is a dependency so
    // that measuring happens once the menu is there.
    if (!menu.current || !trigger.current) return
    // `scrollHeight` is the full height of the content, even if the menu itself is cut off and
    // scrolls.
    const size = { width: menu.current.offsetWidth, height: menu.current.scrollHeight }
    setPlace(menuPlace(trigger.current.getBoundingClientRect(), size, { width: innerWidth, height: innerHeight }))
  }, [shown, host, trigger])

  useLayoutEffect(() => {
    // Until it has its place, the menu is invisible and can't take the focus.
    if (!isPlaced) return
    // `at(-1)` is the last usable item, for opening with the up arrow. If all items are disabled
    // or there are none, the menu itself takes the focus, so that Escape and Tab still work from
    // inside it.
    const aimed = usableItems(menu.current).at(opening.aim === 'first' ? 0 : -1)
    const target = aimed ?? menu.current
    target?.focus({ preventScroll: true })
  }, [opening, isPlaced])

  // For closing from inside the menu. After a press outside, `onClose` is used alone, so that the
  // focus stays where the user put it.
  const leave = () => {
    onClose()
    trigger.current?.focus({ preventScroll: true })
  }
  useCloseWhenLeft(menu, trigger, onClose, leave)

  const handleKey = (event: KeyboardEvent) => {
    const next = itemForKey(event.key, usableItems(menu.current))
    // Tab goes on to `preventDefault` too: the browser would otherwise move the focus on from the
    // button that `leave` has just focused.
    if (event.key === 'Tab') leave()
    else if (!next) return
    event.preventDefault()
    next?.focus({ preventScroll: true })
  }

  // Must stay below the hooks, which have to run in the same order at each render.
  if (!host) return null
  // React events bubble through a portal to the component's parents, so the menu stops its clicks
  // as the button does.
  return createPortal(
    <div
      ref={menu}
      id={`${id}-menu`}
      role="menu"
      aria-labelledby={`${id}-trigger`}
      tabIndex={-1}
      className="fixed z-[9999] max-w-[min(22rem,calc(100vw-1rem))] min-w-48 overflow-y-auto rounded-md border border-line bg-raised p-1 text-ink shadow-raised"
      style={place ?? { visibility: 'hidden' }}
      onClick={event => event.stopPropagation()}
      onKeyDown={handleKey}
    >
      {items.map(({ key, label, note, icon: Icon, onClick, disabled, title, danger, className = '' }) => (
        <button
          key={key}
          type="button"
          role="menuitem"
          tabIndex={-1}
          disabled={disabled}
          title={title}
          className={`flex min-h-9 w-full items-center gap-2 rounded-sm px-3 text-left hover:bg-sunken disabled:cursor-not-allowed disabled:opacity-50 ${danger ? 'text-red-ink' : ''} ${className}`}
          onClick={() => {
            // First the focus goes back to the button, then the action runs. In the other order,
            // `leave` would take the focus from whatever the action had focused.
            leave()
            onClick()
          }}
        >
          {Icon && <Icon size={16} aria-hidden className="shrink-0" />}
          <span className="py-1">
            {label}
            {note && <span className="block text-faint text-xs">{note}</span>}
          </span>
        </button>
      ))}
      {items.length === 0 && <p className="px-3 py-2 text-faint">Başka işlem yok</p>}
    </div>,
    host,
  )
}

/**
 * The menu has the role `menu`, so it doesn't count as a dialog itself.
 */
const DIALOGS = '[role="dialog"], [role="alertdialog"], [aria-modal="true"]'

/** Closes an open menu as soon as the user or the program turns to something else. */
function useCloseWhenLeft(
  menu: RefObject<HTMLElement | null>,
  trigger: RefObject<HTMLElement | null>,
  onClose: () => void,
  onEscape: () => void,
) {
  // Effect events call the latest callbacks without being dependencies. If the effect ran again at
  // each render, it would forget the button's starting position and the dialogs that were open
  // before.
  const close = useEffectEvent(onClose)
  const escapeMenu = useEffectEvent(onEscape)
  useEffect(() => {
    // One signal removes all the listeners at once. They listen in the capture phase because
    // scroll events of inner areas don't bubble, and because a handler further in could stop the
    // others.
    const watching = new AbortController()
    const options = { capture: true, signal: watching.signal }
    const closeOutside = ({ target }: Event) => {
      // The button counts as inside. If its `mousedown` closed the menu, the `click` that follows
      // would find it closed and open it again.
      const isInside = target instanceof Node && [menu, trigger].some(part => part.current?.contains(target))
      if (!isInside) close()
    }
    document.addEventListener('mousedown', closeOutside, options)
    document.addEventListener('focusin', closeOutside, options)
    const place = trigger.current?.getBoundingClientRect() ?? new DOMRect()
    // New rows above the button scroll the page by themselves, but leave the button where it is. If the menu closed then, a
    // press on it would hit another row's button below.
    const hasMoved = () => {
      const { x, y } = trigger.current?.getBoundingClientRect() ?? place
      // Up to one pixel is tolerated: a shift of 0.6 in both directions is about 0.85 and keeps
      // the menu open, a shift of 3 closes it.
      return Math.hypot(x - place.x, y - place.y) > 1
    }
    document.addEventListener(
      'scroll',
      ({ target }) => {
        // Only areas that contain the button matter; scrolling a long menu leaves it open.
        if (target instanceof Node && target.contains(trigger.current) && hasMoved()) close()
      },
      options,
    )
    document.addEventListener(
      'keydown',
      event => {
        if (event.key !== 'Escape') return
        // An enclosing dialog stays open.
        event.preventDefault()
        event.stopPropagation()
        escapeMenu()
      },
      options,
    )
    // The place was worked out for the old window size.
    window.addEventListener('resize', () => close(), options)

    // Dialogs that are already open, such as one around this menu, must not close it.
    const dialogsBefore = new Set(document.querySelectorAll(DIALOGS))
    let check = 0
    const observer = new MutationObserver(() => {
      // Many changes within one frame lead to a single search of the document.
      cancelAnimationFrame(check)
      check = requestAnimationFrame(() => {
        if ([...document.querySelectorAll(DIALOGS)].some(dialog => !dialogsBefore.has(dialog))) close()
      })
    })
    observer.observe(document.body, { childList: true, subtree: true })
    return () => {
      watching.abort()
      observer.disconnect()
      // A check still waiting must not call `close` after the menu has gone.
      cancelAnimationFrame(check)
    }
  }, [menu, trigger])
}
