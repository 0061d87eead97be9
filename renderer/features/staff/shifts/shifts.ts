import type { AttendanceCalendarDay, ShiftDaysOff, ShiftTemplateInput } from '@/services/api/staffShifts'
import { ATTENDANCE_STATUS_LABELS, AttendanceStatus, SHIFT_DAY_OFF_KEYS } from '@/services/enums/staff'

/** Monday first, as `SHIFT_DAY_OFF_KEYS`. */
export const WEEKDAY_SHORT_NAMES = ['Pzt', 'Sal', 'Car', 'Per', 'Cum', 'Cmt', 'Paz'] as const

export const ATTENDANCE_MONTH_NAMES = [
  'Ocak',
  'Subat',
  'Mart',
  'Nisan',
  'Mayis',
  'Haziran',
  'Temmuz',
  'Agustos',
  'Eylul',
  'Ekim',
  'Kasim',
  'Aralik',
] as const

export const SHIFT_TEMPLATE_DEFAULTS: ShiftTemplateInput = {
  name: '',
  startTime: '08:00',
  endTime: '17:00',
  mondayOff: false,
  tuesdayOff: false,
  wednesdayOff: false,
  thursdayOff: false,
  fridayOff: false,
  saturdayOff: false,
  sundayOff: true,
  isActive: true,
}

export function describeShiftDaysOff(shift: ShiftDaysOff): string {
  const daysOff = SHIFT_DAY_OFF_KEYS.flatMap((key, index) => (shift[key] ? [WEEKDAY_SHORT_NAMES[index]] : []))
  return daysOff.length > 0 ? `Tatil: ${daysOff.join(', ')}` : 'Her gun calisma'
}

/** Months count from 1. */
export interface YearMonth {
  year: number
  month: number
}

export const monthsLater = ({ year, month }: YearMonth, months: number): YearMonth => {
  const first = new Date(year, month - 1 + months, 1)
  return { year: first.getFullYear(), month: first.getMonth() + 1 }
}

/** The day's column in a calendar whose weeks begin on Monday, from 1 to 7. */
export const weekdayColumn = (date: string) => ((new Date(`${date}T00:00`).getDay() + 6) % 7) + 1

const ATTENDANCE_LOOKS = {
  [AttendanceStatus.Present]: 'bg-green-soft text-green-ink',
  [AttendanceStatus.Absent]: 'bg-red-soft text-red-ink',
  [AttendanceStatus.Late]: 'bg-amber-soft text-amber-ink',
  [AttendanceStatus.OnLeave]: 'bg-blue-soft text-blue-ink',
} satisfies Record<AttendanceStatus, string>

const { Present, Absent, Late, OnLeave } = AttendanceStatus

export const ATTENDANCE_STATUS_OPTIONS = [Present, Absent, Late, OnLeave].map(status => ({
  status,
  label: ATTENDANCE_STATUS_LABELS[status],
  look: ATTENDANCE_LOOKS[status],
}))

export const DAY_OFF_LOOK = 'bg-gray-soft text-gray-ink'

/** The recorded attendance counts more than the planned shift. */
export function attendanceCellLook({ status, hasShift, isWorkingDay }: AttendanceCalendarDay): string {
  if (status) return ATTENDANCE_LOOKS[status]
  if (!hasShift) return 'border-dashed bg-surface'
  return isWorkingDay ? 'bg-surface' : DAY_OFF_LOOK
}

export function attendanceCellText({ status, checkInTime, checkOutTime }: AttendanceCalendarDay): string {
  if (checkInTime) return checkOutTime ? `${checkInTime}-${checkOutTime}` : checkInTime
  return status ? ATTENDANCE_STATUS_LABELS[status] : ''
}
