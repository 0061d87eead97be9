import { Lock } from 'lucide-react'
import { useState } from 'react'
import { useSearchParams } from 'react-router'
import { useCourierSettingsGate } from '@/shell/modes/courierSettings'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { DeliverySettingsTab } from './DeliverySettingsTab'
import { OrderingSettingsTab } from './OrderingSettingsTab'

const TITLE = 'Kurye ve Sipariş Ayarları'

const PANELS = { delivery: DeliverySettingsTab, ordering: OrderingSettingsTab }
type TabKey = keyof typeof PANELS

/** How couriers are found, and how guests order. The address names the tab: other screens lead straight to it. */
export default function CourierSettingsPage() {
  const { gate, refetch } = useCourierSettingsGate()
  const [params, setParams] = useSearchParams()
  const sections = gate.kind === 'ready' ? gate.sections : []
  const shown = (sections.find(({ key }) => key === params.get('tab')) ?? sections[0])?.key
  // A tab that was left keeps what was typed in it.
  const [visited, setVisited] = useState<readonly TabKey[]>([])
  if (shown && !visited.includes(shown)) setVisited([...visited, shown])
  return (
    <>
      <PageHeader title={TITLE} />
      {gate.kind === 'loading' && <PageLoader />}
      {gate.kind === 'error' && (
        <ErrorState
          title="Ayarlar yüklenemedi"
          message="Modül ayarları alınamadı. Bağlantınızı kontrol edip tekrar deneyin."
          onRetry={refetch}
        />
      )}
      {gate.kind === 'ready' && !shown && (
        <EmptyState
          icon={Lock}
          title="Bu ayarlara erişiminiz yok"
          description="Kurye ve QR menü sipariş ayarları işletmenizde kapalı ya da size açılmamış."
        />
      )}
      {shown && (
        <>
          <div className="mb-4">
            <TabBar
              ariaLabel={`${TITLE} sekmeleri`}
              tabs={sections}
              activeTab={shown}
              onSelect={tab => setParams({ tab }, { replace: true })}
            />
          </div>
          {sections
            .filter(({ key }) => visited.includes(key))
            .map(({ key, label }) => {
              const Settings = PANELS[key]
              return (
                <div key={key} role="tabpanel" aria-label={label} hidden={key !== shown}>
                  <Settings />
                </div>
              )
            })}
        </>
      )}
    </>
  )
}
