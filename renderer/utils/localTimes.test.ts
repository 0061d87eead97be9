/*
 * Checks how the server's times are shown and put into input fields.
 */
import { expect, test } from 'vitest'
import { formatLocalTime, toLocalTimeInput } from './localTimes'

// Needs a local zone of UTC+3: 22:30Z on 28 February becomes 01:30 on 1 March.
test.each([
  ['2026-03-01T08:30', '01.03.2026 08:30', '2026-03-01T08:30'],
  ['2026-03-01T08:30:45.123', '01.03.2026 08:30', '2026-03-01T08:30'],
  ['2026-02-28T22:30:00Z', '01.03.2026 01:30', '2026-03-01T01:30'],
  ['2026-03-01T08:30:00+03:00', '01.03.2026 08:30', '2026-03-01T08:30'],
  ['2026-03-01', '01.03.2026 00:00', '2026-03-01T00:00'],
  ['', '-', ''],
  [null, '-', ''],
  ['yarın', '-', ''],
])('%s is shown as %s, and goes back as "%s"', (text, shown, input) => {
  expect([formatLocalTime(text), toLocalTimeInput(text)]).toEqual([shown, input])
})
