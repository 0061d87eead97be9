/*
 * Checks that a breakpoint counts from its exact pixel: 479 misses `xs`, 480 reaches it.
 */
import { expect, test } from 'vitest'
import { containerWidthClasses } from './containerWidth'

test.each([
  [479, ''],
  [480, 'xs'],
  [800, 'xs sm md'],
  [1536, 'xs sm md lg xl 2xl'],
])('%i pixels reach "%s"', (width, classes) => {
  expect(containerWidthClasses(width)).toBe(classes)
})
