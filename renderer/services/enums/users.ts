/** The names by which routes list the roles that may open them. */
export const UserRole = {
  SystemAdmin: 'SystemAdmin',
  SalonOwner: 'SalonOwner',
  Staff: 'Staff',
  Customer: 'Customer',
  ResellerAdmin: 'ResellerAdmin',
  CallCenterAgent: 'CallCenterAgent',
} as const

export type UserRole = keyof typeof UserRole

export enum TenantStatus {
  Active = 1,
  Suspended = 2,
  Inactive = 3,
  PendingApproval = 4,
  Rejected = 5,
}

/** For administrators. Every other status shows as "Bilinmiyor". */
export const TENANT_LIST_STATUS_LABELS: Partial<Record<TenantStatus, string>> = {
  [TenantStatus.Active]: 'Aktif',
  [TenantStatus.Suspended]: 'Askida',
  [TenantStatus.PendingApproval]: 'Beklemede',
}

/** For call centre agents and senders of messages, who see every status. */
export const TENANT_STATUS_LABELS = {
  [TenantStatus.Active]: 'Aktif',
  [TenantStatus.Suspended]: 'Askıda',
  [TenantStatus.Inactive]: 'Pasif',
  [TenantStatus.PendingApproval]: 'Onay Bekliyor',
  [TenantStatus.Rejected]: 'Reddedildi',
} satisfies Record<TenantStatus, string>

const TENANT_STATUS_TONES = {
  [TenantStatus.Active]: 'green',
  [TenantStatus.Suspended]: 'red',
  [TenantStatus.Inactive]: 'red',
  [TenantStatus.PendingApproval]: 'amber',
  [TenantStatus.Rejected]: 'purple',
} as const

/** The server may send a status that isn't known here yet. */
export const tenantStatusTone = (status: TenantStatus) => TENANT_STATUS_TONES[status] ?? 'gray'

/** Requests send the number, answers hold the name. */
export enum ResellerStatus {
  Active = 1,
  Suspended = 2,
}

export const RESELLER_STATUS_LABELS = {
  [ResellerStatus.Active]: 'Aktif',
  [ResellerStatus.Suspended]: 'Askıda',
} satisfies Record<ResellerStatus, string>
