/*
 * Sends one queued write and turns whatever happens into a `ReplayOutcome`, by which the replay
 * pass decides whether to go on, stop or quarantine. Temporary ids in address and body are first
 * replaced by real ones. The answer is then classified by status and error code, and a failed
 * request becomes a `retry` instead of an exception. For an accepted write, the created record's
 * id can be read from the body.
 */
import { fieldsOf, isRecord, isWebPage, parseJson } from '@/utils/foreignData'
import { getApiBaseUrl } from '../connection'
import { replaceTempIds, replaceTempIdsInText } from './idMap'
import type { QueuedWrite } from './writeQueue'

export type ReplayOutcome =
  | { kind: 'ok'; body: unknown }
  /** The server has a newer state: the write no longer applies. */
  | { kind: 'conflict'; text?: string }
  /** Refused for good. */
  | { kind: 'permanent'; text?: string }
  /** Another request with this key has arrived before. */
  | { kind: 'keyReused'; text?: string }
  | { kind: 'auth' }
  | { kind: 'linkRevoked' }
  | { kind: 'sessionEnded' }
  | { kind: 'suspended' }
  | { kind: 'retry'; cause: 'unreachable' | 'busy' | 'serverFailure' | 'timeOut' }

const REPLAY_TIMEOUT_MS = 20_000

const CHECK_CLOSED_TEXT = 'Adisyon başka bir kasada ödenmiş veya iptal edilmiş.'

function classifyAnswer(status: number, body: unknown): ReplayOutcome {
  const { errorCode: code, error } = fieldsOf(body)
  const said = typeof error === 'string' ? error : undefined
  const text = code === 'DOCUMENT_NOT_PAYABLE' ? CHECK_CLOSED_TEXT : said
  if (status >= 200 && status < 300) return { kind: 'ok', body }
  if (status === 401) return { kind: code === 'TENANT_LINK_REVOKED' ? 'linkRevoked' : 'auth' }
  if (status === 403 && code === 'TENANT_SWITCH_NOT_ALLOWED') return { kind: 'sessionEnded' }
  if (status === 403 && code === 'TENANT_SUSPENDED') return { kind: 'suspended' }
  // Must come before the general 409 below, which would turn a request still in progress into a
  // conflict and take the write out of the replay.
  if (status === 409 && code === 'IDEMPOTENCY_IN_PROGRESS') return { kind: 'retry', cause: 'busy' }
  if (status === 409) return { kind: code === 'IDEMPOTENCY_KEY_REUSED' ? 'keyReused' : 'conflict', text }
  // These 4xx codes are temporary. The last line would make them `permanent`.
  if ([408, 425, 429].includes(status)) return { kind: 'retry', cause: 'busy' }
  return status >= 400 && status < 500 ? { kind: 'permanent', text } : { kind: 'retry', cause: 'serverFailure' }
}

type ReplayedRequest = Pick<QueuedWrite, 'method' | 'url' | 'body' | 'headers'> & { idempotencyKey?: string }

/**
 * Sends one waiting write with its owner's token. It bypasses the HTTP client, which would add headers of the current
 * session and show failures as toasts.
 */
export async function replayOperation(
  { method, url, body, headers, idempotencyKey }: ReplayedRequest,
  realIds: ReadonlyMap<string, string>,
  token: string | null,
): Promise<ReplayOutcome> {
  // Also limits reading the body. Kept in a variable so that the `catch` can tell a timeout from a
  // lost connection: only the timeout can count towards the write's server failures.
  const signal = AbortSignal.timeout(REPLAY_TIMEOUT_MS)
  try {
    const answer = await fetch(getApiBaseUrl() + replaceTempIdsInText(url, realIds), {
      method,
      headers: {
        'Content-Type': 'application/json',
        ...(idempotencyKey && { 'X-Idempotency-Key': idempotencyKey }),
        ...headers,
        Authorization: `Bearer ${token}`,
      },
      body: body === undefined ? undefined : JSON.stringify(replaceTempIds(body, realIds)),
      signal,
    })
    const text = await answer.text()
    // Taken as `ok`, a web page with status 200 would delete the write from the queue without an
    // answer from the API.
    if (answer.ok && isWebPage(text)) return { kind: 'retry', cause: 'unreachable' }
    return classifyAnswer(answer.status, parseJson(text))
  } catch {
    return { kind: 'retry', cause: signal.aborted ? 'timeOut' : 'unreachable' }
  }
}

/** The server's id of the record that a write has created. */
export function extractCreatedId(body: unknown): string | null {
  // Accepts the record itself or wrapped in `value`: `{ value: { id: 7 } }` gives `'7'`. A
  // `stockDocumentId` takes precedence over `id`.
  const created = isRecord(body) && isRecord(body.value) ? body.value : body
  const id = isRecord(created) ? (created.stockDocumentId ?? created.id) : undefined
  return typeof id === 'string' || typeof id === 'number' ? String(id) : null
}
