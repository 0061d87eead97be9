import { expect, test } from 'vitest'
import { AppointmentPaymentCode } from '@/services/enums/salon'
import { bookedServices, withBooked } from '../../serviceChoices'
import { completionRefusal, completionValues, toCompletion, visitPrice, withDefaults } from './completion'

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
])('where the money goes: %s', (_, chosen, defaults, holder) => {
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
])('what a visit comes to: %s', (_, marked, price) => {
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
