import toast from 'react-hot-toast'
import { currentIdentity, type OfflineOwner, sameIdentity } from './identity'
import { useOfflineStatus } from './status'
import { allWrites, changeWrites, type QuarantineReason, type QueuedWrite } from './writeQueue'

type WriteTest = (write: QueuedWrite) => boolean

const WHERE = 'Ağ Ayarları > Çevrimdışı Senkronizasyon bölümünden'

const NOTICES: Record<QuarantineReason, (count: number) => string> = {
  TENANT_LINK_REVOKED: count =>
    `Bağlı işletme erişimi kaldırıldığı için ${count} bekleyen işlem gönderilemedi. ${WHERE} inceleyebilirsiniz.`,
  TENANT_SWITCH_NOT_ALLOWED: count =>
    `Bağlı işletme oturumu sona erdiği için ${count} bekleyen işlem gönderilemedi. Bu işlemler başka bir oturumla gönderilemez; ${WHERE} inceleyip silin.`,
  TENANT_SUSPENDED: count =>
    `İşletme hesabı askıda olduğu için ${count} bekleyen işlem (24 saatten eski ya da çok sayıda denemeden sonra) gönderilmedi. ${WHERE} inceleyip silebilir veya tekrar deneyebilirsiniz.`,
  OWNER_UNKNOWN: count =>
    `Hangi oturuma ait olduğu belirlenemeyen ${count} bekleyen işlem gönderilmedi. ${WHERE} inceleyip silin.`,
  SERVER_FAILURE: count =>
    `Sunucu tekrar tekrar hata verdiği için ${count} bekleyen işlem gönderilemedi. ${WHERE} tekrar deneyebilir veya silebilirsiniz.`,
  REFUSED: count => `Bağlantı yokken alınan ${count} ödeme veya sipariş sunucu tarafından reddedildi.`,
}

/** For messages that the user must not miss: the notice stays until it was read, and a toast shows it at once. */
export function announce(text: string, { silent = false } = {}) {
  useOfflineStatus.setState({ notice: text })
  if (!silent) toast.error(text, { id: 'offline-quarantine', duration: 8000 })
}

/** Number of writes that were quarantined for each reason, collected for one notice. */
export type QuarantineTally = Map<QuarantineReason, number>

export function announceQuarantine(tally: QuarantineTally, { silent = false } = {}) {
  const lines = Array.from(tally, ([reason, count]) => (count > 0 ? NOTICES[reason](count) : ''))
  // Refused payments and orders are already shown above every screen.
  const isToldElsewhere = [...tally.keys()].every(reason => reason === 'REFUSED')
  if (lines.some(Boolean)) announce(lines.filter(Boolean).join('\n'), { silent: silent || isToldElsewhere })
}

/** Keeps the former array if nothing has changed: screens then don't render again. */
const sameOrNew = (before: readonly QueuedWrite[], now: readonly QueuedWrite[]) =>
  before.length === now.length && before.every((write, index) => write === now[index]) ? before : now

/** Updates the lists and counts in `useOfflineStatus`, as the signed-in session sees them. */
export async function refreshQueueCounts() {
  const writes = await allWrites()
  const identity = currentIdentity()
  const count = (test: WriteTest) => writes.filter(test).length
  const isOwn: WriteTest = ({ owner }) => sameIdentity(owner, identity)
  const ofThisTenant = writes.filter(({ owner }) => owner?.tenantId === identity?.tenantId)
  useOfflineStatus.setState(({ waiting, failed }) => ({
    waiting: sameOrNew(
      waiting,
      ofThisTenant.filter(write => !write.quarantine),
    ),
    failed: sameOrNew(
      failed,
      ofThisTenant.filter(write => write.quarantine),
    ),
    pendingCount: count(write => !write.quarantine),
    heldCount: count(write => !write.quarantine && !isOwn(write)),
    quarantinedCount: count(write => !!write.quarantine),
    quarantinedOwnCount: count(write => !!write.quarantine && isOwn(write)),
  }))
}

/** Takes writes that can't be sent as they are out of the queue, and counts them in the tally. */
export async function quarantineWhere(
  test: WriteTest,
  reason: QuarantineReason,
  tally: QuarantineTally,
  text?: string,
) {
  const at = Date.now()
  const count = await changeWrites(writes => {
    const moved = writes.filter(write => !write.quarantine && test(write))
    const put = moved.map(write => ({ ...write, quarantine: { reason, at, text } }))
    return { put, remove: moved, result: moved.length }
  })
  tally.set(reason, (tally.get(reason) ?? 0) + count)
}

export const ofTenantLink =
  (tenantLinkId: string): WriteTest =>
  ({ owner }) =>
    owner?.tenantLinkId === tenantLinkId

const DAY_MS = 24 * 60 * 60_000
const CLOCK_TOLERANCE_MS = 5 * 60_000
const MOST_ATTEMPTS = 200

/** A suspended business may be reopened soon: its writes wait for at most a day and at most `MOST_ATTEMPTS` tries. */
export const isStaleForSuspendedTenant = ({ enqueuedAt, attempts }: QueuedWrite, now = Date.now()) =>
  !(enqueuedAt <= now + CLOCK_TOLERANCE_MS) || attempts >= MOST_ATTEMPTS || now - enqueuedAt > DAY_MS

/** Deletes the user's own quarantined writes, or those of every session. */
export async function discardQuarantinedOps({ includeOtherIdentities }: { includeOtherIdentities: boolean }) {
  const identity = currentIdentity()
  const count = await changeWrites(writes => {
    const remove = writes.filter(
      ({ quarantine, owner }) => quarantine && (includeOtherIdentities || sameIdentity(owner, identity)),
    )
    return { remove, result: remove.length }
  })
  await refreshQueueCounts()
  return count
}

/** Deletes a quarantined write once the user has confirmed that it failed. */
export async function confirmFailedWrite(idempotencyKey: string) {
  await changeWrites(writes => ({
    remove: writes.filter(write => write.quarantine && write.idempotencyKey === idempotencyKey),
    result: undefined,
  }))
  await refreshQueueCounts()
}

const isHeld =
  (identity: OfflineOwner | null): WriteTest =>
  ({ quarantine, owner }) =>
    !quarantine && !sameIdentity(owner, identity)

/** The waiting writes that only another session may send. */
export const listHeldOperations = async () => (await allWrites()).filter(isHeld(currentIdentity()))

/** Deletes the chosen writes, as far as they still wait for another session. */
export async function deleteHeldOperations(idempotencyKeys: readonly string[]): Promise<number> {
  const identity = currentIdentity()
  if (!identity || idempotencyKeys.length === 0) return 0
  const count = await changeWrites(writes => {
    const remove = writes.filter(write => isHeld(identity)(write) && idempotencyKeys.includes(write.idempotencyKey))
    return { remove, result: remove.length }
  })
  await refreshQueueCounts()
  return count
}
