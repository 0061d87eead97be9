/*
 * Turns the many forms of a role into one `UserRole` and answers questions about users and paths
 * with it. The checks of users and roles go through `parseUserRole`, so a stored number and a
 * written name count alike. What can't be read becomes null and matches no role.
 */
import { UserRole } from './enums/users'

/**
 * The position carries the meaning: number 1 stands at index 0, so 6 reads as the agent at index
 * 5. Moving an entry changes the role of users sent as numbers.
 */
const ROLE_BY_NUMBER: readonly UserRole[] = [
  UserRole.SystemAdmin,
  UserRole.SalonOwner,
  UserRole.Staff,
  UserRole.Customer,
  UserRole.ResellerAdmin,
  UserRole.CallCenterAgent,
]

/**
 * Keys must be in lower case, because the text is lowered before the lookup.
 */
const ROLE_BY_WRITTEN_FORM: ReadonlyMap<string, UserRole> = new Map([
  ['systemadmin', UserRole.SystemAdmin],
  ['system_admin', UserRole.SystemAdmin],
  ['salonowner', UserRole.SalonOwner],
  ['salon_owner', UserRole.SalonOwner],
  ['owner', UserRole.SalonOwner],
  ['staff', UserRole.Staff],
  ['employee', UserRole.Staff],
  ['customer', UserRole.Customer],
  ['reselleradmin', UserRole.ResellerAdmin],
  ['reseller_admin', UserRole.ResellerAdmin],
  ['callcenteragent', UserRole.CallCenterAgent],
  ['call_center_agent', UserRole.CallCenterAgent],
  ['callcenter_agent', UserRole.CallCenterAgent],
])

/** Reads a role in any form that the server sends it in: number, digits or one of several spellings. */
export function parseUserRole(value: unknown): UserRole | null {
  const text = typeof value === 'number' ? String(value) : typeof value === 'string' ? value.trim() : ''
  // 0 asks for index -1 and 7 for one past the end: both are undefined, hence null.
  const role = /^\d+$/.test(text) ? ROLE_BY_NUMBER[Number(text) - 1] : ROLE_BY_WRITTEN_FORM.get(text.toLowerCase())
  return role ?? null
}

type MaybeUser = { role: unknown } | null | undefined

const hasRole = (role: UserRole) => (user: MaybeUser) => parseUserRole(user?.role) === role

export const isOwnerUser = hasRole(UserRole.SalonOwner)
export const isStaffUser = hasRole(UserRole.Staff)
export const isSystemAdminUser = hasRole(UserRole.SystemAdmin)
export const isResellerAdminUser = hasRole(UserRole.ResellerAdmin)

export const isCallCenterAgentRole = (role: unknown) => parseUserRole(role) === UserRole.CallCenterAgent

const CALL_CENTER_HOME_PATH = '/call-center'
const ADMIN_CALL_CENTER_PATH = '/admin/call-center'

/** The base path of the call centre's screens: agents have them in an area of their own, administrators don't. */
export const callCenterBasePath = (path = '') =>
  /^\/call-center(\/|$)/.test(path) ? CALL_CENTER_HOME_PATH : ADMIN_CALL_CENTER_PATH

export const homePathForRole = (role: unknown) => (isCallCenterAgentRole(role) ? CALL_CENTER_HOME_PATH : '/dashboard')
