import { type RowOf, table } from './tables'

export type Role = 'SystemAdmin' | 'SalonOwner' | 'Staff' | 'ResellerAdmin' | 'CallCenterAgent'

export const TENANT_STATUS = { active: 1, suspended: 2, inactive: 3, pendingApproval: 4, rejected: 5 }

/** The businesses, owned by the service. Each one in turn owns its customers, sales and settings. */
export const tenants = table({
  name: '',
  status: TENANT_STATUS.active,
  schemaName: '',
  city: '',
  district: '',
  phone: '',
  email: '',
  isTestMode: false,
  isOnlineSalesEnabled: false,
  canCustomizeBusinessModes: true,
  modeBackgroundColor: null as string | null,
  modeThemeAppearance: null as string | null,
  modeThemeHintDismissed: false,
  resellerId: null as string | null,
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
  tenantId: null as string | null,
  staffId: null as string | null,
  /** The modules that a staff member was granted; none listed means all of them. */
  moduleKeys: [] as string[],
  resellerId: null as string | null,
})
export type User = RowOf<typeof users>

/** A head office and its branch business. The head office sees all of the branch; the way back depends on the link. */
export const links = table({
  parentId: '',
  childId: '',
  childToParentRole: 'NoAccess' as LinkRole,
  linkedAt: '',
})
export type LinkRole = 'FullAccess' | 'ViewOnly' | 'NoAccess'
export type TenantLink = RowOf<typeof links>

/** What a business may do in one that it is linked with, seen from the business itself. */
export function linkedTenants(service: object, own: Tenant) {
  return links(service).all.flatMap(link => {
    if (link.parentId === own.id)
      return [{ link, tenant: tenants(service).get(link.childId), relationType: 'Child', roleName: 'FullAccess' }]
    if (link.childId === own.id)
      return [
        { link, tenant: tenants(service).get(link.parentId), relationType: 'Parent', roleName: link.childToParentRole },
      ]
    return []
  })
}
