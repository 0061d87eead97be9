import { useQuery } from '@tanstack/react-query'
import { customerQuery } from '@/services/api/customers'
import { type Order, ordersApi } from '@/services/api/orders'
import { checkSeen } from '@/ui/seenFacts'
import { useIsBeingChanged } from '@/ui/useIsBeingChanged'
import { useWrite } from '@/ui/useWrite'
import { ACTION_DONE, type CustomerKind, type OrderStepAction, orderErrorText } from './orderRules'

interface OrderStep {
  id: string
  action: OrderStepAction
  /** For a cancellation: the order as the user saw it. */
  seen?: Order
}

const progressOf = ({ status, onlinePaymentStatus }: Order) => [status, onlinePaymentStatus ?? null]

/**
 * Throws if the order was sent, delivered or paid for since the user saw it: its cancellation would bring goods back into
 * stock or refund a card payment.
 */
export async function checkProgress(seen: Order) {
  checkSeen(progressOf(seen), progressOf(await ordersApi.getById(seen.id)))
}

/** Approves, sends, takes in or cancels an order. */
export const useOrderActions = (onSettled?: () => void) =>
  useWrite({
    async send({ id, action, seen }: OrderStep, write) {
      if (seen) await checkProgress(seen)
      return ordersApi.act(id, action === 'deliverSale' ? 'deliver' : action, write.idempotencyKey)
    },
    changes: ['documents', 'stock', 'money'],
    done: (_, { action }) => ACTION_DONE[action],
    failed: 'İşlem başarısız',
    errorText: orderErrorText,
    failureDuration: () => 7000,
    onDone: onSettled,
    onFailed: onSettled,
  })

/** For an order's row: no row waits for the answer to another one's step. */
export const useRowActions = ({ id }: Order) => ({ ...useOrderActions(), isPending: useIsBeingChanged(id) })

/** A customer who can't be read counts as a private person. */
export function useCustomerKind({ customerId }: Pick<Order, 'customerId'>): CustomerKind {
  const customer = useQuery({ ...customerQuery(customerId ?? ''), enabled: Boolean(customerId) })
  if (!customerId) return 'none'
  if (customer.isPending) return 'loading'
  return customer.data?.isIndividual === false ? 'corporate' : 'individual'
}
