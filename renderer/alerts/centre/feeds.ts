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
import { refreshAllCourierQueries } from '@/services/courierRefresh'
import { getAnswer, quiet } from '@/services/http/calls'
import { type AnyList, normalizeListResponse } from '@/services/lists'
import { refreshSubjects } from '@/services/subjects'
import { jitteredPollInterval, stopPollingOnClientError } from '@/utils/polling'
import { wait } from '@/utils/wait'
import { KITCHEN_ALERTS_KEY } from './decide'

// The alarm hears of orders through the hub. It also polls their lists, for what the hub may have missed.

const POLL_CONNECTED_MS = 60_000
const POLL_DISCONNECTED_MS = 15_000

/** For lists whose changes the hub tells: often only while it is away. */
export const hubListInterval = stopPollingOnClientError(() =>
  jitteredPollInterval(getRealtimeState() === 'connected' ? POLL_CONNECTED_MS : POLL_DISCONNECTED_MS),
)

const ALERT_POLL = {
  staleTime: 0,
  refetchInterval: hubListInterval,
  refetchIntervalInBackground: true,
}

/** Fetches what the alarm watches, and the screens beside it. */
export function refreshAlertLists(client: QueryClient) {
  refreshAllCourierQueries(client)
  refreshSubjects(client, ['guests', 'floor'])
}

/** What is in the kitchen now. */
export const kitchenAlertsQuery = queryOptions({
  queryKey: KITCHEN_ALERTS_KEY,
  queryFn: async () => {
    const { data, fromCache } = await getAnswer<AnyList<PosOrder>>(
      '/pos/orders',
      { status: POS_ORDER_STATUS.inKitchen },
      quiet,
    )
    // An earlier list lacks the newest order, and would silence its alarm.
    if (fromCache) throw new Error('The server gave no list')
    return normalizeListResponse(data).items
  },
  meta: { shows: ['guests'] },
})

/** The longest time that an alarm waits for the server. */
const LONGEST_READING_MS = 5000

/** What is in the kitchen after a change that was just announced. Undefined without an answer in time. */
export async function readKitchen(client: QueryClient) {
  const reading = client.fetchQuery({ ...asAlertFeed(kitchenAlertsQuery), staleTime: 0 }).catch(() => undefined)
  return Promise.race([reading, wait(LONGEST_READING_MS).then(() => undefined)])
}

/** Polls a list and hands over each answer, also one that is like the last. */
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
