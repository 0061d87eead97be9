/*
 * Shows one rental campaign inside the shared `CampaignCard`, adding its description, period,
 * discount, promo code and limits. The card gets a `send` function that passes the new active
 * state to the API together with this campaign's id, while the buttons in `actions` come from the
 * page.
 */
import type { ReactNode } from 'react'
import { type RentalCampaign, rentalCampaignsApi } from '@/services/api/rentacar'
import { RentalDiscountType } from '@/services/enums/rentacar'
import { CampaignCard, CampaignPeriod } from '@/ui/CampaignCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTlPlain } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'

interface RentalCampaignCardProps {
  campaign: RentalCampaign
  actions: ReactNode
}

export function RentalCampaignCard({ campaign, actions }: RentalCampaignCardProps) {
  // A percentage discount of 10 is formatted as a percentage, any other type as an amount of
  // money. A minimum of 0 days is hidden, but a usage limit of 0 is shown, because the test is for
  // null. A missing `usedCount` reads as 0, as in 0 / 50.
  const { id, description, discountType, discountValue, promoCode, minRentalDays, usageLimit } = campaign
  return (
    <CampaignCard
      campaign={campaign}
      send={isActive => rentalCampaignsApi.toggleStatus(id, isActive)}
      changes={['vehicles']}
      actions={actions}
    >
      {description && <p className="line-clamp-2 text-muted">{description}</p>}
      <CampaignPeriod campaign={campaign} />
      <div className="flex flex-wrap items-center gap-2">
        <ToneBadge tone="purple">
          {discountType === RentalDiscountType.Percentage ? formatPercent(discountValue) : formatTlPlain(discountValue)}{' '}
          indirim
        </ToneBadge>
        {promoCode && <code className="rounded-sm bg-sunken px-2 font-mono text-ink">{promoCode}</code>}
      </div>
      <div className="text-muted text-sm">
        {minRentalDays > 0 && <p>Min. {minRentalDays} gün kiralama</p>}
        {usageLimit != null && (
          <p>
            Kullanım: {campaign.usedCount ?? 0} / {usageLimit}
          </p>
        )}
      </div>
    </CampaignCard>
  )
}
