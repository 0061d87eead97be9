import { CalendarDays } from 'lucide-react'
import type { ReactNode } from 'react'
import { type RentalCampaign, rentalCampaignsApi } from '@/services/api/rentacar'
import { RentalDiscountType } from '@/services/enums/rentacar'
import { CampaignStateBadge } from '@/ui/CampaignStateBadge'
import { CampaignSwitch } from '@/ui/CampaignSwitch'
import { RecordCard } from '@/ui/RecordCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { campaignPeriod } from '@/utils/campaignState'
import { plainTl } from '../texts'

interface RentalCampaignCardProps {
  campaign: RentalCampaign
  actions: ReactNode
}

export function RentalCampaignCard({ campaign, actions }: RentalCampaignCardProps) {
  const { id, title, description, discountType, discountValue, promoCode, minRentalDays, usageLimit } = campaign
  return (
    <RecordCard isActive={campaign.isActive} className="gap-2">
      <div className="flex items-start justify-between gap-3">
        <h3 className="min-w-0 font-semibold wrap-anywhere">{title}</h3>
        <CampaignStateBadge campaign={campaign} />
      </div>
      {description && <p className="line-clamp-2 text-muted">{description}</p>}
      <p className="flex items-center gap-2 text-faint text-sm">
        <CalendarDays size={14} aria-hidden /> {campaignPeriod(campaign)}
      </p>
      <div className="flex flex-wrap items-center gap-2">
        <ToneBadge tone="purple">
          {discountType === RentalDiscountType.Percentage ? `%${discountValue}` : plainTl(discountValue)} indirim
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
      <div className="mt-auto flex items-center justify-between border-line border-t pt-3">
        <CampaignSwitch
          isActive={campaign.isActive}
          send={isActive => rentalCampaignsApi.toggleStatus(id, isActive)}
          changes={['vehicles']}
        />
        {actions}
      </div>
    </RecordCard>
  )
}
