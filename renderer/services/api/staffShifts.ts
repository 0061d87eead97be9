import { queryOptions } from '@tanstack/react-query'
import type { AttendanceStatus, ShiftDayOffKey } from '../enums/staff'
import { get, getList, once, path, post, put, remove } from '../http/calls'

export type ShiftDaysOff = Record<ShiftDayOffKey, boolean>

/** A working pattern with a name. Times are texts, "HH:mm". */
export interface ShiftTemplate extends ShiftDaysOff {
  id: string
  name: string
  startTime: string
  endTime: string
  /** Whether the template can be assigned. */
  isActive: boolean
  /** True for a built-in template, which can only be copied. */
  isSystem?: boolean
}

export type ShiftTemplateInput = Omit<ShiftTemplate, 'id' | 'isSystem'> & { id?: string }

/** The template by which an employee works from `startDate` on. */
export interface ShiftAssignment extends ShiftDaysOff {
  id: string
  shiftTemplateId: string
  templateName: string
  startTime: string
  endTime: string
  startDate: string
  isActive: boolean
}

export interface AttendanceCalendarDay {
  date: string
  hasShift: boolean
  /** False for the days off of the template. */
  isWorkingDay: boolean
  shiftStartTime?: string | null
  shiftEndTime?: string | null
  status?: AttendanceStatus | null
  checkInTime?: string | null
  checkOutTime?: string | null
  notes?: string | null
  /** Null if nothing was recorded. */
  attendanceId?: string | null
}

export interface AttendanceInput {
  staffId: string
  date: string
  status?: AttendanceStatus
  /** An empty string clears a time or the note. A field that is left out keeps its value. */
  checkInTime?: string
  checkOutTime?: string
  notes?: string
}

interface ClockInput {
  staffId: string
  date: string
  time: string
}

export const staffShiftsApi = {
  getTemplates: (includeInactive: boolean) => getList<ShiftTemplate>('/staff-shifts/templates', { includeInactive }),
  createTemplate: (data: ShiftTemplateInput, idempotencyKey: string) =>
    post('/staff-shifts/templates', data, once(idempotencyKey)),
  updateTemplate: (id: string, data: ShiftTemplateInput) => put(path`/staff-shifts/templates/${id}`, data),
  duplicateTemplate: (id: string, newName: string | undefined, idempotencyKey: string) =>
    post(path`/staff-shifts/templates/${id}/duplicate`, { newName }, once(idempotencyKey)),
  deleteTemplate: (id: string) => remove(path`/staff-shifts/templates/${id}`),
  getStaffAssignments: (staffId: string) => getList<ShiftAssignment>(path`/staff-shifts/assignments/staff/${staffId}`),
  assignShift: (data: { staffId: string; shiftTemplateId: string; startDate: string }, idempotencyKey: string) =>
    post('/staff-shifts/assignments', data, once(idempotencyKey)),
  endAssignment: (id: string, endDate?: string) => post(path`/staff-shifts/assignments/${id}/end`, { endDate }),
  getAttendanceCalendar: (staffId: string, year: number, month: number) =>
    get<{ days?: AttendanceCalendarDay[] }>(path`/staff-shifts/attendance/staff/${staffId}/calendar`, { year, month }),
  upsertAttendance: (data: AttendanceInput) => post('/staff-shifts/attendance', data),
  checkIn: (data: ClockInput) => post('/staff-shifts/attendance/check-in', data),
  checkOut: (data: ClockInput) => post('/staff-shifts/attendance/check-out', data),
  deleteAttendance: (id: string) => remove(path`/staff-shifts/attendance/${id}`),
}

/** All templates, inactive ones included. */
export const shiftTemplatesQuery = () =>
  queryOptions({
    queryKey: ['shift-templates'],
    queryFn: () => staffShiftsApi.getTemplates(true),
    meta: { shows: ['staff'] },
  })

export const shiftAssignmentsQuery = (staffId: string) =>
  queryOptions({
    queryKey: ['staff-shift-assignments', staffId],
    queryFn: () => staffShiftsApi.getStaffAssignments(staffId),
    meta: { shows: ['staff'] },
    staleTime: 0,
  })

/** `month` counts from 1. */
export const attendanceCalendarQuery = (staffId: string, year: number, month: number) =>
  queryOptions({
    queryKey: ['staff-shift-calendar', staffId, year, month],
    queryFn: async () => (await staffShiftsApi.getAttendanceCalendar(staffId, year, month)).days ?? [],
    meta: { shows: ['staff'] },
    staleTime: 0,
  })
