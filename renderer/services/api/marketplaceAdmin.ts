import { queryOptions } from '@tanstack/react-query'
import {
  type FeeSource,
  type RefundKind,
  RefundRequestStatus,
  type RefundSource,
  type SellerLedgerEntryKind,
  type TransferKind,
  type TransferStatus,
} from '../enums/payouts'
import type { OrderChannel, PayoutAccountStatus, PayoutPaymentStatus } from '../enums/store'
import { get, once, path, post, put, quiet, takesLong, withLists } from '../http/calls'
import { fetchAll, normalizePagedList } from '../lists'
import type { PayoutAccount } from './marketplacePayout'

/** Always fetched again, because the payment service and colleagues change this data at any time. */
const SHOWN = { meta: { shows: ['store'] }, staleTime: 0 } as const

interface TestTenant {
  id: string
  name?: string | null
}

/** The settings that are in force. Older servers lack the optional fields. */
export interface MarketplaceSettings {
  isEnabled?: boolean
  isReady?: boolean
  testMode?: boolean
  merchantId?: string | null
  hasMerchantKey?: boolean
  hasMerchantSalt?: boolean
  merchantKeyMasked?: string | null
  merchantSaltMasked?: string | null
  source?: string | null
  ecommerceHoldDaysAfterDelivery?: number
  ecommerceAutoReleaseDaysAfterShipped?: number
  restaurantHoldDays?: number
  transfersPaused?: boolean
  autoRefundsPaused?: boolean
  /** 0 switches the timeout off, as in `ecommerceAcceptTimeoutHours`. */
  restaurantAcceptTimeoutMinutes?: number
  ecommerceAcceptTimeoutHours?: number
  feeDisclosureRateText?: string | null
  refundAutomationActivatedAt?: string | null
  testTenantIds?: string[] | null
  testTenants?: TestTenant[] | null
  lastTestedAt?: string | null
  lastTestSuccess?: boolean | null
  lastTestError?: string | null
  callbackUrls?: Partial<Record<string, string | null>> | null
}

/** Null keeps the stored key or salt. A field that is left out keeps its value. */
export interface MarketplaceSettingsUpdate {
  isEnabled: boolean
  testMode: boolean
  merchantId: string
  merchantKey: string | null
  merchantSalt: string | null
  ecommerceHoldDaysAfterDelivery: number
  ecommerceAutoReleaseDaysAfterShipped: number
  restaurantHoldDays: number
  transfersPaused: boolean
  autoRefundsPaused?: boolean
  testTenantIds: string[] | null
  restaurantAcceptTimeoutMinutes?: number
  ecommerceAcceptTimeoutHours?: number
  feeDisclosureRateText?: string | null
}

export interface SellerAccount extends PayoutAccount {
  tenantId: string
  createdAt?: string | null
  sensitiveChangedAt?: string | null
  /** True if IBAN, name or tax number changed after the last approval. */
  requiresReview?: boolean
}

export interface SellerAccountRow {
  tenantName?: string | null
  /** In kuruş. All other amounts in this file are in lira. */
  outstandingDebtKurus?: number
  account: SellerAccount
}

export type AccountDecision = 'approve' | 'reject' | 'suspend'

export interface AccountDecisionBody {
  reason?: string
  /** Last change of the account that the administrator saw. The server refuses the decision if there is a newer one. */
  expectedUpdatedAt?: string
}

/** Amounts are in lira. */
export interface MarketplacePayment {
  id: string
  status: PayoutPaymentStatus
  channel?: OrderChannel | null
  orderNo?: string | null
  amount: number
  /** Null until the payment service has reported the fee, as is `net`. */
  fee?: number | null
  net?: number | null
  refunded?: number | null
  adjustment?: number | null
  transferReference?: string | null
  createdAt?: string | null
  paidAt?: string | null
  releaseAfter?: string | null
  estimatedTransferDate?: string | null
  transferredAt?: string | null
  isTestPayment?: boolean
}

