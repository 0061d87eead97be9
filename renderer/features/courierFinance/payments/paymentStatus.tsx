/*
 * Defines two status badges that share their tones and differ in their labels.
 */
import { COURIER_PAYMENT_STATUS_LABELS, CourierPaymentStatus as Status } from '@/services/enums/courierFinance'
import { type BadgeTone, labelledPill } from '@/ui/ToneBadge'

/**
 * `satisfies` makes a status without a tone a type error.
 */
const TONES = {
  [Status.Pending]: 'amber',
  [Status.Approved]: 'green',
  [Status.Paid]: 'blue',
  [Status.Failed]: 'red',
  [Status.PartiallyPaid]: 'orange',
} satisfies Record<Status, BadgeTone>

/**
 * `paymentStatusOf` returns a status it doesn't know as plain text, so `String` is given to label
 * such values.
 */
export const CourierPaymentStatusBadge = labelledPill(COURIER_PAYMENT_STATUS_LABELS, TONES, { unknownLabel: String })

/** For the accounting page, whose texts are written without Turkish letters. */
export const PayoutStatusBadge = labelledPill(
  {
    [Status.Pending]: 'Bekliyor',
    [Status.Approved]: 'Onaylandi',
    [Status.Paid]: 'Odendi',
    [Status.Failed]: 'Basarisiz',
    [Status.PartiallyPaid]: 'Kismi Odendi',
  },
  TONES,
  { unknownLabel: String },
)
