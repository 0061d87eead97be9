import type { HotelRoom, HotelRoomType, NewHotelReservation } from '@/services/api/hotel'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { countNights, nightlyRate } from '../stayPrice'

/** The free day of a room that was clicked on the board. */
export interface WantedStay {
  roomId?: string
  checkInDate?: string
}

export interface NewStayValues {
  roomId: string
  guestName: string
  guestPhone: string
  guestEmail: string
  checkInDate: string
  checkOutDate: string
  adultsCount: number | null
  childrenCount: number | null
  roomRate: number | null
  discountAmount: number | null
  depositAmount: number | null
  notes: string
}

export function newStayValues(
  { roomId, checkInDate = toLocalIsoDate(new Date()) }: WantedStay,
  rooms: readonly HotelRoom[],
  types: readonly HotelRoomType[],
): NewStayValues {
  const room = roomId ? rooms.find(({ id }) => id === roomId) : rooms[0]
  return {
    roomId: room?.id ?? '',
    guestName: '',
    guestPhone: '',
    guestEmail: '',
    checkInDate,
    checkOutDate: toLocalIsoDate(addLocalDays(new Date(`${checkInDate}T00:00`), 1)),
    adultsCount: 2,
    childrenCount: 0,
    roomRate: nightlyRate(room, types) ?? 0,
    discountAmount: 0,
    depositAmount: 0,
    notes: '',
  }
}

export function refuseStay({ roomId, guestName, checkInDate, checkOutDate }: NewStayValues) {
  if (!roomId) return 'Oda seçiniz'
  if (!guestName.trim()) return 'Konuk adı gerekli'
  if (countNights(checkInDate, checkOutDate) === 0) return 'Çıkış tarihi giriş tarihinden sonra olmalı'
}

export const toNewReservation = (values: NewStayValues, rooms: readonly HotelRoom[]): NewHotelReservation => ({
  roomId: values.roomId,
  roomTypeId: rooms.find(({ id }) => id === values.roomId)?.roomTypeId,
  guestName: values.guestName.trim(),
  guestPhone: values.guestPhone.trim() || undefined,
  guestEmail: values.guestEmail.trim() || undefined,
  checkInDate: values.checkInDate,
  checkOutDate: values.checkOutDate,
  adultsCount: values.adultsCount || 1,
  childrenCount: values.childrenCount ?? 0,
  roomRate: values.roomRate ?? 0,
  discountAmount: values.discountAmount ?? 0,
  depositAmount: values.depositAmount ?? 0,
  notes: values.notes.trim() || undefined,
})
