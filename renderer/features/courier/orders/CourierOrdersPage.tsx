/*
 * Switches between the package order list and the restaurant's order screen. Just the chosen tab
 * is rendered, so leaving the packages tab discards that list's filters and search.
 */
import { useState } from 'react'
import { useFilteredList } from '@/alerts/queue/filteredLists'
import { pageElement } from '@/shell/app/featureRoutes'
import { TabBar } from '@/ui/TabBar'
import { OrderList } from './OrderList'

const TABS = [
  { key: 'packages', label: 'Kurye Paket Girişi' },
  { key: 'tables', label: 'Sipariş Ekranı' },
] as const

/** Package orders and the restaurant's tables, because one employee often takes both. */
export default function CourierOrdersPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('packages')
  // True while the package list is off screen; OrderList reports its own filters under the same
  // path.
  useFilteredList('/courier/orders', tab !== 'packages')
  return (
    <>
      <div className="mb-4">
        <TabBar ariaLabel="Kurye sipariş modu" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'packages' ? <OrderList /> : pageElement('RestoOrdersPage')}
    </>
  )
}
