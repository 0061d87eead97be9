/*
 * Tests to which table a check goes, and in which order the zones are shown. Tables are matched by
 * id first, and by name only if that fails.
 */
import { expect, test } from 'vitest'
import { checksByTable, zoneGroups } from './floor'

const table = (id: string, name: string, zoneId = 'salon') => ({ id, name, zoneId, status: 1 })
/**
 * Two tables are called "1", so only an id can reach the one in the garden.
 */
const tables = [table('a', 'İzmir'), table('b', '1'), table('c', '1', 'garden')]

test.each([
  ['by its id, whatever the table was called then', { restoTableId: 'a', tableNo: 'Masa 9' }, 'a'],
  ['by its id among tables of one name', { restoTableId: 'c', tableNo: '1' }, 'c'],
  ['by name when the id is gone', { restoTableId: 'deleted', tableNo: ' izmir ' }, 'a'],
  ['by name, the first of two', { tableNo: '1' }, 'b'],
  ['to none by another name', { tableNo: 'Izmir' }, undefined],
  ['to none without a name', { tableNo: '' }, undefined],
])('a check belongs %s', (_, check, tableId) => {
  // A check without a table is missing from the map, not kept under an empty key.
  expect([...checksByTable([check], tables).keys()]).toEqual(tableId ? [tableId] : [])
})

test('zones follow the order of the business, after tables of an unknown zone', () => {
  const zones = [
    { id: 'garden', name: 'Bahçe', displayOrder: 1 },
    { id: 'salon', name: 'Salon', displayOrder: 2 },
  ]
  // No zone has the id "lost", so its order counts as 0, before 1 and 2.
  const groups = zoneGroups([...tables, table('d', '7', 'lost')], zones)
  expect(groups.map(({ zoneId, tables }) => [zoneId, tables.length])).toEqual([
    ['lost', 1],
    ['garden', 1],
    ['salon', 2],
  ])
})
