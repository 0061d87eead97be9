/*
 * Runs the support ticket routes end to end through HTTP-like clients for both sides of a ticket.
 * Each test starts its own service, opens tickets as the business and then compares what the
 * business and the platform's team get back. The cases cover the privacy of internal notes, the
 * ownership and number of files, read marks, status changes and the agreement between report and
 * list.
 */
import { expect, test } from 'vitest'
import { SupportTicketStatus as Status } from '@/services/enums/support'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'

/**
 * Builds a fresh service with four signed-in clients, so no test sees another's tickets. The staff
 * member gets the module key first, because the business routes are registered under that module.
 */
function startService() {
  const service = createService()
  service.demo.people.staff.moduleKeys.push('support_tickets')
  const { owner, staff, salonOwner, admin } = service.demo.people
  const [business, colleague, stranger, team] = [owner, staff, salonOwner, admin].map(user => clientOf(service, user))
  // Narrows the types as well: destructuring an array may yield undefined, and the helpers below
  // need real clients.
  if (!business || !colleague || !stranger || !team) throw new Error('The demo lacks a user')
  const upload = async (client: typeof business, base: string) => {
    const form = new FormData()
    form.append('file', new File(['metin'], 'not.txt', { type: 'text/plain' }))
    return (await client.postForm(`${base}/attachments`, form)).data.id as string
  }
  const open = async (attachmentIds: string[] = []) =>
    (await business.post(OWN, { subject: 'Yazıcı', description: 'Basmıyor', category: 1, priority: 2, attachmentIds }))
      .data
  return { business, colleague, stranger, team, upload, open }
}
const OWN = '/support/tickets'
const ALL = '/admin/support/tickets'

test('an internal note never reaches the business', async () => {
  const { business, stranger, team, upload, open } = startService()
  const { id } = await open()
  // Taken before the note is written, so that the comparison below covers the whole answer,
  // including message count, unread count, last message time and free attachment places.
  const before = (await business.get(`${OWN}/${id}`)).data
  const unread = (await business.get(`${OWN}/unread-count`)).data
  const fileId = await upload(team, ALL)
  await team.post(`${ALL}/${id}/messages`, { body: 'Aramızda', isInternalNote: true, attachmentIds: [fileId] })
  expect((await business.get(`${OWN}/${id}`)).data).toEqual(before)
  expect((await business.get(`${OWN}/unread-count`)).data).toEqual(unread)
  expect(outcome(await business.get(`${OWN}/${id}/attachments/${fileId}/content`))).toEqual([
    404,
    'ATTACHMENT_NOT_FOUND',
  ])
  // The team can still read the file, which shows that the 404 above comes from the side that asks
  // and not from a lost upload.
  expect((await team.get(`${ALL}/${id}/attachments/${fileId}/content`)).data).toBe('metin')
  expect(outcome(await stranger.get(`${OWN}/${id}`))).toEqual([404, 'TICKET_NOT_FOUND'])
})

test('a file belongs to one ticket, and only to the side that sent it', async () => {
  const { business, team, upload, open } = startService()
  const fileId = await upload(business, OWN)
  const { id } = await open([fileId])
  const send = (attachmentIds: string[]) => business.post(`${OWN}/${id}/messages`, { body: 'Ek', attachmentIds })
  // The file was linked when the ticket was opened, so a second use is refused even on the same
  // ticket.
  expect(outcome(await send([fileId]))).toEqual([409, 'ATTACHMENT_ALREADY_LINKED'])
  expect(outcome(await business.delete(`${OWN}/attachments/${fileId}`))).toEqual([409, 'ATTACHMENT_ALREADY_SENT'])
  // A file of the other side gets the same answer as an unknown one.
  expect(outcome(await send([await upload(team, ALL)]))).toEqual([404, 'ATTACHMENT_NOT_FOUND'])
  const more = await Promise.all([1, 2, 3, 4, 5].map(() => upload(business, OWN)))
  // One file is already on the ticket, so five more would make six, over the limit of five.
  expect(outcome(await send(more))).toEqual([409, 'ATTACHMENT_LIMIT_EXCEEDED'])
  // Four more fill the ticket to exactly five. This also shows that the refused attempt linked
  // none of its files, or they would now be answered with 409.
  expect((await send(more.slice(1))).status).toBe(204)
})

test('each side has its own read mark; owner and staff share theirs', async () => {
  const { business, colleague, team, open } = startService()
  const { id } = await open()
  const unread = async () => {
    const answers = [business.get(`${OWN}/${id}`), colleague.get(`${OWN}/${id}`), team.get(`${ALL}/${id}`)]
    return (await Promise.all(answers)).map(({ data }) => data.unreadCount)
  }
  // The team has one unread text although there are no messages yet: the description counts for
  // it.
  expect(await unread()).toEqual([0, 0, 1])
  await team.post(`${ALL}/${id}/read`)
  await team.post(`${ALL}/${id}/messages`, { body: 'Bakıyoruz' })
  // The reply is unread for owner and staff alike, while the team's own message doesn't count for
  // the team.
  expect(await unread()).toEqual([1, 1, 0])
  await business.post(`${OWN}/${id}/read`)
  // Only the owner marked the ticket as read, yet the staff member's count falls to zero too.
  expect(await unread()).toEqual([0, 0, 0])
})

test('a status changes as the table allows, with its times and its history', async () => {
  const { business, team, open } = startService()
  const { id } = await open()
  const change = (status: Status, note?: string) => team.patch(`${ALL}/${id}/status`, { status, note })
  const ticket = async () => (await business.get(`${OWN}/${id}`)).data
  await change(Status.Resolved, 'Düzeltildi')
  expect((await business.post(`${OWN}/${id}/close`)).status).toBe(204)
  expect(outcome(await business.post(`${OWN}/${id}/close`))).toEqual([409, 'INVALID_STATUS_TRANSITION'])
  // Closing keeps the time of the resolution, so both times are set here.
  expect(await ticket()).toMatchObject({ resolvedAt: expect.any(String), closedAt: expect.any(String) })
  await change(Status.InProgress)
  expect(await ticket()).toMatchObject({ status: Status.InProgress, resolvedAt: null, closedAt: null })
  // The refused second close has left no entry: four changes, the opening included.
  expect((await ticket()).statusHistory.map((entry: Record<string, unknown>) => [entry.toStatus, entry.note])).toEqual([
    [Status.Open, null],
    [Status.Resolved, 'Düzeltildi'],
    [Status.Closed, null],
    [Status.InProgress, null],
  ])
})

test("the report's figures are those of the list", async () => {
  const { team } = startService()
  // Both ends are given, so that report and list select by the same period.
  const period = { dateFrom: new Date(Date.now() - 40 * 86_400_000).toISOString(), dateTo: new Date().toISOString() }
  const { data: report } = await team.get(`${ALL}/report`, { params: period })
  // One row a page is enough, since only the total is read.
  const totalOf = async (filter: object) =>
    (await team.get(ALL, { params: { ...period, ...filter, page: 1, pageSize: 1 } })).data.totalCount
  expect(report.totalTickets).toBe(await totalOf({}))
  for (const { status, count } of report.byStatus) expect(count).toBe(await totalOf({ status }))
  for (const { tenantId, count } of report.byTenant) expect(count).toBe(await totalOf({ tenantId }))
  // Each selected ticket was created inside the period, so the daily figures must add up to the
  // total.
  const opened = report.daily.reduce((sum: number, { created }: { created: number }) => sum + created, 0)
  expect(opened).toBe(report.totalTickets)
})
