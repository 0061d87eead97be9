import { type Column, DataTable } from '@/ui/DataTable'
import { ShareBar } from '@/ui/ShareBar'
import { formatTime } from '@/utils/dates'
import type { DailyReportRow, RestoReport } from './figures'
import { formatDeductionTl, formatReportTl, percentOf } from './report'

const TOTAL = 'Toplam'

const dayName = ({ date }: DailyReportRow) =>
  date === TOTAL ? TOTAL : formatTime(new Date(`${date.slice(0, 10)}T00:00`), 'd MMM EEE', { missing: date })

const COLUMNS: Column<DailyReportRow>[] = [
  { header: 'Tarih', className: 'whitespace-nowrap', cell: dayName },
  { header: 'Sipariş', from: 'md', className: 'money', cell: ({ orderCount }) => String(orderCount) },
  { header: 'Brüt', className: 'money', cell: ({ gross }) => formatReportTl(gross) },
  {
    header: 'İptal/İade',
    className: 'money',
    cell: ({ reversal }) =>
      reversal > 0 ? (
        <span className="text-orange-ink">{formatDeductionTl(reversal)}</span>
      ) : (
        <span className="text-faint">-</span>
      ),
  },
  {
    header: 'Net',
    className: 'money',
    cell: ({ net }) => <span className={net < 0 ? 'text-red-ink' : ''}>{formatReportTl(net)}</span>,
  },
  {
    header: 'İptal',
    from: 'md',
    className: 'money',
    cell: ({ cancelledCount }) => (
      <span className={cancelledCount > 0 ? 'text-red-ink' : 'text-faint'}>{cancelledCount}</span>
    ),
  },
]

/** The report by days. The last row holds the report's own totals: orders may have been paid on another day. */
export function DailyTable({ report }: { report: RestoReport }) {
  const { daily, takings, totalOrders, cancelledOrders } = report
  const total = { ...takings, date: TOTAL, orderCount: totalOrders, cancelledCount: cancelledOrders }
  const mostNet = Math.max(...daily.map(({ net }) => net))
  const bar: Column<DailyReportRow> = {
    header: '',
    className: 'hidden w-1/6 cw-xl:table-cell',
    cell: row => row !== total && <ShareBar percent={percentOf(row.net, mostNet)} />,
  }
  return (
    <DataTable
      label="Günlük Dağılım"
      rows={[...daily, total]}
      columns={[...COLUMNS, bar]}
      rowKey={({ date }) => date}
      rowClass={row => (row === total ? 'bg-sunken font-semibold' : '')}
      rendersAllRows
    />
  )
}
