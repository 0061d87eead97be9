import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { NavLink, Outlet, useParams } from 'react-router'
import { moduleAdminApi } from '@/services/api/modules'
import { TenantSetupProvider, tenantSetupPath } from '@/shell/tenantSetup'
import { Notice } from '@/ui/Notice'
import { ToneBadge } from '@/ui/ToneBadge'
import { BackHeader, backToTenant } from './BackHeader'
import { useTenantName } from './useTenantName'

const TABS = [
  { section: 'menu', label: 'Menü' },
  { section: 'tables', label: 'Masalar' },
  { section: 'qr-menu', label: 'QR Menü Şablonu' },
] as const

/** The restaurant screens of a business, opened by an administrator. */
export default function TenantSetupPage() {
  const { id = '' } = useParams()
  const tenantName = useTenantName(id)
  const restrictedModuleKeys = useRestrictedModules(id)
  if (!id) return null
  return (
    <>
      <BackHeader back={backToTenant(id)} title={tenantName} subtitle="İşletme Kurulumu">
        <ToneBadge tone="purple">Yönetimli düzenleme</ToneBadge>
      </BackHeader>
      <Notice tone="amber" className="mb-4">
        Bu sayfada yaptığınız değişiklikler doğrudan <strong>{tenantName}</strong> işletmesine kaydedilir.
      </Notice>
      <nav aria-label="İşletme kurulumu" className="mb-6 flex flex-wrap gap-1">
        {TABS.map(({ section, label }) => (
          <NavLink
            key={section}
            to={tenantSetupPath(id, section)}
            state={{ tenantName }}
            className={({ isActive }) =>
              `inline-flex min-h-10 items-center rounded-md px-4 font-medium ${isActive ? 'bg-accent-soft text-accent-ink' : 'text-muted hover:bg-sunken hover:text-ink'}`
            }
          >
            {label}
          </NavLink>
        ))}
      </nav>
      <TenantSetupProvider key={id} tenantId={id} tenantName={tenantName} restrictedModuleKeys={restrictedModuleKeys}>
        <Outlet />
      </TenantSetupProvider>
    </>
  )
}

function useRestrictedModules(id: string): ReadonlySet<string> | null {
  const { data: keys } = useQuery({
    queryKey: ['managed-setup-tenant-modules', id],
    queryFn: () => moduleAdminApi.getTenantModules(id),
    meta: { shows: ['businesses'] },
    // A refetched list with the same keys stays the same array, so that nothing below renders again.
    select: modules => modules.flatMap(({ isRestricted, moduleKey }) => (isRestricted ? moduleKey : [])).sort(),
    staleTime: 30_000,
    enabled: id !== '',
  })
  return useMemo(() => (keys ? new Set(keys) : null), [keys])
}
