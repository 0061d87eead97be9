import type { CourierOrder, CourierOrderItem } from '@/services/api/courierOrders'
import { ExternalPlatform } from '@/services/enums/courier'
import { filledText, isRecord } from '@/utils/foreignData'
import { positiveOrZero, readNumber } from '@/utils/numbers'

export interface ContentLine {
  name: string
  /** 0 if the platform doesn't send it. */
  quantity: number
  price: number
  /** Per piece. */
  cost: number
  /** Depth below its product: 0 to 4. */
  level: number
  kind: 'product' | 'extra' | 'option' | 'removed' | 'other'
}

const KINDS = ['product', 'extra', 'option', 'removed'] as const
const DEEPEST = 4

/** Reads an order's lines. Their fields are checked, because each platform sends them in its own form. */
export const contentLines = (items: readonly CourierOrderItem[] | null | undefined): ContentLine[] =>
  (Array.isArray(items) ? items : []).filter(isRecord).map(({ name, quantity, price, cost, level, type }) => ({
    name: filledText(name) || 'Adsız kalem',
    quantity: positiveOrZero(quantity),
    price: readNumber(price) ?? 0,
    cost: readNumber(cost) ?? 0,
    level: Math.min(DEEPEST, Math.trunc(positiveOrZero(level))),
    kind:
      KINDS.find(
        kind =>
          kind ===
          String(type ?? '')
            .trim()
            .toLowerCase(),
      ) ?? 'other',
  }))

/** "Trendyol Yemek (Moda) #4471": written by a platform's connection, not by a person. */
const isConnectionNote = (note: string) => /^[^\n]* \([^\n]*\) #\S+$/.test(note)

export function splitOrderNotes({ customerNote, packageDescription, note }: CourierOrder) {
  const text = note?.trim() ?? ''
  const isFromConnection = isConnectionNote(text)
  return {
    customer: customerNote?.trim() ?? '',
    description: packageDescription?.trim() ?? '',
    manual: isFromConnection ? '' : text,
    connection: isFromConnection ? text : '',
  }
}

/** Whether the order came from the business's web menu or from the restaurants' marketplace. */
export const isPublicOrder = ({ externalPlatform, publicOrderType }: CourierOrder) =>
  externalPlatform === ExternalPlatform.PublicChannel || typeof publicOrderType === 'number'

/** Link to a web map of the order's destination. Undefined if its position isn't known. */
export function deliveryMapUrl({ deliveryLatitude, deliveryLongitude }: CourierOrder): string | undefined {
  const [north, east] = [readNumber(deliveryLatitude), readNumber(deliveryLongitude)]
  if (north === undefined || east === undefined || (north === 0 && east === 0)) return
  return `https://www.openstreetmap.org/?mlat=${north}&mlon=${east}#map=17/${north}/${east}`
}

/** Profit of an order. With `isBeforeCost`, the cost of its goods isn't deducted. */
export function netOf(order: CourierOrder, { isBeforeCost = false } = {}) {
  if (!isBeforeCost && order.netProfit != null) return order.netProfit
  const { totalAmount = 0, discountAmount, platformCommissionAmount, courierFee, totalCost } = order
  const spent = (discountAmount ?? 0) + (platformCommissionAmount ?? 0) + (courierFee ?? 0)
  return totalAmount - spent - (isBeforeCost ? 0 : (totalCost ?? 0))
}
