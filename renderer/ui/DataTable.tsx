import { useVirtualizer } from '@tanstack/react-virtual'
import {
  type ComponentProps,
  type Key,
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import type { ContainerBreakpoint } from './containerWidth'
import { cellClass, TableRow, Totals } from './TableRow'

export interface Column<Row> {
  header: string
  cell: (row: Row) => ReactNode
  /** The content width from which the column is shown. Below that, its value is a note under the main column. */
  from?: ContainerBreakpoint
  /** The content width from which the column is hidden, because wider columns replace it. */
  until?: ContainerBreakpoint
  /** Under the header. */
  headerNote?: string
  /** Its cells also hold the notes of columns without room, and open the row. The first column unless given. */
  isMain?: true
  /** Holds the row's buttons. They are right-aligned, and so end at the same place in each row. */
  isActions?: boolean
  /** False if the column needs no note below its `from` width, because another cell shows the value too. */
  hasNote?: false
  /** The note's label, where the header is too long for it. */
  noteLabel?: string
  /** The note's content, where that is shorter than the cell. */
  note?: (row: Row) => ReactNode
  /** Shown in a row of totals, which a table has as soon as one column has a total. */
  total?: ReactNode
  /** Whether the total becomes a note below the `from` width. Like `hasNote` unless given. */
  hasTotalNote?: boolean
  /** For the column's header and cells: `money` for amounts. */
  className?: string
  /** The column's name in the table's `sort`. If given, a click on the header sorts by the column. */
  sortKey?: string
}

export interface TableSort {
  by: string
  isDescending: boolean
}

interface SortProps {
  /** The order of `rows`. The caller sorts them, usually through the server. */
  sort?: TableSort
  onSort?: (sort: TableSort) => void
}

interface DataTableProps<Row> extends SortProps {
  /** The table's accessible name. */
  label: string
  rows: readonly Row[]
  columns: readonly Column<Row>[]
  /** The row's `id` unless given. */
  rowKey?: (row: Row, index: number) => Key
  rowClass?: (row: Row) => string
  onRowClick?: (row: Row) => void
  /** Rows can be dragged to other places; the caller keeps their order. */
  onMoveRow?: (from: number, to: number) => void
  /** The details that a press on a row, or on the arrow before its first cell, opens under the row. */
  details?: RowDetails<Row>
  /** Renders all rows even of a long table, so that it can be printed with its page. */
  rendersAllRows?: boolean
  /** Limits the height for a dashboard or a dialog. The table then scrolls by itself, however few rows it has. */
  isLow?: boolean
}

/** The keys of the open rows, and the function that replaces them. */
export type OpenRows = readonly [readonly Key[], (keys: readonly Key[]) => void]

export interface RowDetails<Row> {
  /** The arrow's accessible name. */
  label: (row: Row, isOpen: boolean) => string
  content: (row: Row) => ReactNode
  /** Given by a caller whose rows must stay open although the table is unmounted for a while. */
  openRows?: OpenRows
}

/** Longer lists scroll in a frame of their own and render only their visible rows. */
const MOST_RENDERED_ROWS = 100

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
    details,
    rendersAllRows,
    isLow = false,
  } = props
  const dragOf = useRowDrag(onMoveRow)
  const ownOpenRows = useState<readonly Key[]>([])
  const openRows = details?.openRows ?? ownOpenRows
  if (isLow || (rows.length > MOST_RENDERED_ROWS && !rendersAllRows))
    return <LongTable {...props} openRows={openRows} />
  return (
    <div className="overflow-x-auto rounded-lg border border-line bg-surface">
      <table aria-label={label} className="w-full text-left -outline-offset-2">
        <Head columns={columns} sort={sort} onSort={onSort} />
        <tbody>
          {rows.map((row, index) => (
            <TableRow
              key={rowKey(row, index)}
              row={row}
              columns={columns}
              className={rowClass?.(row)}
              onRowClick={onRowClick}
              details={details && detailsOf(rowKey(row, index), details, openRows)}
              drag={dragOf(index)}
            />
          ))}
        </tbody>
        <Totals columns={columns} />
      </table>
    </div>
  )
}

