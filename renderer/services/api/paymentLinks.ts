import { queryOptions } from '@tanstack/react-query'
import { type PaymentLinkChannel, type PaymentLinkRelatedType, PaymentLinkStatus } from '../enums/paymentLinks'
import { get, getPage, once, path, post, quiet, unwrapped } from '../http/calls'

/** One attempt to send a link, failed or not. */
export interface PaymentLinkDelivery {
  id: string
  channelName: string
  /** As the server used it: a number may stand in its international form. Empty when the user hands the link over. */
  recipient?: string | null
  sentAt: string
  isSuccess: boolean
  errorMessage?: string | null
}

/** A page on which a customer pays by card. */
export interface PaymentLink {
  id: string
  paymentUrl: string
  /** What the business gets, in the link's currency. Nothing else is booked. */
  amount: number
  currency?: string | null
  /** What the card was charged: more than `amount` with the bank's interest, less when the link is under review. */
  paidAmount?: number | null
  paidAt?: string | null
  transactionId?: string | null
  description?: string | null
  status: PaymentLinkStatus
  statusName: string
  relatedTypeName: string
  customerId?: string | null
  customerName?: string | null
  customerPhone?: string | null
  installmentCount?: number | null
  expiresAt?: string | null
  createdAt: string
  /** Rows of a list may lack these two. */
  customerEmail?: string | null
  deliveries?: PaymentLinkDelivery[]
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

interface PaymentLinkFilter {
  search?: string
  status?: string
  customerId?: string
  startDate?: string
  endDate?: string
  page: number
  pageSize: number
}

export interface PaymentLinkSending {
  channel: PaymentLinkChannel
  /** Null for the link's own address, and for a link that the user hands over. */
  recipient: string | null
  /** Null for the usual text. */
  message: string | null
}

export const paymentLinksApi = {
  getAll: (filter: PaymentLinkFilter) => getPage<PaymentLink>('/payment-links', filter),
  getById: (id: string) => unwrapped(get<PaymentLink>(path`/payment-links/${id}`)),
  create: (data: NewPaymentLink, idempotencyKey?: string) =>
    unwrapped(post<PaymentLink>('/payment-links', data, once(idempotencyKey))),
  send: (id: string, data: PaymentLinkSending, idempotencyKey?: string) =>
    unwrapped(post<PaymentLinkDelivery>(path`/payment-links/${id}/send`, data, { ...quiet, ...once(idempotencyKey) })),
  cancel: (id: string, idempotencyKey?: string) =>
    post(path`/payment-links/${id}/cancel`, undefined, { ...once(idempotencyKey), ...quiet }),
}

// Customers pay while nobody looks: neither of the two is ever taken from memory alone.

export const paymentLinkQuery = (id: string) =>
  queryOptions({
    queryKey: ['payment-link-detail', id],
    queryFn: () => paymentLinksApi.getById(id),
    meta: { shows: ['money'] },
    staleTime: 0,
  })

/** What one customer has yet to pay. Somebody without a record is found by the number. */
export const pendingPaymentLinksQuery = (customerId: string | null | undefined, phone: string) =>
  queryOptions({
    queryKey: ['payment-links', 'pending-for-chat', customerId, phone],
    queryFn: async () => {
      const customer = customerId ? { customerId } : { search: phone }
      const status = String(PaymentLinkStatus.Pending)
      return (await paymentLinksApi.getAll({ status, ...customer, page: 1, pageSize: 25 })).items
    },
    meta: { shows: ['money'] },
    staleTime: 0,
  })
