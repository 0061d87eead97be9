import { queryOptions } from '@tanstack/react-query'
import type { CallbackStatus, CallNoteType, CallOutcome, CallProvider, CallStatus } from '../enums/calls'
import type { TenantStatus } from '../enums/users'
import { type CallOptions, get, getList, getPage, once, path, post, put, quiet, remove, withLists } from '../http/calls'
import { fetchAll, findRecord, type ListPage, normalizePagedList, type RecordSource } from '../lists'
import type { TenantUsage } from './tenants'

/** The signed-in user as the call centre knows them. */
export interface CallCenterMe {
  userId: string
  isAgent: boolean
  fullName?: string | null
  email?: string | null
  /** The user's extension at the telephone exchange. */
  extension?: string | null
  netsantralAvailable: boolean
  netsantralUnavailableReason?: string | null
}

/** The signed-in user's own figures of today, and the callbacks that wait for them. */
export interface CallCenterSummary {
  callsToday: number
  answeredToday: number
  reachedToday: number
  talkSecondsToday: number
  callbacksOverdue: number
  callbacksDueToday: number
  callbacksUpcoming: number
}

interface CallState {
  doNotCall: boolean
  callCount: number
  lastCallAt?: string | null
  lastCallOutcome?: CallOutcome | null
  /** Due time of the next pending callback. */
  nextCallbackAt?: string | null
  hasOverdueCallback: boolean
  openComplaintCount: number
  openRequestCount: number
}

export interface QueueTenant extends CallState {
  tenantId: string
  name: string
  district?: string | null
  city?: string | null
  status: TenantStatus
  ownerName?: string | null
  ownerPhone?: string | null
  contactPhone?: string | null
  primaryPhoneDialable?: boolean
  /** The agent who is calling the business right now. */
  inProgressByAgentName?: string | null
}

export interface CallRecord {
  id: string
  tenantId: string
  tenantName?: string | null
  startedAt: string
  agentName?: string | null
  agentExtension?: string | null
  contactName?: string | null
  phoneNumber: string
  method: CallProvider
  status: CallStatus
  outcome?: CallOutcome | null
  durationSeconds?: number | null
  /** Whether the signed-in user may enter the call's result. */
  canSetOutcome?: boolean
  /** Message of the telephone exchange when it refused the call. */
  providerMessage?: string | null
  callbackId?: string | null
  recordingUrl?: string | null
  /** May be true without a `recordingUrl` that can be opened. */
  hasRecording?: boolean
}

export interface TenantNote {
  id: string
  tenantId: string
  tenantName?: string | null
  type: CallNoteType
  subject?: string | null
  body: string
  agentName?: string | null
  createdAt: string
  updatedAt?: string | null
  isResolved: boolean
  resolvedByName?: string | null
  resolvedAt?: string | null
  resolutionNote?: string | null
  canEdit?: boolean
}

export interface ScheduledCallback {
  id: string
  tenantId: string
  tenantName?: string | null
  dueAt: string
  reason?: string | null
  /** Null while no agent is assigned. */
  assignedAgentUserId?: string | null
  assignedAgentName?: string | null
  requestedByUserId?: string | null
  requestedByName?: string | null
  isOverdue: boolean
}

export interface TenantContact {
  kind: string
  label: string
  name?: string | null
  phone?: string | null
  normalizedPhone?: string | null
  email?: string | null
  dialable?: boolean
}

interface DoNotCallChange {
  doNotCall: boolean
  createdAt: string
  changedByName?: string | null
  reason?: string | null
}

export interface CallCenterTenantCard {
  tenantId: string
  name: string
  district?: string | null
  city?: string | null
  address?: string | null
  status: TenantStatus
  resellerName?: string | null
  createdAt: string
  inProgressByAgentName?: string | null
  inProgressStartedAt?: string | null
  callState: CallState & { doNotCallReason?: string | null }
  doNotCallHistory?: DoNotCallChange[] | null
  contacts: TenantContact[]
  usage: Record<'customerCount' | 'appointmentCount' | 'staffCount' | 'smsSent' | 'emailSent', number>
  /** Only the first page, as is `recentNotes`. */
  recentCalls: ListPage<CallRecord>
  recentNotes: ListPage<TenantNote>
  pendingCallbacks: ScheduledCallback[]
}

export interface DialRequest {
  tenantId: string
  /** Undefined to call the business's first number. */
  phoneNumber?: string | null
  /** The scheduled callback that this call carries out. */
  callbackId?: string | null
  /** A call that was made outside the program: nothing is dialled. */
  manual?: boolean
  /** Calls even while another agent is calling the business. */
  force?: boolean
  forceTelLink?: boolean
}

export interface DialResponse {
  call: CallRecord
  method: CallProvider
  status: CallStatus
  telUri?: string | null
  phoneNumber?: string | null
  /** Why the telephone exchange wasn't used. */
  fallbackReason?: string | null
  providerMessage?: string | null
}

