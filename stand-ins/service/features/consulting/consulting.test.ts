/*
 * Drives the consulting features through API clients, one for the owner and one for a consultant,
 * and checks that money, invoices, leads and access agree with each other. All tests share one
 * demo service, so what one test adds is still there for the next. Each test therefore opens a
 * case for a new customer, and totals of the whole tenant are compared with their value from
 * before.
 */
import { expect, test } from 'vitest'
import { PaymentMethod } from '@/services/enums/payments'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../../days'
import { balanceOf } from '../../ledger'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { bankAccounts, cashRegisters } from '../finance/moneyHolders'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)
const consultant = clientOf(service, people.consultant)

/**
 * Adds up all tills and all bank accounts, in this order, so a test needn't know which of them a
 * payment went to.
 */
const held = () =>
  [cashRegisters, bankAccounts].map(holders =>
    sumMoney(holders(restaurant).all.map(({ id }) => balanceOf(restaurant, id))),
  )

/** Opens a case with a case type of its own, for a customer without other records. */
async function openCase(details: object = {}) {
  const { id: caseTypeId } = (await api.post('/consulting/settings/case-types', { name: 'Vize', defaultFee: 1000 }))
    .data
  // A case can't be opened without an initial stage, so the first of the two gets the mark.
  for (const [index, name] of ['Evrak', 'Başvuru'].entries())
    await api.post('/consulting/settings/stages', { caseTypeId, name, sortOrder: index, isInitial: index === 0 })
  const lead = (await api.post('/consulting/leads', { fullName: 'Ece Uysal', phone: nextPhone() })).data.id
  const { caseId } = (await api.post(`/consulting/leads/${lead}/convert`, { caseTypeId, ...details })).data
  return { caseId, caseTypeId, lead }
}
/**
 * Each lead needs a new phone number, because a known one would join the lead to an existing
 * customer. The first number ends in 11.
 */
let last = 10
const nextPhone = () => `0539 000 11 ${++last}`
const read = async (caseId: string) => (await api.get(`/consulting/cases/${caseId}`)).data

test('a fee in installments is in the till, the bank, the account and the reports, and comes out of all of them', async () => {
  const { caseId } = await openCase()
  const reported = async () => (await api.get('/consulting/dashboard')).data.cards.collectedThisMonth
  const [before, reportedBefore] = [held(), await reported()]
  // The cent left over from 1000 / 3 goes to the last installment. The due dates are counted from
  // 31 January each time, so after 28 February the plan returns to 31 March.
  await api.post('/consulting/payments/plan', {
    caseId,
    totalAmount: 1000,
    installmentCount: 3,
    firstDueDate: '2026-01-31',
    intervalMonths: 1,
  })
  const { payments, customerId } = await read(caseId)
  expect(payments.map(({ amount, dueDate }: { amount: number; dueDate: string }) => [amount, dueDate])).toEqual([
    [333.33, '2026-01-31'],
    [333.33, '2026-02-28'],
    [333.34, '2026-03-31'],
  ])

  const collect = (index: number, amount: number, paymentMethod: PaymentMethod) =>
    api.post(`/consulting/payments/${payments[index].id}/collect`, { amount, paymentMethod, paymentDate: dayIn(0) })
  await collect(0, 333.33, PaymentMethod.Cash)
  // The first installment is fully paid by now, so even 1 lira is refused. The second is still
  // open, and there 400 is more than the 333.33 due.
  expect(outcome(await collect(0, 1, PaymentMethod.Cash))).toEqual([409, 'PAYMENT_ALREADY_PAID'])
  expect(outcome(await collect(1, 400, PaymentMethod.BankTransfer))).toEqual([409, 'PAYMENT_EXCEEDS_AMOUNT'])
  await collect(1, 333.33, PaymentMethod.BankTransfer)
  expect(await read(caseId)).toMatchObject({ paidAmount: 666.66, remainingAmount: 333.34 })
  // One payment was in cash and one by transfer, so the tills and the banks each grow by 333.33.
  expect(held()).toEqual(before.map(amount => sumMoney([amount, 333.33])))
  expect(await reported()).toBe(sumMoney([reportedBefore, 666.66]))
  expect(outcome(await api.delete(`/consulting/cases/${caseId}`))).toEqual([409, 'CASE_IN_USE'])

  const invoice = () => api.post(`/consulting/cases/${caseId}/create-invoice`, { invoiceDate: dayIn(0) })
  await invoice()
  expect(outcome(await invoice())).toEqual([409, 'ALREADY_INVOICED'])
  // The invoice charges 1000, and the 666.66 paid before it counts as an advance, which leaves
  // 333.34.
  expect(balanceOf(restaurant, customerId)).toBe(333.34)

  const [entry] = (await api.get(`/customers/${customerId}/account/transactions`)).data.items.filter(
    ({ isReversible }: { isReversible: boolean }) => isReversible,
  )
  // The payment is taken back on the customer's account, not on the installment. The case must
  // notice it all the same and fall from 666.66 to 333.33.
  await api.post(`/customers/${customerId}/account/transactions/${entry.id}/reverse`, { reason: 'Yanlış dosya' })
  expect(await read(caseId)).toMatchObject({ paidAmount: 333.33 })
})

