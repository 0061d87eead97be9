import { feature, get } from '../../feature'
import { table } from '../../tables'

/** What a business asked the platform's support team. */
export const supportTickets = table({ subject: '', hasUnreadReply: false })

feature({
  module: 'support_tickets',
  routes: get('/support/tickets/unread-count', ({ tenant }) => ({
    count: supportTickets(tenant).all.filter(ticket => ticket.hasUnreadReply).length,
  })),
})
