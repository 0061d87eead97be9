/*
 * Checks which ISO date or time a typed text stands for, and when a text still looks half typed.
 * The first two tables go through `readTypedDate`, the last through `isUnfinished`. The clock is
 * passed in as an argument, so the expected dates don't age.
 */
import { expect, test } from 'vitest'
import { isUnfinished, readTypedDate } from './typedDate'

/**
 * Months count from 0, so this is 25 December 2026, in local time.
 */
const NOW = new Date(2026, 11, 25, 9, 41)

// With this clock, two-digit years reach up to 2046: "46" becomes 2046, but "58" becomes 1958.
// Minutes are not taken from the old value, so "9" over "14:30" gives "09:00". An empty text gives
// "", which clears the field, whereas undefined means unreadable.
test.each([
  ['date', '1.12', '', '2026-12-01'],
  ['date', '1,12', '2025-06-15', '2025-12-01'],
  ['date', '1', '2025-06-15', '2025-06-01'],
  ['date', '1.12.26', '', '2026-12-01'],
  ['date', '12.5.58', '2026-01-01', '1958-05-12'],
  ['date', '12.5.46', '', '2046-05-12'],
  ['date', '1.12.2026', '', '2026-12-01'],
  ['date', '01122026', '', '2026-12-01'],
  ['date', '1/12', '', '2026-12-01'],
  ['date', '1-12-2026', '', '2026-12-01'],
  ['date', '2026-12-01', '', '2026-12-01'],
  ['date', '', '2026-12-01', ''],
  ['date', '31.2', '', undefined],
  ['date', '1.12.202', '', undefined],
  ['date', '1.12.0202', '', undefined],
  ['date', 'yarın', '2026-12-01', undefined],
  ['time', '1430', '', '14:30'],
  ['time', '9:05', '', '09:05'],
  ['time', '9', '14:30', '09:00'],
  ['time', '24:00', '', undefined],
  ['time', '14:3', '', undefined],
  ['datetime-local', '25.12.2026 14:30', '', '2026-12-25T14:30'],
  ['datetime-local', '2026-12-25T14:30', '', '2026-12-25T14:30'],
  ['datetime-local', '251220261430', '', '2026-12-25T14:30'],
  ['datetime-local', '1.12', '2027-06-15T09:00', '2027-12-01T09:00'],
  ['datetime-local', '14:30', '2027-06-15T09:00', '2027-06-15T14:30'],
  ['datetime-local', '14:30', '', '2026-12-25T14:30'],
  ['datetime-local', '1.12.2026', '', undefined],
  ['datetime-local', '1.12.2026 25:00', '2027-06-15T09:00', undefined],
] as const)('in a field for %s, "%s" typed over "%s" means %s', (type, text, before, date) => {
  expect(readTypedDate(type, text, before, false, NOW)).toBe(date)
})

// Each row brings its own today. An expected value without a year keeps the digits as typed, hence
// "-12-1" and not "-12-01".
test.each([
  ['2026-12-28', '5.1', '', '-1-5'],
  ['2026-12-28', '5.1', '2026-12-28', '-1-5'],
  ['2026-12-28', '5.1.27', '', '2027-01-05'],
  ['2027-01-04', '28.12', '', '-12-28'],
  ['2027-01-04', '2812', '2027-01-04', '-12-28'],
  ['2027-06-10', '5.1', '', '2027-01-05'],
  ['2027-06-10', '5.9', '', '2027-09-05'],
  ['2027-06-10', '5.1', '2025-03-10', '2025-01-05'],
  ['2027-12-15', '1.1', '2027-12-01', '2027-01-01', true],
  ['2027-01-04', '1.12', '2027-01-01', '-12-1', true],
])('on %s, "%s" typed over "%s" means %s', (today, text, before, date, looksBack = false) => {
  expect(readTypedDate('date', text, before, looksBack, new Date(today))).toBe(date)
})

// A final "19" or "20" counts as the start of a year only after a day and a month: "1.12.20" may
// become "1.12.2026", while "9.20" is complete.
test.each([
  ['1', true],
  ['1.12.19', true],
  ['1.12.20', true],
  ['011220', true],
  ['1.12.2026 14', true],
  ['1.12', false],
  ['1.12.26', false],
  ['9.20', false],
])('whether more is expected after "%s": %s', (text, isExpected) => {
  expect(isUnfinished(text)).toBe(isExpected)
})
