import { expect, test } from 'vitest'
import type { Appointment } from '@/services/api/appointments'
import { AppointmentStatus } from '@/services/enums/salon'
import { lengthWith, newBookingRefusal, newBookingValues, toNewAppointment, usualStaffId } from './booking'

const appointment: Appointment = {
  id: 'a',
  customerId: 'c',
  customerName: 'Aslıhan Toprak',
  appointmentDate: '2026-03-05T00:00:00',
  startTime: '10:00:00',
  endTime: '11:30:00',
  status: AppointmentStatus.Approved,
  services: [{ serviceId: 'fon', serviceName: 'Fön', durationMinutes: 30 }],
  totalAmount: 350,
}
const OFFERED = [
  { id: 'fon', name: 'Fön', price: 350, durationMinutes: 30, isActive: true },
  { id: 'boya', name: 'Saç boyama', price: 2400, durationMinutes: 120, isActive: true },
]

test.each([
  ['the same services', ['fon'], 90],
  ['a further service', ['fon', 'boya'], 150],
  ['no services', [], 30],
])('an appointment of 90 minutes takes with %s', (_, serviceIds, minutes) => {
  expect(lengthWith(serviceIds, appointment, OFFERED)).toBe(minutes)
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
  expect(toNewAppointment({ ...newBookingValues(), ...values }, '2026-03-05', slot)).toEqual(request)
})

test.each([
  [{}, 'Lutfen bir musteri secin'],
  [{ customerMode: 'new' as const, customerName: '  ', customerPhone: '0534' }, 'Musteri adi zorunludur'],
  [{ customerMode: 'new' as const, customerName: 'Ece' }, 'Musteri telefonu zorunludur'],
])('a booking with %j is refused', (values, refusal) => {
  expect(newBookingRefusal({ ...newBookingValues(), ...values })).toBe(refusal)
})

test.each([
  ['the booked unit', 'koltuk-1', ['koltuk-1'], 'elif'],
  ['another unit', 'koltuk-2', ['koltuk-1'], ''],
  ['another of their units', 'koltuk-2', ['koltuk-1', 'koltuk-2'], 'elif'],
  ['another unit, though assigned to none', 'koltuk-2', [], 'elif'],
])('the employee who is named for %s', (_, chairId, assignedTo, staffId) => {
  const units = ['koltuk-1', 'koltuk-2'].map((id, number) => ({
    id,
    name: id,
    number,
    isActive: true,
    assignedStaff: assignedTo.includes(id) ? [{ staffId: 'elif', staffName: 'Elif', isPrimary: true }] : [],
  }))
  expect(usualStaffId(chairId, { ...appointment, chairId: 'koltuk-1', staffId: 'elif' }, units)).toBe(staffId)
})
