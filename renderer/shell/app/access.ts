import { matchRoutes } from 'react-router'
import { homePathForRole, isCallCenterAgentRole } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { setPageAccess } from '@/ui/pageAccess'
import { isKioskHiddenPath } from '@/utils/kiosk'
import { canAccessRouteModule } from '@/utils/modules'
import { pathnameOf } from '@/utils/paths'
import { ROUTE_TABLE, type RouteRow } from './routeTable'

/** Modules whose pages stay with the roles that their route names, whatever an employee was granted. */
const STAFF_ROLE_BOUND_MODULE_KEYS = new Set([
  'staff',
  'staff_accounts',
  'staff_accounting',
  'hotel_roomtypes',
  'consulting_payments',
  'consulting_partners',
  'consulting_settings',
])

interface Visitor {
  /** Null if no user is signed in. */
  user: { role: string } | null
  hasModuleAccess: (moduleKey: string) => boolean
}

export type Access = { kind: 'open' } | { kind: 'denied' } | { kind: 'redirect'; to: string }

const redirect = (to: string): Access => ({ kind: 'redirect', to })

/** Decides whether a visitor may open a page. For staff the granted modules decide, for all others the role. */
export function decideAccess(path: string, route: Pick<RouteRow, 'roles' | 'module'>, visitor: Visitor): Access {
  const { user } = visitor
  const { module } = route
  const roles: readonly string[] | undefined = route.roles
  if (!user) return redirect('/login')
  if (isKioskHiddenPath(path)) return redirect('/dashboard')
  if (isCallCenterAgentRole(user.role)) {
    return roles?.includes('CallCenterAgent') ? { kind: 'open' } : redirect(homePathForRole(user.role))
  }
  const isStaff = user.role === 'Staff'
  const grantDecides = isStaff && module !== undefined && !STAFF_ROLE_BOUND_MODULE_KEYS.has(module)
  if (roles && !roles.includes(user.role) && !grantDecides) return redirect(homePathForRole(user.role))
  if (isStaff && module && !canAccessRouteModule(path, module, visitor.hasModuleAccess)) return { kind: 'denied' }
  return { kind: 'open' }
}

const PAGES = ROUTE_TABLE.map(row => ({ path: row.path, row }))
const WORDS = new Set(ROUTE_TABLE.flatMap(({ path }) => path.split('/')))

/**
 * Routes by the pattern of their address, such as "/customers/*". Every link on a screen looks its route up, and
 * without this cache the router would sort all routes each time.
 */
const known = new Map<string, RouteRow | undefined>()

function findPage(pathname: string) {
  const kind = pathname.replace(/[^/]+/g, part => (WORDS.has(part) ? part : '*'))
  if (!known.has(kind)) known.set(kind, matchRoutes(PAGES, kind)?.[0]?.route.row)
  return known.get(kind)
}

/** Whether the signed-in user may open a page. True for pages outside the route table, such as the sign-in. */
export function canOpenPage(path: string) {
  const pathname = pathnameOf(path)
  const page = findPage(pathname)
  const { isAuthenticated, user, hasModuleAccess } = useAuthStore.getState()
  const visitor = { user: isAuthenticated ? user : null, hasModuleAccess }
  return !page || decideAccess(pathname, page, visitor).kind === 'open'
}

setPageAccess(canOpenPage)
