/**
 * Defines the numeric codes for hotel rooms, reservations, payments and extra charges, with a
 * Turkish label table for each enum. A code is looked up directly as the key of its table, and
 * `satisfies` stops the build when an enum member has no label. The codes overlap between enums,
 * so a number means something only together with its enum.
 */
export enum HotelRoomStatus {
  Available = 0,
  Occupied = 1,
  Reserved = 2,
  Cleaning = 3,
  UnderMaintenance = 4,
  OutOfService = 5,
}

export const HOTEL_ROOM_STATUS_LABELS = {
  [HotelRoomStatus.Available]: 'Müsait',
  [HotelRoomStatus.Occupied]: 'Dolu',
  [HotelRoomStatus.Reserved]: 'Rezerve',
  [HotelRoomStatus.Cleaning]: 'Temizlik',
  [HotelRoomStatus.UnderMaintenance]: 'Bakım',
  [HotelRoomStatus.OutOfService]: 'Servis Dışı',
} satisfies Record<HotelRoomStatus, string>

/**
 * Do not mix these with room codes: 2 is CheckedIn here ('Giriş Yapıldı') but Reserved for a room
 * ('Rezerve').
 */
export enum HotelReservationStatus {
  Pending = 0,
  Confirmed = 1,
  CheckedIn = 2,
  CheckedOut = 3,
  Cancelled = 4,
  NoShow = 5,
}

export const HOTEL_RESERVATION_STATUS_LABELS = {
  [HotelReservationStatus.Pending]: 'Bekliyor',
  [HotelReservationStatus.Confirmed]: 'Onaylandı',
  [HotelReservationStatus.CheckedIn]: 'Giriş Yapıldı',
  [HotelReservationStatus.CheckedOut]: 'Çıkış Yapıldı',
  [HotelReservationStatus.Cancelled]: 'İptal',
  [HotelReservationStatus.NoShow]: 'Gelmedi',
} satisfies Record<HotelReservationStatus, string>

/**
 * Unpaid is 0, so a truth test cannot tell it from an absent status.
 */
export enum HotelPaymentStatus {
  Unpaid = 0,
  Partial = 1,
  Paid = 2,
}

export const HOTEL_PAYMENT_STATUS_LABELS = {
  [HotelPaymentStatus.Unpaid]: 'Ödenmedi',
  [HotelPaymentStatus.Partial]: 'Kısmi',
  [HotelPaymentStatus.Paid]: 'Ödendi',
} satisfies Record<HotelPaymentStatus, string>

export enum HotelChargeType {
  RoomService = 0,
  MiniBar = 1,
  Restaurant = 2,
  Laundry = 3,
  Other = 4,
}

/**
 * Whole-number keys are listed in ascending order, so Other, having the highest code, stays last
 * in lists built from this table.
 */
export const HOTEL_CHARGE_TYPE_LABELS = {
  [HotelChargeType.RoomService]: 'Oda Servisi',
  [HotelChargeType.MiniBar]: 'Mini Bar',
  [HotelChargeType.Restaurant]: 'Restoran',
  [HotelChargeType.Laundry]: 'Çamaşırhane',
  [HotelChargeType.Other]: 'Diğer',
} satisfies Record<HotelChargeType, string>
