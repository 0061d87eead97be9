import { useVirtualizer } from '@tanstack/react-virtual'
import {
  type ComponentProps,
  type Key,
  type MouseEvent,
  type ReactNode,
  type Ref,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { type ContainerBreakpoint, HIDDEN_FROM } from './containerWidth'

export interface Column<Row> {
  header: string
  cell: (row: Row) => ReactNode
  /** The content width from which the column stands by itself; below it, its value stands under the first cell. */
  from?: ContainerBreakpoint
  /** False: below that width nothing stands under the first cell, because another cell tells it. */
  hasNote?: false
  /** Of its head and its cells: `money` for amounts. */
  className?: string
  /** The name by which the table's `sort` knows it; a click on its head sorts by it. */
  sortKey?: string
}

export interface TableSort {
  by: string
  isDescending: boolean
}

interface SortProps {
  /** How the rows are sorted. The caller does it, usually through the server. */
  sort?: TableSort
  onSort?: (sort: TableSort) => void
}

interface DataTableProps<Row> extends SortProps {
  /** What the table lists. */
  label: string
  rows: readonly Row[]
  columns: readonly Column<Row>[]
  /** The row's `id` unless given. */
  rowKey?: (row: Row, index: number) => Key
  rowClass?: (row: Row) => string
  onRowClick?: (row: Row) => void
  /** Rows can be dragged to other places; the caller keeps their order. */
  onMoveRow?: (from: number, to: number) => void
  /** For a table that is printed with its page. */
  drawsAllRows?: boolean
}

/** Longer lists scroll in a frame of their own and draw only what is seen. */
const MOST_DRAWN_ROWS = 100

const CELL_FROM: Record<ContainerBreakpoint, string> = {
  xs: 'hidden cw-xs:table-cell',
  sm: 'hidden cw-sm:table-cell',
  md: 'hidden cw-md:table-cell',
  lg: 'hidden cw-lg:table-cell',
  xl: 'hidden cw-xl:table-cell',
  '2xl': 'hidden cw-2xl:table-cell',
}

const cellClass = <Row,>({ from, className = '' }: Column<Row>) =>
  `px-4 py-3 ${from ? CELL_FROM[from] : ''} ${className}`

const idOrIndex = (row: unknown, index: number): Key =>
  typeof row === 'object' && row !== null && 'id' in row ? String(row.id) : index

export function DataTable<Row>(props: DataTableProps<Row>) {
  const {
    label,
    rows,
    columns,
    rowKey = idOrIndex,
    rowClass,
    onRowClick,
    onMoveRow,
    sort,
    onSort,
    drawsAllRows,
  } = props
  const dragOf = useRowDrag(onMoveRow)
  if (rows.length > MOST_DRAWN_ROWS && !drawsAllRows) return <LongTable {...props} />
  return (
    <div className="overflow-x-auto rounded-lg border border-line bg-surface">
      <table aria-label={label} className="w-full text-left">
        <Head columns={columns} sort={sort} onSort={onSort} />
        <tbody>
          {rows.map((row, index) => (
            <TableRow
              key={rowKey(row, index)}
              row={row}
              columns={columns}
              className={rowClass?.(row)}
              onRowClick={onRowClick}
              drag={dragOf(index)}
            />
          ))}
        </tbody>
      </table>
    </div>
  )
}

function LongTable<Row>(props: DataTableProps<Row>) {
  const { label, rows, columns, rowKey = idOrIndex, sort, onSort } = props
  const frame = useRef<HTMLDivElement>(null)
  const virtualizer = useVirtualizer({
    count: rows.length,
    getScrollElement: () => frame.current,
    estimateSize: () => 45,
    overscan: 10,
  })
  const drawn = virtualizer.getVirtualItems()
  const widths = useSteadyWidths(frame, drawn.length > 0)
  const dragOf = useRowDrag(props.onMoveRow)
  const above = drawn[0]?.start ?? 0
  const below = virtualizer.getTotalSize() - (drawn.at(-1)?.end ?? 0)
  return (
    <section
      ref={frame}
      aria-label={label}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
      tabIndex={0}
      className="max-h-[70vh] in-[[role=dialog]]:max-h-[50vh] overflow-auto rounded-lg border border-line bg-surface"
    >
      <table aria-label={label} className="w-full text-left">
        <Head
          columns={columns}
          sort={sort}
          onSort={onSort}
          widths={widths}
          className="sticky top-0 z-10 bg-raised shadow-card"
        />
        <tbody>
          <tr aria-hidden style={{ height: above }} />
          {drawn.map(({ index }) => {
            const row = rows[index]
            if (row === undefined) return null
            return (
              <TableRow
                key={rowKey(row, index)}
                ref={virtualizer.measureElement}
                data-index={index}
                row={row}
                columns={columns}
                className={props.rowClass?.(row)}
                onRowClick={props.onRowClick}
                drag={dragOf(index)}
              />
            )
          })}
          <tr aria-hidden style={{ height: below }} />
        </tbody>
      </table>
    </section>
  )
}

/** What makes a row draggable, and a place to drop others on. */
function useRowDrag(onMoveRow: DataTableProps<unknown>['onMoveRow']) {
  const [drag, setDrag] = useState<{ from: number; to: number }>()
  return (index: number): ComponentProps<'tr'> | undefined =>
    onMoveRow && {
      draggable: true,
      className:
        drag?.to === index && drag.from !== index
          ? 'outline-2 outline-accent -outline-offset-2'
          : drag?.from === index
            ? 'opacity-50'
            : '',
      onDragStart: () => setDrag({ from: index, to: index }),
      onDragOver: event => {
        if (!drag) return
        event.preventDefault()
        if (drag.to !== index) setDrag({ ...drag, to: index })
      },
      onDrop() {
        // The row may hear nothing of the drag's end: it goes to its new place.
        setDrag(undefined)
        if (drag && drag.from !== index) onMoveRow(drag.from, index)
      },
      onDragEnd: () => setDrag(undefined),
    }
}

/** The widths of the first rows' columns, kept while others are scrolled in: the columns would jump to and fro. */
function useSteadyWidths(frame: RefObject<HTMLElement | null>, hasRows: boolean) {
  const [widths, setWidths] = useState<readonly number[] | null>(null)
  useLayoutEffect(() => {
    if (widths || !hasRows || !frame.current) return
    setWidths([...frame.current.querySelectorAll('th')].map(head => head.offsetWidth))
  }, [widths, hasRows, frame])
  useEffect(() => {
    if (!frame.current) return
    let frameWidth = frame.current.clientWidth
    const observer = new ResizeObserver(([entry]) => {
      if (!entry || entry.target.clientWidth === frameWidth) return
      frameWidth = entry.target.clientWidth
      setWidths(null)
    })
    observer.observe(frame.current)
    return () => observer.disconnect()
  }, [frame])
  return widths
}

interface HeadProps<Row> extends SortProps {
  columns: readonly Column<Row>[]
  widths?: readonly number[] | null
  className?: string
}

const ariaSort = ({ sortKey }: { sortKey?: string }, sort?: TableSort) =>
  sortKey && sort?.by === sortKey ? (sort.isDescending ? 'descending' : 'ascending') : undefined

const Head = <Row,>({ columns, widths, className = '', sort, onSort }: HeadProps<Row>) => (
  <thead className={`text-sm text-faint ${className}`}>
    <tr>
      {columns.map((column, index) => (
        <th
          key={column.header}
          scope="col"
          className={`${cellClass(column)} font-medium`}
          style={{ width: widths?.[index] }}
          aria-sort={ariaSort(column, sort)}
        >
          {column.sortKey && sort && onSort ? (
            <SortButton label={column.header} by={column.sortKey} sort={sort} onSort={onSort} />
          ) : (
            column.header
          )}
        </th>
      ))}
    </tr>
  </thead>
)

interface SortButtonProps extends Required<SortProps> {
  label: string
  by: string
}

/** The first click sorts upwards, the next ones turn the order round. */
const SortButton = ({ label, by, sort, onSort }: SortButtonProps) => {
  const isCurrent = sort.by === by
  return (
    <button
      type="button"
      className="-my-3.5 py-3.5 font-medium hover:text-ink"
      onClick={() => onSort({ by, isDescending: isCurrent && !sort.isDescending })}
    >
      {label}
      {isCurrent && <span aria-hidden> {sort.isDescending ? '↓' : '↑'}</span>}
    </button>
  )
}

interface TableRowProps<Row> {
  ref?: Ref<HTMLTableRowElement>
  'data-index'?: number
  row: Row
  columns: readonly Column<Row>[]
  className?: string
  onRowClick?: (row: Row) => void
  drag?: ComponentProps<'tr'>
}

/** Buttons, links and fields inside a row act by themselves. */
const isOnControl = ({ target }: MouseEvent) =>
  target instanceof Element && target.closest('button, a, input, select, label') !== null

function TableRow<Row>({ row, columns, className = '', onRowClick, drag, ...rest }: TableRowProps<Row>) {
  const [first, ...others] = columns
  return (
    <tr
      {...drag}
      className={`border-t border-line ${onRowClick ? 'cursor-pointer hover:bg-sunken' : ''} ${className} ${drag?.className ?? ''}`}
      onClick={onRowClick && (event => isOnControl(event) || onRowClick(row))}
      {...rest}
    >
      {first && (
        <td className={cellClass(first)}>
          {onRowClick ? (
            <button type="button" className="-my-3 py-3 text-left font-medium" onClick={() => onRowClick(row)}>
              {first.cell(row)}
            </button>
          ) : (
            first.cell(row)
          )}
          <Notes row={row} columns={others} />
        </td>
      )}
      {others.map(column => (
        <td key={column.header} className={cellClass(column)}>
          {column.cell(row)}
        </td>
      ))}
    </tr>
  )
}

/** The values of the columns that have no room, under the first cell. */
const Notes = <Row,>({ row, columns }: { row: Row; columns: readonly Column<Row>[] }) => (
  <div className="flex flex-wrap gap-x-3 text-xs text-muted">
    {columns.map(({ from, hasNote = true, header, cell }) => {
      const value = from && hasNote && cell(row)
      if (!from || !value || value === '-') return null
      return (
        <div key={header} className={`mt-1 flex gap-1 ${HIDDEN_FROM[from]}`}>
          <span className="text-faint">{header}:</span>
          <span>{value}</span>
        </div>
      )
    })}
  </div>
)
