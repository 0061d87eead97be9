import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query'
import type { CourierOrderStatus, IntegrationPlatform } from '../enums/courier'
import { type CallOptions, chosenOnly, get, quiet } from '../http/calls'
import type { OpenPeriod } from './courierPayments'

/** The days that the server really counted: it cuts long periods. */
export interface AppliedWindow {
  appliedStartDate?: string | null
  appliedEndDate?: string | null
}

/** Numbers of delivered orders, by the source of their commission. */
export interface CommissionSources {
  /** Orders on which the commission is recorded. */
  commissionFromOrderCount?: number
  /** Orders whose commission is estimated from the connection's rate. */
  commissionFromRateCount?: number
  commissionMissingCount?: number
}

/** The amount that a platform owes for the orders that it brought. Amounts are in lira. */
export interface PlatformReceivable extends CommissionSources {
  platform: IntegrationPlatform
  connectionId?: string | null
  connectionName?: string | null
  platformName?: string | null
  deliveredOrderCount?: number
  gross?: number
  commission?: number
  netReceivable?: number
  cancelledOrderCount?: number
  cancelledAmount?: number
  pendingOrderCount?: number
  pendingAmount?: number
  /** Percent. */
  fallbackCommissionRate?: number | null
}

export type ReceivableTotals = Pick<
  PlatformReceivable,
  'deliveredOrderCount' | 'gross' | 'commission' | 'netReceivable' | 'cancelledOrderCount' | 'pendingOrderCount'
>

export interface PlatformLedger extends AppliedWindow {
  receivables?: PlatformReceivable[]
  receivableTotals?: ReceivableTotals | null
  /** Whether the platforms' real payouts reach the server. */
  statementsAvailable?: boolean
}

export interface PlatformLedgerFilter extends OpenPeriod {
  /** Number of an `IntegrationPlatform`; "" for all platforms. */
  platform: string
  connectionId: string
}

/** How deliveries to one place went. Amounts in lira. */
export interface ZoneMetrics {
  orderCount?: number
  deliveredOrderCount?: number
  cancelledOrderCount?: number
  pendingOrderCount?: number
  /** Total of the delivered orders. */
  gross?: number
  discount?: number
  platformCommission?: number
  courierCost?: number
  /** Included in `gross`. */
  deliveryFeeRevenue?: number
  netProfit?: number
  averageBasket?: number
  averageDeliveryMinutes?: number | null
  /** Number of orders from which `averageDeliveryMinutes` is computed. */
  deliveryTimeSampleCount?: number
  cancelledAmount?: number
  pendingAmount?: number
}

export interface ZoneRow extends ZoneMetrics {
  zoneId?: string | null
  zoneName?: string | null
  /** True for the row of all orders outside every zone. */
  isUnzoned?: boolean
  isDeletedZone?: boolean
}

export interface NeighbourhoodRow extends ZoneMetrics {
  label?: string | null
  /** True for the row of all orders without an address. */
  isUnknown?: boolean
}

export interface ZonePerformance extends AppliedWindow {
  zones?: ZoneRow[]
  neighborhoods?: NeighbourhoodRow[]
  totals?: ZoneMetrics | null
  hasAnyZone?: boolean
  neighborhoodRowsTruncated?: boolean
  neighborhoodRowLimit?: number
}

export type CustomerSegment = 'new' | 'returning' | 'loyal' | 'atRisk'

export interface CustomerSummaryParams {
  startDate?: string
  endDate?: string
  branchId?: string
  channel?: string
}

export interface CustomerListParams extends CustomerSummaryParams {
  segment?: string
  search?: string
  sort: string
  page: number
  pageSize: number
}

export interface CustomerFigures {
  customerCount?: number
  identifiedOrderCount?: number
  newCustomerCount?: number
  returningCustomerCount?: number
  loyalCustomerCount?: number
  atRiskCustomerCount?: number
  /** Percent. */
  repeatRate?: number
  avgBasket?: number
  avgOrdersPerCustomer?: number
  unidentifiedOrderCount?: number
}

/** Number of a channel's orders that could be matched to a customer, by the data that identified the customer. */
export interface ChannelQuality {
  channel: string
  label?: string | null
  orderCount?: number
  identifiedOrderCount?: number
  phoneIdentifiedCount?: number
  platformIdIdentifiedCount?: number
  customerCount?: number
}

export interface CustomerSummary extends AppliedWindow {
  summary?: CustomerFigures | null
  channels?: ChannelQuality[]
}

export interface PhoneSource {
  phone?: string | null
  phoneMasked?: boolean
}

/** A customer of delivery orders. Amounts are in lira. */
export interface CourierCustomer extends PhoneSource {
  /** Id of one of the customer's orders: the server finds the profile by it. */
  profileOrderId: string
  displayName?: string | null
  /** The customer's id in the customer list. Null if they aren't in it. */
  crmCustomerId?: string | null
  possiblySharedNumber?: boolean
  segment?: string | null
  channels?: string[]
  periodOrderCount?: number
  lifetimeOrderCount?: number
  periodTotalSpent?: number
  lifetimeTotalSpent?: number
  avgBasket?: number
  lastOrderAt?: string | null
}

