import type { ReversalSummary } from './figures'
import { buildReversalRows, formatDeductionTl, UNMATCHED_REVERSAL_NOTE } from './report'

/** From where cancelled receipts were paid back. */
export const ReversalLines = ({ reversals }: { reversals: ReversalSummary }) => (
  <>
    <ul className="mt-1 text-sm">
      {buildReversalRows(reversals).map(({ key, label, amount }) => (
        <li
          key={key}
          className={`flex justify-between gap-2 ${key === 'unmatched' ? 'text-faint' : 'text-orange-ink'}`}
        >
          {label}
          <span className="money">{formatDeductionTl(amount)}</span>
        </li>
      ))}
    </ul>
    {reversals.unmatched > 0 && <p className="mt-1 text-faint text-xs">{UNMATCHED_REVERSAL_NOTE}</p>}
  </>
)
