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
import { ALERT_FEED_META } from '@/services/alertQueries'
import { ORDER_TABLES_KEY, POS_ORDER_STATUS, posApi, TABLE_ORDERS_KEY } from '@/services/api/pos'
import {
  TABLE_QR_KITCHEN_PRINT_FEED_KEY,
  TABLE_QR_KITCHEN_PRINT_ISSUES_KEY,
  TABLE_QR_PENDING_ORDERS_KEY,
} from '@/services/api/restoQrOrders'
import { WAITER_CALLS_ACTIVE_KEY } from '@/services/api/waiterCalls'
import { refreshAllCourierQueries } from '@/services/courierRefresh'
import { quiet } from '@/services/http/calls'
import { normalizeListResponse } from '@/services/lists'
import { jitteredPollInterval, stopPollingOnClientError } from '@/utils/polling'
import { KITCHEN_ALERTS_KEY } from './decide'

// The alarm hears of orders through the hub. It also polls their lists, for what the hub may have missed.

const POLL_CONNECTED_MS = 60_000
const POLL_DISCONNECTED_MS = 15_000

/** For lists whose changes the hub tells: often only while it is away. */
export const hubListInterval = stopPollingOnClientError(() =>
  jitteredPollInterval(getRealtimeState() === 'connected' ? POLL_CONNECTED_MS : POLL_DISCONNECTED_MS),
)

const ALERT_POLL = {
  meta: ALERT_FEED_META,
  staleTime: 0,
  refetchInterval: hubListInterval,
  refetchIntervalInBackground: true,
}

const ALERT_LISTS = [
  KITCHEN_ALERTS_KEY,
  WAITER_CALLS_ACTIVE_KEY,
  TABLE_ORDERS_KEY,
  ORDER_TABLES_KEY,
  TABLE_QR_PENDING_ORDERS_KEY,
  TABLE_QR_KITCHEN_PRINT_FEED_KEY,
  TABLE_QR_KITCHEN_PRINT_ISSUES_KEY,
]

/** Fetches what the alarm watches, and the screens beside it. */
export function refreshAlertLists(client: QueryClient) {
  refreshAllCourierQueries(client)
  for (const queryKey of ALERT_LISTS) client.invalidateQueries({ queryKey })
}

/** What is in the kitchen now. */
export const kitchenAlertsQuery = queryOptions({
  queryKey: KITCHEN_ALERTS_KEY,
  queryFn: async () => {
    const { data, fromCache } = await posApi.getOrdersByStatus(POS_ORDER_STATUS.inKitchen, quiet)
    // An earlier list lacks the newest order, and would silence its alarm.
    if (fromCache) throw new Error('The server gave no list')
    return normalizeListResponse(data).items
  },
})

/** Polls a list and hands over each answer, also one that is like the last. */
export function useAlertFeed<Row, Key extends QueryKey>(
  query: UseQueryOptions<Row[], DefaultError, Row[], Key>,
  isWanted: boolean,
  onList: (rows: Row[]) => void,
) {
  const { data, dataUpdatedAt } = useQuery({ ...query, ...ALERT_POLL, enabled: isWanted })
  const takeList = useEffectEvent((rows: Row[]) => onList(rows))
  useEffect(() => {
    if (isWanted && data && dataUpdatedAt > 0) takeList(data)
  }, [isWanted, data, dataUpdatedAt])
}
