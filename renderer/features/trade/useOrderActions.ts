import { useQuery } from '@tanstack/react-query'
import { customerQuery } from '@/services/api/customers'
import { type Order, ordersApi } from '@/services/api/orders'
import { useWrite } from '@/ui/useWrite'
import { ACTION_DONE, type CustomerKind, type OrderStepAction, orderErrorText } from './orderRules'

interface OrderStep {
  id: string
  action: OrderStepAction
}

/** Approves, sends, takes in or cancels an order. */
export const useOrderActions = (onSettled?: () => void) =>
  useWrite({
    send: ({ id, action }: OrderStep, { idempotencyKey }) =>
      ordersApi.act(id, action === 'deliverSale' ? 'deliver' : action, idempotencyKey),
    changes: ['documents', 'stock', 'money'],
    done: (_, { action }) => ACTION_DONE[action],
    failed: 'İşlem başarısız',
    errorText: orderErrorText,
    failureDuration: () => 7000,
    onDone: onSettled,
    onFailed: onSettled,
  })

/** A customer who can't be read counts as a private person. */
export function useCustomerKind({ customerId }: Pick<Order, 'customerId'>): CustomerKind {
  const customer = useQuery({ ...customerQuery(customerId ?? ''), enabled: Boolean(customerId) })
  if (!customerId) return 'none'
  if (customer.isPending) return 'loading'
  return customer.data?.isIndividual === false ? 'corporate' : 'individual'
}
