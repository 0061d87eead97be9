/*
 * Runs one named job over the card payments of all businesses and counts the payments it changed.
 * `runJob` looks the name up in a table of small functions; each checks one payment and either
 * leaves it alone or changes it in place, while `refunds` bypasses the table. The jobs pass
 * payments on through stored status and fee: `release` makes a held payment ready, `fees` fills in
 * the fee, and `transfers` takes only payments that have both.
 */
import { OrderStatus } from '@/services/enums/documents'
import { FeeSource, RefundSource } from '@/services/enums/payouts'
import { OrderChannel, PayoutPaymentStatus as Paid } from '@/services/enums/store'
import { roundMoney } from '@/utils/money'
import { Refusal } from '../../refusal'
import type { Service } from '../../service'
import { act, orders } from '../trade/orders'
import { allPayments, move, note, releaseAfter } from './payments'
import { platformSettings } from './platformSettings'
import { refundRest, runRefunds } from './refunds'
import { transfer } from './transfers'

type Found = ReturnType<typeof allPayments>[number]

/** The share that the payment service takes. */
const FEE_RATE = 0.0249
const HOUR_MS = 60 * 60_000
const isPast = (moment: string | null) => moment !== null && Date.parse(moment) <= Date.now()

/** Jobs that look at one payment at a time. They return whether they changed it. */
const PAYMENT_JOBS: Partial<Record<string, (service: Service, found: Found) => boolean>> = {
  release(service, { tenant, payment }) {
    if (payment.status !== Paid.Held || payment.isTestPayment) return false
    // `releaseAfter` is null until the order is delivered, and `isPast(null)` is false, so an
    // undelivered order keeps its payment held.
    if (!isPast(releaseAfter(service, tenant, payment))) return false
    move(payment, Paid.ReadyForTransfer, 'release:ready')
    return true
  },
  fees(_service, { payment }) {
    // The statement of a day comes the day after.
    const isListed = payment.paidAt && Date.now() - Date.parse(payment.paidAt) > 24 * HOUR_MS
    // Only null means unknown, so this job doesn't overwrite a fee of 0 or one that an
    // administrator set. A listed payment of 200 gets 200 × 0.0249 = 4.98.
    if (payment.fee !== null || payment.isTestPayment || !isListed) return false
    Object.assign(payment, { fee: roundMoney(payment.amount * FEE_RATE), feeSource: FeeSource.Statement })
    note(payment, 'fee:resolved')
    return true
  },
  transfers(service, { tenant, payment }) {
    if (payment.status !== Paid.ReadyForTransfer || payment.fee === null) return false
    try {
      transfer(service, tenant, payment)
      return true
    } catch (error) {
      // The payment stays ready, so the next run tries again.
      if (error instanceof Refusal) return false
      // Any other error ends the whole run, and payments later in the list aren't reached.
      throw error
    }
  },
  /** Nothing to do: the payment service reports returned transfers by itself. */
  returned: () => false,
  sweep(_service, { payment }) {
    if (payment.status !== Paid.AwaitingPayment || Date.now() - Date.parse(payment.createdAt) < HOUR_MS) return false
    move(payment, Paid.Failed, 'payment-callback:Failed')
    return true
  },
  'refund-sweep'(service, { tenant, payment }) {
    const order = orders(tenant).get(payment.orderId)
    if (order.status !== OrderStatus.Cancelled && order.status !== OrderStatus.Returned) return false
    return refundRest(service, tenant, order, RefundSource.Sweep)
  },
  timeouts(service, { tenant, payment }) {
    const order = orders(tenant).get(payment.orderId)
    const { ecommerceAcceptTimeoutHours, restaurantAcceptTimeoutMinutes } = platformSettings(service).single
    const isShop = payment.channel === OrderChannel.Shop
    // Both limits are compared in hours, so 30 minutes become 0.5. A limit of 0 switches the
    // timeout off for that channel.
    const hours = isShop ? ecommerceAcceptTimeoutHours : restaurantAcceptTimeoutMinutes / 60
    if (order.status !== OrderStatus.Pending || !payment.paidAt || hours === 0) return false
    if (Date.now() - Date.parse(payment.paidAt) < hours * HOUR_MS) return false
    act(service, tenant, order.id, 'cancel')
    return true
  },
}

/** Returns the number of records that the job changed. */
export function runJob(service: Service, job: string) {
  if (job === 'refunds') return runRefunds(service)
  const run = PAYMENT_JOBS[job]
  if (!run) throw new Refusal(404, 'İş bulunamadı.', 'NOT_FOUND')
  if (job === 'transfers' && platformSettings(service).single.transfersPaused) return 0
  // The filter does the work as well as the counting. `allPayments` has built the full list before
  // the first call, so a status that changes during the run can't add or drop payments.
  return allPayments(service).filter(found => run(service, found)).length
}
