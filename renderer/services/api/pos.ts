import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { type CallOptions, get, once, path, post, put, quiet, remove } from '../http/calls'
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

/** An order, from the first line to the paid receipt. */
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
  /** What was paid of it so far. */
  paidAmount?: number
  /** Counts its changes. */
  version?: number
  createdByUserId?: string | null
  lines?: PosOrderLine[]
}

/** What was paid of an open order, payment by payment. */
export interface PartialPaymentSummary {
  totalAmount?: number
  paidAmount?: number
  remainingAmount?: number
  payments?: PartialPayment[]
}

export interface PartialPayment {
  paymentMethod?: number
  /** Missing: the sum of its lines. */
  amount?: number | null
  payerName?: string | null
  paidAt?: string | null
  lines?: { stockDocumentLineId: string; quantity: number; amount: number }[]
}

/** How a payment is made, and into which till or account it goes. */
export interface TillRequest {
  paymentMethod: number
  cashRegisterId?: string
  bankAccountId?: string
}

export interface SplitPaymentRequest extends TillRequest {
  splitMode: 'items' | 'amount' | 'percentage'
  items?: { stockDocumentLineId: string; quantity: number }[]
  amount?: number
  percentage?: number
  payerName?: string
}

export interface SplitPaymentAnswer {
  docs?: { orderId: string; paidAmount?: number; isPaid?: boolean }[]
  fullyPaid?: boolean
  queuedOffline?: boolean
}

export interface ParticipantPaymentRequest extends TillRequest {
  restoTableCustomerId: string
  customerId?: string
  lines: { stockDocumentLineId: string; quantity: number }[]
  /** In cash or by card. */
  cashAmount: number
  onAccountAmount: number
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
  completePayment: (id: string, till: TillRequest) =>
    post<{ queuedOffline?: boolean } | undefined>(path`/pos/orders/${id}/pay`, { stockDocumentId: id, ...till }),
  getPartialPayments: (id: string, options?: CallOptions) =>
    get<PartialPaymentSummary>(path`/pos/orders/${id}/partial-payments`, undefined, options),
  payCustomer: (id: string, data: ParticipantPaymentRequest) =>
    post<{ orderPaid?: boolean; queuedOffline?: boolean }>(path`/pos/orders/${id}/pay-customer`, data),
  splitTablePayment: (tableId: string, data: SplitPaymentRequest) =>
    post<SplitPaymentAnswer>(path`/pos/tables/${tableId}/split-pay`, data, quiet),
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
