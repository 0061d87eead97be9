import type { BranchFilter } from '@/services/api/reports'
import { type DayRange, monthRange, toLocalIsoDate } from '@/utils/days'

/** What reports open with: the whole month, also its days to come. */
export const defaultReportRange = (now = new Date()): DayRange => monthRange(now.getFullYear(), now.getMonth())

/** So many months up to today, the current one included. */
export const presetReportRange = (months: number, now = new Date()): DayRange => ({
  startDate: toLocalIsoDate(new Date(now.getFullYear(), now.getMonth() + 1 - months, 1)),
  endDate: toLocalIsoDate(now),
})

export const REPORT_PRESETS = [
  { label: 'Bu Ay', months: 1 },
  { label: '3 Ay', months: 3 },
  { label: '6 Ay', months: 6 },
  { label: '1 Yıl', months: 12 },
]

export const UNASSIGNED = 'unassigned'

/** A branch's id, `UNASSIGNED` for what belongs to none, or nothing for all of them. */
export function toReportBranchFilter(choice: string): BranchFilter {
  if (choice === UNASSIGNED) return { unassignedOnly: true }
  return choice ? { branchId: choice } : {}
}
