/*
 * Turns what the service reports, be it an entry of a polled list or an event of the hub, into the
 * one shape that the alert queue takes. Ids are brought to trimmed text on both ways, so that the
 * desk can recognise an order which arrives by both. `alertOf` lays the event's own wording over
 * the default texts and gives null where there is nothing to announce. `changedSubjects` answers a
 * separate question about the same event, namely which data on the screens is out of date. Nothing
 * here keeps state.
 */
import { type RestoAlert, trimmedText } from '@/realtime/payloads'
import type { CourierAlert } from '@/services/api/courierOrders'
import type { Order } from '@/services/api/orders'
import type { PosOrder } from '@/services/api/pos'
import type { PendingQrOrder } from '@/services/api/restoQrOrders'
import type { WaiterCall } from '@/services/api/waiterCalls'
import type { Subject } from '@/services/subjects'
import { formatNumber } from '@/utils/numbers'
import { sourceNameOrQr } from '@/utils/orderSources'
import { restoOrdersTableUrl } from '@/utils/tableLinks'
import { joined } from '@/utils/text'
import type { OrderDetails } from '../queue/details'
import type { Announcement } from '../queue/orderQueue'

/** Query key of the alarm's own list of orders in the kitchen. */
export const KITCHEN_ALERTS_KEY = ['resto-alert-kitchen-orders'] as const

const TABLES_ROUTE = '/resto-orders'
const COURIER_ROUTE = '/courier/orders'
export const KITCHEN_ROUTE = '/kitchen'
/** The service's own marketplace. */
const OWN_MARKETPLACE = 'Tarvesa'

/**
 * A missing or empty id leads to the page of all tables. The id is encoded for the address: `m 1`
 * becomes `/resto-orders?masa=m%201`.
 */
const tableRoute = (tableId: string | null | undefined) => (tableId ? restoOrdersTableUrl(tableId) : TABLES_ROUTE)

/** An order without a table opens at the cash desk, because "Masa Sipariş" doesn't show it. */
const kitchenOrderRoute = (table: string) => (table ? TABLES_ROUTE : '/cashier')

// Announcements for new entries of the polled lists. Like events, these may hold numbers instead of texts.

export const waiterCallAlert = ({ id, zoneName, tableName }: WaiterCall): Announcement => ({
  kind: 'call',
  id: trimmedText(id),
  title: '🛎 Garson Çağrısı',
  body: joined(' ', zoneName, tableName, 'garson çağırdı'),
  route: TABLES_ROUTE,
})

/**
 * `isPackage` lets the desk hold back an order whose package was already announced on arrival.
 * `createdByUserId` lets it recognise an order that this employee is just sending.
 */
export function kitchenOrderAlert({
  id,
  documentNo,
  tableNo,
  courierCustomerName,
  createdByUserId,
}: PosOrder): Announcement {
  // The texts are trimmed once and used for the body, the route and the details, so a table name
  // made of blanks counts as no table in all three.
  const details = { orderNo: trimmedText(documentNo), table: trimmedText(tableNo) }
  return {
    kind: 'order',
    id: trimmedText(id),
    title: '🍽 Yeni Sipariş',
    body: joined(' - ', details.table, `Sipariş ${details.orderNo}`.trim()),
    route: kitchenOrderRoute(details.table),
    details,
    createdByUserId: trimmedText(createdByUserId),
    isPackage: Boolean(courierCustomerName),
  }
}

/**
 * The order's id goes before the id of the feed entry, because the hub's events and `takePackages`
 * know the package by the order's id. With the other one it would ring twice and not close.
 */
export function courierOrderAlert(order: CourierAlert): Announcement {
  const [source, customer] = [order.platformLabel, order.customerName].map(trimmedText)
  return {
    kind: 'courier',
    id: trimmedText(order.orderId) || trimmedText(order.id),
    title: '🚚 Yeni Kurye Siparişi',
    body: joined(' • ', sourceNameOrQr(source), customer || 'Müşteri', `${formatNumber(order.totalAmount, 2)}₺`),
    route: COURIER_ROUTE,
    details: { source, orderNo: trimmedText(order.orderNo), customer, amount: order.totalAmount },
  }
}

/**
 * The kind is `qr` as long as the order waits for approval. Once it is in the kitchen it appears
 * as an `order` with another id.
 */
export const pendingQrAlert = (order: PendingQrOrder): Announcement => {
  const table = joined(' ', order.zoneName, order.tableName)
  return {
    kind: 'qr',
    id: trimmedText(order.id),
    title: '🧾 QR Siparişi — Onay Bekliyor',
    body: joined(' · ', table, `${order.itemCount} ürün`),
    route: tableRoute(order.restoTableId),
    details: { source: 'Masadan QR', table, itemCount: order.itemCount },
  }
}

