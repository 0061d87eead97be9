/*
 * Declares the four hotel tables, each with the values a new row starts from. Rows point to one
 * another by id: a room to its type, a stay to its room and a charge to its stay.
 */
import { HotelChargeType, HotelReservationStatus, HotelRoomStatus } from '@/services/enums/hotel'
import type { PhotoWithCover } from '@/utils/coverPhotos'
import { type RowOf, table } from '../../tables'

/** Users of any of these modules read the rooms, their types and the stays. */
export const HOTEL_MODULES = ['hotel_dashboard', 'hotel_rooms', 'hotel_roomtypes', 'hotel_reservations', 'hotel_folio']

export const roomTypes = table({
  name: '',
  description: '',
  basePrice: 0,
  capacity: 2,
  maxAdults: 2,
  maxChildren: 0,
  color: '',
  displayOrder: 0,
  isActive: true,
})

/**
 * Capacity and price stand on the room as well as on its type.
 */
export const rooms = table({
  roomTypeId: '',
  name: '',
  floor: '',
  capacity: 2,
  basePrice: 0,
  description: '',
  status: HotelRoomStatus.Available,
  isActive: true,
  displayOrder: 0,
  photos: [] as PhotoWithCover[],
})

/**
 * Both dates are days as text, compared as strings elsewhere. The check-out day itself is free for
 * the next guest's arrival.
 */
export const reservations = table({
  roomId: '',
  guestName: '',
  guestPhone: '',
  guestEmail: '',
  checkInDate: '',
  checkOutDate: '',
  adultsCount: 1,
  childrenCount: 0,
  roomRate: 0,
  discountAmount: 0,
  depositAmount: 0,
  notes: '',
  status: HotelReservationStatus.Confirmed,
  /** Paid at check-out, without the deposit and the room service. */
  settledAmount: 0,
  cancellationReason: '',
})
export type Stay = RowOf<typeof reservations>

export const charges = table({
  reservationId: '',
  chargeType: HotelChargeType.Other,
  description: '',
  quantity: 1,
  unitPrice: 0,
  chargedAt: '',
})
