/*
 * Tests the customer routes from the outside: requests go through a client signed in as the owner
 * or as staff, and the results are read from the answers or from the ledger. Each test gets a new
 * service with its demo data, so none depends on what another posted. The helpers charge, pay and
 * list on the account of one customer, and the expected balances rely on that account starting at
 * zero.
 */
import { beforeEach, expect, test } from 'vitest'
import { InstallmentPlanBasis, InstallmentStatus } from '@/services/enums/customers'
import { PaymentMethod } from '@/services/enums/payments'
import { DEMO_CUSTOMER_IDS } from '../../demo/customers'
import { balanceOf } from '../../ledger'
import { createService, type Service } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { cashRegisters } from '../finance/moneyHolders'
import { customers } from './customers'

let service: Service
let owner: ReturnType<typeof clientOf>
beforeEach(() => {
  service = createService()
  owner = clientOf(service, service.demo.people.owner)
})

const { blank, regular, companyOverLimit } = DEMO_CUSTOMER_IDS
const account = `/customers/${blank}/account`

interface EntryRow {
  id: string
  typeName: string
  amount: number
  balanceAfter: number
  notCorrectableReason: string | null
}

/** The newest first. */
const entries = async (path = account): Promise<EntryRow[]> => (await owner.get(`${path}/transactions`)).data.items
const balance = () => balanceOf(service.demo.restaurant, blank)
/**
 * The demo data may already have put money in the till, so tests compare it with a reading taken
 * beforehand.
 */
const till = () => balanceOf(service.demo.restaurant, cashRegisters(service.demo.restaurant).all[0]?.id ?? '')
const charge = (amount: number, transactionDate?: string) =>
  owner.post(`${account}/charge`, { amount, description: 'Yemek', transactionDate })
/**
 * The path can be replaced, so the same cash payment can also go to an installment.
 */
const pay = (amount: number, path = `${account}/payment`) =>
  owner.post(path, { paymentDetails: [{ method: PaymentMethod.Cash, amount }] })

test('a customer form clears the fields that it leaves out, but not those that it never shows', async () => {
  // Sends just the names, the phone and the notes. The email and tckn left out must come back
  // empty, while the city and the marketing consent must survive.
  const { firstName, lastName, phone } = customers(service.demo.restaurant).get(regular)
  await owner.put(`/customers/${regular}`, { firstName, lastName, phone, notes: 'Yeni not' })
  const { data } = await owner.get(`/customers/${regular}`)
  expect(data).toMatchObject({ email: '', tckn: '', notes: 'Yeni not', city: 'İstanbul', acceptsMarketingSms: true })
})

test('an import skips phones that are known, also from the same file', async () => {
  // The first phone is already known, the third is the second in another spelling, and the last is
  // too short. One contact is created, and the other three come back as they were written.
  const contacts = ['0532 000 41 07', '+90 532 000 99 99', '05320009999', '12'].map(phone => ({
    firstName: 'Ece',
    phone,
  }))
  const { data } = await owner.post('/customers/bulk', { customers: contacts })
  expect([data.created, data.skippedItems.map((item: { phone: string }) => item.phone)]).toEqual([
    1,
    ['0532 000 41 07', '05320009999', '12'],
  ])
})

test('a payment fills the till, and taking it back empties it again', async () => {
  const before = till()
  await charge(300)
  await pay(100)
  expect([balance(), till() - before]).toEqual([200, 100])
  const [payment] = await entries()
  // A function, because the test sends the request twice: the second time the payment is already
  // marked as reversed.
  const reverse = () => owner.post(`${account}/transactions/${payment?.id}/reverse`, {})
  await reverse()
  expect([balance(), till() - before]).toEqual([300, 0])
  expect(outcome(await reverse())).toEqual([409, 'ALREADY_REVERSED'])
})

