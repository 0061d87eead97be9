import type { QueryClient } from '@tanstack/react-query'
import { type CallOptions, get, once, post } from '../http/calls'
import type { AnyList } from '../lists'
import { trackKitchenSend } from '../offline/kitchenSends'

export const POS_ORDER_STATUS = { inKitchen: 1, ready: 2, atCashDesk: 3 } as const
export type PosOrderStatus = (typeof POS_ORDER_STATUS)[keyof typeof POS_ORDER_STATUS]

/** An order that isn't paid yet. */
export interface PosOrder {
  id: string
  documentNo?: string
  tableNo?: string | null
  createdByUserId?: string | null
}

/** What opened a check. Without a network there is none yet. */
export interface SentOrder {
  stockDocumentId?: string
  id?: string
  documentNo?: string
  queuedOffline?: boolean
}

export interface CompletedSale {
  documentNo: string
  totalAmount: number
}

export const posApi = {
  completeSale: (data: object, idempotencyKey?: string) =>
    post<CompletedSale>('/pos/complete-sale', data, once(idempotencyKey)),
  sendToKitchen: (data: object, idempotencyKey?: string) =>
    trackKitchenSend(
      () => post<SentOrder>('/pos/send-to-kitchen', data, once(idempotencyKey)),
      answer => answer.data.stockDocumentId ?? answer.data.id,
    ),
  sendToCashier: (data: object, idempotencyKey?: string) =>
    post<SentOrder>('/pos/send-to-cashier', data, once(idempotencyKey)),
  getOrdersByStatus: (status: PosOrderStatus, options?: CallOptions) =>
    get<AnyList<PosOrder>>('/pos/orders', { status }, options),
}

export const KITCHEN_ORDERS_KEY = ['kitchen-orders'] as const
export const CASHIER_ORDERS_KEY = ['cashier-orders'] as const
/** The open orders of the tables, and the tables themselves. */
export const TABLE_ORDERS_KEY = ['active-orders-resto'] as const
export const ORDER_TABLES_KEY = ['resto-tables-orders'] as const

export function invalidateKitchenAndCashierOrders(client: QueryClient) {
  client.invalidateQueries({ queryKey: KITCHEN_ORDERS_KEY })
  client.invalidateQueries({ queryKey: CASHIER_ORDERS_KEY })
}
