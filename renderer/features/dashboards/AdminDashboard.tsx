import { useQuery } from '@tanstack/react-query'
import { Building, Building2, CircleCheck, CircleOff, Clock } from 'lucide-react'
import type { ComponentProps } from 'react'
import { resellerPanelQuery } from '@/services/api/resellerPanel'
import { allTenantsQuery, type TenantListItem } from '@/services/api/tenants'
import { TenantStatus } from '@/services/enums/users'
import { PageLoader } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { StatCard } from '@/ui/StatCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { Cards, Greeting, LOAD_FAILURE, MoreLink } from './homeParts'

const NEWEST_SHOWN = 5

/** The home of those who run the platform. */
export const AdminDashboard = () => (
  <>
    <Greeting />
    <QueryView query={useQuery(allTenantsQuery())} loading={<PageLoader />} {...LOAD_FAILURE}>
      {tenants => <Businesses tenants={tenants} />}
    </QueryView>
  </>
)

function Businesses({ tenants }: { tenants: readonly TenantListItem[] }) {
  const count = (status: TenantStatus) => tenants.filter(tenant => tenant.status === status).length
  const newest = tenants.toSorted((a, b) => b.createdAt.localeCompare(a.createdAt)).slice(0, NEWEST_SHOWN)
  return (
    <>
      <Cards>
        <StatCard title="Toplam İşletme" value={tenants.length} icon={Building2} link="/tenants" />
        <StatCard title="Aktif İşletmeler" value={count(TenantStatus.Active)} icon={CircleCheck} />
        <StatCard title="Askidaki İşletmeler" value={count(TenantStatus.Suspended)} icon={CircleOff} />
        <StatCard title="Bekleyen İşletmeler" value={count(TenantStatus.PendingApproval)} icon={Clock} />
      </Cards>
      <Panel
        title="Son Eklenen İşletmeler"
        actions={<MoreLink to="/tenants" />}
        empty={newest.length === 0 && 'Henuz işletme eklenmemis'}
      >
        <ul className="divide-y divide-line">
          {newest.map(({ id, name, contactEmail, status }) => (
            <li key={id} className="flex items-center gap-3 py-3">
              <span className="flex size-10 shrink-0 items-center justify-center rounded-full bg-accent-soft text-accent-ink">
                <Building size={18} aria-hidden />
              </span>
              <span className="min-w-0 flex-1">
                <span className="block font-medium wrap-anywhere">{name}</span>
                <span className="block truncate text-faint text-sm" title={contactEmail ?? undefined}>
                  {contactEmail}
                </span>
              </span>
              <ToneBadge {...statusBadge(status)} />
            </li>
          ))}
        </ul>
      </Panel>
    </>
  )
}

/** Of a business that has just come: whatever isn't decided yet waits. */
function statusBadge(status: TenantStatus): ComponentProps<typeof ToneBadge> {
  if (status === TenantStatus.Active) return { tone: 'green', children: 'Aktif' }
  if (status === TenantStatus.Suspended) return { tone: 'red', children: 'Askida' }
  return { tone: 'amber', children: 'Bekliyor' }
}

/** The home of those who sell the program under a brand of their own. */
export const ResellerDashboard = () => (
  <>
    <Greeting />
    <QueryView query={useQuery(resellerPanelQuery())} loading={<PageLoader />} {...LOAD_FAILURE}>
      {({ reseller, stats }) => (
        <>
          {reseller && (
            <section className="mb-4 flex flex-wrap items-center gap-4 rounded-lg border border-line bg-surface p-4">
              <Building2 size={28} aria-hidden className="text-accent-ink" />
              <div className="min-w-0 flex-1">
                <h2 className="font-semibold text-lg wrap-anywhere">{reseller.brandName || reseller.name}</h2>
                <p className="text-muted">Bayi Paneli</p>
              </div>
              <MoreLink to="/reseller/settings">Bayi Ayarları</MoreLink>
            </section>
          )}
          <Cards>
            <StatCard title="Toplam İşletme" value={stats?.totalTenants ?? 0} icon={Building2} link="/tenants" />
            <StatCard title="Aktif İşletmeler" value={stats?.activeTenants ?? 0} icon={CircleCheck} />
            <StatCard title="Askıdaki İşletmeler" value={stats?.suspendedTenants ?? 0} icon={CircleOff} />
          </Cards>
        </>
      )}
    </QueryView>
  </>
)
