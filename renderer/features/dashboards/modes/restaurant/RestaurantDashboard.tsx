/*
 * Shows either the courier board or the tables of a restaurant, and opens a page for a clicked
 * table. The chosen tab is kept in state together with the theme it belongs to, and what is shown
 * is derived from it and from the user's rights in each render. A click on a tab updates the state
 * and hands the choice to storeRestaurantTab, from which a later opening can start.
 */
import { LayoutGrid, Truck } from 'lucide-react'
import { useCallback, useState } from 'react'
import { PackageBoard } from '@/features/courier/PackageBoard'
import { LiveFloor } from '@/features/restaurant/LiveFloor'
import type { RestoTable } from '@/services/api/restoTables'
import { useIsOwner } from '@/services/session'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { useCanOpen } from '@/ui/pageAccess'
import { TabBar } from '@/ui/TabBar'
import { cashierTableUrl, restoOrdersTableUrl } from '@/utils/tableLinks'
import { ModeDashboardMessage } from '../DashboardBoxes'
import type { ModeDashboardProps } from '../modeDashboards'
import { canShowCourierTab, effectiveRestaurantTab, initialRestaurantTab, storeRestaurantTab } from './restaurantTabs'

const COURIER_TAB = { key: 'courier', label: 'Paket Sipariş', icon: Truck } as const
const TABLES_TAB = { key: 'tables', label: 'Masa Sipariş', icon: LayoutGrid } as const

/**
 * The restaurant's two live boards. Only the visible one fetches data. A table leads waiters to its order and cashiers
 * to its bill. All other employees see no table, because the tiles show the guests' bills.
 */
export function RestaurantDashboard({ themeKey, moduleKeys }: ModeDashboardProps) {
  const [chosen, choose] = useState(() => ({ themeKey, tab: initialRestaurantTab(themeKey) }))
  // Two themes share this component, so a change of mode may keep its state. Setting state during
  // render makes React render again at once, before the old theme's tab reaches the screen. The
  // new state carries the new theme, so the condition is false next time and there is no loop.
  if (chosen.themeKey !== themeKey) choose({ themeKey, tab: initialRestaurantTab(themeKey) })
  const isCourierShown = canShowCourierTab(useIsOwner(), moduleKeys)
  // The choice itself isn't overwritten when the courier tab is hidden, so it applies again once
  // the tab is allowed.
  const tab = effectiveRestaurantTab(isCourierShown, chosen.tab)
  const openPage = useWorkspaceNavigate()
  const takesOrders = useCanOpen('/resto-orders')
  const takesMoney = useCanOpen('/cashier')
  // A user who may open both pages is led to the order, not to the bill.
  const tableUrl = takesOrders ? restoOrdersTableUrl : cashierTableUrl
  const openTable = useCallback(({ id }: RestoTable) => openPage(tableUrl(id)), [openPage, tableUrl])
  // This return must stay below the hooks, because React needs them to run in the same order in
  // each render.
  if (!takesOrders && !takesMoney)
    return (
      <ModeDashboardMessage text="Masaları gösteren modüllere (masa sipariş / kasa ekranı) erişiminiz yok. Modül ayarlarını kontrol edin." />
    )
  return (
    <div className="flex min-w-0 flex-col gap-4">
      <TabBar
        ariaLabel="Restoran dashboard sekmeleri"
        tabs={isCourierShown ? [COURIER_TAB, TABLES_TAB] : [TABLES_TAB]}
        activeTab={tab}
        onSelect={key => {
          choose({ themeKey, tab: key })
          storeRestaurantTab(themeKey, key)
        }}
      />
      {tab === 'courier' ? (
        <PackageBoard />
      ) : (
        <LiveFloor variant="compact" onOpenTable={openTable}>
          <h2 className="font-semibold text-lg">Masalar</h2>
        </LiveFloor>
      )}
    </div>
  )
}
