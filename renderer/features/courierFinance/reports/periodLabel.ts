/*
 * Turns the period key of a report row into Turkish text, trying day, week and month in turn.
 */
import { MONTH_NAMES, toTrDateString } from '@/utils/dates'
import { formatIsoDateDotted, parseDateParts } from '@/utils/days'

/** "07.03.2026" for a day, "2026 · 5. hafta" for "2026-W05", "Şubat 2026" for "2026-02". */
export function formatPeriodLabel(period: string | null | undefined): string {
  if (!period) return '-'
  if (parseDateParts(period)) return formatIsoDateDotted(period)
  // `Number` drops the leading zero: "05" becomes 5.
  const [, year, week] = /^(\d{4})-W(\d{1,2})$/.exec(period) ?? []
  if (week) return `${year} · ${Number(week)}. hafta`
  const [, yearOfMonth, month] = /^(\d{4})-(\d\d)$/.exec(period) ?? []
  if (!month) return toTrDateString(period)
  // Months count from 1, the array from 0. "2026-13" finds no name and is returned unchanged.
  const name = MONTH_NAMES[Number(month) - 1]
  return name ? `${name} ${yearOfMonth}` : period
}
