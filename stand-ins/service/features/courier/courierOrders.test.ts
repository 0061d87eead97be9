/*
 * Runs courier orders through the demo service's API and checks that the other parts of the
 * program follow: kitchen, till, turnover, platform report and the courier's own row. The tests
 * share one service and one restaurant, so what one test books is still there for the next. Money
 * is therefore compared as a change since a snapshot, not as an absolute amount. Where the API
 * offers no shortcut, a test reads or changes the tables directly.
 */
import { expect, test } from 'vitest'
import type { OrderActionAnswer } from '@/services/api/courierOrders'
import { CourierOrderStatus } from '@/services/enums/courier'
import { customerCancels, customerOrders } from '../../demo/courier'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { stockDocuments } from '../stock/stockBooking'
import { couriers } from './couriers'

const service = createService()
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)

const turnover = async () => (await api.get('/courier/dashboard')).data.value.totalRevenueToday as number
const inTill = async () => (await api.get('/cash-registers?isActive=true')).data.items[0].balance as number
/**
 * A platform without sales may have no row in the breakdown; that counts as 0, so a first sale
 * still shows up as a plain difference.
 */
const report = async (platform: string) => {
  const { platformBreakdown } = (await api.get('/pos/dashboard')).data
  const row = platformBreakdown.find(({ platformName }: { platformName: string }) => platformName === platform)
  return (row?.totalAmount ?? 0) as number
}

/**
 * The order of the three amounts matters: the expected arrays below list till, turnover and phone
 * report in this order.
 */
const figures = async () => Promise.all([inTill(), turnover(), report('Telefon')])
/**
 * Rounding to two decimals hides floating-point noise. A till that goes from 1000 to 1450.1 gives
 * '450.10', whatever the subtraction leaves in the last digits.
 */
const changeSince = async (before: readonly number[]) =>
  (await figures()).map((amount, index) => (amount - (before[index] ?? 0)).toFixed(2))

test('order, check, till, turnover and report agree to the kuruş', async () => {
  const before = await figures()
  const details = { externalPlatform: 3, customerName: 'Deniz', packageDescription: '2 köfte', totalAmount: 450.1 }
  const { id } = (await api.post('/courier/orders', details)).data.value
  const { steps } = (await api.put(`/courier/orders/${id}/status`, { status: 1 })).data
  expect(steps).toMatchObject([{ step: 'kitchen', outcome: 'done', print: { orderId: id, totalAmount: 450.1 } }])
  const { kitchenDocumentId } = (await api.get(`/courier/orders/${id}`)).data.value
  const inKitchen = (await api.get('/pos/orders?status=1')).data
  expect(inKitchen.find((row: { id: string }) => row.id === kitchenDocumentId).isExternalOrder).toBe(true)

  // This answer is a copy from before the delivery, so its totalDeliveries can serve as the old
  // value at the end of the test.
  const courier = (await api.get('/courier/couriers?isOnline=true')).data.items.find(
    ({ isAvailable }: { isAvailable: boolean }) => isAvailable,
  )
  await api.put(`/courier/orders/${id}/assign-courier`, { courierId: courier.id })
  await api.put(`/courier/orders/${id}/status`, { status: 9 })
  await api.put(`/courier/orders/${id}/status`, { status: 11 })
  expect(await changeSince(before)).toEqual(['450.10', '450.10', '450.10'])
  const after = (await api.get(`/courier/couriers/${courier.id}`)).data.data
  expect([after.totalDeliveries, after.currentOrderId]).toEqual([courier.totalDeliveries + 1, null])
})

test('a courier takes a second package along, and goes on with it after the first', async () => {
  // Promise.all keeps the order of the names, so ids[0] is Ayla's order, whichever request
  // finishes first.
  const ids = await Promise.all(
    ['Ayla', 'Baran'].map(async customerName => {
      const details = { externalPlatform: 3, customerName, totalAmount: 90 }
      return (await api.post('/courier/orders', details)).data.value.id as string
    }),
  )
  // This is the stored row itself, not an answer of the API, so the requests below change what the
  // expectations read from it.
  const courier = couriers(restaurant).getBy({ currentOrderId: null })
  // One request after the other: the first package must be assigned before the second, or the
  // courier could start with the wrong one.
  for (const id of ids) await api.put(`/courier/orders/${id}/assign-courier`, { courierId: courier.id })
  expect(courier.currentOrderId).toBe(ids[0])
  await api.put(`/courier/orders/${ids[0]}/status`, { status: CourierOrderStatus.Delivered })
  expect(courier.currentOrderId).toBe(ids[1])
})

test('a delivery that came back leaves no money behind, and is paid once when it is delivered after all', async () => {
  const before = await figures()
  const details = { externalPlatform: 3, customerName: 'Ece', packageDescription: '1 pide', totalAmount: 180 }
  const { id } = (await api.post('/courier/orders', details)).data.value
  // Answers with the steps that the change of status set off, so each expectation can name the
  // step and its outcome.
  const become = async (status: CourierOrderStatus) =>
    (await api.put(`/courier/orders/${id}/status`, { status })).data.steps as OrderActionAnswer['steps']
  const { Delivered, Returned, Failed } = CourierOrderStatus
  await become(Delivered)
  expect(await become(Returned)).toMatchObject([{ step: 'payment', outcome: 'done' }])
  // Zero in all three figures proves that the return undid the payment in the till and in both
  // reports, not just in one of them.
  expect(await changeSince(before)).toEqual(['0.00', '0.00', '0.00'])

  expect(await become(Delivered)).toMatchObject([{ step: 'payment', outcome: 'done' }])
  expect(await changeSince(before)).toEqual(['180.00', '180.00', '180.00'])

  // Marks the check as invoiced behind the API's back. Money of an invoiced check can't be taken
  // back, so the step reports a failure with its reason.
  const receipt = (await api.get(`/courier/orders/${id}`)).data.value.kitchenDocumentId
  stockDocuments(restaurant).get(receipt).isInvoiced = true
  expect(await become(Failed)).toMatchObject([
    { outcome: 'failed', message: expect.stringContaining('Fatura kesilmiş') },
  ])
})

test("an order that its customer cancelled can't change its status, and its check is gone", async () => {
  const order = customerOrders(service, restaurant)
  await api.post(`/courier/orders/${order.id}/send-to-kitchen`)
  customerCancels(service, restaurant, order)
  expect(outcome(await api.put(`/courier/orders/${order.id}/status`, { status: 9 }))).toEqual([
    409,
    'ORDER_STATE_CHANGED',
  ])
  // Asks for two statuses at once, so that the check can't hide by having moved from one to the
  // other.
  const open = (await api.get('/pos/orders?status=1&status=3')).data
  expect(open.some(({ id }: { id: string }) => id === order.kitchenDocumentId)).toBe(false)
})
