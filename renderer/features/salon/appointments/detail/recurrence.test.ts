/*
 * Checks how repeats are planned, extended and refused. The dates of "today" are passed in, so the
 * results don't depend on the day on which the tests run.
 */
import { expect, test } from 'vitest'
import { addRepeat, checkRepeats, MAX_RECURRENCE_ROWS, planRefusal, planRepeats } from './recurrence'

const FIRST = { date: '2025-03-03', time: '14:30' }
const datesOf = (plan: { date: string }[]) => plan.map(({ date }) => date)

// The first day itself isn't part of the plan: with one week and one repeat, 03-03 gives 03-10
// alone.
test.each([
  [1, 1, ['2025-03-10']],
  [2, 3, ['2025-03-17', '2025-03-31', '2025-04-14']],
  [4, 2, ['2025-03-31', '2025-04-28']],
])('every %i weeks, %i times', (weeks, count, dates) => {
  expect(datesOf(planRepeats(FIRST, weeks, count))).toEqual(dates)
})

test('a row more is a week later at the first time, up to the limit', () => {
  // The last row's date counts, but its time doesn't: the new row gets 14:30 from `FIRST` and not
  // 09:00.
  const plan = [{ date: '2025-03-24', time: '09:00' }]
  expect(addRepeat(plan, FIRST).at(-1)).toEqual({ date: '2025-03-31', time: '14:30' })
  // With neither a last row nor a readable first day, the new row is counted from today: 5 March
  // plus 7 days is 12 March. Months in `Date` count from 0, so 2 is March.
  const unreadable = { date: '', time: '14:30' }
  expect(planRepeats(unreadable, 1, 3)).toEqual([])
  expect(datesOf(addRepeat([], unreadable, new Date(2025, 2, 5)))).toEqual(['2025-03-12'])
  const full = planRepeats(FIRST, 1, MAX_RECURRENCE_ROWS)
  expect(addRepeat(full, FIRST)).toEqual(full)
})

// Today is 2025-03-05. The last case has the time 00:00 to show that only the date decides whether
// a row is past.
test.each([
  ['nothing planned', [], 'En az bir satir ekleyin'],
  ['no date', [{ date: '', time: '09:00' }], 'Lutfen tum satirlarda tarih secin'],
  ['no time', [{ date: '2025-03-05', time: '' }], 'Lutfen tum satirlarda saat secin'],
  ['yesterday', [{ date: '2025-03-04', time: '09:00' }], 'Bazi tarihler gecmiste kaliyor. Lutfen duzeltin.'],
  ['today', [{ date: '2025-03-05', time: '00:00' }], undefined],
])('a plan with %s', (_, plan, refusal) => {
  expect(planRefusal(plan, '2025-03-05')).toBe(refusal)
})

test('every row of a double booking is marked', () => {
  const [a, b] = [
    { date: '2025-03-10', time: '09:00' },
    { date: '2025-03-10', time: '09:30' },
  ]
  // The copy of `a` shows that rows are compared by their values and not by identity.
  expect(checkRepeats([a, b, { ...a }], '2025-03-05').map(({ isDuplicate }) => isDuplicate)).toEqual([
    true,
    false,
    true,
  ])
  expect(planRefusal([a, a], '2025-03-05')).toBe('Ayni tarih ve saatte birden fazla satir var')
})
