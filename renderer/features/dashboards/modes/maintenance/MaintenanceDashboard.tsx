/*
 * Shows the maintenance work that is due and the money made in a chosen month.
 * `MaintenanceDashboard` holds the choice and passes it to the tiles, the calendar tab and the
 * summary below either tab, so they change month together. `Figures` polls the due plans, today's
 * work orders and the monthly report; `MonthSummary` reads that same report.
 */
import { useQuery } from '@tanstack/react-query'
import { AlarmClock, CalendarDays, ClipboardList, TrendingUp, Wallet } from 'lucide-react'
import { duePlansQuery, monthlyReportQuery } from '@/services/api/maintenance'
import { KpiTile } from '@/ui/KpiTile'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { useToday } from '@/ui/useToday'
import { MONTH_NAMES } from '@/utils/dates'
import { type Month, monthAndDayOf } from '@/utils/days'
import { formatCompactLira, formatMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'
import { everyFiveMinutes, everyMinute, stateOf } from '../../queryState'
import { DashboardTabs } from '../DashboardTabs'
import { Tiles } from '../layout'
import type { ModeDashboardProps } from '../modeDashboards'
import { MonthTab } from './MonthTab'
import { UpcomingTab } from './UpcomingTab'
import { useWorkOrdersOf } from './WorkOrders'

const MODULES = ['maintenance']

const TABS = [
  { key: 'upcoming', label: 'Önümüzdeki İşler', modules: MODULES },
  { key: 'calendar', label: 'İş Emri Takvimi', icon: CalendarDays, modules: MODULES },
] as const

/** Upcoming work of a business that maintains its customers' equipment, and its calendar of work orders. */
export function MaintenanceDashboard({ moduleKeys }: ModeDashboardProps) {
  /** Chosen month and day. The money tiles show the month. */
  const calendar = useCalendarFilters(monthAndDayOf)
  // The choice is kept above the tabs, so it outlasts a switch between them and also reaches the
  // header.
  return (
    <DashboardTabs
      theme="maintenance"
      label="Bakım dashboard sekmeleri"
      tabs={TABS}
      moduleKeys={moduleKeys}
      noAccess="Bakım & Takip modülüne erişiminiz yok. Modül ayarlarını kontrol edin."
      header={<Figures month={calendar.filters} />}
    >
      {tab => (
        <>
          {tab === 'calendar' ? <MonthTab calendar={calendar} /> : <UpcomingTab />}
          <MonthSummary month={calendar.filters} />
        </>
      )}
    </DashboardTabs>
  )
}

function Figures({ month }: { month: Month }) {
  const plans = useQuery({ ...duePlansQuery(), ...everyFiveMinutes })
  // Follows today rather than the chosen month, so browsing the calendar doesn't change this tile.
  const today = useWorkOrdersOf(useToday(), everyMinute)
  // Months count from 0 here, as the lookup in `MONTH_NAMES` needs, but from 1 in the report:
  // December is 11 here and 12 in the request.
  const report = useQuery({ ...monthlyReportQuery(month.year, month.month + 1), ...everyFiveMinutes })
  // Overdue plans are part of the due plans: with five plans, two of them overdue, the tile shows
  // 2 and its hint 5.
  const overdue = plans.data?.filter(({ isOverdue }) => isOverdue).length ?? 0
  const { revenue, cost, profit, completedReceiptCount } = report.data ?? {}
  return (
    <Tiles>
      <KpiTile
        label="Geciken Bakım"
        value={overdue}
        hint={`${plans.data?.length ?? 0} plan 30 gün içinde`}
        tone={overdue > 0 ? 'negative' : 'positive'}
        icon={AlarmClock}
        to="/maintenance/dashboard"
        {...stateOf(plans)}
      />
      <KpiTile
        label="Bugünkü İş Emri"
        value={today.data?.length ?? 0}
        hint="Bakım randevusu"
        tone={today.data?.length ? 'info' : 'neutral'}
        icon={ClipboardList}
        to="/maintenance/calendar"
        {...stateOf(today)}
      />
      <KpiTile
        label={`${MONTH_NAMES[month.month]} Cirosu`}
        value={formatCompactLira(revenue)}
        hint={`${completedReceiptCount ?? 0} tamamlanan fiş`}
        tone="positive"
        icon={Wallet}
        to="/maintenance/reports"
        {...stateOf(report)}
      />
      <KpiTile
        label="Aylık Kâr"
        value={formatCompactLira(profit)}
        hint={`Maliyet ${formatCompactLira(cost)}`}
        tone={finiteOrZero(profit) < 0 ? 'negative' : 'positive'}
        icon={TrendingUp}
        to="/maintenance/reports"
        {...stateOf(report)}
      />
    </Tiles>
  )
}

function MonthSummary({ month }: { month: Month }) {
  // Needs the same arguments as the report in `Figures` to share its cached answer. Polling there
  // keeps this text up to date too.
  const { data } = useQuery(monthlyReportQuery(month.year, month.month + 1))
  // Stays silent while loading or without an answer, as the tiles already show the state of the
  // same report.
  if (!data) return null
  return (
    <p className="text-faint text-sm">
      {MONTH_NAMES[month.month]} {month.year} özeti: ciro {formatMoney(data.revenue)} · maliyet {formatMoney(data.cost)}{' '}
      · kâr {formatMoney(data.profit)} (servis fişi tabanlı; kasa hareketlerinden ayrıdır).
    </p>
  )
}
