import { wait } from '@/utils/wait'
import { refreshAccessTokenOnce } from '../http/accessToken'
import { bareApiPath } from '../http/requests'
import { refreshScreens } from '../queryCache'
import { useAuthStore } from '../session'
import { currentIdentity, sameIdentity } from './identity'
import { idMapSnapshot, offlineId, pruneIdMap, rememberIdMapping } from './idMap'
import { beginKitchenSend, rememberKitchenSend } from './kitchenSends'
import { probeOnline } from './onlineMonitor'
import {
  announceQuarantine,
  isStaleForSuspendedTenant,
  ofTenantLink,
  type QuarantineTally,
  quarantineWhere,
  refreshQueueCounts,
} from './quarantine'
import { dropCachedReads } from './readCache'
import { extractCreatedId, type ReplayOutcome, replayOperation } from './replay'
import { cachedReadsAffectedBy, isKitchenSend, isOrder, isPaymentOrOrder } from './requestRules'
import { idsMentionedBy, sendableBy } from './sendable'
import { isOnline, useOfflineStatus } from './status'
import { MAYBE_BOOKED, reviewPayment } from './takenMoney'
import { allWrites, changeWrites, type QueuedWrite, refreshWrites } from './writeQueue'

export const SESSION_EXPIRED_TEXT = 'Oturum süresi doldu. Senkronizasyon için tekrar giriş yapın.'
const RETRY_TEXT = 'Bazı işlemler senkronize edilemedi, tekrar denenecek.'
const CONFLICT_TEXT = 'Bu masa başka bir cihazda güncellendi, en güncel durum yüklendi. Çakışan işleminiz uygulanmadı.'
const FAILURE_TEXT = 'Sunucu tekrar tekrar hata verdi.'
const REFUSED_TEXT = 'Bir işlem sunucu tarafından reddedildi ve atlandı (kalıcı hata).'

/** After a send timed out, the server may still create the order. The alarm doesn't ring for it within this time. */
const TIMED_OUT_KITCHEN_HOLD_MS = 60_000
/**
 * Failures of one write while the server is otherwise healthy. The retries take about ten minutes, in which all later
 * writes wait.
 */
const MOST_SERVER_FAILURES = 20

const retryDelayMs = (attempts: number) => Math.min(1000 * 2 ** attempts, 30_000)

/** Results of one pass over the queue so far. */
interface Pass {
  quarantined: QuarantineTally
  changedData: boolean
  renewedToken: boolean
}

type Next = { kind: 'goOn' } | { kind: 'stop'; retryInMs?: number }

/** Guests at the counter must not wait longer for a list, even if the server is busy with an order. */
const LONGEST_ORDER_WAIT_MS = 5000
let orderUnderWay: Promise<unknown> | undefined
/**
 * Settles when the queued order that is being sent has its answer. A list that arrives earlier may contain the order's
 * check while the order still waits: it would count twice. If the answer gets lost, the list waits for the next try.
 */
export const orderAnswered = () => orderUnderWay

const GO_ON: Next = { kind: 'goOn' }
const STOP: Next = { kind: 'stop' }

/**
 * Sends the waiting writes one after the other, the oldest first. Only the signed-in session's own writes are sent, the
 * others stay in the queue. Returns the milliseconds until another pass is worthwhile, undefined if none is.
 */
export async function replayQueue(): Promise<number | undefined> {
  useOfflineStatus.setState({ lastError: null })
  await refreshWrites()
  const pass: Pass = { quarantined: new Map(), changedData: false, renewedToken: false }
  try {
    let next = GO_ON
    while (next.kind === 'goOn' && isOnline()) {
      const write = await oldestOwnWrite()
      if (!write) break
      const outcome = send(write).then(outcome => applyOutcome(write, outcome, pass))
      if (isOrder(bareApiPath(write.url))) {
        const longest = wait(LONGEST_ORDER_WAIT_MS)
        orderUnderWay = Promise.race([outcome.then(({ kind }) => kind === 'stop' && longest).catch(() => {}), longest])
      }
      next = await outcome
      await refreshQueueCounts()
    }
    await forgetUnneededIds()
    useOfflineStatus.setState(({ dataVersion }) => ({
      dataVersion: pass.changedData ? dataVersion + 1 : dataVersion,
      lastSyncAt: Date.now(),
    }))
    await refreshQueueCounts()
    if (pass.changedData) void refreshScreens(['floor', 'guests', 'documents', 'money', 'stock'])
    return next.kind === 'stop' ? next.retryInMs : undefined
  } finally {
    announceQuarantine(pass.quarantined)
  }
}

async function oldestOwnWrite() {
  const waiting = (await allWrites()).filter(({ quarantine }) => !quarantine)
  return sendableBy(currentIdentity(), waiting)[0]
}

async function send(waiting: QueuedWrite): Promise<ReplayOutcome> {
  const { token } = useAuthStore.getState()
  const realIds = await idMapSnapshot()
  const write = await reviewPayment(waiting, realIds, token, await allWrites())
  if ('kind' in write) return write
  // Stored before sending: a retry must go to the same address, because it has the same idempotency key.
  if (write !== waiting) await changeQueued(waiting, { url: write.url })
  if (!isKitchenSend(write.method, bareApiPath(write.url))) {
    const outcome = await replayOperation(write, realIds, token)
    // The first try has arrived after all. Repeated as it was, it gets the server's answer.
    return outcome.kind === 'keyReused' && write !== waiting ? replayOperation(waiting, realIds, token) : outcome
  }
  const finish = beginKitchenSend()
  const outcome = await replayOperation(write, realIds, token)
  finish(outcome.kind === 'retry' && outcome.cause === 'timeOut' ? TIMED_OUT_KITCHEN_HOLD_MS : undefined)
  return outcome
}

