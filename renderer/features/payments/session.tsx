import { useEffect, useEffectEvent } from 'react'
import toast from 'react-hot-toast'
import { useOfflineStatus } from '@/services/offline/status'
import { useAuthStore } from '@/services/session'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { showLastingToast } from '@/ui/lastingToast'
import { FailedBills } from './FailedBills'
import { heldBills } from './heldBills'
import { failedBills } from './unbooked'

const MONEY_MODULES = ['cashier', 'pos', 'resto_pos', 'resto_orders', 'hotel_folio']

/** Payments that were taken offline, but that the server refuses to book. Shown to every user who may take money. */
export default function PaymentSession() {
  const failed = useOfflineStatus(status => status.failed)
  const lostCount = useOfflineStatus(status => status.lostCount)
  const unreadableCount = useOfflineStatus(status => status.unreadableCount)
  useHeldNotice()
  const { role, hasModuleAccess } = useModuleViewer().viewer
  const mayTakeMoney = role === 'owner' || (role === 'staff' && MONEY_MODULES.some(hasModuleAccess))
  if (!mayTakeMoney) return null
  const bills = failedBills(failed)
  if (bills.length + lostCount + unreadableCount === 0) return null
  return <FailedBills bills={bills} lostCount={lostCount} unreadableCount={unreadableCount} />
}

const HELD_NOTICE = 'held-bills'

/** Tells the owner once that payments and orders of other users wait on this computer. */
function useHeldNotice() {
  const waiting = useOfflineStatus(status => status.waiting)
  const user = useAuthStore(session => session.user)
  const { length: count } = heldBills(waiting, user)
  const tell = useEffectEvent(() => {
    const text = `Bu bilgisayarda başka kullanıcıların ${count} ödeme veya siparişi bekliyor. Ağ Ayarları'nda görebilirsiniz.`
    showLastingToast(text, { id: HELD_NOTICE })
  })
  const isNeeded = count > 0
  useEffect(() => {
    if (!isNeeded) return
    tell()
    return () => toast.remove(HELD_NOTICE)
  }, [isNeeded])
}
