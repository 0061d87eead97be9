/*
 * Pins tones for numbers inside, between, below and beyond the ranges, and for the ones that
 * bypass them.
 */
import { expect, test } from 'vitest'
import { activityTone } from './activities'

test.each([
  [-3, 'blue'],
  [4, 'blue'],
  [11, 'purple'],
  [12, 'amber'],
  [42, 'indigo'],
  [51, 'indigo'],
  [55, 'pink'],
  [171, 'amber'],
  [173, 'indigo'],
  [999, 'pink'],
])('activity %i is %s', (type, tone) => expect(activityTone(type)).toBe(tone))