test('the fee of an invoiced case can change only after its invoice was cancelled', async () => {
  const { caseId } = await openCase()
  const { customerId, caseNo, title } = await read(caseId)
  // The title is sent along because an edit replaces the form's fields, and a missing title would
  // be stored as empty.
  const setFee = async (agreedFee: number) =>
    outcome(await api.put(`/consulting/cases/${caseId}`, { title, agreedFee, priority: 2 }))
  const bill = () => api.post(`/consulting/cases/${caseId}/create-invoice`, { invoiceDate: dayIn(0) })
  await bill()
  expect(await setFee(1200)).toEqual([409, 'ALREADY_INVOICED'])
  const { items } = (await api.get('/invoices')).data.value
  // No description was sent with the invoice, so it has the default text, which contains the case
  // number.
  const invoice = items.find(({ description }: { description: string }) => description?.includes(caseNo))
  await api.post(`/invoices/${invoice.id}/cancel`)
  expect(await setFee(1200)).toEqual([204, undefined])
  await bill()
  // A balance of 1200 and not 2200 shows that the first sale of 1000 was reversed before the new
  // one was booked.
  expect([balanceOf(restaurant, customerId), (await read(caseId)).remainingAmount]).toEqual([1200, 1200])
})

test('a lead becomes one case and one customer, and a known phone no second customer', async () => {
  const { lead, caseTypeId, caseId } = await openCase()
  expect(outcome(await api.post(`/consulting/leads/${lead}/convert`, { caseTypeId }))).toEqual([
    409,
    'LEAD_ALREADY_CONVERTED',
  ])
  const { customerId, customerPhone, agreedFee, title } = await read(caseId)
  // Neither fee nor title was sent, so both come from the case type.
  expect([agreedFee, title]).toEqual([1000, 'Vize'])
  const again = (await api.post('/consulting/leads', { fullName: 'Ece U.', phone: customerPhone })).data.id
  // A fee of 0 is sent on purpose: it must be kept and not replaced by the default of 1000.
  const { data } = await api.post(`/consulting/leads/${again}/convert`, { caseTypeId, agreedFee: 0 })
  expect(data.customerCreated).toBe(false)
  expect(await read(data.caseId)).toMatchObject({ customerId, agreedFee: 0 })
  expect(outcome(await api.delete(`/customers/${customerId}`))).toEqual([409, 'CASE_IN_USE'])
})

test('a consultant sees neither money nor papers, and meets one customer at a time', async () => {
  const { caseId } = await openCase()
  const { data } = await consultant.get(`/consulting/cases/${caseId}`)
  // The flags tell a list that is withheld from one that is merely empty.
  expect(data).toMatchObject({ payments: [], paymentsRestricted: true, documents: [], documentsRestricted: true })
  for (const [method, path] of [
    ['put', `/consulting/cases/${caseId}/close`],
    ['post', `/consulting/cases/${caseId}/create-invoice`],
    ['get', '/consulting/payments'],
    ['get', '/consulting/documents'],
  ] as const)
    expect((await consultant[method](path)).status, path).toBe(403)

  const meet = (from: string, to: string) =>
    consultant.post('/consulting/appointments', {
      title: 'Görüşme',
      startTime: `${dayIn(40)}T${from}:00Z`,
      endTime: `${dayIn(40)}T${to}:00Z`,
      staffId: people.consultant.staffId,
    })
  await meet('10:00', '11:00')
  expect(outcome(await meet('10:30', '11:30'))).toEqual([409, 'APPOINTMENT_CONFLICT'])
  // Starting at the very minute when another appointment ends is no conflict.
  expect((await meet('11:00', '12:00')).status).toBe(200)
})