export interface CustomerList extends AppliedWindow {
  items?: CourierCustomer[]
  totalCount?: number
}

export interface CustomerOrder {
  id: string
  orderNo: string
  createdAt: string
  totalAmount?: number
  isCancelled?: boolean
  channel?: string | null
  channelLabel?: string | null
  status: CourierOrderStatus
  itemsSummary?: string | null
}

export interface CustomerStats {
  orderCount?: number
  cancelledOrderCount?: number
  totalSpent?: number
  avgBasket?: number
  firstOrderAt?: string | null
  lastOrderAt?: string | null
  avgDaysBetweenOrders?: number | null
}

export interface CustomerProfile extends PhoneSource {
  identified?: boolean
  displayName?: string | null
  segment?: string | null
  /** "phone", "platform" or "account". */
  identitySource?: string | null
  possiblySharedNumber?: boolean
  knownNames?: (string | null)[]
  crmCustomerId?: string | null
  stats?: CustomerStats | null
  favoriteItems?: { name: string; quantity?: number; orderCount?: number }[]
  channels?: { channel: string; label?: string | null; orderCount?: number }[]
  addresses?: { address: string; orderCount?: number; lastUsedAt?: string | null }[]
  orders?: { items?: CustomerOrder[]; page?: number; pageSize?: number; totalCount?: number }
}

/** Customers for each page of the list, and orders for each page of a profile. */
export const CUSTOMER_PAGE_SIZE = 25
const PROFILE_ORDERS_PAGE_SIZE = 20

const CUSTOMERS = '/courier/reports/customers'

export const courierReportsApi = {
  getLedger: (filter: PlatformLedgerFilter) => get<PlatformLedger>('/courier/platform-ledger', chosenOnly(filter)),
  getZonePerformance: (period: OpenPeriod) =>
    get<ZonePerformance>('/courier/reports/zone-performance', chosenOnly(period)),
  getCustomerSummary: (params: CustomerSummaryParams, options: CallOptions) =>
    get<CustomerSummary>(`${CUSTOMERS}/summary`, params, { ...quiet, ...options }),
  getCustomers: (params: CustomerListParams, options: CallOptions) =>
    get<CustomerList>(CUSTOMERS, params, { ...quiet, ...options }),
  getProfile: (params: { orderId: string; branchId?: string; page: number; pageSize: number }, options: CallOptions) =>
    get<CustomerProfile>(`${CUSTOMERS}/profile`, params, { ...quiet, ...options }),
}

/** Reports over months are slow on the server, so their data counts as fresh for a while. */
const REPORT_FRESH_MS = 5 * 60_000

export const platformLedgerQuery = (filter: PlatformLedgerFilter) =>
  queryOptions({
    queryKey: ['courier-platform-ledger', filter],
    queryFn: () => courierReportsApi.getLedger(filter),
    meta: { shows: ['couriers', 'deliveries'] },
    refetchOnWindowFocus: false,
    staleTime: REPORT_FRESH_MS,
  })

export const zonePerformanceQuery = (period: OpenPeriod) =>
  queryOptions({
    queryKey: ['courier-zone-performance', period],
    queryFn: () => courierReportsApi.getZonePerformance(period),
    meta: { shows: ['couriers', 'deliveries'] },
    refetchOnWindowFocus: false,
    staleTime: REPORT_FRESH_MS,
  })

export const customerSummaryQuery = (params: CustomerSummaryParams) =>
  queryOptions({
    queryKey: ['customer-insights', 'summary', params],
    queryFn: ({ signal }) => courierReportsApi.getCustomerSummary(params, { signal }),
    meta: { shows: [] },
    staleTime: REPORT_FRESH_MS,
  })

export const customerListQuery = (params: CustomerListParams) =>
  queryOptions({
    queryKey: ['customer-insights', 'list', params],
    queryFn: ({ signal }) => courierReportsApi.getCustomers(params, { signal }),
    meta: { shows: [] },
    staleTime: REPORT_FRESH_MS,
  })

/** All data about the customer of an order. Each page adds further orders of theirs. */
export const customerProfileQuery = (orderId: string, branchId: string) =>
  infiniteQueryOptions({
    queryKey: ['customer-insights', 'profile', orderId, branchId],
    queryFn: ({ pageParam: page, signal }) =>
      courierReportsApi.getProfile(
        { orderId, branchId: branchId || undefined, page, pageSize: PROFILE_ORDERS_PAGE_SIZE },
        { signal },
      ),
    initialPageParam: 1,
    getNextPageParam: ({ orders = {} }) => {
      const { page = 1, pageSize = 0, totalCount = 0 } = orders
      return pageSize > 0 && page * pageSize < totalCount ? page + 1 : undefined
    },
    meta: { shows: [] },
    staleTime: REPORT_FRESH_MS,
  })
