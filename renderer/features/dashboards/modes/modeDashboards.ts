import { type ComponentType, lazy } from 'react'

export interface ModeDashboardProps {
  /** Of the active mode. Switching between modes that share a dashboard keeps it open. */
  themeKey: string
  /** What the mode reaches for this user. */
  moduleKeys: ReadonlySet<string>
}

const RestaurantDashboard = lazy(async () => ({
  default: (await import('./restaurant/RestaurantDashboard')).RestaurantDashboard,
}))

/** What a mode's home shows beside its menu. A mode without an entry gets large tiles. */
export const MODE_DASHBOARDS: Partial<Record<string, ComponentType<ModeDashboardProps>>> = {
  restaurant: RestaurantDashboard,
  quick_restaurant: RestaurantDashboard,
}
