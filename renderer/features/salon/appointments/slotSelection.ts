import type { UnitSchedule } from '@/services/api/appointments'
import { hourMinuteOf } from '@/utils/days'
import { SLOT_MINUTES } from './dayLayout'

/** Neighbouring free rows of one unit, to be booked as one appointment. */
export interface SlotSelection {
  chairId: string
  chairName: string
  /** When each row begins, in minutes since midnight, the earliest first. */
  starts: number[]
}

type SelectionNotice = 'otherUnit' | 'onlyAtTheEnds' | 'onlyAdjacent'

/** The selection after a press on a free row. `notice` names the reason if the row wasn't simply added or removed. */
export function toggleSlotSelection(
  selection: SlotSelection | null,
  { chairId, chairName }: Pick<UnitSchedule, 'chairId' | 'chairName'>,
  start: number,
): { selection: SlotSelection | null; notice?: SelectionNotice } {
  const alone = { chairId, chairName, starts: [start] }
  if (!selection) return { selection: alone }
  if (selection.chairId !== chairId) return { selection: alone, notice: 'otherUnit' }
  const { starts } = selection
  const [first = start, last = start] = [starts[0], starts.at(-1)]
  if (starts.includes(start)) {
    if (starts.length === 1) return { selection: null }
    if (start !== first && start !== last) return { selection, notice: 'onlyAtTheEnds' }
    return { selection: { ...selection, starts: starts.filter(other => other !== start) } }
  }
  if (start !== last + SLOT_MINUTES && start !== first - SLOT_MINUTES) return { selection, notice: 'onlyAdjacent' }
  return { selection: { ...selection, starts: [...starts, start].sort((a, b) => a - b) } }
}

export const minutesOfSelection = ({ starts }: SlotSelection) => starts.length * SLOT_MINUTES

/** "10:00 - 11:30 (90 dk)" */
export const timeRangeText = (start: number, minutes: number) =>
  `${hourMinuteOf(start)} - ${hourMinuteOf(start + minutes)} (${minutes} dk)`
