import { queryOptions } from '@tanstack/react-query'
import { alertFeedRequestOptions } from '../alertQueries'
import {
  CourierOrderStatus,
  type CourierPaymentMethod,
  type DeliveryPriority,
  type ExternalPlatform,
  type IntegrationPlatform,
  type OrderPaymentStatus,
  type PublicOrderType,
} from '../enums/courier'
import { type CallOptions, get, getList, once, path, post, put, quiet, sentAgain, unwrappedRecord } from '../http/calls'
import type { Sender } from '../http/requests'
import { type AnyList, normalizeListResponse } from '../lists'
import { trackKitchenSend } from '../offline/kitchenSends'

/** A new delivery order, as it is reported to the order alarm. */
export interface CourierAlert {
  /** Id of the entry in the alert feed, not of the order. */
  id: string
  orderId?: string
  orderNo?: string
  customerName?: string | null
  totalAmount?: number
  platformLabel?: string | null
  /** True if a computer of the business must print the receipt in `print`. */
  autoPrint?: boolean
  print?: unknown
}

/** An order that a courier brings to the customer. Amounts are in lira. */
export interface CourierOrder {
  id: string
  orderNo?: string
  status: CourierOrderStatus
  statusName?: string | null
  createdAt?: string | null
  /** The branch that the order belongs to. Null if all branches see the order. */
  branchId?: string | null

  externalPlatform?: ExternalPlatform | null
  externalPlatformName?: string | null
  /** Name of the food platform's account through which the order came. */
  platformLabel?: string | null
  connectionId?: string | null
  /** Tells orders of the restaurants' marketplace from those of the business's own menu. */
  publicChannel?: string | null
  publicOrderType?: PublicOrderType | null
  restoTableName?: string | null

  customerName?: string | null
  customerPhone?: string | null
  isCustomerPhoneVerified?: boolean
  /** Phone number of the person who receives the parcel. */
  contactPhone?: string | null
  customerAddress?: string | null
  addressDirections?: string | null
  deliveryLatitude?: number | null
  deliveryLongitude?: number | null
  distanceKm?: number | null

  priority?: DeliveryPriority | null
  priorityName?: string | null
  packageCount?: number | null
  /** In kg. */
  packageWeight?: number | null
  packageDescription?: string | null
  customerNote?: string | null
  note?: string | null
  items?: CourierOrderItem[] | null

  paymentMethod?: CourierPaymentMethod | null
  paymentStatus?: OrderPaymentStatus | null
  /** Owner of the account that received the online payment: "marketplace" or "tenant". */
  onlinePaymentRoute?: string | null
  isMarketplacePayment?: boolean | null
  isTestPayment?: boolean
  collectedAt?: string | null

  subTotal?: number
  deliveryFee?: number
  courierFee?: number | null
  platformFee?: number
  platformCommissionAmount?: number | null
  discountAmount?: number | null
  discountCode?: string | null
  tipAmount?: number
  totalAmount?: number
  /** Cost of the goods. */
  totalCost?: number | null
  netProfit?: number | null
  /** When the delivery's costs were entered. Null until then. */
  costRecordedAt?: string | null
  suggestedCourierFee?: number | null
  suggestedCommission?: number | null

  assignedCourierId?: string | null
  assignedCourierName?: string | null
  actualPickupTime?: string | null
  actualDeliveryTime?: string | null
  cancelReason?: string | null
  /** Id of the order's check in the kitchen and at the cash desk. */
  kitchenDocumentId?: string | null
}

/** A line of an order, or one of the options below it. Platforms may omit any field. */
export interface CourierOrderItem {
  name?: string | null
  quantity?: number | null
  price?: number | null
  cost?: number | null
  level?: number | null
  type?: string | null
}

export interface CourierTimelineEvent {
  id: string
  toStatus: CourierOrderStatus
  toStatusName?: string | null
  description?: string | null
  reason?: string | null
  eventDate: string
  performedByUserName?: string | null
}

