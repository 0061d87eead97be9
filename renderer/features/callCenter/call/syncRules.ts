import type { CallRecord } from '@/services/api/callCenter'
import { CallStatus } from '@/services/enums/calls'
import { isRecord } from '@/utils/foreignData'
import { SYNC_TEXTS } from '../messages'

const FIRST_DELAY_MS = 40_000
const INTERVAL_MS = 60_000
const MOST_ATTEMPTS = 4

/**
 * Milliseconds to wait for an attempt, counted from 0. `elapsedMs` is the time since the dialog opened. Undefined after
 * the last attempt.
 */
export const callSyncDelay = (attempt: number, elapsedMs: number): number | undefined =>
  attempt < MOST_ATTEMPTS ? Math.max(0, FIRST_DELAY_MS + attempt * INTERVAL_MS - Math.max(0, elapsedMs)) : undefined

/** Whether a retry is useless. It may help after too many requests (429), or if there was no answer. */
export const isFinalSyncFailure = (status: number | undefined) => status !== undefined && status !== 429

const isCall = (answer: unknown): answer is CallRecord & { syncSkipped?: boolean } =>
  isRecord(answer) && typeof answer.id === 'string' && typeof answer.status === 'number'

/** Reads the server's answer to a sync. `call` is undefined if the answer contains no call. */
export function callSyncResult(answer: unknown): { call?: CallRecord; text: string } {
  if (!isCall(answer)) return { text: SYNC_TEXTS.failed }
  const { syncSkipped, ...call } = answer
  if (syncSkipped) return { call, text: SYNC_TEXTS.skipped }
  const isPending = call.status === CallStatus.Initiated || call.status === CallStatus.Ringing
  return { call, text: isPending ? SYNC_TEXTS.pending : SYNC_TEXTS.updated }
}
