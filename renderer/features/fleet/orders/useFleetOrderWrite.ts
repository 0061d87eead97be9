import { isOrderStateChanged, ORDER_SUBJECTS, orderActionErrorText } from '@/features/courier/orderActions'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { showApiErrorToast } from '@/utils/apiErrors'

type FleetOrderWrite<Input> = Pick<WriteOptions<Input, unknown>, 'send' | 'done' | 'failed'> & { onClose: () => void }

/** An order that changed meanwhile is decided on anew: its dialog closes, and the list is fresh. */
export const useFleetOrderWrite = <Input>(options: FleetOrderWrite<Input>) =>
  useWrite<Input, unknown>({
    ...options,
    changes: ORDER_SUBJECTS,
    errorText: orderActionErrorText,
    onFailed(error) {
      if (!isOrderStateChanged(error)) return
      showApiErrorToast(error, options.failed, { errorText: orderActionErrorText })
      options.onClose()
    },
  })
