/*
 * Builds the home pages of administrators and of resellers from the same cards. The
 * administrators' page gets the newest businesses and the total from one query, then counts three
 * statuses with a query for each. The resellers' page takes its figures from a single panel query;
 * a missing figure is shown as 0, and the brand section is left out when there is no reseller. In
 * both, QueryView hands the loaded data to a function that renders the content.
 */
import { useQuery } from '@tanstack/react-query'
import { Building, Building2, CircleCheck, CircleOff, Clock } from 'lucide-react'
import type { ComponentProps } from 'react'
import { resellerPanelQuery } from '@/services/api/resellerPanel'
import { firstTenantsQuery, type TenantListItem, tenantCountQuery } from '@/services/api/tenants'
import { TenantStatus } from '@/services/enums/users'
import { PageLoader } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { StatCard } from '@/ui/StatCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { Cards, Greeting, LOAD_FAILURE, MoreLink } from './homeParts'
import { stateOf } from './queryState'

/**
 * Size of the requested list. Businesses renders what it receives and doesn't cut the list again.
 */
const NEWEST_SHOWN = 5

/** The home of the platform's administrators. */
export const AdminDashboard = () => (
  <>
    <Greeting />
    <QueryView query={useQuery(firstTenantsQuery(NEWEST_SHOWN))} loading={<PageLoader />} {...LOAD_FAILURE}>
      {({ items, totalCount }) => <Businesses newest={items} total={totalCount} />}
    </QueryView>
  </>
)

/**
 * The total comes from the answer's count, not from the length of the list: with 200 businesses,
 * the card shows 200 above a list of 5. The status cards fetch their own numbers once this part is
 * rendered.
 */
function Businesses({ newest, total }: { newest: readonly TenantListItem[]; total: number }) {
  return (
    <>
      <Cards>
        <StatCard title="Toplam İşletme" value={total} icon={Building2} link="/tenants" />
        <StatusCount title="Aktif İşletmeler" status={TenantStatus.Active} icon={CircleCheck} />
        <StatusCount title="Askidaki İşletmeler" status={TenantStatus.Suspended} icon={CircleOff} />
        <StatusCount title="Bekleyen İşletmeler" status={TenantStatus.PendingApproval} icon={Clock} />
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

/**
 * Picking the types from StatCard keeps title and icon in step with that component. The status is
 * added because it selects the query and is not passed on to the card.
 */
type StatusCountProps = Pick<ComponentProps<typeof StatCard>, 'title' | 'icon'> & { status: TenantStatus }

/**
 * A component of its own for each status gives each count its own query. A slow or failed count
 * affects its own card and leaves the others and the list in place.
 */
function StatusCount({ status, ...card }: StatusCountProps) {
  const count = useQuery(tenantCountQuery(status))
  // The data is undefined until the count has arrived, so the query's state goes to the card along
  // with it. The remaining props are only title and icon, and spreading them last can't replace
  // the value.
  return <StatCard value={count.data} {...stateOf(count)} {...card} />
}

/** Status of a new business. Any status but active and suspended is shown as waiting. */
function statusBadge(status: TenantStatus): ComponentProps<typeof ToneBadge> {
  // The result is spread into ToneBadge, which is why the text is given as children.
  if (status === TenantStatus.Active) return { tone: 'green', children: 'Aktif' }
  if (status === TenantStatus.Suspended) return { tone: 'red', children: 'Askida' }
  return { tone: 'amber', children: 'Bekliyor' }
}

/** The home of resellers, who sell the program under their own brand. */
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
