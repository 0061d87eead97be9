import { expect, test } from 'vitest'
import type { ScheduleAppointment, UnitDaySchedule, UnitSchedule } from '@/services/api/appointments'
import { AppointmentStatus } from '@/services/enums/salon'
import { hourMinuteOf } from '@/utils/days'
import { blocksOf, isTaken, mayBook, rowsOf } from './dayLayout'

const { Approved, Cancelled, Rejected, NoShow } = AppointmentStatus

const appointment = (startTime: string, endTime: string, status = Approved): ScheduleAppointment => ({
  appointmentId: startTime,
  customerId: 'c',
  customerName: 'Aslıhan Toprak',
  appointmentDate: '2026-03-05',
  startTime: `${startTime}:00`,
  endTime: `${endTime}:00`,
  status,
  totalAmount: 0,
  services: [],
})

/** A unit as the server sends it: an appointment stands in each slot that it covers. */
const unitWith = (slots: [startTime: string, appointment?: ScheduleAppointment][]): UnitSchedule => ({
  chairId: 'koltuk-1',
  chairName: 'Koltuk 1',
  timeSlots: slots.map(([startTime, appointment]) => ({ startTime, appointment })),
})

const rowTimes = (hours: Partial<UnitDaySchedule>, ...booked: ScheduleAppointment[]) => {
  const unit = unitWith(booked.map(one => [one.startTime, one]))
  const blocks = blocksOf(unit)
  const rows = rowsOf({ chairs: [unit], ...hours }, blocks)
  return {
    all: rows.map(({ start }) => hourMinuteOf(start)),
    free: rows.filter(row => row.isOpen && !isTaken(blocks, row)).map(({ start }) => hourMinuteOf(start)),
  }
}

test.each([
  ['the usual hours', {}, 24, '09:00', '20:30'],
  ['closing between two rows', { openTime: '09:00:00', closeTime: '20:45:00' }, 24, '09:00', '20:30'],
  ['closing at midnight', { openTime: '22:00', closeTime: '00:00' }, 4, '22:00', '23:30'],
  ['opening after closing', { openTime: '12:00', closeTime: '11:00' }, 0, undefined, undefined],
])('a day has a row for each half hour: %s', (_, hours, count, first, last) => {
  const { all } = rowTimes(hours)
  expect([all.length, all[0], all.at(-1)]).toEqual([count, first, last])
})

const MORNING = { openTime: '09:00', closeTime: '11:00' }

test.each([
  ['three rows', appointment('09:00', '10:30'), ['10:30']],
  ['a quarter of an hour', appointment('10:15', '10:30'), ['09:00', '09:30', '10:30']],
  ['between two rows', appointment('09:45', '10:15'), ['09:00', '10:30']],
  ['missed', appointment('09:00', '09:30', NoShow), ['09:30', '10:00', '10:30']],
  ['cancelled', appointment('09:00', '10:30', Cancelled), ['09:00', '09:30', '10:00', '10:30']],
  ['rejected', appointment('09:00', '10:30', Rejected), ['09:00', '09:30', '10:00', '10:30']],
])('a row is free when no live appointment touches it: %s', (_, booked, free) => {
  expect(rowTimes(MORNING, booked).free).toEqual(free)
})

test('appointments outside the opening hours are shown, but no others can be booked there', () => {
  const { all, free } = rowTimes(MORNING, appointment('08:15', '08:45'), appointment('11:00', '11:15'))
  expect(all).toEqual(['08:00', '08:30', '09:00', '09:30', '10:00', '10:30', '11:00'])
  expect(free).toEqual(['09:00', '09:30', '10:00', '10:30'])
})

test('a day that was closed after it was booked shows its appointments, and nothing can be booked there', () => {
  const day = rowTimes({ ...MORNING, isClosed: true }, appointment('14:15', '15:00'), appointment('16:00', '16:30'))
  expect(day).toEqual({ all: ['14:00', '14:30', '15:00', '15:30', '16:00'], free: [] })
})

test('an appointment in several slots is one block at its own time', () => {
  const long = appointment('09:45', '11:15')
  const blocks = blocksOf(unitWith([['09:00'], ['09:45', long], ['10:30', long], ['11:15']]))
  expect(blocks).toMatchObject([{ appointment: long, start: 9 * 60 + 45, end: 11 * 60 + 15 }])
})

const assignedStaff = { staffId: 'elif', staffName: 'Elif Korkmaz' }

test.each([
  ['the owner anywhere', 'SalonOwner', null, null, true],
  ['staff on their own unit', 'Staff', 'elif', assignedStaff, true],
  ['staff on another unit', 'Staff', 'burak', assignedStaff, false],
  ['staff on a unit without staff', 'Staff', 'elif', null, false],
  ['staff without a unit', 'Staff', 'cansu', assignedStaff, true],
  ['staff without a unit, on a unit without staff', 'Staff', 'cansu', null, true],
  ['an administrator', 'SystemAdmin', 'elif', assignedStaff, false],
] as const)('the right to book: %s', (_, role, staffId, assigned, allowed) => {
  const user = { id: 'u', firstName: '', lastName: '', email: '', role, staffId }
  const unit = { ...unitWith([]), assignedStaff: assigned }
  const others = ['elif', 'burak'].map(staffId => ({ ...unitWith([]), assignedStaff: { staffId, staffName: '' } }))
  expect(mayBook(unit, [...others, unit], user)).toBe(allowed)
})
