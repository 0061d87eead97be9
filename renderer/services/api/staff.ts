import { queryOptions } from '@tanstack/react-query'
import { get, getPage, once, path, post, put, unwrapped } from '../http/calls'
import { fetchAll } from '../lists'

export interface StaffMember {
  id: string
  /** The employee's account for signing in. Name and contact data of `user` fill the record's empty fields. */
  userId?: string | null
  user?: { firstName?: string; lastName?: string; email?: string; phone?: string } | null
  firstName: string
  lastName: string
  fullName?: string
  email?: string
  phone?: string
  title?: string | null
  /** Percent of each service that the member performs. */
  commissionRate?: number
  canManageAppointments?: boolean
  canViewReports?: boolean
  isActive?: boolean
  monthlySalary?: number
  salaryPaymentDay?: number
  /** Some responses contain only the services' ids. */
  services?: (string | { id: string; name: string })[]
  serviceIds?: string[]
}

/** The new member's id comes as `id` or as `staffId`. */
type CreatedStaff = { id?: string; staffId?: string }

export type StaffInput = Partial<Omit<StaffMember, 'id' | 'userId' | 'user' | 'fullName' | 'services'>>

export const staffApi = {
  getAll: (filter?: object) => getPage<StaffMember>('/staff', filter),
  getAllPages: (filter?: object) =>
    fetchAll((pageNumber, pageSize) => staffApi.getAll({ ...filter, pageNumber, pageSize })),
  getById: (id: string) => unwrapped(get<StaffMember>(path`/staff/${id}`)),
  create: (data: StaffInput & { password: string }, idempotencyKey: string) =>
    unwrapped(post<CreatedStaff>('/staff', data, once(idempotencyKey))),
  update: (id: string, data: StaffInput) => put(path`/staff/${id}`, data),
  toggleStatus: (id: string, isActive: boolean) => put(path`/staff/${id}/status`, { isActive }),
  updateServices: (id: string, serviceIds: string[]) => put(path`/staff/${id}/services`, { serviceIds }),
  getModulePermissions: (id: string) => get<string[]>(path`/staff/${id}/module-permissions`),
  updateModulePermissions: (id: string, moduleKeys: string[]) =>
    put(path`/staff/${id}/module-permissions`, { moduleKeys }),
}

/** All employees, for lists of choices. */
export const allStaffQuery = () =>
  queryOptions({ queryKey: ['staff'], queryFn: () => staffApi.getAllPages(), meta: { shows: ['staff'] } })

/** Includes the owner, who works too. */
export const staffWithOwnerQuery = () =>
  queryOptions({
    queryKey: ['staff', 'with-owner'],
    queryFn: () => staffApi.getAllPages({ includeOwner: true }),
    meta: { shows: ['staff'] },
  })

export const staffMemberQuery = (id: string) =>
  queryOptions({
    queryKey: ['staff', id],
    queryFn: () => staffApi.getById(id),
    meta: { shows: ['staff'] },
    staleTime: 0,
  })

/** For a form that sends the whole profile back. Not cached: old data would undo a colleague's change. */
export const staffProfileQuery = (id: string, form: string) =>
  queryOptions({
    queryKey: ['staff', id, form],
    queryFn: () => staffApi.getById(id),
    meta: { shows: ['staff'] },
    gcTime: 0,
  })

/** The modules that an employee may use; empty for all. Not cached: the editor must start from the current state. */
export const staffModulePermissionsQuery = (staffId: string) =>
  queryOptions({
    queryKey: ['staffModulePermissions', staffId],
    queryFn: () => staffApi.getModulePermissions(staffId),
    meta: { shows: ['staff'] },
    gcTime: 0,
  })
