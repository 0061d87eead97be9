import { queryOptions } from '@tanstack/react-query'
import type { PaymentMethod } from '../enums/customers'
import type { TransactionType } from '../enums/salon'
import { get, once, path, post } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'
import { MONEY_HOLDER_QUERIES } from './moneyHolders'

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
  /** Reversed receipts and collections are taken out already; they are no expense. */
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
  /** Cash without one goes to the default register. */
  cashRegisterId?: string
  bankAccountId?: string
}

export const transactionsApi = {
  getAll: ({ startDate, endDate, ...filter }: TransactionFilter = {}) =>
    get<AnyList<IncomeExpenseTransaction>>('/transactions', { dateFrom: startDate, dateTo: endDate, ...filter }),
  getById: (id: string) => get<IncomeExpenseTransaction>(path`/transactions/${id}`),
  getReport: ({ startDate, endDate, staffId }: Pick<TransactionFilter, 'startDate' | 'endDate' | 'staffId'>) =>
    get<TransactionReport>('/transactions/report', { dateFrom: startDate, dateTo: endDate, staffId }),
  getCategories: (type?: TransactionType) => get<AnyList<TransactionCategory>>('/transactions/categories', { type }),
  create: (data: NewTransactionRequest, idempotencyKey?: string) => post('/transactions', data, once(idempotencyKey)),
}

export const transactionCategoriesQuery = (type: TransactionType) =>
  queryOptions({
    queryKey: ['transaction-categories', type],
    queryFn: async () => normalizeListResponse((await transactionsApi.getCategories(type)).data).items,
  })

/** What booked money makes stale. */
export const TRANSACTION_QUERIES = [['transactions'], ...MONEY_HOLDER_QUERIES] as const
