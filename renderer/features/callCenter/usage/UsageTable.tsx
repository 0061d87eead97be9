/*
 * Draws the filtered rows as a sorted, numbered table with totals. A click on a header goes up
 * through onSort and comes back as a new sort prop, upon which the rows are sorted and numbered
 * afresh. The columns are rebuilt only for new rows, because the totals are part of them.
 */
import { memo, useMemo } from 'react'
import { TenantListStatusBadge } from '@/features/tenants/TenantStatusBadge'
import { type Column, DataTable, type TableSort } from '@/ui/DataTable'
import { formatTime } from '@/utils/dates'
import { formatInteger } from '@/utils/numbers'
import { sortUsage, USAGE_METRICS, type UsageRow, usageTotals } from './usageReport'

interface UsageTableProps {
  rows: readonly UsageRow[]
  sort: TableSort
  onSort: (by: string) => void
  onOpen?: (tenantId: string) => void
}

/**
 * The place belongs to the current order, not to the business, and changes with each sorting.
 */
type PlacedRow = UsageRow & { place: number }

/** Memoised: a letter typed into the search field must not render thousands of rows before these have changed. */
export const UsageTable = memo(function UsageTable({ rows, sort, onSort, onOpen }: UsageTableProps) {
  // Numbered after sorting, so the first row is 1 in either direction: totals of 5, 9 and 7 in
  // descending order become 9, 7, 5 with places 1, 2, 3. The spread copies each row, which leaves
  // the rows handed in untouched.
  const placed = useMemo(() => sortUsage(rows, sort).map((row, index) => ({ ...row, place: index + 1 })), [rows, sort])
  const columns = useMemo(() => columnsOf(rows), [rows])
  return (
    <DataTable
      label="Kullanım Raporu"
      rows={placed}
      columns={columns}
      sort={sort}
      onSort={({ by }) => onSort(by)}
      onRowClick={onOpen && (({ id }) => onOpen(id))}
    />
  )
})

/**
 * Totals are taken from the rows handed in, so under a filter they and the count in the name
 * column cover only the businesses shown. A sortKey has to be one of the keys in USAGE_SORTS, or
 * sortUsage would order by the total instead.
 */
function columnsOf(rows: readonly UsageRow[]): Column<PlacedRow>[] {
  const totals = usageTotals(rows)
  return [
    { header: '#', className: 'text-faint tabular-nums', cell: ({ place }) => place },
    {
      header: 'İşletme',
      sortKey: 'name',
      isMain: true,
      cell: ({ name }) => <span className="wrap-anywhere">{name}</span>,
      total: `Toplam (${rows.length})`,
    },
    {
      header: 'Sehir',
      sortKey: 'city',
      from: 'lg',
      cell: ({ city }) => (
        <span className="block max-w-32 truncate" title={city ?? undefined}>
          {city || '-'}
        </span>
      ),
    },
    { header: 'Durum', sortKey: 'status', from: 'sm', cell: ({ status }) => <TenantListStatusBadge status={status} /> },
    {
      header: 'Kayit Tarihi',
      sortKey: 'createdAt',
      from: 'lg',
      className: 'whitespace-nowrap',
      cell: ({ createdAt }) => formatTime(createdAt, 'd MMM yyyy'),
    },
    ...USAGE_METRICS.map(
      ([metric, label]): Column<PlacedRow> => ({
        header: label,
        sortKey: metric,
        from: '2xl',
        className: 'text-right tabular-nums',
        cell: row => formatInteger(row[metric]),
        total: formatInteger(totals[metric]),
      }),
    ),
    {
      header: 'Toplam',
      sortKey: 'total',
      className: 'text-right font-semibold tabular-nums',
      cell: ({ total }) => formatInteger(total),
      total: formatInteger(totals.total),
    },
  ]
}
