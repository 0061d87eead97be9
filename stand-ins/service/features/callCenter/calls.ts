/*
 * Places calls, follows them and records their results. Dialling runs through the refusals first,
 * then chooses between the exchange, a telephone link and a manual entry, and stores the call.
 * From then on an exchange call gets its status and duration from a sync, while the other two
 * kinds get theirs from the person who enters the result. The result also ends the time in which a
 * call blocks others, and may finish the callback that led to it.
 */
import { CallbackStatus, CallOutcome, CallProvider, CallStatus } from '@/services/enums/calls'
import { feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf } from '../../lists'
import { fullName, type Tenant, tenants, type User } from '../../people'
import type { Service } from '../../service'
import { finishCallback, mayManage, planCallback } from './callbacks'
import { contactToCall } from './contacts'
import { lineOf } from './exchange'
import { writeNote } from './notes'
import { type Call, callbacks, calls, extensionOf, findTenant, forbidden, isAdmin, isMarked, refusal } from './records'

const MINUTE_MS = 60_000
const SECOND_SYNC_MS = 5000

const RINGING = [CallStatus.Initiated, CallStatus.Ringing]

/**
 * Only calls through the exchange really ring here. A link or a manual call therefore never stops
 * its agent from dialling again.
 */
const rings = ({ method, status }: Call) => method === CallProvider.Netsantral && RINGING.includes(status)

/**
 * The program never learns when a call through a telephone link ends: without a result, the call counts as under way
 * for a while.
 */
export const isUnderWay = (call: Call) =>
  call.outcome === null &&
  call.method !== CallProvider.Manual &&
  RINGING.includes(call.status) &&
  Date.now() - Date.parse(call.startedAt) < 30 * MINUTE_MS

const isOwn = (call: Call, user: User) => call.agentUserId === user.id

export function viewCall(service: Service, call: Call, user: User) {
  // The exchange record is held back because it may already know the end of a call that hasn't
  // been synced. The client should see that only after a sync.
  const { exchangeRecord, syncedAt, ...shown } = call
  return {
    ...shown,
    tenantName: tenants(service).find(call.tenantId)?.name ?? null,
    hasRecording: call.recordingUrl !== null,
    canSetOutcome: isAdmin(user) || isOwn(call, user),
  }
}

/** Figures of a day or a month of calls, computed in the same way for agents and for administrators. */
export function figuresOf(made: readonly Call[]) {
  const countOf = (outcome: CallOutcome) => made.filter(call => call.outcome === outcome).length
  // Answered goes by the status, reached by the result. A call that was picked up but has the
  // result "not reached" counts in both `answeredCalls` and `notReachedCalls`.
  const answered = made.filter(({ status }) => status === CallStatus.Answered)
  return {
    totalCalls: made.length,
    answeredCalls: answered.length,
    reachedCalls: countOf(CallOutcome.Reached),
    notReachedCalls: countOf(CallOutcome.NotReached),
    totalTalkSeconds: answered.reduce((sum, { durationSeconds }) => sum + (durationSeconds ?? 0), 0),
  }
}

/**
 * Start times come from `toISOString`, whose fixed format makes text order the same as time order.
 * `toSorted` leaves the given array alone.
 */
export const latestFirst = (made: readonly Call[]) => made.toSorted((a, b) => b.startedAt.localeCompare(a.startedAt))

/**
 * All refusals come before the exchange is asked and before the call is stored, so a refused
 * attempt leaves no trace in the table.
 */
function dial(service: Service, user: User, body: Fields) {
  const tenant = findTenant(service, body.text('tenantId'))
  if (isMarked(service, tenant.id) && !isAdmin(user)) throw refusal(409, 'DO_NOT_CALL')
  const callbackId = body.textOrNull('callbackId')
  const callback = callbackId ? callbacks(service).find(callbackId) : undefined
  if (callback && !mayManage(callback, user)) throw forbidden('Bu tekrar arama başka bir temsilciye atanmış.')
  const contact = contactToCall(service, tenant, body.textOrNull('phoneNumber'))
  checkNoCallUnderWay(service, tenant, user, body.flag('force', false))

  const isManual = body.flag('manual', false)
  const line = lineOf(service, user)
  // A manual entry wins over a forced link, and a forced link over the state of the line. An
  // administrator who sends neither flag gets NOT_AN_AGENT from the line, and any such reason
  // turns the call into a telephone link.
  const reason = isManual ? null : body.flag('forceTelLink', false) ? 'FORCED_TEL_LINK' : line.reason
  const method = isManual ? CallProvider.Manual : reason ? CallProvider.TelLink : CallProvider.Netsantral
  // A text here means that the exchange refused the call. The call is stored all the same, as
  // failed, and the client gets the text. Asking the exchange uses up a planned failure, so it
  // happens once and only for calls that go through it.
  const providerMessage = method === CallProvider.Netsantral ? line.dial() : null
  const call = calls(service).add({
    ...contact,
    tenantId: tenant.id,
    agentUserId: user.id,
    agentName: fullName(user),
    agentExtension: extensionOf(service, user.id),
    method,
    status: providerMessage
      ? CallStatus.Failed
      : method === CallProvider.Netsantral
        ? CallStatus.Ringing
        : CallStatus.Initiated,
    startedAt: new Date().toISOString(),
    callbackId,
    providerMessage,
  })
  return {
    call: viewCall(service, call, user),
    method,
    status: call.status,
    phoneNumber: call.phoneNumber,
    telUri: method === CallProvider.TelLink ? `tel:+${call.phoneNumber.replace(/\D/g, '')}` : null,
    fallbackReason: reason,
    providerMessage,
  }
}

