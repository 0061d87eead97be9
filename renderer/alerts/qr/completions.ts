import { restoQrOrdersApi } from '@/services/api/restoQrOrders'
import { onSessionReset, useAuthStore } from '@/services/session'
import { readApiError } from '@/utils/apiErrors'
import { isRecord, parseJson } from '@/utils/foreignData'
import { readLocal, writeLocal } from '@/utils/localStore'
import { wait } from '@/utils/wait'

// Reports to the server whether a guest's order was printed in the kitchen. A report is stored until the server has it.

interface PendingQrCompletion {
  qrOrderId: string
  claimToken: string
  success: boolean
  /** Milliseconds since 1970. */
  createdAt: number
  tenantId: string
  userId: string
}

const PENDING_COMPLETIONS_KEY = 'tableQrKitchenPrint.pendingCompletions.v1'
const MOST_PENDING = 100
const PENDING_COMPLETION_MAX_AGE_MS = 12 * 60 * 60_000
/** Waits before the second and later tries. */
const COMPLETION_RETRY_DELAYS_MS = [5000, 15_000, 40_000]
const DEFERRED_FLUSH_DELAY_MS = 15_000

const isPendingCompletion = (value: unknown): value is PendingQrCompletion =>
  isRecord(value) &&
  ['qrOrderId', 'claimToken', 'tenantId', 'userId'].every(field => typeof value[field] === 'string') &&
  typeof value.success === 'boolean' &&
  typeof value.createdAt === 'number'

function readPending(): PendingQrCompletion[] {
  const stored = parseJson(readLocal(PENDING_COMPLETIONS_KEY) ?? '')
  return Array.isArray(stored) ? stored.filter(isPendingCompletion) : []
}

const writePending = (pending: readonly PendingQrCompletion[]) =>
  writeLocal(PENDING_COMPLETIONS_KEY, pending.length > 0 ? JSON.stringify(pending.slice(-MOST_PENDING)) : null)

const completionKey = ({ qrOrderId, claimToken }: PendingQrCompletion) => `${qrOrderId}|${claimToken}`

const withoutCompletion = (completion: PendingQrCompletion) =>
  readPending().filter(pending => completionKey(pending) !== completionKey(completion))

/** The user and business that are printing: only the same user in the same business may report the result. */
function currentPrintSession() {
  const { tenant, user } = useAuthStore.getState()
  return tenant?.id && user?.id ? { tenantId: tenant.id, userId: user.id } : null
}

function isOfCurrentSession({ tenantId, userId }: PendingQrCompletion) {
  const session = currentPrintSession()
  return session?.tenantId === tenantId && session.userId === userId
}

/** The server won't take the report, however often it is sent. */
function isPermanentHttpRejection(error: unknown) {
  const { status = 0 } = readApiError(error)
  return status >= 400 && status < 500 && ![401, 408, 429].includes(status)
}

/** "known": the server has the report, or will never take it. "otherSession": another session must send it. */
type SendResult = 'known' | 'failed' | 'otherSession'

async function send(completion: PendingQrCompletion): Promise<SendResult> {
  if (!isOfCurrentSession(completion)) return 'otherSession'
  try {
    await restoQrOrdersApi.completeKitchenPrint(completion.qrOrderId, completion.claimToken, completion.success)
  } catch (error) {
    if (!isPermanentHttpRejection(error)) return 'failed'
    // The session has changed meanwhile, and a refusal for the new one says nothing about this report.
    if (!isOfCurrentSession(completion)) return 'otherSession'
  }
  writePending(withoutCompletion(completion))
  return 'known'
}

/** Keys of the reports that are being sent. `leftOut`: those among them that a flush has skipped. */
const inFlight = new Set<string>()
const leftOut = new Set<string>()

/** The result of a ticket that this computer printed is still on its way to the server. */
export const isReportingCompletion = (qrOrderId: string) => [...inFlight].some(key => key.startsWith(`${qrOrderId}|`))

async function sendUntilKnown(completion: PendingQrCompletion, firstTry: Promise<SendResult>) {
  let result = await firstTry
  for (const delayMs of COMPLETION_RETRY_DELAYS_MS) {
    if (result !== 'failed') break
    await wait(delayMs)
    result = await send(completion)
  }
  const key = completionKey(completion)
  inFlight.delete(key)
  if (leftOut.delete(key) && result !== 'known') scheduleFlush()
  return result === 'known'
}

/**
 * Reports to the server whether the claimed ticket was printed, and retries for up to a minute. Null when no user is
 * signed in: nothing can be reported then.
 */
export function reportKitchenPrintCompletion(qrOrderId: string, claimToken: string, success: boolean) {
  const session = currentPrintSession()
  if (!session) return null
  const completion = { qrOrderId, claimToken, success, createdAt: Date.now(), ...session }
  writePending([...withoutCompletion(completion), completion])
  inFlight.add(completionKey(completion))
  const firstTry = send(completion)
  return {
    isKnownAtOnce: firstTry.then(result => result === 'known'),
    /** False: the report stays stored until the next flush. */
    isKnown: sendUntilKnown(completion, firstTry),
  }
}

async function sendPending() {
  if (!currentPrintSession()) return
  const pending = readPending()
  const current = pending.filter(({ createdAt }) => createdAt >= Date.now() - PENDING_COMPLETION_MAX_AGE_MS)
  if (current.length < pending.length) writePending(current)
  for (const completion of current.filter(isOfCurrentSession)) {
    const key = completionKey(completion)
    if (inFlight.has(key)) {
      leftOut.add(key)
      continue
    }
    if ((await send(completion)) !== 'known') return
  }
}

let flushing: Promise<void> | undefined
let flushTimer: ReturnType<typeof setTimeout> | undefined

/** Sends the stored reports that didn't reach the server after printing. */
export function flushPendingQrCompletions(): Promise<void> {
  if (flushing) return flushing
  const current = sendPending().finally(() => {
    if (flushing === current) flushing = undefined
  })
  flushing = current
  return current
}

function scheduleFlush() {
  clearTimeout(flushTimer)
  flushTimer = setTimeout(flushPendingQrCompletions, DEFERRED_FLUSH_DELAY_MS)
}

// Stored reports wait until the same user signs in to the same business again.
onSessionReset(() => {
  clearTimeout(flushTimer)
  leftOut.clear()
  flushing = undefined
})
