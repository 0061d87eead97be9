import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { cargoSettingsQuery, labelTemplatesQuery } from '@/services/api/cargo'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { FirmsTab } from './FirmsTab'
import { ShipmentsTab } from './ShipmentsTab'
import { TemplatesTab } from './TemplatesTab'

const TABS = [
  { key: 'shipments', label: 'Gönderiler' },
  { key: 'firms', label: 'Kargo Firmaları' },
  { key: 'templates', label: 'Etiket Şablonları' },
] as const

/** The business's parcels, who carries them, and what their labels say. */
export default function CargoPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('shipments')
  const firms = useQuery(cargoSettingsQuery())
  const templates = useQuery(labelTemplatesQuery())
  return (
    <>
      <PageHeader title="Kargo Yönetimi" />
      <div className="mb-4">
        <TabBar ariaLabel="Kargo" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'shipments' && <ShipmentsTab firms={firms} templates={templates} />}
      {tab === 'firms' && <FirmsTab firms={firms} />}
      {tab === 'templates' && <TemplatesTab templates={templates} />}
    </>
  )
}