/** Number of open orders by source. */
export interface CourierActiveCounts {
  total?: number
  manualCount?: number
  qrMenuCount?: number
  /** Undefined, as is `qrMenu`, if the server doesn't distinguish the public channels. */
  dulmaro?: number
  qrMenu?: number
  unassignedCount?: number
  connections?: {
    connectionId: string
    platform?: IntegrationPlatform | null
    platformName?: string | null
    displayName?: string | null
    isActive?: boolean
    activeCount?: number
  }[]
}

/** An order's source, as the server filters by it. */
export interface SourceFilter {
  manualOnly?: true
  platform?: ExternalPlatform
  publicChannel?: string
  connectionId?: string
}

export interface CourierOrderFilter extends SourceFilter {
  status?: CourierOrderStatus
  courierId?: string
  startDate?: string
  endDate?: string
  search?: string
  limit?: number
}

export interface NewCourierOrder {
  externalPlatform: ExternalPlatform
  customerName: string
  customerPhone: string
  customerAddress: string
  packageDescription: string
  packageCount: number
  subTotal: number
  deliveryFee: number
  courierFee: number
  totalAmount: number
  priority: DeliveryPriority
  paymentMethod: CourierPaymentMethod
  note: string
}

export interface OrderCost {
  courierFee: number
  discountAmount: number
  platformCommissionAmount: number
}

/** The server's answer to an action on an order. `steps` are further tasks that it carried out, such as printing. */
export interface OrderActionAnswer {
  steps?: { step?: string; outcome?: string; message?: string; print?: unknown }[]
  print?: unknown
}

/** Whether the customer has ordered before. */
export interface OrderCustomerSummary {
  identified?: boolean
  possiblySharedNumber?: boolean
  totalOrderCount?: number
  firstOrderAt?: string | null
  /** 1 for the customer's first order. Null if this order isn't counted. */
  orderNumberForCustomer?: number | null
  previousOrderAt?: string | null
  canViewProfile?: boolean
}

/** The most orders that the server returns in one response. */
export const COURIER_ORDER_PAGE_SIZE = 200

const orderPath = (id: string) => path`/courier/orders/${id}`

/**
 * Keeps the kitchen alarm silent on the computer that sent the order. The response doesn't contain the id of the
 * order's check, hence `undefined`.
 */
const intoKitchen = (send: () => Promise<OrderActionAnswer>) => trackKitchenSend(send, () => undefined)