/**
 * An agent's own ringing call blocks the next one even with `force`. Another user's call blocks
 * only the same business, and there `force` gets past it. That second check also counts calls
 * through a link, until they have a result or are 30 minutes old.
 */
function checkNoCallUnderWay(service: Service, tenant: Tenant, user: User, force: boolean) {
  const open = calls(service).all.filter(isUnderWay)
  if (open.some(call => isOwn(call, user) && rings(call))) throw refusal(409, 'ACTIVE_CALL_IN_PROGRESS')
  if (!force && open.some(call => !isOwn(call, user) && call.tenantId === tenant.id))
    throw refusal(409, 'TENANT_CALL_IN_PROGRESS')
}

function ownCall(service: Service, user: User, id: string) {
  const call = calls(service).find(id)
  if (!call) throw refusal(404, 'CALL_NOT_FOUND')
  if (!isAdmin(user) && !isOwn(call, user)) throw forbidden()
  return call
}

/**
 * Results for which a call outside the exchange counts as missed. With any other result it counts
 * as answered.
 */
const UNHEARD = [CallOutcome.NotReached, CallOutcome.WrongNumber]

function enterResult(service: Service, user: User, call: Call, body: Fields) {
  const outcome: CallOutcome = body.number('outcome')
  // The enum object also has its numbers as keys, so `in` accepts exactly the numbers that are
  // defined.
  if (!(outcome in CallOutcome)) throw refusal(400, 'VALIDATION_ERROR', 'Arama sonucu geçersiz.')
  const [note, dueAt] = [body.textOrNull('note'), body.textOrNull('callbackDueAt')]
  // A bad due date throws here, before the note is written and before the result changes. An
  // agent's callback goes to that agent. An administrator's goes to nobody, because only active
  // agents are accepted as assignees.
  if (dueAt)
    planCallback(service, user, {
      tenantId: call.tenantId,
      dueAt,
      reason: body.textOrNull('callbackReason'),
      assignedAgentUserId: isAdmin(user) ? null : user.id,
    })
  if (note)
    writeNote(service, user, {
      tenantId: call.tenantId,
      type: body.number('noteType', 1),
      subject: body.textOrNull('noteSubject'),
      body: note,
    })
  call.outcome = outcome
  // For exchange calls the status and duration are left as they are, since a sync supplies them.
  // For the others, nobody but the user knows how long the call took.
  if (call.method !== CallProvider.Netsantral) {
    call.durationSeconds = body.numberOrNull('durationSeconds')
    call.status = UNHEARD.includes(outcome) ? CallStatus.Missed : CallStatus.Answered
  }
  // Any result except "not reached" finishes the callback, including a wrong number. A callback
  // that was finished in the meantime keeps its earlier completion.
  const callback = call.callbackId ? callbacks(service).find(call.callbackId) : undefined
  if (callback?.status === CallbackStatus.Pending && outcome !== CallOutcome.NotReached)
    finishCallback(callback, user, CallbackStatus.Done)
}

function sync(service: Service, user: User, call: Call) {
  if (call.method !== CallProvider.Netsantral || call.status === CallStatus.Failed)
    throw refusal(409, 'CALL_NOT_SYNCABLE')
  // Three seconds after the last copy the request is skipped, after six it copies again. A skipped
  // sync still returns the call as it stands and doesn't extend the wait.
  const syncSkipped = Date.now() - call.syncedAt < SECOND_SYNC_MS
  if (!syncSkipped) {
    call.syncedAt = Date.now()
    // `Object.assign` ignores a missing record, so a call that nobody has answered or missed yet
    // keeps ringing.
    Object.assign(call, call.exchangeRecord)
  }
  return { ...viewCall(service, call, user), syncSkipped }
}

/** Acts as a customer who picks up and talks for this many seconds. */
export function customerAnswers(call: Call, seconds: number) {
  const recordingUrl = `https://kayit.netgsm.com.tr/santral/${call.id}.mp3`
  // Only the record is set. The call itself changes with the next sync that isn't skipped.
  call.exchangeRecord = { status: CallStatus.Answered, durationSeconds: seconds, recordingUrl }
}

/** Acts as a customer who doesn't pick up. */
export function customerMisses(call: Call) {
  call.exchangeRecord = { status: CallStatus.Missed, durationSeconds: 0, recordingUrl: null }
}

feature({
  for: ['CallCenterAgent', 'SystemAdmin'],
  routes: [
    post('/call-center/calls', ({ service, user, body }) => dial(service, user, body)),
    put('/call-center/calls/:id/outcome', ({ service, user, body }, id) =>
      enterResult(service, user, ownCall(service, user, id), body),
    ),
    post('/call-center/calls/:id/sync', ({ service, user }, id) => sync(service, user, ownCall(service, user, id))),
    get('/call-center/tenants/:id/calls', ({ service, user, query }, id) => {
      // The history holds every user's calls to the business. The view then tells for each call
      // whether this user may enter its result.
      const page = pageOf(latestFirst(calls(service).all.filter(({ tenantId }) => tenantId === id)), query)
      return { ...page, items: page.items.map(call => viewCall(service, call, user)) }
    }),
  ],
})
