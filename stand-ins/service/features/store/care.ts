/*
 * Keeps a business's support tickets, product questions, product reviews and restaurant reviews in
 * tables looked up by tenant, and registers the routes that list, answer and moderate them. Ticket
 * messages are appended by one writer: a shopper's message also raises the unread count, a
 * business reply marks the ticket as answered, and opening the ticket sets the count back to zero.
 * The lists run through selectRows first and pageOf second, so a page is cut from rows already
 * selected. Both kinds of review share one helper that sets a reply and its time together.
 */
import { randomUUID } from 'node:crypto'
import {
  CUSTOMER_TICKET_STATUS_LABELS,
  CustomerTicketPriority,
  CustomerTicketStatus as Status,
} from '@/services/enums/store'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, Refusal } from '../../refusal'
import { type RowOf, table } from '../../tables'

interface Message {
  id: string
  senderType: number
  senderName: string
  message: string
  attachmentUrl?: string
  createdAt: string
}

/** Shoppers' tickets to the business, each with its messages. */
export const customerTickets = table({
  ticketNo: '',
  status: Status.Open,
  priority: CustomerTicketPriority.Normal,
  subject: '',
  category: 'Sipariş',
  customerName: '',
  customerPhone: '',
  createdAt: '',
  unreadForTenant: 0,
  messages: [] as Message[],
})
type Ticket = RowOf<typeof customerTickets>

const BUSINESS = 1
const SHOPPER = 0

/**
 * Appends to the ticket's own message array. The sender's name starts as the customer's, and
 * details is spread last so that a caller can replace it, as the business reply does with the
 * user's full name.
 */
function write(ticket: Ticket, senderType: number, message: string, details: Partial<Message> = {}) {
  const createdAt = new Date().toISOString()
  ticket.messages.push({
    id: randomUUID(),
    senderType,
    senderName: ticket.customerName,
    message,
    createdAt,
    ...details,
  })
}

/**
 * Raises the count by one per shopper message, so it tells how many have arrived since the ticket
 * was last opened. Business replies call write directly and leave the count alone.
 */
export function shopperWrites(ticket: Ticket, message: string, details: Partial<Message> = {}) {
  write(ticket, SHOPPER, message, details)
  ticket.unreadForTenant++
}

/**
 * The number comes from how many tickets the tenant already has: none gives MT-1001, three give
 * MT-1004. details is spread after it and may replace the number or the time. The first message
 * goes through shopperWrites, so a new ticket counts as unread.
 */
export function openTicket(tenant: Tenant, details: Partial<Ticket>, message: string, more: Partial<Message> = {}) {
  const ticket = customerTickets(tenant).add({
    ticketNo: `MT-${1001 + customerTickets(tenant).all.length}`,
    createdAt: new Date().toISOString(),
    ...details,
  })
  shopperWrites(ticket, message, more)
  return ticket
}

/**
 * Leaves the messages out and derives the last one's time and first 80 characters instead. A
 * ticket without messages gets undefined for both.
 */
const summary = ({ messages, ...ticket }: Ticket) => ({
  ...ticket,
  statusName: CUSTOMER_TICKET_STATUS_LABELS[ticket.status],
  lastMessagePreview: messages.at(-1)?.message.slice(0, 80),
  lastMessageAt: messages.at(-1)?.createdAt,
})

const closed = (errorCode: string) => conflict('Bu talep kapatılmış.', errorCode)

