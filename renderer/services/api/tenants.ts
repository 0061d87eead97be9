import type { TenantStatus } from '../enums/users'
import { type CallOptions, get, getList, getPage, path, post, put, remove, unwrapped, upload } from '../http/calls'
import type { BusinessMode } from './businessModes'

export interface TenantListItem {
  id: string
  name: string
  city?: string | null
  district?: string | null
  contactEmail?: string | null
  contactPhone?: string | null
  status: TenantStatus
  /** Empty for the platform's own businesses. */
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

interface SupportLogin {
  userId: string
  emailHint: string
  createdAt: string
  expiresAt: string
  isActive: boolean
  isExpired: boolean
}

/** Shown once, never to be had again. */
interface SupportLoginCredentials {
  email: string
  password: string
  expiresAt?: string | null
}

const getById = (id: string) => unwrapped(get<TenantDetail>(path`/tenants/${id}`))

export const tenantsApi = {
  getRenamePreview: (id: string, name: string, signal?: AbortSignal) =>
    get<TenantRenamePreview>(path`/tenants/${id}/rename-preview`, { name }, { signal }),
  rename: (id: string, name: string) =>
    put<Pick<TenantRenamePreview, 'hasChanges' | 'slugChanged'>>(path`/tenants/${id}/rename`, { name }),
  getAll: (filter?: object) => getPage<TenantListItem>('/tenants', filter),
  getById,
  getDetail: getById,
  getUsageReport: () => get<unknown>('/tenants/usage-report'),
  getAppBuildConfig: (id: string) => unwrapped(get<AppBuildConfig>(path`/tenants/${id}/app-build-config`)),
  updateAppBuildConfig: (id: string, data: Pick<AppBuildConfig, 'forcedMode' | 'settingsVisible' | 'whiteLabel'>) =>
    put(path`/tenants/${id}/app-build-config`, data),
  getBusinessModes: (id: string) => getList<BusinessMode>(path`/tenants/${id}/business-modes`),
  updateBusinessModeModules: (id: string, businessModeId: string, moduleKeys: string[]) =>
    put(path`/tenants/${id}/business-modes/${businessModeId}/modules`, { moduleKeys }),
  updateAccessSettings: (id: string, data: Pick<TenantDetail, 'canCustomizeBusinessModes' | 'webLoginEnabled'>) =>
    put(path`/tenants/${id}/access-settings`, data),
  uploadLogo: (id: string, file: Blob, onProgress?: (percent: number) => void, signal?: CallOptions['signal']) =>
    upload(path`/tenants/${id}/logo`, 'file', file, { onProgress, signal }),
  deleteLogo: (id: string) => remove(path`/tenants/${id}/logo`),
  create: (data: object) => post('/tenants', data),
  updateStatus: (id: string, status: TenantStatus) => put(path`/tenants/${id}/status`, { status }),
  update: (id: string, data: Partial<TenantDetail>) => put(path`/tenants/${id}`, data),
  resetPassword: (id: string, newPassword: string) => post(path`/tenants/${id}/reset-password`, { newPassword }),
  createSupportUser: (id: string) => unwrapped(post<SupportLoginCredentials>(path`/tenants/${id}/support-user`)),
  getSupportUsers: (id: string) => getList<SupportLogin>(path`/tenants/${id}/support-users`),
  revokeSupportUser: (id: string, userId: string) => remove(path`/tenants/${id}/support-users/${userId}`),
}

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
  approve: (id: string, data: object = {}) => post(path`/salon-registrations/${id}/approve`, data),
  reject: (id: string, reason: string) => post(path`/salon-registrations/${id}/reject`, { reason }),
}
