import { queryOptions } from '@tanstack/react-query'
import type { CourierTransactionType } from '../enums/courierFinance'
import { chosenOnly, get, getList, once, path, post, put, unwrappedRecord } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'

/** Costs and income of deliveries by kind, in lira. */
export interface CourierAccountingBalance {
  /** Payments to the business's own couriers. */
  totalCourierPayments?: number
  totalPoolCourierFees?: number
  totalVehicleExpenses?: number
  totalRefunds?: number
  totalManualExpenses?: number
  totalManualIncome?: number
  netBalance?: number
  periodStart?: string | null
  periodEnd?: string | null
}

export interface CourierLedgerLine {
  id: string
  createdAt: string
  /** The name of a `CourierTransactionType`. */
  transactionType?: string | number | null
  /** "Credit" or 0 for an income. */
  direction: string | number
  /** In lira, without a sign. */
  amount: number
  description?: string | null
  balanceAfter?: number | null
}

export interface CourierLedgerFilter {
  type: string
  direction: string
  startDate: string
  endDate: string
}

interface ManualEntry {
  transactionType: CourierTransactionType
  amount: number
  description: string
}

/** Days as "yyyy-MM-dd". An empty day leaves that end of the period open. */
export interface OpenPeriod {
  startDate: string
  endDate: string
}

export type ReportGrouping = 'Day' | 'Week' | 'Month'

export interface IncomeExpenseFilter extends OpenPeriod {
  groupBy: ReportGrouping
  courierId: string
}

export interface IncomeExpenseRow {
  /** A day, a week ("2026-W05") or a month ("2026-02"). */
  period?: string | null
  date?: string | null
  income?: number
  expense?: number
  net?: number | null
  deliveryCount?: number | null
}

/** Whether own couriers or those of the pool deliver for less. Costs in lira. */
export interface CourierCostComparison {
  staffCourierCost?: number
  poolCourierCost?: number
  staffDeliveryCount?: number
  poolDeliveryCount?: number
  totalDeliveries?: number
  avgCostPerDelivery?: number
}

const TRANSACTIONS = '/courier/accounting/transactions'

export const courierAccountingApi = {
  async getTransactions(filter: CourierLedgerFilter) {
    const body = await get<
      AnyList<CourierLedgerLine> & { totalCount?: number; totalCredit?: number; totalDebit?: number }
    >(TRANSACTIONS, chosenOnly(filter))
    const { items } = normalizeListResponse<CourierLedgerLine>(body)
    const { totalCount = items.length, totalCredit = 0, totalDebit = 0 } = body
    return { items, totalCount, totalCredit, totalDebit }
  },
  getBalance: () => get<CourierAccountingBalance>('/courier/accounting/balance'),
  createManualTransaction: (data: ManualEntry, { idempotencyKey }: { idempotencyKey: string }) =>
    post(TRANSACTIONS, data, once(idempotencyKey)),
  getIncomeExpenseReport: (filter: IncomeExpenseFilter) =>
    getList<IncomeExpenseRow>('/courier/accounting/reports/income-expense', chosenOnly(filter)),
  getCostComparisonReport: (period: OpenPeriod) =>
    get<CourierCostComparison>('/courier/accounting/reports/cost-comparison', chosenOnly(period)),
}

/** The pay of one courier for a period. Amounts are in lira. */
export interface CourierPaymentRecord {
  id: string
  courierId: string
  courierName?: string | null
  periodStart?: string | null
  periodEnd?: string | null
  totalDeliveries?: number
  totalEarnings?: number
  totalDeductions?: number
  fuelAllowance?: number
  netPayment?: number
  paidAmount?: number
  /** The amount still owed. Null if all of `netPayment` is owed. */
  remainingAmount?: number | null
  /** The name or the number of a `CourierPaymentStatus`. */
  paymentStatus?: string | number | null
  status?: string | number | null
  note?: string | null
}

export interface CourierEarning {
  orderNo?: string | null
  earningType?: string | null
  amount: number
  createdAt: string
}

/** Earnings of a courier in a period that weren't paid yet. */
export interface CourierPaymentPreview {
  courierName?: string | null
  totalDeliveries?: number
  totalEarnings?: number
  totalDeductions?: number
  netPayment?: number
  /** 0 if there is nothing to pay. */
  earningsCount?: number
  earningDetails?: CourierEarning[] | null
}

/** One courier in one period, both days included. */
export interface EarningPeriod {
  courierId: string
  periodStart: string
  periodEnd: string
}

export interface NewCourierPayment extends EarningPeriod {
  fuelAllowance: number
  payAmount?: number
  note?: string
}

export interface CourierPaymentFilter extends OpenPeriod {
  status: string
  courierId: string
}

export const courierPaymentsApi = {
  getPayments: (filter: Partial<CourierPaymentFilter> = {}) =>
    getList<CourierPaymentRecord>('/courier/payments', chosenOnly(filter)),
  previewPayment: (period: EarningPeriod) =>
    unwrappedRecord(get<CourierPaymentPreview>('/courier/payments/preview', period)),
  createPayment: (data: NewCourierPayment, idempotencyKey: string) =>
    post('/courier/payments', data, once(idempotencyKey)),
  /** Pays all that is still owed if `amount` is undefined. */
  approvePayment: (id: string, amount: number | undefined, idempotencyKey: string) =>
    put(path`/courier/payments/${id}/approve`, amount === undefined ? {} : { amount }, once(idempotencyKey)),
}

export const courierBalanceQuery = () =>
  queryOptions({
    queryKey: ['accounting', 'balance'],
    queryFn: () => courierAccountingApi.getBalance(),
    meta: { shows: ['couriers'] },
    staleTime: 0,
  })

export const courierLedgerQuery = (filter: CourierLedgerFilter) =>
  queryOptions({
    queryKey: ['accounting', 'transactions', filter],
    queryFn: () => courierAccountingApi.getTransactions(filter),
    meta: { shows: ['couriers'] },
    staleTime: 0,
  })

export const courierCostsQuery = (period: OpenPeriod) =>
  queryOptions({
    queryKey: ['accounting', 'cost-comparison', period],
    queryFn: () => courierAccountingApi.getCostComparisonReport(period),
    meta: { shows: ['couriers', 'deliveries'] },
    staleTime: 0,
  })

export const incomeExpenseQuery = (filter: IncomeExpenseFilter) =>
  queryOptions({
    queryKey: ['reports', 'income-expense', filter],
    queryFn: () => courierAccountingApi.getIncomeExpenseReport(filter),
    meta: { shows: ['couriers', 'deliveries'] },
    staleTime: 0,
  })

export const courierPaymentsQuery = (filter: Partial<CourierPaymentFilter> = {}) =>
  queryOptions({
    queryKey: ['courier-payments', filter],
    queryFn: () => courierPaymentsApi.getPayments(filter),
    meta: { shows: ['couriers'] },
    staleTime: 0,
  })

/**
 * Fetched for each dialog, and not refreshed while the dialog is open. When the answer to a payment gets lost, the
 * dialog sends the same payment again: a refreshed preview would show that nothing is owed any more.
 */
export const paymentPreviewQuery = (period: EarningPeriod) =>
  queryOptions({
    queryKey: ['courier-payment-preview', period],
    queryFn: () => courierPaymentsApi.previewPayment(period),
    meta: { shows: [] },
    staleTime: 0,
    gcTime: 0,
  })
