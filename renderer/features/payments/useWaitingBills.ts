import { useMemo } from 'react'
import { realIdOf } from '@/services/offline/idMap'
import { useOfflineStatus } from '@/services/offline/status'
import { useAuthStore } from '@/services/session'
import { type WaitingBills, waitingBills } from './waitingBills'

/** Also after a restart, and whoever took the order or the money. */
export function useWaitingBills(): WaitingBills {
  const waiting = useOfflineStatus(status => status.waiting)
  const justSent = useOfflineStatus(status => status.justSent)
  const branchId = useAuthStore(session => session.activeBranchId)
  return useMemo(() => {
    const isHere = ({ headers }: { headers: Record<string, string> }) =>
      !branchId || (headers['X-Branch-Id'] ?? branchId) === branchId
    return waitingBills([...justSent, ...waiting].filter(isHere), realIdOf)
  }, [justSent, waiting, branchId])
}
