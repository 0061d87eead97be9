import { CallNoteType } from '@/services/enums/calls'
import { groupBy } from '@/utils/lists'
import { phoneContains } from '@/utils/phones'
import { turkishDay } from '../../days'
import { feature, get, put } from '../../feature'
import { pageOf, searchable } from '../../lists'
import { fullName, type Tenant, tenants, type User, users } from '../../people'
import type { Service } from '../../service'
import { resellers } from '../resellers/resellers'
import { usageOf, usageReport } from '../tenants/tenants'
import { callbacksFor, dueOf, pendingCallbacks, viewCallback } from './callbacks'
import { figuresOf, isUnderWay, latestFirst, viewCall } from './calls'
import { contactsOf } from './contacts'
import { lineOf } from './exchange'
import { countOpen, viewNote } from './notes'
import { calls, findTenant, forbidden, isAdmin, marks, newestFirst, notes } from './records'

/** The first page of a card's lists, and the size of the pages after it. */
const CARD_ROWS = new URLSearchParams({ page: '1', pageSize: '20' })

/** Everything that the queue shows of the businesses, gathered once for all of them. */
function stateOfTenants(service: Service) {
  const callsOf = groupBy(latestFirst(calls(service).all), ({ tenantId }) => tenantId)
  const notesOf = groupBy(notes(service).all, ({ tenantId }) => tenantId)
  const callbacksOf = groupBy(pendingCallbacks(service), ({ tenantId }) => tenantId)
  const markOf = new Map(marks(service).all.map(mark => [mark.tenantId, mark]))
  return ({ id }: Tenant) => {
    const made = callsOf.get(id) ?? []
    const written = notesOf.get(id) ?? []
    const [next] = callbacksOf.get(id) ?? []
    const underWay = made.find(isUnderWay)
    const mark = markOf.get(id)
    return {
      doNotCall: mark?.doNotCall ?? false,
      doNotCallReason: mark?.doNotCall ? mark.reason : null,
      callCount: made.length,
      lastCallAt: made[0]?.startedAt ?? null,
      lastCallOutcome: made[0]?.outcome ?? null,
      nextCallbackAt: next?.dueAt ?? null,
      hasOverdueCallback: next !== undefined && dueOf(next) === 'overdue',
      openComplaintCount: countOpen(written, CallNoteType.Complaint),
      openRequestCount: countOpen(written, CallNoteType.Request),
      inProgressByAgentName: underWay?.agentName ?? null,
      inProgressStartedAt: underWay?.startedAt ?? null,
    }
  }
}

type State = ReturnType<ReturnType<typeof stateOfTenants>>
type Row = { tenant: Tenant; owner?: User; state: State }

/** Overdue callbacks, today's, who was never called, and then who waits longest for a call. */
function urgency({ hasOverdueCallback, nextCallbackAt, callCount }: State) {
  if (hasOverdueCallback) return 0
  if (nextCallbackAt && dueOf({ dueAt: nextCallbackAt }) === 'today') return 1
  return callCount === 0 ? 2 : 3
}

const turkish = new Intl.Collator('tr')
const byName = (a: Row, b: Row) => turkish.compare(a.tenant.name, b.tenant.name)
const longestAgoFirst = (a: Row, b: Row) => (a.state.lastCallAt ?? '').localeCompare(b.state.lastCallAt ?? '')

const ORDERS: Partial<Record<string, (a: Row, b: Row) => number>> = {
  name: byName,
  newest: (a, b) => b.tenant.createdAt.localeCompare(a.tenant.createdAt),
  lastCall: (a, b) => longestAgoFirst(b, a),
  oldestCall: longestAgoFirst,
}

const inQueue = (a: Row, b: Row) =>
  Number(a.state.doNotCall) - Number(b.state.doNotCall) ||
  urgency(a.state) - urgency(b.state) ||
  longestAgoFirst(a, b) ||
  byName(a, b)

