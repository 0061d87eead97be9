/*
 * Takes a refund from its request to its entry on the payment and, where the seller has to bear
 * it, in the seller's debts. requestRefund stores a request and starts runRefunds, which hands due
 * requests to carryOut; that checks the payment and calls refund, and bookRefund records an
 * accepted answer. The request's status decides whether a later run picks it up again. An
 * unanswered refund leaves refundInProgress on the payment, which blocks further requests for it.
 * The callback for cancelled orders enters this path through refundRest, which works out what is
 * still to be requested.
 */
import {
  SellerLedgerEntryKind as Entry,
  RefundKind,
  RefundSource,
  RefundRequestStatus as Request,
} from '@/services/enums/payouts'
import { OrderChannel, PayoutPaymentStatus as Paid } from '@/services/enums/store'
import { sumMoney } from '@/utils/money'
import { type Tenant, tenants } from '../../people'
import { type RowOf, table } from '../../tables'
import { type Order, whenCancelled } from '../trade/orders'
import { type CardPayment, cardPayments, move, note, paymentOf, refundableOf } from './payments'
import { platformSettings } from './platformSettings'
import { providerAnswers } from './provider'
import { post } from './sellerLedger'

/** Requests for refunds to customers. Every refund begins with one. */
export const refundRequests = table({
  paymentId: '',
  kind: RefundKind.Full,
  amount: 0,
  source: RefundSource.BusinessCancelled,
  reason: null as string | null,
  status: Request.Pending,
  attemptCount: 0,
  nextAttemptAt: null as string | null,
  lastError: null as string | null,
  needsAdminReason: null as string | null,
  adminApprovedAt: null as string | null,
  payTRReferenceNo: null as string | null,
  createdAt: '',
  completedAt: null as string | null,
})
export type RefundRequest = RowOf<typeof refundRequests>

/** Refunds for which the platform pays the payment service's fee. */
const PLATFORM_PAYS: readonly RefundSource[] = [
  RefundSource.CustomerCancelled,
  RefundSource.LatePayment,
  RefundSource.Duplicate,
]

/** A refunded payment has no transfer that could pay its fee, so the fee becomes a debt of the seller. */
export function oweFee(tenant: Tenant, payment: CardPayment) {
  // The newest request of this payment decides who bears the fee. Without a request the source is
  // undefined, and the seller owes it.
  const source = refundRequests(tenant).all.findLast(({ paymentId }) => paymentId === payment.id)?.source
  // feeOnRefundDebt also marks the fee as booked, so a second call adds no second debt.
  if (!payment.fee || payment.feeOnRefundDebt || payment.isTestPayment) return
  if (source && PLATFORM_PAYS.includes(source)) return
  payment.feeOnRefundDebt = payment.fee
  post(tenant, Entry.RefundedPaymentFee, payment.fee, { reason: 'İade edilen ödemenin PayTR ücreti' })
  note(payment, 'fee:on-refund-debt')
}

/** Books a refund that the customer has received. */
export function bookRefund(tenant: Tenant, payment: CardPayment, amount: number, event: string, reason?: string) {
  // A refund after the transfer becomes a debt, because the seller already has the money: with 30
  // refunded of a transferred 100, refundedLater rises by 30 and the seller owes 30, while the
  // payment keeps its status. Before the transfer no debt for the amount is posted.
  payment.refunded = sumMoney([payment.refunded, amount])
  payment.refundInProgress = null
  payment.lastError = ''
  if (payment.transferredAt) {
    payment.refundedLater = sumMoney([payment.refundedLater, amount])
    if (!payment.isTestPayment) post(tenant, Entry.Debt, amount, { reason: 'Aktarım sonrası iade' })
    note(payment, event, reason)
  } else if (refundableOf(payment) > 0) note(payment, event, reason)
  else {
    // Reached only when nothing refundable is left. A partial refund keeps the status, so that the
    // rest can still be transferred, and its fee isn't yet owed.
    move(payment, Paid.Refunded, event, reason)
    oweFee(tenant, payment)
  }
}

const UNKNOWN_RESULT = 'REFUND_RESULT_UNKNOWN: PayTR yanıt vermedi'

/**
 * Asks the payment service for a refund. If it doesn't answer, no further refund is allowed until the result is known.
 */
export function refund(
  service: object,
  tenant: Tenant,
  payment: CardPayment,
  amount: number,
  { by, reason, requestId }: { by: 'admin' | 'system'; reason?: string; requestId?: string },
) {
  // Reading the answer also removes it from the queue, so it must be read just once for each
  // refund.
  const answer = providerAnswers(service)
  if (answer === 'accepts') bookRefund(tenant, payment, amount, `${by}:refund`, reason)
  else if (answer === 'refuses') note(payment, `${by}:refund:rejected`, reason)
  else {
    // The refunded sum stays as it is, because the customer may or may not have the money. Amount
    // and request are kept here for the time when the result is known.
    payment.refundInProgress = { amount, startedAt: new Date().toISOString(), requestId }
    payment.lastError = UNKNOWN_RESULT
    note(payment, `${by}:refund:unknown`, reason)
  }
  return answer
}

/**
 * While a transfer is in one of these statuses, a refund request waits instead of failing, and
 * each later run looks at it again.
 */
const IN_TRANSIT: readonly Paid[] = [Paid.TransferRequested, Paid.TransferUnknown, Paid.TransferReturned]