feature({
  module: 'online_orders',
  routes: [
    get('/customer-support-tickets', ({ tenant, query }) => {
      // Rows are summarised before they are selected because lastMessageAt, the date used below,
      // exists only on the summary.
      const rows = customerTickets(tenant).all.map(summary)
      const search = ['ticketNo', 'subject', 'customerName', 'customerPhone'] as const
      return pageOf(selectRows(rows, query, { search, date: 'lastMessageAt' }), query)
    }),
    get('/customer-support-tickets/:id', ({ tenant }, id) => {
      const ticket = customerTickets(tenant).get(id)
      // Cleared before the summary is built, so this response already shows zero unread messages.
      ticket.unreadForTenant = 0
      return { ticket: summary(ticket), messages: ticket.messages }
    }),
    post('/customer-support-tickets/:id/messages', ({ tenant, user, body }, id) => {
      const ticket = customerTickets(tenant).get(id)
      // Checked before anything is written, so a refused reply leaves the closed ticket as it was.
      if (ticket.status === Status.Closed) throw closed('TICKET_CLOSED_TENANT_REPLY')
      // textOf runs while the arguments are evaluated, so a blank message throws before write
      // appends anything and before the status changes.
      write(ticket, BUSINESS, textOf(body, 'message', 'MESSAGE_REQUIRED'), { senderName: fullName(user) })
      ticket.status = Status.Answered
    }),
    put('/customer-support-tickets/:id/status', ({ tenant, body }, id) => {
      const ticket = customerTickets(tenant).get(id)
      const status = body.number('status')
      // Closing is final: a closed ticket accepts only the closed status again, which still lets
      // its priority change.
      if (ticket.status === Status.Closed && status !== Status.Closed) throw closed('TICKET_CLOSED_REOPEN')
      // The current priority is handed over as the fallback, so a request can change the status
      // alone.
      Object.assign(ticket, { status, priority: body.number('priority', ticket.priority) })
    }),
    get('/settings/attachment-hosts', () => ({})),
  ],
})

/**
 * Returns the trimmed text. Text made only of spaces is refused like an empty one, with the error
 * code of the calling route.
 */
function textOf(body: Call['body'], name: string, errorCode: string) {
  const text = body.text(name, '').trim()
  if (!text) throw new Refusal(400, 'Metin boş bırakılamaz.', errorCode)
  return text
}

export const productQuestions = table({
  displayName: '',
  productName: '',
  question: '',
  answer: null as string | null,
  answeredAt: null as string | null,
  isApproved: false,
  isPublished: false,
  rejectReason: null as string | null,
  createdAt: '',
})
type Question = RowOf<typeof productQuestions>

/**
 * The filters overlap: a question that has neither an answer nor approval is both pending and
 * unapproved. An answer alone doesn't make a question published.
 */
const QUESTION_FILTERS: Record<string, (question: Question) => boolean> = {
  all: () => true,
  pending: ({ answer }) => !answer,
  unapproved: ({ isApproved }) => !isApproved,
  published: ({ isApproved, isPublished }) => isApproved && isPublished,
}

/**
 * Showing a question also approves it, while hiding it keeps the approval it had. With isShown
 * true both flags become true; with false an approved question stays approved but unpublished.
 */
const showQuestion = (question: Question, isShown: boolean) =>
  Object.assign(question, { isPublished: isShown, isApproved: isShown || question.isApproved })

feature({
  module: 'online_orders',
  routes: [
    get('/product-questions', ({ tenant, query }) => {
      // A filter value that isn't in the map matches no row, rather than falling back to the full
      // list.
      const filters = { filter: (row: Question, value: string) => QUESTION_FILTERS[value]?.(row) ?? false }
      return pageOf(selectRows(productQuestions(tenant).all, query, { filters, date: 'createdAt' }), query)
    }),
    post('/product-questions/:id/answer', ({ tenant, body }, id) => {
      const question = productQuestions(tenant).get(id)
      question.answer = textOf(body, 'answer', 'ANSWER_REQUIRED')
      question.answeredAt = new Date().toISOString()
      // Without the publish flag the question ends up unpublished, while an approval given earlier
      // stays.
      showQuestion(question, body.flag('publish', false))
    }),
    post('/product-questions/:id/publish', ({ tenant, body }, id) => {
      showQuestion(productQuestions(tenant).get(id), body.flag('publish'))
    }),
    post('/product-questions/:id/reject', ({ tenant, body }, id) => {
      const rejectReason = body.textOrNull('reason')
      // Both flags are cleared together, so a rejected question can't remain published. An answer
      // already given is kept.
      productQuestions(tenant).change(id, { isApproved: false, isPublished: false, rejectReason })
    }),
  ],
})

