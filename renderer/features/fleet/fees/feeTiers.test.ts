/*
 * Checks the order in which fee tiers are shown, edited and sent, and which forms are refused with
 * which message.
 */
import { expect, test } from 'vitest'
import { addTier, type FeeForm, feeFormOf, feeRefusal, feeRequest, formatFeeTiers } from './feeTiers'

/**
 * Stored from the farthest to the nearest, so that the tests fail if the sorting is missing.
 */
const tiers = [
  { upToKm: null, fee: 90 },
  { upToKm: 7.5, fee: 60 },
  { upToKm: 3, fee: 40 },
]
const stored = { tenantId: 'a', hasConfig: true, isActive: true, baseFee: 50, tiers }

test('tiers are written, and opened for editing, from the nearest to the farthest', () => {
  expect(formatFeeTiers(tiers)).toBe('≤3km: ₺40,00 · ≤7.5km: ₺60,00 · >: ₺90,00')
  expect(formatFeeTiers([])).toBe('—')
  expect(feeFormOf(stored).tiers.map(({ upToKm }) => upToKm)).toEqual([3, 7.5, null])
})

test('a new tier is sent in its place in the form', () => {
  const form = feeFormOf(stored)
  // The added tier is recognised by its null fee, because the stored tiers all have one. Its 1 km
  // would come first if the request were sorted, but it is expected last.
  const added = addTier(form.tiers).map(tier => (tier.fee === null ? { ...tier, upToKm: 1, fee: 20 } : tier))
  expect(feeRequest({ ...form, tiers: added }).tiers.map(({ upToKm }) => upToKm)).toEqual([3, 7.5, null, 1])
  // Four different keys show that the new row doesn't reuse the key of a stored one.
  expect(new Set(added.map(({ key }) => key)).size).toBe(4)
})

/**
 * The rows share key 0, which is harmless here because `feeRefusal` doesn't read keys. Cases with
 * two mistakes in one form pin down which message comes first.
 */
const row = (upToKm: number | null, fee: number | null) => ({ key: 0, upToKm, fee })
test.each<[Partial<FeeForm>, string | undefined]>([
  [{ baseFee: 0 }, undefined],
  [{ baseFee: null, tiers: [row(0, null)] }, 'Taban ücret 0 veya daha büyük bir sayı olmalıdır'],
  [{ tiers: [row(null, null), row(null, 1)] }, 'En fazla bir tane "ve üzeri" (üst sınırsız) kademe olabilir'],
  [{ tiers: [row(5, 1), row(0, null)] }, '2. kademe ücreti 0 veya daha büyük bir sayı olmalıdır'],
  [{ tiers: [row(5, 1), row(0, 0)] }, "2. kademe mesafesi 0'dan büyük bir sayı olmalıdır"],
  [{ tiers: [row(5, 1), row(5, 2)] }, undefined],
])('%j: %s', (change, refusal) => {
  expect(feeRefusal({ isActive: true, baseFee: 50, tiers: [], ...change })).toBe(refusal)
})
