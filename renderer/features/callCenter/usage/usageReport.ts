/*
 * Holds the calculations behind the usage report: a total per business, filtering, sorting and
 * sums per column. Two constant lists of keys and labels drive it, and the types of metrics and
 * sort keys are derived from them. Rows have to pass through withTotals first, because sorting and
 * summing read the total that it adds.
 */
import type { TenantUsage } from '@/services/api/tenants'
import type { TableSort } from '@/ui/DataTable'
import { compareTurkish, normalizeSearchText } from '@/utils/text'

/** The figures that the platform counts for each business, in the order of the columns. */
export const USAGE_METRICS = [
  ['customers', 'Müşteri'],
  ['sms', 'SMS'],
  ['email', 'E-posta'],
  ['appointments', 'Randevu'],
  ['staff', 'Personel'],
  ['products', 'Ürün'],
  ['cashTransactions', 'Kasa Hareketi'],
  ['accountTransactions', 'Cari Hareket'],
  ['orders', 'Sipariş'],
  ['restoOrders', 'Resto Sipariş'],
] as const

type Metric = (typeof USAGE_METRICS)[number][0]

export interface UsageRow extends TenantUsage {
  total: number
}

/**
 * Adds up counts of different kinds: 3 customers, 10 SMS and 2 staff give 15 if the other metrics
 * are 0.
 */
const usageReportTotal = (row: TenantUsage) => USAGE_METRICS.reduce((sum, [metric]) => sum + row[metric], 0)

export const withTotals = (rows: TenantUsage[]): UsageRow[] =>
  rows.map(row => ({ ...row, total: usageReportTotal(row) }))

export const USAGE_SORTS = [
  ['total', 'Toplam'],
  ['name', 'İşletme'],
  ['city', 'Sehir'],
  ['status', 'Durum'],
  ['createdAt', 'Kayit Tarihi'],
  ...USAGE_METRICS,
] as const

type SortKey = (typeof USAGE_SORTS)[number][0]

const isSortKey = (key: string): key is SortKey => USAGE_SORTS.some(([known]) => known === key)

/** Choosing the current column again reverses its order. Names begin at A, figures with the largest. */
export const nextSort = ({ by, isDescending }: TableSort, chosen: string): TableSort => ({
  by: chosen,
  isDescending: chosen === by ? !isDescending : chosen !== 'name' && chosen !== 'city',
})

function compareRows(by: SortKey): (a: UsageRow, b: UsageRow) => number {
  // A business without a city compares as empty text, so null never reaches the comparison.
  if (by === 'name' || by === 'city') return (a, b) => compareTurkish(a[by] ?? '', b[by] ?? '')
  if (by === 'createdAt') return (a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt)
  // What remains is numeric, the status included, which therefore sorts by its enum value and not
  // by its label.
  return (a, b) => a[by] - b[by]
}

/** Equal rows keep the order in which they came, in both directions. */
export function sortUsage(rows: readonly UsageRow[], { by, isDescending }: TableSort): UsageRow[] {
  // The order arrives as a plain string; one that names no known column falls back to the total.
  const compare = compareRows(isSortKey(by) ? by : 'total')
  // Swapping the arguments keeps ties in place because toSorted is stable; reversing the sorted
  // result would turn them round. It also returns a copy, so the input stays as it was.
  return rows.toSorted(isDescending ? (a, b) => compare(b, a) : compare)
}

export function filterUsage(rows: readonly UsageRow[], search: string, isWanted: (row: UsageRow) => boolean) {
  // Normalised once for the whole list, and each name in the same way, so that both sides compare
  // alike.
  const wanted = normalizeSearchText(search)
  return rows.filter(row => isWanted(row) && normalizeSearchText(row.name).includes(wanted))
}

/**
 * Written out key by key so that the Record type fails to compile if a metric added to
 * USAGE_METRICS is left out here. Without rows each sum is 0.
 */
export function usageTotals(rows: readonly UsageRow[]): Record<Metric | 'total', number> {
  const sum = (metric: Metric | 'total') => rows.reduce((total, row) => total + row[metric], 0)
  return {
    customers: sum('customers'),
    sms: sum('sms'),
    email: sum('email'),
    appointments: sum('appointments'),
    staff: sum('staff'),
    products: sum('products'),
    cashTransactions: sum('cashTransactions'),
    accountTransactions: sum('accountTransactions'),
    orders: sum('orders'),
    restoOrders: sum('restoOrders'),
    total: sum('total'),
  }
}
