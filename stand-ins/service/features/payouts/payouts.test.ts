/*
 * Checks refunds, transfers, debts and settings through the routes that administrators and sellers
 * call. All tests share one demo service, so payments, ledger entries and settings of one test are
 * still there in the next, and a test must allow for them or restore them. Helpers create the
 * shopper's orders and payments directly, and `provider` plays the payment service, whose answers
 * and reports a test can choose.
 */
import { expect, test } from 'vitest'
import { PayoutPaymentStatus as Paid } from '@/services/enums/store'
import { DEMO_SHOP, shopLines } from '../../demo/store'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { shopperCancels, shopperOrders, shopperPays } from '../store/shopOrders'
import { provider } from './provider'

const service = createService()
const { restaurant, people } = service.demo
const [admin, owner] = [clientOf(service, people.admin), clientOf(service, people.owner)]

const reason = { reason: 'Deneme' }
const buy = (pieces: number) =>
  shopperOrders(service, restaurant, shopLines(restaurant, { [DEMO_SHOP.pasta]: pieces }), { card: true })
const actOn = (id: string, action: string, body = {}) =>
  admin.post(`/admin/marketplace/payments/${id}/actions/${action}`, { ...reason, ...body })
const seen = async (id: string) => (await admin.get(`/admin/marketplace/payments/${id}`)).data
const ownPayment = async (id: string) => {
  // The large page keeps the payments of earlier tests from pushing the wanted one off the first
  // page.
  const { items } = (await owner.get('/marketplace-payout/payments?pageSize=200')).data
  return items.find((row: { id: string }) => row.id === id)
}
const ledger = async () => {
  const { data } = await admin.get(`/admin/marketplace/adjustments?tenantId=${restaurant.id}`)
  return { debt: data.balances[0]?.outstandingDebt ?? 0, entries: data.entries }
}
const job = (name: string) => admin.post(`/admin/marketplace/jobs/${name}/run`)
const switchTo = async (change: object) => {
  const { data } = await admin.get('/admin/marketplace/settings')
  // The settings that were read are sent back whole. Key and salt aren't among them, and null
  // makes the server keep its own; `change` comes last so that a test can still replace them.
  await admin.put('/admin/marketplace/settings', { ...data, merchantKey: null, merchantSalt: null, ...change })
}

/** A payment that is ready for its transfer, with a known fee. */
function ready(pieces: number) {
  const payment = shopperPays(restaurant, buy(pieces), { status: Paid.ReadyForTransfer, fee: 2.5 })
  return payment
}

test('a refund after the transfer is a debt, and the next transfer pays it', async () => {
  // The demo data may already contain debt. The first transfer takes it as its adjustment, which
  // is why exactly 100 is expected after the refund.
  const before = (await ledger()).debt
  const first = ready(20)
  await actOn(first.id, 'transfer-now')
  const { payment, attempts } = await seen(first.id)
  expect(payment.payment).toMatchObject({ status: Paid.TransferRequested, adjustment: before })
  // The report has to come before the refund: a payment whose transfer is only requested isn't in
  // a status that `refund` accepts.
  provider(service).reports(attempts[0].transId, 'paid')
  await actOn(first.id, 'refund', { amount: 100 })
  expect(await ownPayment(first.id)).toMatchObject({
    status: Paid.Transferred,
    net: payment.payment.net,
    refunded: 100,
  })
  expect((await ledger()).debt).toBe(100)

  const second = ready(10)
  await actOn(second.id, 'transfer-now')
  const { net, amount } = (await seen(second.id)).payment.payment
  // The fee of 2.5 and the debt of 100 both come off the second payment.
  expect(net).toBeCloseTo(amount - 2.5 - 100)
  const { debt, entries } = await ledger()
  // Debts and their settlements have opposite signs, so a ledger in which everything is paid adds
  // up to zero.
  const sum = entries.reduce((total: number, entry: { amount: number }) => total + entry.amount, 0)
  expect([debt, sum]).toEqual([0, expect.closeTo(0)])
})

test('a refund without an answer is made once, however often it is requested', async () => {
  const { id, amount } = ready(3)
  provider(service).next('isSilent')
  expect(outcome(await actOn(id, 'refund', { amount }))).toEqual([409, 'REFUND_RESULT_UNKNOWN'])
  // The second request is stopped by the open refund, so the service isn't asked again. The
  // administrator's answer then books the amount once.
  expect(outcome(await actOn(id, 'refund', { amount }))).toEqual([409, 'REFUND_IN_PROGRESS'])
  await actOn(id, 'resolve-refund', { outcome: 'refunded' })
  expect(await ownPayment(id)).toMatchObject({ status: Paid.Refunded, refunded: amount })
})

test('a cancelled order waits for its refund while automatic refunds are stopped', async () => {
  const order = buy(2)
  const { id, amount } = shopperPays(restaurant, order)
  // Paused before the cancellation, so that the refund is still waiting when the job runs.
  await switchTo({ autoRefundsPaused: true })
  shopperCancels(service, restaurant, order)
  expect(await ownPayment(id)).toMatchObject({ status: Paid.RefundRequired, pendingRefundAmount: amount, refunded: 0 })
  expect((await job('refunds')).data.affected).toBe(0)
  await switchTo({ autoRefundsPaused: false })
  await job('refunds')
  expect(await ownPayment(id)).toMatchObject({ status: Paid.Refunded, refunded: amount })
})

test('only the unpaid part of a debt can be taken back', async () => {
  const tenantId = restaurant.id
  await admin.post('/admin/marketplace/adjustments', { tenantId, amount: 80, ...reason })
  // Found by its original amount, which a reversal doesn't change; only `remaining` and
  // `reversible` go down.
  const entry = async () => (await ledger()).entries.find((one: { amount: number }) => one.amount === 80)
  const { id } = await entry()
  const reverse = (amount: number) => admin.post(`/admin/marketplace/adjustments/${id}/reverse`, { amount, ...reason })
  await reverse(30)
  expect(await entry()).toMatchObject({ remaining: 50, reversible: 50 })
  // After 80 - 30 = 50, one more than the rest is refused.
  expect(outcome(await reverse(51))).toEqual([409, 'DEBT_ENTRY_NOT_OPEN'])
})

test('neither key nor salt ever leaves the server, and an empty one stays as it was', async () => {
  await switchTo({ merchantKey: 'gizli-anahtar' })
  // This second save sends a null key, which must not erase the one just stored.
  await switchTo({})
  const { data } = await admin.get('/admin/marketplace/settings')
  expect(JSON.stringify(data)).not.toContain('gizli')
  expect(data).toMatchObject({ hasMerchantKey: true, isReady: true })
})
