/*
 * Plays the shopper's part in the web shop and shows the owner the card payments that result.
 * Ordering finds or adds the customer, applies discount and delivery fee and places the order;
 * paying, expiring or cancelling then acts on that order. Partial refunds are kept in a table of
 * their own, which the approval of returns reads to limit later refunds and the refund function
 * here extends. The payments route turns each stored payment into a view with its open refunds,
 * and totals those views by stage of transfer.
 */
import { OrderStatus as Ordered, OrderType } from '@/services/enums/documents'
import { OnlinePaymentStatus } from '@/services/enums/payments'
import { RefundSource, RefundRequestStatus as Request } from '@/services/enums/payouts'
import { PayoutPaymentStatus as Paid } from '@/services/enums/store'
import { roundMoney, sumMoney } from '@/utils/money'
import { feature, get } from '../../feature'
import { pageOf } from '../../lists'
import type { Tenant } from '../../people'
import type { Service } from '../../service'
import { table } from '../../tables'
import { customers } from '../customers/customers'
import { type CardPayment, cardPayments, netOf, note, paymentOf, releaseAfter } from '../payouts/payments'
import { refundRequests, requestRefund } from '../payouts/refunds'
import { debtOf } from '../payouts/sellerLedger'
import type { LineInput } from '../stock/stockBooking'
import { worthOf } from '../stock/stockBooking'
import { act, addEvent, type Order, orders, orderTotal, placeOrder } from '../trade/orders'
import { discountOf, noteUse } from './discountCodes'
import { checkoutSettings } from './payoutAccount'

/** Actions of shoppers in the web shop, for tests and the demo's data. */

interface ShopOptions {
  /** Whether the shopper pays by card, at once or later. */
  card?: boolean
  /** A discount code. */
  code?: string
  /**
   * Taken as first name and last name, divided by a space. An existing customer with the same two
   * names is reused.
   */
  customerName?: string
  orderDate?: string
}

/**
 * Places an online order as pending. A card order is marked as awaiting payment until
 * `shopperPays` is called for it.
 */
export function shopperOrders(
  service: Service,
  tenant: Tenant,
  lines: LineInput[],
  { card = false, code, customerName = 'Ece Vural', orderDate }: ShopOptions = {},
): Order {
  const [firstName = '', lastName = ''] = customerName.split(' ')
  const known = customers(tenant).all.find(one => one.firstName === firstName && one.lastName === lastName)
  // Built from the number of customers and used only for a new one: with 7 on record it ends in
  // 07. The remainder keeps the ending at two digits.
  const phone = `0532 000 44 ${String(customers(tenant).all.length % 100).padStart(2, '0')}`
  const customer = known ?? customers(tenant).add({ firstName, lastName, phone })
  const subTotal = worthOf(lines)
  const discount = code ? discountOf(tenant, code, subTotal) : undefined
  const { shippingFee, freeShippingThreshold } = checkoutSettings(tenant).single
  // The threshold is compared with the goods after the discount. With a threshold of 500, goods of
  // 520 less a discount of 50 come to 470, so delivery is charged.
  const isFree = freeShippingThreshold !== null && subTotal - (discount?.amount ?? 0) >= freeShippingThreshold
  const order = placeOrder(tenant, {
    orderType: OrderType.Sale,
    status: Ordered.Pending,
    isOnlineOrder: true,
    onlinePaymentStatus: card ? OnlinePaymentStatus.Awaited : null,
    customerId: customer.id,
    orderDate,
    shippingAmount: isFree ? 0 : (shippingFee ?? 0),
    codeDiscount: discount?.amount ?? 0,
    lines,
  })
  // Has to follow `placeOrder`, because the use of the code is recorded against the finished
  // order.
  if (discount) noteUse(tenant, discount.code, order, discount.amount)
  const { id: orderId, orderNo } = order
  service.push('RestoAlert', { type: 'online_order', orderId, orderNo, customerName }, tenant)
  return order
}

/**
 * Records a successful card payment for the order's total. `details` can replace any field, such
 * as the fee or the amount.
 */
export function shopperPays(tenant: Tenant, order: Order, details: Partial<CardPayment> = {}) {
  order.onlinePaymentStatus = OnlinePaymentStatus.Paid
  addEvent(order, 'Payment', 'Kart ödemesi alındı')
  // A given payment date also becomes the creation and update date, so a backdated payment is
  // consistent.
  const paidAt = details.paidAt ?? new Date().toISOString()
  const payment = cardPayments(tenant).add({
    orderId: order.id,
    createdAt: paidAt,
    updatedAt: paidAt,
    paidAt,
    amount: orderTotal(order),
    ...details,
  })
  note(payment, 'payment-callback:Held')
  return payment
}

/**
 * The status is set after the cancellation, so the order ends as expired whatever the cancellation
 * leaves in that field.
 */
export function shopperLetsPaymentExpire(service: Service, tenant: Tenant, order: Order) {
  act(service, tenant, order.id, 'cancel', 'Sistem')
  order.onlinePaymentStatus = OnlinePaymentStatus.Expired
}

export const shopperCancels = (service: Service, tenant: Tenant, order: Order) =>
  act(service, tenant, order.id, 'cancel', 'Müşteri')

/** Partial returns, which don't change the status of their order. */
const partialReturns = table({ orderId: '', lines: [] as { orderItemId: string; quantity: number }[] })

