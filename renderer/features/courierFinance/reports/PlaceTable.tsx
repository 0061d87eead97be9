/*
 * Draws the sortable table of zones or neighbourhoods with an optional row of totals. One list of
 * column definitions yields the table's columns, the entries of the sort select and the check of
 * sort keys. The component keeps no state: a choice in the select, the direction button or a table
 * header goes through choose, and the new order is reported to the parent, which must pass in rows
 * already sorted by it.
 */
import { ArrowDown, ArrowUp } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ZoneMetrics } from '@/services/api/courierReports'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatNumber } from '@/utils/numbers'
import { formatMinutes } from './ZoneFigures'
import { type PlaceRow, toggleZoneSort, type ZoneSort, type ZoneSortKey } from './zoneTable'

interface PlaceTableProps {
  rows: readonly PlaceRow[]
  /**
   * Without totals, no column gets a total.
   */
  totals?: ZoneMetrics | null
  sort: ZoneSort
  onSort: (sort: ZoneSort) => void
}

export function PlaceTable({ rows, totals, sort, onSort }: PlaceTableProps) {
  // Takes a plain string, as the select and the table give one. The lookup turns it into a typed
  // key and ignores an unknown one. The direction is left to toggleZoneSort: the button passes the
  // current column again, and the direction that the table suggests isn't used.
  const choose = (by: string) => {
    const column = COLUMNS.find(({ key }) => key === by)
    if (column) onSort(toggleZoneSort(sort, column.key))
  }
  // The select and button are hidden from the cw-2xl width on. Below it they offer every column
  // for sorting, including those that have a minimum width in COLUMNS.
  return (
    <div>
      <div className="mb-3 flex items-end gap-2 cw-2xl:hidden">
        <FormField label="Sıralama">
          <SelectInput options={SORT_OPTIONS} value={sort.by} onChange={event => choose(event.target.value)} />
        </FormField>
        <Button
          look="secondary"
          icon={sort.isDescending ? ArrowDown : ArrowUp}
          title="Sıralama yönünü değiştir"
          onClick={() => choose(sort.by)}
        >
          {sort.isDescending ? 'Azalan' : 'Artan'}
        </Button>
      </div>
      <DataTable
        label="Bölge ve mahalle performansı"
        rows={rows}
        columns={columnsFor(totals)}
        rowKey={({ key }) => key}
        rowClass={({ netProfit = 0 }) => (netProfit < 0 ? 'bg-red-soft' : '')}
        sort={sort}
        onSort={({ by }) => choose(by)}
      />
    </div>
  )
}

/**
 * An unplaced row gets a gray badge with the reason: the key "unknown" means that the address is
 * missing, any other key that the order has no zone stamp. The badge for deleted places is
 * independent of it.
 */
const PlaceName = ({ row }: { row: PlaceRow }) => (
  <span className="flex flex-wrap items-center gap-2 font-medium">
    {row.name}
    {row.isUnplaced && <ToneBadge tone="gray">{row.key === 'unknown' ? 'adres yok' : 'bölge damgası yok'}</ToneBadge>}
    {row.isDeleted && <ToneBadge tone="amber">silinmiş</ToneBadge>}
  </span>
)

/**
 * The order of the small numbers must match the header note of this column. 12 orders with 9
 * delivered, 2 cancelled and 1 pending show as 12 above 9 / 2 / 1.
 */
const Outcomes = ({ row }: { row: PlaceRow }) => (
  <>
    {formatNumber(row.orderCount)}
    <span className="block text-faint text-xs">
      {formatNumber(row.deliveredOrderCount)} / {formatNumber(row.cancelledOrderCount)} /{' '}
      {formatNumber(row.pendingOrderCount)}
    </span>
  </>
)

/**
 * Boolean() is needed because React would print a bare 0 if the count itself stood before &&.
 */
const DeliveryTime = ({ row }: { row: PlaceRow }) => (
  <>
    {formatMinutes(row.averageDeliveryMinutes)}
    {Boolean(row.deliveryTimeSampleCount) && (
      <span className="block text-faint text-xs">{formatNumber(row.deliveryTimeSampleCount)} örnek</span>
    )}
  </>
)

