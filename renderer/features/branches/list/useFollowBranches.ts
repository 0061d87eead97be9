import { useQueryClient } from '@tanstack/react-query'
import { useAuthStore } from '@/services/session'
import { refreshEverything } from '@/ui/refreshEverything'

/**
 * Returns a function that fetches the user's branches again after a change. If this moves the session to another
 * branch, all screens are refreshed: otherwise they would show the former branch while their writes go to the new one.
 */
export function useFollowBranches() {
  const client = useQueryClient()
  return async () => {
    const { activeBranchId: before, loadMyBranches } = useAuthStore.getState()
    await loadMyBranches()
    if (useAuthStore.getState().activeBranchId !== before) refreshEverything(client)
  }
}
