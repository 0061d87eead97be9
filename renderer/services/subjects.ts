import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'
import { wait } from '@/utils/wait'
import { onSessionReset } from './session'

/** A kind of business data. A query names the subjects that it shows, a write those that it changes. */
export type Subject =
  | 'customers'
  | 'suppliers'
  | 'money'
  | 'stock'
  | 'products'
  | 'documents'
  | 'floor'
  /** Requests that guests make by themselves: calls, orders to approve, and their tickets. The alarm watches them. */
  | 'guests'
  | 'calendar'
  | 'staff'
  | 'couriers'
  | 'deliveries'
  | 'settings'
  | 'store'
  | 'production'
  | 'rooms'
  | 'equipment'
  | 'vehicles'
  | 'cases'
  | 'messages'
  | 'businesses'

/** Must be a type alias: the library ignores an interface here. */
type Meta = {
  /** Empty for data that no write changes, such as the list of sectors. */
  shows: readonly Subject[]
  /** See `alertQueries.ts`. */
  alertFeed?: boolean
  alertGate?: boolean
}

declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: Meta
  }
  interface UseQueryOptions<TQueryFnData, TError, TData, TQueryKey extends QueryKey> {
    /** Required, so that each query is refreshed when its subjects change. */
    meta: Meta
  }
}

/**
 * Cancels the requests for data that a screen shows for the first time, as their answers may be older than a change. When
 * their queries are invalidated, the library cancels only later requests.
 */
export const cancelFirstReads = (client: QueryClient, isConcerned: (query: Query) => boolean = () => true) =>
  client.cancelQueries({
    type: 'active',
    fetchStatus: 'fetching',
    predicate: query => isConcerned(query) && query.state.data === undefined,
  })

/**
 * Fetches all queries of these subjects again. Those that no screen shows are fetched when one does, or with the others
 * if `reach` is "all".
 */
export function refreshSubjects(client: QueryClient, subjects: readonly Subject[], reach: 'active' | 'all' = 'active') {
  const isConcerned = ({ meta }: Query) => subjects.some(subject => meta?.shows.includes(subject))
  cancelFirstReads(client, isConcerned)
  // An answer for a hidden screen may be older too. The library leaves it alone, but a form there may be waiting for it
  // to save.
  const hidden = client.getQueryCache().findAll({ type: 'inactive', fetchStatus: 'fetching', predicate: isConcerned })
  const restarted = hidden.map(query => query.fetch(undefined, { cancelRefetch: true }).catch(() => {}))
  return Promise.all([client.invalidateQueries({ predicate: isConcerned, refetchType: reach }), ...restarted])
}

const GATHERING_MS = 700
const LONGEST_REFRESH_MS = 30_000

/** Subjects that events have changed since the last refresh after an event began. */
const changed = new Set<Subject>()
let isRefreshing = false
onSessionReset(() => changed.clear())

/**
 * Refreshes the subjects that an event of the hub has changed, once for a burst of events. Later events wait until the
 * lists have arrived: on a slow line, lists restarted by each event would never arrive.
 */
export async function refreshAfterEvent(client: QueryClient, subjects: readonly Subject[]) {
  for (const subject of subjects) changed.add(subject)
  if (isRefreshing) return
  isRefreshing = true
  while (changed.size > 0) {
    await wait(GATHERING_MS)
    const gathered = [...changed]
    changed.clear()
    await Promise.race([refreshSubjects(client, gathered), wait(LONGEST_REFRESH_MS)])
  }
  isRefreshing = false
}
