import { expect, test } from 'vitest'
import { activeWorkspaceTab, type TabMenu, type WorkspaceTabs } from './model'
import { decideOuterSync } from './outerSync'

const menu: TabMenu = { routes: new Set(['/resto-orders', '/cashier']), hubRoutes: new Set(), labels: new Map() }

function decide(
  paths: string[],
  address: string,
  { agreed = '/dashboard', back = false, push = false, first = false } = {},
) {
  const tabs = paths.map((path, index) => ({ id: path, path, label: path, activatedAt: index }))
  const state: WorkspaceTabs = { tabs, activeId: paths[0] ?? '' }
  const decision = decideOuterSync({
    state,
    address,
    agreed: first ? null : { path: agreed, address: agreed },
    isHistoryStep: back,
    isPush: push,
    menu,
    changed: new Set<string>(),
    isRoutable: path => path !== '/nowhere',
  })
  if (decision.kind === 'applyOuter') return `tabs go to ${activeWorkspaceTab(decision.next)?.path}`
  if (decision.kind !== 'writeOuter') return decision.kind
  return `${decision.replace ? 'replace' : 'push'} ${decision.path}${decision.tabLimitReached ? ', limit' : ''}`
}

const EIGHT = ['/a', '/b', '/c', '/d', '/e', '/f', '/g', '/h']

test.each([
  ['the same path', ['/cashier'], '/cashier', {}, 'inSync'],
  ['start at home: the remembered tab wins', ['/cashier'], '/dashboard', { first: true }, 'replace /cashier'],
  ['start at a page: the page wins', ['/cashier'], '/resto-orders', { first: true }, 'tabs go to /resto-orders'],
  ['another address', ['/dashboard'], '/cashier?masa=5', {}, 'tabs go to /cashier?masa=5'],
  ['a step back opens no table', ['/dashboard'], '/resto-orders?masa=5', { back: true }, 'tabs go to /resto-orders'],
  ['a new page at eight tabs', EIGHT, '/new', {}, 'tabs go to /new'],
  ['a step back at eight tabs', EIGHT, '/new', { back: true }, 'replace /a, limit'],
  ['an address that can be no tab', ['/dashboard'], '/a//b', {}, 'replace /dashboard'],
  ['the tab moved to another page', ['/cashier'], '/dashboard', { push: true }, 'push /cashier'],
  ['another tab was chosen', ['/cashier'], '/dashboard', {}, 'replace /cashier'],
  ['the tab is on no known page', ['/nowhere'], '/dashboard', {}, 'wait'],
])('%s', (_, paths, address, options, outcome) => expect(decide(paths, address, options)).toBe(outcome))
