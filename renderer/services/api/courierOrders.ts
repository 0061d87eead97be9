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
import { type CallOptions, get, getList, once, path, post, put, quiet, unwrapped } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'
import { trackKitchenSend } from '../offline/kitchenSends'

/** A new delivery order, as the alarm hears of it. */
export interface CourierAlert {
  /** The entry in the feed. */
  id: string
  orderId?: string
  orderNo?: string
  customerName?: string | null
  totalAmount?: number
  platformLabel?: string | null
  /** True: a computer of the business is to print the receipt in `print`. */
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
  /** The branch that it belongs to; all see it without one. */
  branchId?: string | null

  externalPlatform?: ExternalPlatform | null
  externalPlatformName?: string | null
  /** Of the food platform's account that brought it. */
  platformLabel?: string | null
  connectionId?: string | null
  /** Tells the restaurants' marketplace from the business's own menu. */
  publicChannel?: string | null
  publicOrderType?: PublicOrderType | null
  restoTableName?: string | null

  customerName?: string | null
  customerPhone?: string | null
  isCustomerPhoneVerified?: boolean
  /** Of who takes the parcel in. */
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
  /** Through whose account the customer paid online. */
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
  /** Of the goods. */
  totalCost?: number | null
  netProfit?: number | null
  /** When somebody wrote down what the delivery cost. */
  costRecordedAt?: string | null
  suggestedCourierFee?: number | null
  suggestedCommission?: number | null

  assignedCourierId?: string | null
  assignedCourierName?: string | null
  actualPickupTime?: string | null
  actualDeliveryTime?: string | null
  cancelReason?: string | null
  /** Its check in the kitchen and at the cash desk. */
  kitchenDocumentId?: string | null
}

/** A line of an order, or one of its options below it. Platforms send what they like. */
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

/** How many open orders each source has. */
export interface CourierActiveCounts {
  total?: number
  manualCount?: number
  qrMenuCount?: number
  /** These two only where the server tells the public channels apart. */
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

/** What the server did behind an action, such as printing; it answers every action with them. */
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
  /** 1 for the first; none when this order doesn't count. */
  orderNumberForCustomer?: number | null
  previousOrderAt?: string | null
  canViewProfile?: boolean
}

/** The server gives no more at once. */
export const COURIER_ORDER_PAGE_SIZE = 200

const orderPath = (id: string) => path`/courier/orders/${id}`

/** The kitchen's own alarm needn't ring where the order was sent from. The answer doesn't name its check. */
const intoKitchen = (send: () => Promise<OrderActionAnswer>) => trackKitchenSend(send, () => undefined)

export const courierOrdersApi = {
  async getOrders(filter: CourierOrderFilter) {
    const body = await get<AnyList<CourierOrder> & { hasMore?: boolean }>('/courier/orders', filter)
    const { items } = normalizeListResponse<CourierOrder>(body)
    return { items, hasMore: body.hasMore ?? items.length >= COURIER_ORDER_PAGE_SIZE }
  },
  getOrderActiveCounts: () => get<CourierActiveCounts>('/courier/orders/active-counts'),
  /** Leaves out the orders that this computer has dealt with. */
  getOrderAlertFeed: (knownOrderIds: readonly string[], options?: CallOptions) =>
    // The name is repeated for each id, without brackets.
    getList<CourierAlert>(
      '/courier/orders/alert-feed',
      { knownOrderIds },
      { ...options, paramsSerializer: { indexes: null } },
    ),
  getOrderById: (id: string) => unwrapped(get<CourierOrder>(orderPath(id))),
  getActiveOrders: (source?: SourceFilter, options?: CallOptions) =>
    getList<CourierOrder>('/courier/orders/active', source, options),
  async getOrderTimeline(id: string): Promise<CourierTimelineEvent[]> {
    const answer = await unwrapped(
      get<CourierTimelineEvent[] | { events?: CourierTimelineEvent[] }>(`${orderPath(id)}/timeline`),
    )
    return Array.isArray(answer) ? answer : (answer.events ?? [])
  },
  getCustomerSummary: (id: string) => get<OrderCustomerSummary>(`${orderPath(id)}/customer-summary`, undefined, quiet),
  createOrder: (data: NewCourierOrder, idempotencyKey?: string) => post('/courier/orders', data, once(idempotencyKey)),
  updateStatus({ id, kitchenDocumentId }: Pick<CourierOrder, 'id' | 'kitchenDocumentId'>, status: CourierOrderStatus) {
    const send = () => put<OrderActionAnswer>(`${orderPath(id)}/status`, { status })
    return kitchenDocumentId ? send() : intoKitchen(send)
  },
  assignCourier: (id: string, data: { courierId: string; courierType?: 0 }) =>
    put<OrderActionAnswer>(`${orderPath(id)}/assign-courier`, data),
  cancelOrder: (id: string, reason: string, idempotencyKey?: string) =>
    post<OrderActionAnswer>(`${orderPath(id)}/cancel`, { reason }, once(idempotencyKey)),
  updateOrderCost: (id: string, data: OrderCost) => put(`${orderPath(id)}/cost`, data),
  sendOrderToKitchen: (id: string) => intoKitchen(() => post(`${orderPath(id)}/send-to-kitchen`)),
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
  /** There may be more. */
  isFull: boolean
}

/** Apart from the others: only a delivery changes them. */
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
