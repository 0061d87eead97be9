/*
 * Holds the support tickets and the rules for changing and showing them. Callers fetch a ticket
 * with `getTicket`, which checks that the side may see it, and pass that ticket on to the
 * functions that add messages, change its status or mark it as read. These change the stored row
 * in place. What goes out is built by `summaryFor` and `viewFor`, which leave out internal notes
 * and their files for a business. Both sides share one message list, and the read marks count
 * positions in that full list.
 */
import { randomUUID } from 'node:crypto'
import type { SupportTicketAttachment, SupportTicketMessage } from '@/services/api/supportTickets'
import {
  SupportTicketAuthorType as Author,
  SupportTicketStatus as Status,
  SUPPORT_TICKET_AUTHOR_LABELS,
  SUPPORT_TICKET_CATEGORY_LABELS,
  SUPPORT_TICKET_MAX_ATTACHMENTS,
  SUPPORT_TICKET_PRIORITY_LABELS,
  SUPPORT_TICKET_STATUS_LABELS,
  SUPPORT_TICKET_STATUS_TRANSITIONS,
  SupportTicketCategory,
  SupportTicketPriority,
} from '@/services/enums/support'
import { fullName, type Tenant, tenants, type User } from '../../people'
import { conflict, Refusal } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { linkFiles } from './ticketFiles'

interface StatusChange {
  id: string
  /**
   * Null for the entry that records the opening.
   */
  fromStatus: Status | null
  toStatus: Status
  changedByName: string
  changedByType: Author
  /**
   * Both sides get this text with the ticket's history, so it is no place for internal remarks.
   */
  note: string | null
  createdAt: string
}

/**
 * Messages are stored without their files. Those lie on the ticket with a `messageId`, and
 * `viewFor` puts them back under their message.
 */
type Message = Omit<SupportTicketMessage, 'attachments'>

/** Questions of businesses to the platform's support team. They belong to the platform. */
export const supportTickets = table({
  tenantId: '',
  ticketNumber: '',
  subject: '',
  description: '',
  status: Status.Open,
  priority: SupportTicketPriority.Normal,
  category: SupportTicketCategory.General,
  createdByName: '',
  createdByEmail: '',
  assignedToUserId: null as string | null,
  assignedToName: null as string | null,
  createdAt: '',
  firstResponseAt: null as string | null,
  resolvedAt: null as string | null,
  closedAt: null as string | null,
  messages: [] as Message[],
  attachments: [] as SupportTicketAttachment[],
  statusHistory: [] as StatusChange[],
  /**
   * Number of texts that each side has read: the description is the first text, the messages follow. Owner and staff
   * share one number.
   */
  textsRead: { tenant: 0, admin: 0 },
})
type Ticket = RowOf<typeof supportTickets>

/** One side of a ticket: a business with one of its users. Without `tenant`, the platform. */
export interface Side {
  user: User
  tenant?: Tenant
}

/**
 * The key under which a side's uploads are stored. All users of a business share it, so one
 * colleague can send a file that another has uploaded.
 */
export const ownerOf = ({ tenant }: Side) => tenant?.id ?? 'platform'
const authorOf = ({ tenant }: Side) => (tenant ? Author.Tenant : Author.Admin)

/**
 * A ticket of another business gets the same 404 as an unknown id, so the answer doesn't reveal
 * that it exists. The platform, having no tenant, gets any ticket.
 */
export function getTicket(service: object, { tenant }: Side, id: string) {
  const ticket = supportTickets(service).find(id)
  if (!ticket || (tenant && ticket.tenantId !== tenant.id))
    throw new Refusal(404, 'Destek talebi bulunamadı.', 'TICKET_NOT_FOUND')
  return ticket
}

const now = () => new Date().toISOString()

/**
 * Only files that the side can see count: otherwise the free places would tell a business about the files of internal
 * notes.
 */
const freePlaces = (ticket: Ticket, side: Side) => SUPPORT_TICKET_MAX_ATTACHMENTS - filesFor(ticket, side).length

