import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type CargoShipment, cargoSettingsQuery, labelTemplatesQuery } from '@/services/api/cargo'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { FirmsTab } from './FirmsTab'
import { PrintLabelDialog } from './PrintLabelDialog'
import { ShipmentsTab } from './ShipmentsTab'
import { TemplatesTab } from './TemplatesTab'
import { usePrintLabel } from './usePrintLabel'

const TABS = [
  { key: 'shipments', label: 'Gönderiler' },
  { key: 'firms', label: 'Kargo Firmaları' },
  { key: 'templates', label: 'Etiket Şablonları' },
] as const

/** The business's parcels, its carriers and the templates of its labels. */
export default function CargoPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('shipments')
  const firms = useQuery(cargoSettingsQuery())
  const templates = useQuery(labelTemplatesQuery())
  const [labelled, setLabelled] = useState<CargoShipment | null>(null)
  // Held by the page, not by the tab "shipments": otherwise a change of tab would allow a second label while the first
  // one is still printing.
  const print = usePrintLabel(({ id }) => setLabelled(current => (current?.id === id ? null : current)))
  return (
    <>
      <PageHeader title="Kargo Yönetimi" />
      <div className="mb-4">
        <TabBar ariaLabel="Kargo" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'shipments' && <ShipmentsTab firms={firms} onPrintLabel={setLabelled} />}
      {tab === 'firms' && <FirmsTab firms={firms} />}
      {tab === 'templates' && <TemplatesTab templates={templates} />}
      {labelled && (
        <PrintLabelDialog
          key={labelled.id}
          shipment={labelled}
          templates={templates}
          print={print}
          onClose={() => setLabelled(null)}
        />
      )}
    </>
  )
}
