export const CONTROLS = 'button, a, label, input, select, textarea, summary, [role="button"], [role="option"], tr'

/** A part of the page that has moved. Both boxes are cut off where a scrolled list or the window hides the part. */
interface Move {
  /** Null if the part was removed since. */
  node: Node | null
  previousRect: DOMRectReadOnly
  currentRect: DOMRectReadOnly
}

/** Chromium's report of the moves in one frame. */
interface LayoutShift extends PerformanceEntry {
  /** Whether the user pressed a button or a key less than `OWN_MS` before: the moves are then the user's own. */
  hadRecentInput: boolean
  /** The largest parts that have moved, at most `MOST_REPORTED`. */
  sources: readonly Move[]
}

const OWN_MS = 500
const KEPT_MS = 5000
const MOST_REPORTED = 5

const isUnasked = (entry: PerformanceEntry): entry is LayoutShift =>
  entry.entryType === 'layout-shift' && 'hadRecentInput' in entry && !entry.hadRecentInput

/** Controls that have come into a list, or have gone. */
interface Change {
  startTime: number
  list: Node
  /** The first part of the list that may have moved. Null if the change was at the end. */
  next: Node | null
  isRemoval: boolean
}

const hasControl = (node: Node) =>
  node instanceof Element && (node.matches(CONTROLS) || node.querySelector(CONTROLS) !== null)

function changesIn(records: readonly MutationRecord[], startTime: number): Change[] {
  return records.flatMap(({ target: list, addedNodes, removedNodes, nextSibling }) => {
    const isRemoval = [...removedNodes].some(hasControl)
    const hasChanged = isRemoval || [...addedNodes].some(hasControl)
    return hasChanged ? { startTime, list, next: addedNodes[0] ?? nextSibling, isRemoval } : []
  })
}

const mayHaveMoved = (part: Node, { list, next }: Change) =>
  next !== null &&
  list.contains(part) &&
  (next.contains(part) || Boolean(next.compareDocumentPosition(part) & Node.DOCUMENT_POSITION_FOLLOWING))

/** Dialogs and open lists stand still while the page below them moves, and sticky bars while rows pass under them. */
function isAbove(control: Element, node: Node) {
  const layer = control.closest('.fixed')
  return (layer && !layer.contains(node)) || (control.closest('.sticky') && !node.contains(control))
}

/** Whether another control was at the point before the move. */
function hasReplaced({ x, y }: PointerEvent, control: Element, { node, previousRect: from, currentRect: to }: Move) {
  if (!node || x < from.left || x > from.right || y < from.top || y > from.bottom) return false
  const seen = document.elementFromPoint(x + to.left - from.left, y + to.top - from.top)
  // What was at the point may have moved out of sight.
  if (!seen || !node.contains(seen)) return hasControl(node)
  const other = seen.closest(CONTROLS)
  return other !== null && other !== control && !other.matches(':disabled')
}

/** Watches what moves although the user has pressed nothing: after a colleague's change, a poll or a late answer. */
export function watchUnaskedMoves(soonMs: number) {
  let shifts: readonly LayoutShift[] = []
  let changes: readonly Change[] = []
  /** The user sees the changes up to this time. A later one waits for the next frame. */
  let drawnAt = Number.NEGATIVE_INFINITY
  let pressedAt = Number.NEGATIVE_INFINITY
  /** The times at which parts of the page were removed. */
  const removedAt = new WeakMap<Node, number>()

  const recent = <Item extends { startTime: number }>(items: readonly Item[], now: number, ms = soonMs) =>
    items.filter(({ startTime }) => now - startTime < ms)
  /** On a busy page, a press arrives long after it was made: by then, newer moves must not have replaced the older ones. */
  const kept = <Item extends { startTime: number }>(items: readonly Item[]) =>
    recent(items, items.at(-1)?.startTime ?? 0, KEPT_MS)
  const note = (entries: PerformanceEntryList) => {
    shifts = kept([...shifts, ...entries.filter(isUnasked)])
  }
  const page = new PerformanceObserver(list => note(list.getEntries()))
  page.observe({ type: 'layout-shift' })
  const lists = new MutationObserver(records => {
    // Unlike `performance.now`, this is the time of the page's events in stories too.
    const now = new Event('change').timeStamp
    for (const { removedNodes } of records) for (const part of removedNodes) removedAt.set(part, now)
    const found = changesIn(records, now)
    // Parts that have gone would keep their whole page in memory.
    changes = kept([...changes, ...found]).filter(({ next }) => next?.isConnected)
    const [change] = found
    if (!change) return
    requestAnimationFrame(() =>
      setTimeout(() => {
        drawnAt = change.startTime
      }),
    )
  })
  lists.observe(document, { childList: true, subtree: true })

  return {
    /** Whether such a move has put the control in place of another one, less than `soonMs` before this press. */
    haveBrought(control: Element, press: PointerEvent) {
      const { timeStamp: at } = press
      const isOwn = at - pressedAt < OWN_MS
      pressedAt = at
      const before = recent(changes, at).filter(change => mayHaveMoved(control, change))
      if (!isOwn && before.some(({ startTime }) => startTime > Math.min(at, drawnAt))) return true
      note(page.takeRecords())
      return recent(shifts, at).some(({ sources }) =>
        sources.some(move => {
          const { node } = move
          if (!node || isAbove(control, node)) return false
          // Rows that have gone aren't reported, nor are more than five that have moved.
          const isUnreported = ({ list, isRemoval }: Change) =>
            list === node.parentNode && (isRemoval || sources.length === MOST_REPORTED)
          return (
            hasReplaced(press, control, move) ||
            before.some(change => isUnreported(change) && mayHaveMoved(node, change))
          )
        }),
      )
    },
    /** Whether the control has come into its list less than `soonMs` before the press. */
    haveAdded: (control: Element, at: number) => recent(changes, at).some(({ next }) => next?.contains(control)),
    /** Whether the control has gone less than `soonMs` before the press, perhaps with its whole dialog. */
    haveRemoved: (control: Element, at: number) => at - (removedAt.get(control.getRootNode()) ?? at - soonMs) < soonMs,
    stop() {
      page.disconnect()
      lists.disconnect()
    },
  }
}
