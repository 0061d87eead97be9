import { type OfflineOwner, sameIdentity } from './identity'
import { offlineId, offlineIdsIn } from './idMap'
import type { QueuedWrite } from './writeQueue'

/** The temporary ids of queued orders that a write names. */
export const idsMentionedBy = ({ url, body, about }: QueuedWrite) =>
  offlineIdsIn(`${url} ${JSON.stringify([body, about?.checks])}`)

/**
 * A session sends only its own writes. The payment of a colleague's order waits until the colleague has sent that
 * order.
 */
export function sendableBy<Write extends QueuedWrite>(identity: OfflineOwner | null, writes: readonly Write[]) {
  const isOwn = ({ owner }: Write) => sameIdentity(owner, identity)
  const held = new Set(writes.filter(write => !isOwn(write)).map(({ idempotencyKey }) => offlineId(idempotencyKey)))
  return writes.filter(write => isOwn(write) && (held.size === 0 || !idsMentionedBy(write).some(id => held.has(id))))
}
