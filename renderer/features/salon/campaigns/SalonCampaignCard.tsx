/*
 * Card for one campaign as the salon sees it, built on the shared `CampaignCard`. It supplies the
 * request that switches the campaign on or off, while deleting is left to the parent through
 * `onDelete`.
 */
import { Trash2 } from 'lucide-react'
import { type Campaign, campaignsApi } from '@/services/api/campaigns'
import { IconButton } from '@/ui/Button'
import { CampaignCard, CampaignPeriod } from '@/ui/CampaignCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatPercent } from '@/utils/numbers'

/**
 * `Boolean` is needed around the discount: with a plain `&&`, a discount of 0 would appear on the
 * card as the text '0'.
 */
export const SalonCampaignCard = ({ campaign, onDelete }: { campaign: Campaign; onDelete: () => void }) => (
  <CampaignCard
    campaign={campaign}
    send={isActive => campaignsApi.toggleStatus(campaign.id, isActive)}
    changes={['store']}
    actions={<IconButton icon={Trash2} label="Sil" onClick={onDelete} />}
  >
    <p className="line-clamp-2 text-muted" title={campaign.message}>
      {campaign.message}
    </p>
    <CampaignPeriod campaign={campaign} />
    {Boolean(campaign.discountPercentage) && (
      <ToneBadge tone="purple" className="self-start">
        {formatPercent(campaign.discountPercentage)} indirim
      </ToneBadge>
    )}
  </CampaignCard>
)
