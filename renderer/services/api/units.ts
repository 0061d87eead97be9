import { queryOptions } from '@tanstack/react-query'
import type { UnitType } from '../enums/salon'
import { get, getList, path, post, put, remove } from '../http/calls'
import { writesAt } from '../http/records'
import type { UnitDaySchedule } from './appointments'

export interface UnitAssignment {
  staffId: string
  staffName: string
  title?: string | null
  /** True if the employee gets the bookings for which no employee was chosen. */
  isPrimary: boolean
}

/** A chair, room, salon or section that appointments are booked on. The server calls all of them chairs. */
export interface BookableUnit {
  id: string
  name: string
  number: number
  /** Null or undefined means a chair. */
  type?: UnitType | null
  description?: string | null
  isActive: boolean
  assignedStaff?: UnitAssignment[] | null
}

export type BookableUnitInput = Pick<BookableUnit, 'name' | 'number' | 'type'> & {
  description?: string
  isActive?: boolean
}

export const chairsApi = {
  getAll: (includeInactive = true) => getList<BookableUnit>('/chairs', { includeInactive }),
  /** A day as "yyyy-MM-dd". */
  getWithSchedule: (date: string) => get<UnitDaySchedule | null>(`/chairs/schedule?date=${date}`),
  getById: (id: string) => get<BookableUnit>(path`/chairs/${id}`),
  ...writesAt<BookableUnitInput>('/chairs'),
  toggleStatus: (id: string, isActive: boolean) => put(path`/chairs/${id}/status`, { isActive }),
  assignStaff: (id: string, staffId: string, isPrimary = true) =>
    post(path`/chairs/${id}/assign-staff`, { staffId, isPrimary }),
  unassignStaff: (id: string, staffId: string) => remove(path`/chairs/${id}/unassign-staff/${staffId}`),
}

const load = (includeInactive: boolean) => chairsApi.getAll(includeInactive)

export const allUnitsQuery = () =>
  queryOptions({ queryKey: ['chairs'], queryFn: () => load(true), meta: { shows: ['settings', 'staff'] } })

/** Active units, for lists of choices. */
export const activeUnitsQuery = () =>
  queryOptions({ queryKey: ['chairs', 'active'], queryFn: () => load(false), meta: { shows: ['settings', 'staff'] } })

/** One day of the calendar. Always fetched again, because colleagues and customers book appointments too. */
export const dayScheduleQuery = (day: string) =>
  queryOptions({
    queryKey: ['chairs-schedule', day],
    async queryFn() {
      const schedule = await chairsApi.getWithSchedule(day)
      return { ...schedule, chairs: schedule?.chairs ?? [] }
    },
    meta: { shows: ['calendar', 'settings', 'staff'] },
    staleTime: 0,
  })
