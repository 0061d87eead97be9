/*
 * Works out what a set of orders owes, as totals over whole orders and line by line. The totals
 * prefer the figures of a payment summary to those of the order, while the lines take their paid
 * quantities from a map by line id.
 */
import type { PosOrder, PosOrderLine } from '@/services/api/pos'
import { roundMoney, sumMoney } from '@/utils/money'
import { finiteOrZero, roundTo } from '@/utils/numbers'
import type { Summaries } from './finalReceipt'

/** What a table owes, after what was paid already. */
export function billTotals(orders: readonly PosOrder[], summaries: Summaries = {}) {
  const rows = orders.map(({ id, totalAmount = 0, paidAmount = 0 }) => ({
    total: finiteOrZero(summaries[id]?.totalAmount ?? totalAmount),
    paid: finiteOrZero(summaries[id]?.paidAmount ?? paidAmount),
  }))
  const total = sumMoney(rows.map(row => row.total))
  const paid = sumMoney(rows.map(row => row.paid))
  // Paying too much leaves nothing open: 100 with 120 paid gives 0, not -20.
  return { total, paid, remaining: Math.max(0, sumMoney([total, -paid])) }
}

export interface BillLine {
  id: string
  orderId: string
  documentNo: string
  name: string
  quantity: number
  paidQuantity: number
  unpaidQuantity: number
  /** In lira, with VAT and extras. */
  unitPrice: number
}

/**
 * Left unrounded, so that rounding comes only after multiplying: 100 for 3 gives 33.333…, and
 * three of them make 100 again instead of 99.99.
 */
const priceOfOne = ({ quantity = 0, lineTotal = 0 }: PosOrderLine) => (quantity > 0 ? lineTotal / quantity : 0)

/** Every line of the bill that costs something, with what of it is paid. */
export const billLines = (orders: readonly PosOrder[], paid: ReadonlyMap<string, number>): BillLine[] =>
  orders.flatMap(({ id: orderId, documentNo = '', lines = [] }) =>
    lines
      .filter(({ parentLineId }) => !parentLineId)
      .map(line => {
        const quantity = finiteOrZero(line.quantity)
        // Capped at the quantity, so that unpaidQuantity can't fall below zero. Rounding that to 6
        // places removes float noise: 0.3 - 0.1 becomes 0.2.
        const paidQuantity = Math.min(quantity, paid.get(line.id) ?? 0)
        return {
          id: line.id,
          orderId,
          documentNo,
          name: line.productName || line.product?.name || '-',
          quantity,
          paidQuantity,
          unpaidQuantity: roundTo(quantity - paidQuantity, 6),
          unitPrice: priceOfOne(line),
        }
      }),
  )

export const unpaidAmount = ({ unitPrice, unpaidQuantity }: BillLine) => roundMoney(unitPrice * unpaidQuantity)
