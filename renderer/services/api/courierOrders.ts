import { type CallOptions, getList } from '../http/calls'

/** A new delivery order, as the alarm hears of it. */
export interface CourierAlert {
  /** The entry in the feed. */
  id: string
  orderId?: string
  orderNo?: string
  customerName?: string | null
  totalAmount?: number
  platformLabel?: string | null
  /** True: a computer of the business is to print the receipt in `print`. */
  autoPrint?: boolean
  print?: unknown
}

export const courierOrdersApi = {
  /** Leaves out the orders that this computer has dealt with. */
  getOrderAlertFeed: (knownOrderIds: readonly string[], options?: CallOptions) =>
    // The name is repeated for each id, without brackets.
    getList<CourierAlert>(
      '/courier/orders/alert-feed',
      { knownOrderIds },
      { ...options, paramsSerializer: { indexes: null } },
    ),
}

export const COURIER_ALERT_FEED_KEY = ['courier', 'orders', 'alert-feed'] as const
