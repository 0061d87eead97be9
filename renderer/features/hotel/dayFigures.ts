import type { BlockingStay, HotelRoom } from '@/services/api/hotel'
import { HotelRoomStatus, HotelReservationStatus as Status } from '@/services/enums/hotel'
import { formatIsoDateDotted, stayCoversDate } from '@/utils/days'
import { percentOf } from '@/utils/numbers'

export type DayStay = Pick<BlockingStay, 'status' | 'checkInDate' | 'checkOutDate'>

const dayOf = (text: string | null | undefined) => text?.slice(0, 10) ?? ''

const isExpected = ({ status }: DayStay) => status === Status.Pending || status === Status.Confirmed

const isLateToLeave = ({ status, checkOutDate }: DayStay, today: string) =>
  status === Status.CheckedIn && dayOf(checkOutDate) !== '' && dayOf(checkOutDate) < today

/** Whether nobody else can have the room on a day. Guests leave earlier or later than they have booked. */
export function takesRoom(stay: DayStay, day: string, today: string) {
  const { status, checkOutDate } = stay
  if (status === Status.Cancelled || status === Status.NoShow) return false
  if (status === Status.CheckedOut && day >= today) return false
  return stayCoversDate(stay, day) || (isLateToLeave(stay, today) && dayOf(checkOutDate) <= day && day <= today)
}

/** As the housekeeping sees it: a room is taken when its card says so. */
export function roomFigures(rooms: readonly HotelRoom[]) {
  const active = rooms.filter(({ isActive }) => isActive !== false)
  const occupied = active.filter(({ status }) => status === HotelRoomStatus.Occupied).length
  return { total: active.length, occupied, percent: percentOf(occupied, active.length) }
}

/** Whom the house waits for today, those first who should have come before. */
export const arrivalsOn = <Stay extends DayStay>(today: string, stays: readonly Stay[]) =>
  stays
    .filter(stay => {
      const arrival = dayOf(stay.checkInDate)
      return isExpected(stay) && (arrival === today || stayCoversDate(stay, today))
    })
    .sort((a, b) => dayOf(a.checkInDate).localeCompare(dayOf(b.checkInDate)))

/** Who leaves today, those first who should have left before. */
export const departuresOn = <Stay extends DayStay>(today: string, stays: readonly Stay[]) =>
  stays
    .filter(
      stay => isLateToLeave(stay, today) || (stay.status === Status.CheckedIn && dayOf(stay.checkOutDate) === today),
    )
    .sort((a, b) => dayOf(a.checkOutDate).localeCompare(dayOf(b.checkOutDate)))

/** What has passed though the guest hasn't come, or hasn't left. */
export function passedDayText(stay: DayStay, today: string) {
  if (isLateToLeave(stay, today)) return `Çıkış günü geçti: ${formatIsoDateDotted(stay.checkOutDate)}`
  if (isExpected(stay) && dayOf(stay.checkInDate) < today)
    return `Giriş günü geçti: ${formatIsoDateDotted(stay.checkInDate)}`
}
