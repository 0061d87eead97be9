/*
 * Offers the linked businesses to an owner and moves the session into the chosen one. The list and
 * the current business come from the session store. A click passes through `confirmTenantChange`
 * first and then `enterTenant`, which receives the messages and the reload.
 */
import { Building2 } from 'lucide-react'
import { reloadPage } from '@/services/pageAddress'
import { isOwnerUser } from '@/services/roles'
import { type AccessibleTenant, useAuthStore } from '@/services/session'
import { confirmTenantChange } from '@/shell/auth/sessionExit'
import { ToneBadge } from '@/ui/ToneBadge'
import { enterTenant } from './enterTenant'
import { SwitcherMenu, type SwitcherProps } from './SwitcherMenu'

const TEXTS = {
  arrived: (name: string) => `${name} şubesine geçildi`,
  refused: 'Şube geçişi başarısız oldu',
  failed: 'Şube geçişi sırasında bir hata oluştu',
}

const RELATION_LABELS: Record<string, string> = { Parent: 'Ana Merkez', Child: 'Şube' }

/** Moves the whole session of an owner into another of their linked businesses. */
export function TenantSwitcher(props: SwitcherProps) {
  const { user, tenant, accessibleTenants } = useAuthStore()
  // The list may be missing, and with fewer than two entries there is nothing to switch to.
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
        // `enterTenant` needs the whole entry, but the menu hands over only its id. The answer is
        // false in every case, so the menu never closes the list itself.
        const chosen = accessibleTenants.find(entry => entry.tenantId === id)
        if (chosen && (await confirmTenantChange())) await enterTenant(chosen, TEXTS, reloadPage)
        return false
      }}
    />
  )
}

/**
 * An 'Own' business shows its city alone. A 'Child' with the role 'FullAccess' also gets 'Şube' in
 * purple and 'Tam Erişim' in green; with another role the second badge is an amber 'Sadece
 * Görüntüleme'. A relation without a label gets only the access badge.
 */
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
