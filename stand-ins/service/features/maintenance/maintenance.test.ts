/*
 * Drives the maintenance routes through an owner's and a technician's client, and reads stock and
 * balances straight from the ledger to compare them with the answers. The tests share one service
 * and one customer, so records left by one are present in the next. Figures that other records can
 * affect are therefore compared as differences from a value read earlier. Within a test the steps
 * build on each other and cannot be reordered.
 */
import { expect, test } from 'vitest'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../../days'
import { balanceOf, stockOf } from '../../ledger'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { customers } from '../customers/customers'
import { products } from '../products/products'
import { dayAfter } from './plans'

/**
 * One service lives for the whole run, with its log silenced.
 */
const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)
/**
 * The technician may end visits and write drafts, but completing a receipt is refused with 403.
 */
const technician = clientOf(service, people.technician)
/**
 * Takes the fourth customer of the demo data, so that data must hold at least four.
 */
const customerId = customers(restaurant).all[3]?.id ?? ''

const newEquipment = async () =>
  (await api.post('/maintenance/equipment', { customerId, name: 'Fırın', equipmentType: 4 })).data.id as string
/**
 * `details` is spread last, so a test can replace today's date with its own.
 */
const newVisit = async (details: object) =>
  (await api.post('/maintenance/appointments', { scheduledDate: dayIn(0), ...details })).data.id as string

// The first row shows the cut to the end of a shorter month, the second also crosses into the next
// year. In the third, 45 days from 20 March are 11 to the end of March, 30 in April and 4 in May.
test.each([
  ['2026-01-31', { intervalMonths: 1, intervalDays: null }, '2026-02-28'],
  ['2026-11-30', { intervalMonths: 3, intervalDays: null }, '2027-02-28'],
  ['2026-03-20', { intervalMonths: null, intervalDays: 45 }, '2026-05-04'],
])('after %s and %j comes %s', (day, interval, next) => expect(dayAfter(day, interval)).toBe(next))

test('a completed appointment moves its plan on, and ends once', async () => {
  const equipmentId = await newEquipment()
  const interval = { intervalMonths: 1, notifyDaysBefore: 7, notifyCustomerSms: false }
  // Due three days ago, the plan is overdue and so falls within the 30-day window asked for below.
  const { data: plan } = await api.post('/maintenance/plans', { equipmentId, nextDueDate: dayIn(-3), ...interval })
  const id = await newVisit({ equipmentId, planId: plan.id })
  const due = async () =>
    (await api.get('/maintenance/plans?dueWithinDays=30')).data.map((row: { id: string }) => row.id)
  expect(await due()).toContain(plan.id)
  const end = (status: number) => technician.put(`/maintenance/appointments/${id}/status`, { status })
  // Array elements are evaluated in order, so status 2 has been stored before status 3 is tried.
  // The second call must be refused, or a finished visit could be ended again.
  expect([(await end(2)).status, outcome(await end(3))]).toEqual([204, [409, 'APPOINTMENT_NOT_EDITABLE']])
  const { data } = await api.get(`/maintenance/equipment/${equipmentId}`)
  // The next date is counted from today, when the work was done, and not from the missed date
  // three days earlier.
  const moved = { lastDoneDate: dayIn(0), nextDueDate: dayAfter(dayIn(0), plan) }
  expect(data).toMatchObject({ completedAppointmentCount: 1, plans: [moved] })
  // The visit is completed but still on record, which is enough to keep the equipment.
  expect(outcome(await api.delete(`/maintenance/equipment/${equipmentId}`))).toEqual([409, 'EQUIPMENT_IN_USE'])
})

