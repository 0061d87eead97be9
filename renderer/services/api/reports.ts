import { queryOptions } from '@tanstack/react-query'
import { get } from '../http/calls'

/** What a staff member brought in and cost. Amounts are in lira. */
export interface StaffAccountingRow {
  userId: string
  firstName: string
  lastName?: string | null
  title?: string | null
  isOwner?: boolean
  appointmentCount: number
  completedAppointmentCount: number
  appointmentRevenue: number
  packageSalesCount: number
  packageSalesAmount: number
  productSalesCount: number
  productSalesAmount: number
  restoSalesCount?: number
  restoSalesAmount?: number
  /** Percent. */
  commissionRate: number
  commissionEarned: number
  monthlySalary: number
  /** Day of the month; 0 for none. */
  salaryPaymentDay?: number
  expenseAmount?: number
  transactionIncomeAmount?: number
  totalRevenue: number
  totalCost: number
  netProfitability: number
  leaveDays: number
  registeredCustomerCount: number
}

export interface StaffAccountingTotals {
  totalRevenue: number
  totalCost: number
  totalNetProfitability: number
  totalAppointments: number
  totalCompletedAppointments: number
  totalPackageSales: number
  totalProductSales: number
  totalRestoSales?: number
  totalLeaveDays: number
  totalRegisteredCustomers: number
  totalCommission: number
  totalSalary: number
  totalExpenses?: number
  totalTransactionIncome?: number
}

export interface StaffAccountingReport {
  items: StaffAccountingRow[]
  totals: StaffAccountingTotals
}

interface Period {
  startDate: string
  endDate: string
}

export const reportsApi = {
  getStaffAccounting: (period: Period) => get<StaffAccountingReport>('/reports/staff-accounting', period),
}

export const staffAccountingQuery = ({ startDate, endDate }: Period) =>
  queryOptions({
    queryKey: ['staff-accounting', startDate, endDate],
    queryFn: () => reportsApi.getStaffAccounting({ startDate, endDate }),
    meta: { shows: ['money', 'staff', 'calendar'] },
  })
