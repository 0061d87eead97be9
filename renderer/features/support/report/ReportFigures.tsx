/*
 * Lays out a loaded ticket report from top to bottom: counts per status, average durations, three
 * breakdowns, a table by business and the daily trend. It fetches nothing and keeps no state;
 * everything comes from `report`. Labels and tones are looked up in the badge styles, so a status
 * looks the same here as in the ticket list. `Breakdown` measures its rows against the report's
 * total, and panels without rows show `NOTHING`.
 */
import type { SupportTicketReport } from '@/services/api/supportTickets'
import { SupportTicketStatus } from '@/services/enums/support'
import { DataTable } from '@/ui/DataTable'
import { Panel } from '@/ui/Panel'
import { type BadgeTone, ToneDot } from '@/ui/ToneBadge'
import { percentOf } from '@/utils/numbers'
import { supportTicketCategoryStyle, supportTicketPriorityStyle, supportTicketStatusStyle } from '../badges'
import { DailyChart } from './DailyChart'
import { formatDurationMinutes } from './reportRules'

/**
 * Passed as `empty` to the panels. With rows present the expression `length === 0 && NOTHING` is
 * `false` instead.
 */
const NOTHING = 'Bu aralıkta kayıt yok.'

export function ReportFigures({ report }: { report: SupportTicketReport }) {
  // A list left out of the answer becomes an empty one, so its panel shows the empty text instead
  // of failing on `length` or `map`. The defaults stand in for `undefined`, not for `null`.
  const { totalTickets = 0, byStatus = [], byCategory = [], byPriority = [], byTenant = [], daily = [] } = report
  const { Open, InProgress, WaitingCustomer, Resolved, Closed, Cancelled } = SupportTicketStatus
  // The order here is the order on screen. Together with the total these make seven figures, which
  // fill one row of the widest grid, `grid-cols-7`; another status would need that class changed
  // too.
  const counts = [
    [Open, report.openTickets],
    [InProgress, report.inProgressTickets],
    [WaitingCustomer, report.waitingCustomerTickets],
    [Resolved, report.resolvedTickets],
    [Closed, report.closedTickets],
    [Cancelled, report.cancelledTickets],
  ] as const
  return (
    <div className="space-y-4">
      <p className="text-faint text-sm">
        Tarih kırılımları <strong>UTC</strong> gününe göre hesaplanır.
      </p>
      <div className="grid grid-cols-2 gap-3 cw-sm:grid-cols-4 cw-xl:grid-cols-7">
        <Figure label="Toplam Talep" value={totalTickets} />
        {counts.map(([status, count = 0]) => {
          // `count` falls back to 0 above, so a figure left out of the answer is still shown.
          const { label, tone } = supportTicketStatusStyle(status)
          return <Figure key={status} label={label} value={count} tone={tone} />
        })}
      </div>
      <div className="grid gap-3 cw-sm:grid-cols-2">
        <Figure label="Ortalama İlk Yanıt Süresi" value={formatDurationMinutes(report.avgFirstResponseMinutes)} />
        <Figure label="Ortalama Çözüm Süresi" value={formatDurationMinutes(report.avgResolutionMinutes)} />
      </div>
      <div className="grid gap-4 cw-lg:grid-cols-3">
        <Breakdown
          title="Duruma Göre"
          total={totalTickets}
          rows={byStatus.map(row => ({ ...row, style: supportTicketStatusStyle(row.status) }))}
        />
        <Breakdown
          title="Kategoriye Göre"
          total={totalTickets}
          rows={byCategory.map(row => ({ ...row, style: supportTicketCategoryStyle(row.category) }))}
        />
        <Breakdown
          title="Önceliğe Göre"
          total={totalTickets}
          rows={byPriority.map(row => ({ ...row, style: supportTicketPriorityStyle(row.priority) }))}
        />
      </div>
      <Panel title="İşletmeye Göre" empty={byTenant.length === 0 && NOTHING}>
        <DataTable
          label="İşletmeye göre talepler"
          rows={byTenant}
          rowKey={({ tenantId }) => tenantId}
          columns={[
            { header: 'İşletme', cell: ({ tenantName }) => tenantName || '-' },
            { header: 'Toplam', className: 'text-right tabular-nums', cell: ({ count }) => count },
            {
              header: 'Açık',
              className: 'text-right tabular-nums',
              // Open tickets stand out in blue, and a 0 is faint so that the eye can skip it.
              cell: ({ openCount = 0 }) => (
                <span className={openCount > 0 ? 'font-medium text-blue-ink' : 'text-faint'}>{openCount}</span>
              ),
            },
          ]}
        />
      </Panel>
      <Panel title="Günlük Eğilim (UTC)" empty={daily.length === 0 && NOTHING}>
        <DailyChart days={daily} />
      </Panel>
    </div>
  )
}

/**
 * The class names are written out because Tailwind generates just those it finds whole in the
 * source. One put together as `text-${tone}-ink` could end up without a style.
 */
const INKS: Partial<Record<BadgeTone, string>> = {
  blue: 'text-blue-ink',
  amber: 'text-amber-ink',
  purple: 'text-purple-ink',
  green: 'text-green-ink',
  gray: 'text-gray-ink',
  red: 'text-red-ink',
}

/**
 * `value` may be text as well, for durations that are already formatted. Without a `tone` the
 * number keeps the inherited colour.
 */
const Figure = ({ label, value, tone }: { label: string; value: number | string; tone?: BadgeTone }) => (
  <div className="rounded-lg border border-line bg-surface p-4">
    <p className="text-faint text-sm">{label}</p>
    <p className={`mt-1 font-bold text-xl tabular-nums ${tone ? INKS[tone] : ''}`}>{value}</p>
  </div>
)

interface BreakdownProps {
  title: string
  total: number
  /**
   * `label` comes from the report and wins over `style.label` unless it is missing or blank.
   * `style.label` is also the React key, so it has to differ between the rows of one breakdown.
   */
  rows: readonly { label?: string | null; count: number; style: { tone: BadgeTone; label: string } }[]
}

/**
 * Takes rows of any kind once the caller has attached a `style`, which lets status, category and
 * priority share it.
 */
const Breakdown = ({ title, total, rows }: BreakdownProps) => (
  <Panel title={title} empty={rows.length === 0 && NOTHING}>
    <ul className="space-y-3">
      {rows.map(({ label, count, style }) => {
        // A share of all tickets in the report, not of the longest row. The same number is printed
        // and used as the bar's width, so text and bar agree.
        const percent = percentOf(count, total)
        return (
          <li key={style.label}>
            <p className="flex items-center gap-2">
              <ToneDot tone={style.tone} />
              <span className="min-w-0 flex-1 truncate">{label?.trim() || style.label}</span>
              <span className="tabular-nums">
                {count} <span className="text-faint">%{percent}</span>
              </span>
            </p>
            <div className="mt-1 h-1.5 rounded-full bg-sunken">
              <div className="h-full rounded-full bg-accent" style={{ width: `${percent}%` }} />
            </div>
          </li>
        )
      })}
    </ul>
  </Panel>
)
