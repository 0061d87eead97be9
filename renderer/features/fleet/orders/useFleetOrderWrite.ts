import { closeIfChanged, ORDER_SUBJECTS, orderActionErrorText } from '@/features/courier/orderActions'
import { type FleetManagedOrder, fleetApi } from '@/services/api/fleet'
import { refreshScreens } from '@/services/queryCache'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { isSame } from '@/utils/mergeEdits'
import type { OrderDialogProps } from './orderDialogProps'

type FleetOrderWrite<Input> = Pick<WriteOptions<Input, unknown>, 'send' | 'done' | 'failed'> &
  Pick<OrderDialogProps, 'order' | 'onClose'> & {
    /** Whether the order has become what the user wants, for example by an earlier try whose answer got lost. */
    isDone: (now: FleetManagedOrder, input: Input) => boolean
  }

const progressOf = (order: FleetManagedOrder) => [order.status, order.assignedFleetCourierId || null]

/** Only the list is known to name status and courier. Undefined if the search doesn't find the order. */
async function findNow({ tenantId, orderId, orderNo }: FleetManagedOrder) {
  const { items } = await fleetApi.getManagedOrders({ tenantId, search: orderNo })
  return items.find(order => order.orderId === orderId)
}

/**
 * Sends nothing if the order has changed since the dialog opened: the dialog closes, and the user decides again on the
 * fresh list.
 */
export const useFleetOrderWrite = <Input>({ order, isDone, ...options }: FleetOrderWrite<Input>) =>
  useWrite<Input, unknown>({
    ...options,
    async send(input, extra) {
      const now = await findNow(order)
      if (now && !isSame(progressOf(now), progressOf(order)) && !isDone(now, input)) {
        // The dialog closes only once the list is up to date: the next one begins with the order as it stands there.
        await refreshScreens(ORDER_SUBJECTS)
        throw Object.assign(new Error('The order has changed'), { errorCode: 'ORDER_STATE_CHANGED' })
      }
      return options.send(input, extra)
    },
    changes: ORDER_SUBJECTS,
    errorText: orderActionErrorText,
    onFailed: error => closeIfChanged(error, options.onClose),
  })
