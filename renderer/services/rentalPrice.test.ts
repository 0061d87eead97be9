/*
 * Runs the price functions on small tables: first the days between two times, then the plan chosen
 * for a class, then the amounts of a whole rental. The last table passes the number of days
 * directly, so an error in counting days can't show up there as a wrong price. Its rows vary one
 * shared plan.
 */
import { expect, test } from 'vitest'
import { ExtraPricingModel } from './enums/rentacar'
import { planOfClass, priceRental, rentalDays } from './rentalPrice'

test.each([
  ['2026-06-01T10:00', '2026-06-02T10:00', 1],
  ['2026-06-01T10:00', '2026-06-02T10:01', 2],
  ['2026-06-01T10:00', '2026-06-01T10:30', 1],
  ['2026-06-01T10:00', '2026-06-01T10:00', 0],
  ['2026-06-02T10:00', '2026-06-01T10:00', 0],
  ['', '2026-06-01T10:00', 0],
])('from %s to %s: %i days', (pickup, dropoff, days) => expect(rentalDays(pickup, dropoff)).toBe(days))

test.each([
  [[false, true], 1],
  [[false, false], 0],
  [[], undefined],
])('of plans that are active or not (%j) number %s counts', (plans, chosen) => {
  // The van's active plan comes first, so a choice that ignored the class would give -1.
  const ofClass = plans.map((isActive, index) => ({ vehicleClassId: 'suv', isActive, index }))
  expect(planOfClass([{ vehicleClassId: 'van', isActive: true, index: -1 }, ...ofClass], 'suv')?.index).toBe(chosen)
})

const { PerDay, PerRental, Percentage } = ExtraPricingModel
const plan = { dailyRate: 1000, kdvRate: 20, securityDeposit: 5000, advanceDepositPercentage: 10 }
const tiers = [
  { minDays: 1, maxDays: 3, dailyRate: 1000 },
  { minDays: 4, maxDays: 7, dailyRate: 900 },
  { minDays: 8, dailyRate: 800 },
]
const extras = [
  { pricingModel: PerDay, price: 100, quantity: 1 },
  { pricingModel: Percentage, price: 10, quantity: 1 },
  { pricingModel: PerRental, price: 250, quantity: 1 },
]

// In the first row 6 days fit the tier of 900, which gives 5400. The extras add 600 by day, 540 as
// 10% of 5400 and 250 once: 1390. Tax is 20% of 6790, and the advance is 10% of 8148.
test.each([
  ['tiers and every kind of extra', { ...plan, tiers }, 6, extras, [5400, 1390, 1358, 8148, 814.8]],
  ['an open end', { ...plan, tiers }, 30, [], [24_000, 0, 4800, 28_800, 2880]],
  [
    'overlapping tiers',
    { ...plan, tiers: [{ minDays: 1, maxDays: 5, dailyRate: 700 }, ...tiers] },
    4,
    [],
    [2800, 0, 560, 3360, 336],
  ],
  ['no VAT', { ...plan, kdvRate: 0 }, 2, [], [2000, 0, 0, 2000, 200]],
  ['an unknown VAT', { dailyRate: 100 }, 1, [], [100, 0, 20, 120, 0]],
  ['no days', { ...plan, tiers }, 0, extras, [0, 250, 50, 300, 30]],
])('%s', (_, priced, days, chosen, amounts) => {
  const { subtotal, extrasTotal, taxTotal, grandTotal, advance } = priceRental(priced, days, chosen)
  // The amounts aren't rounded, so they are compared with a tolerance.
  expect([subtotal, extrasTotal, taxTotal, grandTotal, advance]).toEqual(
    amounts.map(amount => expect.closeTo(amount, 6)),
  )
})
