import type { BlockingStay, HotelRoom } from '@/services/api/hotel'
import { HotelRoomStatus, HotelReservationStatus as Status } from '@/services/enums/hotel'
import { percentOf } from '@/utils/numbers'

type DayStay = Pick<BlockingStay, 'status' | 'checkInDate' | 'checkOutDate'>

const isOnDay = (text: string | null | undefined, day: string) => text?.slice(0, 10) === day

/** As the housekeeping sees it: a room is taken when its card says so. */
export function roomFigures(rooms: readonly HotelRoom[]) {
  const active = rooms.filter(({ isActive }) => isActive !== false)
  const occupied = active.filter(({ status }) => status === HotelRoomStatus.Occupied).length
  return { total: active.length, occupied, percent: percentOf(occupied, active.length) }
}

export const arrivalsOn = <Stay extends DayStay>(day: string, stays: readonly Stay[]) =>
  stays.filter(
    ({ status, checkInDate }) =>
      (status === Status.Pending || status === Status.Confirmed) && isOnDay(checkInDate, day),
  )

export const departuresOn = <Stay extends DayStay>(day: string, stays: readonly Stay[]) =>
  stays.filter(({ status, checkOutDate }) => status === Status.CheckedIn && isOnDay(checkOutDate, day))
