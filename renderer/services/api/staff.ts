import { queryOptions } from '@tanstack/react-query'
import { get, once, path, post, put } from '../http/calls'
import { type AnyList, fetchAllPages, unwrapValue, type ValueEnvelope } from '../lists'

export interface StaffMember {
  id: string
  /** The sign-in account behind the record. Its own name and contact data fill what the record leaves empty. */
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
  /** Some answers hold their ids alone. */
  services?: (string | { id: string; name: string })[]
  serviceIds?: string[]
}

/** Either of the two is the new member's id. */
type CreatedStaff = { id?: string; staffId?: string }

export type StaffInput = Partial<Omit<StaffMember, 'id' | 'userId' | 'user' | 'fullName' | 'services'>>

export const staffApi = {
  getAll: (filter?: object) => get<AnyList<StaffMember>>('/staff', filter),
  getAllPages: (filter?: object) =>
    fetchAllPages(async (pageNumber, pageSize) => {
      const { data } = await staffApi.getAll({ ...filter, pageNumber, pageSize })
      return data
    }),
  getById: (id: string) => get<StaffMember | ValueEnvelope<StaffMember>>(path`/staff/${id}`),
  create: (data: StaffInput & { password: string }, idempotencyKey?: string) =>
    post<CreatedStaff | ValueEnvelope<CreatedStaff>>('/staff', data, once(idempotencyKey)),
  update: (id: string, data: StaffInput) => put(path`/staff/${id}`, data),
  toggleStatus: (id: string, isActive: boolean) => put(path`/staff/${id}/status`, { isActive }),
  updateServices: (id: string, serviceIds: string[]) => put(path`/staff/${id}/services`, { serviceIds }),
  getModulePermissions: (id: string) => get<string[]>(path`/staff/${id}/module-permissions`),
  updateModulePermissions: (id: string, moduleKeys: string[]) =>
    put(path`/staff/${id}/module-permissions`, { moduleKeys }),
}

const loadAll = async (filter?: object) => (await staffApi.getAllPages(filter)).items

/** Everybody, to choose from. */
export const allStaffQuery = () =>
  queryOptions({ queryKey: ['staff'], queryFn: () => loadAll(), meta: { shows: ['staff'] } })

/** The owner works too. */
export const staffWithOwnerQuery = () =>
  queryOptions({
    queryKey: ['staff', 'with-owner'],
    queryFn: () => loadAll({ includeOwner: true }),
    meta: { shows: ['staff'] },
  })

const loadMember = async (id: string) => unwrapValue((await staffApi.getById(id)).data)

export const staffMemberQuery = (id: string) =>
  queryOptions({ queryKey: ['staff', id], queryFn: () => loadMember(id), meta: { shows: ['staff'] }, staleTime: 0 })

/** For a form that sends the whole profile back: nothing kept from before may undo what others changed meanwhile. */
export const staffProfileQuery = (id: string, form: string) =>
  queryOptions({ queryKey: ['staff', id, form], queryFn: () => loadMember(id), meta: { shows: ['staff'] }, gcTime: 0 })

/** Which modules a member was granted, loaded anew for each editor. */
export const staffModulePermissionsQuery = (staffId: string) =>
  queryOptions({
    queryKey: ['staffModulePermissions', staffId],
    queryFn: async () => (await staffApi.getModulePermissions(staffId)).data,
    meta: { shows: ['staff'] },
    gcTime: 0,
  })
