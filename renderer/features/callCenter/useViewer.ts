import { useQuery } from '@tanstack/react-query'
import { callCenterMeQuery } from '@/services/api/callCenter'
import { isSystemAdminUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'

/** The user of the call centre, and the way in which their calls are placed. */
export function useViewer() {
  const isSystemAdmin = useAuthStore(({ user }) => isSystemAdminUser(user))
  const { data: me } = useQuery(callCenterMeQuery)
  return {
    userId: me?.userId,
    isAgent: me?.isAgent ?? false,
    isSystemAdmin,
    dialLabel: me?.netsantralAvailable ? 'Santral ile ara' : 'Telefonla ara',
    hasExchange: me?.netsantralAvailable ?? false,
  }
}
export type Viewer = ReturnType<typeof useViewer>
