/*
 * Draws the consulting dashboard from one query, polled at the pace of `everyMinute`.
 * `ConsultingDashboard` first checks the modules and mounts `Cases` only if one of them gives
 * access. `Cases` runs the query, draws the stages, deadlines and activities itself, and passes
 * the card figures on to `Figures`. All parts share one loading and error state, so they can't
 * disagree about whether the data has arrived.
 */
import { useQuery } from '@tanstack/react-query'
import { Activity, CalendarClock, FileWarning, FolderOpen, HandCoins, TriangleAlert } from 'lucide-react'
import { Bar, BarChart, Cell } from 'recharts'
import { PRIORITY_TONES } from '@/features/consulting/priority'
import {
  type ConsultingDashboard as Answer,
  consultingDashboardQuery,
  type UpcomingDeadline,
} from '@/services/api/consultingReports'
import { ChartCard } from '@/ui/ChartCard'
import { chartTheme, unitTooltipAs } from '@/ui/chartTheme'
import { KpiTile } from '@/ui/KpiTile'
import { ModeListCard } from '@/ui/ModeListCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { formatCompactLira, formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { everyMinute, stateOf } from '../../queryState'
import { Axes } from '../chartParts'
import { ModeDashboardMessage } from '../DashboardBoxes'
import { reachesAny } from '../DashboardTabs'
import { ListEntry, SideBySide, Tiles } from '../layout'
import type { ModeDashboardProps } from '../modeDashboards'

/**
 * The list is cut, not sorted: the first ten stages in the order of the answer are drawn, and
 * later ones don't appear in the chart.
 */
const MOST_STAGES = 10

/**
 * Either of the two modules is enough. `consulting_payments` alone isn't: it only adds to the
 * tiles of someone who already has access.
 */
export const ConsultingDashboard = ({ moduleKeys }: ModeDashboardProps) =>
  reachesAny(moduleKeys, ['consulting_dashboard', 'consulting_cases']) ? (
    <Cases hasPayments={moduleKeys.has('consulting_payments')} />
  ) : (
    <ModeDashboardMessage text="Danışmanlık modülüne erişiminiz yok. Modül ayarlarını kontrol edin." />
  )

/**
 * A component of its own because hooks can't be called conditionally. With the query in
 * `ConsultingDashboard`, the request would be sent even when only the message is shown.
 */
function Cases({ hasPayments }: { hasPayments: boolean }) {
  const dashboard = useQuery({ ...consultingDashboardQuery(), ...everyMinute })
  // The lists default to empty, so they can be mapped before the answer arrives. `cards` has no
  // default and stays undefined until then.
  const { cards, stageDistribution = [], upcomingDeadlines = [], recentActivities = [] } = dashboard.data ?? {}
  const state = stateOf(dashboard)
  // Bars and cells are both made from this list, so the cell at an index colours the bar at the
  // same index. A stage without a colour takes one from the palette by its index, starting over at
  // the end: with six colours, index 7 gets the colour at index 1.
  const stages = stageDistribution.slice(0, MOST_STAGES)
  // Deadlines are keyed by case, which relies on a case occurring only once among them. Activities
  // can repeat a case and even a time, so their key includes the index.
  return (
    <div className="flex min-w-0 flex-col gap-4">
      <Figures cards={cards} hasPayments={hasPayments} state={state} />
      <ChartCard
        title="Aşama Dağılımı"
        subtitle="Dosyaların bulunduğu aşamalar (dosya adedi)"
        errorText="Danışmanlık paneli yüklenemedi."
        isEmpty={stages.length === 0}
        emptyText="Henüz aşamalara dağılmış dosya yok."
        {...state}
      >
        <BarChart data={stages.map(stage => ({ ...stage, label: stage.stageName }))}>
          <Axes shows="counts" over="names" tooltip={unitTooltipAs('dosya', 'Dosya adedi')} />
          <Bar dataKey="caseCount" name="Dosya adedi">
            {stages.map(({ stageId, color }, index) => (
              <Cell key={stageId} fill={color || chartTheme.colors[index % chartTheme.colors.length]} />
            ))}
          </Bar>
        </BarChart>
      </ChartCard>
      <SideBySide>
        <ModeListCard
          title="Yaklaşan Son Tarihler"
          errorText="Son tarihler yüklenemedi."
          isEmpty={upcomingDeadlines.length === 0}
          emptyText="Yaklaşan son tarih yok."
          {...state}
        >
          {upcomingDeadlines.map(row => (
            <ListEntry
              key={row.caseId}
              title={row.title}
              aside={<DeadlineBadge {...row} />}
              note={joined(
                ' · ',
                `#${row.caseNo}`,
                row.customerName,
                row.currentStageName,
                formatIsoDateDotted(row.deadlineDate),
              )}
              to={`/consulting/cases/${row.caseId}`}
            />
          ))}
        </ModeListCard>
        <ModeListCard
          title="Son Hareketler"
          action={<Activity size={16} aria-hidden className="text-faint" />}
          errorText="Son hareketler yüklenemedi."
          isEmpty={recentActivities.length === 0}
          emptyText="Henüz hareket yok."
          {...state}
        >
          {recentActivities.map((event, index) => (
            <ListEntry
              key={`${event.occurredAt}-${index}`}
              title={event.caseTitle}
              aside={<ToneBadge tone="gray">{event.typeName}</ToneBadge>}
              note={joined(' · ', `#${event.caseNo}`, event.description, event.actorName)}
              to={`/consulting/cases/${event.caseId}`}
            />
          ))}
        </ModeListCard>
      </SideBySide>
    </div>
  )
}

