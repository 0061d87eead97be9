/*
 * Checks which data from a second start makes the running program offer an update, and that both
 * sides agree on its form.
 */
import { expect, test } from 'vitest'
import { buildSingleInstanceData, decideSecondInstanceUpdate } from './instanceUpdate'

test.each([
  ['1.0.4-beta.2', '1.0.3', '1.0.4'],
  ['v1.10', '1.9', '1.10'],
  [' V2+5 ', '1.9.9.9', '2'],
  ['v1.2.0', '1.2', undefined],
  ['1.1.9', '1.2', undefined],
  ['1.2.3.4.5', '1', undefined],
  ['1.2a', '1', undefined],
  ['1234567890', '1', undefined],
  [`9-${'x'.repeat(63)}`, '1', undefined],
  [9, '1', undefined],
  [undefined, '1', undefined],
  ['2', 'unknown', undefined],
])('a start of %j beside %s offers %j', (version, running, expected) =>
  expect(decideSecondInstanceUpdate({ version }, running)?.newVersion).toBe(expected),
)

test('the path is kept only when it can be shown', () => {
  const pathOf = (execPath: unknown) => decideSecondInstanceUpdate({ version: '2', execPath }, '1')?.execPath
  expect(pathOf('C:\\Programlar\\Müşteri\\Korvanta.exe')).toBe('C:\\Programlar\\Müşteri\\Korvanta.exe')
  for (const path of ['a\nb', 'x'.repeat(1025), '', 7]) expect(pathOf(path)).toBeUndefined()
})

test('the running program understands the data of a second start', () => {
  expect(decideSecondInstanceUpdate(buildSingleInstanceData('1.1.0', '/opt/korvanta'), '1.0.0')).toEqual({
    newVersion: '1.1.0',
    execPath: '/opt/korvanta',
  })
  // Values over the limits of 64 and 1024 are left out, not shortened.
  expect(buildSingleInstanceData('1'.repeat(65), '/'.repeat(1025))).toEqual({})
})
