/*
 * Checks the table of actions by status and the rule for when a series can still be stopped.
 */
import { expect, test } from 'vitest'
import { AppointmentStatus } from '@/services/enums/salon'
import { APPOINTMENT_ACTIONS, hasOpenMembers } from './allowedActions'

const { Pending, Approved, Completed, Cancelled, InProgress } = AppointmentStatus

// The actions are joined in order, so a case also fails if two buttons change places.
test.each([
  [Pending, 'approve edit repeat paymentLink cancel'],
  [Approved, 'reportCard complete edit repeat paymentLink noShow cancel'],
  [Completed, 'reportCard receipt repeat paymentLink'],
  [Cancelled, ''],
  [InProgress, ''],
])('status %i offers: %s', (status, actions) => {
  expect(APPOINTMENT_ACTIONS[status].join(' ')).toBe(actions)
})

// Today is 2026-03-05 in all cases: a member on that day is no longer open, and one on the next
// day is open if approved but not if completed.
test.each([
  ['2026-03-05', Approved, false],
  ['2026-03-06', Approved, true],
  ['2026-03-06', Completed, false],
])('a series with a member on %s in status %i can be stopped: %s', (appointmentDate, status, expected) => {
  const seriesAppointments = [{ id: 'b', appointmentDate, startTime: '10:00:00', status }]
  expect(hasOpenMembers({ seriesAppointments }, '2026-03-05')).toBe(expected)
})
