/*
 * Shows the page header and one of three tabs. Only the active tab is mounted, so leaving a tab
 * drops its local state, such as chosen filters or an open dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { platformsQuery } from '@/services/api/courierIntegrations'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { ConnectionsTab } from './ConnectionsTab'
import { PlatformOrdersTab } from './PlatformOrdersTab'
import { SettlementTab } from './SettlementTab'

/**
 * `as const` keeps the keys as literal types, from which the tab state takes its type. A new tab
 * needs an entry here and a matching line in the page.
 */
const TABS = [
  { key: 'connections', label: 'Bağlantılar' },
  { key: 'orders', label: 'Sipariş & Finansal Kırılım' },
  { key: 'settlement', label: 'Gün Sonu (Mutabakat)' },
] as const

/** The business's accounts with food platforms, their orders and settlements. */
export default function CourierIntegrationsPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('connections')
  // Until the platforms arrive, the list is empty and the filters offer none.
  const { data: platforms = [] } = useQuery(platformsQuery())
  return (
    <>
      <PageHeader
        title="Entegrasyonlar"
        subtitle="Trendyol Go, Getir, Yemeksepeti ve Migros siparişlerinizi otomatik çekin; finansal kırılım ve gün sonu mutabakatını takip edin."
      />
      <div className="mb-4">
        <TabBar ariaLabel="Platform entegrasyonları" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'connections' && <ConnectionsTab />}
      {tab === 'orders' && <PlatformOrdersTab platforms={platforms} />}
      {tab === 'settlement' && <SettlementTab platforms={platforms} />}
    </>
  )
}
