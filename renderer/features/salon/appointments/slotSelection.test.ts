/*
 * Checks what a press on a row does to a selection, with times written as text and converted to
 * minutes since midnight.
 */
import { expect, test } from 'vitest'
import { minutesOfDay } from '@/utils/days'
import { type SlotSelection, toggleSlotSelection } from './slotSelection'

const UNIT = { chairId: 'koltuk-1', chairName: 'Koltuk 1' }

/**
 * The times must be given earliest first, as the function under test returns them sorted. No times
 * stand for no selection, which is null and not an empty list.
 */
const selectionOf = (...times: string[]): SlotSelection | null =>
  times.length > 0 ? { ...UNIT, starts: times.map(time => minutesOfDay(time) ?? 0) } : null

// From 10:00 and 10:30, a press on 09:30 extends the front, while 11:30 would leave a gap at 11:00
// and changes nothing. Taking out the middle of three rows is refused for the same reason.
test.each([
  [[], '10:00', ['10:00'], undefined],
  [['10:00'], '10:30', ['10:00', '10:30'], undefined],
  [['10:00', '10:30'], '09:30', ['09:30', '10:00', '10:30'], undefined],
  [['10:00', '10:30'], '11:30', ['10:00', '10:30'], 'onlyAdjacent'],
  [['10:00', '10:30', '11:00'], '10:30', ['10:00', '10:30', '11:00'], 'onlyAtTheEnds'],
  [['10:00', '10:30', '11:00'], '10:00', ['10:30', '11:00'], undefined],
  [['10:00'], '10:00', [], undefined],
] as const)('selected %j, pressed %s: %j', (before, pressed, after, notice) => {
  const outcome = toggleSlotSelection(selectionOf(...before), UNIT, minutesOfDay(pressed) ?? 0)
  expect(outcome).toEqual({ selection: selectionOf(...after), ...(notice && { notice }) })
})

// 720 minutes are 12:00. The old rows are dropped, not merged.
test('a press in another column begins anew', () => {
  const other = { chairId: 'koltuk-2', chairName: 'Koltuk 2' }
  expect(toggleSlotSelection(selectionOf('10:00', '10:30'), other, 720)).toEqual({
    selection: { ...other, starts: [720] },
    notice: 'otherUnit',
  })
})
