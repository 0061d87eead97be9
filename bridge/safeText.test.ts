/*
 * Runs safeText on a table of raw values and compares the printed text, including a cut that falls
 * inside an emoji.
 */
import { expect, test } from 'vitest'
import { safeText } from './safeText'

test.each([
  [undefined, ''],
  [12.5, '12.5'],
  ['a\x1B@b\r\nc\x85', 'a @b c'],
  [' az\u00A0 \t acılı ', 'az acılı'],
  ['\u202Eters\u2066 \u200Bgizli\u00AD\u{E0041}\uFEFF', 'ters gizli'],
  ['🍕 ğ', '🍕 ğ'],
  [`${'x'.repeat(999)}🍕`, `${'x'.repeat(999)}…`],
])('%j prints as %j', (value, printed) => {
  expect(safeText(value)).toBe(printed)
})
