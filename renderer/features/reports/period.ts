import type { BranchFilter } from '@/services/api/reports'
import { type DayRange, monthRange, toLocalIsoDate } from '@/utils/days'

/** The initial period of reports: the whole current month, future days included. */
export const defaultReportRange = (now = new Date()): DayRange => monthRange(now.getFullYear(), now.getMonth())

/** The given number of months up to today, including the current one. */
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

/** The choice is a branch's id, `UNASSIGNED` for records without a branch, or "" for all branches. */
export function toReportBranchFilter(choice: string): BranchFilter {
  if (choice === UNASSIGNED) return { unassignedOnly: true }
  return choice ? { branchId: choice } : {}
}
