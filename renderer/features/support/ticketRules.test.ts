import { expect, test } from 'vitest'
import type { SupportTicketMessage } from '@/services/api/supportTickets'
import { SupportTicketStatus as Status } from '@/services/enums/support'
import { authorLabel, filesOfMessage, nextStatuses, statusLabel } from './ticketRules'

const { InProgress, Closed, Resolved } = Status

test.each([
  ["the server's list", { status: Resolved, allowedStatusTransitions: [Closed] }, [Closed]],
  ['an empty list of the server', { status: Status.Open, allowedStatusTransitions: [] }, []],
  ['the usual ones', { status: Resolved }, [Closed, InProgress]],
  ['none for an unknown status', { status: 7 }, []],
])('the next statuses of a ticket: %s', (_, ticket, expected) => {
  expect(nextStatuses(ticket)).toEqual(expected)
})

test('labels: the own one for a blank of the server, and a word for what is unknown', () => {
  expect([statusLabel(0, ' '), statusLabel(0, 'Yeni'), statusLabel(7), authorLabel(2)]).toEqual([
    'Açık',
    'Yeni',
    'Bilinmiyor (7)',
    'Sistem',
  ])
})

test("a message's files come with it, or among the ticket's", () => {
  const file = (id: string, messageId?: string) => ({ id, messageId, fileName: id, contentType: '', fileSize: 1 })
  const ticket = { attachments: [file('own'), file('a', 'm1'), file('b', 'm2')] }
  const message = (id: string, ...attachments: ReturnType<typeof file>[]): SupportTicketMessage => ({
    id,
    body: '',
    authorType: 0,
    createdAt: '',
    attachments,
  })
  const names = (of: SupportTicketMessage) => filesOfMessage(ticket, of).map(({ id }) => id)
  expect([names(message('m1')), names(message('m2', file('c')))]).toEqual([['a'], ['c']])
})
