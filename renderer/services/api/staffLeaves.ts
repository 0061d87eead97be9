import { queryOptions } from '@tanstack/react-query'
import type { LeaveType } from '../enums/staff'
import { get, path, post, put, remove } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'

/** Days on which a member doesn't work, both ends included. */
export interface StaffLeave {
  id: string
  staffId: string
  startDate: string
  endDate: string
  type: LeaveType
  reason?: string | null
}

export type StaffLeaveInput = Omit<StaffLeave, 'id'>

export const staffUnavailabilityApi = {
  getAll: (filter?: object) => get<AnyList<StaffLeave>>('/staff-unavailabilities', filter),
  getByStaff: (staffId: string, filter?: object) =>
    get<AnyList<StaffLeave>>(path`/staff-unavailabilities/staff/${staffId}`, filter),
  create: (data: StaffLeaveInput) => post('/staff-unavailabilities', data),
  update: (id: string, data: StaffLeaveInput) => put(path`/staff-unavailabilities/${id}`, data),
  delete: (id: string) => remove(path`/staff-unavailabilities/${id}`),
}

export const staffLeavesQuery = (staffId: string) =>
  queryOptions({
    queryKey: ['staff-leaves', staffId],
    queryFn: async () => normalizeListResponse((await staffUnavailabilityApi.getByStaff(staffId)).data).items,
    meta: { shows: ['staff'] },
    staleTime: 0,
  })
