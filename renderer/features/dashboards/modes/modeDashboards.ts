import { type ComponentType, lazy } from 'react'

export interface ModeDashboardProps {
  /** Of the active mode. Switching between modes that share a dashboard keeps it open. */
  themeKey: string
  /** What the mode reaches for this user. */
  moduleKeys: ReadonlySet<string>
}

type Dashboard = ComponentType<ModeDashboardProps>

/** Loaded when its mode is first opened: most of them bring charts. */
const later = (load: () => Promise<Dashboard>) => lazy(async () => ({ default: await load() }))

const RestaurantDashboard = later(async () => (await import('./restaurant/RestaurantDashboard')).RestaurantDashboard)

/** What a mode's home shows beside its menu. A mode without an entry gets large tiles. */
export const MODE_DASHBOARDS: Partial<Record<string, Dashboard>> = {
  restaurant: RestaurantDashboard,
  quick_restaurant: RestaurantDashboard,
  retail: later(async () => (await import('./retail/RetailDashboard')).RetailDashboard),
  beauty: later(async () => (await import('./beauty/BeautyDashboard')).BeautyDashboard),
  maintenance: later(async () => (await import('./maintenance/MaintenanceDashboard')).MaintenanceDashboard),
  hotel: later(async () => (await import('./hotel/HotelDashboard')).HotelDashboard),
  consulting: later(async () => (await import('./consulting/ConsultingDashboard')).ConsultingDashboard),
}
