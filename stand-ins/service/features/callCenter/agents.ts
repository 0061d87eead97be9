/*
 * Gives system administrators the call centre's agents, calls, notes and performance figures.
 * Agents are user accounts with one particular role, while their extensions sit in a separate
 * table under the same id, so creating, changing and deleting an agent must touch both.
 * `readAgent` checks a form before either is written. The lists share `rangeOf`, `within` and
 * `matches` for their filters, and the performance figures use the same half-open range.
 */
import { CallbackStatus, CallNoteType } from '@/services/enums/calls'
import { addLocalDays, turkeyDayOf } from '@/utils/days'
import { createAccount, findAccount, setPassword } from '../../accounts'
import { del, feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf, searchable } from '../../lists'
import { fullName, type User, users } from '../../people'
import type { Service } from '../../service'
import { figuresOf, latestFirst, viewCall } from './calls'
import { viewNote } from './notes'
import { callbacks, calls, extensionOf, extensions, nameOf, newestFirst, notes, refusal } from './records'

const agentsOf = (service: Service) => users(service).all.filter(({ role }) => role === 'CallCenterAgent')

/**
 * Searches agents only, so the id of an owner or administrator is refused with 404 and these
 * routes can't change such accounts.
 */
function findAgent(service: Service, id: string) {
  const agent = agentsOf(service).find(agent => agent.id === id)
  if (!agent) throw refusal(404, 'AGENT_NOT_FOUND')
  return agent
}

function viewAgent(service: Service, agent: User) {
  const { id, firstName, lastName, email, phone, isActive, lastLoginAt } = agent
  // Sorted with the latest first, which is why `made[0]` below is the last call.
  const made = latestFirst(calls(service).all.filter(({ agentUserId }) => agentUserId === id))
  // Days are compared in Turkish time, so a call just after midnight there counts for the new day
  // whatever the server's time zone.
  const today = turkeyDayOf(new Date())
  return {
    userId: id,
    fullName: fullName(agent),
    firstName,
    lastName,
    email,
    phone: phone || null,
    extension: extensionOf(service, id),
    isActive,
    lastLoginAt,
    callsToday: made.filter(({ startedAt }) => turkeyDayOf(startedAt) === today).length,
    lastCallAt: made[0]?.startedAt ?? null,
  }
}

export function setExtension(service: Service, userId: string, extension: string | null) {
  // Each user has at most one line, stored under the user's id and made when first needed. A null
  // extension keeps the line but frees the number for others.
  const line = extensions(service).find(userId) ?? extensions(service).add({ id: userId })
  line.extension = extension
}

/** The agent's data from a form. Refuses an invalid extension, and an e-mail address or extension that is in use. */
function readAgent(service: Service, body: Fields, agent?: User) {
  const extension = body.textOrNull('extension')
  const email = body.text('email')
  const known = findAccount(service, email)
  // The address may belong to an account of any role. When an agent is edited, their own account
  // doesn't count as a duplicate.
  if (known && known !== agent) throw refusal(409, 'EMAIL_EXISTS', 'Bu e-posta adresi zaten kullanılıyor.')
  if (extension && !/^\d{1,10}$/.test(extension)) throw refusal(400, 'INVALID_EXTENSION')
  // For a new agent there is no id to leave out, so every line is compared.
  if (extension && extensions(service).all.some(line => line.id !== agent?.id && line.extension === extension))
    throw refusal(409, 'EXTENSION_IN_USE')
  const person = {
    firstName: body.text('firstName'),
    lastName: body.text('lastName'),
    phone: body.text('phone', ''),
    isActive: body.flag('isActive'),
  }
  return { extension, email: email.trim().toLowerCase(), person }
}

const DAY_MS = 24 * 60 * 60_000

/** The range begins with `from` and ends just before `to`. */
function rangeOf(query: URLSearchParams) {
  const [from, to] = ['from', 'to'].map(name => (query.get(name) ? Date.parse(query.get(name) ?? '') : undefined))
  // Checked only when both ends are given. Equal ends are refused, while a span of exactly 366
  // days passes.
  if (from !== undefined && to !== undefined && (from >= to || to - from > 366 * DAY_MS))
    throw refusal(400, 'INVALID_RANGE', 'Tarih aralığı geçersiz (en fazla 366 gün).')
  return { from, to }
}

/**
 * A missing end leaves that side open. A null time, such as that of a callback not yet completed,
 * is never in range.
 */
const within =
  ({ from = 0, to = Number.POSITIVE_INFINITY }: ReturnType<typeof rangeOf>) =>
  (time: string | null) =>
    time !== null && Date.parse(time) >= from && Date.parse(time) < to

/** Keeps rows whose fields have the values in the query. Fields that the query leaves out don't matter. */
const matches =
  <Name extends string>(query: URLSearchParams, names: readonly Name[]) =>
  (row: Record<Name, unknown>) =>
    names.every(name => !query.get(name) || String(row[name]) === query.get(name))

