import type { HotelOccupancy, HotelReservation } from '@/services/api/hotel'
import { HotelReservationStatus } from '@/services/enums/hotel'
import { type DayRange, daysBetween, stayCoversDate } from '@/utils/days'

/** Both days included. A span that ends before it starts is its first day alone. */
export const spanOf = ({ startDate, endDate }: DayRange) => ({
  from: startDate,
  to: endDate > startDate ? endDate : startDate,
})

/** Whose stay takes a room on a day, or true where the server only says that it is taken. */
export type Mark = string | true
export type RoomMarks = ReadonlyMap<string, Mark>

const takesRoom = ({ status }: HotelReservation) =>
  status !== HotelReservationStatus.Cancelled && status !== HotelReservationStatus.NoShow

/** The taken days of each room. Of two marks on one day the later wins, and a stay wins over the occupancy. */
export function markBoard(
  days: readonly string[],
  occupancy: HotelOccupancy | null | undefined,
  stays: readonly HotelReservation[],
): ReadonlyMap<string, RoomMarks> {
  const rooms = new Map<string, Map<string, Mark>>()
  const mark = (roomId: string, date: string, reservationId: string | null | undefined) => {
    const marks = rooms.get(roomId) ?? new Map<string, Mark>()
    rooms.set(roomId, marks.set(date.slice(0, 10), reservationId || true))
  }
  if (Array.isArray(occupancy)) {
    for (const { roomId, date, reservationId, reserved, status } of occupancy)
      if (roomId && date && (reservationId || reserved || status != null)) mark(roomId, date, reservationId)
  } else {
    for (const { roomId, days: taken = [] } of occupancy?.rooms ?? [])
      for (const { date, reservationId, reserved } of taken)
        if (date && (reservationId || reserved)) mark(roomId, date, reservationId)
  }
  const [first = ''] = days
  for (const stay of stays.filter(takesRoom)) {
    // A year has thousands of stays: each looks only at its own days.
    let index = Math.max(0, daysBetween(first, stay.checkInDate ?? ''))
    for (let day = days[index]; day && stayCoversDate(stay, day); day = days[++index]) mark(stay.roomId, day, stay.id)
  }
  return rooms
}
