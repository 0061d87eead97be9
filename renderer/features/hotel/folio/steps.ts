import type { HotelCharge, HotelReservation } from '@/services/api/hotel'
import { HotelReservationStatus as Status } from '@/services/enums/hotel'
import { sumMoney } from '@/utils/money'

/** What the front desk can do with a stay. An unknown status can still be cancelled. */
export const actionsOf = (status: Status) => ({
  canCheckIn: status === Status.Pending || status === Status.Confirmed,
  canCheckOut: status === Status.CheckedIn,
  canCancel: status !== Status.CheckedOut && status !== Status.Cancelled,
})

/** Whether the guest's account accepts no further charges. */
export const isAccountClosed = (status: Status) =>
  status === Status.CheckedOut || status === Status.Cancelled || status === Status.NoShow

/** `paidAmount` includes the deposit. */
export const amountDue = ({ grandTotal, paidAmount = 0 }: Pick<HotelReservation, 'grandTotal' | 'paidAmount'>) =>
  sumMoney([grandTotal, -paidAmount])

/** Once the guest has left, the bill must not fall below the amount collected for it. */
export const canDelete = ({ amount = 0 }: Pick<HotelCharge, 'amount'>, stay: HotelReservation) =>
  stay.status !== Status.CheckedOut || amount <= amountDue(stay)
