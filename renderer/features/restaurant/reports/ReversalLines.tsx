import type { ReversalSummary } from './figures'
import { buildReversalRows, formatDeductionTl, UNMATCHED_REVERSAL_NOTE } from './report'

/** Refunds for reversed receipts, by the account that the money was taken from. */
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
