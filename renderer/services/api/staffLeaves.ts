/*
 * Reads and changes the absences of employees, for one employee or across the staff. The query
 * holds one employee's list and counts as stale at once, so a newly mounted view fetches it again.
 */
import { queryOptions } from '@tanstack/react-query'
import type { LeaveType } from '../enums/staff'
import { getList, once, path, post, put, remove } from '../http/calls'

/** Days on which an employee doesn't work, both ends included. */
export interface StaffLeave {
  id: string
  staffId: string
  /**
   * For a single day off, both dates are the same.
   */
  startDate: string
  endDate: string
  type: LeaveType
  reason?: string | null
}

export type StaffLeaveInput = Omit<StaffLeave, 'id'>

export const staffUnavailabilityApi = {
  getAll: (filter?: object) => getList<StaffLeave>('/staff-unavailabilities', filter),
  getByStaff: (staffId: string, filter?: object) =>
    getList<StaffLeave>(path`/staff-unavailabilities/staff/${staffId}`, filter),
  create: (data: StaffLeaveInput, idempotencyKey: string) =>
    post('/staff-unavailabilities', data, once(idempotencyKey)),
  update: (id: string, data: StaffLeaveInput) => put(path`/staff-unavailabilities/${id}`, data),
  delete: (id: string) => remove(path`/staff-unavailabilities/${id}`),
}

export const staffLeavesQuery = (staffId: string) =>
  queryOptions({
    queryKey: ['staff-leaves', staffId],
    // Passes no filter. One added here must also join the key, or differently filtered lists would
    // mix.
    queryFn: () => staffUnavailabilityApi.getByStaff(staffId),
    meta: { shows: ['staff'] },
    staleTime: 0,
  })
