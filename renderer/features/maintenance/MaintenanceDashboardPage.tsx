import { useQuery } from '@tanstack/react-query'
import { AlarmClock, ReceiptText, TrendingUp, Wallet } from 'lucide-react'
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { duePlansQuery, maintenanceCalendarQuery, monthlyReportQuery } from '@/services/api/maintenance'
import { KpiTile } from '@/ui/KpiTile'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { MONTH_NAMES } from '@/utils/dates'
import { formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { AppointmentCounts } from './AppointmentCounts'
import { dueBadge } from './planText'
import { AppointmentBadge } from './statusBadges'
import { dotted } from './texts'

export default function MaintenanceDashboardPage() {
  const now = new Date()
  const month = MONTH_NAMES[now.getMonth()]
  const report = useQuery(monthlyReportQuery(now.getFullYear(), now.getMonth() + 1))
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
        <TodaysAppointments today={toLocalIsoDate(now)} />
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

/** A failed read is no zero. */
const figureOf = <Data,>({ data, isError }: { data?: Data; isError: boolean }, read: (data: Data) => ReactNode) =>
  data ? read(data) : isError ? '-' : '...'

function TodaysAppointments({ today }: { today: string }) {
  const query = useQuery(maintenanceCalendarQuery({ startDate: today, endDate: today }))
  const count = query.data?.[0]?.appointments.length ?? 0
  return (
    <Panel
      title={query.data ? `Bugünün Randevuları (${count})` : 'Bugünün Randevuları'}
      actions={<PageLink to="/maintenance/calendar">Takvime Git</PageLink>}
    >
      <QueryView query={query} errorText="Randevular yüklenemedi">
        {([day]) => (
          <Rows empty="Bugün için planlanmış bakım randevusu yok">
            {(day?.appointments ?? []).map(visit => (
              <Row
                key={visit.id}
                title={visit.equipmentName}
                note={dotted(visit.customerName, visit.equipmentLocation, visit.staffName)}
              >
                {visit.startTime}
                <AppointmentBadge value={visit.status} label={visit.statusName} />
              </Row>
            ))}
          </Rows>
        )}
      </QueryView>
    </Panel>
  )
}

const DuePlans = () => (
  <Panel title="Yaklaşan Bakımlar (30 gün)" actions={<PageLink to="/maintenance/equipment">Ekipmanlar</PageLink>}>
    <QueryView query={useQuery(duePlansQuery())} errorText="Bakım planları yüklenemedi">
      {plans => (
        <Rows empty="30 gün içinde vadesi gelen bakım planı yok">
          {plans.map(plan => {
            const { tone, text } = dueBadge(plan)
            return (
              <Row key={plan.id} title={plan.equipmentName} note={dotted(plan.customerName, plan.equipmentLocation)}>
                {formatIsoDateDotted(plan.nextDueDate)}
                <ToneBadge tone={tone}>{text}</ToneBadge>
              </Row>
            )
          })}
        </Rows>
      )}
    </QueryView>
  </Panel>
)

const PageLink = ({ to, children }: { to: string; children: string }) => (
  <Link to={to} className="font-medium text-accent-ink hover:underline">
    {children}
  </Link>
)

const Rows = ({ empty, children }: { empty: string; children: ReactNode[] }) =>
  children.length > 0 ? (
    <ul className="max-h-96 divide-y divide-line overflow-y-auto">{children}</ul>
  ) : (
    <p className="py-6 text-center text-faint">{empty}</p>
  )

const Row = ({ title, note, children }: { title: string; note: string; children: ReactNode }) => (
  <li className="flex items-center gap-3 py-2">
    <div className="min-w-0 flex-1 wrap-anywhere">
      <p className="font-medium">{title}</p>
      <p className="text-faint text-sm">{note}</p>
    </div>
    <span className="flex flex-col items-end gap-1 whitespace-nowrap text-sm tabular-nums">{children}</span>
  </li>
)
