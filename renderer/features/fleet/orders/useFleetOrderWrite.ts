import { isOrderStateChanged, ORDER_SUBJECTS, orderActionErrorText } from '@/features/courier/orderActions'
import type { FleetManagedOrder } from '@/services/api/fleet'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { showApiErrorToast } from '@/utils/apiErrors'
import { isSame } from '@/utils/mergeEdits'
import type { OrderDialogProps } from './orderDialogProps'

type FleetOrderWrite<Input> = Pick<WriteOptions<Input, unknown>, 'send' | 'done' | 'failed'> &
  Pick<OrderDialogProps, 'order' | 'readOrder' | 'onClose'>

const progressOf = (order?: FleetManagedOrder) => order && [order.status, order.assignedFleetCourierId || null]

/**
 * Sends nothing if the order has changed meanwhile: the dialog closes, and the user decides again on the fresh list.
 */
export const useFleetOrderWrite = <Input>({ order, readOrder, ...options }: FleetOrderWrite<Input>) =>
  useWrite<Input, unknown>({
    ...options,
    async send(input, extra) {
      if (!isSame(progressOf(await readOrder()), progressOf(order)))
        throw Object.assign(new Error('The order has changed'), { errorCode: 'ORDER_STATE_CHANGED' })
      return options.send(input, extra)
    },
    changes: ORDER_SUBJECTS,
    errorText: orderActionErrorText,
    onFailed(error) {
      if (!isOrderStateChanged(error)) return
      showApiErrorToast(error, options.failed, { errorText: orderActionErrorText })
      options.onClose()
    },
  })
