/*
 * Reads a business's dashboard figures and short lists, and wraps each request in options for
 * TanStack Query. The query functions pass methods of `dashboardApi` as `queryFn`, so a request
 * runs when the options are used, not when they are built. The keys share the prefix 'dashboard',
 * so invalidating `['dashboard']` reaches these queries together. `meta.shows` names the kinds of
 * data that a query displays.
 */
import { queryOptions } from '@tanstack/react-query'
import type { AppointmentStatus, TransactionType } from '../enums/salon'
import { get, getList, unwrapped } from '../http/calls'

/** A service business's day. Amounts are in lira. */
interface DashboardStats {
  todayAppointments?: number
  weekAppointments?: number
  pendingAppointments?: number
  /** True for employees who may not see the business's income. */
  revenueHidden?: boolean
  /**
   * May be missing or null as well as a number: a plain truth check would confuse an income of 0
   * with no income.
   */
  todayRevenue?: number | null
  monthRevenue?: number | null
  /** Percent. */
  occupancyRate?: number
  staffCount?: number
}

export interface DashboardAppointment {
  id: string
  appointmentDate: string
  startTime?: string | null
  customerName?: string | null
  status: AppointmentStatus
  statusName?: string | null
  /** Names of the booked services. */
  services?: string[] | null
  chairName?: string | null
  staffId?: string | null
  staffName?: string | null
  totalAmount?: number
}

interface RecentTransaction {
  id: string
  type: TransactionType
  typeName?: string | null
  categoryName?: string | null
  description?: string | null
  amount: number
}

interface LowStockProduct {
  id: string
  name: string
  categoryName?: string | null
  currentStock: number
  minStockLevel?: number
  unit?: string | null
}

/**
 * Sent with three of the four lists. Today's appointments are requested without it, so a day with
 * 12 appointments isn't cut to 8 by this request.
 */
const LISTED = { limit: 8 }

export const dashboardApi = {
  getStats: () => unwrapped(get<DashboardStats>('/dashboard/stats')),
  getTodayAppointments: () => getList<DashboardAppointment>('/dashboard/today-appointments'),
  getUpcomingAppointments: () => getList<DashboardAppointment>('/dashboard/upcoming-appointments', LISTED),
  getRecentTransactions: () => getList<RecentTransaction>('/dashboard/recent-transactions', LISTED),
  getLowStockProducts: () => getList<LowStockProduct>('/dashboard/low-stock-products', LISTED),
}

/**
 * `getStats` can be passed as it is because it takes no parameters. TanStack Query calls `queryFn`
 * with a context object, which would land in a parameter added later.
 */
export const dashboardStatsQuery = () =>
  queryOptions({
    queryKey: ['dashboard', 'stats'],
    queryFn: dashboardApi.getStats,
    meta: { shows: ['calendar', 'money', 'staff'] },
  })

export const todayAppointmentsQuery = () =>
  queryOptions({
    queryKey: ['dashboard', 'today-appointments'],
    queryFn: dashboardApi.getTodayAppointments,
    meta: { shows: ['calendar'] },
  })

export const upcomingAppointmentsQuery = () =>
  queryOptions({
    queryKey: ['dashboard', 'upcoming-appointments'],
    queryFn: dashboardApi.getUpcomingAppointments,
    meta: { shows: ['calendar'] },
  })

export const recentTransactionsQuery = () =>
  queryOptions({
    queryKey: ['dashboard', 'recent-transactions'],
    queryFn: dashboardApi.getRecentTransactions,
    meta: { shows: ['money'] },
  })

export const lowStockProductsQuery = () =>
  queryOptions({
    queryKey: ['dashboard', 'low-stock-products'],
    queryFn: dashboardApi.getLowStockProducts,
    meta: { shows: ['stock', 'products'] },
  })
