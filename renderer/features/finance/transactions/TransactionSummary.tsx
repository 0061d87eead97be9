/*
 * Shows a period's income, expense and net profit as three figures, with a line of notes below
 * them. The dates in the filters become a range, the range drives one query, and all three figures
 * read that one result, so they belong to the same report. An invalid range asks the service
 * nothing and puts an empty report in place of the data. The other filters never reach the query;
 * they only decide whether a note explains that the totals ignore them.
 */
import { useQuery } from '@tanstack/react-query'
import { normalizeTransactionReport, type TransactionReport, transactionReportQuery } from '@/services/api/transactions'
import { serverErrorText } from '@/utils/apiErrors'
import { REVERSALS_DEDUCTED_NOTE, REVERSALS_ON_REFUND_DAY_NOTE, reversalHint } from '@/utils/incomeSummary'
import { formatTl } from '@/utils/money'
import { summaryRangeNote, transactionSummaryRange } from '@/utils/summaryRange'
import { QueryFigure } from '../QueryFigure'
import type { TransactionFilterValues } from './transactionFilter'

interface TransactionSummaryProps {
  /** Only the period applies to the totals too. */
  filters: TransactionFilterValues
}

/** Report of an invalid period, which ends before it begins. */
const NOTHING: TransactionReport = {}

/** The period's totals, whatever else the list is filtered by. */
export function TransactionSummary({ filters }: TransactionSummaryProps) {
  // The last three values are read for the notes alone. Adding one of them to the query would
  // contradict the note that the summary covers all types, registers and banks.
  const { startDate, endDate, type, cashRegisterId, bankAccountId } = filters
  const range = transactionSummaryRange(startDate, endDate)
  const query = useQuery({ ...transactionReportQuery(range.start, range.end), enabled: !range.invalid })
  // A disabled query without cached data stays pending, so an invalid period gets the empty report
  // instead. Its totals are then undefined, and formatTl has to cope with that.
  const report = range.invalid ? { ...query, data: NOTHING } : query
  // Conditions that don't apply leave falsy entries, which the filter drops before the rest are
  // joined in this order.
  const notes = [
    query.error && serverErrorText(query.error, 'Özet alınamadı'),
    summaryRangeNote(range),
    (type || cashRegisterId || bankAccountId) && 'Özet tüm türleri, kasaları ve bankaları kapsar',
    reversalsOf(report.data) && REVERSALS_ON_REFUND_DAY_NOTE,
  ].filter(Boolean)
  return (
    <>
      <div className="grid gap-4 cw-xs:grid-cols-3">
        <QueryFigure label="Toplam Gelir" query={report} note={IncomeNote}>
          {({ totalIncome }) => formatTl(totalIncome)}
        </QueryFigure>
        <QueryFigure label="Toplam Gider" query={report}>
          {({ totalExpense }) => formatTl(totalExpense)}
        </QueryFigure>
        <QueryFigure label="Net Kar" query={report}>
          {({ netProfit }) => formatTl(netProfit)}
        </QueryFigure>
      </div>
      {notes.length > 0 && <p className="mt-2 text-muted text-sm">{notes.join(' · ')}</p>}
    </>
  )
}

/**
 * Gives the reversal hint, or a falsy value if there is nothing to tell. It also takes undefined,
 * because the notes are built before the report has arrived.
 */
const reversalsOf = (report?: TransactionReport) =>
  reversalHint(normalizeTransactionReport(report).collectionReversals, formatTl)

/**
 * Passed to QueryFigure as a function, so it gets the loaded report. It uses the same test as the
 * refund-day note, so both appear together.
 */
function IncomeNote(report: TransactionReport) {
  const reversals = reversalsOf(report)
  const { grossIncome } = normalizeTransactionReport(report)
  return (
    reversals && (
      <span className="text-orange-ink" title={`${REVERSALS_DEDUCTED_NOTE} — Brüt ${formatTl(grossIncome)}`}>
        {reversals}
      </span>
    )
  )
}
