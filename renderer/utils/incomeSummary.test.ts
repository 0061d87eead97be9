/*
 * Checks the signs and sums of income, expenses and reversals, and how the summary's date range is
 * completed, limited and explained.
 */
import { expect, test } from 'vitest'
import { dailyIncomeExpenseRows, reversalHint, signedActivityAmount, sumIncomeExpense } from './incomeSummary'
import { formatCompactLira } from './money'
import { SUMMARY_INVALID_RANGE_NOTE, summaryRangeNote, transactionSummaryRange } from './summaryRange'

test('a hint names the reversals that were deducted from the income', () => {
  // The hint adds the minus itself; the format only gets the positive amount.
  expect(reversalHint(12.4, formatCompactLira)).toBe('İptal/İade: −12 ₺')
  expect([0, -5, 'yok', null].map(amount => reversalHint(amount, String))).toEqual([null, null, null, null])
})

test('days add up to the kuruş, and only real reversals count', () => {
  // As plain numbers, 0.1 + 0.2 is slightly more than 0.3, and the net would miss zero. The
  // negative reversal is ignored, which leaves 4, and the missing expense counts as 0.
  const days = [
    { date: '2026-03-05', income: 0.1, expense: 0.3, collectionReversals: -3 },
    { date: '2026-03-06', income: 0.2, collectionReversals: 4 },
  ]
  expect(sumIncomeExpense(days)).toEqual({ income: 0.3, expense: 0.3, net: 0, collectionReversals: 4 })
  expect(dailyIncomeExpenseRows(days)[1]).toEqual({
    date: '2026-03-06',
    label: '6 Mar',
    income: 0.2,
    expense: 0,
    net: 0.2,
  })
})

test.each([
  [172, 50, -50],
  [51, -20, -20],
  [20, 30, 30],
])('activity %i of %i counts %i', (type, amount, signed) => expect(signedActivityAmount(type, amount)).toBe(signed))

// An empty end means today, an empty start one year before the end: 29 February 2024 leads back to
// 28 February 2023. Longer ranges lose their beginning, and the impossible 30 February gives way
// to the start day.
test.each([
  ['', '', '2025-03-15 2026-03-15', 'Özet 15.03.2025 – 15.03.2026 aralığı için hesaplanır'],
  ['2026-04-01', '2026-04-30', '2026-04-01 2026-04-30', null],
  ['2020-01-01', '2026-01-01', '2024-01-01 2026-01-01', /2 yıllık.*\(01\.01\.2024 – 01\.01\.2026\)$/],
  ['2026-05-10', '2026-05-01', '2026-05-10 2026-05-01', SUMMARY_INVALID_RANGE_NOTE],
  ['2026-06-01', '2026-02-30', '2026-06-01 2026-06-01', /^Özet 01\.06\.2026 – 01\.06\.2026/],
  [null, '2024-02-29', '2023-02-28 2024-02-29', /^Özet 28/],
])('from %s to %s the summary covers %s', (start, end, days, note) => {
  // In UTC this is still 14 March, so the first row fails unless the day is taken in Turkish time.
  const range = transactionSummaryRange(start, end, new Date('2026-03-15T00:30:00+03:00'))
  expect(`${range.start} ${range.end}`).toBe(days)
  if (note) expect(summaryRangeNote(range)).toMatch(note)
  else expect(summaryRangeNote(range)).toBeNull()
})
