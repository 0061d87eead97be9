/*
 * Reads the accounts between the business and its employees and books new entries in them. The
 * queries fetch through `staffCurrentAccountApi`: one gets the balances of the staff, the other
 * one page of a single employee's entries.
 */
import { queryOptions } from '@tanstack/react-query'
import type { StaffAccountTransactionType } from '../enums/finance'
import type { PaymentMethod } from '../enums/payments'
import { get, getList, once, path, post, unwrapped } from '../http/calls'

/** `balance` is above 0 if the business owes the employee. */
export interface StaffAccountBalance {
  staffId: string
  fullName: string
  title?: string | null
  balance: number
}

export interface StaffAccountTransaction {
  id: string
  transactionDate: string
  type: StaffAccountTransactionType
  typeName: string
  amount: number
  balanceAfter: number
  description?: string | null
}

/**
 * The fields are optional, so a reader needs a fallback for a missing list, page count or balance.
 */
interface StaffAccountTransactionPage {
  items?: StaffAccountTransaction[]
  totalPages?: number
  currentBalance?: number
}

export interface NewStaffAccountTransaction {
  staffId: string
  type: StaffAccountTransactionType
  amount: number
  transactionDate: string
  description?: string
  referenceNo?: string
  expenseReceiptId?: string
  paymentMethod: PaymentMethod
  /** If undefined, a cash payment goes through the default register. */
  cashRegisterId?: string
  bankAccountId?: string
}

export const staffCurrentAccountApi = {
  getTransactions: (staffId: string, filter: { page: number; pageSize: number }) =>
    unwrapped(get<StaffAccountTransactionPage>(path`/staff-current-account/${staffId}`, filter)),
  getSummary: () => getList<StaffAccountBalance>('/staff-current-account/summary'),
  // A repeated attempt at the same booking must pass the same key, and a new booking needs a new
  // one.
  create: (transaction: NewStaffAccountTransaction, idempotencyKey: string) =>
    post('/staff-current-account', transaction, once(idempotencyKey)),
}

/**
 * `getSummary` takes no parameters, so it can serve as `queryFn` directly and ignores the context
 * passed to it.
 */
export const staffAccountBalancesQuery = () =>
  queryOptions({
    queryKey: ['staff-cari-summary'],
    queryFn: staffCurrentAccountApi.getSummary,
    meta: { shows: ['money', 'staff'] },
  })

export const staffAccountTransactionsQuery = (staffId: string, page: number) =>
  queryOptions({
    queryKey: ['staff-cari-tx', staffId, page],
    // The page size is fixed and therefore not in the key. If it varied, pages of different sizes
    // would share one cache entry.
    queryFn: () => staffCurrentAccountApi.getTransactions(staffId, { page, pageSize: 20 }),
    meta: { shows: ['money'] },
  })
