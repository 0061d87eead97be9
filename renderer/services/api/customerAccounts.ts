/*
 * Reads and changes what a customer owes: the account with its charges and payments, and the
 * installment plans built on it. Paths for entries and plans are derived from the account path, so
 * a change there moves nearly all requests. Calls that add, reverse or pay something mostly take
 * an idempotency key from the caller, whereas previews and corrections take none. The two queries
 * at the end wrap the reads of the summary and the plans for React Query.
 */
import { queryOptions } from '@tanstack/react-query'
import type {
  CustomerAccountEntryType,
  InstallmentPlanBasis,
  InstallmentPlanStatus,
  InstallmentStatus,
} from '../enums/customers'
import type { PaymentMethod } from '../enums/payments'
import { bytes, get, getList, getPage, once, path, post, put, quiet, thenRefreshPage } from '../http/calls'
import type { Customer } from './customers'

export interface CustomerAccountSummary {
  /** Above 0 if the customer owes the business. Below 0 if they have paid more than they owed. */
  balance: number
  isOverDebtLimit: boolean
  totalCharges: number
  totalPayments: number
  lastTransactionDate?: string | null
}

/** The part of a payment that one method took. */
export interface AccountPaymentDetail {
  method: PaymentMethod
  methodName: string
  amount: number
  reference?: string | null
  cashRegisterId?: string | null
  cashRegisterName?: string | null
  bankAccountId?: string | null
  bankAccountName?: string | null
}

export interface CustomerAccountTransaction {
  id: string
  /** The server may also send types that aren't listed here. */
  type: CustomerAccountEntryType
  typeName: string
  amount: number
  balanceAfter: number
  transactionDate: string
  description?: string | null
  appointmentId?: string | null
  /**
   * How the payment was divided, for example 100 by one method and 50 by another within an entry
   * of 150. May be null or missing, so guard before looping.
   */
  paymentDetails?: AccountPaymentDetail[] | null
  /** True if the payment was reversed or the charge cancelled. */
  isReversed?: boolean
  /** Undefined counts as true. */
  isReversible?: boolean
  /** Id of the payment that this entry reverses. */
  reversalOfTransactionId?: string | null
  /** Undefined counts as false. */
  isCancellable?: boolean
  isCorrectable?: boolean
  notCorrectableReason?: string | null
  correctionCount?: number
  lastCorrectedAt?: string | null
}

/**
 * Shared by the list and the export, so passing the same values to both asks for the same entries.
 * The list adds paging and the export adds a format.
 */
export interface StatementFilter {
  type?: CustomerAccountEntryType
  /** Days, both inclusive. */
  fromDate?: string
  toDate?: string
}

export interface ChargeRequest {
  amount: number
  description: string
  transactionDate?: string
}

/**
 * Register, account and reference may be left out but not be null, unlike in
 * `AccountPaymentDetail`. When copying from a recorded payment, turn null into undefined.
 */
export type PaymentDetailRequest = Pick<AccountPaymentDetail, 'method' | 'amount'> &
  Partial<Record<'reference' | 'cashRegisterId' | 'bankAccountId', string>>

/**
 * There is no field for the total. A payment of 150 made as 100 and 50 by two methods is sent as
 * two details, and the sum exists only in them.
 */
export interface PaymentRequest {
  paymentDetails: PaymentDetailRequest[]
  description?: string
  transactionDate?: string
}

/**
 * All four fields are required, so values that stay the same are sent again. To correct 100 to
 * 120, pass 120 together with the existing date and description; the amount is the new value, not
 * the difference of 20.
 */
export interface CorrectTransactionRequest {
  amount: number
  transactionDate: string
  description: string
  reason: string
}

export interface TransactionCorrection {
  id: string
  correctedAt: string
  correctedByName?: string | null
  correctedByUserName?: string | null
  reason?: string | null
  oldAmount: number
  newAmount: number
  oldTransactionDate?: string | null
  newTransactionDate?: string | null
  oldDescription?: string | null
  newDescription?: string | null
}

/** Reverses a payment or cancels a charge. */
interface UndoRequest {
  reason?: string
}

const accountPath = (customerId: string) => path`/customers/${customerId}/account`
/**
 * Ids go through the `path` tag, while the finished account path is joined with +. Customer c1 and
 * entry t9 give /customers/c1/account/transactions/t9.
 */
const entryPath = (customerId: string, entryId: string) => accountPath(customerId) + path`/transactions/${entryId}`

