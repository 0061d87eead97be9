import { installOnce } from './installOnce'

// Nobody sees a change and presses within a quarter of a second. A press counts if its control was there that long before,
// at this point and with the same words, or if nothing that can be pressed was there. Otherwise it was meant for something
// else: it does nothing, and the control shakes its head.
// React may reuse a button for the next step, so its words matter too. It must not reuse the button of a removed row for
// the next one: lists of records use the record's id as the key, and in a form that keys its rows by their index, the
// button that removes a row has the number of rows in its key.

const REACTION_MS = 250
/** The second press of a double click is judged by what was there at the first one. */
const DOUBLE_CLICK_MS = 400
/** On the dark layer behind a dialog, where the second press would close what the first one has opened. */
const BACKDROP_DOUBLE_CLICK_MS = 500
/** Presses that are no further apart hit the same place. */
const NEARBY_PX = 24
/** The shortest time between two pictures of the page. */
const PICTURE_MS = 50
/** Enough for two seconds: on a busy page, a press is reported up to that long after it was made. */
const MOST_PICTURES = 40

/** The dark layer behind a dialog. It lies over the whole page, and a press on it closes the dialog. */
const BACKDROP = '[data-backdrop]'
/** The cards of an alarm. They shake at each press on the dark layer around them. */
const ALARM = '[data-alarm]'
const CONTROLS = `button, a, label, input, select, textarea, summary, [role="button"], [role="option"], [data-pressable], ${BACKDROP}`

/** A control in sight. Refers to no element, which would keep its whole page in memory. */
interface Spot {
  id: number
  words: string
  isBackdrop: boolean
  box: DOMRectReadOnly
}

/** The controls in sight at a moment. */
interface Picture {
  /** The time of the last change before it. */
  at: number
  /** What lies above something else comes after it. */
  spots: readonly Spot[]
}

const ids = new WeakMap<Element, number>()
let lastId = 0
function idOf(element: Element) {
  const id = ids.get(element) ?? ++lastId
  ids.set(element, id)
  return id
}

/** Numbers don't tell controls apart: a press on a dish changes the count in its text. */
const withoutNumbers = (text: string | null | undefined) => text?.replace(/[\d.,]/g, '') ?? ''

/**
 * If this text changes, a press on the control means something else. Besides the first words, it says whether the
 * control's list is open: a double click must not close the list again.
 */
function wordsOf(control: Element) {
  const text = control.ariaLabel ?? document.createTreeWalker(control, NodeFilter.SHOW_TEXT).nextNode()?.nodeValue
  return `${control.ariaExpanded ?? ''} ${withoutNumbers(text)}`
}

/**
 * For a control below the window's lower edge: the innermost element around it that begins above the edge. The controls
 * that follow in this element are below the edge too.
 */
function cutOffPart(control: Element) {
  let part = control.parentElement
  while (part && part.getBoundingClientRect().top >= innerHeight) part = part.parentElement
  return part
}

function spotsInSight() {
  const spots: Spot[] = []
  // Dialogs, lists and menus come after the page, because they lie above it wherever they are in the document.
  for (const layer of [document, ...document.querySelectorAll('.fixed, :popover-open')]) {
    let cutOff: Element | null = null
    for (const control of layer.querySelectorAll(CONTROLS)) {
      // Visibility is checked first: reading the box of a control in a hidden workspace tab would force a layout.
      if (cutOff?.contains(control) || !control.checkVisibility()) continue
      const box = control.getBoundingClientRect()
      if (box.top >= innerHeight) cutOff = cutOffPart(control)
      else if (box.bottom > 0 && box.right > box.left)
        spots.push({ id: idOf(control), words: wordsOf(control), isBackdrop: control.matches(BACKDROP), box })
    }
  }
  return spots
}

const spotsAt = ({ spots }: Picture, { x, y }: PointerEvent) =>
  spots.filter(({ box }) => x >= box.left && x <= box.right && y >= box.top && y <= box.bottom)

/** Whether a press on the control was meant for it, given the picture that the user has seen and the present one. */
function isMeant(control: Element, press: PointerEvent, seen: Picture, present: Picture) {
  const [before, now] = [spotsAt(seen, press), spotsAt(present, press)]
  const isControl = ({ id }: Spot) => id === idOf(control)
  const [wordsBefore, words] = [before.find(isControl)?.words, now.find(isControl)?.words]
  if (wordsBefore !== undefined && words !== undefined && wordsBefore !== words) return false
  const [aboveBefore, above] = [before.at(-1), now.at(-1)]
  // Rows that are scrolled out of their list still have a box. If one seems to lie above the control, the press counts.
  if (!above || !isControl(above) || above.id === aboveBefore?.id) return true
  // The press also counts if there was no control here, unless a dialog has opened or closed here since.
  const wasFree = !aboveBefore || aboveBefore.isBackdrop
  return wasFree && aboveBefore?.id === now.findLast(({ isBackdrop }) => isBackdrop)?.id
}

/** Now, on the clock of `timeStamp` in events. Stories may replace the page's other clocks. */
const eventTime = () => new Event('now').timeStamp

/** False if only the numbers of a text have changed, as in a clock: no control moves. */
const isMoreThanNumber = ({ type, oldValue, target }: MutationRecord) =>
  type !== 'characterData' || withoutNumbers(oldValue) !== withoutNumbers(target.nodeValue)

