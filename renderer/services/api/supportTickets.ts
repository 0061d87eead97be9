import { get } from '../http/calls'

export const supportTicketsApi = {
  getUnreadCount: () => get<{ count?: number }>('/support/tickets/unread-count'),
}
