import { errorSummary } from '@/utils/errorSummary'
import { identityFromToken, sameIdentity } from './identity'
import { noteEndedSession } from './ownerlessWrites'
import {
  announceQuarantine,
  ofTenantLink,
  type QuarantineTally,
  quarantineWhere,
  refreshQueueCounts,
} from './quarantine'

/** Called when another business has withdrawn its link: writes that wait for that business can never be sent. */
export async function quarantineForRevokedLink(token: string | null) {
  const tenantLinkId = identityFromToken(token)?.tenantLinkId
  if (!tenantLinkId) return
  const tally: QuarantineTally = new Map()
  try {
    await quarantineWhere(ofTenantLink(tenantLinkId), 'TENANT_LINK_REVOKED', tally)
    announceQuarantine(tally)
    await refreshQueueCounts()
  } catch (error) {
    // The server refuses these writes once more when they are sent, and they go into quarantine then.
    console.error('[offline] Bağlı işletmenin işlemleri karantinaya alınamadı:', errorSummary(error))
  }
}

/**
 * Called when a visit of the older kind to another business has ended: its token names no link. Shows no toast: the
 * caller is about to leave the page, and tells the user why.
 */
export async function quarantineForEndedSession(token: string | null) {
  const identity = identityFromToken(token)
  if (!identity || identity.tenantLinkId) return
  const tally: QuarantineTally = new Map()
  try {
    const isConcerned = ({ owner }: { owner?: typeof identity }) => !owner || sameIdentity(owner, identity)
    await quarantineWhere(isConcerned, 'TENANT_SWITCH_NOT_ALLOWED', tally)
    announceQuarantine(tally, { silent: true })
    await refreshQueueCounts()
  } catch {
    noteEndedSession(identity)
  }
}