/**
 * The sign decides first: -3 gives "3 gün gecikti" in red whatever the priority. A deadline today
 * has 0 days left and doesn't count as late; it gets the tone of its priority, or gray if that has
 * none.
 */
const DeadlineBadge = ({ daysRemaining, priority }: UpcomingDeadline) =>
  daysRemaining < 0 ? (
    <ToneBadge tone="red">{-daysRemaining} gün gecikti</ToneBadge>
  ) : (
    <ToneBadge tone={PRIORITY_TONES[priority] ?? 'gray'}>{daysRemaining} gün kaldı</ToneBadge>
  )

interface FiguresProps extends Pick<Answer, 'cards'> {
  /**
   * Shows the two overdue tiles, and decides where the tile of this month's collections leads:
   * without the payments module it opens the cases.
   */
  hasPayments: boolean
  state: ReturnType<typeof stateOf>
}

function Figures({ cards, hasPayments, state }: FiguresProps) {
  // Zero means either that nothing is overdue or that there is no answer yet; `state` tells the
  // tiles which.
  const overdue = cards?.overduePaymentCount ?? 0
  // Shared by the tiles for count and amount, so both take their tone from the count: two overdue
  // payments turn both negative. `as const` keeps the tone a literal type instead of widening it
  // to `string`.
  const overdueTile = { tone: overdue > 0 ? 'negative' : 'positive', to: '/consulting/payments', ...state } as const
  return (
    <Tiles>
      <KpiTile
        label="Aktif Dosya"
        value={cards?.activeCaseCount ?? 0}
        hint={`Bu ay ${cards?.openedThisMonthCount ?? 0} açıldı · ${cards?.closedThisMonthCount ?? 0} kapandı`}
        tone="info"
        icon={FolderOpen}
        to="/consulting/cases"
        {...state}
      />
      <KpiTile
        label="Bugünkü Randevu"
        value={cards?.todayAppointmentCount ?? 0}
        hint="Danışmanlık görüşmeleri"
        tone={cards?.todayAppointmentCount ? 'warning' : 'neutral'}
        icon={CalendarClock}
        to="/consulting/appointments"
        {...state}
      />
      <KpiTile
        label="Bekleyen Evrak"
        value={cards?.pendingDocumentCount ?? 0}
        hint="Eksik/onay bekleyen"
        tone={cards?.pendingDocumentCount ? 'warning' : 'positive'}
        icon={FileWarning}
        to="/consulting/documents"
        {...state}
      />
      <KpiTile
        label="Bu Ay Tahsilat"
        value={formatCompactLira(cards?.collectedThisMonth)}
        hint={formatMoney(cards?.collectedThisMonth)}
        tone="positive"
        icon={HandCoins}
        to={hasPayments ? '/consulting/payments' : '/consulting/cases'}
        {...state}
      />
      {hasPayments && (
        <>
          <KpiTile
            label="Gecikmiş Taksit"
            value={overdue}
            hint={`Toplam ${formatMoney(cards?.overduePaymentAmount)}`}
            icon={TriangleAlert}
            {...overdueTile}
          />
          <KpiTile
            label="Gecikmiş Tutar"
            value={formatCompactLira(cards?.overduePaymentAmount)}
            hint="Vadesi geçmiş tahsilat"
            icon={TriangleAlert}
            {...overdueTile}
          />
        </>
      )}
    </Tiles>
  )
}
