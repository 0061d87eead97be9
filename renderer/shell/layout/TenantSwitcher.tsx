import { Building2 } from 'lucide-react'
import toast from 'react-hot-toast'
import { tenantLinksApi } from '@/services/api/tenantLinks'
import { refreshAccessTokenOnce } from '@/services/http/accessToken'
import { errorSummary } from '@/services/http/failures'
import { isOwnerUser } from '@/services/roles'
import { type AccessibleTenant, useAuthStore } from '@/services/session'
import { clearWorkspaceTabsStorage } from '@/services/workspaceTabsStorage'
import { ToneBadge } from '@/ui/ToneBadge'
import { showApiErrorToast } from '@/utils/apiErrors'
import { SwitcherMenu, type SwitcherProps } from './SwitcherMenu'

const RELATION_LABELS: Record<string, string> = { Parent: 'Ana Merkez', Child: 'Şube' }

/** Moves the whole session of an owner into another of their linked businesses. */
export function TenantSwitcher(props: SwitcherProps) {
  const { user, tenant, accessibleTenants } = useAuthStore()
  if (!isOwnerUser(user) || !tenant || !accessibleTenants || accessibleTenants.length < 2) return null
  return (
    <SwitcherMenu
      {...props}
      icon={Building2}
      current={tenant.name}
      title="Şube Seçin"
      rows={accessibleTenants.map(entry => ({
        id: entry.tenantId,
        name: entry.tenantName,
        detail: <TenantDetail tenant={entry} />,
        isCurrent: entry.tenantId === tenant.id,
        isFixed: entry.tenantId === tenant.id,
      }))}
      onChoose={async id => {
        const chosen = accessibleTenants.find(entry => entry.tenantId === id)
        if (chosen) await switchTo(chosen)
        return false
      }}
    />
  )
}

function TenantDetail({ tenant }: { tenant: AccessibleTenant }) {
  const relation = RELATION_LABELS[tenant.relationType]
  const hasFullAccess = tenant.roleName === 'FullAccess'
  return (
    <>
      {tenant.city}
      {tenant.relationType !== 'Own' && (
        <span className="mt-1 flex gap-1">
          {relation && <ToneBadge tone="purple">{relation}</ToneBadge>}
          <ToneBadge tone={hasFullAccess ? 'green' : 'amber'}>
            {hasFullAccess ? 'Tam Erişim' : 'Sadece Görüntüleme'}
          </ToneBadge>
        </span>
      )}
    </>
  )
}

async function switchTo(chosen: AccessibleTenant) {
  try {
    const data = await tenantLinksApi.switchTenant(chosen.tenantId)
    const {
      token,
      tenantId: id,
      tenantName: name = chosen.tenantName,
      schemaName,
      refreshToken,
      relationType,
      isViewOnly,
      error,
    } = data
    if (!token || !id) {
      toast.error(error || 'Şube geçişi başarısız oldu')
      return
    }
    useAuthStore.getState().switchTenantContext(token, { id, name, schemaName, status: 'Active' }, undefined, {
      refreshToken,
      relationType,
      isViewOnly: isViewOnly === true,
    })
    // Its answer tells the rest: whether the business sells online, its colours, who may change its modes.
    await refreshAccessTokenOnce()
    toast.success(`${chosen.tenantName} şubesine geçildi`)
    clearWorkspaceTabsStorage()
    window.location.reload()
  } catch (error) {
    console.error('Switch tenant error:', errorSummary(error))
    showApiErrorToast(error, 'Şube geçişi sırasında bir hata oluştu')
  }
}
