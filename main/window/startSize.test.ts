import { expect, test } from 'vitest'
import { startSize } from './startSize'

test.each([
  [1920, 1040, [1400, 900], [1024, 768]],
  [1366, 728, [1366, 728], [1024, 728]],
  [1093, 574, [1093, 574], [1024, 574]],
])('with %i × %i free, the window opens at %j and gets no smaller than %j', (width, height, opened, smallest) => {
  const size = startSize({ width, height })
  expect([size.width, size.height]).toEqual(opened)
  expect([size.minWidth, size.minHeight]).toEqual(smallest)
})
