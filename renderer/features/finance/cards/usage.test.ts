/*
 * Checks both tone thresholds, the cap on the bar and cards without a limit. closeTo allows for
 * rounding in the floating-point percentage.
 */
import { expect, test } from 'vitest'
import { cardUsage } from './usage'

test.each([
  [10_000, 6999, 'green', 69.99],
  [10_000, 7000, 'orange', 70],
  [10_000, 9000, 'red', 90],
  [10_000, 12_000, 'red', 100],
  [0, 50, 'red', 100],
  [0, 0, 'green', 0],
])('a card with a limit of %i and a debt of %i is %s', (creditLimit, currentDebt, tone, filledPercent) =>
  expect(cardUsage({ creditLimit, currentDebt })).toEqual({ tone, filledPercent: expect.closeTo(filledPercent) }),
)
