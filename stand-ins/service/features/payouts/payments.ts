import { randomUUID } from 'node:crypto'
import { FeeSource, type TransferKind, type TransferStatus } from '@/services/enums/payouts'
import { OrderChannel, PayoutPaymentStatus as Paid } from '@/services/enums/store'
import { sumMoney } from '@/utils/money'
import { actor } from '../../actor'
import { type Tenant, tenants } from '../../people'
import { conflict, Refusal } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { orders } from '../trade/orders'
import { holdDaysOf } from './platformSettings'

export interface Attempt {
  id: string
  kind: TransferKind
  transId: string
  amount: number
  status: TransferStatus
  requestedAt: string
  completedAt: string | null
  callbackConfirmedAt: string | null
  reference: string | null
  errorCode: string | null
  errorMessage: string | null
}

interface AuditEvent {
  id: string
  action: string
  createdAt: string
  actorEmail: string | null
  reason: string | null
}

/** Card payments for orders: collected by the platform, and later transferred to the business. */
export const cardPayments = table({
  orderId: '',
  channel: OrderChannel.Shop,
  status: Paid.Held,
  createdAt: '',
  paidAt: '' as string | null,
  amount: 0,
  refunded: 0,
  /**
   * The part of `refunded` that was refunded after the transfer. It is a debt of the seller, and doesn't reduce the
   * amount that was sent.
   */
  refundedLater: 0,
  /** Earlier debt that was taken from this payment. */
  adjustment: 0,
  /** Fee of the payment service; null until the service has reported it. */
  fee: null as number | null,
  feeSource: FeeSource.Unknown,
  /** The fee that the seller owes, because there was no transfer to take it from. */
  feeOnRefundDebt: 0,
  holdReason: '',
  lastError: '',
  hasPaymentAlert: false,
  /** A refund that the payment service hasn't answered. */
  refundInProgress: null as { amount: number; startedAt: string; requestId?: string } | null,
  transferredAt: null as string | null,
  transferReference: null as string | null,
  isTestPayment: false,
  attempts: [] as Attempt[],
  auditEvents: [] as AuditEvent[],
  updatedAt: '',
})
export type CardPayment = RowOf<typeof cardPayments>

export const allPayments = (service: object) =>
  tenants(service).all.flatMap(tenant => cardPayments(tenant).all.map(payment => ({ tenant, payment })))

export function findPayment(service: object, id: string): { tenant: Tenant; payment: CardPayment } {
  for (const tenant of tenants(service).all) {
    const payment = cardPayments(tenant).find(id)
    if (payment) return { tenant, payment }
  }
  throw new Refusal(404, 'Ödeme bulunamadı.', 'MARKETPLACE_PAYMENT_NOT_FOUND')
}

export const paymentOf = (tenant: Tenant, orderId: string) =>
  cardPayments(tenant).all.find(payment => payment.orderId === orderId)

/** The amount for the seller; null while the fee is unknown, and after a full refund. */
export function netOf({ amount, refunded, refundedLater, fee, adjustment, status }: CardPayment) {
  if (fee === null || status === Paid.Refunded) return null
  return sumMoney([amount, -refunded, refundedLater, -fee, -adjustment])
}

/** Whether the transfer must wait: the seller may have got the money already, and no debt is recorded for it. */
export const isBlocked = ({ status, lastError }: CardPayment) =>
  status === Paid.ReadyForTransfer && lastError.startsWith('CONFIRMED_ATTEMPT_EXISTS')

export const refundableOf = ({ amount, refunded }: CardPayment) => Math.max(0, sumMoney([amount, -refunded]))

/**
 * Adds an entry to the payment's history. Only administrators' actions name a user, not those of jobs or of the payment
 * service.
 */
export function note(payment: CardPayment, action: string, reason: string | null = null) {
  const createdAt = new Date().toISOString()
  const actorEmail = action.startsWith('admin:') ? (actor.getStore()?.email ?? null) : null
  payment.auditEvents.push({ id: randomUUID(), action, createdAt, actorEmail, reason })
  payment.updatedAt = createdAt
}

/** The only way to change a payment's status. */
export function move(payment: CardPayment, status: Paid, action: string, reason: string | null = null) {
  payment.status = status
  if (status !== Paid.OnHold) payment.holdReason = ''
  note(payment, action, reason)
}

export function requireStatus(payment: CardPayment, ...statuses: Paid[]) {
  if (!statuses.includes(payment.status))
    throw conflict('Bu durumdaki ödemede bu işlem yapılamaz.', 'INVALID_STATE_TRANSITION')
}

const DAY_MS = 24 * 60 * 60_000

/** End of the time in which the shopper may return the order; null before the delivery. */
export function releaseAfter(service: object, tenant: Tenant, { orderId, channel }: CardPayment) {
  const delivered = orders(tenant).find(orderId)?.deliveredDate
  return delivered ? new Date(Date.parse(delivered) + holdDaysOf(service, channel) * DAY_MS).toISOString() : null
}
