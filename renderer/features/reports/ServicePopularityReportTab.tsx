/*
 * Shows how often each service was booked in a period: three total tiles, a ranking by bookings
 * and a table with price, duration and revenue. One list of rows feeds all three, in the order in
 * which the query delivers it. An empty list still counts as a report for ReportView, so the tiles
 * then show a count of 0 and the panel gets its empty text. The ranking and the table share nameOf
 * and minutesOf, which keeps their wording the same.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarDays, Scissors, TrendingUp } from 'lucide-react'
import { type ServicePopularityRow, servicePopularityQuery } from '@/services/api/reports'
import { type Column, DataTable } from '@/ui/DataTable'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { sumMoney } from '@/utils/money'
import { finiteOrZero, formatPercent } from '@/utils/numbers'
import { reportAmount } from './amounts'
import { Ranking } from './Ranking'
import { Cards, NO_DATA, ReportView } from './ReportView'
import type { ReportPeriodFilter } from './reportPeriodFilter'

/**
 * The ranking compares bookings, not revenue, and takes the first row as the full bar: with 40
 * bookings in the first row, a service with 10 gets a bar of 25 percent. Rows in another order
 * would cut longer bars off at 100. Bookings are added with finiteOrZero so that a missing count
 * does not turn the total into NaN.
 */
export const ServicePopularityReportTab = ({ dateRange, branchFilter }: ReportPeriodFilter) => (
  <ReportView query={useQuery(servicePopularityQuery(dateRange, branchFilter))}>
    {rows => (
      <>
        <Cards>
          <KpiTile label="Hizmet Sayısı" icon={Scissors} value={rows.length} />
          <KpiTile
            label="Toplam Rezervasyon"
            icon={CalendarDays}
            tone="info"
            value={rows.reduce((sum, { bookingCount }) => sum + finiteOrZero(bookingCount), 0)}
          />
          <KpiTile
            label="Toplam Ciro"
            icon={TrendingUp}
            tone="positive"
            value={reportAmount(sumMoney(rows.map(({ revenue }) => revenue)))}
          />
        </Cards>
        <Panel title="Hizmet Popülerliği" empty={rows.length === 0 && NO_DATA}>
          <Ranking
            rows={rows}
            rowKey={({ serviceId }) => serviceId}
            measure={({ bookingCount }) => bookingCount}
            name={row => (
              <>
                {nameOf(row)} <span className="text-faint text-sm">{minutesOf(row)}</span>
              </>
            )}
            figure={({ bookingCount = 0, percentage = 0 }) => (
              <>
                {bookingCount} rez. <span className="text-faint text-sm">({formatPercent(percentage)})</span>
              </>
            )}
          />
          <div className="mt-4">
            <DataTable label="Hizmetler" rows={rows} rowKey={({ serviceId }) => serviceId} columns={COLUMNS} />
          </div>
        </Panel>
      </>
    )}
  </ReportView>
)

/**
 * An empty name falls back to the placeholder as well, because || also rejects "".
 */
const nameOf = ({ service }: ServicePopularityRow) => service?.name || 'Bilinmeyen'
const minutesOf = ({ service }: ServicePopularityRow) => `${service?.durationMinutes ?? 0} dk`

/**
 * Declared below the component that uses it. That works because the component reads it while
 * rendering, after the module has finished loading.
 */
const COLUMNS: Column<ServicePopularityRow>[] = [
  { header: 'Hizmet', cell: nameOf },
  { header: 'Fiyat', from: 'md', className: 'money', cell: ({ service }) => reportAmount(service?.price) },
  { header: 'Süre', from: 'md', className: 'money', cell: minutesOf },
  { header: 'Rezervasyon', className: 'money', cell: ({ bookingCount = 0 }) => bookingCount },
  {
    header: 'Ciro',
    className: 'money',
    cell: ({ revenue }) => <span className="text-green-ink">{reportAmount(revenue)}</span>,
  },
  { header: 'Oran', className: 'money', cell: ({ percentage }) => formatPercent(percentage) },
]