/**
 * Changes the stored request itself. runRefunds passes over NeedsAdmin, so the request rests until
 * its status is changed elsewhere. The code also opens the error text, as in "PAYMENT_ALERT_OPEN:
 * açık mutabakat alarmı".
 */
const stop = (request: RefundRequest, needsAdminReason: string, lastError: string) =>
  Object.assign(request, {
    status: Request.NeedsAdmin,
    needsAdminReason,
    lastError: `${needsAdminReason}: ${lastError}`,
  })

/**
 * The checks come before attemptCount is raised and the service is asked, so a stopped or waiting
 * request uses up neither an attempt nor an answer.
 */
function carryOut(service: object, tenant: Tenant, request: RefundRequest) {
  const payment = cardPayments(tenant).get(request.paymentId)
  if (payment.refundInProgress) return stop(request, 'REFUND_RESOLVE_REQUIRED', 'önceki iadenin sonucu bekleniyor')
  if (payment.hasPaymentAlert) return stop(request, 'PAYMENT_ALERT_OPEN', 'açık mutabakat alarmı')
  if (IN_TRANSIT.includes(payment.status)) return Object.assign(request, { status: Request.Waiting })
  // With 50 left, a request for 80 stops here; it isn't cut down to 50.
  if (refundableOf(payment) < request.amount) return stop(request, 'PARTIAL_EXCEEDS_REMAINING', 'kalan tutar yetersiz')
  const now = new Date().toISOString()
  request.attemptCount++
  const answer = refund(service, tenant, payment, request.amount, { by: 'system', requestId: request.id })
  if (answer === 'accepts')
    return Object.assign(request, {
      status: Request.Succeeded,
      completedAt: now,
      lastError: null,
      payTRReferenceNo: `IADE-${request.id.slice(0, 8)}`,
    })
  if (answer === 'isSilent') return Object.assign(request, { status: Request.Unknown, lastError: UNKNOWN_RESULT })
  const nextAttemptAt = new Date(Date.now() + 15 * 60_000).toISOString()
  return Object.assign(request, { status: Request.Rejected, nextAttemptAt, lastError: 'PayTR iadeyi reddetti' })
}

/** Carries out all refund requests that are due. */
export function runRefunds(service: object) {
  // Requests stay Pending during a pause, and the first run after it takes them up.
  if (platformSettings(service).single.autoRefundsPaused) return 0
  let count = 0
  for (const tenant of tenants(service).all)
    for (const request of refundRequests(tenant).all) {
      // Skipping the other statuses keeps a succeeded or unanswered request from being sent a
      // second time.
      if (request.status !== Request.Pending && request.status !== Request.Waiting) continue
      carryOut(service, tenant, request)
      // carryOut has changed the status by now. Refused and stopped requests count as handled;
      // those that still wait don't.
      if (request.status !== Request.Waiting) count++
    }
  return count
}

/** Adds a refund request, and carries it out at once unless automatic refunds are paused. */
export function requestRefund(
  service: object,
  tenant: Tenant,
  payment: CardPayment,
  amount: number,
  source: RefundSource,
) {
  if (amount <= 0) return
  // The kind compares with the original amount: after 30 of 100 was refunded, a request for the
  // last 70 is still Partial.
  refundRequests(tenant).add({
    paymentId: payment.id,
    kind: amount < payment.amount ? RefundKind.Partial : RefundKind.Full,
    amount,
    source,
    createdAt: new Date().toISOString(),
  })
  note(payment, 'system:refund-request:created')
  // This runs the due requests of all tenants, not just the new one.
  runRefunds(service)
}

/**
 * Payments in these statuses move to RefundRequired before their rest is requested.
 */
const BEFORE_TRANSFER: readonly Paid[] = [Paid.Held, Paid.ReadyForTransfer, Paid.OnHold, Paid.TransferFailed]

/** Refunds everything that is left of an order that has ended. */
export function refundRest(service: object, tenant: Tenant, order: Order, source: RefundSource) {
  const payment = paymentOf(tenant, order.id)
  if (!payment?.paidAt) return false
  // Rejected and dismissed requests count, too: their amount must not be requested again.
  const asked = refundRequests(tenant).all.filter(
    ({ paymentId, status }) => paymentId === payment.id && status !== Request.Succeeded,
  )
  // With 100 refundable and a rejected request for 30, the rest is 70. Succeeded requests are left
  // out because bookRefund has already counted them in the refunded sum.
  const rest = sumMoney([refundableOf(payment), ...asked.map(({ amount }) => -amount)])
  if (payment.refundInProgress || rest <= 0) return false
  if (BEFORE_TRANSFER.includes(payment.status)) move(payment, Paid.RefundRequired, 'system:refund-required')
  requestRefund(service, tenant, payment, rest, source)
  return true
}

// The name of whoever cancelled selects the source. "Sistem" means a timeout, which depends on the
// payment's channel; a name not listed here counts as the business. An order without a payment
// gets a source too, but refundRest then does nothing.
whenCancelled((service, tenant, order, by) => {
  const channel = paymentOf(tenant, order.id)?.channel
  const timeout = channel === OrderChannel.Shop ? RefundSource.ShopTimeout : RefundSource.RestaurantTimeout
  const sources: Partial<Record<string, RefundSource>> = { Müşteri: RefundSource.CustomerCancelled, Sistem: timeout }
  refundRest(service, tenant, order, sources[by] ?? RefundSource.BusinessCancelled)
})
