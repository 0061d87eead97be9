import { expect, test } from 'vitest'
import type { DeliveryZone } from '@/services/api/courierSettings'
import { inWorldRange, parseZoneBoundary, ringsBounds, serializeZoneBoundary } from './boundary'
import { lostParts, refuseZone, zoneForm, zoneRequest } from './zoneForm'

const ring = [
  [29, 41],
  [29, 41.1],
  [29.1, 41.1],
  [29, 41],
]
const corners = [
  { lat: 41, lng: 29 },
  { lat: 41.1, lng: 29 },
  { lat: 41.1, lng: 29.1 },
]
const polygon = { type: 'Polygon', coordinates: [ring] }
const feature = (geometry: unknown) => ({ type: 'Feature', geometry })
const wrapped = (depth: number): unknown => (depth === 0 ? polygon : feature(wrapped(depth - 1)))
const far = [[200, 41], ...ring.slice(1)]

test.each<[string, unknown, number, boolean]>([
  ['a polygon', polygon, 1, true],
  ['a polygon without its closing point', { type: 'Polygon', coordinates: [ring.slice(0, 3)] }, 1, true],
  ['a polygon in a collection', { type: 'FeatureCollection', features: [feature(polygon)] }, 1, true],
  ['a polygon with a hole', { type: 'Polygon', coordinates: [ring, ring] }, 2, false],
  ['two parts', { type: 'MultiPolygon', coordinates: [[ring], [ring]] }, 2, false],
  ['a corner beyond the world', { type: 'Polygon', coordinates: [far] }, 0, false],
  ['eight wrappings', wrapped(8), 1, true],
  ['nine wrappings', wrapped(9), 0, false],
  ['a point', { type: 'Point', coordinates: [29, 41] }, 0, false],
  ['nothing', null, 0, false],
])('%s is read', (_, geoJson, rings, isSimplePolygon) => {
  expect(parseZoneBoundary(JSON.stringify(geoJson))).toMatchObject({ isSimplePolygon, rings: { length: rings } })
})

test('a boundary reads back as it was written', () => {
  const text = serializeZoneBoundary(corners)
  expect(text).toBe(JSON.stringify(polygon))
  expect(parseZoneBoundary(text).rings).toEqual([corners])
  expect(ringsBounds([corners])).toEqual([
    [41, 29],
    [41.1, 29.1],
  ])
})

test('corners that enclose no area, and too many corners, are refused with a message', () => {
  const [a, b] = corners
  const many = Array.from({ length: 12_000 }, (_, index) => ({ lat: index / 1000, lng: 29 }))
  for (const list of [[a, b, a], many].map(points => points.filter(point => point !== undefined)))
    expect(refuseZone({ ...zoneForm(), name: 'Moda', corners: list })).toMatch(/oluşturulamıyor/)
  expect(serializeZoneBoundary(many.slice(1))).not.toBeNull()
})

test.each([
  [389, 29],
  [-331, 29],
  [-190, 170],
  [180, 180],
])('longitude %d is %d on our map', (lng, shown) => {
  expect(inWorldRange({ lat: 41, lng }).lng).toBeCloseTo(shown)
})

const zone: DeliveryZone = {
  id: 'z',
  name: 'Moda',
  geoJson: JSON.stringify({ type: 'MultiPolygon', coordinates: [[ring], [ring]] }),
  hasArea: true,
  isActive: true,
  extraDeliveryFee: 20,
  minOrderAmount: null,
}

test('saving a zone sends its boundary only if a corner was changed', () => {
  const form = zoneForm(zone)
  const drawn = { ...form, isRedrawn: true }
  expect(zoneRequest(form, false).geoJson).toBeNull()
  expect(zoneRequest(drawn, false).geoJson).toBe(JSON.stringify(polygon))
  expect(zoneRequest({ ...drawn, corners: [] }, false).geoJson).toBe('')
  expect(zoneRequest({ ...drawn, corners: [] }, true).geoJson).toBeNull()
  expect(lostParts(zone, form)).toBeUndefined()
  expect(lostParts(zone, drawn)).toContain('TEK parça kalır')
  expect(lostParts(zone, { ...drawn, corners: [] })).toContain('TAMAMI')
})

test('an empty fee means the usual fee, and 0 means free delivery', () => {
  const sent = (extraDeliveryFee: number | null) => zoneRequest({ ...zoneForm(zone), extraDeliveryFee }, false)
  expect(sent(null)).toMatchObject({ extraDeliveryFee: null, clearExtraDeliveryFee: true })
  expect(sent(0)).toMatchObject({ extraDeliveryFee: 0, clearExtraDeliveryFee: false })
})

test.each([
  [{ name: ' ' }, 'Bölge adı zorunludur.'],
  [{ priority: '1.5' }, 'Öncelik tam sayı olmalıdır.'],
  [{ priority: '-2' }, undefined],
  [{ priority: '' }, undefined],
  [{ corners: corners.slice(1) }, expect.stringContaining('en az 3 köşe gerekir')],
])('%j is refused with %s', (change, refusal) => {
  expect(refuseZone({ ...zoneForm(zone), ...change })).toEqual(refusal)
})
