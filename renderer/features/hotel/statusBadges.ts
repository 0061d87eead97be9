import {
  HOTEL_PAYMENT_STATUS_LABELS,
  HOTEL_RESERVATION_STATUS_LABELS,
  HOTEL_ROOM_STATUS_LABELS,
  HotelPaymentStatus,
  HotelReservationStatus,
  HotelRoomStatus,
} from '@/services/enums/hotel'
import { labelledPill } from '@/ui/ToneBadge'

const unknown = { unknownLabel: () => '-' }

export const RoomStatusBadge = labelledPill(
  HOTEL_ROOM_STATUS_LABELS,
  {
    [HotelRoomStatus.Available]: 'green',
    [HotelRoomStatus.Occupied]: 'red',
    [HotelRoomStatus.Reserved]: 'blue',
    [HotelRoomStatus.Cleaning]: 'amber',
    [HotelRoomStatus.UnderMaintenance]: 'orange',
    [HotelRoomStatus.OutOfService]: 'gray',
  },
  unknown,
)

export const StayStatusBadge = labelledPill(
  HOTEL_RESERVATION_STATUS_LABELS,
  {
    [HotelReservationStatus.Pending]: 'gray',
    [HotelReservationStatus.Confirmed]: 'blue',
    [HotelReservationStatus.CheckedIn]: 'green',
    [HotelReservationStatus.CheckedOut]: 'gray',
    [HotelReservationStatus.Cancelled]: 'red',
    [HotelReservationStatus.NoShow]: 'orange',
  },
  unknown,
)

export const StayPaymentBadge = labelledPill(
  HOTEL_PAYMENT_STATUS_LABELS,
  {
    [HotelPaymentStatus.Unpaid]: 'red',
    [HotelPaymentStatus.Partial]: 'amber',
    [HotelPaymentStatus.Paid]: 'green',
  },
  unknown,
)