test('a corrected charge moves every later balance', async () => {
  // The charges are posted out of order on purpose. The list follows their dates, so the one of 10
  // January comes last.
  await charge(300, '2026-01-10')
  await charge(50, '2026-01-12')
  await charge(20, '2026-01-11')
  const [, , first] = await entries()
  const correction = { amount: 200, transactionDate: '2026-01-10', description: 'Yemek', reason: 'Yanlış tutar' }
  await owner.put(`${account}/transactions/${first?.id}/correct`, correction)
  // Balances run from the oldest up: 200, then 220, then 270. Before the correction they were 300,
  // 320 and 370.
  expect((await entries()).map(entry => [entry.amount, entry.balanceAfter])).toEqual([
    [50, 270],
    [20, 220],
    [200, 200],
  ])
})

test('a plan binds its charges until it is cancelled, and a payment taken back opens its installment again', async () => {
  await charge(100)
  const [source] = await entries()
  const request = {
    basis: InstallmentPlanBasis.Sales,
    installmentCount: 3,
    startDate: '2027-01-31',
    dayOfMonth: 31,
    sourceTransactionIds: [source?.id],
  }
  const { data: plan } = await owner.post(`${account}/installments`, request)
  // Day 31 falls back to the 28th in February. Three times 33.33 makes 99.99, so the last
  // installment takes the remaining 0.01.
  expect(
    plan.items.map((item: { dueDate: string; amount: number }) => [item.dueDate.slice(0, 10), item.amount]),
  ).toEqual([
    ['2027-01-31', 33.33],
    ['2027-02-28', 33.33],
    ['2027-03-31', 33.34],
  ])
  const { Sales, Amount, FullDebt } = InstallmentPlanBasis
  // The only charge is already split by the plan, so a second plan is refused on each basis, even
  // for an amount of 1.
  for (const basis of [Sales, Amount, FullDebt])
    expect((await owner.post(`${account}/installments`, { ...request, basis, amount: 1 })).status).toBe(400)
  expect((await entries())[0]?.notCorrectableReason).toBe('INSTALLMENT_PLAN_SOURCE')

  await pay(33.33, `${account}/installments/${plan.id}/items/${plan.items[0].id}/pay`)
  const status = async () => (await owner.get(`${account}/installments/${plan.id}`)).data.items[0].status
  expect(await status()).toBe(InstallmentStatus.Paid)
  // Paying an installment also posts a payment to the account, and that entry is the one to
  // reverse.
  const [payment] = await entries()
  await owner.post(`${account}/transactions/${payment?.id}/reverse`, {})
  expect(await status()).toBe(InstallmentStatus.Pending)
  await owner.post(`${account}/installments/${plan.id}/cancel`, {})
  // The charge is the oldest entry, so it is last in the list.
  expect((await entries()).at(-1)?.notCorrectableReason).toBeNull()
})

test('staff take money but take none back', async () => {
  // With the module granted, the later 403 comes from the owner-only route and not from a missing
  // module.
  service.demo.people.staff.moduleKeys.push('customers')
  const staff = clientOf(service, service.demo.people.staff)
  expect((await staff.post(`${account}/charge`, { amount: 5, description: 'Çay' })).status).toBe(204)
  const [entry] = await entries()
  expect(outcome(await staff.post(`${account}/transactions/${entry?.id}/cancel-charge`, {}))).toEqual([
    403,
    'FORBIDDEN',
  ])
})

test('a customer above the debt limit gets no further charge', async () => {
  // The customer is already above the limit, so even a charge of 1 is refused.
  const answer = await owner.post(`/customers/${companyOverLimit}/account/charge`, { amount: 1, description: 'Su' })
  expect(outcome(answer)).toEqual([409, 'DEBT_LIMIT_EXCEEDED'])
})

test('the statement comes as a document and as a workbook', async () => {
  const load = async (format: string) => {
    const { data } = await owner.get(`${account}/transactions/export`, { params: { format }, responseType: 'text' })
    return String(data).slice(0, 4)
  }
  // A PDF starts with %PDF. A workbook is a ZIP archive, which starts with PK and the bytes 3 and
  // 4.
  expect([await load('pdf'), await load('excel')]).toEqual(['%PDF', 'PK\x03\x04'])
})
