import type { OrderStatus } from '@/services/enums/documents'
import { OrderStatus as Ordered, OrderType } from '@/services/enums/documents'
import { OnlinePaymentStatus } from '@/services/enums/payments'
import { OrderChannel, PayoutPaymentStatus as Paid } from '@/services/enums/store'
import { roundMoney, sumMoney } from '@/utils/money'
import { feature, get } from '../../feature'
import { pageOf } from '../../lists'
import type { Tenant } from '../../people'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import type { LineInput } from '../stock/stockBooking'
import { worthOf } from '../stock/stockBooking'
import { act, type Order, orders, orderTotal, placeOrder, tell } from '../trade/orders'
import { discountOf, noteUse } from './discountCodes'
import { checkoutSettings } from './payoutAccount'

/** What shoppers do in the web, for tests and the demo's data. */

interface ShopOptions {
  /** The shopper pays by card, sooner or later. */
  card?: boolean
  /** A discount code. */
  code?: string
  customerName?: string
  orderDate?: string
}

export function shopperOrders(
  service: Service,
  tenant: Tenant,
  lines: LineInput[],
  { card = false, code, customerName = 'Ece Vural', orderDate }: ShopOptions = {},
): Order {
  const [firstName = '', lastName = ''] = customerName.split(' ')
  const known = customers(tenant).all.find(one => one.firstName === firstName && one.lastName === lastName)
  const customer = known ?? customers(tenant).add({ firstName, lastName, phone: '0532 000 44 12' })
  const subTotal = worthOf(lines)
  const discount = code ? discountOf(tenant, code, subTotal) : undefined
  const { shippingFee, freeShippingThreshold } = checkoutSettings(tenant).single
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
  if (discount) noteUse(tenant, discount.code, order, discount.amount)
  const { id: orderId, orderNo } = order
  service.push('RestoAlert', { type: 'online_order', orderId, orderNo, customerName }, tenant)
  return order
}

/** What the platform's card account got for an order. Moving it on is the platform's own work. */
export const cardPayments = table({
  orderId: '',
  channel: OrderChannel.Shop,
  status: Paid.Held,
  paidAt: '',
  amount: 0,
  /** Earlier debt that was taken from this payment. */
  adjustment: 0,
  /** None until the payment service has told it. */
  fee: null as number | null,
  transferredAt: null as string | null,
  transferReference: null as string | null,
  isTestPayment: false,
})

export function shopperPays(tenant: Tenant, order: Order, details: Partial<RowOf<typeof cardPayments>> = {}) {
  order.onlinePaymentStatus = OnlinePaymentStatus.Paid
  tell(order, 'Payment', 'Kart ödemesi alındı')
  return cardPayments(tenant).add({
    orderId: order.id,
    paidAt: new Date().toISOString(),
    amount: orderTotal(order),
    ...details,
  })
}

export function shopperLetsPaymentExpire(service: Service, tenant: Tenant, order: Order) {
  act(service, tenant, order.id, 'cancel', 'Sistem')
  order.onlinePaymentStatus = OnlinePaymentStatus.Expired
}

export const shopperCancels = (service: Service, tenant: Tenant, order: Order) =>
  act(service, tenant, order.id, 'cancel', 'Müşteri')

/** Parts of an order that went back to the shopper's card while the order stayed as it was. */
const partialRefunds = table({ orderId: '', amount: 0, lines: [] as { orderItemId: string; quantity: number }[] })

const HAS_ENDED: readonly OrderStatus[] = [Ordered.Cancelled, Ordered.Returned]

/** What of an order's money went back so far. */
export function refundsOf(tenant: Tenant, order: Order) {
  const parts = partialRefunds(tenant).all.filter(({ orderId }) => orderId === order.id)
  const isPaid = order.onlinePaymentStatus === OnlinePaymentStatus.Paid
  const isWhole = isPaid && HAS_ENDED.includes(order.status)
  return {
    amount: isWhole ? orderTotal(order) : sumMoney(parts.map(({ amount }) => amount)),
    lines: parts.flatMap(({ lines }) => lines),
  }
}

