import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'

interface CardGridProps<Row> {
  records: readonly Row[]
  /** The grid's classes. `card-grid` unless given. */
  className?: string
  /** Renders a record as an `li`. */
  children: (record: Row) => ReactNode
}

/** Longer lists render only the cards near the visible part of the page. */
const MOST_RENDERED_CARDS = 100

/** The cards of a list that may have thousands of records. */
export function CardGrid<Row>({ records, className = 'card-grid', children }: CardGridProps<Row>) {
  if (records.length > MOST_RENDERED_CARDS)
    return (
      <LongGrid records={records} className={className}>
        {children}
      </LongGrid>
    )
  return <ul className={className}>{records.map(record => children(record))}</ul>
}

interface Layout {
  columns: number
  /** Of the rows rendered so far, in pixels, with the gap below them. All others count as high as the first. */
  heights: readonly number[]
  /** The first and the last rendered row. */
  first: number
  last: number
  /** The index of the first card in sight. */
  topCard: number
}

const UNMEASURED: Layout = { columns: 1, heights: [], first: 0, last: 19, topCard: 0 }

/** The last layout of each list, so that users who return from a record find the same cards in sight. */
const lastLayouts = new WeakMap<readonly unknown[], Layout>()

function LongGrid<Row>({ records, className, children }: CardGridProps<Row>) {
  const list = useRef<HTMLUListElement>(null)
  const [layout, setLayout] = useState(() => lastLayouts.get(records) ?? UNMEASURED)
  const { columns, heights, first, last } = layout
  const lastRow = Math.ceil(records.length / columns) - 1
  // Render only rows that still exist.
  if (last > lastRow) setLayout({ ...layout, first: Math.min(first, lastRow), last: lastRow })

  const update = useEffectEvent(() => {
    const area = list.current?.closest('[data-content-area]')
    if (!list.current || !area?.clientHeight) return
    const hadFocus = list.current.contains(document.activeElement)
    const next = layoutNow(area, list.current, layout, lastRow)
    // Renders before the browser paints: otherwise a long jump would show an empty page for a moment.
    flushSync(() => setLayout(next))
    // The focused card was scrolled out of sight, and is removed. Without a focus, no key would scroll the page.
    if (hadFocus && document.activeElement === document.body) list.current.focus({ preventScroll: true })
    if (next.columns === columns || next.topCard === 0 || area.scrollTop === 0) return
    // Another width has moved the cards to other rows.
    const topCard = list.current.children[next.topCard - next.first * next.columns]
    if (topCard) area.scrollTop += distance(area, topCard)
  })
  useLayoutEffect(() => {
    const area = list.current?.closest('[data-content-area]')
    if (!area) return
    const observer = new ResizeObserver(update)
    observer.observe(area)
    area.addEventListener('scroll', update)
    return () => {
      observer.disconnect()
      area.removeEventListener('scroll', update)
    }
  }, [])
  useEffect(() => {
    lastLayouts.set(records, layout)
    // New rows can be measured only now. If they are lower than expected, a part of the page is still empty.
    const frame = requestAnimationFrame(update)
    return () => cancelAnimationFrame(frame)
  }, [records, layout])
  return (
    <>
      <MissingRows height={heightOf(heights, 0, first)} />
      <ul ref={list} tabIndex={-1} className={`${className} outline-none`}>
        {records.slice(first * columns, (last + 1) * columns).map(record => children(record))}
      </ul>
      <MissingRows height={heightOf(heights, last + 1, lastRow + 1)} />
    </>
  )
}

/**
 * Takes the place of rows that aren't rendered. If rows turn out higher or lower than expected, the browser scrolls by the
 * difference, so that the visible cards don't move. `overflow-anchor` prevents it from keeping this element in place
 * instead.
 */
const MissingRows = ({ height }: { height: number }) => <div className="[overflow-anchor:none]" style={{ height }} />

/** In pixels, from the upper edge of one element down to that of the other. */
const distance = (from: Element, to: Element) => to.getBoundingClientRect().top - from.getBoundingClientRect().top

function heightOf(heights: readonly number[], from: number, to: number) {
  let height = 0
  for (let row = from; row < to; row++) height += heights[row] ?? heights[0] ?? 0
  return height
}

/** Measures the rendered rows, and finds those to be rendered: the visible ones, and half a screen above and below. */
function layoutNow(area: Element, list: Element, before: Layout, lastRow: number): Layout {
  const { gridTemplateColumns, gridTemplateRows, rowGap } = getComputedStyle(list)
  const columns = gridTemplateColumns.split(' ').length
  const measured = gridTemplateRows.split(' ').map(height => Number.parseFloat(height) + Number.parseFloat(rowGap))
  if (columns !== before.columns || before.heights.length === 0) {
    const first = Math.floor((before.first * before.columns) / columns)
    return { ...before, columns, heights: measured.slice(0, 1), first, last: first + measured.length }
  }
  const heights = [...before.heights]
  measured.forEach((height, index) => {
    heights[before.first + index] = height
  })
  const rowAt = (y: number) => {
    let row = 0
    for (let end = heightOf(heights, 0, 1); end < y && row < lastRow; end += heightOf(heights, row, row + 1)) row++
    return row
  }
  const top = heightOf(heights, 0, before.first) - distance(area, list)
  const [first, last] = [rowAt(top - area.clientHeight / 2), rowAt(top + area.clientHeight * 1.5)]
  // Scrolling rounds to whole pixels.
  const topCard = rowAt(top + 1) * columns
  if (first === before.first && last === before.last && topCard === before.topCard) return before
  return { columns, heights, first, last, topCard }
}
