import { type OfflineOwner, sameIdentity } from './identity'
import { offlineId, offlineIdsIn } from './idMap'
import type { QueuedWrite } from './writeQueue'

/** The orders from this queue that a write is about. */
export const idsMentionedBy = ({ url, body, about }: QueuedWrite) =>
  offlineIdsIn(`${url} ${JSON.stringify([body, about?.checks])}`)

/** A session sends its own writes only, and the payment of a colleague's order not before the colleague has sent that order. */
export function sendableBy<Write extends QueuedWrite>(identity: OfflineOwner | null, writes: readonly Write[]) {
  const isOwn = ({ owner }: Write) => sameIdentity(owner, identity)
  const held = new Set(writes.filter(write => !isOwn(write)).map(({ idempotencyKey }) => offlineId(idempotencyKey)))
  return writes.filter(write => isOwn(write) && (held.size === 0 || !idsMentionedBy(write).some(id => held.has(id))))
}
