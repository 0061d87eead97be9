import { expect, test } from 'vitest'
import type { BazaarHotspot } from '@/services/api/bazaars'
import { bazaarFault, slugify, toBazaarForm, toBazaarRequest } from './bazaarForm'
import { hotspotsFault, hotspotsToSave, newHotspotRow, toHotspotRow } from './hotspotRows'
import { sceneContentType, sceneFileFault } from './sceneUpload'

const GIB = 1024 ** 3

test.each([
  ['a.splat', 1023, 'Dosya çok küçük (en az 1 KB).'],
  ['a.SPLAT', 1024, undefined],
  ['a.PLY', GIB, undefined],
  ['a.ply', GIB + 1, 'Dosya boyutu en fazla 1.00 GB olabilir.'],
  ['a.ply.zip', 5000, 'Sadece .splat veya .ply dosyaları yüklenebilir.'],
])('a scene %s of %i bytes', (name, size, fault) => expect(sceneFileFault({ name, size })).toBe(fault))

test('a scan without a type gets one', () => {
  const types = ['a.PLY', 'a.splat'].map(name => sceneContentType({ name, type: '' }))
  expect(types).toEqual(['model/ply', 'application/octet-stream'])
})

test('a bazaar keeps the scene and cover that the server has by now', () => {
  const form = { ...toBazaarForm({ name: 'Arasta', city: 'Edirne' }), slug: '' }
  expect(bazaarFault(form)).toBeUndefined()
  const scene = { realSceneType: 5, realSceneUrl: 'https://files.example/a.splat', imageUrl: 'bazaars/a.jpg' }
  expect(toBazaarRequest(form, scene)).toMatchObject({ slug: 'arasta', ...scene })
  expect(toBazaarRequest(form, { ...scene, realSceneType: 0 })).toMatchObject({ realSceneUrl: null })
  expect(bazaarFault({ ...form, latitude: 0, longitude: 0 })).toMatch(/henüz seçilmedi/)
  expect(bazaarFault({ ...form, defaultZoom: '' })).toMatch(/Default Zoom/)
  expect(slugify('İstanbul Kapalıçarşı')).toBe('istanbul-kapal-cars')
})

test.each([
  [{}, '#1: Mağaza seçin.'],
  [{ tenantId: 't', positionX: '-12.5', radiusMeters: '0,05' }, undefined],
  [{ tenantId: 't', positionX: '' }, '#1: PositionX -10000 ile 10000 arasında olmalı.'],
  [{ tenantId: 't', radiusMeters: '50.01' }, '#1: Radius (0, 50] aralığında olmalı.'],
])('a hotspot with %o', (details, fault) => expect(hotspotsFault([{ ...newHotspotRow(), ...details }])).toBe(fault))

test('hotspots placed while the list was edited stay', () => {
  const stored = (id: string): BazaarHotspot => ({
    id,
    tenantId: 't',
    label: null,
    positionX: 1,
    positionY: 1.6,
    positionZ: 0,
    radiusMeters: 1.5,
    isActive: true,
    concurrencyToken: 3,
  })
  const rows = [{ ...toHotspotRow(stored('a')), positionX: '-12,5', label: ' ' }]
  const saved = hotspotsToSave(rows, ['a', 'deleted'], [stored('a'), stored('deleted'), stored('placed')])
  expect(saved).toEqual([{ ...stored('a'), positionX: -12.5 }, stored('placed')])
})
