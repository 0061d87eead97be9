/*
 * Shows the appointments of a beauty business: key figures, today's agenda beside the upcoming
 * appointments, and a trend chart below. Each block runs its own query and passes the outcome
 * through stateOf to its card, so one failed request leaves the other blocks usable. The figures
 * and both lists refresh by everyMinute, the chart by everyFiveMinutes. Tiles and list entries
 * lead to the full pages.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarCheck, CalendarClock, Clock, Gauge, Wallet } from 'lucide-react'
import { Bar, BarChart, Legend } from 'recharts'
import { APPOINTMENT_STATUS_COLORS } from '@/features/salon/appointmentStatus'
import {
  type DashboardAppointment,
  dashboardStatsQuery,
  todayAppointmentsQuery,
  upcomingAppointmentsQuery,
} from '@/services/api/dashboard'
import { appointmentDaysQuery } from '@/services/api/reports'
import { ChartCard } from '@/ui/ChartCard'
import { chartTheme } from '@/ui/chartTheme'
import { KpiTile } from '@/ui/KpiTile'
import { ModeListCard } from '@/ui/ModeListCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { useToday } from '@/ui/useToday'
import { formatDayShortMonth, formatHourMinute, formatIsoDateDotted, lastDaysRange } from '@/utils/days'
import { formatCompactLira, formatMoney } from '@/utils/money'
import { finiteOrZero, formatNumber } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { everyFiveMinutes, everyMinute, stateOf } from '../../queryState'
import { Axes } from '../chartParts'
import { ListEntry, Muted, SideBySide, Tiles } from '../layout'

/**
 * Used for both the requested range and the chart's subtitle, so the two can't disagree.
 */
const TREND_DAYS = 30

export const AgendaTab = () => (
  <>
    <Figures />
    <SideBySide>
      <TodaysAgenda />
      <Upcoming />
    </SideBySide>
    <Trend />
  </>
)

function Figures() {
  // One query feeds all the tiles, so they load, fail and refresh together. The refresh options
  // are spread last and thus win over equal options of the query itself.
  const stats = useQuery({ ...dashboardStatsQuery(), ...everyMinute })
  // Before the first answer the counts fall back to 0. If revenueHidden is set, the revenue tile
  // shows a dash and names the missing permission, because a zero would read as a day without
  // sales.
  const { data } = stats
  // Also sets the tile's tone: 0 is neutral, and 1 or more turns it into a warning.
  const pending = data?.pendingAppointments ?? 0
  const state = stateOf(stats)
  return (
    <Tiles>
      <KpiTile
        label="Bugünkü Randevu"
        value={data?.todayAppointments ?? 0}
        hint={`Bu hafta ${data?.weekAppointments ?? 0}`}
        tone="info"
        icon={CalendarCheck}
        to="/appointments"
        {...state}
      />
      <KpiTile
        label="Bekleyen Randevu"
        value={pending}
        hint="Onay/işlem bekleyen"
        tone={pending > 0 ? 'warning' : 'neutral'}
        icon={CalendarClock}
        to="/appointments"
        {...state}
      />
      <KpiTile
        label="Bugünkü Ciro"
        value={data?.revenueHidden ? '—' : formatCompactLira(data?.todayRevenue)}
        hint={data?.revenueHidden ? 'Görüntüleme yetkiniz yok' : `Bu ay ${formatCompactLira(data?.monthRevenue)}`}
        tone="positive"
        icon={Wallet}
        to="/transactions"
        {...state}
      />
      <KpiTile
        label="Doluluk Oranı"
        value={`%${formatNumber(finiteOrZero(data?.occupancyRate))}`}
        hint={`${data?.staffCount ?? 0} personel`}
        icon={Gauge}
        to="/appointments"
        {...state}
      />
    </Tiles>
  )
}

/**
 * Uses || rather than ??, so an empty name gets the placeholder too.
 */
const customerOf = ({ customerName }: DashboardAppointment) => customerName || 'Müşteri yok'
/**
 * Two services are joined as "Kesim, Fön". A missing list gives undefined and an empty one an
 * empty text; both fall through to chairName.
 */
const servicesText = ({ services, chairName }: DashboardAppointment) => services?.join(', ') || chairName

