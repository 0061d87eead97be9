/*
 * Tests the expansion of needed modules, the grouping of keys and the access to routes.
 */
import { expect, test } from 'vitest'
import {
  canAccessRouteModule,
  expandModuleDependencies,
  getModuleCatalogEntry,
  groupModuleKeysByCatalogGroup,
} from './modules'

// `customers` needs nothing; `stock_movements` then brings `products`, `suppliers` and
// `warehouses`. `toString` must not find an inherited property.
test.each([
  [['pos_sales'], 'pos_sales customers stock_movements invoices products suppliers warehouses'],
  [['staff', 'chairs', 'staff'], 'staff chairs'],
  [['hotel_rooms', 'toString'], 'hotel_rooms toString'],
])('%j needs %s', (keys, expanded) => {
  expect(expandModuleDependencies(keys).join(' ')).toBe(expanded)
})

// The callback offers "Dronlar" for known keys too, yet these keep their catalogue group.
test('modules are listed by group, unknown ones last under the name the server gives them', () => {
  const { grouped, groupOrder } = groupModuleKeysByCatalogGroup(['support_tickets', 'drones', 'staff'], () => 'Dronlar')
  expect(groupOrder).toEqual(['Personel & Hizmet', 'Sistem & Diğer', 'Diğer'])
  expect(grouped.get('Diğer')).toEqual(['drones'])
  expect(getModuleCatalogEntry('drones', 'Dronlar').label).toBe('Dronlar')
  expect(getModuleCatalogEntry('drones', ' ').label).toBe('drones')
})

// The trailing slash must not matter, and the shared settings open without `courier`.
test.each([
  ['/courier/settings/', 'courier', true],
  ['/courier/orders', 'courier', false],
  ['/qr-menu', 'qr-menu', true],
])('with the QR menu as the only module, %s of %s opens: %s', (path, moduleKey, opens) => {
  expect(canAccessRouteModule(path, moduleKey, key => key === 'qr-menu')).toBe(opens)
})
