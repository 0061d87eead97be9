/*
 * Lists the origins of a report's commissions, one line for each entry of the breakdown, with
 * uncertain ones in amber. The percent is added only to the entry keyed "rate"; a rate of 0 is
 * shown, a missing one isn't.
 */
import type { CommissionSources as Counts } from '@/services/api/courierReports'
import { formatNumber, formatPercent } from '@/utils/numbers'
import { commissionSourceBreakdown } from './commissionSource'

interface CommissionSourcesProps {
  counts: Counts
  /** Percent by which commissions were estimated. */
  rate?: number | null
}

/** Tells how many commissions are known, estimated or missing. */
export const CommissionSources = ({ counts, rate }: CommissionSourcesProps) => (
  <span className="block text-xs">
    {commissionSourceBreakdown(counts).map(({ key, count, label, isUncertain }) => (
      <span key={key} className={`block ${isUncertain ? 'text-amber-ink' : 'text-faint'}`}>
        {formatNumber(count)} sipariş: {label}
        {key === 'rate' && rate != null && ` — ${formatPercent(rate, 2)}`}
      </span>
    ))}
  </span>
)
