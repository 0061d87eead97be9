/*
 * Checks sign, absolute amount and tone of the change that an entry of each listed type makes.
 */
import { expect, test } from 'vitest'
import { entryChange } from './account/entryRules'

// Type 4 appears twice because its sign follows the amount.
test.each([
  [1, 100, '+'],
  [2, 100, '-'],
  [3, 100, '-'],
  [4, 100, '+'],
  [4, -0.5, '-'],
  [5, 100, '+'],
  [9, 100, '-'],
])('an entry of type %i with %d lira: %s', (type, amount, sign) =>
  expect(entryChange({ type, amount })).toEqual({
    sign,
    amount: Math.abs(amount),
    tone: sign === '+' ? 'red' : 'green',
  }),
)
