import { queryOptions } from '@tanstack/react-query'
import type { DayRange } from '@/utils/days'
import { getList, path } from '../http/calls'

/** One business's report beside those of others. */
export interface BranchReportRow {
  tenantId: string
  tenantName: string
  isCurrentTenant?: boolean
  city?: string | null
  /** Shaped like the same report of the one business: see `reportTables.ts`. */
  reportData?: unknown
}

export const branchReportsApi = {
  getBranchReport: (type: string, period?: DayRange) => getList<BranchReportRow>(path`/branch-reports/${type}`, period),
}

/** `period` is left out for what has none, such as the stock of today. */
export const branchReportQuery = (type: string, period?: DayRange) =>
  queryOptions({
    queryKey: ['branchReports', type, period],
    queryFn: () => branchReportsApi.getBranchReport(type, period),
    meta: { shows: ['businesses', 'money', 'documents', 'stock', 'calendar', 'customers', 'staff'] },
  })
