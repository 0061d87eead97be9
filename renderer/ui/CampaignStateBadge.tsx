import { type CampaignState, campaignState } from '@/utils/campaignState'
import type { DayRange } from '@/utils/days'
import { statusPill } from './ToneBadge'

const StateBadge = statusPill<CampaignState>({
  running: ['green', 'Devam Ediyor'],
  ended: ['gray', 'Sona Erdi'],
  planned: ['blue', 'Planlı'],
})

/** How an offer stands by its dates, whether or not it is switched on. */
export const CampaignStateBadge = ({ campaign }: { campaign: DayRange }) => (
  <StateBadge value={campaignState(campaign)} />
)
