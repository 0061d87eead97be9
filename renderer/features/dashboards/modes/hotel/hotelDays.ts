import { arrivalsOn, departuresOn } from '@/features/hotel/dayFigures'
import type { OccupiedRoom } from '@/services/api/hotel'
import { addLocalDays, formatDayShortMonth, stayCoversDate, toLocalIsoDate } from '@/utils/days'
import { percentOf } from '@/utils/numbers'

/** How full the house is on a day. A guest who leaves on it doesn't take the room any more. */
function occupancyOn(date: string, rooms: readonly OccupiedRoom[]) {
  const occupied = rooms.filter(({ reservations = [] }) => reservations.some(stay => stayCoversDate(stay, date))).length
  return { occupied, total: rooms.length, percent: percentOf(occupied, rooms.length) }
}

export function hotelTodaySummary(rooms: readonly OccupiedRoom[], today: Date) {
  const date = toLocalIsoDate(today)
  const stays = rooms.flatMap(({ roomName, reservations = [] }) =>
    reservations.map(stay => ({ ...stay, roomName: stay.roomName || roomName })),
  )
  return { ...occupancyOn(date, rooms), arrivals: arrivalsOn(date, stays), departures: departuresOn(date, stays) }
}

export const hotelOccupancySeries = (rooms: readonly OccupiedRoom[], from: Date, days: number) =>
  Array.from({ length: days }, (_, index) => {
    const date = toLocalIsoDate(addLocalDays(from, index))
    return { date, label: formatDayShortMonth(date), ...occupancyOn(date, rooms) }
  })