export const courierOrdersApi = {
  async getOrders(filter: CourierOrderFilter) {
    const body = await get<AnyList<CourierOrder> & { hasMore?: boolean }>('/courier/orders', filter)
    const { items } = normalizeListResponse<CourierOrder>(body)
    return { items, hasMore: body.hasMore ?? items.length >= COURIER_ORDER_PAGE_SIZE }
  },
  getOrderActiveCounts: () => get<CourierActiveCounts>('/courier/orders/active-counts'),
  /** Omits the orders that this computer has already handled. */
  getOrderAlertFeed: (knownOrderIds: readonly string[], options?: CallOptions) =>
    // The server expects the parameter name to be repeated for each id, without brackets.
    getList<CourierAlert>(
      '/courier/orders/alert-feed',
      { knownOrderIds },
      { ...options, paramsSerializer: { indexes: null } },
    ),
  getOrderById: (id: string) => unwrappedRecord(get<CourierOrder>(orderPath(id))),
  getActiveOrders: (source?: SourceFilter, options?: CallOptions) =>
    getList<CourierOrder>('/courier/orders/active', source, options),
  async getOrderTimeline(id: string): Promise<CourierTimelineEvent[]> {
    const answer = await unwrappedRecord(
      get<CourierTimelineEvent[] | { events?: CourierTimelineEvent[] }>(`${orderPath(id)}/timeline`),
    )
    return Array.isArray(answer) ? answer : (answer.events ?? [])
  },
  getCustomerSummary: (id: string) => get<OrderCustomerSummary>(`${orderPath(id)}/customer-summary`, undefined, quiet),
  createOrder: (data: NewCourierOrder, idempotencyKey: string) => post('/courier/orders', data, once(idempotencyKey)),
  updateStatus(
    { id, kitchenDocumentId }: Pick<CourierOrder, 'id' | 'kitchenDocumentId'>,
    status: CourierOrderStatus,
    idempotencyKey: string,
    sender: Sender,
  ) {
    const send = () => put<OrderActionAnswer>(`${orderPath(id)}/status`, { status }, sentAgain(idempotencyKey, sender))
    return kitchenDocumentId ? send() : intoKitchen(send)
  },
  assignCourier: (id: string, data: { courierId: string; courierType?: 0 }) =>
    put<OrderActionAnswer>(`${orderPath(id)}/assign-courier`, data),
  cancelOrder: (id: string, reason: string, idempotencyKey: string) =>
    post<OrderActionAnswer>(`${orderPath(id)}/cancel`, { reason }, once(idempotencyKey)),
  updateOrderCost: (id: string, data: OrderCost) => put(`${orderPath(id)}/cost`, data),
  sendOrderToKitchen: (id: string, idempotencyKey: string, sender: Sender) =>
    intoKitchen(() => post(`${orderPath(id)}/send-to-kitchen`, undefined, sentAgain(idempotencyKey, sender))),
}

export const activeCountsQuery = () =>
  queryOptions({
    queryKey: ['courier', 'orders', 'active-counts'],
    queryFn: () => courierOrdersApi.getOrderActiveCounts(),
    meta: { shows: ['couriers'] },
    staleTime: 0,
  })

export const activeOrdersQuery = (source: SourceFilter = {}) =>
  queryOptions({
    queryKey: ['courier', 'orders', 'active', source],
    queryFn: context => courierOrdersApi.getActiveOrders(source, alertFeedRequestOptions(context)),
    meta: { shows: ['couriers'] },
    staleTime: 0,
  })

export const COURIER_ORDER_LIST_KEY = ['courier', 'orders', 'list'] as const

export const courierOrderListQuery = (filter: CourierOrderFilter) =>
  queryOptions({
    queryKey: [...COURIER_ORDER_LIST_KEY, filter],
    queryFn: () => courierOrdersApi.getOrders(filter),
    meta: { shows: ['couriers', 'deliveries'] },
    staleTime: 0,
  })

const DELIVERED_PAGE_SIZE = 30

export interface DeliveredOrders {
  items: CourierOrder[]
  /** True if the page is full: the server may have more orders. */
  isFull: boolean
}

/** Separate from the active orders, because only a delivery changes this list. */
export const deliveredOrdersQuery = (source: SourceFilter, startDate?: string) =>
  queryOptions({
    queryKey: ['courier', 'orders', 'delivered', source, startDate],
    queryFn: async (): Promise<DeliveredOrders> => {
      const filter = { ...source, status: CourierOrderStatus.Delivered, startDate, limit: DELIVERED_PAGE_SIZE }
      const { items } = await courierOrdersApi.getOrders(filter)
      return { items, isFull: items.length >= DELIVERED_PAGE_SIZE }
    },
    meta: { shows: ['deliveries'] },
    staleTime: 0,
  })

export const courierOrderQuery = (id: string) =>
  queryOptions({
    queryKey: ['courier', 'order', id],
    queryFn: () => courierOrdersApi.getOrderById(id),
    meta: { shows: ['couriers', 'deliveries'] },
    staleTime: 0,
  })

export const courierTimelineQuery = (id: string) =>
  queryOptions({
    queryKey: ['courier', 'order-timeline', id],
    queryFn: () => courierOrdersApi.getOrderTimeline(id),
    meta: { shows: ['couriers', 'deliveries'] },
    staleTime: 0,
  })
