import { queryOptions } from '@tanstack/react-query'
import type { TenantStatus } from '../enums/users'
import {
  type CallOptions,
  get,
  getList,
  getPage,
  once,
  path,
  post,
  put,
  quiet,
  remove,
  unwrapped,
  upload,
} from '../http/calls'
import type { RecordSource } from '../lists'
import type { BusinessMode } from './businessModes'

export interface TenantListItem {
  id: string
  name: string
  city?: string | null
  district?: string | null
  contactEmail?: string | null
  contactPhone?: string | null
  status: TenantStatus
  /** Null, as is `resellerName`, for businesses that the platform looks after itself. */
  resellerId?: string | null
  resellerName?: string | null
  createdAt: string
}

export interface TenantDetail extends TenantListItem {
  schemaName: string
  address?: string | null
  owner?: { firstName: string; lastName: string; email: string; phone?: string } | null
  usageStats: Record<
    'totalSmsSent' | 'totalEmailSent' | 'totalCustomers' | 'totalAppointments' | 'totalStaff',
    number | undefined
  >
  canCustomizeBusinessModes?: boolean
  webLoginEnabled?: boolean
}

type UsageCounter =
  | 'customers'
  | 'sms'
  | 'email'
  | 'appointments'
  | 'staff'
  | 'products'
  | 'cashTransactions'
  | 'accountTransactions'
  | 'orders'
  | 'restoOrders'

/** How much a business has used the program so far. */
export interface TenantUsage extends Record<UsageCounter, number> {
  id: string
  name: string
  city?: string | null
  status: TenantStatus
  createdAt: string
}

export interface TenantRenamePreview {
  name: string
  hasChanges: boolean
  nameChanged: boolean
  previousName: string
  slugChanged: boolean
  previousSlug?: string | null
  bookingUrl?: string
  previousBookingUrl?: string
  menuUrl?: string
  previousMenuUrl?: string
  shortUrl?: string | null
  menuShortUrl?: string | null
  shortCodeWillBeGenerated: boolean
  printedQrAffected: boolean
}

export interface AppBuildConfig {
  name: string
  slug?: string | null
  logoUrl?: string | null
  hasLogo: boolean
  /** The mode that the business's own copy of the app is locked to. */
  forcedMode?: string | null
  settingsVisible: boolean
  whiteLabel?: boolean
}

/** Contact data of the business, not of its owner. */
export type TenantContact = Record<'contactEmail' | 'contactPhone' | 'address' | 'city' | 'district', string>

/** A business with the first login of its owner. */
export type NewTenant = TenantContact &
  Record<'name' | 'ownerFirstName' | 'ownerLastName' | 'ownerPhone' | 'ownerEmail' | 'ownerPassword', string>

/** The changes to a business's modules that followed from saving a mode. */
export interface ModeModulesSaveResult {
  /** Modules that were switched off and are on now. */
  enabledModuleKeys?: string[]
  /** Modules that are hidden from every business. */
  globallyHiddenKeys?: string[]
  /** True if the mode was saved, but its modules couldn't be switched on. */
  alignmentFailed?: boolean
  alignmentFailedKeys?: string[]
}

export interface TenantBusinessMode extends BusinessMode {
  /** Colour of the dot beside the mode's name. */
  color?: string | null
}

export interface SupportLogin {
  userId: string
  emailHint: string
  createdAt: string
  expiresAt: string
  isActive: boolean
  isExpired: boolean
}

/** Sent only once: the password can't be read again. */
export interface SupportLoginCredentials {
  email: string
  password: string
  expiresAt?: string | null
}

const getById = (id: string) => unwrapped(get<TenantDetail>(path`/tenants/${id}`))

