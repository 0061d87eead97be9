import { SUPPLIER_QUOTE_STATUS_LABELS as LABELS, SupplierQuoteStatus as Status } from '@/services/enums/purchasing'
import { statusPill } from '@/ui/ToneBadge'

export const OfferStatusBadge = statusPill({
  [Status.Waiting]: ['gray', LABELS[Status.Waiting]],
  [Status.Sent]: ['blue', LABELS[Status.Sent]],
  [Status.Received]: ['green', LABELS[Status.Received]],
  [Status.Selected]: ['purple', LABELS[Status.Selected]],
  [Status.Rejected]: ['red', LABELS[Status.Rejected]],
})
