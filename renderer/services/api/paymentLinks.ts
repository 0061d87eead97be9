import { queryOptions } from '@tanstack/react-query'
import { type PaymentLinkChannel, type PaymentLinkRelatedType, PaymentLinkStatus } from '../enums/paymentLinks'
import { get, getPage, once, path, post, quiet, unwrapped } from '../http/calls'

/** One attempt to send a link, failed or not. */
export interface PaymentLinkDelivery {
  id: string
  channelName: string
  /** As the server used it: a number may be in international form. Null if the user handed over the link. */
  recipient?: string | null
  sentAt: string
  isSuccess: boolean
  errorMessage?: string | null
}

/** A page on which a customer pays by card. */
export interface PaymentLink {
  id: string
  paymentUrl: string
  /** The amount that the business receives, in the link's currency. Only this amount is booked. */
  amount: number
  currency?: string | null
  /** Charged to the card: more than `amount` if the bank added interest, less if the link is under review. */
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
  /** May be missing in lists, as may `deliveries`. */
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
  /** Undefined for a single payment. */
  installmentCount?: number
  /** Either `expiresAt` or `expiresInHours` limits the time in which the link can be paid. */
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
  /** Null to use the link's own address, or if the user hands over the link. */
  recipient: string | null
  /** Null for the default text. */
  message: string | null
}

export const paymentLinksApi = {
  getAll: (filter: PaymentLinkFilter) => getPage<PaymentLink>('/payment-links', filter),
  getById: (id: string) => unwrapped(get<PaymentLink>(path`/payment-links/${id}`)),
  create: (data: NewPaymentLink, idempotencyKey: string) =>
    unwrapped(post<PaymentLink>('/payment-links', data, once(idempotencyKey))),
  send: (id: string, data: PaymentLinkSending, idempotencyKey: string) =>
    unwrapped(post<PaymentLinkDelivery>(path`/payment-links/${id}/send`, data, { ...quiet, ...once(idempotencyKey) })),
  cancel: (id: string, idempotencyKey: string) =>
    post(path`/payment-links/${id}/cancel`, undefined, { ...once(idempotencyKey), ...quiet }),
}

// Customers can pay at any time, so both queries below always fetch again.

export const paymentLinkQuery = (id: string) =>
  queryOptions({
    queryKey: ['payment-link-detail', id],
    queryFn: () => paymentLinksApi.getById(id),
    meta: { shows: ['money'] },
    staleTime: 0,
  })

/** Links that a customer hasn't paid yet. A person without a customer record is found by phone number. */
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