export const tenantsApi = {
  getRenamePreview: (id: string, name: string, signal?: AbortSignal) =>
    get<TenantRenamePreview>(path`/tenants/${id}/rename-preview`, { name }, { signal, ...quiet }),
  rename: (id: string, name: string) =>
    put<Pick<TenantRenamePreview, 'hasChanges' | 'slugChanged'>>(path`/tenants/${id}/rename`, { name }),
  getAll: (filter?: object) => getPage<TenantListItem>('/tenants', filter),
  getById,
  getDetail: getById,
  getUsageReport: () => getList<TenantUsage>('/tenants/usage-report'),
  getAppBuildConfig: (id: string) => unwrapped(get<AppBuildConfig>(path`/tenants/${id}/app-build-config`)),
  updateAppBuildConfig: (id: string, data: Pick<AppBuildConfig, 'forcedMode' | 'settingsVisible' | 'whiteLabel'>) =>
    put(path`/tenants/${id}/app-build-config`, data),
  getBusinessModes: (id: string) => getList<TenantBusinessMode>(path`/tenants/${id}/business-modes`),
  updateBusinessModeModules: (id: string, businessModeId: string, moduleKeys: string[]) =>
    put<ModeModulesSaveResult>(path`/tenants/${id}/business-modes/${businessModeId}/modules`, { moduleKeys }),
  updateAccessSettings: (id: string, data: Pick<TenantDetail, 'canCustomizeBusinessModes' | 'webLoginEnabled'>) =>
    put(path`/tenants/${id}/access-settings`, data),
  uploadLogo: (id: string, file: Blob, onProgress?: (percent: number) => void, signal?: CallOptions['signal']) =>
    upload<unknown>(path`/tenants/${id}/logo`, 'file', file, { onProgress, signal }),
  deleteLogo: (id: string) => remove(path`/tenants/${id}/logo`),
  create: (data: NewTenant, idempotencyKey: string) =>
    unwrapped(post<{ tenantId?: string; name?: string }>('/tenants', data, once(idempotencyKey))),
  updateStatus: (id: string, status: TenantStatus) => put(path`/tenants/${id}/status`, { status }),
  update: (id: string, data: TenantContact) => put(path`/tenants/${id}`, data),
  resetPassword: (id: string, newPassword: string) => post(path`/tenants/${id}/reset-password`, { newPassword }),
  createSupportUser: (id: string, idempotencyKey: string) =>
    unwrapped(post<SupportLoginCredentials>(path`/tenants/${id}/support-user`, undefined, once(idempotencyKey))),
  getSupportUsers: (id: string) => getList<SupportLogin>(path`/tenants/${id}/support-users`),
  revokeSupportUser: (id: string, userId: string) => remove(path`/tenants/${id}/support-users/${userId}`),
}

// Always fetched again, because colleagues, the business itself and the server change this data too.
const aboutTenant = { meta: { shows: ['businesses'] }, staleTime: 0 } as const

/** Number of businesses in a status, among those that the signed-in user looks after. */
export const tenantCountQuery = (status: TenantStatus) =>
  queryOptions({
    queryKey: ['tenants', 'count', status],
    queryFn: () => tenantsApi.getAll({ pageNumber: 1, pageSize: 1, status }),
    select: ({ totalCount }) => totalCount,
    ...aboutTenant,
  })

/** The first businesses in the server's order, with the total number. */
export const firstTenantsQuery = (pageSize: number) =>
  queryOptions({
    queryKey: ['tenants', 'first', pageSize],
    queryFn: () => tenantsApi.getAll({ pageNumber: 1, pageSize }),
    ...aboutTenant,
  })

export const tenantSource: RecordSource<TenantListItem> = {
  key: 'tenant-choices',
  shows: ['businesses'],
  find: (searchTerm, pageSize) => tenantsApi.getAll({ searchTerm: searchTerm || undefined, pageSize }),
  read: id => unwrapped(get<TenantListItem>(path`/tenants/${id}`, undefined, quiet)),
  keywords: ({ contactEmail, contactPhone, city }) => [contactEmail, contactPhone, city],
}

export const tenantOption = ({ id, name, district }: TenantListItem) => ({
  value: id,
  label: name || 'İsimsiz İşletme',
  subLabel: district,
})

export const tenantDetailQuery = (id: string) =>
  queryOptions({ queryKey: ['tenant-detail', id], queryFn: () => tenantsApi.getDetail(id), ...aboutTenant })

export const appBuildConfigQuery = (id: string) =>
  queryOptions({
    queryKey: ['tenant-app-build-config', id],
    queryFn: () => tenantsApi.getAppBuildConfig(id),
    ...aboutTenant,
  })

export const tenantModesQuery = (id: string) =>
  queryOptions({
    queryKey: ['tenant-business-modes', id],
    queryFn: () => tenantsApi.getBusinessModes(id),
    ...aboutTenant,
  })

export const supportLoginsQuery = (id: string) =>
  queryOptions({
    queryKey: ['tenant-support-users', id],
    queryFn: () => tenantsApi.getSupportUsers(id),
    ...aboutTenant,
  })

/** A business that registered itself and waits for approval. */
export interface SalonRegistration {
  id: string
  salonName: string
  city: string
  district: string
  address: string
  addressDescription?: string | null
  contactEmail: string
  contactPhone: string
  ownerFirstName: string
  ownerLastName: string
  ownerEmail: string
  ownerPhone: string
  createdAt: string
}

export const salonRegistrationsApi = {
  getAll: (filter?: object) => getPage<SalonRegistration>('/salon-registrations', filter),
  approve: (id: string, idempotencyKey: string) =>
    post(path`/salon-registrations/${id}/approve`, {}, once(idempotencyKey)),
  /** The reason is shown to the applicant. */
  reject: (id: string, reason: string, idempotencyKey: string) =>
    post(path`/salon-registrations/${id}/reject`, { reason }, once(idempotencyKey)),
}