export const customerAccountApi = {
  getAccount: (customerId: string) => get<CustomerAccountSummary>(accountPath(customerId)),
  getTransactions: (customerId: string, filter?: StatementFilter & { pageNumber?: number; pageSize?: number }) =>
    getPage<CustomerAccountTransaction>(`${accountPath(customerId)}/transactions`, filter),
  // The format travels in the same object as the filter, and the result is typed as a Blob instead
  // of JSON data.
  exportStatement: (customerId: string, filter: StatementFilter & { format: 'pdf' | 'excel' }) =>
    thenRefreshPage(get<Blob>(`${accountPath(customerId)}/transactions/export`, filter, bytes)),
  charge: (customerId: string, data: ChargeRequest, idempotencyKey: string) =>
    post(`${accountPath(customerId)}/charge`, data, once(idempotencyKey)),
  recordPayment: (customerId: string, data: PaymentRequest, idempotencyKey: string) =>
    post(`${accountPath(customerId)}/payment`, data, once(idempotencyKey)),
  recordRefund: (customerId: string, data: object) => post(`${accountPath(customerId)}/refund`, data),
  adjustBalance: (customerId: string, data: object) => put(`${accountPath(customerId)}/adjustment`, data),
  getCustomersWithDebt: (filter?: object) => getPage<Customer>('/customers/with-debt', filter),
  // Takes the id of a payment entry. Charges are undone through `cancelCharge`, which has an
  // endpoint of its own.
  reversePayment: (customerId: string, entryId: string, data: UndoRequest, idempotencyKey: string) =>
    post(`${entryPath(customerId, entryId)}/reverse`, data, once(idempotencyKey)),
  cancelCharge: (customerId: string, entryId: string, data: UndoRequest, idempotencyKey: string) =>
    post(`${entryPath(customerId, entryId)}/cancel-charge`, data, once(idempotencyKey)),
  // The answer may be an empty text or lack fields, so check it before reading, say,
  // `balanceAfter`.
  correctTransaction: (customerId: string, entryId: string, data: CorrectTransactionRequest) =>
    put<Partial<CustomerAccountTransaction> | ''>(`${entryPath(customerId, entryId)}/correct`, data, quiet),
  getTransactionCorrections: (customerId: string, entryId: string) =>
    getList<TransactionCorrection>(`${entryPath(customerId, entryId)}/corrections`),
}

/**
 * Unlike the plan, an item has no remaining amount. It follows from the other two: 100 with 40
 * paid leaves 60.
 */
export interface InstallmentItem {
  id: string
  /** From 1. */
  installmentNo: number
  dueDate: string
  amount: number
  paidAmount: number
  status: InstallmentStatus
  isOverdue: boolean
}

export interface InstallmentPlan {
  id: string
  status: InstallmentPlanStatus
  basis: InstallmentPlanBasis
  totalAmount: number
  installmentCount: number
  paidAmount: number
  remainingAmount: number
  startDate: string
  endDate: string
  description?: string | null
  items: InstallmentItem[]
}

/**
 * No field may be left out, so the one that doesn't fit the basis is passed as null. `preview` and
 * `create` take the same type, so the object that was previewed can be submitted unchanged.
 */
export interface InstallmentPlanRequest {
  basis: InstallmentPlanBasis
  installmentCount: number
  startDate: string
  dayOfMonth: number
  /** Only for the basis Amount. */
  amount: number | null
  /** Only for the basis Sales: the charges that are split. */
  sourceTransactionIds: string[] | null
  description: string | null
}

/**
 * The items carry no id or status, so they can't be passed to `payItem`. Ids come with the plan
 * that `create` or a later read returns.
 */
export interface InstallmentPreview
  extends Pick<InstallmentPlan, 'totalAmount' | 'installmentCount' | 'startDate' | 'endDate'> {
  items: Pick<InstallmentItem, 'installmentNo' | 'dueDate' | 'amount'>[]
}

const plansPath = (customerId: string) => `${accountPath(customerId)}/installments`

export const customerInstallmentsApi = {
  preview: (customerId: string, data: InstallmentPlanRequest) =>
    post<InstallmentPreview>(`${plansPath(customerId)}/preview`, data, quiet),
  create: (customerId: string, data: InstallmentPlanRequest, idempotencyKey: string) =>
    post<InstallmentPlan>(plansPath(customerId), data, once(idempotencyKey)),
  getAll: (customerId: string) => getList<InstallmentPlan>(plansPath(customerId)),
  getById: (customerId: string, planId: string) => get<InstallmentPlan>(plansPath(customerId) + path`/${planId}`),
  // Takes the same request as an account payment, so one installment can also be split between
  // several methods. The item id must be accompanied by the id of its plan.
  payItem: (customerId: string, planId: string, itemId: string, data: PaymentRequest, idempotencyKey: string) =>
    post(plansPath(customerId) + path`/${planId}/items/${itemId}/pay`, data, once(idempotencyKey)),
  cancel: (customerId: string, planId: string) => post(plansPath(customerId) + path`/${planId}/cancel`, {}),
}

// Sales, appointments and the cash desk change accounts too, and employees who take money must see the current debt.
const ALWAYS_FRESH = { staleTime: 0 }

/**
 * The summary and the installment plans have separate keys. After a payment that affects both,
 * invalidating one key doesn't refresh the other.
 */
export const customerAccountQuery = (customerId: string) =>
  queryOptions({
    queryKey: ['customerAccount', customerId],
    queryFn: () => customerAccountApi.getAccount(customerId),
    meta: { shows: ['money'] },
    ...ALWAYS_FRESH,
  })

export const installmentPlansQuery = (customerId: string) =>
  queryOptions({
    queryKey: ['customerInstallments', customerId],
    queryFn: () => customerInstallmentsApi.getAll(customerId),
    meta: { shows: ['money'] },
    ...ALWAYS_FRESH,
  })
