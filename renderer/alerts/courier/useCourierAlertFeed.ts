import { queryOptions } from '@tanstack/react-query'
import { useState } from 'react'
import { printPackageReceipt } from '@/print/packagePapers'
import { type CourierAlert, courierOrdersApi } from '@/services/api/courierOrders'
import { inBackground } from '@/services/http/calls'
import { useAlertFeed } from '../centre/feeds'
import { CourierFeedState, type CourierReceipt } from './feedState'

/** Hands over new delivery orders and prints the receipts that come with them. */
export function useCourierAlertFeed(isWanted: boolean, onList: (alerts: CourierAlert[]) => void) {
  const [state] = useState(() => new CourierFeedState())

  const print = async (receipt: CourierReceipt) => state.settle(receipt, await printPackageReceipt(receipt))
  const feed = queryOptions({
    // A unique key: an answer cached for an earlier session lacks the orders handled in it, and these would look new.
    queryKey: ['courier', 'orders', 'alert-feed', state.id],
    queryFn: () => courierOrdersApi.getOrderAlertFeed(state.handledIds, inBackground),
    meta: { shows: ['deliveries'] },
  })
  useAlertFeed(feed, isWanted, alerts => {
    for (const receipt of state.takeFeed(alerts)) void print(receipt)
    onList(alerts)
  })

  return {
    /** The hub announces an order before the feed does. */
    printFromEvent(event: object) {
      const receipt = isWanted && state.takeEvent(event)
      if (receipt) void print(receipt)
    },
    reset: () => state.reset(),
  }
}
