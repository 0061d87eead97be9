import { expect, test } from 'vitest'
import {
  dateTimeInputToIso,
  formatLastMessageTime,
  formatTime,
  formatTimeLeft,
  parseServerTimestamp,
  toDateTimeInput,
  toTrDateString,
  toTrDateTimeString,
} from './dates'

test.each([
  ['2026-03-05T21:30:00', '2026-03-05T21:30:00.000Z'],
  ['2026-03-05T21:30:00.1234567', '2026-03-05T21:30:00.123Z'],
  ['2026-03-05T21:30:00z', '2026-03-05T21:30:00.000Z'],
  ['2026-03-05T21:30:00+03:00', '2026-03-05T18:30:00.000Z'],
  ['2026-03-05T21:30:00-0500', '2026-03-06T02:30:00.000Z'],
  ['2026-03-05', '2026-03-05T00:00:00.000Z'],
  ['yarın', undefined],
  ['', undefined],
])('the server’s time %s is %s', (text, utc) => expect(parseServerTimestamp(text)?.toISOString()).toBe(utc))

test('times are shown in the computer’s zone, in Turkey’s where a screen asks for it', () => {
  expect(toTrDateTimeString('2026-03-05T21:30:05')).toBe('06.03.2026 00:30:05')
  expect(toTrDateString('2026-03-05T21:30:05')).toBe('06.03.2026')
  expect(toTrDateString(undefined)).toBe('-')
  const time = new Date('2024-03-31T01:15:00Z')
  expect(formatTime(time, 'd MMM yyyy HH:mm')).toBe('31 Mar 2024 04:15')
  expect(formatTime(time, 'EEE, EEEE', { missing: '' })).toBe('Paz, Pazar')
  process.env.TZ = 'Europe/Berlin'
  expect(formatTime(time, 'dd.MM.yyyy HH:mm')).toBe('31.03.2024 03:15')
  expect(formatTime(time, 'dd.MM.yyyy HH:mm', { zone: 'turkey' })).toBe('31.03.2024 04:15')
  process.env.TZ = 'Europe/Istanbul'
})

test('the time of a field is local both ways', () => {
  expect(toDateTimeInput('2026-03-01T21:30:00Z')).toBe('2026-03-02T00:30')
  expect(dateTimeInputToIso('2026-03-02T00:30')).toBe('2026-03-01T21:30:00.000Z')
  expect([toDateTimeInput(null), dateTimeInputToIso('')]).toEqual(['', null])
})

test.each([
  ['2026-03-07T15:00:59Z', '2 gün 3 sa'],
  ['2026-03-05T13:00:59Z', '1 sa 0 dk'],
  ['2026-03-05T12:00:59Z', '0 dk'],
  ['2026-03-05T12:00:00Z', undefined],
  ['yarın', undefined],
  [null, undefined],
])('until %s there are %s', (until, left) => expect(formatTimeLeft(until, Date.UTC(2026, 2, 5, 12))).toBe(left))

test.each([
  ['2026-03-04T21:05:00Z', '00:05'],
  ['2026-03-04T20:55:00Z', 'Çar'],
  ['2026-02-26T12:00:01Z', 'Per'],
  ['2026-02-26T12:00:00Z', '26.02'],
  [undefined, ''],
])('a conversation of %s stands under %s', (time, shown) =>
  expect(formatLastMessageTime(time, new Date('2026-03-05T12:00:00Z'))).toBe(shown),
)
