import { errorSummary } from '@/utils/errorSummary'
import { bareApiPath } from '../http/requests'
import { useAuthStore } from '../session'
import { currentIdentity, identityFromToken, type OfflineOwner, sameIdentity } from './identity'
import { idMapSnapshot } from './idMap'
import { refreshLosses } from './losses'
import { probeOnline, startOnlineMonitor } from './onlineMonitor'
import { settleOwnerlessWrites } from './ownerlessWrites'
import { announce, refreshQueueCounts } from './quarantine'
import { clearOfflineCache, pruneOfflineCache } from './readCache'
import { replayQueue, SESSION_EXPIRED_TEXT } from './replayPass'
import { changedBillsOf, isPaymentOrOrder, tableMoveOf } from './requestRules'
import { isStoreDurable, storeOpens } from './secureStore'
import { getOfflineSyncStatus, isOnline, useOfflineStatus } from './status'
import { changeWrites, type QueuedWrite } from './writeQueue'

const MOST_PASSES = 4
const TRAILING_DELAY_MS = 2000
const AFTER_FAILURE_MS = 30_000

/** Settled once writes without an owner have been given one: nothing is sent before. */
let ready: Promise<void> | undefined
let run: Promise<void> | undefined
let isAnotherPassWanted = false
let laterRun: ReturnType<typeof setTimeout> | undefined

function runLater(delayMs: number) {
  cancelLaterRun()
  laterRun = setTimeout(() => {
    laterRun = undefined
    runOfflineSync()
  }, delayMs)
}

function cancelLaterRun() {
  clearTimeout(laterRun)
  laterRun = undefined
}

/** Sends what waits, or asks the running replay for one more pass. Settles when that replay ends. */
export function runOfflineSync(): Promise<void> {
  if (run) {
    isAnotherPassWanted = true
    return run
  }
  if (!isOnline()) return Promise.resolve()
  cancelLaterRun()
  useOfflineStatus.setState({ syncing: true })
  run = inOnePageAtATime(replayWhileWanted).finally(() => {
    run = undefined
    useOfflineStatus.setState({ syncing: false })
    // Whoever asked too late for this run, or once too often, still gets an answer.
    if (isAnotherPassWanted && laterRun === undefined && isOnline()) runLater(TRAILING_DELAY_MS)
  })
  return run
}

/** Two pages that share this computer's store must not send the same write twice. */
const inOnePageAtATime = (task: () => Promise<void>): Promise<void> =>
  navigator.locks ? navigator.locks.request('offline-sync', task) : task()

async function replayWhileWanted() {
  try {
    await ready
    for (let passes = 0; passes < MOST_PASSES; passes++) {
      isAnotherPassWanted = false
      const retryInMs = await replayQueue()
      if (retryInMs !== undefined && isOnline()) return runLater(retryInMs)
      if (!isAnotherPassWanted || !isOnline()) return
    }
  } catch (error) {
    console.error('[offline] Senkronizasyon yarıda kaldı:', errorSummary(error))
    useOfflineStatus.setState({ lastError: 'Senkronizasyon sırasında beklenmeyen bir hata oluştu, tekrar denenecek.' })
    runLater(AFTER_FAILURE_MS)
  }
}

/** The user asks: whatever is known about the server is found out anew. */
export async function syncNow() {
  await probeOnline()
  await runOfflineSync()
}

/** A write was just queued because one request got no answer. Often the server is there again at once. */
export async function sendSoon() {
  if (laterRun === undefined && (await probeOnline())) await runOfflineSync()
}

