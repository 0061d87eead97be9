import { expect, test } from 'vitest'
import { readTypedDate } from './typedDate'

test.each([
  ['date', '1.12.2026', '2026-12-01'],
  ['date', '5/1/2027', '2027-01-05'],
  ['date', '05,01,2027', '2027-01-05'],
  ['date', '31.2.2026', undefined],
  ['date', '1.12', undefined],
  ['date', '1.12.26', undefined],
  ['date', '01122026', undefined],
  ['time', '1:30', '01:30'],
  ['time', '2.00', '02:00'],
  ['time', '25:00', undefined],
  ['time', '30', undefined],
  ['datetime-local', '1.12.202614:30', '2026-12-01T14:30'],
  ['datetime-local', '1.12.2026', undefined],
  ['month', '1.2026', undefined],
])('in a field for %s, "%s" means %s', (type, keys, value) => {
  expect(readTypedDate(type, keys)).toBe(value)
})

test.each([
  ['2.1', '2026-12-25', '2026-12-21', '2026-01-02'],
  ['2.1.', '2026-12-25', '2026-12-21', '2026-01-02'],
  // Refused, because a year below 1000 counts as half typed.
  ['1.2.2', '2026-12-25', '2026-02-12', '0002-02-01'],
  ['2.1', '2026-12-25T09:00', '2026-12-21T09:00', '2026-01-02T09:00'],
  ['1.12.2026', '2026-12-25T09:00', '2026-02-11T09:00', '2026-12-01T09:00'],
  ['1.12.202614', '2026-12-25T09:00', '2026-02-11T14:00', '2026-12-01T14:00'],
  // Typed into the time.
  ['9.10', '2026-12-25T09:00', '2026-12-25T09:10', undefined],
])('"%s" typed over %s, which the browser reads as %s, means %s', (keys, before, shown, value) => {
  expect(readTypedDate(before.includes('T') ? 'datetime-local' : 'date', keys, before, shown)).toBe(value)
})
