/*
 * Checks the limits of a report's date range and the wording of durations, mostly at the values
 * where the result changes.
 */
import { expect, test } from 'vitest'
import { formatDurationMinutes, supportReportRangeError } from './reportRules'

// 2028 is a leap year: its 366 days are just allowed, and one day more is refused. A single day is
// valid, and so is an open start.
test.each([
  ['2028-01-01', '2028-12-31', undefined],
  ['2028-01-01', '2029-01-01', /^Rapor aralığı en fazla 366 gün/],
  ['2028-03-02', '2028-03-01', /^Başlangıç tarihi/],
  ['2028-03-01', '2028-03-01', undefined],
  ['', '2028-03-01', undefined],
])('a report from "%s" to "%s"', (dateFrom, dateTo, expected) => {
  const error = supportReportRangeError(dateFrom, dateTo)
  if (expected) expect(error).toMatch(expected)
  else expect(error).toBeUndefined()
})

// 0.4 is more than nothing but rounds to 0 minutes, hence "0 dk" and not "-". 1500 is 1440 + 60,
// and its 0 minutes are left out.
test.each([
  [null, '-'],
  [0, '-'],
  [0.4, '0 dk'],
  [61, '1 sa 1 dk'],
  [1440, '1 gün'],
  [1500, '1 gün 1 sa'],
])('%s minutes read "%s"', (minutes, text) => {
  expect(formatDurationMinutes(minutes)).toBe(text)
})
