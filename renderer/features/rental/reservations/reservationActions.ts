import type { RentalReservation } from '@/services/api/rentacar'
import { RentalReservationStatus as Status } from '@/services/enums/rentacar'
import { sumMoney } from '@/utils/money'

/** Never below 0: damage and extra kilometres are paid on top of the total. */
export const amountDue = ({ grandTotal, paidAmount }: RentalReservation) =>
  Math.max(0, sumMoney([grandTotal, -paidAmount]))

/** A step that only changes the status. */
interface Step {
  label: string
  to: Status
}

interface ReservationActions {
  /** The next hand-over of the vehicle, which needs more data than a status. */
  handover?: 'checkout' | 'checkin'
  steps: readonly Step[]
  /** Payments and drivers can still be added. */
  canAdd: boolean
  canCancel: boolean
}

/** The possible actions on a reservation. Once the vehicle has left, only the owner can cancel. */
export function reservationActions(status: Status, isOwner: boolean): ReservationActions {
  switch (status) {
    case Status.Draft:
      return { steps: [{ label: 'Onayla', to: Status.Confirmed }], canAdd: true, canCancel: true }
    case Status.Confirmed:
      return {
        handover: 'checkout',
        steps: [{ label: 'Gelmedi', to: Status.NoShow }],
        canAdd: true,
        canCancel: true,
      }
    case Status.CheckedOut:
      return { handover: 'checkin', steps: [], canAdd: true, canCancel: isOwner }
    case Status.Returned:
      return { steps: [{ label: 'Tamamla', to: Status.Completed }], canAdd: true, canCancel: false }
    case Status.Completed:
      return { steps: [], canAdd: true, canCancel: false }
    default:
      return { steps: [], canAdd: false, canCancel: false }
  }
}