test('receipt, stock, account, invoice and report agree, and a cancellation takes everything back', async () => {
  const productId = products(restaurant).getBy({ name: 'Kapı Rulmanı' }).id
  const equipmentId = await newEquipment()
  // Starting values, against which the sale and its cancellation are measured further down.
  const [stock, balance] = [stockOf(restaurant, productId), balanceOf(restaurant, customerId)]
  const [year, month] = dayIn(0).split('-').map(Number)
  const revenue = async () => (await api.get(`/maintenance/reports/monthly?year=${year}&month=${month}`)).data.revenue
  const before = await revenue()
  // Labour comes to 1.5 × 333.33 = 499.995. With two parts at 420.55 the total is 1341.095,
  // expected as 1341.1; with one part it is 920.545, expected as 920.55.
  const draft = (quantity: number, id?: string) => ({
    id,
    equipmentId,
    receiptDate: dayIn(0),
    laborItems: [{ description: 'Kapı ayarı', quantity: 1.5, unitPrice: 333.33 }],
    parts: [{ productId, quantity, unitPrice: 420.55 }],
  })
  // `id` is declared on the next line, which works because `step` reads it only when called.
  const step = async (name: string, who = api) => outcome(await who.put(`/maintenance/receipts/${id}/${name}`, {}))
  // One piece more than the stock holds: a draft accepts this, since stock is checked on
  // completion.
  const { id } = (await technician.post('/maintenance/receipts', draft(stock + 1))).data
  // The technician is stopped by role and the owner by stock. Neither attempt may change the
  // receipt, because the next step edits it as a draft.
  expect([await step('complete', technician), await step('complete')]).toEqual([
    [403, 'FORBIDDEN'],
    [409, 'INSUFFICIENT_STOCK'],
  ])
  // Sending the same id edits the draft instead of making a second one.
  await technician.post('/maintenance/receipts', draft(2, id))
  expect(await step('complete')).toEqual([204, undefined])
  const { data: receipt } = await api.get(`/maintenance/receipts/${id}`)
  // The cost covers the two parts alone, at 240 each; labour adds none.
  expect(receipt).toMatchObject({ status: 2, grandTotal: 1341.1, costTotal: 480 })
  expect(stockOf(restaurant, productId)).toBe(stock - 2)
  // Plain subtraction of decimals can leave a tiny binary remainder, so the difference goes
  // through `sumMoney` before the exact comparison.
  expect(sumMoney([balanceOf(restaurant, customerId), -balance])).toBe(1341.1)
  expect(sumMoney([await revenue(), -before])).toBe(1341.1)
  expect(outcome(await technician.post('/maintenance/receipts', draft(1, id)))).toEqual([409, 'RECEIPT_NOT_DRAFT'])

  // Sent by the owner, the default client of `step`. Stock, balance and revenue must all return to
  // their starting values.
  await step('cancel')
  expect([stockOf(restaurant, productId), balanceOf(restaurant, customerId), await revenue()]).toEqual([
    stock,
    balance,
    before,
  ])

  // A fresh receipt is needed, because the first one is cancelled and can no longer be invoiced.
  const invoiced = (await api.post('/maintenance/receipts', draft(1))).data.id
  const invoice = () => api.post(`/maintenance/receipts/${invoiced}/create-invoice`, { invoiceDate: dayIn(0) })
  // Still a draft, so there is no booked sale to invoice yet.
  expect((await invoice()).status).toBe(409)
  await api.put(`/maintenance/receipts/${invoiced}/complete`)
  const { invoiceNo } = (await invoice()).data
  const { data: invoices } = await api.get('/invoices')
  expect(invoices.value.items).toContainEqual(expect.objectContaining({ invoiceNo, grandTotal: 920.55 }))
  expect(outcome(await invoice())).toEqual([409, 'ALREADY_INVOICED'])
  // After invoicing, the receipt can no longer be cancelled.
  expect(outcome(await api.put(`/maintenance/receipts/${invoiced}/cancel`, {}))).toEqual([409, 'RECEIPT_INVOICED'])
})

// The second update omits `brand` and `notes`, which must come back empty and not keep the values
// of the first.
test('an update clears what the client left out, and passive equipment shows on request', async () => {
  const id = await newEquipment()
  const row = { customerId, name: 'Fırın', equipmentType: 4 }
  await api.put(`/maintenance/equipment/${id}`, { ...row, brand: 'Kor', notes: 'Kapağı sert' })
  await api.put(`/maintenance/equipment/${id}`, { ...row, isActive: false })
  expect((await api.get(`/maintenance/equipment/${id}`)).data).toMatchObject({ brand: '', notes: '', isActive: false })
  // Equipment of the same name from earlier tests is in both counts, so the difference leaves just
  // the row made passive here.
  const found = async (query: string) => (await api.get(`/maintenance/equipment?search=fırın${query}`)).data.totalCount
  expect((await found('&includeInactive=true')) - (await found(''))).toBe(1)
})
