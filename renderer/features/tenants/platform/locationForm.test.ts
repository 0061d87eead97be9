/*
 * Checks the way of a place into its form and back, the limits on its numbers and the street view
 * address. The tests vary one shared form by spreading changes over it, so it is never altered
 * itself.
 */
import { expect, test } from 'vitest'
import type { TenantPlace } from '@/services/api/bazaars'
import { locationFault, streetViewAddress, toLocationForm, toLocationRequest } from './locationForm'

/**
 * The longitude of 0 is the value a plain truth test would lose: it must come back as 0, not as
 * null.
 */
const place: TenantPlace = {
  bazaarId: 'moda',
  latitude: 41.0107,
  longitude: 0,
  buildingFloor: 'Zemin',
  buildingUnit: null,
  virtualBannerUrl: null,
  virtualOpenMode: 1,
  virtualOpenHoursStart: '09:00:00',
  virtualOpenHoursEnd: null,
  storefrontImageUrl: null,
  interiorImageUrl: null,
  storefrontTagline: 'Merhaba',
  streetViewHeading: null,
  streetViewPitch: -12.5,
}
const form = toLocationForm(place)

// Mode 1 becomes "Open" and then 1 again, and the opening time gets its seconds back.
test('a place goes through its form unchanged', () => {
  expect(toLocationRequest('t', form)).toEqual({ tenantId: 't', ...place })
})

// A field holding just a blank counts as emptied, like one with no text.
test('emptied fields are sent as null, and texts without the blanks around them', () => {
  const typed = {
    ...form,
    bazaarId: '',
    latitude: ' ',
    buildingFloor: ' ',
    buildingUnit: ' 12 ',
    virtualOpenHoursStart: '',
  }
  expect(toLocationRequest('t', typed)).toMatchObject({
    bazaarId: null,
    latitude: null,
    buildingFloor: null,
    buildingUnit: '12',
    virtualOpenHoursStart: null,
  })
})

// In the second row -95.5 passes, as latitude has no bounds, so the longitude is reported. The
// third shows that 360 and -90 themselves are allowed.
test.each([
  [{ latitude: '41,01' }, 'Latitude sayı olmalı.'],
  [{ latitude: '-95.5', longitude: 'x' }, 'Longitude sayı olmalı.'],
  [{ streetViewHeading: '360', streetViewPitch: '-90' }, undefined],
  [{ streetViewHeading: '360.5' }, 'Sokak Görünümü yönü 0-360 arasında olmalı.'],
  [{ streetViewPitch: '91' }, 'Sokak Görünümü bakış açısı -90 ile 90 arasında olmalı.'],
])('%o', (typed, fault) => expect(locationFault({ ...form, ...typed })).toBe(fault))

test('the street is shown only of a whole place', () => {
  expect(streetViewAddress('https://maps.test', form)).toBe('https://maps.test/maps?q=&layer=c&cbll=41.0107,0')
  expect(streetViewAddress('https://maps.test', { ...form, longitude: ' ' })).toBeUndefined()
})
