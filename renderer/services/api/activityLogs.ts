import { queryOptions } from '@tanstack/react-query'
import type { ActivityLogType } from '../enums/finance'
import { get } from '../http/calls'

export interface ActivityLogEntry {
  id: string
  activityType: ActivityLogType
  activityTypeName: string
  createdAt: string
  customerName?: string | null
  staffName?: string | null
  description: string
  performedByUserName?: string | null
  /** In lira. */
  amount?: number | null
}

/** The figures of a day: counts, and amounts in lira. */
export interface ActivityLogSummary {
  totalAppointments: number
  completedAppointments: number
  cancelledAppointments: number
  packagesSold: number
  sessionsUsed: number
  invoicesCreated: number
  totalIncome: number
  totalExpense: number
  /** Cancelled collections. `totalIncome` is already reduced by them. */
  totalReversals?: number
}

interface ActivityLog {
  summary?: ActivityLogSummary | null
  items?: ActivityLogEntry[]
}

export const activityLogsApi = {
  getAll: (filter: { date: string; activityType?: ActivityLogType }) => get<ActivityLog>('/activity-logs', filter),
}

export const activityLogQuery = (date: string, activityType?: ActivityLogType) =>
  queryOptions({
    queryKey: ['activityLogs', date, activityType ?? -1],
    queryFn: () => activityLogsApi.getAll({ date, activityType }),
    // The log records activities of every kind.
    meta: { shows: ['money', 'calendar', 'customers', 'stock', 'documents', 'floor'] },
    staleTime: 0,
  })
