import { queryOptions } from '@tanstack/react-query'
import type { DayRange } from '@/utils/days'
import { getList, path } from '../http/calls'

/** The report of one business, to be compared with those of others. */
export interface BranchReportRow {
  tenantId: string
  tenantName: string
  isCurrentTenant?: boolean
  city?: string | null
  /** Has the shape of the report for a single business: see `reportTables.ts`. */
  reportData?: unknown
}

export const branchReportsApi = {
  getBranchReport: (type: string, period?: DayRange) => getList<BranchReportRow>(path`/branch-reports/${type}`, period),
}

/** `period` is undefined for reports without one, such as today's stock. */
export const branchReportQuery = (type: string, period?: DayRange) =>
  queryOptions({
    queryKey: ['branchReports', type, period],
    queryFn: () => branchReportsApi.getBranchReport(type, period),
    meta: { shows: ['businesses', 'money', 'documents', 'stock', 'calendar', 'customers', 'staff'] },
  })
