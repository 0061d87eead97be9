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

/** A purchase that isn't online needs nobody to send it first. */
export const canReceiveOrder = (order: OrderState) =>
  !isSale(order) && (order.status === Shipped || (!order.isOnlineOrder && order.status === Approved))

/** The customer has it: the seller says so. */
export const canMarkDelivered = (order: OrderState) => isSale(order) && order.status === Shipped

/** Without a question: no payout of a shopper's card payment waits for it. */
export const canMarkDeliveredAtOnce = (order: OrderState) => canMarkDelivered(order) && !order.isOnlineOrder

export const canCancelOrder = (order: OrderState) =>
  isOpen(order) || order.status === Approved || (order.status === Shipped && (isSale(order) || !order.isOnlineOrder))

export const canInvoiceOrder = (order: OrderState) =>
  isSale(order) && (order.status === Shipped || order.status === Delivered) && !order.invoiceId

/** An invoiced one too: otherwise nobody could take its goods back. */
export const canReturnOrder = ({ status }: OrderState) => status === Delivered || status === Invoiced

export const orderErrorText = createErrorText({
  PAYMENT_PENDING:
    'Bu siparişin online (kart) ödemesi henüz alınmadı. Ödeme tamamlanmadan sipariş onaylanamaz, kargoya verilemez veya teslim edilemez. İptal edebilirsiniz; süresi içinde ödenmeyen sipariş otomatik iptal edilir.',
  ONLINE_PAID_TOTAL_LOCKED: 'Bu sipariş online ödendi; tutarı artırılamaz. Ek ürün için ayrı bir sipariş oluşturun.',
  ORDER_STATE_CHANGED: 'Sipariş başka bir işlemle değişti (ör. müşteri iptal etti) — liste yenilendi.',
})

/** Goods that a buyer takes in and goods that reached a customer are one step to the server. */
export type OrderStepAction = OrderAction | 'deliverSale'

export const ACTION_DONE = {
  approve: 'Sipariş onaylandı',
  ship: 'Sipariş gönderildi',
  deliver: 'Sipariş teslim alındı',
  deliverSale: 'Sipariş teslim edildi olarak işaretlendi',
  cancel: 'Sipariş iptal edildi',
} satisfies Record<OrderStepAction, string>

/** Whom an order was sold to, as far as its cancellation asks. */
export type CustomerKind = 'none' | 'loading' | 'individual' | 'corporate'

type CancellationWay = 'alone' | 'withInvoice' | 'byHand' | 'unknown'

/** A company's invoice can't be taken back here; a private one goes together with the order. */
export function cancellationWay({ invoiceId }: Pick<Order, 'invoiceId'>, customer: CustomerKind): CancellationWay {
  if (!invoiceId) return 'alone'
  if (customer === 'loading') return 'unknown'
  return customer === 'corporate' ? 'byHand' : 'withInvoice'
}
