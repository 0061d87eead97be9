import { createContext, type RefObject, useContext, useEffect } from 'react'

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

/** The focused element, then the elements that opened the dialogs around it, from the inside out. */
export function focusTrail(): readonly Element[] {
  const { activeElement: focused } = document
  const around = layers.findLast(({ element }) => element.contains(focused))
  return [...(focused ? [focused] : []), ...(around?.trail ?? [])]
}

/** Called after a layer has closed. Does nothing if the screen has set the focus meanwhile, or the tab is hidden. */
function giveFocusBack(trail: readonly Element[], area: Element | null) {
  if (area?.checkVisibility() === false) return
  for (const place of [...trail, area]) {
    if (document.activeElement !== document.body) return
    // An element that is removed, hidden or disabled doesn't take the focus. Then the next one gets it.
    if (place instanceof HTMLElement) place.focus({ preventScroll: true })
  }
}

/** Whether a dialog or viewer is open in the visible tab. */
export const isDialogOpen = () => topLayer() !== undefined

const FOCUSABLE =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [tabindex]:not([tabindex="-1"])'

function handleKey(event: KeyboardEvent) {
  if (event.defaultPrevented) return
  const top = topLayer()
  if (!top) return
  top.onKey(event.key)
  if (event.key !== 'Tab') return
  const { activeElement: focused } = document
  // Otherwise the next words would be typed on a button of the layer, and a space would press it.
  if (top.isUnasked && focused?.matches('input, select, textarea')) return
  const stops = [...top.element.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(stop => stop.checkVisibility())
  const [next, last] = event.shiftKey ? [stops.at(-1), stops[0]] : [stops[0], stops.at(-1)]
  // Tab stays in a question, which has the focus itself at first: Enter must not press a button behind it.
  const question = focused?.closest('[role="alertdialog"]')
  const isLeaving = question && (focused === question || focused === last)
  // Opening another dialog doesn't move the focus. Tab then enters the dialog instead of moving on behind it.
  if (!next || (top.element.contains(focused) && !isLeaving)) return
  event.preventDefault()
  next.focus()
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