const detailsOf = <Row,>(key: Key, { label, content }: RowDetails<Row>, [open, setOpen]: OpenRows) => {
  const isOpen = open.includes(key)
  return {
    isOpen,
    label,
    content,
    toggle: () => setOpen(isOpen ? open.filter(other => other !== key) : [...open, key]),
  }
}

function LongTable<Row>(props: DataTableProps<Row> & { openRows: OpenRows }) {
  const { label, rows, columns, rowKey = idOrIndex, sort, onSort, details, openRows, isLow } = props
  const frame = useRef<HTMLDivElement>(null)
  const virtualizer = useVirtualizer({
    count: rows.length,
    getScrollElement: () => frame.current,
    estimateSize: () => 41,
    overscan: 10,
  })
  const rendered = virtualizer.getVirtualItems()
  const widths = useSteadyWidths(frame, rendered.length > 0)
  const dragOf = useRowDrag(props.onMoveRow)
  const above = rendered[0]?.start ?? 0
  const below = virtualizer.getTotalSize() - (rendered.at(-1)?.end ?? 0)
  return (
    <section
      ref={frame}
      aria-label={label}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
      tabIndex={0}
      className={`${isLow ? 'max-h-96 in-[[role=dialog]]:max-h-64' : 'max-h-[70vh] in-[[role=dialog]]:max-h-[50vh]'} overflow-auto rounded-lg border border-line bg-surface`}
    >
      <table aria-label={label} className="w-full text-left -outline-offset-2">
        <Head
          columns={columns}
          sort={sort}
          onSort={onSort}
          widths={widths}
          className="sticky top-0 z-10 bg-raised shadow-card"
        />
        <tbody aria-hidden>
          <tr style={{ height: above }} />
        </tbody>
        {rendered.map(({ index }) => {
          const row = rows[index]
          if (row === undefined) return null
          const key = rowKey(row, index)
          return (
            // A row is measured together with the details that are open under it.
            <tbody key={key} ref={virtualizer.measureElement} data-index={index}>
              <TableRow
                row={row}
                columns={columns}
                className={props.rowClass?.(row)}
                onRowClick={props.onRowClick}
                details={details && detailsOf(key, details, openRows)}
                drag={dragOf(index)}
              />
            </tbody>
          )
        })}
        <tbody aria-hidden>
          <tr style={{ height: below }} />
        </tbody>
        <Totals columns={columns} className="sticky bottom-0 bg-raised" />
      </table>
    </section>
  )
}

/** Returns the props that make a row draggable, and let other rows be dropped on it. */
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
        // `dragend` may not reach the row, because React moves it to its new place.
        setDrag(undefined)
        if (drag && drag.from !== index) onMoveRow(drag.from, index)
      },
      onDragEnd: () => setDrag(undefined),
    }
}

/** Keeps the column widths of the first rows: otherwise the columns would jump whenever other rows scroll into view. */
function useSteadyWidths(frame: RefObject<HTMLElement | null>, hasRows: boolean) {
  const [widths, setWidths] = useState<readonly number[] | null>(null)
  useLayoutEffect(() => {
    if (widths || !hasRows || !frame.current) return
    setWidths([...frame.current.querySelectorAll<HTMLElement>('thead th')].map(head => head.offsetWidth))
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
          className={`${cellClass(column, columns)} font-normal text-faint!`}
          style={{ width: widths?.[index] }}
          aria-sort={ariaSort(column, sort)}
        >
          {column.sortKey && sort && onSort ? (
            <SortButton label={column.header} by={column.sortKey} sort={sort} onSort={onSort} />
          ) : (
            column.header
          )}
          {column.headerNote && <span className="block text-xs">{column.headerNote}</span>}
        </th>
      ))}
    </tr>
  </thead>
)

interface SortButtonProps extends Required<SortProps> {
  label: string
  by: string
}

/** The first click sorts in ascending order, each further click reverses the order. */
const SortButton = ({ label, by, sort, onSort }: SortButtonProps) => {
  const isCurrent = sort.by === by
  return (
    <button
      type="button"
      className="-my-2.5 py-2.5 hover:text-ink"
      onClick={() => onSort({ by, isDescending: isCurrent && !sort.isDescending })}
    >
      {label}
      {isCurrent && <span aria-hidden>&nbsp;{sort.isDescending ? '↓' : '↑'}</span>}
    </button>
  )
}
