import type { PaymentLinkRelatedType, PaymentLinkStatus } from '../enums/paymentLinks'
import { once, post, unwrapped } from '../http/calls'

/** A page on which a customer pays by card. */
export interface PaymentLink {
  id: string
  paymentUrl: string
  /** In the link's currency. */
  amount: number
  currency?: string | null
  description?: string | null
  status: PaymentLinkStatus
  customerName?: string | null
  customerPhone?: string | null
}

export interface NewPaymentLink {
  amount: number
  currency: 'TRY'
  description?: string
  relatedType: PaymentLinkRelatedType
  relatedId?: string
  customerId?: string
  customerName?: string
  customerPhone?: string
  customerEmail?: string
  /** Left out for a single payment. */
  installmentCount?: number
  /** One of the two says how long it can be paid. */
  expiresAt?: string
  expiresInHours?: number
}

export const paymentLinksApi = {
  create: (data: NewPaymentLink, idempotencyKey?: string) =>
    unwrapped(post<PaymentLink>('/payment-links', data, once(idempotencyKey))),
}
