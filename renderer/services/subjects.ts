import type { Query, QueryClient, QueryKey } from '@tanstack/react-query'

/** What the business talks about. A query says which subjects it shows, a write which ones it changes. */
export type Subject =
  | 'customers'
  | 'suppliers'
  | 'money'
  | 'stock'
  | 'products'
  | 'documents'
  | 'floor'
  /** What guests ask for by themselves: calls, orders to approve, and their tickets. The alarm watches it. */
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

/** A type alias on purpose: the library takes no notice of an interface here. */
type Meta = {
  /** Empty for what no write makes old, such as the list of sectors. */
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
    /** Compulsory, so that no query is forgotten when what it shows changes. */
    meta: Meta
  }
}

/** Fetches again whatever a screen shows of these subjects; what none shows is fetched when one does. */
export function refreshSubjects(client: QueryClient, subjects: readonly Subject[], reach: 'active' | 'all' = 'active') {
  const isConcerned = ({ meta }: Query) => subjects.some(subject => meta?.shows.includes(subject))
  // The first answer for a screen may be on its way, and older than the change. Later ones the library drops by itself.
  client.cancelQueries({
    type: 'active',
    fetchStatus: 'fetching',
    predicate: query => isConcerned(query) && query.state.data === undefined,
  })
  return client.invalidateQueries({ predicate: isConcerned, refetchType: reach })
}

/** After another branch or other books were opened. What a hidden tab shows is dropped: it would be the former data. */
export function refreshEverything(client: QueryClient) {
  client.invalidateQueries()
  client.resetQueries({ type: 'inactive' })
}