function queue(service: Service, query: URLSearchParams) {
  const stateOf = stateOfTenants(service)
  const ownerOf = new Map(
    users(service)
      .all.filter(({ role, expiresAt }) => role === 'SalonOwner' && !expiresAt)
      .toReversed()
      .map(owner => [owner.tenantId, owner]),
  )
  const [search, city] = ['search', 'city'].map(name => searchable(query.get(name) ?? '').trim())
  const [status, lastOutcome, due] = ['status', 'lastOutcome', 'callbackDue'].map(name => query.get(name))
  const isWanted = ({ tenant, owner, state }: Row) => {
    const phones = [owner?.phone, tenant.contactPhone]
    const texts = [tenant.name, owner ? fullName(owner) : '', owner?.email, tenant.contactEmail, ...phones]
    return (
      (!search || searchable(texts.join(' ')).includes(search) || phones.some(phone => phoneContains(phone, search))) &&
      (!city || searchable(tenant.city).includes(city)) &&
      (!status || tenant.status === Number(status)) &&
      (!lastOutcome || state.lastCallOutcome === Number(lastOutcome)) &&
      (!due || (state.nextCallbackAt !== null && dueOf({ dueAt: state.nextCallbackAt }) === due)) &&
      (query.get('neverCalled') !== 'true' || state.callCount === 0) &&
      (query.get('excludeDoNotCall') !== 'true' || !state.doNotCall)
    )
  }
  const rows = tenants(service)
    .all.map((tenant): Row => ({ tenant, owner: ownerOf.get(tenant.id), state: stateOf(tenant) }))
    .filter(isWanted)
    .sort(ORDERS[query.get('sort') ?? ''] ?? inQueue)
  const page = pageOf(rows, query)
  return {
    ...page,
    items: page.items.map(({ tenant, owner, state }) => ({
      tenantId: tenant.id,
      name: tenant.name,
      district: tenant.district,
      city: tenant.city,
      status: tenant.status,
      ownerName: owner ? fullName(owner) : null,
      ownerPhone: owner?.phone ?? null,
      contactPhone: tenant.contactPhone,
      primaryPhoneDialable: contactsOf(service, tenant)[0]?.dialable ?? false,
      ...state,
    })),
  }
}

function card(service: Service, user: User, id: string) {
  const tenant = findTenant(service, id)
  const { inProgressByAgentName, inProgressStartedAt, ...callState } = stateOfTenants(service)(tenant)
  const { customers, appointments, staff, sms, email } = usageOf(tenant)
  const isOfTenant = ({ tenantId }: { tenantId: string }) => tenantId === id
  const recentCalls = pageOf(latestFirst(calls(service).all.filter(isOfTenant)), CARD_ROWS)
  const recentNotes = pageOf(newestFirst(notes(service).all.filter(isOfTenant)), CARD_ROWS)
  const { name, district, city, address, status, createdAt, resellerId } = tenant
  return {
    tenantId: id,
    name,
    district,
    city,
    address,
    status,
    createdAt,
    resellerName: resellerId ? resellers(service).get(resellerId).name : null,
    inProgressByAgentName,
    inProgressStartedAt,
    callState,
    doNotCallHistory: marks(service).all.filter(isOfTenant).toReversed(),
    contacts: contactsOf(service, tenant),
    usage: {
      customerCount: customers,
      appointmentCount: appointments,
      staffCount: staff,
      smsSent: sms,
      emailSent: email,
    },
    recentCalls: { ...recentCalls, items: recentCalls.items.map(call => viewCall(service, call, user)) },
    recentNotes: { ...recentNotes, items: recentNotes.items.map(note => viewNote(service, note, user)) },
    pendingCallbacks: pendingCallbacks(service)
      .filter(isOfTenant)
      .map(callback => viewCallback(service, callback)),
  }
}

function summary(service: Service, user: User) {
  const today = turkishDay(new Date())
  const isOfToday = ({ startedAt }: { startedAt: string }) => turkishDay(startedAt) === today
  const made = calls(service).all.filter(call => call.agentUserId === user.id && isOfToday(call))
  const figures = figuresOf(made)
  const waiting = callbacksFor(service, user).map(callback => dueOf(callback))
  const count = (wanted: string) => waiting.filter(due => due === wanted).length
  return {
    callsToday: figures.totalCalls,
    answeredToday: figures.answeredCalls,
    reachedToday: figures.reachedCalls,
    talkSecondsToday: figures.totalTalkSeconds,
    callbacksOverdue: count('overdue'),
    callbacksDueToday: count('today'),
    callbacksUpcoming: count('upcoming'),
  }
}

feature({
  for: ['CallCenterAgent', 'SystemAdmin'],
  routes: [
    get('/call-center/me', ({ service, user }) => {
      const { extension, reason } = lineOf(service, user)
      return {
        userId: user.id,
        isAgent: !isAdmin(user),
        fullName: fullName(user),
        email: user.email,
        extension,
        netsantralAvailable: reason === null,
        netsantralUnavailableReason: reason,
      }
    }),
    get('/call-center/my/summary', ({ service, user }) => summary(service, user)),
    get('/call-center/tenants', ({ service, query }) => queue(service, query)),
    get('/call-center/tenants/:id', ({ service, user }, id) => card(service, user, id)),
    get('/call-center/usage-report', ({ service }) => usageReport(service)),
    put('/call-center/tenants/:id/do-not-call', ({ service, user, body }, id) => {
      const tenantId = findTenant(service, id).id
      const doNotCall = body.flag('doNotCall')
      if (!doNotCall && !isAdmin(user)) throw forbidden()
      marks(service).add({
        tenantId,
        doNotCall,
        reason: body.textOrNull('reason'),
        createdAt: new Date().toISOString(),
        changedByName: fullName(user),
      })
    }),
  ],
})