function performance(service: Service, query: URLSearchParams) {
  const asked = rangeOf(query)
  // The start of tomorrow in Turkey, so that the whole of today falls before it.
  const tomorrow = Date.parse(`${turkeyDayOf(addLocalDays(new Date(), 1))}T00:00+03:00`)
  // Without dates, the report covers today and the 29 days before. On the 30th of a month it runs
  // from the start of the 1st to the start of the 31st.
  const { from = tomorrow - 30 * DAY_MS, to = tomorrow } = asked
  const isInRange = within({ from, to })
  const made = calls(service).all.filter(({ startedAt }) => isInRange(startedAt))
  const written = notes(service).all.filter(({ createdAt }) => isInRange(createdAt))
  // Callbacks count by the time they were completed, so one created before the range still counts
  // if it was finished within it.
  const done = callbacks(service).all.filter(
    ({ status, completedAt }) => status === CallbackStatus.Done && isInRange(completedAt),
  )
  // Agents without calls appear with their figures at zero, and callers who aren't agents, or
  // whose account is gone, appear through their calls. The set keeps a person found both ways from
  // being listed twice.
  const everybody = new Set([...agentsOf(service).map(({ id }) => id), ...made.map(({ agentUserId }) => agentUserId)])
  const agents = [...everybody].map(agentUserId => {
    // These calls also supply the name of someone whose account was deleted. Such a person still
    // counts as an agent, because only a current `SystemAdmin` role turns `isAgent` off.
    const own = made.filter(call => call.agentUserId === agentUserId)
    const ownNotes = written.filter(note => note.agentUserId === agentUserId)
    return {
      agentUserId,
      agentName: nameOf(service, agentUserId) ?? own[0]?.agentName ?? null,
      isAgent: users(service).find(agentUserId)?.role !== 'SystemAdmin',
      ...figuresOf(own),
      notesCount: ownNotes.length,
      complaintsCount: ownNotes.filter(({ type }) => type === CallNoteType.Complaint).length,
      requestsCount: ownNotes.filter(({ type }) => type === CallNoteType.Request).length,
      callbacksCompleted: done.filter(({ completedByUserId }) => completedByUserId === agentUserId).length,
    }
  })
  // Returns the range actually used, so the client can show the defaults. The busiest agents come
  // first, and those with equal totals keep their order.
  return {
    from: new Date(from).toISOString(),
    to: new Date(to).toISOString(),
    agents: agents.toSorted((a, b) => b.totalCalls - a.totalCalls),
  }
}

// Inactive agents are listed unless `includeInactive` is exactly `false`.
feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/call-center/agents', ({ service, query }) =>
      agentsOf(service)
        .filter(({ isActive }) => isActive || query.get('includeInactive') !== 'false')
        .map(agent => viewAgent(service, agent)),
    ),
    post('/admin/call-center/agents', ({ service, body }) => {
      // Runs before the account is created, so a refused extension doesn't leave an account behind
      // without one.
      const { extension, email, person } = readAgent(service, body)
      const password = body.text('password')
      const agent = createAccount(service, { ...person, email, password, role: 'CallCenterAgent' })
      setExtension(service, agent.id, extension)
      return viewAgent(service, agent)
    }),
    put('/admin/call-center/agents/:id', ({ service, body }, id) => {
      const agent = findAgent(service, id)
      // Passing the agent lets their present e-mail address and extension through the checks for
      // duplicates.
      const { extension, email, person } = readAgent(service, body, agent)
      // The session stays open: the next request of a disabled agent must tell them why it is refused.
      Object.assign(agent, person, { email })
      setExtension(service, id, extension)
      return viewAgent(service, agent)
    }),
    post('/admin/call-center/agents/:id/reset-password', ({ service, body }, id) => {
      const agent = findAgent(service, id)
      setPassword(agent, body.text('newPassword'))
      // Sessions opened with the old password end here, so the agent has to sign in again.
      service.sessions.endWhere(({ user }) => user === agent)
    }),
    del('/admin/call-center/agents/:id', ({ service }, id) => {
      const agent = findAgent(service, id)
      service.sessions.endWhere(({ user }) => user === agent)
      users(service).remove(id)
      // Frees the number, which `readAgent` would otherwise go on refusing as in use.
      setExtension(service, id, null)
      // Pending callbacks lose their agent and become unassigned. Those with another status keep
      // the id, so the record of who had them remains.
      for (const callback of callbacks(service).all)
        if (callback.assignedAgentUserId === id && callback.status === CallbackStatus.Pending)
          callback.assignedAgentUserId = null
    }),
    get('/admin/call-center/calls', ({ service, user, query }) => {
      const isInRange = within(rangeOf(query))
      const isWanted = matches(query, ['agentUserId', 'tenantId', 'method', 'status', 'outcome'])
      const found = calls(service).all.filter(call => isWanted(call) && isInRange(call.startedAt))
      // Filtering and sorting come before paging, and only the rows of the requested page are
      // turned into views.
      const page = pageOf(latestFirst(found), query)
      return { ...page, items: page.items.map(call => viewCall(service, call, user)) }
    }),
    get('/admin/call-center/notes', ({ service, user, query }) => {
      const isInRange = within(rangeOf(query))
      // Values are compared as text, so `isResolved=false` finds the unresolved notes, while
      // leaving it out finds both kinds.
      const isWanted = matches(query, ['agentUserId', 'tenantId', 'type', 'isResolved'])
      // The search text and the notes go through the same `searchable`, so they are compared in
      // the same form. Subject and body are joined, so a match in either is enough.
      const text = searchable(query.get('search') ?? '')
      const found = notes(service).all.filter(
        note =>
          isWanted(note) &&
          isInRange(note.createdAt) &&
          searchable(`${note.subject ?? ''} ${note.body}`).includes(text),
      )
      const page = pageOf(newestFirst(found), query)
      return { ...page, items: page.items.map(note => viewNote(service, note, user)) }
    }),
    get('/admin/call-center/performance', ({ service, query }) => performance(service, query)),
  ],
})
