import type { HotelRoom, HotelRoomType } from '@/services/api/hotel'
import { daysBetween } from '@/utils/days'
import { sumMoney } from '@/utils/money'

/** 0 if a date is missing or the departure isn't after the arrival. */
export const countNights = (checkInDate: string, checkOutDate: string) =>
  Math.max(0, daysBetween(checkInDate, checkOutDate) || 0)

/** Price per night: the room's own, else that of its type. Undefined until the room types are loaded. */
export const nightlyRate = (room: HotelRoom | undefined, types: readonly HotelRoomType[] | undefined) =>
  room?.basePrice || types?.find(({ id }) => id === room?.roomTypeId)?.basePrice

interface StayPrice {
  nights: number
  rate: number | null
  discount: number | null
}

/** The price of the room, as the folio will show it without extras. The deposit is a payment and changes nothing. */
export const stayTotal = ({ nights, rate, discount }: StayPrice) =>
  Math.max(0, sumMoney([nights * (rate ?? 0), -(discount ?? 0)]))
