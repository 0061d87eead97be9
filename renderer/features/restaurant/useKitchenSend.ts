import { posApi, type SentOrder } from '@/services/api/pos'
import type { ProductGroup } from '@/services/api/productGroups'
import type { RestoTable } from '@/services/api/restoTables'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { printKitchenTicketForSend } from './kitchenTicket'
import { toTableOrderRequest } from './orderRequest'
import { usePrintsKitchenTicket } from './orderSettings'
import type { RestoCartLine } from './restoCart'
import type { useRestoCart } from './useRestoCart'

type Lines = readonly RestoCartLine[]

interface KitchenSendOptions extends Pick<WriteOptions<Lines, SentOrder>, 'done' | 'failed' | 'errorText'> {
  table: RestoTable
  cart: ReturnType<typeof useRestoCart>
  isCustomerMode: boolean
  /** They say which printer gets which dish. */
  productGroups: readonly ProductGroup[]
  onSent: (lines: Lines) => void
}

/** Sends what a table has ordered to the kitchen, and prints its ticket there. */
export function useKitchenSend(options: KitchenSendOptions) {
  const { table, cart, isCustomerMode, productGroups, onSent, ...texts } = options
  const printsTicket = usePrintsKitchenTicket()
  return useWrite({
    ...texts,
    send: (lines: Lines, { idempotencyKey }) =>
      posApi.sendToKitchen(
        toTableOrderRequest({ table, lines, menuItems: cart.menu.menuItems, isCustomerMode }),
        idempotencyKey,
      ),
    about: cart.order,
    changes: ['floor'],
    onDone({ documentNo }, items) {
      const order = { documentNo, tableNo: table.name, brandName: table.brandName ?? undefined }
      if (printsTicket) printKitchenTicketForSend({ ...order, items, productGroups })
      onSent(items)
    },
  })
}