/** Takes pictures of the page while it changes. */
function watchPage(options: { capture: boolean; signal: AbortSignal }) {
  let pictures: readonly Picture[] = []
  let isDue = false
  let takenAt = 0
  let changedAt = 0
  let scrolledAt = Number.NEGATIVE_INFINITY

  function takePicture() {
    isDue = false
    takenAt = eventTime()
    const picture = { at: changedAt, spots: spotsInSight() }
    pictures = [...pictures.slice(1 - MOST_PICTURES), picture]
    return picture
  }
  function noteChange() {
    changedAt = eventTime()
    if (isDue) return
    isDue = true
    // Waits until the frame is drawn: earlier, reading the boxes would force an additional layout.
    requestAnimationFrame(() => setTimeout(() => isDue && takePicture(), takenAt + PICTURE_MS - eventTime()))
  }
  const observer = new MutationObserver(records => records.some(isMoreThanNumber) && noteChange())
  observer.observe(document, {
    subtree: true,
    childList: true,
    characterData: true,
    characterDataOldValue: true,
    attributeFilter: ['class', 'style', 'hidden', 'open'],
  })
  options.signal.addEventListener('abort', () => observer.disconnect())
  for (const name of ['load', 'toggle', 'transitionend']) document.addEventListener(name, noteChange, options)
  window.addEventListener('resize', noteChange, options)
  const noteScroll = () => {
    noteChange()
    scrolledAt = changedAt
  }
  document.addEventListener('scroll', noteScroll, options)

  const look = () => {
    const latest = pictures.at(-1)
    return latest && !isDue ? latest : takePicture()
  }
  return {
    look,
    /** The picture that the user saw when deciding to press. */
    seenBefore({ timeStamp }: PointerEvent) {
      const decidedAt = timeStamp - REACTION_MS
      // Users who scroll watch where the controls go, and may press at once.
      if (scrolledAt > decidedAt) return look()
      return pictures.findLast(({ at }) => at <= decidedAt) ?? pictures[0] ?? look()
    },
  }
}

/** Tells the user that a press hasn't counted. */
function shakeHead(control: Element) {
  // Not the element itself: the browser's log would keep its whole page in memory.
  console.debug('[pressGuard] basış sayılmadı:', control.localName, wordsOf(control))
  control.animate({ translate: ['0', '-5px', '5px', '-5px', '5px', '0'] }, 250)
}

/**
 * Whether a press ends on the control on which it began: a list may move below a finger that rests on the glass. A label
 * counts as its control, and each part of a control as the whole.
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

/** Ignores presses that were meant for something else. */
export function installPressGuard(): () => void {
  return installOnce(window, 'korvanta.pressGuard', '[pressGuard] kurulamadı:', () => {
    /** The latest press that counted, and what was there. */
    let last: { at: number; x: number; y: number; picture: Picture } | undefined
    /** The control on which the latest press began. */
    let pressed: Element | null = null
    let isIgnored = false
    const remove = new AbortController()
    const options = { capture: true, signal: remove.signal }
    const page = watchPage(options)

    const isNearLast = ({ x, y }: MouseEvent) => last && Math.hypot(x - last.x, y - last.y) <= NEARBY_PX
    const judge = (event: PointerEvent) => {
      if (!(event.target instanceof Element)) return
      const { timeStamp: at, x, y } = event
      const longest = event.target.matches(BACKDROP) ? BACKDROP_DOUBLE_CLICK_MS : DOUBLE_CLICK_MS
      const first = last && at - last.at < longest && isNearLast(event) ? last : null
      const picture = page.look()
      const seen = first?.picture ?? page.seenBefore(event)
      pressed = event.target.closest(CONTROLS)
      isIgnored = pressed !== null && seen !== picture && !isMeant(pressed, event, seen, picture)
      // An ignored press doesn't become `last`: a user who goes on pressing would otherwise be ignored all the time.
      if (!isIgnored) last = { at, x, y, picture }
      // A button that sends is disabled. A further press on it must not take the focus off a field.
      if (pressed?.matches(':disabled') && (first || pressed.ariaBusy === 'true')) event.preventDefault()
    }
    const swallow = (event: MouseEvent) => {
      // `detail` is 0 for clicks by key or script, which always count.
      if (event.detail === 0 || !(event.target instanceof Element)) return
      if (!isIgnored && (event.type !== 'click' || isWherePressed(pressed, event.target))) return
      event.preventDefault()
      event.stopImmediatePropagation()
      shakeHead(event.target.closest(CONTROLS) ?? event.target)
    }
    /**
     * Shakes the control that lies where the pressed one was, if the page has changed while the mouse button was down: the
     * browser reports a click on neither. An alarm's cards shake even if the press began beside them.
     */
    const release = (event: MouseEvent) => {
      const control = event.target instanceof Element && event.target.closest(CONTROLS)
      if (!control) return
      const alarm = control.parentElement?.querySelector(`:scope > ${ALARM}`)
      if (alarm) shakeHead(alarm)
      else if (!isIgnored && isNearLast(event) && !isWherePressed(pressed, control)) shakeHead(control)
    }
    window.addEventListener('pointerdown', judge, options)
    // An ignored press must not move the focus, open a list or begin to drag either.
    window.addEventListener('mousedown', swallow, options)
    window.addEventListener('mouseup', release, options)
    window.addEventListener('click', swallow, options)
    window.addEventListener('keydown', ignoreHeldKey, options)
    return () => remove.abort()
  })
}

const EARLY_MS = 600

/** For an alert that appears above the page, as its `ref`: a press soon afterwards was meant for the page. */
export function ignoreEarlyPresses(alert: HTMLElement | null) {
  const shownAt = performance.now()
  const isEarly = ({ timeStamp }: MouseEvent) => timeStamp - shownAt < EARLY_MS
  // No click follows if the alert has appeared while the mouse button was down.
  alert?.addEventListener('mouseup', event => isEarly(event) && shakeHead(alert))
  const swallow = (event: MouseEvent) => event.detail > 0 && isEarly(event) && event.stopPropagation()
  alert?.addEventListener('click', swallow, { capture: true })
}
