/*
 * Checks how a mode's menu is put together, from the theme's fixed sections to the tiles that a
 * given user sees. Most tests build a mode row, resolve it into sections and compare the routes or
 * titles. Others call the filters directly with a role, granted modules or a search text. The
 * expected lists depend on the real tile catalogue, so a change to a theme can require a change
 * here.
 */
import { expect, test } from 'vitest'
import type { BusinessMode } from '@/services/api/businessModes'
import {
  activeModeModules,
  collectModeModuleKeys,
  isTileVisible,
  modeFilterKeySet,
  resolveModeConfig,
} from './modeTiles'
import { MODE_CONFIGS, MODE_TILE_CATALOGUE, type ModeSection } from './tiles'
import { visibleSections } from './useModeMenu'

/**
 * Baseline without the optional additions; a test switches on just the one it is about.
 */
const NOTHING_EXTRA = { hasOnlineSales: false, offersAddTile: false }

/**
 * The id 'm' is the one that the tests give as the active mode, which is how the row is found in
 * the list.
 */
const modeRow = (changes: Partial<BusinessMode>): BusinessMode => ({
  id: 'm',
  name: 'Mod',
  themeKey: 'restaurant',
  moduleKeys: [],
  isBuiltIn: true,
  ...changes,
})

/**
 * The remembered keys are left empty, so the modules in the result can come only from the row.
 */
const menuOf = (row: BusinessMode, extras: Partial<typeof NOTHING_EXTRA> = {}) =>
  resolveModeConfig(activeModeModules({ mode: row.themeKey, activeModeId: 'm', activeModuleKeys: [] }, [row]), {
    ...NOTHING_EXTRA,
    ...extras,
  }).sections

const titles = (sections: readonly ModeSection[]) => sections.map(({ title }) => title).join(', ')
const routes = (sections: readonly ModeSection[]) => sections.flatMap(({ tiles }) => tiles.map(({ to }) => to))

test('every mode ends with the settings and the support tickets, and no tile comes twice', () => {
  for (const { sections } of Object.values(MODE_CONFIGS)) {
    expect(sections.at(-1)?.title).toBe('Diğer')
    expect(sections.at(-1)?.tiles.map(({ to }) => to)).toEqual(
      expect.arrayContaining(['/settings', '/support-tickets']),
    )
    // A set drops repeated routes, so the sizes differ as soon as one route occurs twice within a
    // mode.
    expect(new Set(routes(sections)).size).toBe(routes(sections).length)
  }
  // A tile whose path is missing in the sidebar would be left out without an error.
  expect(routes(MODE_TILE_CATALOGUE)).toHaveLength(119)
})

test("a mode of the service shows its whole theme; one that the business made shows the business's choice", () => {
  // The row names only the cashier, yet the kitchen shows, because a built-in mode isn't narrowed
  // to its keys.
  expect(routes(menuOf(modeRow({ moduleKeys: ['cashier'] })))).toContain('/kitchen')
  expect(routes(menuOf(modeRow({ moduleKeys: ['cashier', 'kitchen'], isBuiltIn: false })))).toEqual([
    '/cashier',
    '/kitchen',
    '/settings',
    '/support-tickets',
  ])
  // The quick restaurant is an exception: it is built in too, but the kitchen is missing from its
  // menu.
  expect(routes(menuOf(modeRow({ moduleKeys: ['cashier'], themeKey: 'quick_restaurant' })))).not.toContain('/kitchen')
  // Support tickets alone don't count as a choice of modules, so nothing is filtered and the
  // kitchen stays.
  expect(routes(menuOf(modeRow({ moduleKeys: ['support_tickets'], isBuiltIn: false })))).toContain('/kitchen')
})

test('a kiosk shows the modules of its mode and nothing else', () => {
  const row = modeRow({ moduleKeys: ['cashier'] })
  const active = { mode: 'restaurant', activeModeId: 'm', activeModuleKeys: [] }
  // The last argument stands for the kiosk. The same built-in row gives a filter with it and null
  // without it.
  expect(activeModeModules(active, [row], true).filterKeys).toEqual(new Set(['cashier']))
  expect(activeModeModules(active, [row], false).filterKeys).toBeNull()
})

test('modules that the theme has no tile for join in sections of their own', () => {
  const sections = menuOf(modeRow({ moduleKeys: ['hotel_rooms', 'katalog'] }), { offersAddTile: true })
  // The hotel module brings its section along, placed before the last one. The catalogue module
  // gets no section here: its tile follows the support tickets in 'Diğer', and the tile for adding
  // modes comes last.
  expect(titles(sections)).toBe('Resto, Paket Sipariş, Otel, Diğer')
  expect(routes(sections).slice(-4)).toEqual(['/settings', '/support-tickets', '/katalog', '/business-modes'])
})

test('the online shop joins while it is open, but not the quick restaurant', () => {
  expect(titles(menuOf(modeRow({}), { hasOnlineSales: true }))).toBe('Resto, Paket Sipariş, Satış & Sipariş, Diğer')
  expect(routes(menuOf(modeRow({ themeKey: 'quick_restaurant' }), { hasOnlineSales: true }))).not.toContain(
    '/online-orders',
  )
})

