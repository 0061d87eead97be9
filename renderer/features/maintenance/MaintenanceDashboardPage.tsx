/*
 * Shows the state of maintenance work at a glance: figures for the current month, today's
 * appointments, plans that are due and the month's appointment counts. One monthly report feeds
 * three tiles and the panel at the bottom, while the overdue tile and the table of due plans both
 * use duePlansQuery. Each part shows its own loading and error state, so one failed request
 * doesn't hide the others. The tables' columns are constants below the components, which works
 * because they are read only when rendering.
 */
import { useQuery } from '@tanstack/react-query'
import { AlarmClock, ReceiptText, TrendingUp, Wallet } from 'lucide-react'
import type { ReactNode } from 'react'
import {
  type DueMaintenancePlan,
  duePlansQuery,
  type MaintenanceAppointment,
  maintenanceCalendarQuery,
  monthlyReportQuery,
} from '@/services/api/maintenance'
import { type Column, DataTable } from '@/ui/DataTable'
import { KpiTile } from '@/ui/KpiTile'
import { Link } from '@/ui/Link'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { useToday } from '@/ui/useToday'
import { MONTH_NAMES } from '@/utils/dates'
import { formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { AppointmentCounts } from './AppointmentCounts'
import { dueBadge } from './planText'
import { AppointmentBadge } from './statusBadges'

export default function MaintenanceDashboardPage() {
  const today = useToday()
  // getMonth counts from 0, which fits the index into the names; the report takes months from 1,
  // hence the + 1 below. In May the two are 4 and 5.
  const month = MONTH_NAMES[today.getMonth()]
  const report = useQuery(monthlyReportQuery(today.getFullYear(), today.getMonth() + 1))
  // figureOf looks at the data before the error, so figures already loaded stay visible if a later
  // refresh fails. An empty list of plans is still an answer and shows 0 overdue, not "...".
  return (
    <>
      <PageHeader title="Bakım Paneli" subtitle="Yaklaşan bakımlar, bugünün randevuları ve aylık özet" />
      <div className="grid gap-4 cw-xs:grid-cols-2 cw-lg:grid-cols-4">
        <KpiTile
          icon={Wallet}
          label={`${month} Cirosu`}
          value={figureOf(report, ({ revenue }) => formatMoney(revenue))}
        />
        <KpiTile
          icon={TrendingUp}
          label={`${month} Kârı`}
          value={figureOf(report, ({ profit }) => formatMoney(profit))}
        />
        <KpiTile
          icon={ReceiptText}
          label="Bu Ay Tamamlanan Fiş"
          value={figureOf(report, ({ completedReceiptCount }) => completedReceiptCount ?? 0)}
        />
        <KpiTile
          icon={AlarmClock}
          tone="warning"
          label="Geciken Bakım"
          value={figureOf(useQuery(duePlansQuery()), plans => plans.filter(({ isOverdue }) => isOverdue).length)}
        />
      </div>
      <div className="my-4 grid items-start gap-4 cw-lg:grid-cols-2">
        <TodaysAppointments today={toLocalIsoDate(today)} />
        <DuePlans />
      </div>
      <Panel title={`${month} Randevu İstatistikleri`}>
        <QueryView query={report} errorText="Aylık özet yüklenemedi">
          {figures => <AppointmentCounts {...figures} />}
        </QueryView>
      </Panel>
    </>
  )
}

/** "-" after a failed request and "..." before the answer: a 0 would look like a real figure. */
const figureOf = <Data,>({ data, isError }: { data?: Data; isError: boolean }, read: (data: Data) => ReactNode) =>
  data ? read(data) : isError ? '-' : '...'

/**
 * Takes the day as text from the page, so the table follows when the page's date changes.
 */
function TodaysAppointments({ today }: { today: string }) {
  const query = useQuery({
    ...maintenanceCalendarQuery({ startDate: today, endDate: today }),
    // Start and end are the same day, so the first entry is the one wanted. If the answer has no
    // days, the empty list lets QueryView show its "empty" text.
    select: ([day]) => day?.appointments ?? [],
  })
  // The count appears only once there is data, so the title doesn't claim 0 appointments while
  // loading.
  return (
    <Panel
      title={query.data ? `Bugünün Randevuları (${query.data.length})` : 'Bugünün Randevuları'}
      actions={<PageLink to="/maintenance/calendar">Takvime Git</PageLink>}
    >
      <QueryView query={query} errorText="Randevular yüklenemedi" empty="Bugün için planlanmış bakım randevusu yok">
        {visits => <DataTable isLow label="Bugünün randevuları" rows={visits} columns={VISIT_COLUMNS} />}
      </QueryView>
    </Panel>
  )
}

/**
 * Asks for the same query as the overdue tile. TanStack Query shares one cached answer between
 * equal queries, so the tile and this table agree.
 */
const DuePlans = () => (
  <Panel title="Yaklaşan Bakımlar (30 gün)" actions={<PageLink to="/maintenance/equipment">Ekipmanlar</PageLink>}>
    <QueryView
      query={useQuery(duePlansQuery())}
      errorText="Bakım planları yüklenemedi"
      empty="30 gün içinde vadesi gelen bakım planı yok"
    >
      {plans => <DataTable isLow label="Yaklaşan bakımlar" rows={plans} columns={PLAN_COLUMNS} />}
    </QueryView>
  </Panel>
)

const PageLink = ({ to, children }: { to: string; children: string }) => (
  <Link to={to} otherwise={null} className="font-medium text-accent-ink hover:underline">
    {children}
  </Link>
)

const VISIT_COLUMNS: Column<MaintenanceAppointment>[] = [
  {
    header: 'Ekipman',
    // Customer, place and staff member share one line under the equipment name, which keeps the
    // table narrow.
    cell: ({ equipmentName, customerName, equipmentLocation, staffName }) => (
      <Named name={equipmentName} note={joined(' • ', customerName, equipmentLocation, staffName)} />
    ),
  },
  { header: 'Saat', cell: ({ startTime }) => startTime },
  { header: 'Durum', cell: ({ status, statusName }) => <AppointmentBadge value={status} label={statusName} /> },
]

const PLAN_COLUMNS: Column<DueMaintenancePlan>[] = [
  {
    header: 'Ekipman',
    cell: ({ equipmentName, customerName, equipmentLocation }) => (
      <Named name={equipmentName} note={joined(' • ', customerName, equipmentLocation)} />
    ),
  },
  {
    header: 'Sonraki Bakım',
    className: 'whitespace-nowrap',
    // The badge's colour and text both come from dueBadge, so they can't disagree. It stands under
    // the date itself.
    cell: plan => {
      const { tone, text } = dueBadge(plan)
      return (
        <span className="flex flex-col items-start gap-1 tabular-nums">
          {formatIsoDateDotted(plan.nextDueDate)}
          <ToneBadge tone={tone}>{text}</ToneBadge>
        </span>
      )
    },
  },
]

/**
 * The first cell of both tables, a name with a fainter second line, kept in one place so that they
 * look alike.
 */
const Named = ({ name, note }: { name: string; note: string }) => (
  <>
    <span className="font-medium">{name}</span>
    <span className="block text-faint text-sm">{note}</span>
  </>
)
