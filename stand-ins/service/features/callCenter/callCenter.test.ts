/*
 * The tests send requests to the call centre's routes as two agents and an administrator, and
 * check the answers as well as the stored records. A new service before each test keeps calls,
 * callbacks and agents of one test out of the next. Some steps have no route: a customer who picks
 * up, an exchange that fails, a note that grows old. The tests make these happen by changing
 * records in the service directly, which works because the routes read the same objects.
 */
import { beforeEach, expect, test } from 'vitest'
import { CallbackStatus, CallNoteType, CallOutcome, CallStatus } from '@/services/enums/calls'
import { tenants, users } from '../../people'
import { createService, type Service } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { customerAnswers } from './calls'
import { exchangeFails } from './exchange'
import { callbacks, calls, notes, type notes as noteTable } from './records'

let service: Service
let zeynep: ReturnType<typeof clientOf>
let burcu: ReturnType<typeof clientOf>
let admin: ReturnType<typeof clientOf>
const agent = (email: string) => users(service).getBy({ email })
const business = (name: string) => tenants(service).getBy({ name }).id

beforeEach(() => {
  service = createService({ log: () => {} })
  zeynep = clientOf(service, agent('zeynep@korvanta.test'))
  burcu = clientOf(service, agent('burcu@korvanta.test'))
  admin = clientOf(service, service.demo.people.admin)
})

test('a call is counted alike for its agent, in the report and in the list', async () => {
  const { data } = await zeynep.post('/call-center/calls', { tenantId: service.demo.salon.id })
  expect(data).toMatchObject({ method: 1, status: CallStatus.Ringing, fallbackReason: null })
  const call = calls(service).get(data.call.id)
  customerAnswers(call, 65)
  // The answer waits in the call's exchange record. The status stays at ringing until a sync
  // copies that record into the call.
  expect(call.status).toBe(CallStatus.Ringing)
  const sync = () => zeynep.post(`/call-center/calls/${call.id}/sync`)
  expect((await sync()).data).toMatchObject({ status: CallStatus.Answered, durationSeconds: 65, syncSkipped: false })
  // This second sync comes less than five seconds after the first, so it copies nothing and says
  // so.
  expect((await sync()).data.syncSkipped).toBe(true)

  await zeynep.put(`/call-center/calls/${call.id}/outcome`, { outcome: CallOutcome.Reached })
  // One call of 65 seconds with the result "reached" must give the same three figures in the
  // agent's summary and in the administrator's report, although the two name their fields
  // differently.
  const counted = { calls: 1, reached: 1, seconds: 65 }
  const { callsToday, reachedToday, talkSecondsToday } = (await zeynep.get('/call-center/my/summary')).data
  expect({ calls: callsToday, reached: reachedToday, seconds: talkSecondsToday }).toEqual(counted)
  const { agents } = (await admin.get('/admin/call-center/performance')).data
  const row = agents.find(({ agentName }: { agentName: string }) => agentName === 'Zeynep Çelik')
  expect({ calls: row.totalCalls, reached: row.reachedCalls, seconds: row.totalTalkSeconds }).toEqual(counted)
  const listed = await admin.get('/admin/call-center/calls', { params: { agentUserId: row.agentUserId } })
  expect(listed.data.totalCount).toBe(1)
})

test("an agent's call is refused or placed by the rules for businesses, numbers and other calls", async () => {
  const dial = (client: typeof zeynep, tenantId: string, more = {}) =>
    client.post('/call-center/calls', { tenantId, ...more })
  const { salon, restaurant } = service.demo
  // The mark on this business stops agents only. The administrator gets past it on the next line,
  // but has no line on the exchange, so that call falls back to a telephone link.
  expect(outcome(await dial(zeynep, business('Tuğra Berber')))).toEqual([409, 'DO_NOT_CALL'])
  expect((await dial(admin, business('Tuğra Berber'))).data.fallbackReason).toBe('NOT_AN_AGENT')
  expect(outcome(await dial(zeynep, business('Safran Baharat')))).toEqual([409, 'NO_PHONE_ON_RECORD'])
  expect(outcome(await dial(zeynep, business('Yakamoz Balık')))).toEqual([409, 'DESTINATION_NOT_ALLOWED'])
  // The number is well formed but belongs to no contact of the salon. Like the refusals above,
  // this one is thrown before a call is stored, so none of them leaves a call open that would
  // disturb the steps below.
  expect(outcome(await dial(zeynep, salon.id, { phoneNumber: '0532 000 99 99' }))).toEqual([409, 'PHONE_NOT_ALLOWED'])

  // This call gets no result and keeps ringing, which is what the next two refusals depend on.
  expect((await dial(zeynep, salon.id)).status).toBe(200)
  expect(outcome(await dial(zeynep, restaurant.id))).toEqual([409, 'ACTIVE_CALL_IN_PROGRESS'])
  // Burcu has no ringing call of her own. She is refused because Zeynep's call to the same
  // business is under way, and `force` lifts just this refusal.
  expect(outcome(await dial(burcu, salon.id))).toEqual([409, 'TENANT_CALL_IN_PROGRESS'])
  exchangeFails(service)
  const failed = (await dial(burcu, salon.id, { force: true })).data
  expect(failed).toMatchObject({ status: CallStatus.Failed, providerMessage: expect.any(String) })
  // The failed call no longer counts as ringing, so Burcu may dial again at once. A forced link
  // never asks the exchange, and its address holds only the digits of the stored number.
  const again = await dial(burcu, salon.id, { force: true, forceTelLink: true })
  expect(again.data).toMatchObject({ fallbackReason: 'FORCED_TEL_LINK', telUri: 'tel:+905350003807' })
})

