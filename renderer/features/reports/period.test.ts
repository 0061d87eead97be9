/*
 * Checks the date ranges and the branch filter with fixed days, including periods that reach back
 * into the previous year and a leap-year February.
 */
import { expect, test } from 'vitest'
import { defaultReportRange, presetReportRange, toReportBranchFilter } from './period'

test.each([
  ['2025-03-18', 1, '2025-03-01'],
  ['2025-03-31', 3, '2025-01-01'],
  ['2025-03-18', 6, '2024-10-01'],
  ['2025-03-18', 12, '2024-04-01'],
])('on %s, %i months begin on %s', (today, months, startDate) => {
  // Noon without a time zone is read as local time, so the local date is the given day wherever
  // the test runs.
  expect(presetReportRange(months, new Date(`${today}T12:00`))).toEqual({ startDate, endDate: today })
})

test('reports open with the whole month', () => {
  expect(defaultReportRange(new Date('2024-02-10T12:00'))).toEqual({ startDate: '2024-02-01', endDate: '2024-02-29' })
})

test('a report is requested for one branch, for records without a branch, or for all', () => {
  expect(['', 'moda', 'unassigned'].map(toReportBranchFilter)).toEqual([
    {},
    { branchId: 'moda' },
    { unassignedOnly: true },
  ])
})
