/*
 * Loads the queue page by page and turns the filter state into request parameters. An empty string
 * or false means "no filter" in the state and is sent as undefined.
 */
import { callCenterApi, type QueueTenant } from '@/services/api/callCenter'
import { usePagedList } from '@/ui/usePagedList'

/**
 * The filter type is derived from this object, so a new filter starts here; it must also be added
 * to the request in load, which names its fields one by one.
 */
const NO_FILTERS = {
  city: '',
  status: '',
  lastOutcome: '',
  callbackDue: '',
  sort: 'queue',
  neverCalled: false,
  excludeDoNotCall: false,
}
type QueueFilters = typeof NO_FILTERS

const PAGE_SIZE = 25

/**
 * The query key has the same content as CALL_CENTER_QUERY_KEYS.tenantsRoot; the two must change
 * together, or refreshing by that key would miss the queue.
 */
export const useQueueList = () =>
  usePagedList<QueueTenant, QueueFilters>({
    keptAs: 'call-queue',
    queryKey: ['call-center', 'tenants'],
    shows: ['businesses'],
    load: ({ pageNumber: page, pageSize, search, sort, ...filters }) =>
      callCenterApi.getTenants({
        search,
        city: filters.city.trim() || undefined,
        status: filters.status || undefined,
        neverCalled: filters.neverCalled || undefined,
        callbackDue: filters.callbackDue || undefined,
        lastOutcome: filters.lastOutcome || undefined,
        excludeDoNotCall: filters.excludeDoNotCall || undefined,
        sort,
        page,
        pageSize,
      }),
    initialFilters: NO_FILTERS,
    initialPageSize: PAGE_SIZE,
    staleTime: 0,
  })
export type QueueList = ReturnType<typeof useQueueList>