function attach(service: object, ticket: Ticket, side: Side, ids: readonly string[], place: Partial<Message>) {
  // Checked before `linkFiles`, which marks the files as used: after a refusal here they are still
  // free to be sent again.
  if (ids.length > freePlaces(ticket, side))
    throw conflict('Bir talebe en fazla 5 dosya eklenebilir.', 'ATTACHMENT_LIMIT_EXCEEDED')
  const { id: messageId, createdAt } = place
  const files = linkFiles(service, ownerOf(side), ids)
  // A file sent with the description has no `messageId`. `filesFor` relies on this to show it to
  // both sides.
  ticket.attachments.push(...files.map(file => ({ ...file, messageId, createdAt })))
}

interface NewTicket {
  subject: string
  description: string
  category: SupportTicketCategory
  priority: SupportTicketPriority
  attachmentIds?: readonly string[]
}

export function openTicket(
  service: object,
  side: Side & { tenant: Tenant },
  { attachmentIds = [], ...details }: NewTicket,
  at = now(),
) {
  const ticket = supportTickets(service).draft({})
  // Comes before the ticket is added to the table, so a refused file leaves no ticket behind.
  attach(service, ticket, side, attachmentIds, { createdAt: at })
  // Counts the tickets already stored: the first becomes DT-10001, and with three stored the next
  // is DT-10004. The numbers stay distinct only as long as tickets are never removed.
  const number = 10_001 + supportTickets(service).all.length
  Object.assign(ticket, details, {
    tenantId: side.tenant.id,
    ticketNumber: `DT-${number}`,
    createdByName: fullName(side.user),
    createdByEmail: side.user.email,
    createdAt: at,
  })
  recordStatus(ticket, side, null, null, at)
  return supportTickets(service).add(ticket)
}

/**
 * Reads the new status from the ticket itself, so it must be called after the status has been set.
 */
function recordStatus(ticket: Ticket, side: Side, fromStatus: Status | null, note: string | null, at: string) {
  ticket.statusHistory.push({
    id: randomUUID(),
    fromStatus,
    toStatus: ticket.status,
    changedByName: fullName(side.user),
    changedByType: authorOf(side),
    note,
    createdAt: at,
  })
}

export interface NewMessage {
  body: string
  isInternalNote?: boolean
  attachmentIds?: readonly string[]
}

/** Adds a message. A reply doesn't change the ticket's status. */
export function addMessage(
  service: object,
  ticket: Ticket,
  side: Side,
  { body, isInternalNote = false, attachmentIds = [] }: NewMessage,
  at = now(),
) {
  if (ticket.status === Status.Cancelled)
    throw conflict('İptal edilmiş bir talebe mesaj yazılamaz.', 'TICKET_CANCELLED')
  const id = randomUUID()
  // Can throw, so it runs before the message is pushed. The id is made beforehand because the
  // files need it.
  attach(service, ticket, side, attachmentIds, { id, createdAt: at })
  const authorType = authorOf(side)
  ticket.messages.push({ id, body, isInternalNote, authorType, authorName: fullName(side.user), createdAt: at })
  // Only the first visible reply of the platform sets this time. Internal notes don't count, and
  // `??=` keeps the earlier time on later replies.
  if (authorType === Author.Admin && !isInternalNote) ticket.firstResponseAt ??= at
}

export function changeStatus(ticket: Ticket, side: Side, status: Status, note: string | null = null, at = now()) {
  // The table of transitions holds for both sides alike. A status that isn't listed for the
  // current one is refused before anything changes.
  if (!SUPPORT_TICKET_STATUS_TRANSITIONS[ticket.status].includes(status))
    throw conflict('Bu durum değişikliğine izin verilmiyor.', 'INVALID_STATUS_TRANSITION')
  const before = ticket.status
  ticket.status = status
  // Closing keeps `resolvedAt`, and cancelling leaves both times as they are. Any other status
  // means that work goes on again, so both are cleared: Resolved, Closed, InProgress ends with two
  // nulls.
  if (status === Status.Resolved) ticket.resolvedAt = at
  else if (status === Status.Closed) ticket.closedAt = at
  else if (status !== Status.Cancelled) Object.assign(ticket, { resolvedAt: null, closedAt: null })
  recordStatus(ticket, side, before, note, at)
}

