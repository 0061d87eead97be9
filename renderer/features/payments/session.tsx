import { useOfflineStatus } from '@/services/offline/status'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { FailedBills } from './FailedBills'
import { failedBills } from './unbooked'

const MONEY_MODULES = ['cashier', 'pos', 'resto_pos', 'resto_orders', 'hotel_folio']

/** Money that was taken without a server, and that the server won't book: whoever may take money hears of it. */
export default function PaymentSession() {
  const failed = useOfflineStatus(status => status.failed)
  const lostCount = useOfflineStatus(status => status.lostCount)
  const unreadableCount = useOfflineStatus(status => status.unreadableCount)
  const { role, hasModuleAccess } = useModuleViewer().viewer
  const mayTakeMoney = role === 'owner' || (role === 'staff' && MONEY_MODULES.some(hasModuleAccess))
  if (!mayTakeMoney) return null
  const bills = failedBills(failed)
  if (bills.length + lostCount + unreadableCount === 0) return null
  return <FailedBills bills={bills} lostCount={lostCount} unreadableCount={unreadableCount} />
}
