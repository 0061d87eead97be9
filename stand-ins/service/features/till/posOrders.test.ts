/*
 * Exercises selling, kitchen progress, reversal, rounding and returns through the till's HTTP
 * routes, then reads the books directly to see what was kept. The tests share one service and its
 * demo data, and some leave sales behind. Sums are therefore compared with values taken just
 * before the step, not with fixed balances.
 */
import { expect, test } from 'vitest'
import { InstallmentPlanBasis } from '@/services/enums/customers'
import { PaymentMethod } from '@/services/enums/payments'
import { StockDocumentStatus } from '@/services/enums/stock'
import { balanceOf } from '../../ledger'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { cashRegisters } from '../finance/moneyHolders'
import { packages } from '../packages/packages'
import { CheckStatus, checks } from '../restaurant/checks'

const service = createService()
const { restaurant, people } = service.demo
const owner = clientOf(service, people.owner)
/**
 * May be undefined if the demo has no packages, hence the optional access to its id below.
 */
const [tenLunches] = packages(restaurant).all
const paymentMethod = PaymentMethod.Cash

test.each([
  ['more than is in stock', { paymentMethod, items: [{ productId: 'cay', quantity: 1000, unitPrice: 150 }] }],
  [
    'a package without a customer',
    { paymentMethod, items: [{ packageId: tenLunches?.id, quantity: 1, unitPrice: 6400 }] },
  ],
  [
    'an unknown warehouse',
    { paymentMethod, warehouseId: 'nowhere', items: [{ productId: 'cay', quantity: 1, unitPrice: 150 }] },
  ],
  ['an unknown way to pay', { paymentMethod: 7, items: [{ productId: 'cay', quantity: 1, unitPrice: 150 }] }],
])('a refused sale takes no money and leaves no receipt: %s', async (_, sale) => {
  // A function, because the balances must be read again after the sale. All registers are
  // compared, so money that lands in the wrong one is noticed too.
  const inTills = () => cashRegisters(restaurant).all.map(({ id }) => balanceOf(restaurant, id))
  const before = [inTills(), checks(restaurant).all.length]
  expect((await owner.post('/pos/complete-sale', sale)).status).toBeGreaterThanOrEqual(400)
  expect([inTills(), checks(restaurant).all.length]).toEqual(before)
})

test("the kitchen finishes a platform's order, which the counter can't change", async () => {
  // The object comes straight from the store, so its status can be read again after the requests
  // without another lookup.
  const order = checks(restaurant).getBy({ isExternalOrder: true, orderStatus: CheckStatus.InKitchen })
  const path = `/pos/orders/${order.id}`
  const change = await owner.put(`${path}/lines/${order.lines[0]?.id}/quantity`, { quantity: 2 })
  expect(outcome(change)).toEqual([409, 'LINKED_ORDER_LOCKED'])
  // The lock covers the lines only; the status of the same order may still move on.
  await owner.put(`${path}/status`, { newStatus: CheckStatus.Ready })
  expect(order.orderStatus).toBe(CheckStatus.Ready)
})

test('a meal on account can be reversed unless installments split it, and then no longer counts as spent', async () => {
  // A payment that names a customer was put on that customer's account. Each one is kept with its
  // check's id, because the reversal needs the check and the plan needs the charge.
  const onAccount = checks(restaurant).all.flatMap(({ id, payments }) =>
    payments.flatMap(({ customerId, chargeId, amount }) => (customerId ? { id, customerId, chargeId, amount } : [])),
  )
  // The default is evaluated only when the list is empty, so missing demo data fails here with a
  // clear message.
  const [{ id, customerId, chargeId, amount } = expect.fail('Nobody ate on account')] = onAccount
  const spent = async () => (await owner.get(`/customers/${customerId}`)).data.totalSpent
  const giveBack = () => owner.post(`/pos/orders/${id}/reverse`, { reason: 'Yanlış hesap' })
  const before = await spent()
  const installments = `/customers/${customerId}/account/installments`
  // The plan splits the very charge that the meal made, which is what blocks the reversal until
  // the plan is cancelled.
  const { data: plan } = await owner.post(installments, {
    basis: InstallmentPlanBasis.Sales,
    installmentCount: 2,
    startDate: '2027-01-31',
    dayOfMonth: 31,
    sourceTransactionIds: [chargeId],
  })
  expect(outcome(await giveBack())).toEqual([409, 'INSTALLMENT_LINKED'])
  await owner.post(`${installments}/${plan.id}/cancel`, {})
  expect((await giveBack()).status).toBe(200)
  // Compared loosely, because subtracting decimal amounts can leave a tiny binary remainder.
  expect(await spent()).toBeCloseTo(before - amount)
})

test('a sale costs what the cart showed, and its sums add up to the kuruş', async () => {
  const items = [
    { name: 'Kolonya', quantity: 3, unitPrice: 124.9, discountRate: 10, vatRate: 20 },
    { name: 'Pirinç', quantity: 2.5, unitPrice: 99.9, vatRate: 1 },
  ]
  // Kolonya: 3 × 124.90 = 374.70, less 10% is 337.23, plus 20% VAT is 404.676. Pirinç: 2.5 × 99.90
  // = 249.75, plus 1% VAT is 252.2475.
  const { documentNo, totalAmount } = (await owner.post('/pos/complete-sale', { paymentMethod, items })).data
  // 404.676 and 252.2475: rounded one by one they would cost a kuruş more.
  expect(totalAmount).toBe(656.92)
  const found = (await owner.get(`/stock-documents?searchTerm=${documentNo}`)).data.value.items
  // The printed sums must agree with each other: 624.45 − 37.47 + 69.94 = 656.92.
  expect(found).toMatchObject([{ subTotal: 624.45, totalDiscount: 37.47, totalVat: 69.94, totalAmount }])
})

test('pieces that come back one by one bring back what they cost together, and their receipt offers no reversal', async () => {
  const inTill = () => balanceOf(restaurant, cashRegisters(restaurant).getBy({ isDefault: true }).id)
  const before = inTill()
  // 11.0598 for all of them; 3.69 for each would be 11.07.
  const items = [{ productId: 'cay', quantity: 3, unitPrice: 3.6866 }]
  const { stockDocumentId: id } = (await owner.post('/pos/complete-sale', { paymentMethod, items })).data
  expect(inTill()).toBeCloseTo(before + 11.06)
  const returnable = `/stock-documents/${id}/returns`
  const [line] = (await owner.get(returnable)).data.value.returnableLines
  const { originalLineId } = line
  // One of three pieces returns in each round, and left is what remains: after 2 and 1 the receipt
  // is partially returned, after 0 it is returned.
  for (const left of [2, 1, 0]) {
    await owner.post(`/stock-documents/${id}/create-return`, { returnLines: [{ originalLineId, returnQuantity: 1 }] })
    const { items: receipts } = (await owner.get('/pos/receipts')).data
    const receipt = receipts.find((each: { id: string }) => each.id === id)
    const { PartiallyReturned, Returned } = StockDocumentStatus
    expect(receipt.documentStatus).toBe(left ? PartiallyReturned : Returned)
  }
  // The three refunds together must equal the 11.06 that was taken, so the till ends where it
  // began.
  expect(inTill()).toBeCloseTo(before)
})
