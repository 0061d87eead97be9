import { expect, test } from 'vitest'
import { balanceOf, movementsOf, postAccountMovement, postStockMovement, stockOf } from './ledger'
import { createService } from './service'

const tenant = createService().demo.restaurant

test('a balance is the sum of its movements to the kuruş', () => {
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

test('goods come and leave by the kind of movement, in their own warehouse', () => {
  const [purchase, sale] = [1, 10]
  const move = (warehouseId: string, type: number, quantity: number) =>
    postStockMovement(tenant, { productId: 'cheese', warehouseId, type, quantity })
  move('shop', purchase, 2.3)
  move('kitchen', purchase, 1.1)
  expect(move('shop', sale, 0.2)).toMatchObject({ quantity: -0.2, stockBefore: 3.4, stockAfter: 3.2 })
  expect(stockOf(tenant, 'cheese', 'shop')).toBe(2.1)
})
