import { type DefaultError, type QueryKey, queryOptions, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { ALERT_FEED_META } from '@/services/alertQueries'
import { POS_ORDER_STATUS, posApi } from '@/services/api/pos'
import { quiet } from '@/services/http/calls'
import { normalizeListResponse } from '@/services/lists'
import { jitteredPollInterval, stopPollingOnClientError } from '@/utils/polling'
import { getRealtimeState } from '../hub/connection'
import { KITCHEN_ALERTS_KEY } from './decide'

// Lists are asked for what the hub may have missed.

const POLL_CONNECTED_MS = 60_000
const POLL_DISCONNECTED_MS = 15_000

export const ALERT_POLL = {
  meta: ALERT_FEED_META,
  staleTime: 0,
  refetchInterval: stopPollingOnClientError(() =>
    jitteredPollInterval(getRealtimeState() === 'connected' ? POLL_CONNECTED_MS : POLL_DISCONNECTED_MS),
  ),
  refetchIntervalInBackground: true,
}

/** What is in the kitchen now. */
export const kitchenAlertsQuery = queryOptions({
  queryKey: KITCHEN_ALERTS_KEY,
  queryFn: async () =>
    normalizeListResponse((await posApi.getOrdersByStatus(POS_ORDER_STATUS.inKitchen, quiet)).data).items,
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
