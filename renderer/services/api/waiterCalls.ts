/*
 * Fetches the active waiter calls as a cached query, and sends the two requests that move a call
 * on. Neither request names the query's key here.
 */
import { queryOptions } from '@tanstack/react-query'
import { alertFeedRequestOptions } from '../alertQueries'
import { WaiterCallStatus } from '../enums/restaurant'
import { type CallOptions, getList, path, put } from '../http/calls'

/** A guest at a table asks for the waiter. */
export interface WaiterCall {
  id: string
  restoTableId?: string | null
  /**
   * A call without a status counts as unanswered, because `isUnanswered` rules out `Seen` and
   * nothing else.
   */
  status?: WaiterCallStatus
  createdAt?: string | null
  zoneName?: string | null
  tableName?: string | null
}

/** Whether no waiter is on the way yet. */
export const isUnanswered = ({ status }: WaiterCall) => status !== WaiterCallStatus.Seen

export const waiterCallsApi = {
  getActive: (options?: CallOptions) => getList<WaiterCall>('/waiter-calls', { status: 'active' }, options),
  acknowledge: (id: string) => put(path`/waiter-calls/${id}/acknowledge`),
  complete: (id: string) => put(path`/waiter-calls/${id}/complete`),
}

export const activeWaiterCallsQuery = () =>
  queryOptions({
    queryKey: ['waiter-calls-active'],
    // The query's context goes through `alertFeedRequestOptions`, so this request runs with the
    // options of the alert feeds.
    queryFn: context => waiterCallsApi.getActive(alertFeedRequestOptions(context)),
    meta: { shows: ['guests'] },
    staleTime: 0,
  })
