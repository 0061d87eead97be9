/*
 * Manages a courier fleet that delivers for several restaurants: its couriers, the orders, the fee
 * of each restaurant, and the reports by which couriers and restaurants are settled. `fleetApi`
 * holds the requests, and the query functions below it add cache keys and freshness to the reads.
 * Writes have no query here, so a caller that changes something must see to it that the affected
 * queries are refreshed. Orders are addressed by restaurant and order id together, in paths as
 * well as in cache keys.
 */
import { queryOptions } from '@tanstack/react-query'
import type { DayRange } from '@/utils/days'
import type { CourierOrderStatus, CourierStatus, CourierVehicleType } from '../enums/courier'
import { get, getList, getPage, once, path, post, put, remove, unwrappedRecord } from '../http/calls'
import { fetchAll, findRecord } from '../lists'

/** An order that a reseller's couriers deliver for a restaurant. Amounts are in lira. */
export interface FleetManagedOrder {
  /** The restaurant. An order's id is only unique within its restaurant. */
  tenantId: string
  /**
   * Not enough to identify an order in a list or a cache key: two restaurants may both have an
   * order with this id, so combine it with `tenantId`.
   */
  orderId: string
  tenantName?: string | null
  orderNo?: string | null
  customerName?: string | null
  customerPhone?: string | null
  customerAddress?: string | null
  totalAmount?: number
  /** The courier's fee for this delivery. */
  courierFee?: number
  /** Collected by the courier from the customer. */
  collectedAmount?: number
  paymentMethod?: string | null
  distanceKm?: number | null
  note?: string | null
  status: CourierOrderStatus
  statusName?: string | null
  assignedFleetCourierId?: string | null
  assignedFleetCourierName?: string | null
  createdAt?: string | null
  dispatchedAt?: string | null
  actualPickupTime?: string | null
  actualDeliveryTime?: string | null
}

export interface FleetOrderTimelineEntry {
  status?: CourierOrderStatus | null
  statusName?: string | null
  createdAt?: string | null
  note?: string | null
  reason?: string | null
  actorName?: string | null
}

/** `vehicleType` and `status` hold either names or numbers. */
export interface FleetCourier {
  id: string
  fullName: string
  phone: string
  email?: string | null
  vehicleType: string | number
  status: string | number
  isOnline?: boolean
  totalDeliveries?: number
}

export interface FleetCourierInput {
  fullName: string
  phone: string
  /**
   * Required but nullable: a courier without an e-mail address needs an explicit null, and leaving
   * the field out doesn't compile.
   */
  email: string | null
  vehicleType?: CourierVehicleType
}

export interface FleetReportSummary {
  totalDeliveries: number
  totalCourierEarnings: number
  totalCashCollected: number
  pendingCourierPayments: number
  pendingRestaurantSettlements: number
}

export interface FleetCourierReportRow {
  fleetCourierId: string
  fullName?: string | null
  deliveries: number
  earnings: number
  cashCollected: number
}

export interface FleetRestaurantReportRow {
  tenantId: string
  tenantName?: string | null
  deliveries: number
  feesOwedToFleet: number
  cashCollectedByCouriers: number
  /** Below 0 if the fleet owes the restaurant. */
  net: number
}

/**
 * One step of a fee by distance. With `{ upToKm: 3, fee: 20 }` and `{ upToKm: null, fee: 35 }`, a
 * delivery over 2 km falls in the first tier and one over 8 km in the second.
 */
export interface CourierFeeTier {
  /** Null for all distances beyond the other tiers. */
  upToKm: number | null
  fee: number
}

export interface RestaurantCourierFeeInput {
  baseFee: number
  isActive: boolean
  tiers: CourierFeeTier[]
}

export interface RestaurantCourierFee {
  tenantId: string
  tenantName?: string | null
  hasConfig: boolean
  isActive: boolean
  baseFee?: number
  tiers?: CourierFeeTier[] | null
}

/** An empty day leaves that end open. */
export type ReportPeriod = Partial<DayRange>

/**
 * For restaurant `t1` and order `o5` this gives `/fleet/manage/orders/t1/o5`. The detail request
 * uses it as it is; assigning and changing the status append `/assign` and `/status`.
 */
const orderPath = ({ tenantId, orderId }: Pick<FleetManagedOrder, 'tenantId' | 'orderId'>) =>
  path`/fleet/manage/orders/${tenantId}/${orderId}`

type OrderIdentity = Pick<FleetManagedOrder, 'tenantId' | 'orderId'>
/**
 * The answer may be empty and the count may be missing, so read it as `marked?.affected` and don't
 * take undefined for 0.
 */
type Marked = { affected?: number } | undefined

