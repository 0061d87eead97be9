import { installOnce } from './installOnce'
import { CONTROLS, watchUnaskedMoves } from './unaskedMoves'

// The second press of a double click must not hit a control that only the first press brought to that point: the next
// guest's button in a list that moved up, a dialog that just opened, or the backdrop behind it.
// No press at all must hit a control that a colleague's change, a poll or a late answer brought there just before.
// React must not reuse a removed row's button for the next row. In a form that keys its rows by their index, the button
// that removes a row therefore has the number of rows in its key.

const SOON_MS = 600
const NEARBY_PX = 24
/** Distance between the points that are examined around a press. No control is smaller. */
const STEP_PX = 8

/** The enabled control at a point near a press, as it was at the moment of that press. */
interface Spot {
  x: number
  y: number
  control: Element
  words: string[]
  box: DOMRect
}

interface Press {
  at: number
  x: number
  y: number
  control: Element
  around: Spot[]
}

const controlOf = (element: Element) => element.closest(CONTROLS) ?? element

/** A control's words. Numbers are left out: a press on "+" changes counts and amounts. */
function wordsOf(control: Element) {
  if (!(control instanceof HTMLElement && control.matches(CONTROLS))) return []
  // biome-ignore lint/performance/useDomNodeTextContent: textContent joins the words of neighbouring elements
  return (control.ariaLabel ?? control.innerText).replace(/[\d.,]/g, '').match(/\S+/g) ?? []
}

const distance = (one: { x: number; y: number }, other: { x: number; y: number }) =>
  Math.hypot(one.x - other.x, one.y - other.y)

function spotsAround(x: number, y: number): Spot[] {
  const known = new Map<Element, Pick<Spot, 'control' | 'words' | 'box'>>()
  const spots: Spot[] = []
  for (let right = -NEARBY_PX; right <= NEARBY_PX; right += STEP_PX)
    for (let down = -NEARBY_PX; down <= NEARBY_PX; down += STEP_PX) {
      const hit = document.elementFromPoint(x + right, y + down)
      const control = hit && controlOf(hit)
      if (!control || control.matches(':disabled')) continue
      const found = known.get(control) ?? { control, words: wordsOf(control), box: control.getBoundingClientRect() }
      known.set(control, found)
      spots.push({ x: x + right, y: y + down, ...found })
    }
  return spots
}

/** Whether the same control could be pressed at this very point when the press before it was made. */
function wasThere(control: Element, { x, y }: PointerEvent, last: Press) {
  const before = last.around.find(spot => spot.control === control)
  if (!before) return false
  // The control may have more words than before, such as "Sepette 1". If a word is gone, it does something else now.
  const words = new Set(wordsOf(control))
  if (!before.words.every(word => words.has(word))) return false
  const { left, right, top, bottom } = before.box
  const isWithin = (point: { x: number; y: number }) =>
    point.x >= left && point.x <= right && point.y >= top && point.y <= bottom
  // Another element may have covered a part of the control.
  const [nearest] = last.around
    .filter(isWithin)
    .sort((one, other) => distance(one, { x, y }) - distance(other, { x, y }))
  return isWithin({ x, y }) && nearest !== undefined && control.contains(nearest.control)
}

/**
 * Whether a click reaches the control on which its press began: a list may move below a finger that rests on the glass.
 * A label and its control are one, as are a control and its parts.
 */
function isWherePressed(pressed: Element | null, clicked: Element) {
  const control = clicked.closest(CONTROLS)
  if (!control) return true
  if (!pressed) return false
  return (
    control.contains(pressed) ||
    pressed.contains(control) ||
    (pressed instanceof HTMLLabelElement && pressed.control === control)
  )
}

const TYPED_INTO = 'textarea, [contenteditable], input:not([type="checkbox"], [type="radio"], [type="button"])'

/** A key that is held down repeats: it goes on typing, but must not press a button or submit a form again. */
function ignoreHeldKey(event: KeyboardEvent) {
  const { key, repeat, target } = event
  if (!repeat || !(target instanceof Element)) return
  const types = key === 'Enter' ? 'textarea, [contenteditable]' : TYPED_INTO
  if ((key === 'Enter' || key === ' ') && !target.matches(types)) {
    event.preventDefault()
    event.stopImmediatePropagation()
  }
}

/**
 * Ignores a press soon after another one, or soon after the page has moved by itself, unless the same control could
 * already be pressed at that point before.
 */
export function installSecondPressGuard(): () => void {
  return installOnce(window, 'korvanta.secondPressGuard', '[secondPress] kurulamadı:', () => {
    let last: Press | undefined
    /** The control on which the latest press began. */
    let pressed: Element | null = null
    let isIgnored = false
    const moves = watchUnaskedMoves(SOON_MS)

    const judge = (event: PointerEvent) => {
      const { target, x, y, timeStamp: at } = event
      if (!(target instanceof Element)) return
      const control = controlOf(target)
      pressed = target.closest(CONTROLS)
      // A late answer may have put the next step, or the next order, in place of the control that was pressed, or closed
      // its dialog above another control.
      const isReplaced =
        last && !last.control.isConnected && (moves.haveAdded(control, at) || moves.haveRemoved(last.control, at))
      const isSecond = last && (isReplaced || at - last.at < SOON_MS) && distance(last, event) <= NEARBY_PX
      isIgnored = moves.haveBrought(control, event) || Boolean(last && isSecond && !wasThere(control, event, last))
      // An ignored press doesn't become `last`: a user who goes on pressing would otherwise be ignored all the time.
      if (isIgnored) console.debug('[secondPress] basış sayılmadı:', target)
      else last = { at, x, y, control, around: spotsAround(x, y) }
    }
    const swallow = (event: MouseEvent) => {
      // Keys and scripts click without a pointer.
      if (event.detail === 0 || !(event.target instanceof Element)) return
      if (!isIgnored && isWherePressed(pressed, event.target)) return
      event.preventDefault()
      event.stopImmediatePropagation()
    }

    const remove = new AbortController()
    const options = { capture: true, signal: remove.signal }
    window.addEventListener('pointerdown', judge, options)
    window.addEventListener('click', swallow, options)
    window.addEventListener('keydown', ignoreHeldKey, options)
    return () => {
      remove.abort()
      moves.stop()
    }
  })
}

/** For an alert that appears above the page, as its `ref`: a press soon afterwards was meant for the page. */
export function ignoreEarlyPresses(alert: HTMLElement | null) {
  const shownAt = performance.now()
  const swallow = (event: MouseEvent) => {
    if (event.detail > 0 && event.timeStamp - shownAt < SOON_MS) event.stopPropagation()
  }
  alert?.addEventListener('click', swallow, { capture: true })
}
