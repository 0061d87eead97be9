/*
 * Renders a button that switches a campaign between active and passive. A press sends the opposite
 * of `isActive` through `useWrite`, and the button stays disabled while that is pending.
 */
import type { Subject } from '@/services/subjects'
import { Button } from './Button'
import { useWrite } from './useWrite'

interface CampaignSwitchProps {
  isActive: boolean
  send: (isActive: boolean) => Promise<unknown>
  changes: readonly Subject[]
}

/** Takes an offer out of use for a while, or back into it. */
export function CampaignSwitch({ isActive, send, changes }: CampaignSwitchProps) {
  // The message goes by the state before the change: an active campaign reports that it became
  // passive.
  const toggle = useWrite({
    send: (next: boolean) => send(next),
    changes,
    done: isActive ? 'Kampanya pasif yapıldı' : 'Kampanya aktif edildi',
    failed: 'Kampanya durumu güncellenirken hata oluştu',
  })
  return (
    <Button look="secondary" size="sm" disabled={toggle.isPending} onClick={() => toggle.run(!isActive)}>
      <span className={isActive ? 'text-red-ink' : 'text-green-ink'}>
        {toggle.isPending ? '...' : isActive ? 'Pasif Yap' : 'Aktif Et'}
      </span>
    </Button>
  )
}
