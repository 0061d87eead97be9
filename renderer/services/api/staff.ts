import { queryOptions } from '@tanstack/react-query'
import { get, path, post, put } from '../http/calls'
import { type AnyList, fetchAllPages, type ValueEnvelope } from '../lists'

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
  services?: { id: string; name: string }[]
  serviceIds?: string[]
}

type StaffInput = Partial<Omit<StaffMember, 'id' | 'userId' | 'user' | 'fullName' | 'services'>>

export const staffApi = {
  getAll: (filter?: object) => get<AnyList<StaffMember>>('/staff', filter),
  getAllPages: (filter?: object) =>
    fetchAllPages(async (pageNumber, pageSize) => {
      const { data } = await staffApi.getAll({ ...filter, pageNumber, pageSize })
      return data
    }),
  getById: (id: string) => get<StaffMember | ValueEnvelope<StaffMember>>(path`/staff/${id}`),
  create: (data: StaffInput & { password: string }) => post<StaffMember>('/staff', data),
  update: (id: string, data: StaffInput) => put(path`/staff/${id}`, data),
  toggleStatus: (id: string, isActive: boolean) => put(path`/staff/${id}/status`, { isActive }),
  updateServices: (id: string, serviceIds: string[]) => put(path`/staff/${id}/services`, { serviceIds }),
  getModulePermissions: (id: string) => get<string[]>(path`/staff/${id}/module-permissions`),
  updateModulePermissions: (id: string, moduleKeys: string[]) =>
    put(path`/staff/${id}/module-permissions`, { moduleKeys }),
}

/** Everybody, to choose from. */
export const allStaffQuery = () =>
  queryOptions({ queryKey: ['staff'], queryFn: async () => (await staffApi.getAllPages()).items })

export const staffMemberName = ({ fullName, firstName, lastName }: StaffMember) =>
  fullName || [firstName, lastName].filter(Boolean).join(' ') || 'Isimsiz'
