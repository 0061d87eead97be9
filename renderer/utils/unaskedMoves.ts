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
const MOST_REPORTED = 5

const isUnasked = (entry: PerformanceEntry): entry is LayoutShift =>
  entry.entryType === 'layout-shift' && 'hadRecentInput' in entry && !entry.hadRecentInput

interface Point {
  x: number
  y: number
}

const isWithin = ({ x, y }: Point, { left, right, top, bottom }: DOMRectReadOnly) =>
  x >= left && x <= right && y >= top && y <= bottom

const longer = (one: number, other: number) => (Math.abs(one) > Math.abs(other) ? one : other)

/** Parts of the same kind that may have moved too, unreported. */
const siblingsOf = ({ node }: Move) =>
  [...(node?.parentElement?.children ?? [])].filter(({ nodeName }) => nodeName === node?.nodeName)

/** Whether this move has brought the control to the point: before, something else was there, or nothing. */
function hasBrought(control: Element, { x, y }: Point, move: Move, siblings: readonly Element[]) {
  const { node, previousRect: from, currentRect: to } = move
  const isContent = node !== control && control.contains(node)
  // Dialogs and open lists stand still while the page below them moves.
  const layer = control.closest('.fixed')
  if (!node || isContent || (layer && !layer.contains(node))) return false
  if (node.contains(control) || siblings.some(sibling => sibling.contains(control))) {
    // Of two opposite edges one may have been hidden, and seems to have moved less.
    const right = longer(to.left - from.left, to.right - from.right)
    const down = longer(to.top - from.top, to.bottom - from.bottom)
    return !isWithin({ x: x + right, y: y + down }, control.getBoundingClientRect())
  }
  // A sticky bar was there before, above the rows that move below it.
  return isWithin({ x, y }, from) && !isWithin({ x, y }, to) && !control.closest('.sticky')
}

/** Remembers the lists that have gained or lost rows since the last frame: the user still sees the old rows. */
function watchLists() {
  let changed: Node[] = []
  const forget = () => {
    changed = []
  }
  const observer = new MutationObserver(records => {
    // A hidden page has no frames, and would remember its lists for hours.
    if (document.hidden) return
    if (changed.length === 0) requestAnimationFrame(() => setTimeout(forget))
    changed.push(...records.map(({ target }) => target))
  })
  observer.observe(document, { childList: true, subtree: true })
  return {
    isInChanged: (control: Element) => changed.some(list => list !== control && list.contains(control)),
    stop: () => observer.disconnect(),
  }
}

/** Watches what moves although the user has pressed nothing: after a colleague's change, a poll or a late answer. */
export function watchUnaskedMoves(soonMs: number) {
  let shifts: readonly LayoutShift[] = []
  const note = (entries: PerformanceEntryList) => {
    const all = [...shifts, ...entries.filter(isUnasked)]
    const newest = all.at(-1)?.startTime ?? 0
    shifts = all.filter(({ startTime }) => newest - startTime < soonMs)
  }
  const observer = new PerformanceObserver(list => note(list.getEntries()))
  observer.observe({ type: 'layout-shift' })
  const lists = watchLists()
  let pressedAt = Number.NEGATIVE_INFINITY
  return {
    /** Whether such a move has brought the control under the pointer less than `soonMs` before this press. */
    haveBrought(control: Element, press: PointerEvent) {
      const { timeStamp: at } = press
      const isOwn = at - pressedAt < OWN_MS
      pressedAt = at
      if (!isOwn && lists.isInChanged(control)) return true
      note(observer.takeRecords())
      return shifts.some(({ startTime, sources }) => {
        const isCut = sources.length === MOST_REPORTED
        return (
          at - startTime < soonMs &&
          sources.some(move => hasBrought(control, press, move, isCut ? siblingsOf(move) : []))
        )
      })
    },
    stop() {
      observer.disconnect()
      lists.stop()
    },
  }
}