/**
 * Zero and missing amounts are green, in line with the rows, which turn red only below 0.
 */
const Profit = ({ amount = 0 }: { amount?: number }) => (
  <span className={`font-semibold ${amount < 0 ? 'text-red-ink' : 'text-green-ink'}`}>{formatNumber(amount, 2)}</span>
)

interface ZoneColumn extends Partial<Column<PlaceRow>> {
  /**
   * Names the metric to show, the sort key and the entry in the sort select.
   */
  key: ZoneSortKey
  header: string
  /** Content of the cell, in rows and in the totals. By default, the amount in lira. */
  show?: (metrics: ZoneMetrics) => ReactNode
}

/**
 * A column with its own cell shows more in the rows than in the totals; elsewhere show, or else
 * the plain amount, serves both.
 */
const COLUMNS: readonly ZoneColumn[] = [
  {
    key: 'name',
    header: 'Bölge / Mahalle',
    className: 'w-1/2 cw-lg:w-auto',
    cell: row => <PlaceName row={row} />,
    show: () => 'Genel toplam',
  },
  {
    key: 'orderCount',
    header: 'Sipariş',
    headerNote: 'teslim / iptal / devam eden',
    cell: row => <Outcomes row={row} />,
    show: ({ orderCount }) => formatNumber(orderCount),
  },
  { key: 'gross', header: 'Brüt Ciro', headerNote: 'yalnız teslim edilen' },
  { key: 'discount', header: 'İndirim', from: 'xl', className: '[td&]:text-muted' },
  { key: 'platformCommission', header: 'Platform Kom.', from: 'lg', className: '[td&]:text-muted' },
  { key: 'courierCost', header: 'Kurye Maliyeti', from: 'lg', className: '[td&]:text-muted' },
  {
    key: 'deliveryFeeRevenue',
    header: 'Teslimat Ücreti',
    headerNote: 'brütün içinde',
    from: '2xl',
    className: '[td&]:text-faint',
  },
  { key: 'netProfit', header: 'Net Kâr', show: ({ netProfit }) => <Profit amount={netProfit} /> },
  { key: 'averageBasket', header: 'Ort. Sepet', from: '2xl' },
  {
    key: 'averageDeliveryMinutes',
    header: 'Ort. Teslim',
    from: 'md',
    cell: row => <DeliveryTime row={row} />,
    // With 14 samples the text is the formatted time followed by " (14 örnek)"; without samples it
    // is the time alone.
    note: ({ averageDeliveryMinutes, deliveryTimeSampleCount = 0 }) =>
      formatMinutes(averageDeliveryMinutes) +
      (deliveryTimeSampleCount > 0 ? ` (${formatNumber(deliveryTimeSampleCount)} örnek)` : ''),
    show: ({ averageDeliveryMinutes }) => formatMinutes(averageDeliveryMinutes),
  },
]

/**
 * Evaluated while the module loads, so it has to stay below COLUMNS.
 */
const SORT_OPTIONS = COLUMNS.map(({ key, header }) => ({ value: key, label: header }))

/**
 * Built at render time, as the totals change with the report. The spread comes after cell on
 * purpose: a column's own cell then replaces the default. "gross" has neither cell nor show and
 * gets its amount with two decimals in both places, while "name" shows PlaceName in rows and
 * "Genel toplam" in the totals.
 */
const columnsFor = (totals?: ZoneMetrics | null): Column<PlaceRow>[] =>
  COLUMNS.map(({ key, className = '', show, ...column }) => {
    // The name is no metric and has to be excluded before metrics[key] can be read as a number.
    const amount = (metrics: ZoneMetrics) => (key === 'name' ? '' : formatNumber(metrics[key], 2))
    const value = show ?? amount
    return {
      cell: value,
      total: totals ? value(totals) : undefined,
      ...column,
      sortKey: key,
      className: `${key === 'name' ? '' : 'money'} ${className}`,
    }
  })
