/*
 * Reads a supplier's account, exports its statement and books payments, adjustments and reversals.
 * Calls for one supplier build their address on `accountPath`, while the list of suppliers with
 * debt spans them all. The calls that book something take an idempotency key from the caller, who
 * must keep it for a repeated attempt.
 */
import type { SupplierAccountEntryType } from '../enums/finance'
import type { PaymentMethod } from '../enums/payments'
import { bytes, get, getPage, once, path, post, thenRefreshPage } from '../http/calls'
import type { Supplier } from './suppliers'

export interface SupplierAccountEntry {
  id: string
  /** The server may also send types that aren't listed here. */
  type: SupplierAccountEntryType
  /** In lira. Only an adjustment has a sign: below 0 it lowered the debt. */
  amount: number
  /** Above 0 if the business owes the supplier. */
  balanceAfter: number
  transactionDate: string
  description?: string | null
  referenceNo?: string | null
  paymentMethod?: PaymentMethod | null
  paymentMethodName?: string | null
  cashRegisterName?: string | null
  bankAccountName?: string | null
  checkNo?: string | null
  promissoryNoteNo?: string | null
  stockMovementId?: string | null
  /** Set on a payment that was reversed. */
  reversalOfTransactionId?: string | null
}

/**
 * Shared by the list and the export, so the same filter can be given to both. The list adds
 * paging, the export a file format.
 */
export interface SupplierStatementFilter {
  type?: SupplierAccountEntryType
  /** Days, both inclusive. */
  startDate?: string
  endDate?: string
}

export interface SupplierPayment {
  amount: number
  paymentDate: string
  paymentMethod: PaymentMethod
  cashRegisterId?: string
  bankAccountId?: string
  description?: string
  referenceNo?: string
}

/**
 * The sign gives the direction: with a debt of 200, an amount of -50 leaves 150, and 50 leaves
 * 250.
 */
export interface BalanceAdjustment {
  /** Below 0 to lower the debt. */
  amount: number
  adjustmentDate: string
  description: string
  referenceNo?: string
}

const accountPath = (supplierId: string) => path`/suppliers/${supplierId}/account`

export const supplierAccountApi = {
  getAccount: (supplierId: string) => get<{ balance: number }>(accountPath(supplierId)),
  getTransactions: (supplierId: string, filter: SupplierStatementFilter & { page: number; pageSize: number }) =>
    getPage<SupplierAccountEntry>(`${accountPath(supplierId)}/transactions`, filter),
  // `bytes` goes with the `Blob` type: the answer is a file, not JSON.
  exportStatement: (supplierId: string, filter: SupplierStatementFilter & { format: 'pdf' | 'excel' }) =>
    thenRefreshPage(get<Blob>(`${accountPath(supplierId)}/transactions/export`, filter, bytes)),
  makePayment: (supplierId: string, data: SupplierPayment, idempotencyKey: string) =>
    post(`${accountPath(supplierId)}/payment`, data, once(idempotencyKey)),
  adjustBalance: (supplierId: string, data: BalanceAdjustment, idempotencyKey: string) =>
    post(`${accountPath(supplierId)}/adjustment`, data, once(idempotencyKey)),
  getSuppliersWithDebt: (filter?: object) => getPage<Supplier>('/suppliers/with-debt', filter),
  // `entryId` is the payment to reverse. Supplier 7 and entry 12 give
  // `/suppliers/7/account/transactions/12/reverse`. The second part has its own `path` tag, so
  // that the finished account path isn't passed through the tag again.
  reversePayment: (supplierId: string, entryId: string, data: { reason?: string }, idempotencyKey: string) =>
    post(`${accountPath(supplierId)}${path`/transactions/${entryId}/reverse`}`, data, once(idempotencyKey)),
}
