import { arrivalsOn, type DayStay, departuresOn, takesRoom } from '@/features/hotel/dayFigures'
import type { HotelReservation, OccupiedRoom } from '@/services/api/hotel'
import { addLocalDays, formatDayShortMonth, toLocalIsoDate } from '@/utils/days'
import { percentOf } from '@/utils/numbers'

/**
 * Stays in each room. The occupancy contains only the booked nights; today's stays also contain guests who should have
 * left.
 */
const guestsByRoom = (rooms: readonly OccupiedRoom[], todaysStays: readonly HotelReservation[]): readonly DayStay[][] =>
  rooms.map(({ roomId, reservations }) => [
    ...(reservations ?? []),
    ...todaysStays.filter(stay => stay.roomId === roomId),
  ])

/** How full the house is on a day. A guest who leaves on it doesn't take the room any more. */
function occupancyOn(date: string, guests: ReturnType<typeof guestsByRoom>, today: string) {
  const occupied = guests.filter(ofRoom => ofRoom.some(stay => takesRoom(stay, date, today))).length
  return { occupied, total: guests.length, percent: percentOf(occupied, guests.length) }
}

export function hotelTodaySummary(
  rooms: readonly OccupiedRoom[],
  todaysStays: readonly HotelReservation[],
  today: Date,
) {
  const date = toLocalIsoDate(today)
  return {
    ...occupancyOn(date, guestsByRoom(rooms, todaysStays), date),
    arrivals: arrivalsOn(date, todaysStays),
    departures: departuresOn(date, todaysStays),
  }
}

export function hotelOccupancySeries(
  rooms: readonly OccupiedRoom[],
  todaysStays: readonly HotelReservation[],
  today: Date,
  days: number,
) {
  const guests = guestsByRoom(rooms, todaysStays)
  return Array.from({ length: days }, (_, index) => {
    const date = toLocalIsoDate(addLocalDays(today, index))
    return { date, label: formatDayShortMonth(date), ...occupancyOn(date, guests, toLocalIsoDate(today)) }
  })
}
