import type { HotelOccupancy, HotelReservation } from '@/services/api/hotel'
import { HotelReservationStatus } from '@/services/enums/hotel'
import { type DayRange, daysBetween } from '@/utils/days'
import { takesRoom } from '../dayFigures'

/**
 * First and last day of the board, both included. If the period ends before it starts, the board shows its first day
 * only.
 */
export const spanOf = ({ startDate, endDate }: DayRange) => ({
  from: startDate,
  to: endDate > startDate ? endDate : startDate,
})

/** The stay that takes a room on a day. True if the server doesn't tell which one it is. */
export type Mark = { stayId: string; guestName?: string } | true
export type RoomMarks = ReadonlyMap<string, Mark>

const isInHouse = ({ status }: HotelReservation) => status === HotelReservationStatus.CheckedIn

/**
 * The taken days of each room, by room id. If several stays or bookings fall on one day, a stay takes precedence over
 * the occupancy, and a guest in the house over one who is still expected; otherwise the last one counts.
 */
export function markBoard(
  days: readonly string[],
  occupancy: HotelOccupancy | null | undefined,
  stays: readonly HotelReservation[],
  today: string,
): ReadonlyMap<string, RoomMarks> {
  const rooms = new Map<string, Map<string, Mark>>()
  const mark = (roomId: string, date: string, stayId: string | null | undefined, guestName?: string) => {
    const marks = rooms.get(roomId) ?? new Map<string, Mark>()
    rooms.set(roomId, marks.set(date.slice(0, 10), stayId ? { stayId, guestName } : true))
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
  for (const stay of [...stays].sort((a, b) => Number(isInHouse(a)) - Number(isInHouse(b)))) {
    // A year has thousands of stays, so only the days of each stay are checked.
    let index = Math.max(0, daysBetween(first, stay.checkInDate ?? ''))
    for (let day = days[index]; day && takesRoom(stay, day, today); day = days[++index])
      mark(stay.roomId, day, stay.id, stay.guestName || 'Konuk')
  }
  return rooms
}
