import { expect, test } from 'vitest'
import { campaignState } from './campaignState'

test.each([
  ['2026-05-10', '2026-05-17', '2026-05-09T23:59', 'planned'],
  ['2026-05-10', '2026-05-17', '2026-05-10T00:30', 'running'],
  ['2026-05-10', '2026-05-17', '2026-05-17T23:30', 'running'],
  ['2026-05-10T00:00:00', '2026-05-17T00:00:00', '2026-05-17T23:30', 'running'],
  ['2026-05-10', '2026-05-17', '2026-05-18T00:01', 'ended'],
  // The server sends UTC: its 15:00 is 18:00 in Turkey.
  ['2026-05-10', '2026-05-17T15:00:00Z', '2026-05-17T17:59', 'running'],
  ['2026-05-10', '2026-05-17T15:00:00Z', '2026-05-17T18:01', 'ended'],
])('from %s to %s, at %s: %s', (startDate, endDate, now, state) => {
  expect(campaignState({ startDate, endDate }, new Date(now))).toBe(state)
})
