import type { QueryClient } from '@tanstack/react-query'
import { type CallOptions, get } from '../http/calls'
import type { AnyList } from '../lists'

export const POS_ORDER_STATUS = { inKitchen: 1, ready: 2, atCashDesk: 3 } as const
export type PosOrderStatus = (typeof POS_ORDER_STATUS)[keyof typeof POS_ORDER_STATUS]

/** An order that isn't paid yet. */
export interface PosOrder {
  id: string
  documentNo?: string
  tableNo?: string | null
  createdByUserId?: string | null
}

export const posApi = {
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
