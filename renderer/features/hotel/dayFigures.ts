import type { BlockingStay, HotelRoom } from '@/services/api/hotel'
import { HotelRoomStatus, HotelReservationStatus as Status } from '@/services/enums/hotel'
import { daysBetween, formatIsoDateDotted, stayCoversDate } from '@/utils/days'
import { percentOf } from '@/utils/numbers'

export type DayStay = Pick<BlockingStay, 'status' | 'checkInDate' | 'checkOutDate'>

const dayOf = (text: string | null | undefined) => text?.slice(0, 10) ?? ''

const isExpected = ({ status }: DayStay) => status === Status.Pending || status === Status.Confirmed

const isLateToLeave = ({ status, checkOutDate }: DayStay, today: string) =>
  status === Status.CheckedIn && dayOf(checkOutDate) !== '' && dayOf(checkOutDate) < today

/** Whether a stay blocks its room on a day. The booked dates alone don't tell: guests also leave earlier or later. */
export function takesRoom(stay: DayStay, day: string, today: string) {
  const { status, checkOutDate } = stay
  if (status === Status.Cancelled || status === Status.NoShow) return false
  if (status === Status.CheckedOut && day >= today) return false
  return stayCoversDate(stay, day) || (isLateToLeave(stay, today) && dayOf(checkOutDate) <= day && day <= today)
}

/** Occupancy by the status on the rooms' cards, as housekeeping sees it, not by their reservations. */
export function roomFigures(rooms: readonly HotelRoom[]) {
  const active = rooms.filter(({ isActive }) => isActive !== false)
  const occupied = active.filter(({ status }) => status === HotelRoomStatus.Occupied).length
  return { total: active.length, occupied, percent: percentOf(occupied, active.length) }
}

/**
 * Guests who are expected today. A guest who was due yesterday may come after midnight, even for one night only. Overdue
 * arrivals come first.
 */
export const arrivalsOn = <Stay extends DayStay>(today: string, stays: readonly Stay[]) =>
  stays
    .filter(
      stay =>
        isExpected(stay) &&
        ([0, 1].includes(daysBetween(dayOf(stay.checkInDate), today)) || stayCoversDate(stay, today)),
    )
    .sort((a, b) => dayOf(a.checkInDate).localeCompare(dayOf(b.checkInDate)))

/** Guests who leave today. Overdue departures come first. */
export const departuresOn = <Stay extends DayStay>(today: string, stays: readonly Stay[]) =>
  stays
    .filter(
      stay => isLateToLeave(stay, today) || (stay.status === Status.CheckedIn && dayOf(stay.checkOutDate) === today),
    )
    .sort((a, b) => dayOf(a.checkOutDate).localeCompare(dayOf(b.checkOutDate)))

/** Warns that the booked day of arrival or departure has passed, but the guest hasn't come or left. */
export function passedDayText(stay: DayStay, today: string) {
  if (isLateToLeave(stay, today)) return `Çıkış günü geçti: ${formatIsoDateDotted(stay.checkOutDate)}`
  if (isExpected(stay) && dayOf(stay.checkInDate) < today)
    return `Giriş günü geçti: ${formatIsoDateDotted(stay.checkInDate)}`
}
