/*
 * Records what guests order from their table and, if the settings say so, opens a check for it in
 * the kitchen at once. `orderFromTable` stores the order first, then applies the mode and finally
 * pushes an alert, and the route lists the stored orders with their totals.
 */
import { CheckStatus, openCheck } from '../checks'
import { feature, get } from '../feature'
import { Fields } from '../fields'
import type { Tenant } from '../people'
import type { Service } from '../service'
import { type RowOf, table } from '../tables'
import { restoOrderSettings } from './restoOrderSettings'

/** What guests ordered through the code on their table. */
export const qrOrders = table({
  restoTableId: '',
  tableName: '',
  zoneName: '',
  status: 'pending' as 'pending' | 'approved' | 'rejected',
  statusCode: 1,
  isStale: false,
  createdAt: '',
  displayName: '',
  lines: [] as { name: string; quantity: number; unitPrice: number; note?: string; productGroupId?: string }[],
  customerNote: '',
  /** The order that it became in the kitchen. */
  orderId: null as string | null,
})
type QrOrder = RowOf<typeof qrOrders>

/**
 * Adds up quantity times unit price, so 2 × 50 and 1 × 30 give 130. An order without lines gives
 * 0.
 */
export const subTotal = ({ lines }: QrOrder) => lines.reduce((sum, line) => sum + line.quantity * line.unitPrice, 0)

/** Waits for approval or goes straight to the kitchen, as the business wants it. */
export function orderFromTable(service: Service, tenant: Tenant, details: Partial<QrOrder>) {
  const order = qrOrders(tenant).add({ createdAt: new Date().toISOString(), ...details })
  const mode = restoOrderSettings(tenant).single.tableQrOrderProcessing
  // In any other mode the order keeps its default status, pending, and no check is opened.
  if (mode === 'auto_kitchen') {
    // Trimming removes the leading space that an empty zone name would leave.
    const tableNo = `${order.zoneName} ${order.tableName}`.trim()
    const items = order.lines.map(({ note, ...line }) => new Fields({ ...line, description: note }))
    const sent = openCheck(tenant, { orderStatus: CheckStatus.InKitchen, tableNo, items })
    Object.assign(order, { status: 'approved', orderId: sent.id })
  }
  // Built after the kitchen step, so that `orderId` carries the new check's id. It stays null for
  // an order that still waits for approval.
  const event = {
    type: 'table_qr_order',
    mode,
    qrOrderId: order.id,
    orderId: order.orderId,
    tableId: order.restoTableId,
  }
  service.push('RestoAlert', event, tenant)
  return order
}

feature({
  module: 'resto_orders',
  routes: get('/resto-qr-orders', ({ tenant, query }) => {
    const tableId = query.get('tableId')
    // The filter knows two groups: `pending` gives the waiting orders, while any other status, or
    // none, gives approved and rejected ones together. Without a table id, orders from all tables
    // match.
    const isWanted = ({ status, restoTableId }: QrOrder) =>
      (status === 'pending') === (query.get('status') === 'pending') && (!tableId || restoTableId === tableId)
    return qrOrders(tenant)
      .all.filter(isWanted)
      .map(order => ({ ...order, itemCount: order.lines.length, subTotal: subTotal(order) }))
  }),
})