export const fleetApi = {
  getCouriers: (filter?: object) => getPage<FleetCourier>('/fleet/couriers', filter),
  getCourier: (id: string) => unwrappedRecord(get<FleetCourier>(path`/fleet/couriers/${id}`)),
  // The password is part of the input only here; the type for updates has no field for it.
  createCourier: (data: FleetCourierInput & { password: string }, idempotencyKey: string) =>
    post('/fleet/couriers', data, once(idempotencyKey)),
  // `status` can be set only on an existing courier, as the input for creating one lacks it.
  updateCourier: (id: string, data: FleetCourierInput & { status?: CourierStatus }) =>
    put(path`/fleet/couriers/${id}`, data),
  deleteCourier: (id: string) => remove(path`/fleet/couriers/${id}`),

  getReportsSummary: (period: ReportPeriod) => get<FleetReportSummary>('/fleet/reports/summary', period),
  getCourierReports: (period: ReportPeriod) => getList<FleetCourierReportRow>('/fleet/reports/couriers', period),
  getRestaurantReports: (period: ReportPeriod) =>
    getList<FleetRestaurantReportRow>('/fleet/reports/restaurants', period),
  // The period limits what is marked as paid, so it should be the one whose report the user saw. A
  // retry of the same action must reuse its `idempotencyKey`: a new key makes it a new request.
  markCourierPaid: (courierId: string, period: ReportPeriod, idempotencyKey: string) =>
    post<Marked>(path`/fleet/reports/couriers/${courierId}/mark-paid`, period, once(idempotencyKey)),
  markRestaurantSettled: (restaurantId: string, period: ReportPeriod, idempotencyKey: string) =>
    post<Marked>(path`/fleet/reports/restaurants/${restaurantId}/mark-settled`, period, once(idempotencyKey)),

  getManagedOrders: (filter?: object) => getPage<FleetManagedOrder>('/fleet/manage/orders', filter),
  getManagedOrderDetail: (order: OrderIdentity) => get<{ timeline?: FleetOrderTimelineEntry[] }>(orderPath(order)),
  assignManagedOrder: (order: OrderIdentity, fleetCourierId: string) =>
    post(`${orderPath(order)}/assign`, { fleetCourierId }),
  updateManagedOrderStatus: (order: OrderIdentity, newStatus: CourierOrderStatus, reason?: string) =>
    post(`${orderPath(order)}/status`, { newStatus, reason }),

  getRestaurantFees: () => getList<RestaurantCourierFee>('/fleet/manage/restaurant-fees'),
  upsertRestaurantFee: (tenantId: string, data: RestaurantCourierFeeInput) =>
    put(path`/fleet/manage/restaurant-fees/${tenantId}`, data),
}

/** Always fetched again: the edit form must start from the courier's current state. */
export const fleetCourierQuery = (id: string) =>
  queryOptions({
    queryKey: ['fleet-courier', id],
    queryFn: () => fleetApi.getCourier(id),
    meta: { shows: ['couriers'] },
    staleTime: 0,
  })

/** All couriers, for lists of choices. */
export const fleetCourierChoicesQuery = () =>
  queryOptions({
    queryKey: ['fleet-orders-courier-options'],
    // `fetchAll` supplies page and page size as two arguments, while `getCouriers` expects one
    // filter object, so the arrow function has to repack them.
    queryFn: () => fetchAll((page, pageSize) => fleetApi.getCouriers({ page, pageSize })),
    meta: { shows: ['couriers'] },
    staleTime: 2 * 60_000,
  })

/** Fetched again when the order's status changes, because the status is part of the key. */
export const fleetOrderDetailQuery = ({ tenantId, orderId, status }: FleetManagedOrder) =>
  queryOptions({
    queryKey: ['fleet-managed-order-detail', tenantId, orderId, status],
    // `status` isn't sent to the server; it only selects the cache entry. An order that moves to
    // another status gets a new entry, and its timeline is loaded afresh instead of being shown
    // from the old one.
    queryFn: () => fleetApi.getManagedOrderDetail({ tenantId, orderId }),
    meta: { shows: ['deliveries'] },
    staleTime: 0,
  })

/**
 * Kept under a different key than `restaurantFeeQuery`, though both request the same list. After a
 * fee is stored, refreshing one key leaves the other entry as it was.
 */
export const restaurantFeesQuery = () =>
  queryOptions({
    queryKey: ['fleet-restaurant-fees'],
    queryFn: () => fleetApi.getRestaurantFees(),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

/**
 * The current fee of one restaurant. It is searched in the full list, because the server can't return a single fee
 * before the first one is stored.
 */
export const restaurantFeeQuery = (tenantId: string) =>
  queryOptions({
    queryKey: ['fleet-restaurant-fee', tenantId],
    // Matches by `tenantId`, since a fee row has no id of its own. `findRecord` receives the
    // promise of the list, not the list itself.
    queryFn: () => findRecord(fleetApi.getRestaurantFees(), fee => fee.tenantId === tenantId),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

/**
 * Shared by the three report queries. A `staleTime` of 0 makes a report stale as soon as it
 * arrives, so a cached one isn't taken as current after a payment. `as const` keeps 'deliveries' a
 * literal type instead of widening it to `string`.
 */
const aboutDeliveries = { meta: { shows: ['deliveries'] }, staleTime: 0 } as const

/**
 * The period object can be part of the key because TanStack Query compares keys by content: equal
 * periods share an entry even if they are separate objects, and an undefined end counts the same
 * as a missing one.
 */
export const fleetSummaryQuery = (period: ReportPeriod) =>
  queryOptions({
    queryKey: ['fleet-summary', period],
    queryFn: () => fleetApi.getReportsSummary(period),
    ...aboutDeliveries,
  })

export const courierReportQuery = (period: ReportPeriod) =>
  queryOptions({
    queryKey: ['fleet-report-couriers', period],
    queryFn: () => fleetApi.getCourierReports(period),
    ...aboutDeliveries,
  })

export const restaurantReportQuery = (period: ReportPeriod) =>
  queryOptions({
    queryKey: ['fleet-report-restaurants', period],
    queryFn: () => fleetApi.getRestaurantReports(period),
    ...aboutDeliveries,
  })
