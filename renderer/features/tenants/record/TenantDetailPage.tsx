/*
 * Loads one business by the id in the route and lays out its record: a header above two columns of
 * cards and panels. The page waits for the detail query, and the loaded `tenant` then goes down to
 * the parts that show its fields. Others, such as `TenantLogoPanel`, get just the id and fetch
 * what they need. The role of the signed-in user decides which panels are mounted at all, and a
 * panel that isn't mounted sends no requests.
 */
import { useQuery } from '@tanstack/react-query'
import { Pencil } from 'lucide-react'
import { useState } from 'react'
import { useLocation, useParams } from 'react-router'
import { type TenantDetail, tenantDetailQuery } from '@/services/api/tenants'
import { TenantStatus } from '@/services/enums/users'
import { useIsSystemAdmin } from '@/services/session'
import { Button } from '@/ui/Button'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { statusPill } from '@/ui/ToneBadge'
import { isRecord } from '@/utils/foreignData'
import { BackHeader } from '../BackHeader'
import { BusinessModesPanel } from '../modules/ModeModules'
import { TenantModuleRestrictionsPanel } from '../modules/TenantModules'
import { AccessPermissionsPanel } from './AccessPermissions'
import { AppBuildSettingsPanel } from './AppBuildSettings'
import { ContactCard } from './ContactCard'
import { BooksCard, StatusCard, UsageCard } from './cards'
import { ManagedSetupLinksPanel } from './ManagedSetupLinks'
import { OwnerCard } from './OwnerCard'
import { RenameTenantDialog } from './RenameTenantDialog'
import { TenantSmsLimitsPanel } from './SmsLimits'
import { TenantSmsProviderPanel } from './SmsProvider'
import { TenantLogoPanel } from './TenantLogo'

/**
 * Pairs each status with a tone and a label. `unknownLabel` gives the text for a value outside
 * this table, so a new status needs its own row here to be told apart.
 */
const StatusBadge = statusPill(
  {
    [TenantStatus.Active]: ['green', 'Aktif'],
    [TenantStatus.Suspended]: ['red', 'Askıda'],
    [TenantStatus.PendingApproval]: ['amber', 'Beklemede'],
  },
  { unknownLabel: () => 'Bilinmiyor' },
)

/** One business, and all that administrators can do for it. */
export default function TenantDetailPage() {
  // A route without an id gives the empty string, which keeps the type plain and switches the
  // query off through `enabled`. The query then stays pending instead of asking the server for a
  // business without an id.
  const { id = '' } = useParams()
  return (
    <QueryView
      query={useQuery({ ...tenantDetailQuery(id), enabled: id !== '' })}
      loading={<PageLoader />}
      errorTitle="Tenant yüklenemedi"
      errorText="Bilgiler yüklenirken hata oluştu."
    >
      {/* The key resets the forms: text that was typed for one business must not be saved for another. */}
      {tenant => <TenantRecord key={id} id={id} tenant={tenant} />}
    </QueryView>
  )
}

/**
 * Rendered after the detail has loaded, so `tenant` is complete here; its `owner` may still be
 * absent, and then there is no owner card. `AppBuildSettingsPanel` is mounted for both roles and
 * is told which one it serves.
 */
function TenantRecord({ id, tenant }: { id: string; tenant: TenantDetail }) {
  const isSystemAdmin = useIsSystemAdmin()
  // Navigation state is whatever the previous page put into the history entry, and null when the
  // address was opened directly. Hence the type `unknown` and the `isRecord` check before
  // `openSetup` is read: nothing but an exact `true` highlights the setup links.
  const state: unknown = useLocation().state
  return (
    <>
      <Header id={id} tenant={tenant} />
      <div className="grid items-start gap-4 cw-lg:grid-cols-[minmax(0,3fr)_minmax(0,2fr)]">
        <div className="min-w-0 space-y-4">
          <ContactCard id={id} tenant={tenant} />
          {tenant.owner && <OwnerCard tenantId={id} owner={tenant.owner} />}
          <TenantModuleRestrictionsPanel tenantId={id} />
          {isSystemAdmin && (
            <>
              <BusinessModesPanel tenantId={id} />
              <TenantSmsLimitsPanel tenantId={id} />
              <TenantSmsProviderPanel tenantId={id} />
            </>
          )}
        </div>
        <div className="min-w-0 space-y-4">
          <TenantLogoPanel tenantId={id} />
          <ManagedSetupLinksPanel
            tenantId={id}
            tenantName={tenant.name}
            highlight={isRecord(state) && state.openSetup === true}
          />
          <BooksCard id={id} tenant={tenant} />
          {isSystemAdmin && <AccessPermissionsPanel tenantId={id} tenant={tenant} />}
          <AppBuildSettingsPanel tenantId={id} isSystemAdmin={isSystemAdmin} />
          <StatusCard id={id} tenant={tenant} />
          <UsageCard tenant={tenant} />
        </div>
      </div>
    </>
  )
}

function Header({ id, tenant }: { id: string; tenant: TenantDetail }) {
  const isSystemAdmin = useIsSystemAdmin()
  // The dialog is mounted just while this is true, so each opening starts with fresh state and the
  // name the business has then.
  const [isRenaming, setRenaming] = useState(false)
  return (
    <>
      <BackHeader
        back={{ path: '/tenants', label: 'İşletmelere dön' }}
        title={tenant.name}
        subtitle={tenant.schemaName}
      >
        {isSystemAdmin && (
          <Button
            look="secondary"
            icon={Pencil}
            title="İşletme adını ve gerekiyorsa public linkleri güncelle"
            onClick={() => setRenaming(true)}
          >
            Yeniden Adlandır
          </Button>
        )}
        <StatusBadge value={tenant.status} />
      </BackHeader>
      {isRenaming && <RenameTenantDialog tenantId={id} currentName={tenant.name} onClose={() => setRenaming(false)} />}
    </>
  )
}