/** Gives lines back, in proportion to what was paid for them. The way isn't given back in part. */
export function refundLines(tenant: Tenant, order: Order, refunded: { orderItemId: string; quantity: number }[]) {
  const worth = order.lines.reduce((sum, { id, quantity, lineTotal }) => {
    const back = refunded.find(({ orderItemId }) => orderItemId === id)?.quantity ?? 0
    return sum + (lineTotal * back) / quantity
  }, 0)
  const paidForGoods = orderTotal(order) - (order.shippingAmount ?? 0)
  const amount = roundMoney(worth * Math.min(1, paidForGoods / worthOf(order.lines)))
  partialRefunds(tenant).add({ orderId: order.id, amount, lines: refunded })
  tell(order, 'Refund', 'Kısmi iade yapıldı')
}

const WAITING_DAYS = { [OrderChannel.Shop]: 14, [OrderChannel.Dulmaro]: 1, [OrderChannel.QrMenu]: 1 }
const DAY_MS = 24 * 60 * 60_000

const BEFORE_TRANSFER: readonly Paid[] = [Paid.Held, Paid.ReadyForTransfer, Paid.OnHold]
const IN_TRANSFER: readonly Paid[] = [Paid.TransferRequested, Paid.TransferUnknown]

function paymentView(tenant: Tenant, payment: RowOf<typeof cardPayments>) {
  const order = orders(tenant).get(payment.orderId)
  const { amount, adjustment, fee, channel, transferredAt } = payment
  const refunded = refundsOf(tenant, order).amount
  const isRefunded = refunded >= amount
  const isTransferred = payment.status === Paid.Transferred
  const { deliveredDate } = order
  // After the transfer a refund is a debt: what was sent is sent.
  const earlierRefunds = isTransferred ? 0 : refunded
  return {
    ...payment,
    orderNo: order.orderNo,
    status: isRefunded && BEFORE_TRANSFER.includes(payment.status) ? Paid.Refunded : payment.status,
    net: fee === null || (isRefunded && !isTransferred) ? null : sumMoney([amount, -earlierRefunds, -fee, -adjustment]),
    estimatedTransferDate:
      deliveredDate && !transferredAt && !isRefunded
        ? new Date(Date.parse(deliveredDate) + WAITING_DAYS[channel] * DAY_MS).toISOString()
        : null,
    refunded,
    refundStatus: refunded === 0 ? null : isRefunded ? 'refunded' : 'partially_refunded',
    pendingRefundAmount: 0,
    feeOnRefundDebt: isRefunded && isTransferred ? fee : 0,
  }
}
type PaymentView = ReturnType<typeof paymentView>

/** Without test payments, which are no money. */
function summaryOf(payments: PaymentView[]) {
  const real = payments.filter(({ isTestPayment }) => !isTestPayment)
  const sumOf = (statuses: readonly Paid[], amountOf: (payment: PaymentView) => number) =>
    sumMoney(real.filter(({ status }) => statuses.includes(status)).map(amountOf))
  const worth = ({ net, amount, refunded, adjustment }: PaymentView) =>
    net ?? sumMoney([amount, -refunded, -adjustment])
  return {
    pendingAmount: sumOf(BEFORE_TRANSFER, worth),
    inTransferAmount: sumOf(IN_TRANSFER, worth),
    transferredAmount: sumOf([Paid.Transferred], worth),
    outstandingDebt: sumOf([Paid.Transferred], ({ refunded, feeOnRefundDebt }) =>
      sumMoney([refunded, feeOnRefundDebt]),
    ),
  }
}

feature({
  for: ['SalonOwner'],
  routes: get('/marketplace-payout/payments', ({ tenant, query }) => {
    const payments = cardPayments(tenant)
      .all.toReversed()
      .map(payment => paymentView(tenant, payment))
    const status = query.get('status')
    const wanted = payments.filter(payment => !status || payment.status === Number(status))
    return { ...pageOf(wanted, query), summary: summaryOf(payments) }
  }),
})
