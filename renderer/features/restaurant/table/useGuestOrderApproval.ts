import { useQuery } from '@tanstack/react-query'
import toast from 'react-hot-toast'
import { priceChangedNotice, QR_APPROVAL_ERROR_TEXTS } from '@/alerts/qr/pending'
import { activeMenuItemsQuery } from '@/services/api/menu'
import { productGroupsQuery } from '@/services/api/productGroups'
import { type PendingQrOrder, restoQrOrdersApi } from '@/services/api/restoQrOrders'
import type { RestoTable } from '@/services/api/restoTables'
import { isOutcomeUnknown } from '@/ui/tries'
import { useWrite } from '@/ui/useWrite'
import { createErrorText } from '@/utils/apiErrors'
import { wait } from '@/utils/wait'
import { printKitchenTicketForSend } from '../kitchenTicket'
import { guestOrderItems } from './guestTicket'

/** Together long enough for a short loss of the network. */
const RETRY_DELAYS_MS = [1000, 3000, 9000]

export const guestOrderErrorText = createErrorText(QR_APPROVAL_ERROR_TEXTS, 'server')

/** Sends a guest's order to the kitchen, with its ticket. */
export function useGuestOrderApproval(table: RestoTable, printsTicket: boolean) {
  const { data: menuItems = [] } = useQuery(activeMenuItemsQuery())
  const { data: productGroups } = useQuery(productGroupsQuery())
  return useWrite({
    async send({ id }: PendingQrOrder, { idempotencyKey }) {
      const approve = () => restoQrOrdersApi.approve(id, idempotencyKey)
      // Sent again by itself, because an approved order leaves the list: the waiter couldn't press again for its ticket.
      for (const delayMs of RETRY_DELAYS_MS) {
        try {
          return await approve()
        } catch (error) {
          if (!isOutcomeUnknown(error)) throw error
          await wait(delayMs)
        }
      }
      return approve()
    },
    // Also 'products': the answer may be the first sign of a changed menu, and the waiter must not sell by the old one.
    changes: ['guests', 'floor', 'products'],
    failed: 'QR siparişi onaylanamadı',
    errorText: guestOrderErrorText,
    onDone(approval, order) {
      if (approval.alreadyDecided) return toast.success('Bu sipariş zaten onaylanmıştı')
      toast.success(
        approval.linkedExisting
          ? 'Takılan QR siparişi mutfaktaki belgesiyle eşleştirildi'
          : 'QR siparişi onaylandı, mutfağa gönderildi',
      )
      const notice = priceChangedNotice(approval)
      if (notice) toast(notice, { icon: '⚠️', duration: 8000 })
      if (!printsTicket) return
      printKitchenTicketForSend({
        documentNo: approval.documentNo || 'QR',
        tableNo: order.tableName || table.name,
        brandName: table.brandName ?? undefined,
        items: guestOrderItems(order, approval, menuItems),
        productGroups,
      })
    },
  })
}
