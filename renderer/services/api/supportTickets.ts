import { get, path, post } from '../http/calls'

export interface SupportTicket {
  id: string
  /** Messages that the viewer hasn't read. */
  unreadCount?: number
}

const ticketCalls = (base: string) => ({
  getTicket: (id: string) => get<SupportTicket>(base + path`/${id}`),
  markRead: (id: string) => post(base + path`/${id}/read`),
})

/** The tickets of the own business. */
export const supportTicketsApi = {
  ...ticketCalls('/support/tickets'),
  getUnreadCount: () => get<{ count?: number }>('/support/tickets/unread-count'),
}

/** The tickets of every business. */
export const supportTicketsAdminApi = ticketCalls('/admin/support/tickets')