function TodaysAgenda() {
  // Sorting in select leaves the cached answer untouched. Since inOrderOfTime is the same function
  // on each render, the query can reuse the sorted list until the data changes. The constant is
  // declared further down, which works because it is read only when the component renders.
  const today = useQuery({
    ...todayAppointmentsQuery(),
    ...everyMinute,
    select: inOrderOfTime,
  })
  // While nothing is loaded the length is undefined, not 0, so the empty text can't appear before
  // an answer has arrived.
  return (
    <ModeListCard
      title="Bugünün Ajandası"
      action={today.data && <Muted>{today.data.length} randevu</Muted>}
      errorText="Bugünün randevuları yüklenemedi."
      isEmpty={today.data?.length === 0}
      emptyText="Bugün için randevu yok."
      {...stateOf(today)}
    >
      {today.data?.map(appointment => (
        <ListEntry
          key={appointment.id}
          title={
            <>
              <ToneBadge tone="gray" className="mr-2">
                <Clock size={12} aria-hidden />
                {formatHourMinute(appointment.startTime)}
              </ToneBadge>
              {customerOf(appointment)}
            </>
          }
          aside={
            <ToneBadge tone={APPOINTMENT_STATUS_COLORS[appointment.status] ?? 'gray'}>
              {appointment.statusName}
            </ToneBadge>
          }
          note={joined(' · ', servicesText(appointment), appointment.staffName, formatMoney(appointment.totalAmount))}
          to="/appointments"
        />
      ))}
    </ModeListCard>
  )
}

/**
 * Works on a copy, as the array belongs to the query cache. The times are compared as text, which
 * relies on hours with two digits: "09:30" sorts before "14:00", but "9:30" would come after it.
 * Appointments at the same time keep their order.
 */
const inOrderOfTime = (appointments: DashboardAppointment[]) =>
  appointments.toSorted((a, b) => formatHourMinute(a.startTime).localeCompare(formatHourMinute(b.startTime)))

/**
 * Unlike today's agenda, the entries keep the order in which the query delivers them, and each
 * shows its date beside the time.
 */
function Upcoming() {
  const upcoming = useQuery({ ...upcomingAppointmentsQuery(), ...everyMinute })
  return (
    <ModeListCard
      title="Yaklaşan Randevular"
      errorText="Yaklaşan randevular yüklenemedi."
      isEmpty={upcoming.data?.length === 0}
      emptyText="Yaklaşan randevu yok."
      {...stateOf(upcoming)}
    >
      {upcoming.data?.map(appointment => (
        <ListEntry
          key={appointment.id}
          title={customerOf(appointment)}
          aside={`${formatIsoDateDotted(appointment.appointmentDate)} ${formatHourMinute(appointment.startTime)}`}
          note={joined(' · ', servicesText(appointment), appointment.staffName)}
          to="/appointments"
        />
      ))}
    </ModeListCard>
  )
}

function Trend() {
  // With `retry: false` the error text appears after the first failed request. By default the
  // query would try three more times first, which doesn't help a user who lacks the permission
  // that the text mentions.
  const days = useQuery({
    ...appointmentDaysQuery(lastDaysRange(TREND_DAYS, useToday())),
    ...everyFiveMinutes,
    retry: false,
  })
  // The bars share one stackId and so form a single column per day: 5 completed, 2 cancelled and 1
  // missed appointment give a column of 8. The short date label is added to a copy of each row,
  // not to the cached one.
  return (
    <ChartCard
      title="Randevu Trendi"
      subtitle={`Son ${TREND_DAYS} gün — tamamlanan / iptal / gelmedi`}
      errorText="Randevu trendi yüklenemedi (rapor modülü izni gerekebilir)."
      isEmpty={days.data?.length === 0}
      {...stateOf(days)}
    >
      <BarChart data={days.data?.map(day => ({ ...day, label: formatDayShortMonth(day.date) }))}>
        <Axes shows="counts" />
        <Legend {...chartTheme.legend} />
        <Bar stackId="day" dataKey="completed" name="Tamamlanan" fill={chartTheme.colors[1]} />
        <Bar stackId="day" dataKey="cancelled" name="İptal" fill={chartTheme.colors[3]} />
        <Bar stackId="day" dataKey="noShow" name="Gelmedi" fill={chartTheme.colors[7]} />
      </BarChart>
    </ChartCard>
  )
}