export const assign = (ticket: Ticket, colleague: User | undefined) =>
  Object.assign(ticket, {
    assignedToUserId: colleague?.id ?? null,
    assignedToName: colleague ? fullName(colleague) : null,
  })

export function markRead(ticket: Ticket, { tenant }: Side) {
  // Counts internal notes too, even for a business, because `unreadFor` uses the number as a
  // position in the unfiltered list.
  ticket.textsRead[tenant ? 'tenant' : 'admin'] = 1 + ticket.messages.length
}

/** The messages that a side may read: a business gets no internal notes. */
const messagesFor = ({ messages }: Ticket, { tenant }: Side) =>
  tenant ? messages.filter(message => !message.isInternalNote) : messages

export const filesFor = (ticket: Ticket, side: Side) => {
  // A file is visible if it came with the description or if its message is visible, so files of
  // internal notes stay hidden from a business.
  const seen = new Set(messagesFor(ticket, side).map(({ id }) => id))
  return ticket.attachments.filter(({ messageId }) => !messageId || seen.has(messageId))
}

function unreadFor(ticket: Ticket, side: Side) {
  const read = ticket.textsRead[side.tenant ? 'tenant' : 'admin']
  const own = authorOf(side)
  // The first text is the description, hence the minus one. With three messages and a mark of 2,
  // the description and the first message are read, and the slice starts at the second. A mark of
  // 0 must not become -1, which would take only the last message.
  const unread = ticket.messages
    .slice(Math.max(0, read - 1))
    .filter(({ authorType, isInternalNote }) => authorType !== own && !isInternalNote)
  // The description is written by the business, so it can be unread only for the platform.
  return unread.length + (read === 0 && !side.tenant ? 1 : 0)
}

/** A row of a list. */
export function summaryFor(service: object, ticket: Ticket, side: Side) {
  // Takes the raw lists out of the row, since they would carry internal notes and both read marks
  // to a business. A new private field on the table has to be left out here as well.
  const { messages: _, attachments: _files, statusHistory: _history, textsRead: _read, ...details } = ticket
  const messages = messagesFor(ticket, side)
  return {
    ...details,
    statusLabel: SUPPORT_TICKET_STATUS_LABELS[ticket.status],
    priorityLabel: SUPPORT_TICKET_PRIORITY_LABELS[ticket.priority],
    categoryLabel: SUPPORT_TICKET_CATEGORY_LABELS[ticket.category],
    tenantName: tenants(service).get(ticket.tenantId).name,
    lastMessageAt: messages.at(-1)?.createdAt ?? ticket.createdAt,
    messageCount: messages.length,
    attachmentCount: filesFor(ticket, side).length,
    unreadCount: unreadFor(ticket, side),
  }
}

/** The whole ticket. */
export const viewFor = (service: object, ticket: Ticket, side: Side) => ({
  ...summaryFor(service, ticket, side),
  remainingAttachmentSlots: Math.max(0, freePlaces(ticket, side)),
  allowedStatusTransitions: SUPPORT_TICKET_STATUS_TRANSITIONS[ticket.status],
  attachments: filesFor(ticket, side),
  messages: messagesFor(ticket, side).map(message => ({
    ...message,
    authorTypeLabel: SUPPORT_TICKET_AUTHOR_LABELS[message.authorType],
    attachments: ticket.attachments.filter(({ messageId }) => messageId === message.id),
  })),
  statusHistory: ticket.statusHistory.map(change => ({
    ...change,
    fromStatusLabel: change.fromStatus === null ? null : SUPPORT_TICKET_STATUS_LABELS[change.fromStatus],
    toStatusLabel: SUPPORT_TICKET_STATUS_LABELS[change.toStatus],
    changedByTypeLabel: SUPPORT_TICKET_AUTHOR_LABELS[change.changedByType],
  })),
})
