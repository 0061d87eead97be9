/*
 * Checks how a brand gets into names, ticket lines and menu addresses, and what happens when the
 * brand, the name or the id is missing or malformed.
 */
import { expect, test } from 'vitest'
import * as brands from './brands'

test('names carry the brand', () => {
  expect(brands.withBrandPrefix('Bahçe', 'Burger')).toBe('Burger · Bahçe')
  expect(brands.withBrandPrefix('', 'Burger')).toBe('Burger')
  expect(brands.withBrandPrefix('Bahçe', '  ')).toBe('Bahçe')
  expect(brands.ticketTableLabel('5', 'Pizza')).toBe('[Pizza] 5')
  expect(brands.ticketTableLabel(undefined, 'Pizza')).toBeUndefined()
})

const id = '0f8fad5b-d9cb-469f-a165-70867728950e'

// The parameter goes before the fragment, joined by '&' after an existing query, by nothing after
// a bare '?', and otherwise by '?'.
test.each([
  ['menu/m?x=1#top', `menu/m?x=1&marka=${id}#top`],
  ['menu/m?', `menu/m?marka=${id}`],
  ['menu/m', `menu/m?marka=${id}`],
  [' ', ''],
])('the menu %s for one brand is %s', (url, address) => expect(brands.withBrandMenuParam(url, id)).toBe(address))

test('an invalid brand gets no address and no place in the list', () => {
  expect(brands.withBrandMenuParam('menu/m', '12&x=1')).toBe('')
  // Entries without a string id are dropped, and a missing `isActive` counts as active.
  expect(brands.normalizeBrandList([{ id: 'b1' }, { id: 5 }, null, 'b2'])).toEqual([
    { id: 'b1', name: '', displayOrder: 0, isActive: true, zoneCount: 0 },
  ])
  expect(brands.validateBrandName(' ')).toBe('Marka adı zorunludur')
  expect(brands.validateBrandName('a'.repeat(101))).toBe('Marka adı en fazla 100 karakter olabilir')
})
