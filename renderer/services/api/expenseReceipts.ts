import { queryOptions } from '@tanstack/react-query'
import type { ExpenseReceiptStatus } from '../enums/finance'
import type { PaymentMethod } from '../enums/payments'
import { bytes, get, getPageWithTotal, once, path, post, put, remove, thenRefreshPage, unwrapped } from '../http/calls'

export interface ExpenseReceiptInput {
  /** One of `EXPENSE_RECEIPT_TYPES`, or any other text. */
  expenseType: string
  title: string
  description?: string
  /** In lira. */
  amount: number
  expenseDate: string
  /** The account, or else the staff record, of the person whom the expense belongs to. */
  userId?: string
  /** The name under which the file store keeps the document. */
  documentUrl?: string
  documentFileName?: string
  paymentMethod: PaymentMethod
  cashRegisterId?: string
  bankAccountId?: string
  /** Staff record of the employee who paid with their own money. */
  paidByStaffId?: string
}

/** Empty fields arrive as null. */
type Stored<T> = { [Name in keyof T]: undefined extends T[Name] ? T[Name] | null : T[Name] }

export interface ExpenseReceipt extends Stored<ExpenseReceiptInput> {
  id: string
  userFullName?: string | null
  cashRegisterName?: string | null
  bankAccountName?: string | null
  paidByStaffName?: string | null
  /** Undefined counts as approved. */
  status?: ExpenseReceiptStatus
  /** True once the employee who paid has got the money back. */
  isPaid?: boolean
  createdByUserId: string
  createdByUserName?: string | null
  createdAt: string
  updatedAt?: string | null
}

export interface ExpenseReceiptFilter {
  page?: number
  pageSize?: number
  startDate?: string
  endDate?: string
  expenseType?: string
  userId?: string
  status?: ExpenseReceiptStatus
  paidByStaffId?: string
  /** Omits receipts whose money was already paid back. */
  excludePaid?: true
}

/** The receipt as the approver saw it: the server refuses when it has changed since. */
interface SeenReceipt {
  expectedAmount: number
  expectedUpdatedAt: string
}

export const expenseReceiptsApi = {
  getAll: (filter: ExpenseReceiptFilter, signal?: AbortSignal) =>
    getPageWithTotal<ExpenseReceipt>('/expense-receipts', filter, { signal }),
  getById: (id: string) => unwrapped(get<ExpenseReceipt>(path`/expense-receipts/${id}`)),
  create: (receipt: ExpenseReceiptInput, idempotencyKey: string) =>
    post('/expense-receipts', receipt, once(idempotencyKey)),
  update: (id: string, receipt: ExpenseReceiptInput) => put(path`/expense-receipts/${id}`, receipt),
  delete: (id: string) => remove(path`/expense-receipts/${id}`),
  export: (filter: { startDate?: string; endDate?: string; format: 'excel' | 'pdf' }) =>
    thenRefreshPage(get<Blob>('/expense-receipts/export', filter, bytes)),
  approve: (id: string, seen: SeenReceipt, idempotencyKey: string) =>
    post(path`/expense-receipts/${id}/approve`, seen, once(idempotencyKey)),
  reject: (id: string, rejectionReason: string | undefined, idempotencyKey: string) =>
    post(path`/expense-receipts/${id}/reject`, { rejectionReason }, once(idempotencyKey)),
}

export const expenseReceiptQuery = (id: string) =>
  queryOptions({
    queryKey: ['expense-receipt', id],
    queryFn: () => expenseReceiptsApi.getById(id),
    meta: { shows: ['money'] },
  })
