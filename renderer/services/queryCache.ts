import { focusManager, onlineManager, type Query, QueryClient, type QueryKey } from '@tanstack/react-query'
import { isOlderThan, isPermanentClientError } from '@/utils/polling'
import { NOTICED_WITHIN_MS } from './offline/onlineMonitor'
import { isOnline, useOfflineStatus } from './offline/status'
import { onSessionReset } from './session'
import { refreshSubjects, type Subject } from './subjects'

const MINUTE_MS = 60_000
const PRESS_MS = 300

const showsSubject = (meta: Query['meta']) => meta !== undefined && meta.shows.length > 0

/**
 * Whether a query may be fetched again while the user works. The library itself skips queries that no screen shows, and
 * data that is still fresh. "always" is for data from before the clock was put back, which seem fresh for hours.
 */
const isReadAtWork = ({ meta, state }: Query) =>
  isOnline() &&
  showsSubject(meta) &&
  isOlderThan(MINUTE_MS, Math.max(state.dataUpdatedAt, state.errorUpdatedAt)) &&
  !isPermanentClientError(state.error) &&
  (state.dataUpdatedAt > Date.now() ? 'always' : true)

/**
 * The page's one cache of server data. It runs without a network too: requests then reach the offline store, which
 * answers reads and keeps writes.
 */
export const createQueryClient = (staleTime = MINUTE_MS) =>
  new QueryClient({
    defaultOptions: {
      queries: {
        retry: false,
        refetchOnWindowFocus: isReadAtWork,
        refetchOnReconnect: true,
        staleTime,
        networkMode: 'always',
      },
      mutations: { retry: false, networkMode: 'always' },
    },
  })

let registered: QueryClient | undefined
const foreign = new Set<QueryClient>()

/**
 * Queries that failed during an outage, or were answered from the cache, are old once the server is back. Those on the
 * screen are fetched at once, all others when a screen shows them.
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

/**
 * Tells every cache, at most once a minute, that the user works at this computer. The library takes this for a window
 * that gets focus: it fetches old data on the screen again.
 */
export const followWork = () =>
  focusManager.setEventListener(notifyLibrary => {
    let toldAt = Date.now()
    const work = ({ type }: Event) => {
      if (!isOlderThan(MINUTE_MS, toldAt)) return
      toldAt = Date.now()
      // After a press the library is notified a little later, so that the list doesn't change under the finger.
      setTimeout(notifyLibrary, type === 'pointermove' ? 0 : PRESS_MS)
    }
    const listening = new AbortController()
    const { signal } = listening
    for (const event of ['pointermove', 'pointerdown', 'keydown'])
      window.addEventListener(event, work, { signal, capture: true, passive: true })
    window.addEventListener('focus', work, { signal })
    // Notifies the library of every change, not once a minute: it pauses retries while the window is hidden.
    document.addEventListener('visibilitychange', () => notifyLibrary(), { signal })
    return () => listening.abort()
  })

/** Lets code outside the screens reach the cache. */
export function registerQueryClient(client: QueryClient) {
  registered = client
}

/** Lets `refetchPage` refresh the cache of a foreign business too. Returns a function that ends this. */
export function registerForeignClient(client: QueryClient) {
  foreign.add(client)
  return () => void foreign.delete(client)
}

/** Settles once the screens that show one of the subjects have their new figures. */
export const refreshScreens = async (subjects: readonly Subject[]) => {
  if (registered) await refreshSubjects(registered, subjects)
}

const isInSight = ({ observers }: Query) =>
  observers.some(
    ({ options: { enabled, meta } }) => enabled !== false && showsSubject(meta) && !meta?.alertFeed && !meta?.alertGate,
  )

/** Fetches all data that the visible page shows, however new it is. The alarm's queries keep their own pace. */
export function refetchPage() {
  for (const client of [registered, ...foreign])
    client?.refetchQueries({ predicate: isInSight }, { cancelRefetch: false })
}

/** Forgets every query whose key begins with the given one. */
export const removeQueriesByKey = (queryKey: QueryKey) => registered?.removeQueries({ queryKey })

// No user may see data that was loaded for another user or business.
onSessionReset(() => registered?.clear())
