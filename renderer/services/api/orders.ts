import { queryOptions } from '@tanstack/react-query'
import type { OrderStatus, OrderType } from '../enums/documents'
import type { OnlinePaymentStatus } from '../enums/payments'
import { bytes, get, getAnswer, getList, getPage, once, path, post, thenRefreshPage, unwrapped } from '../http/calls'
import type { StockDocumentLine, StockDocumentLineInput } from './stock'

/** A purchase from a supplier or a sale to a customer, from the order to its delivery. Amounts are in lira. */
export interface Order {
  id: string
  orderNo: string
  orderType: OrderType
  orderTypeName?: string | null
  status: OrderStatus
  statusName: string
  orderDate: string
  expectedDeliveryDate?: string | null
  shippedDate?: string | null
  deliveredDate?: string | null
  supplierId?: string | null
  supplierName?: string | null
  customerId?: string | null
  customerName?: string | null
  warehouseId?: string | null
  warehouseName?: string | null
  description?: string | null
  rejectionReason?: string | null
  /** The document that moved the goods. Invoices and returns are created from it. */
  stockDocumentId?: string | null
  invoiceId?: string | null
  subTotal?: number
  totalDiscount?: number
  totalVat?: number
  totalAmount: number
  eurTotalAmount?: number | null
  usdTotalAmount?: number | null
  /** True if the order came from a linked business or from a shopper. */
  isOnlineOrder?: boolean
  /** 0: waiting for the card payment, 1: paid, 2: the time for the payment ran out. */
  onlinePaymentStatus?: OnlinePaymentStatus | null
  isTestPayment?: boolean
  /** Shipping fee of an order in the shop, included in `totalAmount`. 0 if shipping was free. */
  shippingAmount?: number | null
  lines?: OrderLine[]
}

export interface OrderLine extends StockDocumentLine {
  productSku?: string | null
  description?: string | null
}

export interface OrderTimelineEvent {
  id: string
  eventType: string
  description: string
  toStatus?: OrderStatus | null
  toStatusName?: string | null
  eventDate: string
  referenceNo?: string | null
  performedByUserName?: string | null
  reason?: string | null
}

export interface NewOrder {
  orderType: OrderType
  orderDate: string
  expectedDeliveryDate?: string
  supplierId?: string
  customerId?: string
  warehouseId?: string
  description?: string
  lines: (StockDocumentLineInput & { description?: string })[]
}

/** A product that a linked supplier sells. */
export interface SupplierProduct {
  productId: string
  name: string
  sku?: string | null
  barcode?: string | null
  categoryName?: string | null
  /** In lira, without VAT. */
  salePrice?: number | null
  vatRate?: number | null
}

export interface OnlineOrderRequest {
  supplierLinkId: string
  warehouseId?: string
  expectedDeliveryDate?: string
  description?: string
  lines: {
    productId: string
    productName: string
    productSku?: string
    quantity: number
    unitPrice: number
    discountRate: number
    vatRate: number
  }[]
}

interface OrderFilter {
  orderType?: OrderType
  status?: string
  page: number
  pageSize: number
  isOnlineOrder?: true
}

export type OrderAction = 'approve' | 'ship' | 'deliver' | 'cancel'

const orderPath = (id: string) => path`/orders/${id}`

export const ordersApi = {
  getAll: (filter: OrderFilter, signal?: AbortSignal) => getPage<Order>('/orders', filter, { signal }),
  getById: (id: string) => unwrapped(get<Order>(orderPath(id))),
  getTimeline: (id: string) => unwrapped(get<{ events?: OrderTimelineEvent[] }>(`${orderPath(id)}/timeline`)),
  create: (data: NewOrder, idempotencyKey: string) => post('/orders', data, once(idempotencyKey)),
  /** Moves the order on to its next status, or cancels it. */
  act: (id: string, action: OrderAction, idempotencyKey: string) =>
    post(`${orderPath(id)}/${action}`, action === 'cancel' ? {} : undefined, once(idempotencyKey)),
  getSupplierProducts: (linkId: string, searchTerm?: string) =>
    getList<SupplierProduct>(path`/orders/supplier-products/${linkId}`, { searchTerm }),
  createOnlineOrder: (data: OnlineOrderRequest, idempotencyKey: string) =>
    post('/orders/online', data, once(idempotencyKey)),
  exportPdf: (id: string, includeImages: boolean) =>
    thenRefreshPage(getAnswer<Blob>(`${orderPath(id)}/pdf`, { includeImages }, bytes)),
}

export const orderQuery = (id: string) =>
  queryOptions({
    queryKey: ['order', id],
    queryFn: () => ordersApi.getById(id),
    meta: { shows: ['documents'] },
    staleTime: 0,
  })

export const orderTimelineQuery = (id: string) =>
  queryOptions({
    queryKey: ['order-timeline', id],
    queryFn: async () => (await ordersApi.getTimeline(id)).events ?? [],
    meta: { shows: ['documents'] },
    staleTime: 0,
  })
