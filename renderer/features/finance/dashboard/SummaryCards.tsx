/*
 * Shows the headline figures of the finance dashboard: total cash, net position, and the results
 * of today and of this month. financialFigures derives the totals and nets from the summary, while
 * the other amounts are passed on as they are. Reversed collections get a line of their own in
 * each period, and a shared note below the cards explains them.
 */
import type { ReactNode } from 'react'
import type { FinancialDashboardSummary } from '@/services/api/financialDashboard'
import { KeyFigure } from '@/ui/KeyFigure'
import { REVERSALS_DEDUCTED_NOTE, REVERSALS_LABEL, REVERSALS_ON_REFUND_DAY_NOTE } from '@/utils/incomeSummary'
import { formatLira } from '@/utils/money'
import { positiveOrZero } from '@/utils/numbers'
import { financialFigures } from './financialFigures'

const CARD = 'rounded-lg border p-4'

/**
 * Cash and net position have fixed places in the grid, and both periods are drawn by Period so
 * that they look the same. The net position turns red only below zero, so an exact zero stays
 * blue.
 */
export function SummaryCards({ summary }: { summary: FinancialDashboardSummary }) {
  const { cash, netPosition, todayNet, monthNet } = financialFigures(summary)
  const { todayCollectionReversals, thisMonthCollectionReversals } = summary
  // One period with reversals is enough for the note. A reversal of today with none in the month's
  // figure still shows it.
  const hasReversals = [todayCollectionReversals, thisMonthCollectionReversals].some(sum => positiveOrZero(sum) > 0)
  return (
    <section>
      <div className="grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-4">
        <div className={`${CARD} border-transparent bg-green-soft text-green-ink`}>
          <h2 className="text-sm">Toplam Nakit</h2>
          <KeyFigure value={formatLira(cash)} />
          <p className="text-sm">Kasa: {formatLira(summary.totalCashBalance)}</p>
          <p className="text-sm">Banka: {formatLira(summary.totalBankBalance)}</p>
        </div>
        <div
          className={`${CARD} border-transparent ${netPosition < 0 ? 'bg-red-soft text-red-ink' : 'bg-blue-soft text-blue-ink'}`}
        >
          <h2 className="text-sm">Net Pozisyon</h2>
          <KeyFigure value={formatLira(netPosition)} />
          <p className="text-sm">Nakit + Alacak - Borçlar</p>
        </div>
        <Period
          title="Bugün"
          income={summary.todayIncome}
          reversals={todayCollectionReversals}
          expense={summary.todayExpense}
          net={todayNet}
        />
        <Period
          title="Bu Ay"
          income={summary.thisMonthIncome}
          reversals={thisMonthCollectionReversals}
          expense={summary.thisMonthExpense}
          net={monthNet}
        />
      </div>
      {hasReversals && (
        <p className="mt-2 text-faint text-sm">
          {REVERSALS_DEDUCTED_NOTE}. {REVERSALS_ON_REFUND_DAY_NOTE}
        </p>
      )}
    </section>
  )
}

interface PeriodProps {
  title: string
  income: number
  reversals: number
  expense: number
  net: number
}

/**
 * Draws one period. The net is passed in and not computed from the other amounts, so a change to
 * its formula belongs in financialFigures.
 */
function Period({ title, income, reversals, expense, net }: PeriodProps) {
  // The same test as for the note below the cards, so a visible reversal line always comes with
  // its explanation. The amount is positive here, and the minus sign is added in the markup.
  const reversed = positiveOrZero(reversals)
  return (
    <div className={`${CARD} border-line bg-surface`}>
      <h2 className="mb-1 text-faint text-sm">{title}</h2>
      <Line label="Gelir" className="text-green-ink">
        {formatLira(income)}
      </Line>
      {reversed > 0 && (
        <div title={REVERSALS_DEDUCTED_NOTE} className="text-muted text-sm">
          <Line label={REVERSALS_LABEL} className="text-orange-ink">
            −{formatLira(reversed)}
          </Line>
        </div>
      )}
      <Line label="Gider" className="text-red-ink">
        {formatLira(expense)}
      </Line>
      <div className="mt-1 border-line border-t pt-1 font-semibold">
        <Line label="Net" className={net < 0 ? 'text-red-ink' : 'text-green-ink'}>
          {formatLira(net)}
        </Line>
      </div>
    </div>
  )
}

/**
 * The class colours the amount only, not the label. In a narrow card the amount wraps below its
 * label, and the automatic left margin keeps it at the right edge.
 */
const Line = ({ label, className, children }: { label: string; className: string; children: ReactNode }) => (
  <p className="flex flex-wrap justify-between gap-x-2">
    {label}
    <span className={`money ml-auto ${className}`}>{children}</span>
  </p>
)