async function applyOutcome(write: QueuedWrite, outcome: ReplayOutcome, pass: Pass): Promise<Next> {
  const { owner } = write
  switch (outcome.kind) {
    case 'ok': {
      const sent = { ...write, createdId: await rememberCreatedRecord(write, outcome.body) }
      pass.changedData = true
      await deleteAnswered(write)
      useOfflineStatus.setState(({ justSent, waiting }) => ({
        justSent: [...justSent, sent],
        waiting: waiting.filter(other => !isSame(write)(other)),
      }))
      return GO_ON
    }
    case 'conflict':
    case 'permanent':
    case 'keyReused':
      pass.changedData = true
      // The cashier has taken the money, or guests wait for their food: the user must be told of the refusal.
      if (isPaymentOrOrder(write.method, bareApiPath(write.url))) {
        await quarantineWhere(isSameOrBuildsOn(write), 'REFUSED', pass.quarantined, outcome.text)
        await forgetReadsOf(write)
        return GO_ON
      }
      await deleteAnswered(write)
      useOfflineStatus.setState({ notice: outcome.kind === 'conflict' ? CONFLICT_TEXT : REFUSED_TEXT })
      return GO_ON
    case 'linkRevoked': {
      const isConcerned = owner?.tenantLinkId ? ofTenantLink(owner.tenantLinkId) : isSame(write)
      await quarantineWhere(isConcerned, 'TENANT_LINK_REVOKED', pass.quarantined)
      return STOP
    }
    case 'sessionEnded':
      await quarantineWhere(other => sameIdentity(other.owner, owner), 'TENANT_SWITCH_NOT_ALLOWED', pass.quarantined)
      return GO_ON
    case 'suspended': {
      if (!isStaleForSuspendedTenant(write)) return tryLater(write)
      const isConcerned = (other: QueuedWrite) => sameIdentity(other.owner, owner) && isStaleForSuspendedTenant(other)
      await quarantineWhere(isConcerned, 'TENANT_SUSPENDED', pass.quarantined)
      return GO_ON
    }
    case 'auth':
      return renewToken(pass)
    case 'retry': {
      // The failure counts against this write only if the server is otherwise healthy.
      const isWell = outcome.cause !== 'busy' && (await probeOnline())
      const serverFailures = write.serverFailures + (isWell && outcome.cause !== 'unreachable' ? 1 : 0)
      if (serverFailures < MOST_SERVER_FAILURES) return tryLater(write, serverFailures)
      await quarantineWhere(isSameOrBuildsOn(write), 'SERVER_FAILURE', pass.quarantined, FAILURE_TEXT + MAYBE_BOOKED)
      return GO_ON
    }
  }
}

const isSame = (write: QueuedWrite) => (other: QueuedWrite) => other.idempotencyKey === write.idempotencyKey

/**
 * Includes writes that name the record which `write` creates, such as the payment of an order. Without that record the
 * server would only refuse them.
 */
const isSameOrBuildsOn = (write: QueuedWrite) => (other: QueuedWrite) =>
  isSame(write)(other) || idsMentionedBy(other).includes(offlineId(write.idempotencyKey))

async function rememberCreatedRecord({ method, url, idempotencyKey }: QueuedWrite, body: unknown) {
  const realId = method === 'POST' ? extractCreatedId(body) : null
  if (!realId) return null
  await rememberIdMapping(offlineId(idempotencyKey), realId)
  if (isKitchenSend(method, bareApiPath(url))) rememberKitchenSend(realId)
  return realId
}

/** Deletes an answered write, also if it was quarantined while it was being sent. */
async function deleteAnswered(write: QueuedWrite) {
  await forgetReadsOf(write)
  await changeWrites(writes => ({ remove: writes.filter(isSame(write)), result: undefined }))
}

/** Drops the cached lists that the write may have changed on the server. */
async function forgetReadsOf(write: QueuedWrite) {
  const branchId = write.headers['X-Branch-Id'] ?? null
  const stale = cachedReadsAffectedBy(bareApiPath(write.url))
  await Promise.all(stale.map(address => dropCachedReads({ address, branchId, owner: write.owner ?? null })))
}

const changeQueued = (write: QueuedWrite, change: Partial<QueuedWrite>) =>
  changeWrites(writes => {
    // The write may have been quarantined while it was being sent.
    const stillQueued = writes.filter(other => isSame(write)(other) && !other.quarantine)
    return { put: stillQueued.map(queued => ({ ...queued, ...change })), result: undefined }
  })

async function tryLater(write: QueuedWrite, serverFailures = write.serverFailures): Promise<Next> {
  const attempts = write.attempts + 1
  await changeQueued(write, { attempts, serverFailures })
  useOfflineStatus.setState({ lastError: RETRY_TEXT })
  return { kind: 'stop', retryInMs: retryDelayMs(attempts) }
}

/** After a long outage the access token has often expired, and there may be no other request that renews it. */
async function renewToken(pass: Pass): Promise<Next> {
  const outcome = pass.renewedToken ? null : await refreshAccessTokenOnce()
  pass.renewedToken = true
  if (outcome?.kind === 'renewed' || outcome?.kind === 'superseded') return GO_ON
  useOfflineStatus.setState({ lastError: SESSION_EXPIRED_TEXT })
  return outcome?.kind === 'unreachable' ? { kind: 'stop', retryInMs: retryDelayMs(5) } : STOP
}

async function forgetUnneededIds() {
  const writes = await allWrites()
  await pruneIdMap(new Set(writes.flatMap(write => [offlineId(write.idempotencyKey), ...idsMentionedBy(write)])))
}
