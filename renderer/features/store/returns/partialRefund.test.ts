/*
 * Checks the arithmetic of partial refunds with two order lines: the estimate under a discount,
 * and the limits set by earlier refunds.
 */
import { expect, test } from 'vitest'
import {
  applyPriorRefunds,
  buildRefundApproval,
  estimatePartialRefund,
  fullRefundSelection,
  priorRefundLineNote,
} from './partialRefund'

/**
 * Equal totals but different quantities, so a unit of the first costs 50 lira. Together they make
 * 200 lira before any discount.
 */
const lines = [
  { id: 'a', name: 'Bal', quantity: 2, lineTotal: 100 },
  { id: 'b', name: 'Reçel', quantity: 3, lineTotal: 100 },
]

// Goods were paid with 190 - 10 = 180 of 200 lira, a share of 0.9. One of two jars is worth 50
// lira, so 45 is expected.
test('a partial refund of a discounted order is a share of the price that was paid', () => {
  const selection = new Map([['a', 1]])
  expect(estimatePartialRefund(lines, selection, { totalAmount: 190, shippingAmount: 10 })).toBe(45)
  expect(buildRefundApproval(lines, selection)).toMatchObject({
    isFull: false,
    body: { refundLines: [{ orderItemId: 'a', quantity: 1 }] },
  })
  expect(buildRefundApproval(lines, new Map())).toMatchObject({ isValid: false })
})

// Line a is reported with 4 refunded but is capped at its 2, and line b keeps 1.5.
test('no quantity is refunded twice', () => {
  const left = applyPriorRefunds(lines, [
    { orderItemId: 'a', quantity: 2 },
    { orderItemId: 'a', quantity: 2 },
    { orderItemId: 'b', quantity: 1.5 },
  ])
  expect(left.map(priorRefundLineNote)).toEqual([
    'Tamamı daha önce iade edildi',
    '1,5 adet daha önce iade edildi — kalan 1,5',
  ])
  // Choosing only the used-up line leaves nothing to refund, whereas choosing all that remains
  // counts as full.
  expect(buildRefundApproval(left, new Map([['a', 1]]))).toMatchObject({ isValid: false })
  expect(buildRefundApproval(left, fullRefundSelection(left))).toEqual({ isValid: true, isFull: true, body: {} })
})