export interface CallResultPayload {
  outcome: CallOutcome
  note?: string
  noteType?: CallNoteType
  noteSubject?: string
  durationSeconds?: number
  callbackDueAt?: string
  callbackReason?: string
}

type NotePayload = Pick<TenantNote, 'type' | 'body'> & { subject: string | null }
type CallbackChange =
  { dueAt: string; reason: string } | { status: CallbackStatus } | { updateAssignee: true; assignedAgentUserId: string }

interface NewCallback {
  tenantId: string
  dueAt: string
  reason: string | null
  assignedAgentUserId: string | null
}

export interface CallCenterAgent {
  userId: string
  fullName: string
  firstName: string
  lastName: string
  email: string
  phone?: string | null
  extension?: string | null
  isActive: boolean
  lastLoginAt?: string | null
  callsToday: number
  lastCallAt?: string | null
}

export type AgentPayload = Pick<CallCenterAgent, 'firstName' | 'lastName' | 'email' | 'isActive'> & {
  phone: string | null
  extension: string | null
}

export const AGENT_COUNTERS = [
  'totalCalls',
  'answeredCalls',
  'reachedCalls',
  'notReachedCalls',
  'notesCount',
  'complaintsCount',
  'requestsCount',
  'callbacksCompleted',
] as const

export interface AgentPerformance extends Record<(typeof AGENT_COUNTERS)[number], number> {
  agentUserId: string
  agentName?: string | null
  /** False for an administrator who made calls too. */
  isAgent: boolean
  totalTalkSeconds: number
}

interface PerformanceReport {
  from: string
  /** End of the period, exclusive. */
  to: string
  agents: AgentPerformance[]
}

export const callCenterApi = {
  getMe: () => get<CallCenterMe>('/call-center/me'),
  getMySummary: () => get<CallCenterSummary>('/call-center/my/summary'),
  getTenants: (params: object) => getPage<QueueTenant>('/call-center/tenants', params),
  async getTenant(id: string, options?: CallOptions): Promise<CallCenterTenantCard> {
    const answer = get<CallCenterTenantCard>(path`/call-center/tenants/${id}`, undefined, options)
    const card = await withLists(answer, 'contacts', 'pendingCallbacks')
    const recentCalls = normalizePagedList<CallRecord>(card.recentCalls)
    return { ...card, recentCalls, recentNotes: normalizePagedList<TenantNote>(card.recentNotes) }
  },
  getTenantCalls: (id: string, params: object) => getPage<CallRecord>(path`/call-center/tenants/${id}/calls`, params),
  getTenantNotes: (id: string, params: object) => getPage<TenantNote>(path`/call-center/tenants/${id}/notes`, params),
  setDoNotCall: (id: string, data: { doNotCall: boolean; reason: string | null }, idempotencyKey: string) =>
    put(path`/call-center/tenants/${id}/do-not-call`, data, once(idempotencyKey)),
  getUsageReport: () => getList<TenantUsage>('/call-center/usage-report'),
  createCall: (data: DialRequest, idempotencyKey: string) =>
    post<DialResponse>('/call-center/calls', data, once(idempotencyKey)),
  setOutcome: (id: string, data: CallResultPayload, idempotencyKey: string) =>
    put(path`/call-center/calls/${id}/outcome`, data, once(idempotencyKey)),
  /** Fetches the call's current state from the telephone exchange. `callSyncResult` reads the response. */
  syncCall: (id: string, isQuiet = false) =>
    post<unknown>(path`/call-center/calls/${id}/sync`, undefined, isQuiet ? quiet : undefined),
  createNote: (data: NotePayload & { tenantId: string }, idempotencyKey: string) =>
    post('/call-center/notes', data, once(idempotencyKey)),
  updateNote: (id: string, data: NotePayload) => put(path`/call-center/notes/${id}`, data),
  deleteNote: (id: string) => remove(path`/call-center/notes/${id}`),
  resolveNote: (id: string, data: { isResolved: boolean; resolutionNote?: string }) =>
    put(path`/call-center/notes/${id}/resolve`, data),
  getCallbacks: (params: object) => getPage<ScheduledCallback>('/call-center/callbacks', params),
  createCallback: (data: NewCallback, idempotencyKey: string) =>
    post('/call-center/callbacks', data, once(idempotencyKey)),
  updateCallback: (id: string, data: CallbackChange) => put(path`/call-center/callbacks/${id}`, data),
}

export const callCenterAdminApi = {
  getAgents: (includeInactive = true) => getList<CallCenterAgent>('/admin/call-center/agents', { includeInactive }),
  createAgent: (data: AgentPayload & { password: string }, idempotencyKey: string) =>
    post('/admin/call-center/agents', data, once(idempotencyKey)),
  updateAgent: (userId: string, data: AgentPayload) => put(path`/admin/call-center/agents/${userId}`, data),
  resetAgentPassword: (userId: string, newPassword: string) =>
    post(path`/admin/call-center/agents/${userId}/reset-password`, { newPassword }),
  deleteAgent: (userId: string) => remove(path`/admin/call-center/agents/${userId}`),
  getCalls: (params: object) => getPage<CallRecord>('/admin/call-center/calls', params),
  getNotes: (params: object) => getPage<TenantNote>('/admin/call-center/notes', params),
  getPerformance: (params: object) =>
    withLists(get<PerformanceReport>('/admin/call-center/performance', params), 'agents'),
}

