/*
 * Checks through the API that a refused sale changes neither tills nor receipts, and that the
 * counter can finish a platform's order but not alter it. Requests go through the owner's client,
 * while the results are read directly from the tables of the same service.
 */
import { expect, test } from 'vitest'
import { PaymentMethod } from '@/services/enums/customers'
import { balanceOf } from '../ledger'
import { createService } from '../service'
import { clientOf, outcome } from '../testClient'
import { CheckStatus, checks } from './checks'
import { cashRegisters } from './moneyHolders'
import { packages } from './packages'

/**
 * Both tests share this service and its demo data, so what one changes the other sees.
 */
const service = createService()
const { restaurant, people } = service.demo
const owner = clientOf(service, people.owner)
const [tenLunches] = packages(restaurant).all
const paymentMethod = PaymentMethod.Cash

test.each([
  ['more than is in stock', { paymentMethod, items: [{ productId: 'cay', quantity: 1000, unitPrice: 150 }] }],
  ['a package for nobody', { paymentMethod, items: [{ packageId: tenLunches?.id, quantity: 1, unitPrice: 6400 }] }],
  [
    'from nowhere',
    { paymentMethod, warehouseId: 'nowhere', items: [{ productId: 'cay', quantity: 1, unitPrice: 150 }] },
  ],
  ['an unknown way to pay', { paymentMethod: 7, items: [{ productId: 'cay', quantity: 1, unitPrice: 150 }] }],
])('a refused sale takes no money and leaves no receipt: %s', async (_, sale) => {
  // Balances are listed for each till, so money that moved between two tills would show as well.
  const inTills = () => cashRegisters(restaurant).all.map(({ id }) => balanceOf(restaurant, id))
  const before = [inTills(), checks(restaurant).all.length]
  // The status alone wouldn't prove that nothing was booked before the refusal, hence the
  // comparison.
  expect((await owner.post('/pos/complete-sale', sale)).status).toBeGreaterThanOrEqual(400)
  expect([inTills(), checks(restaurant).all.length]).toEqual(before)
})

test("the kitchen finishes a platform's order, which the counter can't change", async () => {
  // If the demo data had no such order, the optional chaining would put "undefined" in the path,
  // and the expectations below would fail.
  const order = checks(restaurant).all.find(
    check => check.isExternalOrder && check.orderStatus === CheckStatus.InKitchen,
  )
  const path = `/pos/orders/${order?.id}`
  const change = await owner.put(`${path}/lines/${order?.lines[0]?.id}/quantity`, { quantity: 2 })
  expect(outcome(change)).toEqual([409, 'LINKED_ORDER_LOCKED'])
  await owner.put(`${path}/status`, { newStatus: CheckStatus.Ready })
  // The order is read again without another search, so this relies on the table changing its row
  // in place.
  expect(order?.orderStatus).toBe(CheckStatus.Ready)
})
