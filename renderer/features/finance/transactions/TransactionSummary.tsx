import { useQuery } from '@tanstack/react-query'
import { normalizeTransactionReport, transactionReportQuery } from '@/services/api/transactions'
import { FigureCard } from '@/ui/FigureCard'
import { serverErrorText } from '@/utils/apiErrors'
import { REVERSALS_DEDUCTED_NOTE, REVERSALS_ON_REFUND_DAY_NOTE, reversalHint } from '@/utils/incomeSummary'
import { formatTl } from '@/utils/money'
import { summaryRangeNote, transactionSummaryRange } from '@/utils/summaryRange'

interface TransactionSummaryProps {
  startDate: string
  endDate: string
}

/** The period's totals, whatever else the list is filtered by. */
export function TransactionSummary({ startDate, endDate }: TransactionSummaryProps) {
  const range = transactionSummaryRange(startDate, endDate)
  const { data, error } = useQuery({ ...transactionReportQuery(range.start, range.end), enabled: !range.invalid })
  const report = range.invalid ? undefined : data
  const { collectionReversals, grossIncome } = normalizeTransactionReport(report)
  const reversals = reversalHint(collectionReversals, formatTl)
  const notes = [
    error && serverErrorText(error, 'Özet alınamadı'),
    summaryRangeNote(range),
    reversals && REVERSALS_ON_REFUND_DAY_NOTE,
  ].filter(Boolean)
  return (
    <>
      <div className="grid gap-4 cw-xs:grid-cols-3">
        <FigureCard
          label="Toplam Gelir"
          value={formatTl(report?.totalIncome)}
          note={
            reversals && (
              <span className="text-orange-ink" title={`${REVERSALS_DEDUCTED_NOTE} — Brüt ${formatTl(grossIncome)}`}>
                {reversals}
              </span>
            )
          }
        />
        <FigureCard label="Toplam Gider" value={formatTl(report?.totalExpense)} />
        <FigureCard label="Net Kar" value={formatTl(report?.netProfit)} />
      </div>
      {notes.length > 0 && <p className="mt-2 text-muted text-sm">{notes.join(' · ')}</p>}
    </>
  )
}
