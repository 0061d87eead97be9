/*
 * Connects the ticket functions to HTTP for the two sides of a support ticket. The shared routes
 * are registered twice, under a business path and under an administrator path, and differ only in
 * the `Side` that each call is turned into. That side goes into every lookup and view, and decides
 * which tickets, messages and files come back. Opening a ticket is left to businesses, while
 * priority, assignment and reports are left to the platform.
 */
import { SupportTicketPriority, SupportTicketStatus } from '@/services/enums/support'
import type { Call } from '../../call'
import { del, feature, get, patch, post, type Route } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { users } from '../../people'
import { Refusal } from '../../refusal'
import {
  addMessage,
  assign,
  changeStatus,
  filesFor,
  getTicket,
  markRead,
  openTicket,
  ownerOf,
  type Side,
  summaryFor,
  supportTickets,
  viewFor,
} from './supportTickets'
import { discardFile, receiveFile, sendFile } from './ticketFiles'
import { exportReport, reportOf } from './ticketReport'

/** The tickets that a list or a report asks for, in its order. */
function selectTickets({ service, query }: Call, side: Side) {
  const { tenant } = side
  const own = supportTickets(service).all.filter(ticket => !tenant || ticket.tenantId === tenant.id)
  // Rows are built before the selection because search and filters use computed values such as
  // `tenantName` and `unreadCount`.
  const rows = own.map(ticket => summaryFor(service, ticket, side))
  const inTexts = query.get('searchInDescription') === 'true'
  return selectRows(rows, query, {
    search: [
      'ticketNumber',
      'subject',
      ...(tenant ? [] : ['tenantName' as const]),
      ...(inTexts ? ['description' as const] : []),
    ],
    date: 'createdAt',
    filters: {
      // Takes several codes at once: "1,3" keeps tickets with status 1 or 3. The codes are
      // compared as text, since the query holds text.
      status: ({ status }, wanted) => wanted.split(',').includes(String(status)),
      // Lets every row pass: the parameter widens the search above and doesn't narrow the list.
      searchInDescription: () => true,
      unreadOnly: ({ unreadCount }) => unreadCount > 0,
      unassignedOnly: ({ assignedToUserId }) => !assignedToUserId,
    },
  })
}

/** Routes that businesses and the platform's team share. */
const sharedRoutes = (base: string, sideOf: (call: Call) => Side): Route[] => [
  get(base, call => pageOf(selectTickets(call, sideOf(call)), call.query)),
  get(`${base}/:id`, (call, id) => {
    const side = sideOf(call)
    return viewFor(call.service, getTicket(call.service, side, id), side)
  }),
  post(`${base}/:id/messages`, (call, id) => {
    const [{ service, body }, side] = [call, sideOf(call)]
    // The flag is read only for the platform. A business that sends it still writes an ordinary
    // message.
    addMessage(service, getTicket(service, side, id), side, {
      body: body.text('body'),
      isInternalNote: !side.tenant && body.flag('isInternalNote', false),
      attachmentIds: body.texts('attachmentIds', []),
    })
  }),
  post(`${base}/:id/read`, (call, id) => {
    const side = sideOf(call)
    markRead(getTicket(call.service, side, id), side)
  }),
  post(`${base}/attachments`, call => receiveFile(call, ownerOf(sideOf(call)))),
  del(`${base}/attachments/:id`, (call, id) => discardFile(call.service, ownerOf(sideOf(call)), id)),
  get(`${base}/:id/attachments/:fileId/content`, (call, id, fileId) => {
    const side = sideOf(call)
    // Looks only among the files that this side may see on this ticket. `sendFile` doesn't check
    // that itself, so the id from the path must not be handed to it directly.
    const file = filesFor(getTicket(call.service, side, id), side).find(file => file.id === fileId)
    return sendFile(call.service, file?.id ?? '', call.query.get('download') === 'true')
  }),
]

feature({
  module: 'support_tickets',
  routes: [
    ...sharedRoutes('/support/tickets', ({ user, tenant }) => ({ user, tenant })),
    get('/support/tickets/unread-count', ({ service, user, tenant }) => {
      const own = supportTickets(service).all.filter(({ tenantId }) => tenantId === tenant.id)
      // Counts tickets with something unread, not unread texts: a ticket with three new replies
      // adds one. It uses the same `unreadCount` as the list, so badge and list agree.
      return { count: own.filter(ticket => summaryFor(service, ticket, { user, tenant }).unreadCount > 0).length }
    }),
    post('/support/tickets', ({ service, user, tenant, body }) => {
      const side = { user, tenant }
      const ticket = openTicket(service, side, {
        subject: body.text('subject'),
        description: body.text('description'),
        category: body.number('category'),
        priority: body.number('priority'),
        attachmentIds: body.texts('attachmentIds', []),
      })
      return viewFor(service, ticket, side)
    }),
    post('/support/tickets/:id/close', ({ service, user, tenant }, id) => {
      const side = { user, tenant }
      // A business can ask for this one status only. Whether the ticket may be closed now is
      // decided by the transitions in `changeStatus`.
      changeStatus(getTicket(service, side, id), side, SupportTicketStatus.Closed)
    }),
  ],
})

/**
 * Leaves out the tenant, which is what makes a side the platform. With a tenant, the administrator
 * would be treated as that business.
 */
const platform = ({ user }: Call): Side => ({ user })

feature({
  for: ['SystemAdmin'],
  routes: [
    ...sharedRoutes('/admin/support/tickets', platform),
    patch('/admin/support/tickets/:id/status', (call, id) => {
      const [side, { body }] = [platform(call), call]
      changeStatus(getTicket(call.service, side, id), side, body.number('status'), body.textOrNull('note'))
    }),
    patch('/admin/support/tickets/:id/priority', (call, id) => {
      const priority = call.body.number('priority')
      // Checked before the assignment, because the ticket is changed directly and nothing later
      // would stop an unknown code.
      if (!(priority in SupportTicketPriority)) throw new Refusal(400, 'Geçersiz öncelik değeri.', 'INVALID_PRIORITY')
      getTicket(call.service, platform(call), id).priority = priority
    }),
    patch('/admin/support/tickets/:id/assign', (call, id) => {
      const ticket = getTicket(call.service, platform(call), id)
      const userId = call.body.textOrNull('userId')
      // Only system administrators can be given a ticket. An id of any other user ends in the same
      // 404 as an unknown one.
      const colleague = users(call.service).all.find(user => user.id === userId && user.role === 'SystemAdmin')
      if (userId && !colleague) throw new Refusal(404, 'Atanmak istenen kullanıcı bulunamadı.', 'ASSIGNEE_NOT_FOUND')
      // Without a `userId` there is no colleague, and the call clears the present assignment.
      assign(ticket, colleague)
    }),
    get('/admin/support/tickets/report', call => reportOf(selectTickets(call, platform(call)), call.query)),
    get('/admin/support/tickets/report/export', call =>
      exportReport(reportOf(selectTickets(call, platform(call)), call.query)),
    ),
  ],
})
