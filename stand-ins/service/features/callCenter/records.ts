import {
  CallbackStatus,
  CallNoteType,
  type CallOutcome,
  CallProvider,
  CallStatus,
  DialOrder,
} from '@/services/enums/calls'
import { fullName, tenants, type User, users } from '../../people'
import { NO_TEST_YET } from '../../providerAccounts'
import { Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'

/** The call centre's records belong to the service, not to the businesses that are called. */

/** The exchange's own record of a call. The call itself gets these values only at a sync. */
interface ExchangeRecord {
  status: CallStatus
  durationSeconds: number
  recordingUrl: string | null
}

export const calls = table({
  tenantId: '',
  agentUserId: '',
  agentName: '',
  agentExtension: null as string | null,
  contactName: null as string | null,
  phoneNumber: '',
  method: CallProvider.TelLink,
  status: CallStatus.Initiated,
  outcome: null as CallOutcome | null,
  durationSeconds: null as number | null,
  startedAt: '',
  callbackId: null as string | null,
  providerMessage: null as string | null,
  recordingUrl: null as string | null,
  syncedAt: 0,
  exchangeRecord: null as ExchangeRecord | null,
})
export type Call = RowOf<typeof calls>

export const notes = table({
  tenantId: '',
  type: CallNoteType.Note,
  subject: null as string | null,
  body: '',
  agentUserId: '',
  agentName: '',
  createdAt: '',
  updatedAt: null as string | null,
  isResolved: false,
  resolvedByName: null as string | null,
  resolvedAt: null as string | null,
  resolutionNote: null as string | null,
})
export type Note = RowOf<typeof notes>

export const callbacks = table({
  tenantId: '',
  dueAt: '',
  reason: null as string | null,
  status: CallbackStatus.Pending,
  assignedAgentUserId: null as string | null,
  requestedByUserId: '',
  requestedByName: '',
  completedByUserId: null as string | null,
  completedAt: null as string | null,
})
export type Callback = RowOf<typeof callbacks>

/** Every change of a business's "don't call" mark, the newest first. The latest one counts. */
export const marks = table({
  tenantId: '',
  doNotCall: false,
  reason: null as string | null,
  createdAt: '',
  changedByName: '',
})

/** The agents' extensions at the exchange, by user id. */
export const extensions = table({ extension: null as string | null })

export const exchange = table({
  isEnabled: false,
  cdrSyncEnabled: true,
  useSmsCredentials: false,
  username: '',
  password: '',
  trunk: '',
  originateBaseUrl: null as string | null,
  reportBaseUrl: null as string | null,
  ringTimeoutSeconds: 20,
  originateOrder: DialOrder.Agent,
  timeoutSeconds: 15,
  ...NO_TEST_YET,
  /** Whether the exchange refuses the next call. */
  failsNext: false,
})

export const isAdmin = ({ role }: User) => role === 'SystemAdmin'

export const extensionOf = (service: Service, userId: string) => extensions(service).find(userId)?.extension ?? null

export const nameOf = (service: Service, userId: string | null) => {
  const user = userId ? users(service).find(userId) : undefined
  return user ? fullName(user) : null
}

export function findTenant(service: Service, id: string) {
  const tenant = tenants(service).find(id)
  if (!tenant) throw refusal(404, 'TENANT_NOT_FOUND', 'İşletme bulunamadı.')
  return tenant
}

/** The client shows its own texts for these codes. */
export const refusal = (status: number, errorCode: string, message = 'İşlem yapılamadı.') =>
  new Refusal(status, message, errorCode)

export const forbidden = (message = 'Bu işlem için yetkiniz yok.') => refusal(403, 'FORBIDDEN', message)

export const newestFirst = <Row extends { createdAt: string }>(rows: Row[]) =>
  rows.toSorted((a, b) => b.createdAt.localeCompare(a.createdAt))

export const isMarked = (service: Service, tenantId: string) =>
  marks(service).all.findLast(mark => mark.tenantId === tenantId)?.doNotCall ?? false
