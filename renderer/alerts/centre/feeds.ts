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
import type { Order } from '@/services/api/orders'
import { POS_ORDER_STATUS, type PosOrder } from '@/services/api/pos'
import { OrderStatus, OrderType } from '@/services/enums/documents'
import { getAnswer, getList, inBackground } from '@/services/http/calls'
import { type AnyList, normalizeListResponse } from '@/services/lists'
import { refreshSubjects } from '@/services/subjects'
import { jitteredPollInterval, type PolledState, stopPollingOnClientError } from '@/utils/polling'
import { inTime } from '@/utils/wait'
import { KITCHEN_ALERTS_KEY } from './announcements'

// The hub announces orders to the alarm. Their lists are polled too, in case the hub has missed one.

const POLL_CONNECTED_MS = 60_000
const POLL_DISCONNECTED_MS = 15_000

/** False while a list may lack changes: the hub is disconnected, or the last request for the list failed. */
const isCurrent = ({ state }: PolledState) => getRealtimeState() === 'connected' && !state.error

/** For lists whose changes the hub announces: polled often only while they aren't current. */
export const hubListInterval = stopPollingOnClientError(query =>
  jitteredPollInterval(isCurrent(query) ? POLL_CONNECTED_MS : POLL_DISCONNECTED_MS),
)

const ALERT_POLL = {
  staleTime: 0,
  refetchInterval: hubListInterval,
  refetchIntervalInBackground: true,
}

/** Refreshes the alarm's lists, the screens with the same data, and all courier data, even if no screen shows it. */
export function refreshAlertLists(client: QueryClient) {
  refreshSubjects(client, ['guests', 'floor', 'store'])
  refreshSubjects(client, ['deliveries', 'couriers'], 'all')
}

/** The orders that are in the kitchen now. */
export const kitchenAlertsQuery = queryOptions({
  queryKey: KITCHEN_ALERTS_KEY,
  queryFn: async () => {
    const { data, fromCache } = await getAnswer<AnyList<PosOrder>>(
      '/pos/orders',
      { status: POS_ORDER_STATUS.inKitchen },
      inBackground,
    )
    // A list from the offline store lacks the newest order, and would silence its alarm.
    if (fromCache) throw new Error('The server gave no list')
    return normalizeListResponse(data).items
  },
  meta: { shows: ['guests'] },
})

/**
 * The newest online sales that wait for approval. All statuses are requested: if approved orders made room in the list,
 * older ones would move up and ring. To keep an idle computer's requests few, a current list isn't polled.
 */
export const onlineAlertsQuery = queryOptions({
  queryKey: ['resto-alert-online-orders'],
  queryFn: async () => {
    const filter = { orderType: OrderType.Sale, isOnlineOrder: true, page: 1, pageSize: 50 }
    const orders = await getList<Order>('/orders', filter, inBackground)
    return orders.filter(({ status }) => status === OrderStatus.Pending)
  },
  meta: { shows: ['store'] },
  refetchInterval: query => !isCurrent(query) && hubListInterval(query),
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
  const { data, dataUpdatedAt } = useQuery({ ...ALERT_POLL, ...asAlertFeed(query), enabled: isWanted })
  const takeList = useEffectEvent((rows: Row[]) => onList(rows))
  useEffect(() => {
    if (isWanted && data && dataUpdatedAt > 0) takeList(data)
  }, [isWanted, data, dataUpdatedAt])
}
