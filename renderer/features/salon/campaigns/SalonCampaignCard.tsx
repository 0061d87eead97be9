import { CalendarDays, Trash2 } from 'lucide-react'
import { type Campaign, campaignsApi } from '@/services/api/campaigns'
import { IconButton } from '@/ui/Button'
import { CampaignStateBadge } from '@/ui/CampaignStateBadge'
import { CampaignSwitch } from '@/ui/CampaignSwitch'
import { RecordCard } from '@/ui/RecordCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { campaignPeriod } from '@/utils/campaignState'

export function CampaignCard({ campaign, onDelete }: { campaign: Campaign; onDelete: () => void }) {
  const { id, title, message, discountPercentage, isActive } = campaign
  return (
    <RecordCard isActive={isActive} className="gap-2">
      <div className="flex items-start justify-between gap-3">
        <h3 className="min-w-0 font-semibold wrap-anywhere">{title}</h3>
        <CampaignStateBadge campaign={campaign} />
      </div>
      <p className="line-clamp-2 text-muted" title={message}>
        {message}
      </p>
      <p className="flex items-center gap-2 text-faint text-sm">
        <CalendarDays size={14} aria-hidden /> {campaignPeriod(campaign)}
      </p>
      {Boolean(discountPercentage) && (
        <ToneBadge tone="purple" className="self-start">
          %{discountPercentage} indirim
        </ToneBadge>
      )}
      <div className="mt-auto flex items-center justify-between border-line border-t pt-3">
        <CampaignSwitch isActive={isActive} send={next => campaignsApi.toggleStatus(id, next)} changes={['store']} />
        <IconButton icon={Trash2} label="Sil" onClick={onDelete} />
      </div>
    </RecordCard>
  )
}
