/*
 * Takes a new order through the steps its tenant has switched on: approval, movement of goods and
 * invoicing.
 */
import { OrderType } from '@/services/enums/documents'
import { feature } from '../../feature'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'
import { settings } from '../../resources'
import { table } from '../../tables'
import { stockDocuments } from '../stock/stockBooking'
import { invoiceDocument } from './invoices'
import { act, type Order } from './orders'

export const orderAutomation = table({ autoApproveOrder: false, autoShipOrder: false, autoInvoiceOrder: false })

/** Carries out the automated steps of a new order, up to the first one that is refused. */
export function advance(service: object, tenant: Tenant, order: Order) {
  const { autoApproveOrder, autoShipOrder, autoInvoiceOrder } = orderAutomation(tenant).single
  // The step that books the stock: goods of a sale leave when shipped, those of a purchase arrive
  // when delivered.
  const moveGoods = order.orderType === OrderType.Sale ? 'ship' : 'deliver'
  try {
    if (autoApproveOrder) act(service, tenant, order.id, 'approve')
    if (autoShipOrder) act(service, tenant, order.id, moveGoods)
    // Comes last because the goods step fills in the order's stockDocumentId.
    if (autoInvoiceOrder) invoiceDocument(tenant, stockDocuments(tenant).get(order.stockDocumentId ?? ''))
  } catch (refusal) {
    // A refusal leaves the order at the step it reached; other errors go on to the caller.
    if (!(refusal instanceof Refusal)) throw refusal
  }
}

feature({ for: ['SalonOwner'], routes: settings('/settings/order-automation', orderAutomation) })
