/*
 * Checks the rules for booking, changing and completing appointments as tables of cases, each run
 * through plain functions without rendering anything. The cases share one approved appointment,
 * two offered services and one set of defaults, and a row overrides only what it is about.
 * Refusals are compared with their exact texts, so rewording a message means changing it here as
 * well.
 */
import { expect, test } from 'vitest'
import type { Appointment } from '@/services/api/appointments'
import { AppointmentPaymentCode, AppointmentStatus } from '@/services/enums/salon'
import {
  APPOINTMENT_ACTIONS,
  hasOpenMembers,
  lengthWith,
  newBookingRefusal,
  newBookingValues,
  toNewAppointment,
} from './booking'
import { completionRefusal, completionValues, toCompletion, withDefaults } from './completion'

const { Pending, Approved, Completed, Cancelled, InProgress } = AppointmentStatus

/**
 * Booked for 90 minutes although its only service takes 30, so a kept length can't be mistaken for
 * a computed one.
 */
const appointment: Appointment = {
  id: 'a',
  customerId: 'c',
  customerName: 'Aslıhan Toprak',
  appointmentDate: '2026-03-05T00:00:00',
  startTime: '10:00:00',
  endTime: '11:30:00',
  status: Approved,
  services: [{ serviceId: 'fon', serviceName: 'Fön', durationMinutes: 30 }],
  totalAmount: 350,
}
const OFFERED = [
  { id: 'fon', name: 'Fön', price: 350, durationMinutes: 30, isActive: true },
  { id: 'boya', name: 'Saç boyama', price: 2400, durationMinutes: 120, isActive: true },
]

// The unchanged choice keeps 90, two services add up to 30 + 120 = 150, and an empty choice falls
// back to 30.
test.each([
  ['the same services', ['fon'], 90],
  ['one more', ['fon', 'boya'], 150],
  ['none', [], 30],
])('an appointment of 90 minutes takes with %s', (_, serviceIds, minutes) => {
  expect(lengthWith(serviceIds, appointment, OFFERED)).toBe(minutes)
})

test.each([
  [Pending, 'approve edit repeat paymentLink cancel'],
  [Approved, 'reportCard complete edit repeat paymentLink noShow cancel'],
  [Completed, 'reportCard receipt repeat paymentLink'],
  [Cancelled, ''],
  [InProgress, ''],
])('status %i offers: %s', (status, actions) => {
  // Joining the list makes the order part of the check; an empty list gives ''.
  expect(APPOINTMENT_ACTIONS[status].join(' ')).toBe(actions)
})

// Today is 2026-03-05 here, so a member on that day doesn't count even while approved. A later one
// counts, unless it is completed.
test.each([
  ['2026-03-05', Approved, false],
  ['2026-03-06', Approved, true],
  ['2026-03-06', Completed, false],
])('a series with a member on %s in status %i can be stopped: %s', (appointmentDate, status, expected) => {
  const seriesAppointments = [{ id: 'b', appointmentDate, startTime: '10:00:00', status }]
  expect(hasOpenMembers({ ...appointment, seriesAppointments }, '2026-03-05')).toBe(expected)
})

const SLOT = { chairId: 'koltuk-1', chairName: 'Koltuk 1', startTime: '10:00' }
const place = { chairId: 'koltuk-1', appointmentDate: '2026-03-05', startTime: '10:00:00', serviceIds: [] }

test.each([
  ['a known customer', { customerId: 'c', customerName: 'x' }, SLOT, { ...place, customerId: 'c' }],
  [
    'a new customer on several rows',
    { customerMode: 'new' as const, customerName: 'Ece Ak', customerPhone: '05340003018', notes: 'Acele' },
    { ...SLOT, durationMinutes: 90 },
    { ...place, customerName: 'Ece Ak', customerPhone: '05340003018', notes: 'Acele', durationMinutesOverride: 90 },
  ],
])('the request for %s', (_, values, slot, request) => {
  // toEqual ignores undefined properties, so the expected requests needn't list absent notes or an
  // absent duration. In the first case the stray name 'x' has to vanish.
  expect(toNewAppointment({ ...newBookingValues(), ...values }, '2026-03-05', slot)).toEqual(request)
})

test.each([
  [{}, 'Lutfen bir musteri secin'],
  [{ customerMode: 'new' as const, customerName: '  ', customerPhone: '0534' }, 'Musteri adi zorunludur'],
  [{ customerMode: 'new' as const, customerName: 'Ece' }, 'Musteri telefonu zorunludur'],
])('a booking with %j is refused', (values, refusal) => {
  expect(newBookingRefusal({ ...newBookingValues(), ...values })).toBe(refusal)
})

const DEFAULTS = { staffId: 'elif', cashRegisterId: 'kasa', bankAccountId: 'hesap' }
const { Cash, BankTransfer } = AppointmentPaymentCode

// The register 'k2' must not reach the request for a transfer. Cash without a register is accepted
// when the defaults offer none.
test.each([
  ['cash', { paymentMethod: Cash }, DEFAULTS, { cashRegisterId: 'kasa' }],
  [
    'a transfer after a register was chosen',
    { paymentMethod: BankTransfer, cashRegisterId: 'k2' },
    DEFAULTS,
    { bankAccountId: 'hesap' },
  ],
  ['cash without any register', { paymentMethod: Cash }, { staffId: 'elif' }, {}],
])('where the money goes: %s', (_, chosen, defaults, holder) => {
  const values = withDefaults({ ...completionValues(), amount: 1250.5, ...chosen }, defaults)
  expect(completionRefusal(values, defaults)).toBeUndefined()
  expect(toCompletion(values)).toEqual({
    paymentMethod: chosen.paymentMethod,
    paidAmount: 1250.5,
    serviceIds: [],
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
  // The defaults come last and must leave an explicit '' alone: an empty staffId is expected to be
  // refused although DEFAULTS has 'elif'.
  const complete = withDefaults({ ...completionValues(), amount: 100, ...values }, DEFAULTS)
  expect(completionRefusal(complete, DEFAULTS)).toBe(refusal)
})
