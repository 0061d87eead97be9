import { expect, test } from 'vitest'
import { AttendanceStatus } from '@/services/enums/staff'
import {
  attendanceCellLook,
  attendanceCellText,
  DAY_OFF_LOOK,
  describeShiftDaysOff,
  monthsLater,
  SHIFT_TEMPLATE_DEFAULTS,
  weekdayColumn,
} from './shifts'

test('a shift tells its days off', () => {
  expect(describeShiftDaysOff({ ...SHIFT_TEMPLATE_DEFAULTS, saturdayOff: true })).toBe('Tatil: Cmt, Paz')
  expect(describeShiftDaysOff({ ...SHIFT_TEMPLATE_DEFAULTS, sundayOff: false })).toBe('Her gun calisma')
})

test('months go on over the end of the year, and start under their weekday', () => {
  expect(monthsLater({ year: 2025, month: 1 }, -1)).toEqual({ year: 2024, month: 12 })
  expect(monthsLater({ year: 2025, month: 12 }, 1)).toEqual({ year: 2026, month: 1 })
  expect([weekdayColumn('2026-06-01'), weekdayColumn('2026-02-01')]).toEqual([1, 7])
})

const day = { date: '2026-03-05', hasShift: true, isWorkingDay: true }
const { Present, Late } = AttendanceStatus

test.each([
  [{ ...day, status: Late }, 'Gec Geldi', 'amber'],
  [{ ...day, status: Present, checkInTime: '09:05' }, '09:05', 'green'],
  [{ ...day, checkInTime: '09:05', checkOutTime: '18:00' }, '09:05-18:00', 'bg-surface'],
  [{ ...day, isWorkingDay: false, status: Present }, 'Geldi', 'green'],
  [{ ...day, isWorkingDay: false }, '', DAY_OFF_LOOK],
  [{ ...day, hasShift: false, isWorkingDay: false }, '', 'border-dashed'],
])('%o reads "%s"', (shown, text, look) => {
  expect(attendanceCellText(shown)).toBe(text)
  expect(attendanceCellLook(shown)).toContain(look)
})
