import { posApi, type SentOrder } from '@/services/api/pos'
import type { ProductGroup } from '@/services/api/productGroups'
import type { RestoTable } from '@/services/api/restoTables'
import { ORDER_RETRY_DELAYS_MS, untilAnswered } from '@/ui/tries'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { printKitchenTicketForSend } from './kitchenTicket'
import { toTableOrderRequest } from './orderRequest'
import { usePrintsKitchenTicket } from './orderSettings'
import type { RestoCartLine } from './restoCart'
import type { useRestoCart } from './useRestoCart'

type Lines = readonly RestoCartLine[]

interface KitchenSendOptions extends Pick<WriteOptions<unknown, SentOrder>, 'done' | 'failed' | 'errorText'> {
  table: RestoTable
  cart: ReturnType<typeof useRestoCart>
  isCustomerMode: boolean
  /** They decide which printer gets which dish. Undefined until they are loaded. */
  productGroups: readonly ProductGroup[] | undefined
  onSent: (lines: Lines) => void
}

/**
 * Holds the whole request, because `useWrite` recognises a retry by it: after a move to another table, the same lines
 * are a new request.
 */
export const sendingOf = (
  { table, isCustomerMode }: Pick<KitchenSendOptions, 'table' | 'isCustomerMode'>,
  lines: Lines,
) => ({ lines, request: toTableOrderRequest({ table, lines, isCustomerMode }) })

type Sending = ReturnType<typeof sendingOf>

/** Sends a table's order to the kitchen, and prints its ticket there. */
export function useKitchenSend(options: KitchenSendOptions) {
  const { table, cart, isCustomerMode, productGroups, onSent, ...texts } = options
  const printsTicket = usePrintsKitchenTicket()
  const write = useWrite({
    ...texts,
    // If the answer got lost, the waiter finds the dishes at the table, and doesn't press again for their ticket.
    send: ({ request }: Sending, { idempotencyKey }) =>
      untilAnswered(sender => posApi.sendToKitchen(request, idempotencyKey, { sender }), ORDER_RETRY_DELAYS_MS),
    about: cart.order,
    way: 'kitchen',
    changes: ['floor'],
    onDone({ documentNo }, { lines: items }) {
      const order = { documentNo, tableNo: table.name, brandName: table.brandName ?? undefined }
      if (printsTicket) printKitchenTicketForSend({ ...order, items, productGroups })
      onSent(items)
    },
  })
  return { ...write, run: (lines: Lines) => write.run(sendingOf({ table, isCustomerMode }, lines)) }
}
