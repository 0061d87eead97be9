/*
 * Adds up the agents' counters and derives one reach rate for all of them together.
 */
import type { AGENT_COUNTERS, AgentPerformance } from '@/services/api/callCenter'
import { percentOf } from '@/utils/numbers'

/** "-" for an agent without calls. */
export const reachRateText = (reached: number, total: number) => (total > 0 ? `%${percentOf(reached, total)}` : '-')

export function performanceTotals(rows: readonly AgentPerformance[]) {
  const sum = (name: (typeof AGENT_COUNTERS)[number] | 'totalTalkSeconds') =>
    rows.reduce((total, row) => total + row[name], 0)
  // The rate comes from the sums, not from a mean of rates: 1 of 1 and 1 of 9 give 2 of 10.
  // Without rows the total is 0 and the rate "-".
  return { sum, reachRate: reachRateText(sum('reachedCalls'), sum('totalCalls')) }
}
