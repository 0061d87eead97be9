/*
 * Renders the pagers below lists, from a full one with page numbers and a choice of page size to
 * short ones with little more than two buttons. None of them stores the page: a press calls
 * `onPageChange` with the wanted number, counted from 1, and the display changes when the parent
 * passes the new page back. Each returns null when there is nothing to page through, but the
 * conditions differ: some go by the record count, others by the page count. `PageNumbers` draws
 * the numbers both for `Pagination` and for `NearPages`.
 */
import { ChevronLeft, ChevronRight, ChevronsLeft, ChevronsRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { pageNumberItems, pageSizeOptions } from '@/utils/paging'
import { Button, IconButton } from './Button'

interface PaginationProps {
  /** From 1. */
  page: number
  totalPages: number
  /**
   * Without it the count is taken as 0, and the whole pager is left out.
   */
  totalCount?: number
  pageSize: number
  onPageChange: (page: number) => void
  /** The caller goes back to page 1 itself. */
  onPageSizeChange: (pageSize: number) => void
  /** Given if the server limits the rows of a page. */
  maxPageSize?: number
  /** Whether the list refreshes itself. A screen reader then doesn't read its count out: it would disturb other work. */
  isPolled?: boolean
}

/**
 * With a single page, the count and the choice of page size stay, and only the page buttons go.
 */
export function Pagination({
  page,
  totalPages,
  totalCount = 0,
  pageSize,
  onPageChange,
  onPageSizeChange,
  maxPageSize,
  isPolled = false,
}: PaginationProps) {
  if (totalCount === 0) return null
  // Keeps the row range and the highlighted number valid when the list has shrunk: page 9 of 3 is
  // shown as 3. With 0 pages it is 1.
  const current = Math.min(Math.max(page, 1), totalPages || 1)
  // Page 3 with 20 rows each of 45 begins at 2 * 20 + 1 = 41. The last row is the smaller of 60
  // and 45, so the text reads "41-45 / 45".
  const firstRow = (current - 1) * pageSize + 1
  const lastRow = Math.min(current * pageSize, totalCount)
  return (
    <nav aria-label="Sayfalar" className="flex flex-wrap items-center justify-between gap-3 py-3 text-sm text-muted">
      <div className="flex items-center gap-3">
        <PageSizeSelect
          totalCount={totalCount}
          pageSize={pageSize}
          maxPageSize={maxPageSize}
          onChange={onPageSizeChange}
        />
        <span role={isPolled ? undefined : 'status'} className="tabular-nums">
          {firstRow}-{lastRow} / {totalCount} kayıt
        </span>
      </div>
      {totalPages > 1 && (
        <div className="flex items-center gap-1">
          <IconButton icon={ChevronsLeft} label="İlk sayfa" disabled={page <= 1} onClick={() => onPageChange(1)} />
          <IconButton icon={ChevronLeft} label="Önceki" disabled={page <= 1} onClick={() => onPageChange(page - 1)} />
          <PageNumbers page={current} items={pageNumberItems(current, totalPages)} onPageChange={onPageChange} />
          <IconButton
            icon={ChevronRight}
            label="Sonraki"
            disabled={page >= totalPages}
            onClick={() => onPageChange(page + 1)}
          />
          <IconButton
            icon={ChevronsRight}
            label="Son sayfa"
            disabled={page >= totalPages}
            onClick={() => onPageChange(totalPages)}
          />
        </div>
      )}
    </nav>
  )
}

/**
 * `items` mixes page numbers with '...' for the gaps between them.
 */
interface PageNumbersProps extends Pick<PaginationProps, 'page' | 'onPageChange'> {
  items: ReturnType<typeof pageNumberItems>
}

/**
 * Gaps are keyed by their position, as '...' can occur more than once; numbers are their own keys.
 * The current page is marked by `aria-current` as well as by colour.
 */
const PageNumbers = ({ page, items, onPageChange }: PageNumbersProps) =>
  items.map((item, index) =>
    item === '...' ? (
      <span key={`gap-${index}`} className="px-1">
        ...
      </span>
    ) : (
      <button
        key={item}
        type="button"
        aria-label={`Sayfa ${item}`}
        aria-current={item === page ? 'page' : undefined}
        className={`h-8 min-w-8 rounded-md px-2 tabular-nums ${
          item === page ? 'bg-accent-soft font-medium text-accent-ink' : 'hover:bg-sunken'
        }`}
        onClick={() => onPageChange(item)}
      >
        {item}
      </button>
    ),
  )

/**
 * `totalCount` is needed because the sizes on offer depend on it, and because the size that equals
 * it gets a label of its own.
 */
interface PageSizeSelectProps extends Pick<PaginationProps, 'pageSize' | 'maxPageSize'> {
  totalCount: number
  onChange: (pageSize: number) => void
}

// With 500 rows, exactly the standard sizes are offered.
const STANDARD_SIZES = pageSizeOptions(500)

/**
 * A current size that isn't on offer is added as a hidden option: the closed field shows it, but
 * it can't be picked from the list. A size equal to the record count is labelled "Tümü", such as
 * "Tümü (7)", unless it is a standard size, which keeps its plain number.
 */
function PageSizeSelect({ totalCount, pageSize, maxPageSize, onChange }: PageSizeSelectProps) {
  // Worked out at each render, so the options follow the record count and the server's limit.
  const sizes = pageSizeOptions(totalCount, { most: maxPageSize })
  return (
    <label className="flex items-center gap-2">
      Göster
      <select
        value={pageSize}
        className="select-arrow h-8 rounded-md border border-line-strong bg-surface pr-8 pl-2 text-ink"
        onChange={event => onChange(Number(event.target.value))}
      >
        {/* The current size may be missing among the options, such as 20 for 7 records. */}
        {!sizes.includes(pageSize) && <option hidden>{pageSize}</option>}
        {sizes.map(size => (
          <option key={size} value={size}>
            {size === totalCount && !STANDARD_SIZES.includes(size) ? `Tümü (${size})` : size}
          </option>
        ))}
      </select>
    </label>
  )
}

interface CompactPagerProps {
  page: number
  totalPages: number
  totalCount: number
  /**
   * Alone decides whether "Sonraki" can be pressed; `totalPages` is only displayed here.
   */
  hasNextPage: boolean
  onPageChange: (page: number) => void
  disabled?: boolean
}

export function CompactPager({ page, totalPages, totalCount, hasNextPage, onPageChange, disabled }: CompactPagerProps) {
  // Goes by the records, not the pages: a list with a single page still shows its count. With
  // `totalPages` 0, the text says 1, so it never reads "1 / 0". The count has Turkish separators:
  // 12500 becomes "12.500".
  if (totalCount === 0) return null
  return (
    <div className="flex flex-wrap items-center gap-2 py-3 text-sm text-muted">
      <span role="status" className="mr-auto tabular-nums">
        Toplam {totalCount.toLocaleString('tr-TR')} kayıt · Sayfa {page} / {Math.max(totalPages, 1)}
      </span>
      <Button look="secondary" size="sm" disabled={disabled || page <= 1} onClick={() => onPageChange(page - 1)}>
        Önceki
      </Button>
      <Button look="secondary" size="sm" disabled={disabled || !hasNextPage} onClick={() => onPageChange(page + 1)}>
        Sonraki
      </Button>
    </div>
  )
}

/**
 * Forward steps need both a further page by `totalPages` and `hasNextPage`, which counts as true
 * when it isn't given.
 */
interface PagerFooterProps {
  page: number
  totalPages: number
  totalCount: number
  /** The word for one record: "ödeme", "talep" … */
  unit: string
  onPageChange: (page: number) => void
  /** Given if the server's answer has it. */
  hasNextPage?: boolean
  /** While a page is loading. */
  disabled?: boolean
  /** For a narrow column. */
  isNarrow?: boolean
}

/** The pager of lists with a fixed page size; nothing when there is one page. */
export function PagerFooter({
  page,
  totalPages,
  totalCount,
  unit,
  onPageChange,
  hasNextPage = true,
  disabled = false,
  isNarrow = false,
}: PagerFooterProps) {
  // Also covers 0 pages. Below, the steps are limited to 1 and `totalPages`, so a page beyond the
  // end leads back into the range: from page 9 of 3, "Önceki" gives 8, but no step gives a number
  // below 1.
  if (totalPages <= 1) return null
  return (
    <div className={`flex items-center gap-2 py-3 text-muted ${isNarrow ? 'border-t border-line text-xs' : 'text-sm'}`}>
      <span role="status" className="mr-auto tabular-nums">
        {!isNarrow && 'Sayfa '}
        {page} / {totalPages} · {totalCount} {unit}
      </span>
      <Button
        look="secondary"
        size="sm"
        aria-label="Önceki sayfa"
        disabled={disabled || page <= 1}
        onClick={() => onPageChange(Math.max(1, page - 1))}
      >
        Önceki
      </Button>
      <Button
        look="secondary"
        size="sm"
        aria-label="Sonraki sayfa"
        disabled={disabled || page >= totalPages || !hasNextPage}
        onClick={() => onPageChange(Math.min(totalPages, page + 1))}
      >
        Sonraki
      </Button>
    </div>
  )
}

/**
 * The caller supplies the wording through `text` and whatever stands between the buttons, for
 * which `NearPages` is suited.
 */
interface RangePagerProps {
  page: number
  totalPages: number
  totalCount: number
  pageSize: number
  onPageChange: (page: number) => void
  /** Tells which rows are shown: `range` is "21-40". */
  text: (range: string) => string
  previousLabel?: string
  /** Between the two buttons. */
  children: ReactNode
}

/** The pager that names the rows of the page; nothing when there is one page. */
export function RangePager(props: RangePagerProps) {
  const { page, totalPages, totalCount, pageSize, onPageChange, text, previousLabel = 'Önceki', children } = props
  if (totalPages <= 1) return null
  // Page 2 with 20 rows each of 35 gives "21-35": the start is 1 * 20 + 1, and the end is cut from
  // 40 to the record count.
  const range = `${(page - 1) * pageSize + 1}-${Math.min(page * pageSize, totalCount)}`
  return (
    <nav aria-label="Sayfalar" className="flex flex-wrap items-center gap-1 py-3 text-muted text-sm">
      <span role="status" className="mr-auto tabular-nums">
        {text(range)}
      </span>
      <Button look="secondary" size="sm" disabled={page <= 1} onClick={() => onPageChange(page - 1)}>
        {previousLabel}
      </Button>
      {children}
      <Button look="secondary" size="sm" disabled={page >= totalPages} onClick={() => onPageChange(page + 1)}>
        Sonraki
      </Button>
    </nav>
  )
}

/** The page, and two neighbours at each side. */
export const NearPages = ({ page, totalPages, onPageChange }: Omit<StepPagerProps, 'totalCount'>) => (
  <PageNumbers
    page={page}
    items={pageNumberItems(page, totalPages, { reach: 2, wholeUpTo: 4 })}
    onPageChange={onPageChange}
  />
)

/**
 * `NearPages` takes the same props without the count. In `StepPager`, a missing count leaves out
 * the brackets, while 0 is still printed.
 */
interface StepPagerProps {
  page: number
  totalPages: number
  totalCount?: number
  onPageChange: (page: number) => void
}

/** The pager below the lists of one record; nothing when there is one page. */
export function StepPager({ page, totalPages, totalCount, onPageChange }: StepPagerProps) {
  // A record with one page of entries, or none, gets no pager, not even the count.
  if (totalPages <= 1) return null
  // Each flag locks two buttons: `isFirst` those to the first and the previous page, `isLast`
  // those to the next and the last. Comparing with <= and >= also covers a page outside the range:
  // at page 5 of 4, the way forward is locked and the way back is open.
  const [isFirst, isLast] = [page <= 1, page >= totalPages]
  return (
    <nav aria-label="Sayfalar" className="flex flex-wrap items-center gap-2 py-3 text-muted text-sm">
      <span role="status" className="mr-auto tabular-nums">
        Sayfa {page} / {totalPages}
        {totalCount !== undefined && ` (${totalCount} kayıt)`}
      </span>
      <Button look="secondary" size="sm" disabled={isFirst} onClick={() => onPageChange(1)}>
        İlk
      </Button>
      <IconButton icon={ChevronLeft} label="Önceki sayfa" disabled={isFirst} onClick={() => onPageChange(page - 1)} />
      <span className="min-w-8 text-center font-medium text-ink tabular-nums">{page}</span>
      <IconButton icon={ChevronRight} label="Sonraki sayfa" disabled={isLast} onClick={() => onPageChange(page + 1)} />
      <Button look="secondary" size="sm" disabled={isLast} onClick={() => onPageChange(totalPages)}>
        Son
      </Button>
    </nav>
  )
}
