/*
 * Lists, reads and creates income and expense entries, and turns the period report into figures
 * that can be shown. Callers speak of `startDate` and `endDate`, while the requests carry
 * `dateFrom` and `dateTo`; the translation happens in `transactionsApi`. A report that
 * `transactionReportQuery` loads may lack any of its fields, and `normalizeTransactionReport`
 * fills the gaps and works out the net amount.
 */
import { queryOptions } from '@tanstack/react-query'
import { roundMoney } from '@/utils/money'
import { finiteOrZero, positiveOrZero, readNumber } from '@/utils/numbers'
import type { PaymentMethod } from '../enums/payments'
import type { TransactionType } from '../enums/salon'
import { get, getList, getPage, once, path, post } from '../http/calls'

/** Income or expense of the business. Amounts are in lira. */
export interface IncomeExpenseTransaction {
  id: string
  transactionDate: string
  type: TransactionType
  categoryName?: string | null
  description?: string | null
  /** Without a sign: the type tells the direction. */
  amount: number
  cashRegisterName?: string | null
  bankAccountName?: string | null
}

export interface TransactionCategory {
  id: string
  name: string
}

export interface TransactionReport {
  /** Already reduced by reversed receipts and collections, which don't count as expenses. */
  totalIncome?: number
  totalExpense?: number
  netProfit?: number
  collectionReversals?: number
  grossIncome?: number
}

interface TransactionFilter {
  startDate?: string
  endDate?: string
  type?: TransactionType
  staffId?: string
  cashRegisterId?: string
  bankAccountId?: string
  pageNumber?: number
  pageSize?: number
}

export interface NewTransactionRequest {
  type: TransactionType
  categoryId: string
  amount: number
  transactionDate: string
  description: string
  staffId?: string
  paymentMethod: PaymentMethod
  /** If undefined, a cash payment goes through the default register. */
  cashRegisterId?: string
  bankAccountId?: string
}

export const transactionsApi = {
  // The dates are taken out before the rest is spread, so they are sent only under their new names
  // and the other filters pass unchanged. Without an argument, the default `{}` keeps the
  // destructuring from throwing.
  getAll: ({ startDate, endDate, ...filter }: TransactionFilter = {}) =>
    getPage<IncomeExpenseTransaction>('/transactions', { dateFrom: startDate, dateTo: endDate, ...filter }),
  getById: (id: string) => get<IncomeExpenseTransaction>(path`/transactions/${id}`),
  getReport: ({ startDate, endDate, staffId }: Pick<TransactionFilter, 'startDate' | 'endDate' | 'staffId'>) =>
    get<TransactionReport>('/transactions/report', { dateFrom: startDate, dateTo: endDate, staffId }),
  getCategories: (type?: TransactionType) => getList<TransactionCategory>('/transactions/categories', { type }),
  create: (data: NewTransactionRequest, idempotencyKey: string) => post('/transactions', data, once(idempotencyKey)),
}

/**
 * The type is part of the key, so income and expense categories are cached apart. No `staleTime`
 * is set here, which leaves it to the client's default.
 */
export const transactionCategoriesQuery = (type: TransactionType) =>
  queryOptions({
    queryKey: ['transaction-categories', type],
    queryFn: () => transactionsApi.getCategories(type),
    meta: { shows: ['money'] },
  })

/** Totals of the whole period, regardless of the list's other filters. */
export const transactionReportQuery = (startDate: string, endDate: string) =>
  queryOptions({
    queryKey: ['transactions', 'report', startDate, endDate, null],
    queryFn: () => transactionsApi.getReport({ startDate, endDate }),
    meta: { shows: ['money'] },
    staleTime: 0,
  })

/**
 * Accepts a report that is missing altogether, because each field is read with `?.`. For example,
 * an income of 900, an expense of 300 and reversals of 100 give a net of 600 and, if the report
 * has no gross income, a gross of 1000.
 */
export function normalizeTransactionReport(report: TransactionReport | null | undefined) {
  const income = finiteOrZero(report?.totalIncome)
  const expense = finiteOrZero(report?.totalExpense)
  // Already deducted from `totalIncome`, so it must not be subtracted from the net again.
  const collectionReversals = positiveOrZero(report?.collectionReversals)
  // Adding the reversals back undoes that deduction. `??` falls back only on null or undefined, so
  // a gross income read as 0 is kept.
  const grossIncome = readNumber(report?.grossIncome) ?? income + collectionReversals
  // Rounded because binary fractions leave residues: 0.3 - 0.1 gives 0.19999999999999998. The net
  // comes from the two totals above, not from the report's `netProfit`, so the three figures
  // agree.
  return { income, expense, net: roundMoney(income - expense), collectionReversals, grossIncome }
}