export const productReviews = table({
  rating: 5,
  displayName: '',
  orderId: '',
  productName: '',
  comment: '',
  isApproved: true,
  isHidden: false,
  tenantReply: null as string | null,
  tenantReplyAt: null as string | null,
  createdAt: '',
})
type Review = RowOf<typeof productReviews>

/**
 * A review that is neither approved nor hidden matches neither visible nor hidden, since hidden
 * looks at its own flag alone. It still appears under all.
 */
const REVIEW_FILTERS: Record<string, (review: Review) => boolean> = {
  all: () => true,
  visible: ({ isApproved, isHidden }) => isApproved && !isHidden,
  hidden: ({ isHidden }) => isHidden,
  unanswered: ({ tenantReply }) => !tenantReply,
}

/**
 * A null reply makes the time null too, so removing a reply leaves no stale date behind.
 */
const replyOf = (reply: string | null) => ({
  tenantReply: reply,
  tenantReplyAt: reply && new Date().toISOString(),
})

feature({
  module: 'online_orders',
  routes: [
    get('/product-reviews', ({ tenant, query }) => {
      const filters = { filter: (row: Review, value: string) => REVIEW_FILTERS[value]?.(row) ?? false }
      return pageOf(selectRows(productReviews(tenant).all, query, { filters, date: 'createdAt' }), query)
    }),
    post('/product-reviews/:id/reply', ({ tenant, body }, id) => {
      productReviews(tenant).change(id, replyOf(body.textOrNull('reply')))
    }),
    post('/product-reviews/:id/hide', ({ tenant, body }, id) => {
      productReviews(tenant).change(id, { isHidden: body.flag('hide') })
    }),
    post('/product-reviews/:id/approve', ({ tenant, body }, id) => {
      const isApproved = body.flag('approve')
      // Approving also lifts a hide, so the review becomes visible at once. Withdrawing approval
      // leaves isHidden unchanged.
      productReviews(tenant).change(id, isApproved ? { isApproved, isHidden: false } : { isApproved })
    }),
  ],
})

/** Reviews by guests who ordered through the restaurants' marketplace. */
export const restaurantReviews = table({
  rating: 5,
  comment: '',
  displayName: '',
  orderNo: '',
  tenantReply: null as string | null,
  tenantReplyAt: null as string | null,
  createdAt: '',
  isHidden: false,
  isReported: false,
  reportReason: null as string | null,
})

feature({
  module: 'qr-menu',
  routes: get('/restaurant-reviews', ({ tenant, query }) => {
    const all = restaurantReviews(tenant).all
    // The figures below leave hidden reviews out and ignore the query, so they stay the same
    // whichever filter or page is asked for. The list itself starts from all reviews, hidden ones
    // included.
    const shown = all.filter(({ isHidden }) => !isHidden)
    const filters = {
      onlyUnreplied: ({ tenantReply }: { tenantReply: string | null }) => !tenantReply,
      onlyReported: ({ isReported }: { isReported: boolean }) => isReported,
    }
    return {
      ...pageOf(selectRows(all, query, { filters, date: 'createdAt' }), query),
      average: shown.length > 0 ? shown.reduce((sum, { rating }) => sum + rating, 0) / shown.length : null,
      distribution: Object.fromEntries(
        [1, 2, 3, 4, 5].map(rating => [rating, shown.filter(review => review.rating === rating).length]),
      ),
    }
  }),
})

feature({
  for: ['SalonOwner'],
  routes: [
    put('/restaurant-reviews/:id/reply', ({ tenant, body }, id) => {
      // A blank reply is refused here, unlike the product review route, which accepts null to
      // clear one. Removal has its own route below.
      restaurantReviews(tenant).change(id, replyOf(textOf(body, 'reply', 'REPLY_REQUIRED')))
    }),
    del('/restaurant-reviews/:id/reply', ({ tenant }, id) => {
      restaurantReviews(tenant).change(id, replyOf(null))
    }),
    post('/restaurant-reviews/:id/report', ({ tenant, body }, id) => {
      restaurantReviews(tenant).change(id, { isReported: true, reportReason: body.text('reason') })
    }),
  ],
})
