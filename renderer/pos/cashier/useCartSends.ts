import { useQuery } from '@tanstack/react-query'
import { FLOOR_QUERIES } from '@/common/orders/refreshes'
import { printKitchenTicketForSend } from '@/common/restoCart/kitchenTicket'
import { toTableOrderRequest } from '@/common/restoCart/orderRequest'
import { type RestoCartLine, withoutSentLines } from '@/common/restoCart/restoCart'
import type { useRestoCart } from '@/common/restoCart/useRestoCart'
import { usePrintsKitchenTicket } from '@/common/restoTables/orderSettings'
import { posApi } from '@/services/api/pos'
import { productGroupsQuery } from '@/services/api/productGroups'
import type { RestoTable } from '@/services/api/restoTables'
import { useAuthStore } from '@/services/session'
import { useWrite } from '@/ui/useWrite'
import { lineEditErrorText } from './lineEditing'

interface CartSendsOptions {
  table: RestoTable
  cart: ReturnType<typeof useRestoCart>
  isCustomerMode: boolean
  /** Everything is sent, and nothing was added meanwhile. */
  onEmptied: () => void
}

/** The two ways in which a cart reaches a table's bill. */
export function useCartSends({ table, cart, isCustomerMode, onEmptied }: CartSendsOptions) {
  const printsTicket = usePrintsKitchenTicket()
  const mayReadGroups = useAuthStore(session => session.hasModuleAccess('product_groups'))
  const { data: productGroups = [] } = useQuery({ ...productGroupsQuery(), enabled: mayReadGroups })
  const toRequest = (lines: readonly RestoCartLine[]) =>
    toTableOrderRequest({ table, lines, menuItems: cart.menuItems, isCustomerMode })
  const removeSent = (sent: readonly RestoCartLine[]) => {
    const left = withoutSentLines(cart.lines, sent)
    if (left.length > 0) cart.changeLines(() => left)
    else onEmptied()
  }
  const shared = { refreshes: FLOOR_QUERIES, errorText: lineEditErrorText }
  return {
    toKitchen: useWrite({
      ...shared,
      send: (lines: readonly RestoCartLine[], { idempotencyKey }) =>
        posApi.sendToKitchen(toRequest(lines), idempotencyKey),
      done: 'Ürünler mutfağa gönderildi',
      failed: 'Ürünler mutfağa gönderilemedi',
      onDone({ data }, items) {
        const order = { documentNo: data.documentNo, tableNo: table.name, brandName: table.brandName ?? undefined }
        if (printsTicket) printKitchenTicketForSend({ ...order, items, productGroups })
        removeSent(items)
      },
    }),
    toBill: useWrite({
      ...shared,
      send: (lines: readonly RestoCartLine[], { idempotencyKey }) =>
        posApi.sendToCashier(toRequest(lines), idempotencyKey),
      done: 'Ürünler adisyona eklendi',
      failed: 'Ürünler adisyona eklenemedi',
      onDone: (_answer, sent) => removeSent(sent),
    }),
  }
}
