import { expect, test } from 'vitest'
import { AppointmentPaymentCode } from '@/services/enums/salon'
import { bookedServices, withBooked } from '../../serviceChoices'
import {
  amountQuestion,
  completionRefusal,
  completionValues,
  creditToSettle,
  toCompletion,
  visitPrice,
  withDefaults,
} from './completion'

const DEFAULTS = { serviceIds: ['fon'], staffId: 'elif', cashRegisterId: 'kasa', bankAccountId: 'hesap' }
const { Cash, BankTransfer } = AppointmentPaymentCode

test.each([
  ['cash', { paymentMethod: Cash }, DEFAULTS, { cashRegisterId: 'kasa' }],
  [
    'a transfer after a register was chosen',
    { paymentMethod: BankTransfer, cashRegisterId: 'k2' },
    DEFAULTS,
    { bankAccountId: 'hesap' },
  ],
  ['cash without any register', { paymentMethod: Cash }, { serviceIds: ['fon'], staffId: 'elif' }, {}],
])('the register or account that gets the money: %s', (_, chosen, defaults, holder) => {
  const values = withDefaults({ ...completionValues(), amount: 1250.5, ...chosen }, defaults)
  expect(completionRefusal(values, defaults)).toBeUndefined()
  expect(toCompletion(values)).toEqual({
    paymentMethod: chosen.paymentMethod,
    paidAmount: 1250.5,
    serviceIds: ['fon'],
    staffId: 'elif',
    ...holder,
  })
})

test.each([
  [{ amount: 0 }, "Tutar 0'dan buyuk olmalidir"],
  [{ staffId: '' }, 'Personel secimi zorunludur'],
  [{ cashRegisterId: '' }, 'Kasa secimi zorunludur'],
  [{ paymentMethod: BankTransfer, bankAccountId: '' }, 'Banka hesabi secimi zorunludur'],
])('a completion with %j is refused', (values, refusal) => {
  const complete = withDefaults({ ...completionValues(), amount: 100, ...values }, DEFAULTS)
  expect(completionRefusal(complete, DEFAULTS)).toBe(refusal)
})

test.each([
  ['as booked, whatever the services cost now', ['kesim', 'eski'], 600],
  ['with another one', ['kesim', 'eski', 'fon'], 950],
  ['without one', ['eski'], 100],
  ['with none', [], 0],
])('the price of a visit: %s', (_, marked, price) => {
  const services = [
    { serviceId: 'kesim', serviceName: 'Saç kesimi' },
    { serviceId: 'eski', serviceName: 'Perma' },
  ]
  const appointmentServices = [
    { name: 'Perma', price: 100 },
    { name: 'Saç kesimi', price: 500 },
  ]
  const booked = { services, appointmentServices, totalAmount: 600 }
  const offered = [
    { id: 'kesim', name: 'Saç kesimi', price: 700, durationMinutes: 45, isActive: true },
    { id: 'fon', name: 'Fön', price: 350, durationMinutes: 30, isActive: true },
  ]
  expect(visitPrice(marked, booked, withBooked(offered, bookedServices(booked)))).toBe(price)
})

const DEBT = 'Borç 1.000 TL buradan düşmez: müşteri hesabında "Ödeme Al" ile alın.'

test.each([
  ['paid in full ahead', 2400, { credit: 2400 }, 'Hizmetler 2.400 TL, önceden ödenen 2.400 TL. 2.400 TL', 0],
  ['whose rest is paid', 900, { credit: 1500 }, undefined, 1500],
  ['partly paid ahead, and paid again', 2000, { credit: 1500 }, 'önceden ödenen 1.500 TL. 2.000 TL', 400],
  ['paid with a tip', 2600, {}, undefined, 0],
  ['paid with a discount', 1200, {}, undefined, 0],
  ['with a digit too few', 240, {}, 'Hizmetler 2.400 TL. 240 TL', 0],
  ['with a digit too many', 24_000, {}, 'Hizmetler 2.400 TL. 24.000 TL', 0],
  ['without a price', 24_000, { price: 0, credit: 1500, usedSession: true }, undefined, 0],
  ['paid by a session', 1200, { credit: 1500, usedSession: true }, '. Paket seansı kullanıldı. 1.200 TL', 0],
  ['of a debtor', 2400, { credit: -1000 }, undefined, 0],
  ['paid with an old debt', 3400, { credit: -1000 }, `Hizmetler 2.400 TL. ${DEBT} 3.400 TL`, 0],
])('a visit %s: the question, and the credit to settle', (_, amount, known, question, credit) => {
  const bill = { price: 2400, credit: 0, usedSession: false, ...known }
  if (question) expect(amountQuestion(amount, bill)).toContain(`${question} tahsil edilsin mi?`)
  else expect(amountQuestion(amount, bill)).toBeUndefined()
  expect(creditToSettle(amount, bill)).toBe(credit)
})
