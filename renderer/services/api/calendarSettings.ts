import { queryOptions } from '@tanstack/react-query'
import type { UnitType } from '../enums/salon'
import { getList, once, path, post, put, remove } from '../http/calls'
import { writesAt } from '../http/records'

/** One day of the week. Times are "HH:mm"; seconds may follow. */
export interface WorkingHoursDay {
  /** In the server's numbering. */
  dayOfWeek: number
  dayName: string
  openTime: string
  closeTime: string
  isClosed: boolean
  breakStartTime?: string | null
  breakEndTime?: string | null
}

export type WorkingHoursInput = Omit<WorkingHoursDay, 'dayName'>

/** A date on which the whole business is closed, or has other hours. */
export interface SpecialDay {
  id: string
  date: string
  isClosed: boolean
  openTime?: string | null
  closeTime?: string | null
  description?: string | null
}

export type SpecialDayInput = Omit<SpecialDay, 'id'>

/** How one type of unit is booked. */
export interface UnitTypeSetting {
  unitType: UnitType
  unitTypeName: string
  /** Interval between the start times that customers can choose from. */
  slotIntervalMinutes: number
  /** Null while the field is empty, as is `maxBookingLeadTimeDays`. */
  minBookingLeadTimeMinutes: number | null
  maxBookingLeadTimeDays: number | null
}

export type UnitTypeSettingInput = Omit<UnitTypeSetting, 'unitTypeName'>

/** A period in which a unit can't be booked. Includes both the first and the last day. */
export interface UnitClosure {
  id: string
  chairId: string
  chairName: string
  unitType?: UnitType | null
  unitTypeName?: string | null
  startDate: string
  endDate: string
  reason?: string | null
}

export type UnitClosureInput = Pick<UnitClosure, 'startDate' | 'endDate'> & { reason?: string }

export const workingHoursApi = {
  getAll: () => getList<WorkingHoursDay>('/working-hours'),
  update: (dayOfWeek: number, data: Partial<WorkingHoursInput>) =>
    put(path`/working-hours/${dayOfWeek}`, { dayOfWeek, ...data }),
  updateAll: (days: WorkingHoursInput[]) => put('/working-hours', days),
}

export const specialDaysApi = {
  getAll: (filter?: object) => getList<SpecialDay>('/special-days', filter),
  ...writesAt<SpecialDayInput>('/special-days'),
}

export const unitTypeSettingsApi = {
  getAll: () => getList<UnitTypeSetting>('/settings/unit-types'),
  update: (unitType: UnitType, data: Partial<UnitTypeSettingInput>) =>
    put(path`/settings/unit-types/${unitType}`, { unitType, ...data }),
  updateAll: (settings: UnitTypeSettingInput[]) => put('/settings/unit-types', settings),
}

export const unitClosuresApi = {
  getAll: (filter?: object) => getList<UnitClosure>('/unit-closures', filter),
  create: (data: UnitClosureInput & { chairId: string }, idempotencyKey: string) =>
    post('/unit-closures', data, once(idempotencyKey)),
  update: (id: string, data: UnitClosureInput) => put(path`/unit-closures/${id}`, data),
  delete: (id: string) => remove(path`/unit-closures/${id}`),
}

export const workingHoursQuery = () =>
  queryOptions({
    queryKey: ['working-hours'],
    queryFn: () => workingHoursApi.getAll(),
    meta: { shows: ['settings'] },
  })

export const specialDaysQuery = () =>
  queryOptions({
    queryKey: ['special-days'],
    queryFn: () => specialDaysApi.getAll(),
    meta: { shows: ['settings'] },
  })

export const unitTypeSettingsQuery = () =>
  queryOptions({
    queryKey: ['unit-type-settings'],
    queryFn: () => unitTypeSettingsApi.getAll(),
    meta: { shows: ['settings'] },
  })

export const unitClosuresQuery = () =>
  queryOptions({
    queryKey: ['unit-closures'],
    queryFn: () => unitClosuresApi.getAll(),
    meta: { shows: ['settings'] },
  })
