/*
 * Builds the action bar entries for moving an order to its next step. The order rules decide which
 * entries are hidden, and a click runs the step through the shared order actions.
 */
import { Check, CircleCheckBig, PackageCheck, Truck } from 'lucide-react'
import type { Order } from '@/services/api/orders'
import type { BarAction } from '@/ui/ResponsiveActionBar'
import {
  canApproveOrder,
  canMarkDeliveredAtOnce,
  canReceiveOrder,
  canShipOrder,
  type OrderStepAction,
} from './orderRules'
import type { useOrderActions } from './useOrderActions'

/** The steps that need no confirmation, for the bar in an order's row. */
export function stepActions(order: Order, actions: ReturnType<typeof useOrderActions>) {
  // The common part of the four entries. A step is disabled while any action is pending, and it
  // stays disabled once the same action is recorded as carried out.
  const step = (action: OrderStepAction) => ({
    key: action,
    disabled: actions.isPending || actions.carriedOut?.action === action,
    inlineFrom: 'sm' as const,
    // The action name doubles as the entry's key and as the command that is run.
    onClick: () => actions.run({ id: order.id, action }),
  })
  return {
    approve: { ...step('approve'), label: 'Onayla', icon: Check, hidden: !canApproveOrder(order) },
    ship: { ...step('ship'), label: 'Gönder', icon: Truck, hidden: !canShipOrder(order) },
    deliver: { ...step('deliver'), label: 'Teslim Al', icon: PackageCheck, hidden: !canReceiveOrder(order) },
    deliverSale: {
      ...step('deliverSale'),
      label: 'Teslim Edildi',
      icon: CircleCheckBig,
      hidden: !canMarkDeliveredAtOnce(order),
    },
  } satisfies Record<string, BarAction>
}
