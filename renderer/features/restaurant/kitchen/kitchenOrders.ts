import { linesInOrder, toReceiptItem } from '@/features/payments/order'
import type { PosOrder } from '@/services/api/pos'
import { parseServerTimestamp } from '@/utils/dates'
import { sumMoney } from '@/utils/money'

/** Whole minutes; null when the order has no time. */
export function kitchenOrderAgeMinutes({ documentDate }: Pick<PosOrder, 'documentDate'>, now: Date): number | null {
  const orderedAt = parseServerTimestamp(documentDate)
  return orderedAt && Math.floor((now.getTime() - orderedAt.getTime()) / 60_000)
}

export function kitchenOrderAgeTone(minutes: number | null) {
  if (minutes === null || minutes < 5) return 'fresh'
  return minutes > 10 ? 'late' : 'waiting'
}

export function kitchenOrderAgeText(minutes: number | null): string {
  if (minutes === null) return ''
  if (minutes < 1) return 'Az önce'
  return minutes < 60 ? `${minutes} dk önce` : `${Math.floor(minutes / 60)} saat ${minutes % 60} dk önce`
}

/** The receipt that goes with an order to the cash desk; null for an order without lines. */
export function kitchenReceiptJob({ documentNo, tableNo, lines = [], totalAmount }: PosOrder) {
  if (lines.length === 0) return null
  const items = linesInOrder(lines).map(line => ({ ...toReceiptItem(line), note: line.description || undefined }))
  return {
    documentNo: documentNo || 'FIS',
    tableNo: tableNo || undefined,
    items,
    totalAmount: totalAmount ?? sumMoney(items.map(({ total }) => total)),
  }
}
