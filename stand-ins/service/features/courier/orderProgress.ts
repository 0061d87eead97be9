import { randomUUID } from 'node:crypto'
import type { CourierOrderItem, CourierTimelineEvent, OrderActionAnswer } from '@/services/api/courierOrders'
import {
  COURIER_ORDER_STATUS_LABELS,
  CourierPaymentMethod,
  DeliveryPriority,
  ExternalPlatform,
  OrderPaymentStatus,
  type PublicOrderType,
  CourierOrderStatus as Status,
} from '@/services/enums/courier'
import { PaymentMethod } from '@/services/enums/payments'
import { roundMoney, sumMoney } from '@/utils/money'
import { Fields } from '../../fields'
import { fullName, type Tenant, type User } from '../../people'
import { conflict, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import type { FleetCourier } from '../fleet/fleetCouriers'
import { dishNamed } from '../menu/menu'
import { collect, reverse, unpaidShares } from '../payments/tillPayments'
import {
  type Check,
  CheckStatus,
  checks,
  dueOf,
  endCheck,
  isOpen,
  openCheck,
  sendToKitchen,
  totalOf,
} from '../restaurant/checks'
import { couriers, payCourier, takeEarningBack } from './couriers'
import { placeOf } from './orderPlace'

interface FleetDelivery {
  resellerId: string
  /** Whether the fleet's own settings gave the fee: the restaurant can't change it then. */
  hasFixedFee: boolean
  courier: FleetCourier | null
  dispatchedAt: string | null
  isPaidToCourier: boolean
  isSettled: boolean
}

/** Orders that are delivered to the customer's door. */
export const courierOrders = table({
  orderNo: '',
  status: Status.Pending,
  createdAt: '',
  branchId: null as string | null,
  /** Entered by an employee, whatever source it names. */
  isManual: false,
  externalPlatform: ExternalPlatform.Phone,
  platformLabel: '',
  connectionId: null as string | null,
  /** Ids of the order and the customer at the platform. */
  platformOrderId: null as string | null,
  platformCustomerId: null as string | null,
  /** The user account with which the customer ordered online. */
  customerAccountId: null as string | null,
  publicChannel: null as string | null,
  publicOrderType: null as PublicOrderType | null,
  customerName: '',
  customerPhone: '',
  isCustomerPhoneVerified: false,
  contactPhone: null as string | null,
  customerAddress: '',
  addressDirections: null as string | null,
  deliveryLatitude: null as number | null,
  deliveryLongitude: null as number | null,
  distanceKm: null as number | null,
  /** The destination's zone when the order came. */
  zoneId: null as string | null,
  zoneName: '',
  neighbourhood: '',
  priority: DeliveryPriority.Normal,
  packageCount: 1,
  packageDescription: '',
  customerNote: null as string | null,
  note: '',
  items: [] as CourierOrderItem[],
  paymentMethod: CourierPaymentMethod.Cash,
  paymentStatus: OrderPaymentStatus.Awaited,
  onlinePaymentRoute: null as string | null,
  isTestPayment: false,
  collectedAt: null as string | null,
  subTotal: 0,
  deliveryFee: 0,
  courierFee: 0,
  platformFee: 0,
  platformCommissionAmount: 0,
  discountAmount: 0,
  tipAmount: 0,
  totalAmount: 0,
  costRecordedAt: null as string | null,
  assignedCourierId: null as string | null,
  /** Set when a reseller's fleet takes the order, and kept after the delivery. */
  fleet: null as FleetDelivery | null,
  actualPickupTime: null as string | null,
  actualDeliveryTime: null as string | null,
  cancelReason: null as string | null,
  kitchenDocumentId: null as string | null,
  /** The courier's earning for the delivery, in lira. */
  earned: 0,
  events: [] as CourierTimelineEvent[],
  /** The receipt that a computer of the business is to print by itself. */
  print: null as object | null,
})
export type DemoCourierOrder = RowOf<typeof courierOrders>

export const hasEnded = ({ status }: DemoCourierOrder) => status >= Status.Delivered

type Step = NonNullable<OrderActionAnswer['steps']>[number]

const done = (step: string, message: string, print?: object): Step => ({ step, outcome: 'done', message, print })

/** The order's products, each with the guest's wishes below it. Their prices add up to the order's total. */
function kitchenItems(tenant: Tenant, { items, packageDescription, totalAmount }: DemoCourierOrder): Fields[] {
  const lines: { name: string; quantity: number; total: number; wishes: string[] }[] = []
  for (const { name, quantity, price, type } of items) {
    const product = lines.at(-1)
    const amount = (price ?? 0) * Math.max(1, quantity ?? 1)
    if (type === 'product' || !product) {
      lines.push({ name: name ?? 'Ürün', quantity: quantity || 1, total: amount, wishes: [] })
      continue
    }
    product.wishes.push(`${type === 'removed' ? '−' : '+'} ${name}`)
    if (type !== 'removed') product.total = sumMoney([product.total, amount])
  }
  if (lines.length === 0) lines.push({ name: packageDescription || 'Paket sipariş', quantity: 1, total: 0, wishes: [] })
  let difference = sumMoney([totalAmount, ...lines.map(({ total }) => -total)])
  for (const line of lines) {
    // A discount is taken off the first lines, as far as each allows; a delivery fee is added to the first one.
    const part = difference < 0 ? Math.max(difference, -line.total) : difference
    line.total = sumMoney([line.total, part])
    difference = sumMoney([difference, -part])
  }
  return lines.map(({ name, quantity, total, wishes }) => {
    const dish = dishNamed(tenant, name)
    return new Fields({
      name,
      quantity,
      unitPrice: total / quantity,
      description: wishes.join(', '),
      productId: dish?.productId,
      productGroupId: dish?.productGroupId,
    })
  })
}

const kitchenPrint = (order: DemoCourierOrder, check: Check) => ({
  orderId: order.id,
  documentNo: order.orderNo,
  tableNo: `Paket · ${order.customerName}`,
  totalAmount: totalOf(check),
  items: check.lines.map(
    ({ productName: name, quantity, unitPrice, lineTotal: total, description, productGroupId }) => ({
      name,
      quantity,
      unitPrice,
      total,
      note: description,
      productGroupId,
    }),
  ),
})

const checkDetails = (tenant: Tenant, order: DemoCourierOrder) => ({
  isExternalOrder: true,
  courierCustomerName: order.customerName,
  items: kitchenItems(tenant, order),
})

export function enterKitchen(service: Service, tenant: Tenant, order: DemoCourierOrder, user?: User): Step {
  // `createdByUserId` tells the clients who sent the order: that user needs no notification.
  const details = { ...checkDetails(tenant, order), createdByUserId: user?.id ?? '' }
  const check = sendToKitchen(service, tenant, details)
  order.kitchenDocumentId = check.id
  return done('kitchen', 'Sipariş mutfağa gönderildi.', kitchenPrint(order, check))
}

const checkOf = (tenant: Tenant, { kitchenDocumentId }: DemoCourierOrder) =>
  kitchenDocumentId ? checks(tenant).find(kitchenDocumentId) : undefined

/**
 * The check to pay at delivery. An order that is delivered after its return gets a new check, which doesn't go to the
 * kitchen again.
 */
function checkToPay(tenant: Tenant, order: DemoCourierOrder) {
  const check = checkOf(tenant, order)
  if (check?.orderStatus !== CheckStatus.Cancelled) return check
  const next = openCheck(tenant, { ...checkDetails(tenant, order), orderStatus: CheckStatus.AtCashier })
  order.kitchenDocumentId = next.id
  return next
}

/** Marks the order as paid, and collects the money unless the cash desk did so before. */
function takePayment(tenant: Tenant, order: DemoCourierOrder): Step[] {
  const check = checkToPay(tenant, order)
  const isCash = order.paymentMethod === CourierPaymentMethod.Cash
  if (check && isOpen(check)) {
    const till = new Fields({ paymentMethod: isCash ? PaymentMethod.Cash : PaymentMethod.CreditCard })
    try {
      collect(tenant, check, { till, amount: dueOf(check), lines: unpaidShares(check) })
    } catch (refusal) {
      if (!(refusal instanceof Refusal)) throw refusal
      return [{ step: 'payment', outcome: 'failed', message: `Ödeme kaydedilemedi: ${refusal.message}` }]
    }
  }
  Object.assign(order, { paymentStatus: OrderPaymentStatus.Paid, collectedAt: new Date().toISOString() })
  return [done('payment', 'Ödeme alındı, sipariş kasadan düştü.')]
}

/** Reverses the receipt, including its goods and money. */
function takePaymentBack(tenant: Tenant, order: DemoCourierOrder, check: Check, reversedByName: string): Step {
  try {
    reverse(tenant, check, { reason: `${order.orderNo} teslim edilmedi`, reversedByName })
  } catch (refusal) {
    if (!(refusal instanceof Refusal)) throw refusal
    return { step: 'payment', outcome: 'failed', message: `Ödeme geri alınamadı: ${refusal.message}` }
  }
  Object.assign(order, { paymentStatus: OrderPaymentStatus.Cancelled, collectedAt: null })
  return done('payment', 'Ödeme geri alındı, fiş iptal edildi.')
}

/** Takes an order off its courier, who goes on with the next one. */
export function freeCourier(tenant: Tenant, { id, assignedCourierId }: DemoCourierOrder) {
  const courier = assignedCourierId ? couriers(tenant).find(assignedCourierId) : undefined
  const isNext = (order: DemoCourierOrder) =>
    order.id !== id && order.assignedCourierId === assignedCourierId && !hasEnded(order)
  if (courier?.currentOrderId === id) courier.currentOrderId = courierOrders(tenant).all.find(isNext)?.id ?? null
  return courier
}

function addEvent(order: DemoCourierOrder, details: Partial<CourierTimelineEvent>) {
  order.events.push({
    id: randomUUID(),
    toStatus: order.status,
    toStatusName: COURIER_ORDER_STATUS_LABELS[order.status],
    eventDate: new Date().toISOString(),
    ...details,
  })
}

type PoolWatcher = (service: Service, tenant: Tenant, order: DemoCourierOrder) => void
const poolWatchers: PoolWatcher[] = []
/** Calls `watcher` for every order for which a courier from outside is wanted. */
export const watchPool = (watcher: PoolWatcher) => void poolWatchers.push(watcher)

type OrderWatcher = (tenant: Tenant, order: DemoCourierOrder, before: Status) => void
const watchers: OrderWatcher[] = []
/** Calls `watcher` after each change of an order, with the status before it. For ledgers that follow the orders. */
export const watchOrders = (watcher: OrderWatcher) => watchers.push(watcher)
export const notifyWatchers = (tenant: Tenant, order: DemoCourierOrder, before = order.status) => {
  for (const watcher of watchers) watcher(tenant, order, before)
}

const NEEDS_KITCHEN = [Status.Preparing, Status.ReadyForPickup, Status.PickedUp, Status.OnTheWay, Status.NearDelivery]

/** Changes an order's status, with all consequences. Steps that were skipped are carried out, too. */
export function moveOrder(
  service: Service,
  tenant: Tenant,
  order: DemoCourierOrder,
  status: Status,
  { user, by = user ? fullName(user) : 'Sistem', reason }: { user?: User; by?: string; reason?: string } = {},
): OrderActionAnswer {
  if (order.status === Status.Cancelled || (status === Status.Cancelled && hasEnded(order)))
    throw conflict('Sipariş başka bir işlemle değişti.', 'ORDER_STATE_CHANGED')
  const steps: Step[] = []
  const isDelivered = status === Status.Delivered && order.status !== Status.Delivered
  if (!order.kitchenDocumentId && (isDelivered || NEEDS_KITCHEN.includes(status)))
    steps.push(enterKitchen(service, tenant, order, user))
  const check = checkOf(tenant, order)
  if (status >= Status.OnTheWay && status <= Status.Delivered && check && check.orderStatus < CheckStatus.AtCashier) {
    check.orderStatus = CheckStatus.AtCashier
    check.version++
    if (!isDelivered) steps.push(done('cashier', 'Sipariş kasaya düştü.'))
  }
  const now = new Date().toISOString()
  if (status >= Status.PickedUp && status <= Status.Delivered) order.actualPickupTime ??= now
  if (isDelivered) {
    steps.push(...takePayment(tenant, order))
    order.actualDeliveryTime = now
    const courier = freeCourier(tenant, order)
    if (courier) {
      order.earned = payCourier(tenant, courier, order)
      steps.push(done('courier', 'Kurye hakedişi kaydedildi.'))
    }
  }
  if (status > Status.Delivered) {
    freeCourier(tenant, order)
    if (check && isOpen(check)) endCheck(tenant, check, CheckStatus.Cancelled)
    if (check?.orderStatus === CheckStatus.Paid) steps.push(takePaymentBack(tenant, order, check, by))
  }
  // The courier also loses the earning when a delivered order is sent out again: the next delivery earns it.
  if (status !== Status.Delivered && order.assignedCourierId) {
    takeEarningBack(tenant, order.assignedCourierId, order.earned, order)
    order.earned = 0
  }
  if (status === Status.Cancelled) order.cancelReason = reason || null
  if (status === Status.SearchingCourier && order.status !== status)
    for (const offer of poolWatchers) offer(service, tenant, order)
  const before = order.status
  order.status = status
  addEvent(order, { performedByUserName: by, reason: reason || null })
  notifyWatchers(tenant, order, before)
  announce(service, tenant, order, steps)
  return { steps }
}

/** Notifies other screens and computers, and the kitchen's printer. */
export function announce(service: Service, tenant: Tenant, { id: orderId, status }: DemoCourierOrder, steps: Step[]) {
  const kitchenPrints = steps.flatMap(({ print }) => print ?? [])
  service.push('RestoAlert', { type: 'courier_order_status', orderId, status, kitchenPrints }, tenant)
}

export function assignCourier(
  service: Service,
  tenant: Tenant,
  order: DemoCourierOrder,
  courierId: string,
  user?: User,
) {
  if (hasEnded(order)) throw conflict('Sipariş başka bir işlemle değişti.', 'ORDER_STATE_CHANGED')
  const courier = couriers(tenant).get(courierId)
  freeCourier(tenant, order)
  order.fleet = null
  courier.currentOrderId ??= order.id
  order.assignedCourierId = courier.id
  return moveOrder(service, tenant, order, Math.max(order.status, Status.CourierAssigned), { user })
}

/** Adds an order, by default with the next order number. */
export function addOrder(tenant: Tenant, details: Partial<DemoCourierOrder>): DemoCourierOrder {
  const number = 1001 + courierOrders(tenant).all.length
  const items = details.items ?? []
  const subTotal =
    details.subTotal ?? sumMoney(items.map(({ price, quantity }) => (price ?? 0) * Math.max(1, quantity ?? 1)))
  const { deliveryFee = 0, discountAmount = 0 } = details
  const order = courierOrders(tenant).add({
    orderNo: `PK-${number}`,
    createdAt: new Date().toISOString(),
    ...placeOf(tenant, details),
    totalAmount: roundMoney(subTotal + deliveryFee - discountAmount),
    ...details,
    subTotal,
  })
  addEvent(order, { eventDate: order.createdAt, description: 'Sipariş alındı' })
  return order
}
