import { useQueryClient } from '@tanstack/react-query'
import { useAuthStore } from '@/services/session'
import { refreshEverything } from '@/services/subjects'

/**
 * After a change the switcher offers the branches that there are now. If that moves the session to another one, every
 * screen has to follow: it would go on showing the former branch while its writes go to the new one.
 */
export function useFollowBranches() {
  const client = useQueryClient()
  return async () => {
    const { activeBranchId: before, loadMyBranches } = useAuthStore.getState()
    await loadMyBranches()
    if (useAuthStore.getState().activeBranchId !== before) refreshEverything(client)
  }
}
