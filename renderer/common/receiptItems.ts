/*
 * Turns an order line into the plain shape of a receipt item, with the line's own product name
 * before that of the linked product.
 */
import type { PosOrderLine } from '@/services/api/pos'

export const orderLineName = ({ productName, product }: PosOrderLine) => productName || product?.name

/** A line of a check as it stands on a receipt. */
export function toReceiptItem(line: PosOrderLine) {
  // A missing lineTotal is worked out, 3 at 20 giving 60, but a lineTotal of 0 stays 0.
  const { quantity = 0, unitPrice = 0, lineTotal = quantity * unitPrice, ingredients = [] } = line
  return {
    name: orderLineName(line) ?? 'Urun',
    quantity,
    unitPrice,
    total: lineTotal,
    ingredients: ingredients.map(({ name, ingredientName, isExtra, isRemoved }) => ({
      name: name ?? ingredientName ?? '',
      isExtra,
      isRemoved,
    })),
  }
}
