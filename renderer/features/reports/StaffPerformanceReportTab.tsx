/*
 * Compares staff members over a period by revenue, appointments and commission. The rows of the
 * query are summed for the tiles, ranked by revenue and then listed in full in a table. Money is
 * added with sumMoney, appointments with a plain sum. A row is identified by its staffId in both
 * the ranking and the table, so each staff member may occur only once in the list.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarDays, HandCoins, TrendingUp } from 'lucide-react'
import { type StaffPerformanceRow, staffPerformanceQuery } from '@/services/api/reports'
import { type Column, DataTable } from '@/ui/DataTable'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { sumMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'
import { reportAmount } from './amounts'
import { Ranking } from './Ranking'
import { Cards, NO_DATA, ReportView } from './ReportView'
import type { ReportPeriodFilter } from './reportPeriodFilter'

/**
 * The bars follow revenue, so the row with the highest revenue has to come first: if it has 9000,
 * a row with 4500 gets half a bar. A row with negative revenue gets an empty bar, though its
 * figure still shows the negative amount. Appointments and commission do not affect the ranking.
 */
export const StaffPerformanceReportTab = ({ dateRange, branchFilter }: ReportPeriodFilter) => (
  <ReportView query={useQuery(staffPerformanceQuery(dateRange, branchFilter))}>
    {rows => (
      <>
        <Cards>
          <KpiTile
            label="Toplam Ciro"
            icon={TrendingUp}
            tone="positive"
            value={reportAmount(sumMoney(rows.map(({ revenue }) => revenue)))}
          />
          <KpiTile
            label="Toplam Randevu"
            icon={CalendarDays}
            tone="info"
            value={rows.reduce((sum, { appointmentCount }) => sum + finiteOrZero(appointmentCount), 0)}
          />
          <KpiTile
            label="Toplam Komisyon"
            icon={HandCoins}
            tone="special"
            value={reportAmount(sumMoney(rows.map(({ commissionEarned }) => commissionEarned)))}
          />
        </Cards>
        <Panel title="Personel Performansı" empty={rows.length === 0 && NO_DATA}>
          <Ranking
            rows={rows}
            rowKey={({ staffId }) => staffId}
            measure={({ revenue }) => revenue}
            name={nameOf}
            figure={({ revenue }) => <span className="text-green-ink">{reportAmount(revenue)}</span>}
          />
          <div className="mt-4">
            <DataTable label="Personel" rows={rows} rowKey={({ staffId }) => staffId} columns={COLUMNS} />
          </div>
        </Panel>
      </>
    )}
  </ReportView>
)

/**
 * The placeholder is used only when the row has no staff record at all. If one of the two names is
 * missing, trim removes the space that would be left at that end.
 */
const nameOf = ({ staff }: StaffPerformanceRow) =>
  staff ? `${staff.user?.firstName ?? ''} ${staff.user?.lastName ?? ''}`.trim() : 'Bilinmeyen'

/**
 * Completed and cancelled appointments appear only in this table, with no total in the tiles. A
 * missing count is shown as 0.
 */
const COLUMNS: Column<StaffPerformanceRow>[] = [
  { header: 'Personel', cell: nameOf },
  { header: 'Randevu', className: 'money', cell: ({ appointmentCount = 0 }) => appointmentCount },
  {
    header: 'Tamamlanan',
    from: 'md',
    className: 'money',
    cell: ({ completedCount = 0 }) => <span className="text-green-ink">{completedCount}</span>,
  },
  {
    header: 'İptal',
    from: 'md',
    className: 'money',
    cell: ({ cancelledCount = 0 }) => <span className="text-red-ink">{cancelledCount}</span>,
  },
  { header: 'Ciro', className: 'money', cell: ({ revenue }) => <strong>{reportAmount(revenue)}</strong> },
  {
    header: 'Komisyon',
    className: 'money',
    cell: ({ commissionEarned }) => <span className="text-purple-ink">{reportAmount(commissionEarned)}</span>,
  },
]
