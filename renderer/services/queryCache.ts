import { QueryClient, type QueryKey } from '@tanstack/react-query'
import { onSessionReset } from './session'
import { refreshSubjects, type Subject } from './subjects'

const FRESH_MS = 5 * 60_000

/**
 * The page's one cache of server data. It runs without a network too: requests then reach the offline store, which
 * answers reads and keeps writes.
 */
export const createQueryClient = (staleTime = FRESH_MS) =>
  new QueryClient({
    defaultOptions: {
      queries: { retry: false, refetchOnWindowFocus: false, staleTime, networkMode: 'always' },
      mutations: { retry: false, networkMode: 'always' },
    },
  })

let registered: QueryClient | undefined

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
