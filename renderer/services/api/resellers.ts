import { queryOptions } from '@tanstack/react-query'
import type { ResellerStatus } from '../enums/users'
import { get, getList, getPage, once, path, post, put, remove, unwrapped } from '../http/calls'

/** A firm that sells the platform to businesses under its own brand, and looks after them. */
export interface Reseller {
  id: string
  name: string
  /** Unique. Names the reseller's own copy of the desktop program. */
  slug: string
  brandName: string
  contactEmail: string
  contactPhone: string
  /** Domain of the reseller's panel. */
  domain?: string | null
  logoUrl?: string | null
  /** Such as "#1D4ED8". */
  primaryColor?: string | null
  address?: string | null
  taxNumber?: string | null
  taxOffice?: string | null
  defaultSmsHeader?: string | null
  /** Written by the platform's administrators. The reseller never sees them. */
  notes?: string | null
  /** True if the reseller's own couriers deliver for its restaurants. */
  isCourierFleet?: boolean
  /** "Active" or "Suspended". */
  status: string
  /** In lists only. */
  tenantCount?: number
  createdAt: string
}

export interface ResellerStats {
  totalTenants: number
  activeTenants: number
  suspendedTenants: number
  adminUserCount: number
}

export interface ResellerDetail {
  reseller: Reseller
  stats?: ResellerStats
}

type RequiredField = 'name' | 'slug' | 'brandName' | 'contactEmail' | 'contactPhone'
type OptionalField =
  'domain' | 'logoUrl' | 'primaryColor' | 'address' | 'taxNumber' | 'taxOffice' | 'defaultSmsHeader' | 'notes'

export type ResellerInput = Record<RequiredField, string> &
  Record<OptionalField, string | null> & { isCourierFleet: boolean }

/** A user who signs in to the reseller's panel. */
export interface ResellerAdminUser {
  id: string
  firstName: string
  lastName: string
  email: string
  phone?: string | null
  isActive: boolean
  lastLoginAt?: string | null
}

export interface NewResellerAdmin {
  email: string
  password: string
  firstName: string
  lastName: string
  phone?: string
}

const adminPath = (id: string, adminId: string) => path`/resellers/${id}/admins/${adminId}`

export const resellersApi = {
  getAll: (filter?: object) => getPage<Reseller>('/resellers', filter),
  getById: (id: string) => unwrapped(get<ResellerDetail>(path`/resellers/${id}`)),
  create: (data: ResellerInput, idempotencyKey: string) => post('/resellers', data, once(idempotencyKey)),
  update: (id: string, data: ResellerInput) => put(path`/resellers/${id}`, data),
  updateStatus: (id: string, status: ResellerStatus) => put(path`/resellers/${id}/status`, { status }),
  assignTenant: (id: string, tenantId: string) => put(path`/resellers/${id}/tenants/${tenantId}`),
  removeTenant: (id: string, tenantId: string) => remove(path`/resellers/${id}/tenants/${tenantId}`),
  getAdmins: (id: string) => getList<ResellerAdminUser>(path`/resellers/${id}/admins`),
  createAdmin: (id: string, data: NewResellerAdmin, idempotencyKey: string) =>
    post(path`/resellers/${id}/admins`, data, once(idempotencyKey)),
  setAdminStatus: (id: string, adminId: string, isActive: boolean) =>
    put(`${adminPath(id, adminId)}/status`, { isActive }),
  resetAdminPassword: (id: string, adminId: string, newPassword: string) =>
    post(`${adminPath(id, adminId)}/reset-password`, { newPassword }),
  deleteAdmin: (id: string, adminId: string) => remove(adminPath(id, adminId)),
}

const aboutResellers = { meta: { shows: ['businesses'] }, staleTime: 0 } as const

export const resellerDetailQuery = (id: string) =>
  queryOptions({
    queryKey: ['reseller-detail', id],
    async queryFn() {
      const detail = await resellersApi.getById(id)
      if (!detail?.reseller) throw new Error('The answer names no reseller')
      return detail
    },
    ...aboutResellers,
  })

export const resellerAdminsQuery = (id: string) =>
  queryOptions({ queryKey: ['reseller-admins', id], queryFn: () => resellersApi.getAdmins(id), ...aboutResellers })