/** The user puts the own writes from the quarantine back into the queue, or one of them. */
export async function requeueQuarantinedOps(onlyKey?: string): Promise<{ requeued: number; kept: number }> {
  const identity = currentIdentity()
  const counts = await changeWrites(writes => {
    const quarantined = writes.filter(write => write.quarantine && (!onlyKey || write.idempotencyKey === onlyKey))
    const own = quarantined.filter(({ owner }) => sameIdentity(owner, identity))
    return {
      put: own.map(write => ({ ...write, attempts: 0, serverFailures: 0, quarantine: undefined })),
      remove: own,
      result: { requeued: own.length, kept: quarantined.length - own.length },
    }
  })
  await refreshQueueCounts()
  if (counts.requeued > 0) runOfflineSync()
  return counts
}

/**
 * Drops what other users of the business have queued about tables and dishes: an old move would take the next guests along.
 * Payments and orders stay queued for their makers, with the changed dishes of the bills that were paid.
 */
async function dropOldChanges(identity: OfflineOwner) {
  await changeWrites(writes => {
    const isOfMoney = ({ method, url }: QueuedWrite) => isPaymentOrOrder(method, bareApiPath(url))
    const paid = writes.filter(isOfMoney).map(({ url, about }) => `${url} ${about?.checks}`)
    const isPaid = (write: QueuedWrite) =>
      !tableMoveOf(write) && changedBillsOf(write).some(id => paid.some(payment => payment.includes(id)))
    const isOfColleague = ({ owner, quarantine }: QueuedWrite) =>
      !quarantine && owner?.tenantId === identity.tenantId && owner.userId !== identity.userId
    return {
      remove: writes.filter(write => isOfColleague(write) && !isOfMoney(write) && !isPaid(write)),
      result: undefined,
    }
  })
}

/** Another token may belong to the same session, to another one or to nobody. */
async function onSessionTokenChange(before: string | null, now: string | null) {
  const [former, current] = [before, now].map(identityFromToken)
  const isRenewed = sameIdentity(former, current)
  // What one person has seen is nothing for the next.
  if (former && !isRenewed) await clearOfflineCache()
  if (current && !isRenewed) await dropOldChanges(current)
  await refreshQueueCounts()
  const { pendingCount, heldCount, lastError } = getOfflineSyncStatus()
  if (pendingCount > heldCount || (isRenewed && lastError === SESSION_EXPIRED_TEXT)) await runOfflineSync()
}

/** Without the system's key store what waits lives only as long as this page: the user is asked before it goes. */
async function guardWritesInMemory() {
  if (await isStoreDurable()) return
  window.addEventListener('beforeunload', event => {
    if (getOfflineSyncStatus().pendingCount > 0) event.preventDefault()
  })
}

function reportBrokenStore(error: unknown) {
  console.error('[offline] Kayıt deposu açılamadı:', errorSummary(error))
  announce('Çevrimdışı kayıt deposu açılamadı. Bağlantı kesilirse işlemler bu bilgisayarda saklanamaz.')
}

/** Before, screens know nothing of what waits here. */
async function takeUpQueue() {
  ready = settleOwnerlessWrites().catch(error =>
    console.error('[offline] Sahipsiz işlemler ayrılamadı:', errorSummary(error)),
  )
  await ready
  // Screens ask for real names of records that were sent before this start.
  await idMapSnapshot()
  await refreshQueueCounts()
  await guardWritesInMemory()
  await refreshLosses()
  await runOfflineSync()
}

/** Starts the offline layer, once for each page. */
export async function startOfflineEngine() {
  const takenUp = takeUpQueue()
  pruneOfflineCache()
  useOfflineStatus.subscribe((now, before) => {
    if (now.online === before.online) return
    if (now.online) runOfflineSync()
    else cancelLaterRun()
  })
  useAuthStore.subscribe((now, before) => {
    if (now.token !== before.token) onSessionTokenChange(before.token, now.token).catch(reportBrokenStore)
  })
  startOnlineMonitor()
  try {
    await takenUp
  } catch (error) {
    reportBrokenStore(error)
    // It may only be late, as while somebody types the system's password.
    storeOpens()
      .then(takeUpQueue)
      .catch(() => {})
  }
}
