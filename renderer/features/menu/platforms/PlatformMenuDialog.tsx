import { useQuery } from '@tanstack/react-query'
import { PlugZap } from 'lucide-react'
import { useState } from 'react'
import { courierConnectionsQuery, type PlatformConnection } from '@/services/api/courierIntegrations'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { PlatformMenuComparison } from './PlatformMenuComparison'
import { PlatformMenuImport } from './PlatformMenuImport'

/** The business's menu on a delivery platform, beside its own. */
export function PlatformMenuDialog({ onClose }: { onClose: () => void }) {
  const connections = useQuery(courierConnectionsQuery())
  return (
    <Modal title="Platform Menüsü" size="5xl" onClose={onClose}>
      <QueryView
        query={connections}
        loading={<LoadingState message="Platform bağlantıları yükleniyor..." />}
        errorText="Platform bağlantıları yüklenemedi"
      >
        {all => <Connections connections={all.filter(({ isActive }) => isActive)} />}
      </QueryView>
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

const connectionLabel = ({ displayName, platformName }: PlatformConnection) =>
  `${displayName || platformName} (${platformName})`

function Connections({ connections }: { connections: PlatformConnection[] }) {
  const [chosenId, choose] = useState('')
  const [first, second] = connections
  if (!first)
    return (
      <EmptyState
        icon={PlugZap}
        title="Aktif platform entegrasyonu yok"
        description="Önce bir platform entegrasyonu ekleyin. Kurye Entegrasyonları sayfasından Trendyol, Getir, Yemeksepeti veya Migros bağlantısı tanımlayabilirsiniz."
      />
    )
  if (!second) return <PlatformTabs connectionId={first.id} />
  return (
    <div className="space-y-5">
      <div data-loses-nothing>
        <ChoiceButtons
          label="Karşılaştırılacak platformu seçin:"
          options={connections.map(connection => ({ value: connection.id, label: connectionLabel(connection) }))}
          value={chosenId}
          onChange={choose}
        />
      </div>
      {chosenId ? (
        <PlatformTabs key={chosenId} connectionId={chosenId} />
      ) : (
        <p className="py-8 text-center text-muted">Devam etmek için bir platform seçin.</p>
      )}
    </div>
  )
}

const TABS = [
  { key: 'import', label: 'Menüyü Aktar' },
  { key: 'comparison', label: 'Karşılaştır' },
] as const

function PlatformTabs({ connectionId }: { connectionId: string }) {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('import')
  return (
    <div className="space-y-4">
      <TabBar ariaLabel="Platform menüsü" tabs={TABS} activeTab={tab} onSelect={setTab} />
      <TabPanels tabs={TABS} activeTab={tab}>
        {({ key }) =>
          key === 'import' ? (
            <PlatformMenuImport connectionId={connectionId} onImported={() => setTab('comparison')} />
          ) : (
            <PlatformMenuComparison connectionId={connectionId} />
          )
        }
      </TabPanels>
    </div>
  )
}
