import type { BranchFilter } from '@/services/api/reports'
import type { DayRange } from '@/utils/days'

export interface ReportPeriodFilter {
  dateRange: DayRange
  branchFilter: BranchFilter
}
