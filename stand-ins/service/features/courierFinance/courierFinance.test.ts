/*
 * Drives one service over its HTTP-like client, mostly as the owner, and checks that the courier's
 * pay, platform commissions, webhook addresses and customer reports agree with each other. The
 * tests share that service and its demo restaurant, so orders and payments of one test are still
 * there in the next. For this reason the second test compares the zone report before and after its
 * own orders instead of expecting fixed totals.
 */
import { expect, test } from 'vitest'
import { CourierOrderStatus } from '@/services/enums/courier'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { couriers } from '../courier/couriers'
import { courierConnections } from '../menu/platformMenus'
import { platformCustomerOrders } from './platformConnections'

const service = createService()
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)
const { Delivered, Returned, OnTheWay, Cancelled } = CourierOrderStatus

const courierNamed = (name: string) => couriers(restaurant).getBy({ firstName: name }).id

/**
 * The `sv` locale writes a date as year-month-day. The time zone matters: just after midnight in
 * Istanbul, the UTC date is still the day before, and the reports would miss the orders.
 */
const today = new Date().toLocaleDateString('sv', { timeZone: 'Europe/Istanbul' })
const move = (id: string, status: CourierOrderStatus) => api.put(`/courier/orders/${id}/status`, { status })

/**
 * The courier must be assigned before the delivery, because `moveOrder` pays an earning only if
 * the order has a courier. The jump straight to Delivered also carries out the skipped kitchen and
 * payment steps.
 */
async function deliver(courierId: string, courierFee: number) {
  const details = { externalPlatform: 3, customerName: 'Deniz', totalAmount: 300, courierFee }
  const { id } = (await api.post('/courier/orders', details)).data.value
  await api.put(`/courier/orders/${id}/assign-courier`, { courierId })
  await move(id, Delivered)
  return id as string
}

test("a courier's earnings are paid once, and deducted from the next payment when the order comes back", async () => {
  const period = { courierId: courierNamed('İsmail'), periodStart: today, periodEnd: today }
  const preview = async () => (await api.get('/courier/payments/preview', { params: period })).data.value
  const inTill = async () => (await api.get('/cash-registers?isActive=true')).data.items[0].balance as number
  const first = await deliver(period.courierId, 40.1)
  await deliver(period.courierId, 60.2)
  // An order that is delivered a second time still counts as one delivery.
  await move(first, OnTheWay)
  await move(first, Delivered)
  // Sending the first order out again took its 40.1 back, and the second delivery earned it anew:
  // 40.1 + 60.2 = 100.3.
  expect(await preview()).toMatchObject({ totalDeliveries: 2, netPayment: 100.3, earningsCount: 2 })

  // Read after the deliveries, which collect money from customers themselves, so that the
  // difference below contains only the payout.
  const before = await inTill()
  const create = (payAmount: number) => api.post('/courier/payments', { ...period, fuelAllowance: 25, payAmount })
  // With the fuel allowance, 100.3 + 25 = 125.3 is payable, so 125.31 is one hundredth too much.
  expect((await create(125.31)).status).toBe(400)
  const { id } = (await create(100)).data.value
  // Creating the payment already claims the earnings, even though 25.3 of it is still unpaid.
  expect((await preview()).earningsCount).toBe(0)
  expect((await create(1)).status).toBe(409)
  const pay = (body: object) => api.put(`/courier/payments/${id}/approve`, body)
  // After the 100 paid at creation, 25.3 remains. One hundredth more is refused, while an empty
  // body pays the whole rest, and a further approval conflicts.
  expect((await pay({ amount: 25.31 })).status).toBe(400)
  expect((await pay({})).status).toBe(204)
  expect((await pay({})).status).toBe(409)
  expect(before - (await inTill())).toBeCloseTo(125.3)

  // This earning has been paid out already, so the return becomes a deduction from the next
  // payment: 100 - 40.1 = 59.9.
  await move(first, Returned)
  await deliver(period.courierId, 100)
  expect(await preview()).toMatchObject({ totalEarnings: 100, totalDeductions: 40.1, netPayment: 59.9 })
})

