/*
 * Checks how zones, brands and tables are labelled, and how the printed sheet of QR codes and its
 * file names treat unusual characters. The label cases share one list of zones, and `table`
 * supplies a complete record to vary.
 */
import { expect, test } from 'vitest'
import type { RestoTable, RestoZone } from '@/services/api/restoTables'
import { qrSvg } from '@/ui/qrPicture'
import { MENU_SITE_URL } from '@/utils/build'
import { tableZoneLabel, zoneBrandLabel } from './floorPlan'
import { buildTableQrSheet, safeFileName } from './qrSheet'

const table = (fields: Partial<RestoTable>): RestoTable => ({
  id: '42',
  name: 'Masa-01',
  zoneId: 'z1',
  status: 0,
  ...fields,
})
/**
 * One zone with both names, one with only a brand, one with only its own name.
 */
const zones: RestoZone[] = [
  { id: 'z1', name: 'Bahçe', brandId: 'b1', brandName: 'Burger Co' },
  { id: 'z2', name: '', brandName: 'Pizza' },
  { id: 'z3', name: 'Salon' },
]

// The table's own `zoneName` wins over the name in the list, while the brand still comes from the
// zone with its `zoneId`. An unknown zone gives an empty label.
test.each<[Partial<RestoTable>, string]>([
  [{}, 'Burger Co · Bahçe'],
  [{ zoneName: 'Yaz Bahçesi' }, 'Burger Co · Yaz Bahçesi'],
  [{ zoneId: 'z2' }, 'Pizza'],
  [{ zoneId: 'z3' }, 'Salon'],
  [{ zoneId: 'gone' }, ''],
])('guests know the place of %o as "%s"', (fields, label) => expect(tableZoneLabel(table(fields), zones)).toBe(label))

// A listed brand is shown by its current name, not by the copy in the zone; the copy serves when
// the brand is no longer listed.
test.each([
  [{ id: 'z', name: 'Salon', brandId: 'b1', brandName: 'Eski Ad' }, 'Burger Co (Pasif)'],
  [{ id: 'z', name: 'Salon', brandId: 'gone', brandName: 'Pizza' }, 'Pizza'],
  [{ id: 'z', name: 'Salon' }, undefined],
])('the zone %o sells as %s', (zone, label) => {
  const burger = { id: 'b1', name: 'Burger Co', displayOrder: 0, isActive: false, zoneCount: 1 }
  expect(zoneBrandLabel(zone, [burger])).toBe(label)
})

test('the sheet shows a table as it is called, whatever signs that takes', () => {
  const page = buildTableQrSheet({ tables: [table({ name: '<b>Köşe</b> & "1"' })], zones, publicSlug: 'lezzet-evi' })
  expect(page).toContain('<h1>&lt;b&gt;Köşe&lt;/b&gt; &amp; &quot;1&quot;</h1>')
  expect(page).toContain(qrSvg(`${MENU_SITE_URL}/lezzet-evi?masa=42`))
})

// A run of refused characters becomes one hyphen: the blank, slash and blank in "1 / VIP" give
// "1-VIP".
test.each([
  ['Bahçe 1 / VIP', 'Bahçe-1-VIP'],
  ['Masa*07', 'Masa-07'],
])('the code of %s is saved as %s', (name, fileName) => expect(safeFileName(name)).toBe(fileName))
