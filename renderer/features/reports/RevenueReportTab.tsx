/*
 * Shows income, expense and net result for a period, as three totals and a table with one row per
 * day. The query result goes through ReportView, which hands the list of days to Revenue. That
 * component sums the days for the tiles and passes the same rows to the table, so both rest on the
 * same data. Refunds are explained in three places: in the day's income cell, on the income tile
 * and in a note below the table.
 */
import { useQuery } from '@tanstack/react-query'
import { Scale, TrendingDown, TrendingUp } from 'lucide-react'
import { type RevenueReportDay, revenueQuery } from '@/services/api/reports'
import { type Column, DataTable } from '@/ui/DataTable'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { formatTime } from '@/utils/dates'
import {
  REVERSALS_DEDUCTED_NOTE,
  REVERSALS_ON_REFUND_DAY_NOTE,
  reversalHint,
  sumIncomeExpense,
} from '@/utils/incomeSummary'
import { finiteOrZero } from '@/utils/numbers'
import { reportAmount } from './amounts'
import { Cards, NO_DATA, ReportView } from './ReportView'
import type { ReportPeriodFilter } from './reportPeriodFilter'

/**
 * The hook call sits inside the JSX, yet it runs unconditionally on every render of this tab, as
 * React requires.
 */
export const RevenueReportTab = ({ dateRange, branchFilter }: ReportPeriodFilter) => (
  <ReportView query={useQuery(revenueQuery(dateRange, branchFilter))}>{days => <Revenue days={days} />}</ReportView>
)

/**
 * Zero and a missing amount count as not negative and get the blue ink.
 */
const signTone = (amount: number | undefined) => (finiteOrZero(amount) < 0 ? 'text-red-ink' : 'text-blue-ink')

/** On a day with more refunds than sales the income is below zero. */
function Income({ income, collectionReversals }: RevenueReportDay) {
  // A negative amount already carries its own minus sign from reportAmount, so only the others get
  // a "+": 1250 reads "+₺1.250,00", while -1250 reads "₺-1.250,00".
  const amount = finiteOrZero(income)
  const hint = reversalHint(collectionReversals, reportAmount)
  return (
    <>
      <span className={amount < 0 ? 'text-red-ink' : 'text-green-ink'}>
        {amount < 0 ? reportAmount(amount) : `+${reportAmount(amount)}`}
      </span>
      {hint && (
        <span title={REVERSALS_DEDUCTED_NOTE} className="block text-orange-ink text-xs">
          {hint}
        </span>
      )}
    </>
  )
}

const COLUMNS: Column<RevenueReportDay>[] = [
  { header: 'Tarih', cell: ({ date }) => formatTime(date, 'd MMM yyyy', { zone: 'turkey' }) },
  { header: 'Gelir', className: 'money', cell: Income },
  {
    header: 'Gider',
    className: 'money',
    // The minus is fixed text in front of the amount, so the expense is expected as a positive
    // number.
    cell: ({ expense }) => <span className="text-red-ink">-{reportAmount(expense)}</span>,
  },
  {
    header: 'Net',
    className: 'money',
    // The day's net comes from the row itself and is not worked out from the two cells beside it.
    cell: ({ net }) => <span className={signTone(net)}>{reportAmount(net)}</span>,
  },
]

function Revenue({ days }: { days: readonly RevenueReportDay[] }) {
  const { income, expense, net, collectionReversals } = sumIncomeExpense(days)
  // This hint for the whole period also decides whether the tile gets its tooltip and whether the
  // note appears under the table.
  const hint = reversalHint(collectionReversals, reportAmount)
  return (
    <>
      <Cards>
        <div title={hint ? REVERSALS_DEDUCTED_NOTE : undefined}>
          <KpiTile
            label="Toplam Gelir"
            icon={TrendingUp}
            tone="positive"
            value={reportAmount(income)}
            hint={hint ?? undefined}
          />
        </div>
        <KpiTile label="Toplam Gider" icon={TrendingDown} tone="negative" value={reportAmount(expense)} />
        <KpiTile label="Net Kar" icon={Scale} tone={net < 0 ? 'negative' : 'info'} value={reportAmount(net)} />
      </Cards>
      <Panel title="Günlük Gelir/Gider" empty={days.length === 0 && NO_DATA}>
        <DataTable label="Günlük Gelir/Gider" rows={days} rowKey={({ date }) => date} columns={COLUMNS} />
        {hint && <p className="mt-2 text-faint text-sm">{REVERSALS_ON_REFUND_DAY_NOTE}</p>}
      </Panel>
    </>
  )
}
