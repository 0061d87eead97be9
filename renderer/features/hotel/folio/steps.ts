import { HotelReservationStatus as Status } from '@/services/enums/hotel'

/** What the front desk can do with a stay. An unknown status can still be cancelled. */
export const actionsOf = (status: Status) => ({
  canCheckIn: status === Status.Pending || status === Status.Confirmed,
  canCheckOut: status === Status.CheckedIn,
  canCancel: status !== Status.CheckedOut && status !== Status.Cancelled,
})
