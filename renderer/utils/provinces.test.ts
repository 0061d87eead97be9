/*
 * Checks the parsed province table and the sorted options made from it.
 */
import { expect, test } from 'vitest'
import { getDistrictOptions, PROVINCE_OPTIONS, PROVINCES } from './provinces'

const labels = (options: readonly { label: string }[]) => options.map(({ label }) => label)

test('81 provinces in the order of their plates, each with its districts', () => {
  expect(PROVINCES.map(({ plaka }) => plaka)).toEqual(Array.from({ length: 81 }, (_, index) => index + 1))
  expect(PROVINCES.find(({ ilAdi }) => ilAdi === 'İstanbul')).toMatchObject({ plaka: 34, ilceler: { length: 39 } })
  // Bayburt has just three districts. The pattern admits "19 Mayıs", but fails on a leftover comma
  // or on the empty name that a row without ": " yields.
  expect(
    PROVINCES.every(
      ({ ilceler }) => ilceler.length >= 3 && ilceler.every(name => /^[\p{Lu}\d][\p{L}\d ]+$/u.test(name)),
    ),
  ).toBe(true)
})

test('provinces and districts are offered in the order of the Turkish alphabet', () => {
  const names = labels(PROVINCE_OPTIONS)
  // By character code, Ç would come after Z.
  expect(names.slice(names.indexOf('Bursa')).slice(0, 2)).toEqual(['Bursa', 'Çanakkale'])
  expect(names.slice(names.indexOf('Iğdır')).slice(0, 5)).toEqual([
    'Iğdır',
    'Isparta',
    'İçel (Mersin)',
    'İstanbul',
    'İzmir',
  ])
  expect(labels(getDistrictOptions('Hakkari'))).toEqual(['Çukurca', 'Derecik', 'Merkez', 'Şemdinli', 'Yüksekova'])
  // A province that isn't found, such as an empty choice, gives no options instead of throwing.
  expect(getDistrictOptions('')).toEqual([])
})
