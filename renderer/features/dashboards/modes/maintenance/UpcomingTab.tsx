/*
 * Puts the maintenance plans that are due or overdue beside today's work orders. The two lists
 * have separate queries, so one can fail or load while the other is already shown. Plans are
 * sorted as they leave the query and get their badge from planBadge, while the work orders come
 * ready from useWorkOrdersOf.
 */
import { useQuery } from '@tanstack/react-query'
import { type DueMaintenancePlan, duePlansQuery } from '@/services/api/maintenance'
import { ModeListCard } from '@/ui/ModeListCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { useToday } from '@/ui/useToday'
import { formatIsoDateDotted } from '@/utils/days'
import { joined } from '@/utils/text'
import { stateOf } from '../../queryState'
import { ListEntry, Muted, SideBySide } from '../layout'
import { planBadge } from './planBadge'
import { useWorkOrdersOf, WorkOrders } from './WorkOrders'

export function UpcomingTab() {
  const today = useWorkOrdersOf(useToday())
  return (
    <SideBySide>
      <DuePlans />
      <WorkOrders
        title="Bugünün İş Emirleri"
        query={today}
        orders={today.data ?? []}
        errorText="Bugünün iş emirleri yüklenemedi."
        emptyText="Bugün için planlanmış iş emri yok."
      />
    </SideBySide>
  )
}

/**
 * Overdue plans lead, because their days are negative: -3 comes before 0 and 7. toSorted returns a
 * new array, so the cached one stays as it was fetched; sort would reorder it in place. Defined
 * outside the component, the function keeps its identity, and React Query doesn't run the
 * selection again on each render.
 */
const soonestFirst = (plans: DueMaintenancePlan[]) => plans.toSorted((a, b) => a.daysUntilDue - b.daysUntilDue)

function DuePlans() {
  const plans = useQuery({ ...duePlansQuery(), select: soonestFirst })
  return (
    <ModeListCard
      title="Yaklaşan & Geciken Bakımlar"
      action={<Muted>30 gün</Muted>}
      errorText="Bakım planları yüklenemedi."
      isEmpty={plans.data?.length === 0}
      emptyText="Önümüzdeki 30 günde vadesi gelen bakım yok."
      {...stateOf(plans)}
    >
      {plans.data?.map(plan => {
        const { tone, text } = planBadge(plan)
        return (
          <ListEntry
            key={plan.id}
            title={plan.equipmentName}
            aside={<ToneBadge tone={tone}>{text}</ToneBadge>}
            note={joined(
              ' · ',
              plan.customerName,
              plan.equipmentLocation,
              `vade ${formatIsoDateDotted(plan.nextDueDate)}`,
            )}
            to="/maintenance/dashboard"
          />
        )
      })}
    </ModeListCard>
  )
}
