import type { ScheduleAppointment, UnitDaySchedule, UnitSchedule } from '@/services/api/appointments'
import { AppointmentStatus } from '@/services/enums/salon'
import { isOwnerUser, isStaffUser } from '@/services/roles'
import type { SessionUser } from '@/services/session'
import { minutesOfDay } from '@/utils/days'
import { normalizeSearchText } from '@/utils/text'
import { staffMatchesUser } from './staffPicker'

// All times of the grid are minutes since midnight.

/** Minutes in a row of the calendar. Units may be booked in other steps; the rows stay the same. */
export const SLOT_MINUTES = 30

const MIDNIGHT = 24 * 60
const USUAL_HOURS = { open: 9 * 60, close: 21 * 60 }

/** An appointment that ends at 00:00 ends with the day. */
function endOf(time: string | null | undefined) {
  const minutes = minutesOfDay(time)
  return minutes === 0 ? MIDNIGHT : minutes
}

export interface Block {
  appointment: ScheduleAppointment
  start: number
  end: number
  /** Cancelled or rejected: its time can be booked again. */
  isReleased: boolean
}

const isReleased = ({ status }: ScheduleAppointment) =>
  status === AppointmentStatus.Cancelled || status === AppointmentStatus.Rejected

/** A unit's appointments, each once and at its own time: those that begin between two rows are there too. */
export function blocksOf({ timeSlots = [] }: UnitSchedule): Block[] {
  const found = new Map(
    timeSlots.flatMap(({ appointment }) => (appointment ? [[appointment.appointmentId, appointment]] : [])),
  )
  return [...found.values()].map(appointment => {
    const start = minutesOfDay(appointment.startTime) ?? 0
    const end = endOf(appointment.endTime) ?? start + SLOT_MINUTES
    return { appointment, start, end, isReleased: isReleased(appointment) }
  })
}

export interface GridRow {
  start: number
  /** False outside the opening hours: such a row only shows appointments that were booked there. */
  isOpen: boolean
}

/**
 * From opening to closing, and further where an appointment lies outside. A day that was closed after it was booked has
 * rows for its appointments only.
 */
export function rowsOf({ isClosed, openTime, closeTime }: UnitDaySchedule, blocks: readonly Block[]): GridRow[] {
  const open = isClosed ? MIDNIGHT : (minutesOfDay(openTime) ?? USUAL_HOURS.open)
  const close = isClosed ? 0 : (endOf(closeTime) ?? USUAL_HOURS.close)
  const first = Math.min(open, ...blocks.map(({ start }) => start))
  const last = Math.max(close, ...blocks.map(({ end }) => end))
  const rowsBeforeOpening = Math.ceil((open - first) / SLOT_MINUTES)
  const rows = []
  for (let start = open - rowsBeforeOpening * SLOT_MINUTES; start < last; start += SLOT_MINUTES)
    rows.push({ start, isOpen: start >= open && start < close })
  return rows
}

export const isTaken = (blocks: readonly Block[], row: GridRow) =>
  blocks.some(({ start, end, isReleased }) => !isReleased && start < row.start + SLOT_MINUTES && row.start < end)

// Some answers contain the id of an employee's account in place of the employee's own id.
const isUnitOf = ({ assignedStaff }: UnitSchedule, user: SessionUser | null) =>
  !!assignedStaff && staffMatchesUser({ id: assignedStaff.staffId, userId: assignedStaff.staffId }, user)

/** The owner may book everywhere, and so may staff without a unit, such as reception; others only on their own unit. */
export const mayBook = (unit: UnitSchedule, allUnits: readonly UnitSchedule[], user: SessionUser | null): boolean =>
  isOwnerUser(user) || (isStaffUser(user) && (isUnitOf(unit, user) || !allUnits.some(other => isUnitOf(other, user))))

export interface BlockFilter {
  search: string
  status: AppointmentStatus | null
}

export function isWanted({ customerName, services = [], status }: ScheduleAppointment, filter: BlockFilter): boolean {
  const text = normalizeSearchText([customerName, ...services].join(' '))
  return text.includes(normalizeSearchText(filter.search)) && (filter.status === null || filter.status === status)
}
