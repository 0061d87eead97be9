import { afterEach, expect, test, vi } from 'vitest'
import * as days from './days'

afterEach(() => vi.useRealTimers())

test('shortly after midnight today is the new day, not the UTC one', () => {
  vi.useFakeTimers({ now: new Date('2026-03-31T00:30:00+03:00') })
  expect(days.toLocalIsoDate(new Date())).toBe('2026-03-31')
  expect(days.lastDaysRange(30, new Date())).toEqual({ startDate: '2026-03-02', endDate: '2026-03-31' })
  expect(days.lastDaysRange(0, new Date())).toEqual({ startDate: '2026-03-31', endDate: '2026-03-31' })
  expect(days.monthToDateRange()).toEqual({ startDate: '2026-03-01', endDate: '2026-03-31' })
})

test.each([
  ['2026-03-05T21:30:00Z', '06.03.2026'],
  ['2026-03-05T20:59:59', '05.03.2026'],
  ['2026-03-05', '05.03.2026'],
  [undefined, '-'],
])('the moment %s falls on %s', (moment, day) => expect(days.formatTurkeyDay(moment)).toBe(day))

test.each([
  ['2027-01-01T02:59:00+03:00', '2026-12-31'],
  ['2027-01-01T03:00:00+03:00', '2027-01-01'],
])('at %s the books of %s are being closed', (moment, day) => expect(days.closingDayOf(new Date(moment))).toBe(day))

test('a month', () => {
  expect(days.monthRange(2024, 1)).toEqual({ startDate: '2024-02-01', endDate: '2024-02-29' })
  const february = days.monthCalendarCells(2026, 1)
  expect(february).toHaveLength(35)
  expect(february.slice(5, 7)).toEqual([null, { date: '2026-02-01', day: 1 }])
  expect(february[34]).toBeNull()
  expect(days.monthCalendarCells(2026, 5)[0]?.day).toBe(1)
})

test.each([
  [' 2024-05-01 ', '2024-04-30T21:00:00.000Z', '2024-05-01T20:59:59.999Z'],
  ['2023-02-29', undefined, undefined],
  ['2024-13-01', undefined, undefined],
  ['', undefined, undefined],
])('%s lasts from %s to %s', (day, start, end) => {
  expect([days.localDayStartIso(day), days.localDayEndIso(day)]).toEqual([start, end])
  expect([days.turkeyDayBoundaryIso(day, 'start'), days.turkeyDayBoundaryIso(day, 'end')]).toEqual([start, end])
})

test('the day of departure is free', () => {
  const stay = { checkInDate: '2026-05-01T12:00:00', checkOutDate: '2026-05-03' }
  const covered = ['2026-04-30', '2026-05-01', '2026-05-02', '2026-05-03'].map(day => days.stayCoversDate(stay, day))
  expect(covered).toEqual([false, true, true, false])
  expect(days.stayCoversDate({ checkInDate: '2026-05-01' }, '2026-05-01')).toBe(false)
})

test.each([
  ['2026-03-05T23:30:00Z', '05.03.2026', '5 Mar'],
  ['2026-13-05', '05.13.2026', '-'],
  ['2026-02-31', '31.02.2026', '31 Şub'],
  ['bugün', '-', '-'],
  [null, '-', '-'],
])('%s is read as text', (text, dotted, short) => {
  expect(days.formatIsoDateDotted(text)).toBe(dotted)
  expect(days.formatDayShortMonth(text)).toBe(short)
})

test.each([
  ['9:05:00', '09:05'],
  ['14:30', '14:30'],
  ['7:5', ''],
])('%s is %s o’clock', (text, time) => expect(days.formatHourMinute(text)).toBe(time))
