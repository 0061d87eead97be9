import type { PaymentLink } from '@/services/api/paymentLinks'
import { PaymentLinkStatus as Status } from '@/services/enums/paymentLinks'
import { toKurus } from '@/utils/money'

type Dues = Pick<PaymentLink, 'amount' | 'paidAmount'>

export const canSendPaymentLink = ({ status }: Pick<PaymentLink, 'status'>) => status === Status.Pending

export const canCancelPaymentLink = ({ status }: Pick<PaymentLink, 'status'>) =>
  status === Status.Pending || status === Status.UnderReview

/**
 * Whether the card was charged another sum than the business gets: more for the bank's interest, less when something went
 * wrong. Both differ by a kuruş at least.
 */
export function paidDifference({ amount, paidAmount }: Dues): 'interest' | 'shortfall' | undefined {
  if (paidAmount == null || toKurus(paidAmount) === toKurus(amount)) return
  return paidAmount > amount ? 'interest' : 'shortfall'
}
