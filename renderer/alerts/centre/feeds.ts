import {
  type DefaultError,
  type QueryClient,
  type QueryKey,
  queryOptions,
  type UseQueryOptions,
  useQuery,
} from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { getRealtimeState } from '@/realtime/connection'
import { asAlertFeed } from '@/services/alertQueries'
import { POS_ORDER_STATUS, type PosOrder } from '@/services/api/pos'
import { getAnswer, quiet } from '@/services/http/calls'
import { type AnyList, normalizeListResponse } from '@/services/lists'
import { refreshSubjects } from '@/services/subjects'
import { jitteredPollInterval, stopPollingOnClientError } from '@/utils/polling'
import { inTime } from '@/utils/wait'
import { KITCHEN_ALERTS_KEY } from './decide'

// The hub announces orders to the alarm. Their lists are polled too, in case the hub has missed one.

const POLL_CONNECTED_MS = 60_000
const POLL_DISCONNECTED_MS = 15_000

/** For lists whose changes the hub announces: polled often only while the hub is disconnected. */
export const hubListInterval = stopPollingOnClientError(() =>
  jitteredPollInterval(getRealtimeState() === 'connected' ? POLL_CONNECTED_MS : POLL_DISCONNECTED_MS),
)

const ALERT_POLL = {
  staleTime: 0,
  refetchInterval: hubListInterval,
  refetchIntervalInBackground: true,
}

/** Refreshes the alarm's lists, the screens with the same data, and all courier data, even if no screen shows it. */
export function refreshAlertLists(client: QueryClient) {
  refreshSubjects(client, ['guests', 'floor'])
  refreshSubjects(client, ['deliveries', 'couriers'], 'all')
}

/** The orders that are in the kitchen now. */
export const kitchenAlertsQuery = queryOptions({
  queryKey: KITCHEN_ALERTS_KEY,
  queryFn: async () => {
    const { data, fromCache } = await getAnswer<AnyList<PosOrder>>(
      '/pos/orders',
      { status: POS_ORDER_STATUS.inKitchen },
      quiet,
    )
    // A list from the offline store lacks the newest order, and would silence its alarm.
    if (fromCache) throw new Error('The server gave no list')
    return normalizeListResponse(data).items
  },
  meta: { shows: ['guests'] },
})

/** The longest time that an alarm waits for the server. */
const LONGEST_READING_MS = 5000

/** The kitchen's orders after a change that was just announced. Undefined when the answer takes too long. */
export async function readKitchen(client: QueryClient) {
  const reading = client.fetchQuery({ ...asAlertFeed(kitchenAlertsQuery), staleTime: 0 }).catch(() => undefined)
  return inTime(reading, LONGEST_READING_MS)
}

/** Polls a list and passes on each answer, even if nothing has changed. */
export function useAlertFeed<Row, Key extends QueryKey>(
  query: UseQueryOptions<Row[], DefaultError, Row[], Key>,
  isWanted: boolean,
  onList: (rows: Row[]) => void,
) {
  const { data, dataUpdatedAt } = useQuery({ ...asAlertFeed(query), ...ALERT_POLL, enabled: isWanted })
  const takeList = useEffectEvent((rows: Row[]) => onList(rows))
  useEffect(() => {
    if (isWanted && data && dataUpdatedAt > 0) takeList(data)
  }, [isWanted, data, dataUpdatedAt])
}
