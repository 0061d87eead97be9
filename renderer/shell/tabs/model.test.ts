import { expect, test } from 'vitest'
import {
  closeWorkspaceTab,
  defaultWorkspaceTabs,
  dropUnroutableTabs,
  focusOrOpenTab,
  focusOrOpenTabEvicting,
  isValidTabPath,
  openWorkspaceTab,
  parseWorkspaceTabs,
  pruneTabsToMenu,
  resolveTabOwnerRoute,
  selectWorkspaceTab,
  serializeWorkspaceTabs,
  type TabMenu,
  type WorkspaceTabs,
} from './model'

const menuOf = (...routes: string[]): TabMenu => ({
  routes: new Set(routes),
  hubRoutes: new Set(['/printer-settings', '/salon-profile']),
  labels: new Map([['/cashier', 'Kasa']]),
})

/** Tabs named by their paths. `active` is the index of the visible one, `seen` the times when they were last seen. */
const tabsOf = (paths: string[], active: number, seen: number[] = paths.map((_, index) => index)): WorkspaceTabs => ({
  tabs: paths.map((path, index) => ({ id: `t${index}`, path, label: path, activatedAt: seen[index] ?? 0 })),
  activeId: `t${active}`,
})

const pathsOf = (state: WorkspaceTabs | null) =>
  state?.tabs.map(tab => (tab.id === state.activeId ? `*${tab.path}` : tab.path)).join(' ')

test.each([
  ['/', true],
  ['/?x=1:2', true],
  ['/a/b/', true],
  ['/a?x=1:2#//', true],
  [`/${'a'.repeat(511)}`, true],
  [`/${'a'.repeat(512)}`, false],
  ['cashier', false],
  ['//x', false],
  ['/a//b', false],
  ['/a//', false],
  ['/a/%2E%2e/b', false],
  ['/a/./b', false],
  ['/a/...', true],
  ['/a\\b', false],
  ['/a:b', false],
  ['/a?q=x y', false],
  ['/a\u0007', false],
  [undefined, false],
])('%j may be a tab: %s', (path, isValid) => expect(isValidTabPath(path)).toBe(isValid))

test.each([
  ['/dashboard?x=1', '/dashboard'],
  ['/courier/orders/42?tab=map', '/courier/orders'],
  ['/printer-settings', '/settings'],
  ['/virtual-pos', undefined],
  ['/kitchen', undefined],
])('%s belongs to %s', (path, owner) =>
  expect(resolveTabOwnerRoute(path, menuOf('/cashier', '/courier/orders', '/settings'))).toBe(owner),
)

test('a settings page that the menu offers itself has its own tab', () => {
  expect(resolveTabOwnerRoute('/printer-settings', menuOf('/settings', '/printer-settings'))).toBe('/printer-settings')
})

test.each([
  [2, 2, '/a /b */d /e'],
  [4, 4, '/a /b /c */d'],
  [0, 2, '/b */c /d /e'],
])('closing tab %i while %i is visible leaves %s', (closed, active, left) => {
  const tabs = tabsOf(['/a', '/b', '/c', '/d', '/e'], active)
  expect(pathsOf(closeWorkspaceTab(tabs, `t${closed}`))).toBe(left)
})

test('operations that change nothing return the same object', () => {
  const one = tabsOf(['/a'], 0)
  const eight = tabsOf(['/a', '/b', '/c', '/d', '/e', '/f', '/g', '/h'], 0)
  expect(closeWorkspaceTab(one, 't0')).toBe(one)
  expect(closeWorkspaceTab(eight, 'unknown')).toBe(eight)
  expect(selectWorkspaceTab(one, 't0')).toBe(one)
  expect(openWorkspaceTab(eight, '/i', 'I')).toBe(eight)
  expect(focusOrOpenTab(one, '/a', 'A', menuOf())).toBe(one)
  expect(pruneTabsToMenu(one, menuOf('/a'))).toBe(one)
})

test('a path opens in the tab of its page: the visible one, else the one seen last', () => {
  const menu = menuOf('/cashier')
  const two = tabsOf(['/cashier', '/x', '/cashier'], 2, [9, 5, 1])
  expect(pathsOf(focusOrOpenTab(two, '/cashier?masa=5', '', menu))).toBe('/cashier /x */cashier?masa=5')
  expect(pathsOf(focusOrOpenTab({ ...two, activeId: 't1' }, '/cashier?masa=5', '', menu))).toBe(
    '*/cashier?masa=5 /x /cashier',
  )
})

