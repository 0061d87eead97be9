import { parseServerTimestamp } from './dates'
import { type DayRange, formatDayShortMonth, localDayEndIso, localDayStartIso } from './days'

/** Midnight is how the server writes a date without a time. */
const HAS_TIME = /T(?!00:00)/

/** A date without a time means the whole day in the computer's time zone, not in UTC. */
function instantOf(date: string, dayEdge: typeof localDayStartIso): number {
  const edge = HAS_TIME.test(date) ? date : dayEdge(date.slice(0, 10))
  return parseServerTimestamp(edge)?.getTime() ?? Number.NaN
}

export type CampaignState = 'running' | 'ended' | 'planned'

/** Depends on the campaign's dates alone, not on whether it is switched on. */
export function campaignState({ startDate, endDate }: DayRange, now = new Date()): CampaignState {
  if (now.getTime() > instantOf(endDate, localDayEndIso)) return 'ended'
  return now.getTime() < instantOf(startDate, localDayStartIso) ? 'planned' : 'running'
}

export const campaignPeriod = ({ startDate, endDate }: DayRange) =>
  `${formatDayShortMonth(startDate)} - ${formatDayShortMonth(endDate)} ${endDate.slice(0, 4)}`