/** The amount and the lines of an order that were refunded so far. */
export const refundsOf = (tenant: Tenant, order: Order) => ({
  amount: paymentOf(tenant, order.id)?.refunded ?? 0,
  lines: partialReturns(tenant).all.flatMap(({ orderId, lines }) => (orderId === order.id ? lines : [])),
})

/** Refunds lines in proportion to the price that was paid for them. The delivery fee isn't refunded in part. */
export function refundLines(
  service: object,
  tenant: Tenant,
  order: Order,
  refunded: { orderItemId: string; quantity: number }[],
) {
  // Values the returned pieces at their share of the line: 1 piece of a line of 4 with a total of
  // 200 is worth 50.
  const worth = order.lines.reduce((sum, { id, quantity, lineTotal }) => {
    const back = refunded.find(({ orderItemId }) => orderItemId === id)?.quantity ?? 0
    return sum + (lineTotal * back) / quantity
  }, 0)
  // Scales that worth down to what was paid for the goods. With an order total of 210 including 30
  // for delivery, 180 was paid for goods worth 200, so the factor is 0.9 and a worth of 50 refunds
  // 45. The cap of 1 prevents a refund above the lines' own worth.
  const paidForGoods = orderTotal(order) - (order.shippingAmount ?? 0)
  const amount = roundMoney(worth * Math.min(1, paidForGoods / worthOf(order.lines)))
  // Makes these quantities count in `refundsOf`, and so in the check of the next partial return.
  // They are recorded even if the order has no card payment.
  partialReturns(tenant).add({ orderId: order.id, lines: refunded })
  const payment = paymentOf(tenant, order.id)
  if (payment) requestRefund(service, tenant, payment, amount, RefundSource.ReturnApproved)
  addEvent(order, 'Refund', 'Kısmi iade yapıldı')
}

/**
 * Statuses whose payments are summed together. A refunded payment is in neither group and adds
 * nothing to the three payment totals.
 */
const BEFORE_TRANSFER: readonly Paid[] = [Paid.Held, Paid.ReadyForTransfer, Paid.OnHold]
const IN_TRANSFER: readonly Paid[] = [Paid.TransferRequested, Paid.TransferUnknown]

/**
 * Combines a stored payment with its order number, net amount, expected transfer date and refund
 * state.
 */
function paymentView(service: Service, tenant: Tenant, payment: CardPayment) {
  const { id, orderId, channel, status, paidAt, createdAt, amount, adjustment, fee, refunded } = payment
  const { transferredAt, transferReference, isTestPayment, feeOnRefundDebt } = payment
  // A request counts as open until it has succeeded or been dismissed, so those that need the
  // platform are included.
  const pending = refundRequests(tenant).all.filter(
    request => request.paymentId === id && request.status !== Request.Succeeded && request.status !== Request.Dismissed,
  )
  const needsPlatform = pending.some(request => request.status === Request.NeedsAdmin)
  // Used only when no request is open. Of a payment of 100, a refund of 40 gives
  // `partially_refunded` and one of 100 gives `refunded`.
  const done = refunded === 0 ? null : refunded >= amount ? 'refunded' : 'partially_refunded'
  return {
    id,
    channel,
    status,
    paidAt,
    createdAt,
    amount,
    adjustment,
    fee,
    refunded,
    transferredAt,
    transferReference,
    isTestPayment,
    feeOnRefundDebt,
    orderNo: orders(tenant).get(orderId).orderNo,
    net: netOf(payment),
    estimatedTransferDate: transferredAt || status === Paid.Refunded ? null : releaseAfter(service, tenant, payment),
    refundStatus: pending.length > 0 ? (needsPlatform ? 'action_required' : 'pending') : done,
    pendingRefundAmount: sumMoney(pending.map(request => request.amount)),
  }
}
type PaymentView = ReturnType<typeof paymentView>

/** Test payments are left out, because they move no money. */
function summaryOf(tenant: Tenant, payments: PaymentView[]) {
  const real = payments.filter(({ isTestPayment }) => !isTestPayment)
  const sumOf = (statuses: readonly Paid[], amountOf: (payment: PaymentView) => number) =>
    sumMoney(real.filter(({ status }) => statuses.includes(status)).map(amountOf))
  // While there is no net amount, the estimate is the payment less refunds and adjustment: 100
  // with 20 refunded and an adjustment of 5 counts as 75.
  const worth = ({ net, amount, refunded, adjustment }: PaymentView) =>
    net ?? sumMoney([amount, -refunded, -adjustment])
  return {
    pendingAmount: sumOf(BEFORE_TRANSFER, worth),
    inTransferAmount: sumOf(IN_TRANSFER, worth),
    transferredAmount: sumOf([Paid.Transferred], worth),
    outstandingDebt: debtOf(tenant),
  }
}

feature({
  for: ['SalonOwner'],
  routes: get('/marketplace-payout/payments', ({ service, tenant, query }) => {
    const payments = cardPayments(tenant)
      .all.toReversed()
      .map(payment => paymentView(service, tenant, payment))
    // The query value is text, so a status of 0 arrives as "0", which is truthy and still filters.
    const status = query.get('status')
    const wanted = payments.filter(payment => !status || payment.status === Number(status))
    // The summary is built from all payments, so the totals don't move with the filter or the
    // page.
    return { ...pageOf(wanted, query), summary: summaryOf(tenant, payments) }
  }),
})
