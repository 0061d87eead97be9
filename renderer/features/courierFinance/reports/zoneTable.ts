/*
 * Prepares the zone report for its table and its CSV file. Rows of zones and of neighbourhoods are
 * first brought into one form, which sorting and export then share without knowing which kind they
 * have. The sort state is a plain value: toggling returns a new one, and sorting returns a new
 * array.
 */
import type { NeighbourhoodRow, ZoneMetrics, ZoneRow } from '@/services/api/courierReports'
import type { TableSort } from '@/ui/DataTable'
import { writeDelimitedText } from '@/utils/delimitedText'
import { roundMoney } from '@/utils/money'
import { readNumber } from '@/utils/numbers'

export type ZoneView = 'zones' | 'neighborhoods'

/** A delivery zone or a neighbourhood, in one form for the table. */
export interface PlaceRow extends ZoneMetrics {
  key: string
  name: string
  /** True for the row of orders without a zone or neighbourhood, which is always last. */
  isUnplaced: boolean
  isDeleted: boolean
}

/**
 * The row without a zone has no id, so it gets the fixed key "unzoned". The flags become strict
 * booleans because sorting turns them into numbers.
 */
export const zonePlaces = (rows: readonly ZoneRow[] = []): PlaceRow[] =>
  rows.map(({ zoneId, zoneName, isUnzoned, isDeletedZone, ...metrics }) => ({
    ...metrics,
    key: zoneId ?? 'unzoned',
    name: zoneName ?? '',
    isUnplaced: isUnzoned === true,
    isDeleted: isDeletedZone === true,
  }))

/**
 * The prefix "at " keeps a neighbourhood whose label happens to be "unknown" apart from the row
 * with the key "unknown".
 */
export const neighbourhoodPlaces = (rows: readonly NeighbourhoodRow[] = []): PlaceRow[] =>
  rows.map(({ label, isUnknown, ...metrics }) => ({
    ...metrics,
    key: isUnknown ? 'unknown' : `at ${label}`,
    name: label ?? '',
    isUnplaced: isUnknown === true,
    isDeleted: false,
  }))

export type ZoneSortKey =
  | 'name'
  | 'orderCount'
  | 'gross'
  | 'discount'
  | 'platformCommission'
  | 'courierCost'
  | 'deliveryFeeRevenue'
  | 'netProfit'
  | 'averageBasket'
  | 'averageDeliveryMinutes'

export interface ZoneSort extends TableSort {
  by: ZoneSortKey
}

/** Starts with the places that lose the most money. */
export const WORST_FIRST: ZoneSort = { by: 'netProfit', isDescending: false }

/**
 * A second choice of the same column reverses it. A new column starts descending, so the largest
 * figures come first, except for names (from A) and net profit (from the biggest loss).
 */
export const toggleZoneSort = (sort: ZoneSort, by: ZoneSortKey): ZoneSort =>
  sort.by === by ? { by, isDescending: !sort.isDescending } : { by, isDescending: by !== 'name' && by !== 'netProfit' }

const turkish = new Intl.Collator('tr')

/** Rows without a value stay last in both sort directions. */
export function sortPlaces(rows: readonly PlaceRow[], { by, isDescending }: ZoneSort): PlaceRow[] {
  // Applied to the comparison of values only; the two checks before it in the sort ignore the
  // direction.
  const direction = isDescending ? -1 : 1
  // Only the average delivery time has this rule. In the other numeric columns a missing value is
  // compared as 0.
  const isLast = (row: PlaceRow) => by === 'averageDeliveryMinutes' && row.averageDeliveryMinutes == null
  const compare = (a: PlaceRow, b: PlaceRow) =>
    by === 'name' ? turkish.compare(a.name, b.name) : (a[by] ?? 0) - (b[by] ?? 0)
  // The first difference that isn't 0 decides: unplaced rows go last, then rows without a delivery
  // time, then the value. With times 20, none and 35, descending order gives 35, 20, none.
  // `toSorted` leaves the given rows untouched.
  return rows.toSorted(
    (a, b) =>
      Number(a.isUnplaced) - Number(b.isUnplaced) || Number(isLast(a)) - Number(isLast(b)) || direction * compare(a, b),
  )
}

/**
 * Two decimals with a comma and no thousands separator: 1234.5 becomes "1234,50".
 */
const csvAmount = (value: unknown) => roundMoney(value).toFixed(2).replace('.', ',')
/**
 * Whole numbers only: 3.9 becomes "3", and a value that can't be read becomes "0".
 */
const csvCount = (value: unknown) => String(Math.trunc(readNumber(value) ?? 0))

/**
 * Header and cell stand in one pair, so moving or adding a column can't shift the values under the
 * wrong heading. A missing average time stays empty here, whereas missing counts become "0".
 */
const CSV_COLUMNS: readonly (readonly [header: string, cell: (row: PlaceRow) => string])[] = [
  ['Toplam Sipariş', row => csvCount(row.orderCount)],
  ['Teslim Edilen', row => csvCount(row.deliveredOrderCount)],
  ['İptal/İade', row => csvCount(row.cancelledOrderCount)],
  ['Devam Eden', row => csvCount(row.pendingOrderCount)],
  ['Brüt Ciro', row => csvAmount(row.gross)],
  ['İndirim', row => csvAmount(row.discount)],
  ['Platform Komisyonu', row => csvAmount(row.platformCommission)],
  ['Kurye Maliyeti', row => csvAmount(row.courierCost)],
  ['Teslimat Ücreti (brüt içinde)', row => csvAmount(row.deliveryFeeRevenue)],
  ['Net Kâr', row => csvAmount(row.netProfit)],
  ['Ortalama Sepet', row => csvAmount(row.averageBasket)],
  ['Ortalama Teslim (dk)', row => String(row.averageDeliveryMinutes ?? '').replace('.', ',')],
  ['Teslim Süresi Örneklemi', row => csvCount(row.deliveryTimeSampleCount)],
  ['İptal Tutarı (ciroya dahil değil)', row => csvAmount(row.cancelledAmount)],
  ['Devam Eden Tutar (ciroya dahil değil)', row => csvAmount(row.pendingAmount)],
]

/**
 * The place's name comes before the shared columns, and only its heading depends on the view. Rows
 * are written in the order given, so the caller decides the sorting.
 */
export const zoneCsv = (rows: readonly PlaceRow[], view: ZoneView) =>
  writeDelimitedText([
    [view === 'zones' ? 'Bölge' : 'Mahalle', ...CSV_COLUMNS.map(([header]) => header)],
    ...rows.map(row => [row.name, ...CSV_COLUMNS.map(([, cell]) => cell(row))]),
  ])

/**
 * Zones from 2026-03-01 to 2026-03-31 give "kurye-bolge-performansi-2026-03-01-2026-03-31.csv".
 */
export const zoneCsvName = (view: ZoneView, start: string, end: string) =>
  `kurye-${view === 'zones' ? 'bolge' : 'mahalle'}-performansi-${start}-${end}.csv`