test('only the first of two agents gets a callback, and reaching the business ends it', async () => {
  // `free` is the stored record itself, so its status can be read again after each request without
  // another lookup.
  const [free] = callbacks(service).all.filter(
    ({ status, assignedAgentUserId }) => status === CallbackStatus.Pending && !assignedAgentUserId,
  )
  if (!free) throw new Error('No callback is free')
  const take = (client: typeof zeynep, email: string) =>
    client.put(`/call-center/callbacks/${free.id}`, { updateAssignee: true, assignedAgentUserId: agent(email).id })
  expect((await take(zeynep, 'zeynep@korvanta.test')).status).toBe(200)
  // The callback now belongs to Zeynep, so Burcu's attempt to assign it to herself is refused.
  expect(outcome(await take(burcu, 'burcu@korvanta.test'))).toEqual([403, 'FORBIDDEN'])

  // The result must be entered before the function is used again: a call without one would still
  // be ringing, and the next would be refused with ACTIVE_CALL_IN_PROGRESS.
  const call = async (result: CallOutcome) => {
    const { data } = await zeynep.post('/call-center/calls', { tenantId: free.tenantId, callbackId: free.id })
    await zeynep.put(`/call-center/calls/${data.call.id}/outcome`, { outcome: result })
    return free.status
  }
  // A customer who wasn't reached still has to be called, so the callback stays pending and can be
  // used for the second call.
  expect(await call(CallOutcome.NotReached)).toBe(CallbackStatus.Pending)
  expect(await call(CallOutcome.Reached)).toBe(CallbackStatus.Done)
})

test('a business that was just reached is not the next in the queue, whatever callback it still waits for', async () => {
  const next = async () => (await zeynep.get('/call-center/tenants')).data.items[0]
  const { tenantId, hasOverdueCallback } = await next()
  expect(hasOverdueCallback).toBe(true)
  // The call carries no callback id, so the result entered below leaves the overdue callback
  // pending. The business must leave the top of the queue because of the call alone.
  const { data } = await zeynep.post('/call-center/calls', { tenantId })
  // One minute ahead is a valid due date, and gives the business a second callback to wait for.
  const callbackDueAt = new Date(Date.now() + 60_000).toISOString()
  await zeynep.put(`/call-center/calls/${data.call.id}/outcome`, { outcome: CallOutcome.Reached, callbackDueAt })
  expect((await next()).tenantId).not.toBe(tenantId)
})

test('an agent changes an own note for an hour, and never turns a complaint into something else', async () => {
  const write = { tenantId: service.demo.salon.id, type: CallNoteType.Complaint, subject: null, body: 'Geç geldi' }
  const { id }: ReturnType<ReturnType<typeof noteTable>['get']> = (await zeynep.post('/call-center/notes', write)).data
  const change = (client: typeof zeynep, changes: object) =>
    client.put(`/call-center/notes/${id}`, { ...write, ...changes })
  expect(outcome(await change(burcu, {}))).toEqual([403, 'FORBIDDEN'])
  expect(outcome(await change(zeynep, { type: CallNoteType.Note }))).toEqual([409, 'NOTE_TYPE_LOCKED'])
  expect((await change(zeynep, { body: 'Çok geç geldi' })).status).toBe(200)
  // Sets the note's age to 61 minutes, just past the hour in which its writer may change it.
  notes(service).get(id).createdAt = new Date(Date.now() - 61 * 60_000).toISOString()
  expect(outcome(await change(zeynep, {}))).toEqual([409, 'NOTE_EDIT_WINDOW_EXPIRED'])
})

test('a disabled agent is told why; a deleted one frees the extension and the callbacks', async () => {
  // The id is split off so that the remaining fields can serve as the form for this agent and,
  // later, for a new one.
  const { id, ...person } = agent('burcu@korvanta.test')
  const form = { ...person, extension: '102', isActive: false }
  expect((await admin.put(`/admin/call-center/agents/${id}`, form)).data.isActive).toBe(false)
  expect(outcome(await burcu.get('/call-center/me'))).toEqual([403, 'CALL_CENTER_AGENT_DISABLED'])
  // The record is picked while it still names the agent, because after the deletion this filter
  // would no longer find it. If the agent held no callback, the check for null below would fail on
  // undefined.
  const [held] = callbacks(service).all.filter(callback => callback.assignedAgentUserId === id)
  const newcomer = { ...form, email: 'yeni@korvanta.test', isActive: true }
  // The newcomer has another email address but the same extension, 102. A disabled agent therefore
  // still occupies an extension, and only the deletion gives it up.
  expect(outcome(await admin.post('/admin/call-center/agents', newcomer))).toEqual([409, 'EXTENSION_IN_USE'])
  await admin.delete(`/admin/call-center/agents/${id}`)
  expect(held?.assignedAgentUserId).toBeNull()
  expect((await admin.post('/admin/call-center/agents', newcomer)).status).toBe(200)
})
