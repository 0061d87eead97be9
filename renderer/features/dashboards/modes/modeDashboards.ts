import type { ComponentType } from 'react'
import { later } from '@/ui/later'
import { ModeDashboardLoading } from './DashboardBoxes'

export interface ModeDashboardProps {
  /** Of the active mode. Switching between modes that share a dashboard keeps it open. */
  themeKey: string
  /** What the mode reaches for this user. */
  moduleKeys: ReadonlySet<string>
}

type Dashboard = ComponentType<ModeDashboardProps>

/** Most of them bring charts. */
const dashboard = (load: () => Promise<Dashboard>) =>
  later(async () => ({ default: await load() }), ModeDashboardLoading)

const RestaurantDashboard = dashboard(
  async () => (await import('./restaurant/RestaurantDashboard')).RestaurantDashboard,
)

/** What a mode's home shows beside its menu. A mode without an entry gets large tiles. */
export const MODE_DASHBOARDS: Partial<Record<string, Dashboard>> = {
  restaurant: RestaurantDashboard,
  quick_restaurant: RestaurantDashboard,
  retail: dashboard(async () => (await import('./retail/RetailDashboard')).RetailDashboard),
  beauty: dashboard(async () => (await import('./beauty/BeautyDashboard')).BeautyDashboard),
  maintenance: dashboard(async () => (await import('./maintenance/MaintenanceDashboard')).MaintenanceDashboard),
  hotel: dashboard(async () => (await import('./hotel/HotelDashboard')).HotelDashboard),
  consulting: dashboard(async () => (await import('./consulting/ConsultingDashboard')).ConsultingDashboard),
}