export interface MarketplacePaymentRow {
  payment: MarketplacePayment
  tenantId: string
  tenantName?: string | null
  isTestPayment?: boolean
  hasPaymentAlert?: boolean
  lastError?: string | null
  holdReason?: string | null
  /** Null unless a refund still waits for the payment service's answer. */
  refundInProgressAmount?: number | null
  refundInProgressAt?: string | null
  refundResolvableAt?: string | null
  canResolveRefund?: boolean
  openInstructionDebt?: number | null
  returnedCreditPayable?: number | null
  merchantOid?: string | null
  transferTransId?: string | null
  payeeNameSnapshot?: string | null
  payeeIbanMasked?: string | null
  attemptCount?: number | null
  feeSource?: FeeSource | null
  updatedAt?: string | null
}

export interface TransferAttempt {
  id: string
  kind: TransferKind
  transId?: string | null
  amount: number
  openInstructionDebt?: number | null
  status: TransferStatus
  requestedAt?: string | null
  completedAt?: string | null
  callbackConfirmedAt?: string | null
  reference?: string | null
  errorCode?: string | null
  errorMessage?: string | null
}

export interface PaymentAuditEvent {
  id: string
  action?: string | null
  createdAt?: string | null
  actorEmail?: string | null
  actorUserId?: string | null
  reason?: string | null
}

/** Money that the platform owes the seller from this payment. */
export interface ReturnedCredit {
  reversed?: number
  correctionCredit?: number
  sent?: number
  sellerCredit?: number
  payable?: number
  inFlightTransId?: string | null
  /** Reason why no money may be sent. */
  denialCode?: string | null
}

export interface MarketplacePaymentDetail {
  payment: MarketplacePaymentRow
  attempts: TransferAttempt[]
  auditEvents: PaymentAuditEvent[]
  tenantOutstandingDebt?: number | null
  returnedCredit?: ReturnedCredit | null
}

export interface RefundRequest {
  id: string
  paymentId: string
  tenantId: string
  tenantName?: string | null
  channel?: OrderChannel | null
  orderNo?: string | null
  amount: number
  kind: RefundKind
  source: RefundSource
  sourceLabel?: string | null
  reason?: string | null
  status: RefundRequestStatus
  attemptCount?: number | null
  nextAttemptAt?: string | null
  lastError?: string | null
  needsAdminReason?: string | null
  adminApprovedAt?: string | null
  payTRReferenceNo?: string | null
  createdAt?: string | null
  completedAt?: string | null
  isOverdue?: boolean
}

export interface RefundCounts {
  pending?: number
  waiting?: number
  unknown?: number
  needsAdmin?: number
  rejected?: number
  overdue?: number
}

export interface SellerBalance {
  tenantId: string
  tenantName?: string | null
  outstandingDebt?: number | null
  sellerCredit?: number | null
}

export interface SellerLedgerEntry {
  id: string
  kind: SellerLedgerEntryKind
  /** Above 0 if the entry adds debt. */
  amount: number
  /** The part of a debt that is still open. `reversible` is the part of it that may be taken back. */
  remaining?: number | null
  reversible?: number | null
  reason?: string | null
  createdAt?: string | null
  transferAttemptId?: string | null
  settlesAdjustmentId?: string | null
}

export interface SellerLedger {
  balances?: SellerBalance[]
  entries?: SellerLedgerEntry[]
  openInstructionDebt?: number | null
  reversibleDebt?: number | null
}

interface PageFilter {
  page: number
  pageSize: number
  tenantId?: string
  search?: string
}

interface PaymentFilter extends PageFilter {
  status?: string
  channel?: string
  from?: string
  to?: string
  confirmedAttemptBlocked?: 'true'
}

async function list<Row, Beside = object>(url: string, filter: PageFilter) {
  const body = await get<{ items?: Row[]; totalCount?: number } & Partial<Beside>>(url, filter, quiet)
  const { items = [], totalCount = 0 } = body ?? {}
  return { beside: body, ...normalizePagedList<Row>({ ...body, items, totalCount }, filter.pageSize) }
}

const root = '/admin/marketplace'

