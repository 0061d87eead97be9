import { expect, test } from 'vitest'
import { signedActivityAmount } from '@/utils/incomeSummary'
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

test.each([
  [51, 250, -250],
  [50, -80, -80],
  [10, 120, 120],
])('activity %i of %i counts %i', (type, amount, signed) => expect(signedActivityAmount(type, amount)).toBe(signed))
