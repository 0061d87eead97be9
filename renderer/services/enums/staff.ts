/**
 * Holds the number codes for staff leave and attendance, the Turkish labels that go with them, and
 * the field names for a shift's days off. `satisfies` makes both label maps complete: a new code
 * without a label doesn't compile.
 */
export enum LeaveType {
  Leave = 0,
  Sickness = 1,
  Personal = 2,
  Other = 3,
}

export const LEAVE_TYPE_LABELS = {
  [LeaveType.Leave]: 'Izin',
  [LeaveType.Sickness]: 'Hastalik',
  [LeaveType.Personal]: 'Kisisel',
  [LeaveType.Other]: 'Diger',
} satisfies Record<LeaveType, string>

export enum AttendanceStatus {
  Present = 1,
  Absent = 2,
  Late = 3,
  OnLeave = 4,
}

export const ATTENDANCE_STATUS_LABELS = {
  [AttendanceStatus.Present]: 'Geldi',
  [AttendanceStatus.Absent]: 'Gelmedi',
  [AttendanceStatus.Late]: 'Gec Geldi',
  [AttendanceStatus.OnLeave]: 'Izinli',
} satisfies Record<AttendanceStatus, string>

/** Monday first. */
export const SHIFT_DAY_OFF_KEYS = [
  'mondayOff',
  'tuesdayOff',
  'wednesdayOff',
  'thursdayOff',
  'fridayOff',
  'saturdayOff',
  'sundayOff',
] as const
export type ShiftDayOffKey = (typeof SHIFT_DAY_OFF_KEYS)[number]
