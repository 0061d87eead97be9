import { queryOptions } from '@tanstack/react-query'
import type { CourierOrderStatus } from '../enums/courier'
import { get, getList, once, path, post, put, remove, unwrapped } from '../http/calls'

/** An area with a delivery fee and a smallest basket of its own. */
export interface DeliveryZone {
  id: string
  name: string
  /** Boundary of the zone. A zone without a boundary contains no address. */
  geoJson?: string | null
  hasArea: boolean
  isActive: boolean
  /** Where zones overlap, the one with the highest priority applies. */
  priority?: number
  /** In lira. Null for the business's general fee, 0 for free delivery. */
  extraDeliveryFee: number | null
  minOrderAmount: number | null
  /** In minutes. */
  estimatedDeliveryTime?: number | null
}

export interface ZoneInput {
  name: string
  /** Null keeps the stored boundary, an empty text removes it. */
  geoJson: string | null
  extraDeliveryFee: number | null
  minOrderAmount: number | null
  estimatedDeliveryTime: number | null
  priority: number
}

export type ZoneChange = ZoneInput & { clearExtraDeliveryFee: boolean; clearMinOrderAmount: boolean }

const zonePath = (id: string) => path`/courier/zones/${id}`

export const deliveryZonesApi = {
  getZones: () => getList<DeliveryZone>('/courier/zones'),
  createZone: (data: ZoneInput, idempotencyKey: string) => post('/courier/zones', data, once(idempotencyKey)),
  updateZone: (id: string, data: ZoneChange | { isActive: boolean }) => put(zonePath(id), data),
  deleteZone: (id: string) => remove(zonePath(id)),
}

export const deliveryZonesQuery = () =>
  queryOptions({
    queryKey: ['delivery-zones'],
    queryFn: () => deliveryZonesApi.getZones(),
    meta: { shows: ['settings'] },
    staleTime: 0,
  })

/** How couriers are found for orders, and what a delivery costs. */
export interface DeliverySettings {
  autoAssignCourier: boolean
  /** In km. */
  maxAssignRadius: number
  /** In seconds. */
  courierAcceptTimeout: number
  maxReassignAttempts: number
  preferOwnCouriers: boolean
  usePoolCouriers: boolean
  useDistanceBasedFee: boolean
  baseDeliveryFee: number
  perKmFee: number
  peakHourMultiplier: number
  /** "11:30-14:00,18:00-21:30" */
  peakHours: string
}

export const deliverySettingsApi = {
  getSettings: () => unwrapped(get<Partial<DeliverySettings>>('/courier/delivery-settings')),
  updateSettings: (data: DeliverySettings) => put('/courier/delivery-settings', data),
}

export const deliverySettingsQuery = () =>
  queryOptions({
    queryKey: ['delivery-settings'],
    queryFn: () => deliverySettingsApi.getSettings(),
    meta: { shows: ['settings'] },
    staleTime: 0,
  })

/** Today's deliveries at a glance. Figures that the server omits count as 0. */
export interface CourierDashboardSummary {
  totalOrdersToday?: number
  activeDeliveries?: number
  onlineCouriers?: number
  totalCouriers?: number
  totalRevenueToday?: number
  pendingOrders?: number
  completedToday?: number
  cancelledToday?: number
  /** In minutes. */
  averageDeliveryTime?: number
  recentOrders?: {
    id: string
    orderNo: string
    customerName?: string | null
    customerAddress?: string | null
    status: CourierOrderStatus
    courierName?: string | null
    createdAt: string
  }[]
}

export const courierDashboardQuery = () =>
  queryOptions({
    queryKey: ['courier-dashboard'],
    queryFn: () => unwrapped(get<CourierDashboardSummary>('/courier/dashboard')),
    meta: { shows: ['couriers', 'deliveries'] },
    staleTime: 0,
  })
