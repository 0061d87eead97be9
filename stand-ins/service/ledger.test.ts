/*
 * Checks that balances and stocks follow from posted movements; the tests share one tenant, and
 * each keeps to its own account or product so that the sums don't mix.
 */
import { expect, test } from 'vitest'
import { balanceOf, correctMovement, movementsOf, postAccountMovement, postStockMovement, stockOf } from './ledger'
import { createService } from './service'

const tenant = createService().demo.restaurant

test('a balance is the sum of its movements to the kuruş', () => {
  // 4.015 is 401.5 kuruş and rounds to 4.02 both ways, so the pair cancels out.
  for (const change of [0.1, 0.2, 4.015, -4.015, -0.3]) postAccountMovement(tenant, 'till', change, { type: 1 })
  expect(movementsOf(tenant, 'till').map(movement => [movement.amount, movement.balanceAfter])).toEqual([
    [0.1, 0.1],
    [0.2, 0.3],
    [4.02, 4.32],
    [4.02, 0.3],
    [0.3, 0],
  ])
  expect(balanceOf(tenant, 'another till')).toBe(0)
})

test('a back-dated movement moves every later balance, and so does a corrected one', () => {
  const post = (change: number, transactionDate: string) =>
    postAccountMovement(tenant, 'customer', change, { type: 1, transactionDate })
  const sale = post(100, '2026-03-02T09:00:00Z')
  // In Turkey this is already 3 March.
  post(50, '2026-03-02T21:30:00Z')
  // Earlier by the hour but on the sale's day, so it keeps its written place: 100, 70, then 120
  // after the next day's 50.
  post(-30, '2026-03-02T08:00:00Z')
  const balances = () => movementsOf(tenant, 'customer').map(movement => movement.balanceAfter)
  expect(balances()).toEqual([100, 70, 120])
  // Now the sale comes last: -30, then 20, then 100.
  correctMovement(tenant, 'customer', sale.id, { change: 80, transactionDate: '2026-03-04T09:00:00Z' })
  expect(balances()).toEqual([-30, 20, 100])
})

test('goods come and leave by the kind of movement, in their own warehouse', () => {
  const [purchase, sale] = [1, 10]
  const move = (warehouseId: string, type: number, quantity: number) =>
    postStockMovement(tenant, { productId: 'cheese', warehouseId, type, quantity })
  move('shop', purchase, 2.3)
  move('kitchen', purchase, 1.1)
  // The stock before and after counts both warehouses: 2.3 + 1.1 = 3.4.
  expect(move('shop', sale, 0.2)).toMatchObject({ quantity: -0.2, stockBefore: 3.4, stockAfter: 3.2 })
  expect(stockOf(tenant, 'cheese', 'shop')).toBe(2.1)
})
