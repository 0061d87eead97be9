import { createContext, type RefObject, useContext, useEffect } from 'react'

/** Where the enclosing content area draws dialogs and lists; null until it is there, undefined outside any area. */
export const FloatingHost = createContext<HTMLElement | null | undefined>(undefined)

/** What floats belongs to its page: it takes the page's colours and widths, and hides with the page's workspace tab. */
export function useFloatingHost(): HTMLElement | null {
  const host = useContext(FloatingHost)
  return host === undefined ? document.body : host
}

/** Closes a popover when the focus goes on to something else than the button that opened it. */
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
  /** From `focusTrail`, taken before anything in the layer could get the focus. */
  trail: readonly Element[]
}

/** Open dialogs and viewers of all tabs, in the order they opened. */
const layers: Layer[] = []

function topLayer() {
  const visible = layers.filter(({ element }) => element.checkVisibility())
  return visible.reduce<Layer | undefined>((top, layer) => (top && top.level > layer.level ? top : layer), undefined)
}

/** What has the focus, and where it goes from there: what opened the dialog around it, and the one around that. */
export function focusTrail(): readonly Element[] {
  const { activeElement: focused } = document
  const around = layers.findLast(({ element }) => element.contains(focused))
  return [...(focused ? [focused] : []), ...(around?.trail ?? [])]
}

/** Once a layer is gone. A focus that the screen has set meanwhile stays, and what a hidden tab closes moves nothing. */
function giveFocusBack(trail: readonly Element[], area: Element | null) {
  if (area?.checkVisibility() === false) return
  for (const place of [...trail, area]) {
    if (document.activeElement !== document.body) return
    // What is gone, hidden or locked doesn't take it.
    if (place instanceof HTMLElement) place.focus({ preventScroll: true })
  }
}

/** Whether a dialog or viewer is open in what the user sees. */
export const isDialogOpen = () => topLayer() !== undefined

const FOCUSABLE =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [tabindex]:not([tabindex="-1"])'

function handleKey(event: KeyboardEvent) {
  if (event.defaultPrevented) return
  const top = topLayer()
  if (!top) return
  top.onKey(event.key)
  // The focus stays where it was when a dialog opens; Tab enters the dialog instead of walking on behind it.
  if (event.key === 'Tab' && !top.element.contains(document.activeElement)) {
    const stops = [...top.element.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(stop => stop.checkVisibility())
    const next = event.shiftKey ? stops.at(-1) : stops[0]
    if (!next) return
    event.preventDefault()
    next.focus()
  }
}

/**
 * Puts a dialog above what is open already: of all dialogs, only the topmost one of the visible tab gets the keys. Once it
 * is gone, the focus is where it was before.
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
