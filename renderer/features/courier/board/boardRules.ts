import type { CourierOrder } from '@/services/api/courierOrders'
import { OrderPaymentStatus, CourierOrderStatus as Status } from '@/services/enums/courier'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { paymentMethodName } from '../orderLabels'

/**
 * From left to right, in the order of an order's progress. A column shows the orders up to its status `until`; an order
 * that is moved into it gets the status `enters`.
 */
export const BOARD_COLUMNS = [
  { key: 'new', title: 'Yeni', until: Status.Pending, enters: Status.Pending, tone: 'amber' },
  { key: 'preparing', title: 'Hazırlanıyor', until: Status.CourierAccepted, enters: Status.Preparing, tone: 'sky' },
  { key: 'onTheWay', title: 'Yolda', until: Status.NearDelivery, enters: Status.OnTheWay, tone: 'purple' },
  { key: 'completed', title: 'Tamamlandı', until: Status.Delivered, enters: Status.Delivered, tone: 'green' },
] as const

export type BoardColumn = (typeof BOARD_COLUMNS)[number]
export const COMPLETED = BOARD_COLUMNS[3]

/** Cancelled, failed and returned orders have no column. */
export const columnOf = (status: Status): BoardColumn | undefined => BOARD_COLUMNS.find(({ until }) => status <= until)

/** True for an order under way that was never sent to the kitchen, as when a courier accepted it first. */
export const isKitchenUnaware = ({ status, kitchenDocumentId }: CourierOrder) =>
  status > Status.Pending && status < Status.Delivered && !kitchenDocumentId

export const nextColumn = (column: BoardColumn): BoardColumn | undefined =>
  BOARD_COLUMNS[BOARD_COLUMNS.indexOf(column) + 1]

export const isForward = (from: BoardColumn | undefined, to: BoardColumn) =>
  from !== undefined && BOARD_COLUMNS.indexOf(to) > BOARD_COLUMNS.indexOf(from)

/** Target columns of the cards whose move isn't settled yet, by order id. */
export type PendingMoves = ReadonlyMap<string, { column: BoardColumn }>

export const shownColumn = ({ id, status }: CourierOrder, moves: PendingMoves) =>
  moves.get(id)?.column ?? columnOf(status)

/** The open orders and those delivered today. An order that was just delivered may stand in both lists. */
export function boardOrders(active: readonly CourierOrder[], delivered: readonly CourierOrder[]): CourierOrder[] {
  const latest = new Map<string, CourierOrder>()
  for (const order of [...active, ...delivered]) {
    const known = latest.get(order.id)
    if (!known || order.status > known.status) latest.set(order.id, order)
  }
  return [...latest.values()]
}

export const DELIVERED_NOTICE = [
  'Bu işlem GERİ ALINAMAZ:',
  '• Sipariş ÖDEME ALINMIŞ sayılacak (kasa/banka geliri yazılır) ve kasadan düşecek.',
  '• Kurye hakedişi, cari hareket ve bakiye kaydı oluşur, kuryenin teslimat sayacı artar.',
].join('\n')

export const amountAndMethod = ({ totalAmount, paymentMethod }: CourierOrder) =>
  joined(' · ', formatMoney(totalAmount), paymentMethodName(paymentMethod))

/** The server books a delivery's payment with the order's own method, and that can't be corrected afterwards. */
export const bookedPayment = (order: CourierOrder) =>
  joined(
    '\n',
    amountAndMethod(order),
    order.paymentStatus !== OrderPaymentStatus.Paid && 'Müşteri başka türlü ödüyorsa önce “Kasa”da tahsil edin.',
  )

export const deliveredQuestion = (order: CourierOrder) =>
  ['Sipariş "Teslim Edildi" olarak işaretlenecek.', bookedPayment(order), DELIVERED_NOTICE, 'Devam edilsin mi?'].join(
    '\n\n',
  )