test('while the list of modes is missing, the remembered modules narrow the modes that need them', () => {
  // No row can match this id, as the list is empty, so the remembered keys are all there is to go
  // by.
  const remembered = { activeModeId: 'gone', activeModuleKeys: ['cashier'] }
  expect(activeModeModules({ mode: 'custom', ...remembered }, []).filterKeys).toEqual(new Set(['cashier']))
  // The hotel theme has tiles of its own and isn't filtered. The remembered keys are still kept in
  // allKeys.
  expect(activeModeModules({ mode: 'hotel', ...remembered }, [])).toMatchObject({
    filterKeys: null,
    allKeys: ['cashier'],
  })
})

const enabled = (...keys: string[]) => keys.map(moduleKey => ({ moduleKey, moduleName: moduleKey, isEnabled: true }))

test('staff see the modules that the business uses and they were granted; until these are loaded, all tiles of their role', () => {
  // Only the QR menu is granted. With kitchen and QR menu both switched on, the kitchen is
  // therefore absent from the expected list.
  const staff = { role: 'staff' as const, hasModuleAccess: (key: string) => key === 'qr-menu' }
  const { sections } = MODE_CONFIGS.restaurant
  const seen = (moduleSettings: ReturnType<typeof enabled>) =>
    routes(visibleSections(sections, { ...staff, moduleSettings }))
  // An empty list of settings means not loaded yet, so the kitchen shows although it wasn't
  // granted.
  expect(seen([])).toEqual(expect.arrayContaining(['/kitchen', '/qr-menu']))
  // The role applies even before the modules are loaded.
  expect(seen([])).not.toContain('/settings')
  // Ordering by QR menu has its settings on the couriers' page.
  expect(seen(enabled('kitchen', 'qr-menu'))).toEqual([
    '/qr-menu',
    '/menu-discount-codes',
    '/restaurant-reviews',
    '/courier/settings',
  ])
})

test('the search knows Turkish letters', () => {
  const owner = { role: 'owner' as const, hasModuleAccess: () => true, moduleSettings: [] }
  const find = (text: string) =>
    visibleSections(MODE_CONFIGS.restaurant.sections, owner, text).flatMap(({ tiles }) => tiles.map(tile => tile.label))
  // Spaces around the text are ignored, and the match may lie inside the label.
  expect(find(' kasa ')).toEqual(['Kasa', 'Yazar Kasa'])
  expect(find('indirim')).toEqual(['İndirim Kodları'])
  expect(find('INDIRIM')).toEqual(['İndirim Kodları'])
})

test('a page that several modules open proves none of them', () => {
  const { sections, panelModuleKeys } = MODE_CONFIGS.quick_restaurant
  // Each call changes only the filter or the module check, while the sections stay those of the
  // quick restaurant.
  const reach = (filterKeys: ReadonlySet<string> | null, hasModule = () => true) =>
    collectModeModuleKeys(sections, { panelModuleKeys, filterKeys, hasModule })
  // Without a filter, a module needs a tile that points to it alone. The couriers' page doesn't do
  // that, so courier isn't reached.
  expect(reach(null).has('courier')).toBe(false)
  expect(reach(new Set(['courier'])).has('courier')).toBe(true)
  // Even a module that the filter names is left out when hasModule denies it.
  expect(reach(new Set(['courier']), () => false).has('courier')).toBe(false)
  // Keeps only the couriers' page, so no other tile can contribute a key to the results below.
  const courierPage = MODE_CONFIGS.restaurant.sections.map(({ title, tiles }) => ({
    title,
    tiles: tiles.filter(({ to }) => to === '/courier/settings'),
  }))
  expect([...collectModeModuleKeys(courierPage, { filterKeys: null })]).toEqual([])
  expect([...collectModeModuleKeys(courierPage, { filterKeys: new Set(['courier']) })]).toEqual(['courier'])
})

test('modules that every mode shows filter no tiles', () => {
  expect([[], ['support_tickets'], ['']].map(keys => modeFilterKeySet(keys))).toEqual([null, null, null])
  // One module beyond the shared ones is enough to make a filter, and the shared key then stays in
  // the set.
  expect(modeFilterKeySet(['pos', 'support_tickets'])).toEqual(new Set(['pos', 'support_tickets']))
})

test('only the owner finds the settings', () => {
  const settings = MODE_CONFIGS.hotel.sections.at(-1)?.tiles.find(({ to }) => to === '/settings')
  // Module access is granted to all three roles, so the differing results come from the role. If
  // the tile weren't found, the results would be undefined and the test would fail.
  const visibleTo = (role: 'owner' | 'staff' | 'admin') =>
    settings && isTileVisible(settings, { role, moduleSettings: [], hasModuleAccess: () => true })
  expect([visibleTo('owner'), visibleTo('staff'), visibleTo('admin')]).toEqual([true, false, false])
})
