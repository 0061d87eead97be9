import type {
  SupportTicketAuthorType,
  SupportTicketCategory,
  SupportTicketPriority,
  SupportTicketStatus,
} from '../enums/support'
import {
  bytes,
  get,
  getAnswer,
  getPage,
  once,
  patch,
  path,
  post,
  quiet,
  remove,
  thenRefreshPage,
  unwrapped,
  upload,
} from '../http/calls'

export interface SupportTicketAttachment {
  id: string
  fileName: string
  contentType: string
  /** In bytes. */
  fileSize: number
  createdAt?: string | null
  /** Undefined for attachments of the ticket itself. */
  messageId?: string | null
}

/** A file that waits on the server until a ticket or a message names it. */
export interface StagedSupportAttachment extends Pick<SupportTicketAttachment, 'id' | 'fileName' | 'contentType'> {
  /** In bytes. */
  size: number
}

export interface SupportTicketMessage {
  id: string
  body: string
  authorName?: string | null
  authorType: SupportTicketAuthorType
  /** Shown instead of the program's own label, as are all labels from the server. */
  authorTypeLabel?: string | null
  /** True if only the support team sees the message. */
  isInternalNote?: boolean
  createdAt: string
  attachments?: SupportTicketAttachment[] | null
}

export interface SupportTicketStatusChange {
  id: string
  /** Null for the ticket's creation. */
  fromStatus?: SupportTicketStatus | null
  fromStatusLabel?: string | null
  toStatus: SupportTicketStatus
  toStatusLabel?: string | null
  changedByName?: string | null
  changedByType: SupportTicketAuthorType
  changedByTypeLabel?: string | null
  note?: string | null
  createdAt: string
}

/** A ticket as it is sent in lists. */
export interface SupportTicketSummary {
  id: string
  /** The number by which users and the support team refer to the ticket. */
  ticketNumber: string
  subject: string
  status: SupportTicketStatus
  statusLabel?: string | null
  priority: SupportTicketPriority
  priorityLabel?: string | null
  category: SupportTicketCategory
  categoryLabel?: string | null
  tenantName?: string | null
  createdByName?: string | null
  createdByEmail?: string | null
  assignedToUserId?: string | null
  assignedToName?: string | null
  createdAt: string
  lastMessageAt?: string | null
  messageCount?: number
  attachmentCount?: number
  /** Messages that the viewer hasn't read. */
  unreadCount?: number
}

export interface SupportTicket extends SupportTicketSummary {
  description: string
  firstResponseAt?: string | null
  resolvedAt?: string | null
  closedAt?: string | null
  remainingAttachmentSlots?: number | null
  allowedStatusTransitions?: SupportTicketStatus[] | null
  messages?: SupportTicketMessage[] | null
  statusHistory?: SupportTicketStatusChange[] | null
  attachments?: SupportTicketAttachment[] | null
}

export interface NewSupportTicket {
  subject: string
  description: string
  category: SupportTicketCategory
  priority: SupportTicketPriority
  attachmentIds?: string[]
}

export interface NewSupportMessage {
  body: string
  attachmentIds?: string[]
}

/** `dateFrom` and `dateTo` are points in time (ISO, UTC). `status` may hold several statuses, such as "0,4". */
export interface SupportTicketQuery {
  status?: string
  priority?: string
  category?: string
  search?: string
  searchInDescription?: true
  dateFrom?: string
  dateTo?: string
  unreadOnly?: true
  tenantId?: string
  assignedToUserId?: string
  unassignedOnly?: true
  sortBy?: string
  sortDir?: string
  page: number
  pageSize: number
}

interface Counted {
  label?: string | null
  count: number
}

export interface SupportTicketReport {
  totalTickets?: number
  openTickets?: number
  inProgressTickets?: number
  waitingCustomerTickets?: number
  resolvedTickets?: number
  closedTickets?: number
  cancelledTickets?: number
  avgFirstResponseMinutes?: number | null
  avgResolutionMinutes?: number | null
  byStatus?: (Counted & { status: SupportTicketStatus })[]
  byCategory?: (Counted & { category: SupportTicketCategory })[]
  byPriority?: (Counted & { priority: SupportTicketPriority })[]
  byTenant?: { tenantId: string; tenantName?: string | null; count: number; openCount?: number }[]
  /** By days in UTC, "yyyy-MM-dd". */
  daily?: { date: string; created?: number; resolved?: number }[]
}

export interface SupportReportQuery {
  dateFrom?: string
  dateTo?: string
  tenantId?: string
  category?: string
  priority?: string
}

/** Requests that businesses and the support team have in common. */
const ticketCalls = <Message extends NewSupportMessage>(base: string) => ({
  getTickets: (filter: SupportTicketQuery) => getPage<SupportTicketSummary>(base, filter),
  getTicket: (id: string) => unwrapped(get<SupportTicket>(base + path`/${id}`)),
  addMessage: (id: string, message: Message, idempotencyKey: string) =>
    post(base + path`/${id}/messages`, message, once(idempotencyKey)),
  markRead: (id: string) => post(base + path`/${id}/read`, undefined, quiet),
  uploadAttachment: (file: File, signal?: AbortSignal) =>
    unwrapped(upload<StagedSupportAttachment>(`${base}/attachments`, 'file', file, { ...quiet, signal })),
  deleteAttachment: (attachmentId: string) => remove(base + path`/attachments/${attachmentId}`, quiet),
  getAttachmentContent: (id: string, attachmentId: string, download = false) =>
    getAnswer<Blob>(base + path`/${id}/attachments/${attachmentId}/content`, { download }, { ...bytes, ...quiet }),
})

/** The tickets of the own business. */
export const supportTicketsApi = {
  ...ticketCalls('/support/tickets'),
  createTicket: (ticket: NewSupportTicket, idempotencyKey: string) =>
    unwrapped(post<Partial<SupportTicket>>('/support/tickets', ticket, once(idempotencyKey))),
  closeTicket: (id: string) => post(path`/support/tickets/${id}/close`),
  getUnreadCount: () => get<{ count?: number }>('/support/tickets/unread-count'),
}

/** The tickets of every business. */
export const supportTicketsAdminApi = {
  ...ticketCalls<NewSupportMessage & { isInternalNote: boolean }>('/admin/support/tickets'),
  updateStatus: (id: string, change: { status: SupportTicketStatus; note?: string }) =>
    patch(path`/admin/support/tickets/${id}/status`, change),
  updatePriority: (id: string, priority: SupportTicketPriority) =>
    patch(path`/admin/support/tickets/${id}/priority`, { priority }),
  assign: (id: string, assignee: { userId: string | null; name: string | null }) =>
    patch(path`/admin/support/tickets/${id}/assign`, assignee),
  getReport: (filter: SupportReportQuery) =>
    unwrapped(get<SupportTicketReport>('/admin/support/tickets/report', filter)),
  exportReport: (filter: SupportReportQuery) =>
    thenRefreshPage(getAnswer<Blob>('/admin/support/tickets/report/export', filter, { ...bytes, ...quiet })),
}
