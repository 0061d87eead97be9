import type { Order, OrderAction } from '@/services/api/orders'
import { ORDER_STATUS_LABELS, OrderType, OrderStatus as Status } from '@/services/enums/documents'
import { statusPill } from '@/ui/ToneBadge'
import { createErrorText } from '@/utils/apiErrors'

const { Draft, Pending, Approved, Rejected, Shipped, Delivered, Invoiced, Cancelled, Returned } = Status

export const OrderStatusBadge = statusPill({
  [Draft]: ['gray', ORDER_STATUS_LABELS[Draft]],
  [Pending]: ['amber', ORDER_STATUS_LABELS[Pending]],
  [Approved]: ['blue', ORDER_STATUS_LABELS[Approved]],
  [Rejected]: ['red', ORDER_STATUS_LABELS[Rejected]],
  [Shipped]: ['purple', ORDER_STATUS_LABELS[Shipped]],
  [Delivered]: ['green', ORDER_STATUS_LABELS[Delivered]],
  [Invoiced]: ['teal', ORDER_STATUS_LABELS[Invoiced]],
  [Cancelled]: ['red', ORDER_STATUS_LABELS[Cancelled]],
  [Returned]: ['orange', ORDER_STATUS_LABELS[Returned]],
})

type OrderState = Pick<Order, 'orderType' | 'status' | 'isOnlineOrder' | 'invoiceId'>

const isSale = ({ orderType }: OrderState) => orderType === OrderType.Sale
const isOpen = ({ status }: OrderState) => status === Draft || status === Pending

/** Still to be approved, here or in the business's own approval system. */
export const isOpenOrder = isOpen

/** Between linked businesses the supplier approves and sends, and the buyer takes the goods in. */
export const canApproveOrder = (order: OrderState) => isOpen(order) && (isSale(order) || !order.isOnlineOrder)

export const canShipOrder = (order: OrderState) => isSale(order) && order.status === Approved

/** A purchase that isn't online can be received although no supplier has marked it as sent. */
export const canReceiveOrder = (order: OrderState) =>
  !isSale(order) && (order.status === Shipped || (!order.isOnlineOrder && order.status === Approved))

/** The seller marks an order as delivered once the customer has the goods. */
export const canMarkDelivered = (order: OrderState) => isSale(order) && order.status === Shipped

/** Needs no confirmation, unlike online orders: their delivery starts the waiting time of a card payment's payout. */
export const canMarkDeliveredAtOnce = (order: OrderState) => canMarkDelivered(order) && !order.isOnlineOrder

export const canCancelOrder = (order: OrderState) =>
  isOpen(order) || order.status === Approved || (order.status === Shipped && (isSale(order) || !order.isOnlineOrder))

export const canInvoiceOrder = (order: OrderState) =>
  isSale(order) && (order.status === Shipped || order.status === Delivered) && !order.invoiceId

/** Invoiced orders too: otherwise their goods could never be returned. */
export const canReturnOrder = ({ status }: OrderState) => status === Delivered || status === Invoiced

export const orderErrorText = createErrorText({
  PAYMENT_PENDING:
    'Bu siparişin online (kart) ödemesi henüz alınmadı. Ödeme tamamlanmadan sipariş onaylanamaz, kargoya verilemez veya teslim edilemez. İptal edebilirsiniz; süresi içinde ödenmeyen sipariş otomatik iptal edilir.',
  ONLINE_PAID_TOTAL_LOCKED: 'Bu sipariş online ödendi; tutarı artırılamaz. Ek ürün için ayrı bir sipariş oluşturun.',
  ORDER_STATE_CHANGED: 'Sipariş başka bir işlemle değişti (ör. müşteri iptal etti) — liste yenilendi.',
})

/** For the server, receiving a purchase and delivering a sale are the same step. Their messages differ. */
export type OrderStepAction = OrderAction | 'deliverSale'

export const ACTION_DONE = {
  approve: 'Sipariş onaylandı',
  ship: 'Sipariş gönderildi',
  deliver: 'Sipariş teslim alındı',
  deliverSale: 'Sipariş teslim edildi olarak işaretlendi',
  cancel: 'Sipariş iptal edildi',
} satisfies Record<OrderStepAction, string>

/** The kind of customer, as far as the cancellation of an order depends on it. */
export type CustomerKind = 'none' | 'loading' | 'individual' | 'corporate'

type CancellationWay = 'alone' | 'withInvoice' | 'byHand' | 'unknown'

/** A company's invoice can't be cancelled here. A private customer's invoice is cancelled together with the order. */
export function cancellationWay({ invoiceId }: Pick<Order, 'invoiceId'>, customer: CustomerKind): CancellationWay {
  if (!invoiceId) return 'alone'
  if (customer === 'loading') return 'unknown'
  return customer === 'corporate' ? 'byHand' : 'withInvoice'
}
