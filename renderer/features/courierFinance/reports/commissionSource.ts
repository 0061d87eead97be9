/*
 * Sorts the commissions of delivered orders by where they came from, with a single list of sources
 * that drives the breakdown, the certainty check and the sums.
 */
import type { CommissionSources } from '@/services/api/courierReports'

const SOURCES = [
  { key: 'order', field: 'commissionFromOrderCount', label: 'kayıtlı komisyon tutarından', isUncertain: false },
  {
    key: 'rate',
    field: 'commissionFromRateCount',
    label: 'bağlantı komisyon oranından (tahmin)',
    isUncertain: true,
  },
  { key: 'missing', field: 'commissionMissingCount', label: 'komisyon bilgisi yok (0 sayıldı)', isUncertain: true },
] as const

/** Sources of the delivered orders' commissions, with the number of orders for each. Unused sources are left out. */
export const commissionSourceBreakdown = (counts: CommissionSources) =>
  SOURCES.flatMap(({ field, ...source }) => {
    // A missing count is treated as 0 and yields an empty array, which `flatMap` drops.
    const count = counts[field] ?? 0
    return count > 0 ? { ...source, count } : []
  })

/**
 * Also true when there are no counts at all, since `every` holds for an empty list.
 */
export const isCommissionCertain = (counts: CommissionSources) =>
  commissionSourceBreakdown(counts).every(({ isUncertain }) => !isUncertain)

/**
 * Adds up each count over the rows; no rows give zeros.
 */
export const allSources = (rows: readonly CommissionSources[]): CommissionSources =>
  Object.fromEntries(SOURCES.map(({ field }) => [field, rows.reduce((sum, row) => sum + (row[field] ?? 0), 0)]))
