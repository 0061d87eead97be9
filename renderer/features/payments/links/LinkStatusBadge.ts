import { PAYMENT_LINK_STATUS_LABELS, PaymentLinkStatus } from '@/services/enums/paymentLinks'
import { labelledPill } from '@/ui/ToneBadge'

export const LinkStatusBadge = labelledPill(
  PAYMENT_LINK_STATUS_LABELS,
  {
    [PaymentLinkStatus.Pending]: 'amber',
    [PaymentLinkStatus.Paid]: 'green',
    [PaymentLinkStatus.Expired]: 'gray',
    [PaymentLinkStatus.Cancelled]: 'red',
    [PaymentLinkStatus.Failed]: 'red',
    [PaymentLinkStatus.UnderReview]: 'orange',
  },
  { wraps: true },
)
