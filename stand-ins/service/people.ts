import { type RowOf, table } from './tables'

export type Role = 'SystemAdmin' | 'SalonOwner' | 'Staff' | 'ResellerAdmin' | 'CallCenterAgent'

export const TENANT_STATUS = { active: 1, suspended: 2, inactive: 3, pendingApproval: 4, rejected: 5 }

/** The businesses, owned by the service. Each one in turn owns its customers, sales and settings. */
export const tenants = table({
  name: '',
  /** Names the business in its public links; empty while it has none. */
  slug: '',
  /** Last part of the business's short links; null while it has none. */
  shortCode: null as string | null,
  schemaName: '',
  status: TENANT_STATUS.active,
  address: '',
  city: '',
  district: '',
  contactPhone: '',
  contactEmail: '',
  createdAt: '',
  resellerId: null as string | null,
  isTestMode: false,
  isOnlineSalesEnabled: false,
  canCustomizeBusinessModes: true,
  webLoginEnabled: true,
  modeBackgroundColor: null as string | null,
  modeThemeAppearance: null as string | null,
  modeThemeHintDismissed: false,
  logoUrl: null as string | null,
})
export type Tenant = RowOf<typeof tenants>

export const users = table({
  firstName: '',
  lastName: '',
  email: '',
  phone: '',
  password: '',
  role: 'Staff' as Role,
  isActive: true,
  lastLoginAt: null as string | null,
  /** Only set for support logins, which end by themselves at this time. */
  expiresAt: null as string | null,
  tenantId: null as string | null,
  staffId: null as string | null,
  resellerId: null as string | null,
  /** The modules that a staff member was granted; none listed means all of them. */
  moduleKeys: [] as string[],
})
export type User = RowOf<typeof users>

export const fullName = ({ firstName, lastName }: Pick<User, 'firstName' | 'lastName'>) =>
  `${firstName} ${lastName}`.trim()

/** A login of the platform's support team, which ends by itself. */
export const isSupportLogin = (user: User, tenant: Tenant) => user.tenantId === tenant.id && user.expiresAt !== null

export const ownersOf = (service: object, tenant: Tenant) =>
  users(service).all.filter(
    user => user.tenantId === tenant.id && user.role === 'SalonOwner' && !isSupportLogin(user, tenant),
  )

export type LinkRole = 'FullAccess' | 'ViewOnly' | 'NoAccess'

/**
 * A head office and its branch business. The head office sees all of the branch; `childToParentRole` limits the
 * opposite direction.
 */
export const links = table({
  parentId: '',
  childId: '',
  childToParentRole: 'NoAccess' as LinkRole,
  linkedAt: '',
})
export type TenantLink = RowOf<typeof links>

/** The businesses that `own` is linked with, and its rights there. */
export function linkedTenants(service: object, own: Tenant) {
  return links(service).all.flatMap(link => {
    if (link.parentId === own.id)
      return [{ link, tenant: tenants(service).get(link.childId), relationType: 'Child', roleName: 'FullAccess' }]
    if (link.childId === own.id) {
      const tenant = tenants(service).get(link.parentId)
      return [{ link, tenant, relationType: 'Parent', roleName: link.childToParentRole }]
    }
    return []
  })
}

/** An administrator is in charge of every business and application, a reseller of its own. */
export const isInCharge = ({ role, resellerId }: User, record: { resellerId: string | null }) =>
  role === 'SystemAdmin' || (role === 'ResellerAdmin' && resellerId !== null && record.resellerId === resellerId)
