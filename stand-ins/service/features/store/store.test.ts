/*
 * Checks the store's rules from end to end, with requests sent as the owner or a staff member and
 * shoppers' actions called directly. The tests share one service with its demo data, so orders and
 * payments made by one remain for those that follow. They cover an order returned in two steps,
 * the single decision on a request, the payment totals and the renewed approval of a changed
 * payout account.
 */
import { expect, test } from 'vitest'
import { OrderStatus } from '@/services/enums/documents'
import { DEMO_SHOP, shopLines } from '../../demo/store'
import { balanceOf, stockOf } from '../../ledger'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { codeUses } from './discountCodes'
import { shopperAsksForReturn } from './returnRequests'
import { shopperOrders, shopperPays } from './shopOrders'

const service = createService()
const { restaurant, people } = service.demo
const [owner, staff] = [clientOf(service, people.owner), clientOf(service, people.staff)]

/**
 * Asks for up to 100 rows so that the order's payment is on the page read here. If it weren't, the
 * result would hold only `summary`, and the assertions on its fields would fail.
 */
const paymentOf = async (orderNo: string) => {
  const { items, summary } = (await owner.get('/marketplace-payout/payments?pageSize=100')).data
  return { ...items.find((row: { orderNo: string }) => row.orderNo === orderNo), summary }
}

test('an order that comes back in two parts leaves books, stock, code and payment in agreement', async () => {
  const { soap, pasta } = DEMO_SHOP
  const lines = shopLines(restaurant, { [soap]: 2, [pasta]: 4 })
  // A function, so that each call reads the current stock of the first line's product.
  const stock = () => stockOf(restaurant, lines[0]?.productId ?? '')
  const before = stock()
  const order = shopperOrders(service, restaurant, lines, { card: true, code: 'HOSGELDIN' })
  const step = (name: string) => owner.post(`/orders/${order.id}/${name}`)
  // A card order can't be approved before the shopper has paid.
  expect(outcome(await step('approve'))).toEqual([409, 'PAYMENT_PENDING'])
  const { amount } = shopperPays(restaurant, order, { fee: 6.5 })
  for (const name of ['approve', 'ship', 'deliver']) expect((await step(name)).status).toBeLessThan(300)
  // The two pieces have left the stock, and the paid order leaves no balance on the customer's
  // account.
  expect([stock(), balanceOf(restaurant, order.customerId ?? '')]).toEqual([before - 2, 0])

  // Each call makes a new request, because a request can be approved only once.
  const decide = async (refundLines: object[] = []) => {
    const { id } = shopperAsksForReturn(restaurant, order, { [order.lines[0]?.productName ?? '']: 2 })
    return owner.post(`/order-return-requests/${id}/approve`, refundLines.length > 0 ? { refundLines } : {})
  }
  // The partial step: money goes back for two pieces, but the order stays delivered and the stock
  // doesn't change.
  await decide([{ orderItemId: order.lines[0]?.id, quantity: 2 }])
  const { refunded, net } = await paymentOf(order.orderNo)
  expect(refunded).toBeGreaterThan(0)
  // The net amount is what remains after the refund and the fee of 6.5 set above.
  expect(net).toBeCloseTo(amount - refunded - 6.5)
  expect([order.status, stock()]).toEqual([OrderStatus.Delivered, before - 2])

  // Without refund lines the whole order is returned: the stock is back at its starting level and
  // the refund reaches the full amount, not more.
  await decide()
  expect([order.status, stock(), balanceOf(restaurant, order.customerId ?? '')]).toEqual([
    OrderStatus.Returned,
    before,
    0,
  ])
  expect(await paymentOf(order.orderNo)).toMatchObject({ refunded: amount, status: 9 })
  // This order's use is the last one added, so it is the one to look up. Its code must show it as
  // reverted.
  const use = codeUses(restaurant).all.at(-1)
  const { items } = (await owner.get(`/shop-discount-codes/${use?.codeId}/usages`)).data
  expect(items[0]).toMatchObject({ orderNo: order.orderNo, isReverted: true })
})

test('a request is decided once, by the owner', async () => {
  const order = shopperOrders(service, restaurant, shopLines(restaurant, { Makarna: 1 }))
  const { id } = shopperAsksForReturn(restaurant, order, {}, { type: 0 })
  const approve = (client: typeof owner) => client.post(`/order-return-requests/${id}/approve`, {})
  // Staff go first: their refused attempt must leave the request pending, or the owner's approval
  // below would fail.
  expect((await approve(staff)).status).toBe(403)
  expect((await approve(owner)).status).toBe(200)
  expect(order.status).toBe(OrderStatus.Cancelled)
  expect(outcome(await approve(owner))).toEqual([409, 'STATUS_CONFLICT'])
})

test('sums over the payments agree with their rows', async () => {
  const { items, summary } = (await owner.get('/marketplace-payout/payments?pageSize=100')).data
  type Row = { status: number; net: number; isTestPayment: boolean }
  // Has to select the rows that the server sums as transferred, which also leave out test
  // payments.
  const sent = items.filter(({ status, isTestPayment }: Row) => status === 4 && !isTestPayment)
  expect(summary.transferredAmount).toBeCloseTo(sent.reduce((sum: number, { net }: Row) => sum + net, 0))
  expect(summary.outstandingDebt).toBeGreaterThan(0)
})

test('a changed identity needs the password, and waits for approval again', async () => {
  const { account } = (await owner.get('/marketplace-payout/account')).data
  expect(account.ibanMasked).toBe('TR33********1326')
  // The route returns only masked numbers, so the test supplies full ones.
  const change = {
    accountType: account.accountType,
    legalName: account.legalName,
    iban: 'TR330006100519786457841326',
    taxNumber: '4810000001',
  }
  // Sends no `acceptTerms`, so this works only because the demo account has already accepted the
  // current terms.
  const save = (currentPassword: string) => owner.put('/marketplace-payout/account', { ...change, currentPassword })
  expect(outcome(await save('yanlış'))).toEqual([403, 'INVALID_PASSWORD'])
  expect((await save(people.owner.password)).data).toMatchObject({ status: 0 })
})