/**
 * Shared by the polled list and the hub's event, so both describe an order alike. Without a
 * customer's name the body reads, for example, `Müşteri • 12`.
 */
const onlineAlert = (id: string, title: string, details: OrderDetails): Announcement => ({
  kind: 'online',
  id,
  title,
  body: joined(' • ', details.customer || 'Müşteri', details.orderNo),
  route: '/online-orders',
  details,
})

export const onlineOrderAlert = ({ id, orderNo, customerName, totalAmount }: Order) =>
  onlineAlert(trimmedText(id), '🛒 Yeni Online Sipariş', {
    orderNo: trimmedText(orderNo),
    customer: trimmedText(customerName),
    amount: totalAmount,
  })

/** The announcement for an event of the hub. Null for an event that only changes the data on screens. */
export function alertOf({ type, text, payload }: RestoAlert): Announcement | null {
  // Some events carry the order's id as `orderId`, others as plain `id`. An empty text counts as
  // missing and falls through to the second.
  const orderId = text('orderId') || text('id')
  const orderNo = text('orderNo')
  // An empty title or body in the event leaves the default in place, so an alert is not shown
  // without words.
  const worded = (alert: Announcement): Announcement => ({
    ...alert,
    title: text('title') || alert.title,
    body: text('body') || alert.body,
  })
  switch (type) {
    case 'waiter_call':
      return worded(
        waiterCallAlert({
          id: text('callId') || text('id'),
          zoneName: text('zoneName'),
          tableName: text('tableName'),
        }),
      )
    // Unlike an entry of the kitchen list, this alert has no `isPackage`, so the desk treats it as
    // an ordinary order.
    case 'resto_order':
      return worded({
        kind: 'order',
        id: orderId,
        title: '🍽 Yeni Sipariş',
        body: 'Yeni sipariş alındı',
        route: kitchenOrderRoute(text('tableName')),
        details: { orderNo, table: text('tableName') },
        createdByUserId: text('createdByUserId'),
      })
    case 'courier_order':
      return worded({
        kind: 'courier',
        id: orderId,
        title: '🚚 Yeni Kurye Siparişi',
        body: 'Yeni kurye siparişi alındı',
        route: COURIER_ROUTE,
        details: { source: text('platformLabel'), orderNo },
      })
    case 'table_qr_order': {
      // An order that went straight to the kitchen is also in the list of kitchen orders. It takes
      // that list's kind and id, or it would be announced a second time from there. Any other mode
      // leaves it among the orders that wait for approval.
      const isInKitchen = text('mode') === 'auto_kitchen'
      return worded({
        kind: isInKitchen ? 'order' : 'qr',
        id: isInKitchen ? text('orderId') : text('qrOrderId') || text('id'),
        title: '🧾 QR Siparişi',
        body: 'Masadan yeni QR siparişi',
        route: tableRoute(typeof payload.tableId === 'string' ? payload.tableId : null),
        details: { source: 'Masadan QR' },
      })
    }
    case 'online_order': {
      // An event without a platform label is taken for an order from the service's own
      // marketplace, and the title names it.
      const source = text('platformLabel') || OWN_MARKETPLACE
      const [customer, amount, itemCount] = [text('customerName'), text('totalAmount'), text('lineCount')]
      return worded(
        onlineAlert(orderId, `🛒 Yeni ${source} Siparişi`, { source, orderNo, customer, amount, itemCount }),
      )
    }
    default:
      return null
  }
}

/** The kitchen tickets that come with a courier order. */
export const kitchenPrintsOf = ({ payload: { kitchenPrints } }: RestoAlert): unknown[] =>
  Array.isArray(kitchenPrints) ? kitchenPrints : []

/** True when a guest's order was printed or is about to be. Otherwise its event reports a decision on the order. */
export const concernsKitchenPrint = ({ payload }: RestoAlert) =>
  Boolean(payload.kitchenPrintState || payload.kitchenPrintResolved)

/** Subjects whose data an event changes. */
export function changedSubjects(event: RestoAlert): readonly Subject[] {
  switch (event.type) {
    case 'waiter_call':
      return ['guests']
    case 'resto_order':
    case 'table_qr_order':
      return ['guests', 'floor']
    case 'courier_order':
      return ['deliveries', 'couriers']
    case 'courier_order_status':
      return ['guests', 'floor', 'deliveries', 'couriers']
    case 'table_qr_order_status':
      // News of a ticket changes only what is shown about the guest's order. A decision on the
      // order can also change the tables, so the floor is refreshed too.
      return concernsKitchenPrint(event) ? ['guests'] : ['guests', 'floor']
    case 'online_order':
      return ['store', 'documents']
    default:
      return []
  }
}
