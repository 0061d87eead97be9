import { createContext, type RefObject, useContext, useEffect } from 'react'
import { isAnsweringPress } from '@/utils/presses'

/** The element for the content area's dialogs and lists. Null before its first render, undefined outside of it. */
export const FloatingHost = createContext<HTMLElement | null | undefined>(undefined)

/** Dialogs and lists belong inside their page: they get its colours and widths, and hide with its workspace tab. */
export function useFloatingHost(): HTMLElement | null {
  const host = useContext(FloatingHost)
  return host === undefined ? document.body : host
}

/** Closes a popover when the focus leaves it, unless it moves to the button that opened the popover. */
export function useHiddenWhenLeft(popover: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const panel = popover.current
    const hide = ({ relatedTarget: next }: FocusEvent) => {
      const isTrigger = next instanceof HTMLButtonElement && next.popoverTargetElement === panel
      if (next instanceof Node && !isTrigger && !panel?.contains(next)) panel?.hidePopover()
    }
    panel?.addEventListener('focusout', hide)
    return () => panel?.removeEventListener('focusout', hide)
  }, [popover])
}

interface Layer {
  element: HTMLElement
  level: number
  onKey: (key: string) => void
  /** Whether it appears by itself, perhaps while the user is typing. */
  isUnasked?: boolean
  /** The result of `focusTrail`, called before anything in the layer could get the focus. */
  trail: readonly Element[]
}

/** Open dialogs and viewers of all tabs, in the order they opened. */
const layers: Layer[] = []

export function topLayer() {
  const visible = layers.filter(({ element }) => element.checkVisibility())
  return visible.reduce<Layer | undefined>((top, layer) => (top && top.level > layer.level ? top : layer), undefined)
}

const DIALOG = '[role="dialog"], [role="alertdialog"]'
/** While one of these has the focus, the user is typing or choosing. The window's bar opens its lists as popovers. */
const IN_USE = 'input:not([type="checkbox"], [type="radio"], [type="file"]), select, textarea, [popover]'

/** The content area's element that had the focus last: it loses the focus while it is disabled. */
let lastFocused: Element | undefined

export const noteFocus = ({ target }: { target: Element }) => {
  lastFocused = target
}

/**
 * The places to which the focus returns after a dialog, best first: the focused element, the row, table and dialog around
 * it, and then those of the element that opened this dialog. A button that is disabled while it sends is left out: a
 * second Enter would send again.
 */
export function focusTrail(): readonly Element[] {
  const { activeElement: active, body } = document
  const isLost = !active || active === body || active.matches(':disabled')
  const focused = isLost ? lastFocused : active
  if (!focused) return []
  const around = layers.findLast(({ element }) => element.contains(focused))
  const mayReturn = !isLost || focused.matches(':is(input, select, textarea):disabled')
  const places = ['tr', 'table', DIALOG].map(place => focused.closest(place)).filter(place => place !== null)
  return [...(mayReturn ? [focused] : []), ...places, ...(around?.trail ?? [])]
}

/** Also focuses what neither a click nor Tab reaches, such as a dialog or a table row. */
export function focusPlace(place: HTMLElement) {
  // The attribute makes it focusable. Without one, the property is -1 too.
  if (place.tabIndex < 0) place.tabIndex = -1
  place.focus({ preventScroll: true })
}

/**
 * Focuses an opened dialog: Enter must neither press a button behind it nor one in it. If an answer has opened it, the
 * focus stays where the user is typing or choosing meanwhile, unless the dialog is a question, and in a dialog above it.
 */
export function enterLayer(layer: HTMLElement, level: number) {
  const dialog = layer.querySelector<HTMLElement>(DIALOG)
  const { activeElement: focused } = document
  const isInUse = focused?.closest(IN_USE) && !isAnsweringPress() && !dialog?.matches('[role="alertdialog"]')
  const isBusyAbove = layers.some(other => other.level > level && other.element.contains(focused))
  if (dialog && !dialog.contains(focused) && !isInUse && !isBusyAbove) focusPlace(dialog)
}

/** Called after a layer has closed. Does nothing if the screen has set the focus meanwhile, or the tab is hidden. */
function giveFocusBack(trail: readonly Element[], area: Element | null) {
  if (area?.checkVisibility() === false) return
  for (const place of [...trail, area]) {
    if (document.activeElement !== document.body) return
    // An element that is removed, hidden or disabled doesn't take the focus. Then the next one gets it.
    if (place instanceof HTMLElement) focusPlace(place)
  }
}

/** Whether a dialog or viewer is open in the visible tab. */
export const isDialogOpen = () => topLayer() !== undefined

const FOCUSABLE =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [tabindex]:not([tabindex="-1"])'

/** Whether Tab reaches the control: of radio buttons with one name, only the checked one. */
function isStop(control: HTMLElement, _: number, all: readonly HTMLElement[]) {
  const isUnchecked = control.matches('[type="radio"]:not(:checked)')
  const isSameGroup = (other: HTMLElement) => other.getAttribute('name') === control.getAttribute('name')
  const isPassedOver = isUnchecked && all.some(other => other.matches('[type="radio"]:checked') && isSameGroup(other))
  return !isPassedOver && control.checkVisibility()
}

function handleKey(event: KeyboardEvent) {
  if (event.defaultPrevented) return
  const top = topLayer()
  if (!top) return
  top.onKey(event.key)
  if (event.key !== 'Tab') return
  const { activeElement: focused } = document
  // Otherwise the next words would be typed on a button of the layer, and a space would press it.
  if (top.isUnasked && focused?.matches('input, select, textarea')) return
  const stops = [...top.element.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(isStop)
  const [next, last] = event.shiftKey ? [stops.at(-1), stops[0]] : [stops[0], stops.at(-1)]
  // Tab stays in a dialog, which has the focus itself at first: Enter must not press a button behind it.
  const isLeaving = focused === last || focused?.matches(DIALOG)
  if (top.element.contains(focused) && !isLeaving) return
  event.preventDefault()
  next?.focus()
}

/**
 * Puts a dialog above those that are already open. Only the topmost dialog of the visible tab gets keys. The returned
 * function removes the dialog and returns the focus to where it was.
 */
export function openLayer(layer: Layer) {
  if (layers.length === 0) document.addEventListener('keydown', handleKey)
  layers.push(layer)
  const area = layer.element.closest('[data-content-area]')
  return () => {
    layers.splice(layers.indexOf(layer), 1)
    if (layers.length === 0) document.removeEventListener('keydown', handleKey)
    giveFocusBack(layer.trail, area)
  }
}
