import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { type CallOptions, get, once, path, post, put, remove } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'
import { trackKitchenSend } from '../offline/kitchenSends'

export const POS_ORDER_STATUS = { inKitchen: 1, ready: 2, atCashDesk: 3 } as const
export type PosOrderStatus = (typeof POS_ORDER_STATUS)[keyof typeof POS_ORDER_STATUS]

export interface PosOrderLine {
  id: string
  productName?: string | null
  product?: { name?: string } | null
  quantity?: number
  unitPrice?: number
  lineTotal?: number
  description?: string | null
  ingredients?: {
    name?: string
    ingredientName?: string
    isExtra?: boolean
    isRemoved?: boolean
    extraPrice?: number
  }[]
  parentLineId?: string | null
  restoTableCustomerId?: string | null
}

/** An order that isn't paid yet. */
export interface PosOrder {
  id: string
  documentNo?: string
  documentDate?: string
  orderStatus?: number
  tableNo?: string | null
  restoTableId?: string | null
  brandName?: string | null
  courierCustomerName?: string | null
  totalAmount?: number
  createdByUserId?: string | null
  lines?: PosOrderLine[]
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
  getOpenOrders: () =>
    get<AnyList<PosOrder>>(
      '/pos/orders',
      { statuses: Object.values(POS_ORDER_STATUS) },
      { paramsSerializer: { indexes: null } },
    ),
  updateOrderStatus: (id: string, newStatus: number) =>
    put(path`/pos/orders/${id}/status`, { stockDocumentId: id, newStatus }),
  deleteOrderLine: (orderId: string, lineId: string) => remove(path`/pos/orders/${orderId}/lines/${lineId}`),
  assignOrderLine: (orderId: string, lineId: string, restoTableCustomerId: string | null) =>
    put(path`/pos/orders/${orderId}/lines/${lineId}/assign`, { restoTableCustomerId }),
}

export const KITCHEN_ORDERS_KEY = ['kitchen-orders'] as const
export const CASHIER_ORDERS_KEY = ['cashier-orders'] as const
/** The open orders of the tables, and the tables themselves. */
export const TABLE_ORDERS_KEY = ['active-orders-resto'] as const
export const ORDER_TABLES_KEY = ['resto-tables-orders'] as const

/** Every check of the tables that isn't paid yet. */
export const openTableChecksQuery = () =>
  queryOptions({
    queryKey: TABLE_ORDERS_KEY,
    queryFn: async () => normalizeListResponse((await posApi.getOpenOrders()).data).items,
    staleTime: 0,
  })

export function invalidateKitchenAndCashierOrders(client: QueryClient) {
  client.invalidateQueries({ queryKey: KITCHEN_ORDERS_KEY })
  client.invalidateQueries({ queryKey: CASHIER_ORDERS_KEY })
}
