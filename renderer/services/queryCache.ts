import { onlineManager, type Query, QueryClient, type QueryKey } from '@tanstack/react-query'
import { NOTICED_WITHIN_MS } from './offline/onlineMonitor'
import { isOnline, useOfflineStatus } from './offline/status'
import { onSessionReset } from './session'
import { refreshSubjects, type Subject } from './subjects'

const FRESH_MS = 5 * 60_000

/** Couriers and their deliveries move on by themselves while nobody looks. */
const movesOn = ({ meta }: Pick<Query, 'meta'>) =>
  meta?.shows.some(subject => subject === 'couriers' || subject === 'deliveries') === true

/**
 * The page's one cache of server data. It runs without a network too: requests then reach the offline store, which
 * answers reads and keeps writes.
 */
export const createQueryClient = (staleTime = FRESH_MS) =>
  new QueryClient({
    defaultOptions: {
      queries: {
        retry: false,
        refetchOnWindowFocus: movesOn,
        refetchOnReconnect: query => query.state.isInvalidated || movesOn(query),
        staleTime,
        networkMode: 'always',
      },
      mutations: { retry: false, networkMode: 'always' },
    },
  })

let registered: QueryClient | undefined

/**
 * What failed during an outage, or got an earlier answer, is old once the server is back: what is on the screen is asked
 * for again at once, and everything else when it shows.
 */
onlineManager.setEventListener(setOnline => {
  let outageSince = 0
  // The program may start before its network.
  setOnline(isOnline())
  return useOfflineStatus.subscribe(({ online }, before) => {
    if (online === before.online) return
    if (!online) outageSince = Date.now() - NOTICED_WITHIN_MS
    else
      registered?.invalidateQueries({
        refetchType: 'none',
        predicate: ({ state }) => state.status === 'error' || state.dataUpdatedAt >= outageSince,
      })
    setOnline(online)
  })
})

/** Lets code outside the screens reach the cache. */
export function registerQueryClient(client: QueryClient) {
  registered = client
}

/** Settles once the screens that show one of the subjects have their new figures. */
export const refreshScreens = async (subjects: readonly Subject[]) => {
  if (registered) await refreshSubjects(registered, subjects)
}

/** Forgets every query whose key begins with the given one. */
export const removeQueriesByKey = (queryKey: QueryKey) => registered?.removeQueries({ queryKey })

// Nobody may see what was loaded for another user or business.
onSessionReset(() => registered?.clear())
