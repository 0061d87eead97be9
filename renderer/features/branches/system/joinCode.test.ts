import { expect, test } from 'vitest'
import { canJoinWith, toJoinCode } from './joinCode'

test.each([
  ['abci 12', 'ABCI12', true],
  ['abc12', 'ABC12', false],
  [' kv7q 9x2m 44tz 81 ', 'KV7Q9X2M44TZ', true],
])('"%s" is read as %s', (typed, code, isComplete) => {
  expect([toJoinCode(typed), canJoinWith(toJoinCode(typed))]).toEqual([code, isComplete])
})
