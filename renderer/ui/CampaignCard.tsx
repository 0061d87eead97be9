/*
 * Lays out a campaign as a card with its title, a badge, the caller's content, and a switch beside
 * the caller's actions. The badge goes by the dates and the switch by `isActive`, so a campaign
 * that is switched off can still be shown as running. `send` and `changes` pass through the card
 * to the switch, which hands them to `useWrite`.
 */
import { CalendarDays } from 'lucide-react'
import type { ReactNode } from 'react'
import type { Subject } from '@/services/subjects'
import { type CampaignState, campaignPeriod, campaignState } from '@/utils/campaignState'
import type { DayRange } from '@/utils/days'
import { Button } from './Button'
import { RecordCard } from './RecordCard'
import { statusPill } from './ToneBadge'
import { useWrite } from './useWrite'

interface CampaignCardProps extends CampaignSwitchProps {
  campaign: DayRange & { title: string; isActive: boolean }
  /** Beside the switch. */
  actions: ReactNode
  /** The offer, its period and its customers. */
  children: ReactNode
}

/** A campaign runs for a period, and can be switched off before that ends. */
export const CampaignCard = ({ campaign, actions, children, ...toggle }: CampaignCardProps) => (
  <RecordCard isActive={campaign.isActive} className="gap-2">
    <div className="flex items-start justify-between gap-3">
      <h3 className="min-w-0 font-semibold wrap-anywhere">{campaign.title}</h3>
      <StateBadge value={campaignState(campaign)} />
    </div>
    {children}
    <div className="mt-auto flex items-center justify-between border-line border-t pt-3">
      <CampaignSwitch isActive={campaign.isActive} {...toggle} />
      {actions}
    </div>
  </RecordCard>
)

/** Depends on the dates alone, not on whether the campaign is switched on. */
const StateBadge = statusPill<CampaignState>({
  running: ['green', 'Devam Ediyor'],
  ended: ['gray', 'Sona Erdi'],
  planned: ['blue', 'Planlı'],
})

/**
 * The card doesn't render this by itself. A caller that wants to show the period passes it among
 * the card's children.
 */
export const CampaignPeriod = ({ campaign }: { campaign: DayRange }) => (
  <p className="flex items-center gap-2 text-faint text-sm">
    <CalendarDays size={14} aria-hidden /> {campaignPeriod(campaign)}
  </p>
)

interface CampaignSwitchProps {
  /**
   * Gets the state to be reached, not the present one.
   */
  send: (isActive: boolean) => Promise<unknown>
  changes: readonly Subject[]
}

function CampaignSwitch({ isActive, send, changes }: CampaignSwitchProps & { isActive: boolean }) {
  const toggle = useWrite({
    send: (next: boolean) => send(next),
    changes,
    done: isActive ? 'Kampanya pasif yapıldı' : 'Kampanya aktif edildi',
    failed: 'Kampanya durumu güncellenirken hata oluştu',
  })
  // Disabled while a change is pending, so that a second press can't send another. Text and colour
  // tell what a press will do: an active campaign shows a red 'Pasif Yap'.
  return (
    <Button look="secondary" size="sm" disabled={toggle.isPending} onClick={() => toggle.run(!isActive)}>
      <span className={isActive ? 'text-red-ink' : 'text-green-ink'}>
        {toggle.isPending ? '...' : isActive ? 'Pasif Yap' : 'Aktif Et'}
      </span>
    </Button>
  )
}