test('settlement, platform ledger and zones agree, whatever is known of the commission', async () => {
  const fields = { platform: 1, displayName: 'Sahil', credentials: { sellerId: '1', apiKey: 'gizli-anahtar' } }
  const created = (await api.post('/courier/integrations/connections', { ...fields, commissionRate: 12.5 })).data
  const connection = courierConnections(restaurant).get(created.id)
  expect(created.webhookUrl).toContain(connection.webhookKey)
  // The key appears in the address given at creation, but must not leak into the list of
  // connections.
  expect(JSON.stringify((await api.get('/courier/integrations/connections')).data)).not.toContain(connection.webhookKey)
  const order = (id: string, price: number) => ({
    id,
    customerName: 'Ece',
    items: [{ name: 'Döner', quantity: 1, price }],
  })
  platformCustomerOrders(connection, [order('a', 99.9), order('b', 250), order('c', 80)])
  const pull = async () => (await api.post(`/courier/integrations/connections/${created.id}/pull-orders`)).data
  // A second pull finds the same three platform ids and must not create the orders again.
  expect([await pull(), await pull()]).toMatchObject([{ created: 3 }, { created: 0, skipped: 3 }])

  const days = { startDate: today, endDate: today }
  const zones = async () => (await api.get('/courier/reports/zone-performance', { params: days })).data.totals
  const before = await zones()
  const orders = (await api.get('/courier/orders', { params: { connectionId: created.id } })).data.items
  // Finds a pulled order by its total, which works because the three prices differ.
  const named = (name: string) =>
    orders.find(({ totalAmount }: { totalAmount: number }) => String(totalAmount) === name)
  // Only the order of 250 gets a recorded commission. The one of 99.9 has none, so its commission
  // must come from the connection's rate.
  const cost = { courierFee: 30, discountAmount: 10, platformCommissionAmount: 20.01 }
  await api.put(`/courier/orders/${named('250').id}/cost`, cost)
  for (const [name, status] of [
    ['99.9', Delivered],
    ['250', Delivered],
    ['80', Cancelled],
  ] as const)
    await move(named(name).id, status)

  // Commission is 12.49 from the rate plus 20.01 recorded, 32.50 together. The cancelled order of
  // 80 adds nothing, so net is 349.90 - 32.50 - 10 - 30 = 277.40.
  const settled = (await api.get('/courier/integrations/settlement', { params: { ...days, platform: 1 } })).data.totals
  const ledger = (await api.get('/courier/platform-ledger', { params: { ...days, connectionId: created.id } })).data
  const after = await zones()
  // 12.5 % of 99.90 is 12.4875.
  expect(settled).toMatchObject({ gross: 349.9, platformCommission: 32.5, discount: 10, courierFee: 30, net: 277.4 })
  expect(ledger.receivables).toMatchObject([
    { gross: 349.9, commission: 32.5, commissionFromOrderCount: 1, commissionFromRateCount: 1, cancelledOrderCount: 1 },
  ])
  // Subtracting the earlier totals removes the deliveries of the first test. `toFixed` hides the
  // rounding noise of that subtraction.
  for (const field of ['gross', 'platformCommission', 'courierCost', 'netProfit'])
    expect((after[field] - before[field]).toFixed(2)).toBe(
      { gross: '349.90', platformCommission: '32.50', courierCost: '30.00', netProfit: '277.40' }[field],
    )
})

test('a renewed webhook address ends the old one, and a masked secret leaves the real one alone', async () => {
  const [{ id, maskedCredentials }] = (await api.get('/courier/integrations/connections')).data
  const rotate = async () => (await api.post(`/courier/integrations/connections/${id}/webhook/rotate`)).data.webhookUrl
  // The elements are awaited from left to right, so the second rotation replaces the address that
  // the first one returned.
  const [old, current] = [await rotate(), await rotate()]
  const report = async (address: string) => (await clientOf(service).post(new URL(address).pathname.slice(4))).status
  expect([await report(old), await report(current)]).toEqual([404, 204])

  const update = (credentials: object) =>
    api.put(`/courier/integrations/connections/${id}`, { displayName: 'Moda', credentials })
  const test = async () => (await api.post(`/courier/integrations/connections/${id}/test`)).data.success
  // Sends back the masked values, as a form would that was saved without touching the secret. The
  // connection test still succeeds, so the mask was not stored as the key.
  await update(maskedCredentials)
  expect(await test()).toBe(true)
  // An empty key is refused, unlike a masked one, which means "unchanged".
  expect((await update({ ...maskedCredentials, apiKey: '' })).status).toBe(400)
})

test('reports of customers refuse impossible days and foreign people', async () => {
  const report = (query: string) => api.get(`/courier/reports/customers${query}`)
  expect(outcome(await report('?startDate=2026-05-02&endDate=2026-05-01'))).toEqual([400, 'INVALID_DATE_RANGE'])
  expect(outcome(await report('?page=0'))).toEqual([400, 'INVALID_PAGE'])
  expect((await report('/profile?orderId=none')).status).toBe(404)
  expect((await clientOf(service, people.staff).get('/courier/reports/customers')).status).toBe(403)
  const { summary } = (await report('/summary')).data
  // The filtered list and the summary must count the same customers: for `new`, `totalCount`
  // equals `newCustomerCount`.
  for (const segment of ['new', 'returning', 'loyal', 'atRisk'])
    expect((await report(`?segment=${segment}`)).data.totalCount).toBe(summary[`${segment}CustomerCount`])
})
