/*
 * Checks `decideAccess` against the real route table, for visitors with various roles and modules.
 * `visit` turns each decision into one string, so that a row of the table below can state it.
 */
import { expect, test } from 'vitest'
import { decideAccess } from './access'
import { ROUTE_TABLE } from './routeTable'

const visitor = (role: string | null, ...modules: string[]) => ({
  user: role ? { role } : null,
  // Only Staff depend on their module list; the other roles pass each module check, so their
  // outcomes don't come from a missing module.
  hasModuleAccess: (key: string) => role !== 'Staff' || modules.includes(key),
})

/** The result for a role at a path of the route table: "open", "denied" or the path of a redirect. */
function visit(path: string, ...who: Parameters<typeof visitor>) {
  // Paths in the route table have no leading slash, so "/services" matches the row "services".
  const route = ROUTE_TABLE.find(row => `/${row.path}` === path)
  if (!route) throw new Error(`no route ${path}`)
  const access = decideAccess(path, route, visitor(...who))
  return access.kind === 'redirect' ? access.to : access.kind
}

// For Staff, a missing module gives "denied", as at `/services`, while `/staff-accounting`
// redirects them although they hold `staff_accounts`.
test.each([
  ['/dashboard', null, [], '/login'],
  ['/dashboard', 'SalonOwner', [], 'open'],
  ['/network-settings', 'Customer', [], 'open'],
  ['/services', 'Staff', ['services'], 'open'],
  ['/services', 'Staff', ['appointments'], 'denied'],
  ['/staff-accounting', 'Staff', ['staff_accounts'], '/dashboard'],
  ['/branches', 'Staff', ['pos'], '/dashboard'],
  ['/user-guide', 'Staff', [], 'open'],
  ['/courier/settings', 'Staff', ['resto_menu'], 'open'],
  ['/courier/orders', 'Staff', ['resto_menu'], 'denied'],
  ['/tenants', 'ResellerAdmin', [], 'open'],
  ['/admin/jobs', 'ResellerAdmin', [], '/dashboard'],
  ['/fleet/orders', 'SystemAdmin', [], '/dashboard'],
  ['/customers', 'SystemAdmin', [], '/dashboard'],
  ['/dashboard', 'CallCenterAgent', [], '/call-center'],
  ['/admin/call-center', 'CallCenterAgent', [], '/call-center'],
] as const)('%s as %s with %j: %s', (path, role, modules, outcome) => {
  expect(visit(path, role, ...modules)).toBe(outcome)
})