export const marketplaceAdminApi = {
  getSettings: () => get<MarketplaceSettings>(`${root}/settings`, undefined, quiet),
  updateSettings: (data: MarketplaceSettingsUpdate) => put<MarketplaceSettings | undefined>(`${root}/settings`, data),
  testConnection: () => post<{ success?: boolean; message?: string | null }>(`${root}/settings/test`),
  listAccounts: (filter: PageFilter & { status?: PayoutAccountStatus }) =>
    list<SellerAccountRow>(`${root}/accounts`, filter),
  decideAccount: (accountId: string, decision: AccountDecision, data: AccountDecisionBody, idempotencyKey: string) =>
    post<SellerAccount | undefined>(
      path`/admin/marketplace/accounts/${accountId}/${decision}`,
      data,
      once(idempotencyKey),
    ),
  listPayments: (filter: PaymentFilter) =>
    list<MarketplacePaymentRow, { confirmedAttemptBlockedCount: number }>(`${root}/payments`, filter),
  getPayment: (id: string) =>
    withLists(
      get<MarketplacePaymentDetail>(path`/admin/marketplace/payments/${id}`, undefined, quiet),
      'attempts',
      'auditEvents',
    ),
  paymentAction: (id: string, action: string, data: object, idempotencyKey: string) =>
    post<{ lastError?: string | null } | undefined>(
      path`/admin/marketplace/payments/${id}/actions/${action}`,
      data,
      once(idempotencyKey),
    ),
  getAdjustments: (tenantId?: string) =>
    get<SellerLedger>(`${root}/adjustments`, tenantId ? { tenantId } : undefined, quiet),
  createAdjustment: (data: { tenantId: string; amount: number; reason: string }, idempotencyKey: string) =>
    post(`${root}/adjustments`, data, once(idempotencyKey)),
  reverseAdjustment: (id: string, data: { amount: number; reason: string }, idempotencyKey: string) =>
    post<{ amount?: unknown } | undefined>(
      path`/admin/marketplace/adjustments/${id}/reverse`,
      data,
      once(idempotencyKey),
    ),
  runJob: (job: string, idempotencyKey: string) =>
    post<{ affected?: unknown } | undefined>(path`/admin/marketplace/jobs/${job}/run`, undefined, {
      ...once(idempotencyKey),
      ...takesLong,
    }),
  listRefundRequests: (filter: PageFilter & { status?: RefundRequestStatus; overdue?: 'true' }) =>
    list<RefundRequest, { counts: RefundCounts }>(`${root}/refund-requests`, filter),
  retryRefundRequest: (id: string, data: { reason: string }, idempotencyKey: string) =>
    post(path`/admin/marketplace/refund-requests/${id}/retry`, data, once(idempotencyKey)),
  dismissRefundRequest: (id: string, data: { reason: string }, idempotencyKey: string) =>
    post(path`/admin/marketplace/refund-requests/${id}/dismiss`, data, once(idempotencyKey)),
}

export const marketplaceSettingsQuery = () =>
  queryOptions({
    queryKey: ['admin-marketplace-settings'],
    queryFn: () => marketplaceAdminApi.getSettings(),
    ...SHOWN,
  })

export const marketplacePaymentQuery = (id: string) =>
  queryOptions({
    queryKey: ['admin-marketplace-payment', id],
    queryFn: () => marketplaceAdminApi.getPayment(id),
    ...SHOWN,
  })

/** Rejected requests aren't included: they are retried. */
const ENDED = [RefundRequestStatus.Succeeded, RefundRequestStatus.Dismissed]

/** Automatic refunds of a payment that aren't finished. The server can only filter them by their seller. */
export const openRefundsQuery = ({ tenantId, paymentId }: Pick<RefundRequest, 'tenantId' | 'paymentId'>) =>
  queryOptions({
    queryKey: ['admin-marketplace-open-refunds', paymentId],
    queryFn: async () => {
      const requests = await fetchAll((page, pageSize) =>
        marketplaceAdminApi.listRefundRequests({ page, pageSize, tenantId }),
      )
      return requests.filter(request => request.paymentId === paymentId && !ENDED.includes(request.status))
    },
    ...SHOWN,
  })

/** Without `tenantId`, the balances of all businesses. */
export const sellerLedgerQuery = (tenantId?: string) =>
  queryOptions({
    queryKey: ['admin-marketplace-adjustments', ...(tenantId ? ['tenant', tenantId] : ['balances'])],
    queryFn: () => marketplaceAdminApi.getAdjustments(tenantId),
    ...SHOWN,
  })