test.each([
  ['', '/a /b /d /e /f /g /h */new'],
  ['t2', '/a /b /c /e /f /g /h */new'],
  ['t0 t2 t3 t4 t5 t6 t7', undefined],
])('at eight tabs, with changes in "%s", a new page replaces the one seen longest ago: %s', (changed, left) => {
  const full = tabsOf(['/a', '/b', '/c', '/d', '/e', '/f', '/g', '/h'], 1, [5, 0, 2, 2, 9, 9, 9, 9])
  expect(pathsOf(focusOrOpenTabEvicting(full, '/new', 'Yeni', menuOf(), new Set(changed.split(' '))))).toBe(left)
  expect(focusOrOpenTab(full, '/new', 'Yeni', menuOf())).toBeNull()
})

test.each([
  ['/dashboard', ['/cashier', '/cashier?masa=5'], '', '/cashier */dashboard'],
  ['/dashboard', ['/cashier', '/cashier?masa=5'], 't1', '/cashier /cashier?masa=5 */dashboard'],
  ['/dashboard', ['/customers', '/customers/7'], '', '/customers /customers/7 */dashboard'],
  ['/dashboard', ['/dashboard', '/cashier', '/cashier'], '', '*/dashboard /cashier /cashier'],
  ['/new', ['/cashier', '/cashier'], '', '/cashier /cashier */new'],
])('%s, asked for from the last tab of %j, with changes in "%s": %s', (path, paths, changed, shown) => {
  const tabs = tabsOf(paths, paths.length - 1)
  const menu = menuOf('/cashier', '/customers')
  expect(pathsOf(focusOrOpenTabEvicting(tabs, path, 'Yeni', menu, new Set([changed])))).toBe(shown)
})

test('the first tabs are those that the menu offers, the home tab always', () => {
  expect(pathsOf(defaultWorkspaceTabs(menuOf('/kitchen', '/cashier', '/pos')))).toBe('*/dashboard /cashier /kitchen')
  expect(pathsOf(defaultWorkspaceTabs(menuOf()))).toBe('*/dashboard')
})

test('tabs of pages that are gone close, unless something is unsaved; the home tab is left when all are', () => {
  const tabs = tabsOf(['/a', '/b/1', '/c'], 2)
  expect(pathsOf(pruneTabsToMenu(tabs, menuOf('/b'), new Set(['t2'])))).toBe('/b/1 */c')
  expect(pathsOf(pruneTabsToMenu(tabs, menuOf('/b', '/a')))).toBe('*/a /b/1')
  expect(pathsOf(pruneTabsToMenu(tabs, menuOf('/x')))).toBe('*/dashboard')
  expect(pruneTabsToMenu(tabs, menuOf())).toBe(tabs)
  expect(pathsOf(dropUnroutableTabs(tabsOf(['/login', '/a', '/x'], 0), path => path !== '/x') ?? tabs)).toBe('*/a')
  expect(dropUnroutableTabs(tabsOf(['/call-center/queue'], 0), () => true)).toBeNull()
})

test('stored tabs come back without a chosen table or search text', () => {
  const tabs = tabsOf(['/resto-orders?masa=12&geri=3&view=grid#top', '/customers?page=2&q=ali', '/cashier?masa=5'], 1)
  expect(pathsOf(parseWorkspaceTabs(serializeWorkspaceTabs(tabs)) ?? tabs)).toBe(
    '/resto-orders?view=grid#top */customers?page=2 /cashier',
  )
})

test('damaged stored tabs are left out one by one', () => {
  const good = (id: string, more = {}) => ({ id, path: `/${id}`, label: id, activatedAt: 1, ...more })
  const read = (value: unknown) => parseWorkspaceTabs(typeof value === 'string' ? value : JSON.stringify(value))
  const bad = [null, 5, good(''), good('long', { label: 'x'.repeat(81) }), good('out', { path: '//evil' })]
  const state = read({
    v: 1,
    tabs: [...bad, good('a', { activatedAt: '123' }), good('a', { path: '/b' })],
    activeId: 'out',
  })
  expect(state).toEqual({ tabs: [good('a', { activatedAt: 0 })], activeId: 'a' })
  expect(read({ v: 1, tabs: 'abcdefghij'.split('').map(id => good(id)) })?.tabs).toHaveLength(8)
  for (const nothing of ['', '{', '[]', { v: 2, tabs: [good('a')] }, { v: 1, tabs: {} }, { v: 1, tabs: bad }])
    expect(read(nothing)).toBeNull()
})
