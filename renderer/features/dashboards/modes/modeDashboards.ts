import type { ComponentType } from 'react'
import { lazyComponent } from '@/ui/lazyComponent'
import { ModeDashboardLoading } from './DashboardBoxes'

export interface ModeDashboardProps {
  /** Theme of the active mode. It can change while the dashboard is open, because two modes share a dashboard. */
  themeKey: string
  /** Modules of the mode that the user may open. */
  moduleKeys: ReadonlySet<string>
}

type Dashboard = ComponentType<ModeDashboardProps>

/** Loaded on demand, because most dashboards contain charts. */
const dashboard = (load: () => Promise<Dashboard>) =>
  lazyComponent(async () => ({ default: await load() }), ModeDashboardLoading)

const RestaurantDashboard = dashboard(
  async () => (await import('./restaurant/RestaurantDashboard')).RestaurantDashboard,
)

/** Dashboards beside a mode's menu, by the mode's theme. A mode without an entry gets large tiles. */
export const MODE_DASHBOARDS: Partial<Record<string, Dashboard>> = {
  restaurant: RestaurantDashboard,
  quick_restaurant: RestaurantDashboard,
  retail: dashboard(async () => (await import('./retail/RetailDashboard')).RetailDashboard),
  beauty: dashboard(async () => (await import('./beauty/BeautyDashboard')).BeautyDashboard),
  maintenance: dashboard(async () => (await import('./maintenance/MaintenanceDashboard')).MaintenanceDashboard),
  hotel: dashboard(async () => (await import('./hotel/HotelDashboard')).HotelDashboard),
  consulting: dashboard(async () => (await import('./consulting/ConsultingDashboard')).ConsultingDashboard),
}
