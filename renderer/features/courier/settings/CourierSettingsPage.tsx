/*
 * Shows the courier and ordering settings as tabs, limited to the sections that the gate grants.
 * The gate's state decides between loader, error with retry, no-access message and tabs. The
 * active tab is read from the `tab` parameter of the address, and choosing another replaces the
 * current history entry, so Back does not step through tabs.
 */
import { Lock } from 'lucide-react'
import { useSearchParams } from 'react-router'
import { useCourierSettingsGate } from '@/shell/modes/courierSettings'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { DeliverySettingsTab } from './DeliverySettingsTab'
import { OrderingSettingsTab } from './OrderingSettingsTab'

const TITLE = 'Kurye ve Sipariş Ayarları'

/**
 * The keys must match the section keys of the gate, because the tab's key picks its component
 * here.
 */
const PANELS = { delivery: DeliverySettingsTab, ordering: OrderingSettingsTab }

/** How couriers are found, and how guests order. Other screens can link to a tab, because the address contains it. */
export default function CourierSettingsPage() {
  const { gate, refetch } = useCourierSettingsGate()
  const [params, setParams] = useSearchParams()
  const sections = gate.kind === 'ready' ? gate.sections : []
  // An absent, unknown or ungranted key falls back to the first section: with only `delivery`
  // granted, `?tab=ordering` shows `delivery`. Without sections this is undefined, so no tabs
  // appear.
  const shown = (sections.find(({ key }) => key === params.get('tab')) ?? sections[0])?.key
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
          <TabPanels tabs={sections} activeTab={shown}>
            {({ key }) => {
              const Settings = PANELS[key]
              return <Settings />
            }}
          </TabPanels>
        </>
      )}
    </>
  )
}
