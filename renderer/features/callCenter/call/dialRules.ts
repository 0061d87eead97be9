import { TEL_URI_PATTERN } from '@bridge/callLinks'
import type { CallRecord, QueueTenant } from '@/services/api/callCenter'
import { CallProvider, CallStatus } from '@/services/enums/calls'
import { DIAL_TEXTS } from '../messages'

type PlacedCall = Pick<CallRecord, 'method' | 'status'>

/** Decides what the agent has to do about a call. `open`: the exchange doesn't know yet how the call ended. */
export type CallPhase = 'ringing' | 'failed' | 'recorded' | 'open' | 'tel' | 'manual'

export const isRinging = ({ method, status }: PlacedCall) =>
  method === CallProvider.Netsantral && (status === CallStatus.Initiated || status === CallStatus.Ringing)

export function callPhase(call: PlacedCall): CallPhase {
  if (call.method === CallProvider.Manual) return 'manual'
  if (call.method !== CallProvider.Netsantral) return 'tel'
  if (isRinging(call)) return 'ringing'
  if (call.status === CallStatus.Unknown) return 'open'
  return call.status === CallStatus.Failed ? 'failed' : 'recorded'
}

export const canSyncCall = (call: PlacedCall & Pick<CallRecord, 'canSetOutcome'>) =>
  call.canSetOutcome === true &&
  (isRinging(call) || (call.method === CallProvider.Netsantral && call.status === CallStatus.Unknown))

interface Dialled {
  doNotCall: boolean
  isSystemAdmin: boolean
  hasPhone: boolean
  /** Whether the server allows calls to this number. Undefined counts as allowed. */
  dialable?: boolean
  /**
   * The number as it is dialled. If it is empty, null or undefined, the number can't be called: callers that don't know
   * it must leave the field out.
   */
  normalizedPhone?: string | null
}

/** The reason why a number can't be called. Undefined if it can. */
export function whyNotDialable(number: Dialled): string | undefined {
  if (number.doNotCall && !number.isSystemAdmin) return DIAL_TEXTS.marked
  if (!number.hasPhone) return DIAL_TEXTS.noPhone
  if (number.dialable === false || ('normalizedPhone' in number && !number.normalizedPhone))
    return DIAL_TEXTS.notDialable
}

export const whyNotCallable = (tenant: QueueTenant, isSystemAdmin: boolean) =>
  whyNotDialable({
    doNotCall: tenant.doNotCall,
    isSystemAdmin,
    hasPhone: Boolean(tenant.ownerPhone || tenant.contactPhone),
    dialable: tenant.primaryPhoneDialable,
  })

/** The first business in the queue that can be called and that no agent is calling. */
export const nextQueueTenant = (tenants: readonly QueueTenant[] = []) =>
  tenants.find(tenant => !tenant.inProgressByAgentName?.trim() && !whyNotCallable(tenant, false))

/** The link that the system's telephone program understands. */
export function resolveTelUri(link: string | null | undefined, phone: string | null | undefined): string | undefined {
  return [link ?? '', `tel:+${phone?.replace(/\D/g, '') ?? ''}`].find(uri => TEL_URI_PATTERN.test(uri))
}