const aboutBusinesses = { meta: { shows: ['businesses'] } } as const
// Other agents call the same businesses at the same time, so these queries always fetch.
const alwaysFetched = { ...aboutBusinesses, staleTime: 0 } as const

export const callCenterMeQuery = queryOptions({
  queryKey: ['call-center', 'me'],
  queryFn: callCenterApi.getMe,
  ...aboutBusinesses,
  staleTime: 60_000,
})

export const callCenterSummaryQuery = queryOptions({
  queryKey: ['call-center', 'my-summary'],
  queryFn: callCenterApi.getMySummary,
  ...alwaysFetched,
  refetchInterval: 60_000,
})

export const callCenterTenantQuery = (id: string) =>
  queryOptions({
    queryKey: ['call-center', 'tenant', id],
    queryFn: () => callCenterApi.getTenant(id),
    ...alwaysFetched,
  })

/** Prefix of the keys of all cached pages of a business's calls. A synced call is updated in each of them. */
export const tenantCallsKey = (id: string) => ['call-center', 'tenant', id, 'calls'] as const

export const TENANT_LIST_PAGE_SIZE = 20

export const tenantCallsQuery = (id: string, page: number) =>
  queryOptions({
    queryKey: [...tenantCallsKey(id), page],
    queryFn: () => callCenterApi.getTenantCalls(id, { page, pageSize: TENANT_LIST_PAGE_SIZE }),
    ...alwaysFetched,
  })

export const tenantNotesQuery = (id: string, type: CallNoteType | null, page: number) =>
  queryOptions({
    queryKey: ['call-center', 'tenant', id, 'notes', type, page],
    queryFn: () => callCenterApi.getTenantNotes(id, { type: type ?? undefined, page, pageSize: TENANT_LIST_PAGE_SIZE }),
    ...alwaysFetched,
  })

type TenantRecordIdentity = Pick<TenantNote, 'id' | 'tenantId'>

/** The current state of one note, searched in the business's notes: the server has no request for it. */
export const callCenterNoteQuery = ({ id, tenantId }: TenantRecordIdentity) =>
  queryOptions({
    queryKey: ['call-center', 'note', id],
    queryFn: () => {
      const notes = fetchAll((page, pageSize) => callCenterApi.getTenantNotes(tenantId, { page, pageSize }))
      return findRecord(notes, note => note.id === id)
    },
    ...alwaysFetched,
  })

/** The current state of one pending callback, searched in the business's card: the server has no request for it. */
export const pendingCallbackQuery = ({ id, tenantId }: TenantRecordIdentity) =>
  queryOptions({
    queryKey: ['call-center', 'callback', id],
    queryFn: () => {
      const waiting = callCenterApi.getTenant(tenantId).then(card => card.pendingCallbacks)
      return findRecord(waiting, callback => callback.id === id)
    },
    ...alwaysFetched,
  })

/** A business in a list of choices. */
export type ListedTenant = Pick<QueueTenant, 'name' | 'city'> &
  Partial<Pick<QueueTenant, 'ownerName' | 'ownerPhone' | 'contactPhone'>> & { id: string }

const withId = <Tenant extends { tenantId: string }>(tenant: Tenant) => ({ ...tenant, id: tenant.tenantId })

export const calledTenantSource: RecordSource<ListedTenant> = {
  key: 'called-tenant-choices',
  shows: ['businesses'],
  async find(text, pageSize) {
    const page = await callCenterApi.getTenants({ search: text || undefined, sort: 'name', page: 1, pageSize })
    return { ...page, items: page.items.map(withId) }
  },
  read: async id => withId(await callCenterApi.getTenant(id, quiet)),
  keywords: ({ ownerName, ownerPhone, contactPhone }) => [ownerName, ownerPhone, contactPhone],
}

export const callCenterAgentsQuery = (includeInactive: boolean) =>
  queryOptions({
    queryKey: ['call-center', 'admin', 'agents', includeInactive],
    queryFn: () => callCenterAdminApi.getAgents(includeInactive),
    ...aboutBusinesses,
    staleTime: 60_000,
  })

/** The current state of one agent, searched in the list of agents: the server has no request for it. */
export const callCenterAgentQuery = (userId: string) =>
  queryOptions({
    queryKey: ['call-center', 'admin', 'agent', userId],
    queryFn: () => findRecord(callCenterAdminApi.getAgents(), agent => agent.userId === userId),
    ...alwaysFetched,
  })

export const agentPerformanceQuery = (range: { from?: string; to?: string }) =>
  queryOptions({
    queryKey: ['call-center', 'admin', 'performance', range],
    queryFn: () => callCenterAdminApi.getPerformance(range),
    ...alwaysFetched,
  })
