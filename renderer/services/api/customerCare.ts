/*
 * Lets the business handle what shoppers send: support tickets, product questions and reviews.
 * Each group has an API object whose lists come in pages and whose changes are small requests on a
 * single record. A ticket is fetched directly with its messages, whereas a single question or
 * review is looked up in its list. Only tickets and the attachment hosts have React Query options
 * here.
 */
import { queryOptions } from '@tanstack/react-query'
import type { CustomerTicketPriority, CustomerTicketStatus } from '../enums/store'
import { get, getPage, once, path, post, put } from '../http/calls'
import { type AskedPage, fetchAll, findRecord } from '../lists'

/** A question of a shopper to the business. */
export interface CustomerTicket {
  id: string
  ticketNo: string
  status: CustomerTicketStatus
  statusName?: string | null
  subject: string
  customerName?: string | null
  createdAt: string
  /** Only in lists, as are `lastMessagePreview` and `lastMessageAt`. */
  unreadForTenant?: number
  lastMessagePreview?: string | null
  lastMessageAt?: string | null
  /** Only with the conversation, as are `category` and `customerPhone`. */
  priority?: CustomerTicketPriority
  category?: string | null
  customerPhone?: string | null
}

export interface CustomerTicketMessage {
  id: string
  /** 1 for messages from the business. */
  senderType: number
  senderName?: string | null
  message: string
  attachmentUrl?: string | null
  createdAt: string
}

/**
 * Only the ticket is sure to be there after `customerTicketQuery`, which doesn't check the
 * messages. Treat missing messages as an empty conversation.
 */
interface TicketConversation {
  ticket: CustomerTicket
  messages?: CustomerTicketMessage[]
}

/**
 * The status is required even if only the priority changes, so pass the current one along.
 */
export interface TicketChange {
  status: CustomerTicketStatus
  priority?: CustomerTicketPriority
}

const ticketPath = (id: string) => path`/customer-support-tickets/${id}`

export const customerTicketsApi = {
  list: (filter: AskedPage & { status?: string; search?: string }) =>
    getPage<CustomerTicket>('/customer-support-tickets', filter),
  get: (id: string) => get<TicketConversation>(ticketPath(id)),
  reply: (id: string, message: string, idempotencyKey: string) =>
    post(`${ticketPath(id)}/messages`, { message }, once(idempotencyKey)),
  update: (id: string, change: TicketChange) => put(`${ticketPath(id)}/status`, change),
}

/**
 * A ticket reopened within 10 seconds is shown from the cache without a new request. After that,
 * mounting a component fetches it again.
 */
export const customerTicketQuery = (id: string) =>
  queryOptions({
    queryKey: ['customer-support-ticket', id],
    // An answer without a ticket becomes an error, so screens get React Query's error state
    // instead of a success with nothing to show. Components can then read `data.ticket` without a
    // check of their own.
    async queryFn() {
      const conversation = await customerTicketsApi.get(id)
      if (!conversation?.ticket) throw new Error('The ticket is gone')
      return conversation
    },
    meta: { shows: ['store'] },
    staleTime: 10_000,
  })

/** Servers from which files sent by shoppers may be opened. */
export const attachmentHostsQuery = queryOptions({
  queryKey: ['attachment-hosts'],
  // The list is typed as unknown, so check that it is an array of texts before comparing hosts
  // with it. The answer stays fresh for 30 * 60,000 ms, which is half an hour.
  queryFn: () => get<{ allowedHosts?: unknown }>('/settings/attachment-hosts'),
  meta: { shows: [] },
  staleTime: 30 * 60_000,
})

/** A shopper's question about a product. The product's page shows it only once it is approved and published. */
export interface ProductQuestion {
  id: string
  displayName?: string | null
  productName?: string | null
  question: string
  answer?: string | null
  answeredAt?: string | null
  isApproved?: boolean
  isPublished?: boolean
  rejectReason?: string | null
  createdAt: string
}

const questionPath = (id: string) => path`/product-questions/${id}`

export const productQuestionsApi = {
  list: (filter: AskedPage & { filter: string }) => getPage<ProductQuestion>('/product-questions', filter),
  // Searches the pages of the list for the id, so the effort can grow with the number of
  // questions. The filter has to be 'all': a narrower one could leave out the question that is
  // wanted.
  getById: (id: string) =>
    findRecord(
      fetchAll((page, pageSize) => productQuestionsApi.list({ filter: 'all', page, pageSize })),
      question => question.id === id,
    ),
  // Carries the answer and the decision to publish in one request. With `publish` false, the
  // answer is sent without asking for publication, which `publish` can do later.
  answer: (id: string, answer: string, publish: boolean) => post(`${questionPath(id)}/answer`, { answer, publish }),
  publish: (id: string, publish: boolean) => post(`${questionPath(id)}/publish`, { publish }),
  reject: (id: string, reason: string | null) => post(`${questionPath(id)}/reject`, { reason }),
}

/** A review by a shopper who bought the product. */
export interface ProductReview {
  id: string
  rating: number
  displayName?: string | null
  orderId: string
  productName?: string | null
  comment?: string | null
  isApproved?: boolean
  isHidden?: boolean
  tenantReply?: string | null
  tenantReplyAt?: string | null
  createdAt: string
}

const reviewPath = (id: string) => path`/product-reviews/${id}`

export const productReviewsApi = {
  list: (filter: AskedPage & { filter: string }) => getPage<ProductReview>('/product-reviews', filter),
  // Looks through the list as the questions do, again with the filter 'all' so that the state of a
  // review doesn't keep it from being found.
  getById: (id: string) =>
    findRecord(
      fetchAll((page, pageSize) => productReviewsApi.list({ filter: 'all', page, pageSize })),
      review => review.id === id,
    ),
  /** Null deletes the reply. */
  reply: (id: string, reply: string | null) => post(`${reviewPath(id)}/reply`, { reply }),
  // The flag is the wanted state, not a switch: true asks to hide the review and false to show it.
  // Repeating a call therefore asks for the same state again, and `approve` works alike.
  hide: (id: string, hide: boolean) => post(`${reviewPath(id)}/hide`, { hide }),
  approve: (id: string, approve: boolean) => post(`${reviewPath(id)}/approve`, { approve }),
}
