import type { MenuItem } from '@/services/api/menu'
import type { PendingQrOrder, QrOrderApproval } from '@/services/api/restoQrOrders'
import { joined } from '@/utils/text'

/** The lines of an approved order, for the kitchen ticket. The first line's note names the guest and their request. */
export function guestOrderItems(
  order: PendingQrOrder,
  { lines: approvedLines }: Pick<QrOrderApproval, 'lines'>,
  menuItems: readonly MenuItem[],
) {
  const remark = order.customerNote ? ` — Not: ${order.customerNote}` : ''
  const heading = joined(' · ', 'QR sipariş', order.displayName) + remark
  const lines = approvedLines?.length ? approvedLines : order.lines
  return lines.map(({ name, quantity, unitPrice, note, menuItemId, productGroupId }, index) => ({
    name,
    quantity,
    unitPrice,
    note: joined(' · ', note, index === 0 ? heading : '') || undefined,
    productGroupId: productGroupId ?? menuItems.find(({ id }) => id === menuItemId)?.productGroupId ?? undefined,
  }))
}
