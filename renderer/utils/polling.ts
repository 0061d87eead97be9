import type { QueryClient } from '@tanstack/react-query'

const POLL_JITTER_RATIO = 0.2
const RATE_LIMIT_BACKOFF_START_FACTOR = 3
const RATE_LIMIT_BACKOFF_STEP_MS = 60_000
const RATE_LIMIT_BACKOFF_DIVISOR = 1.5
/** Assumed for queries whose `refetchInterval` is a function. */
const FUNCTION_POLL_PERIOD_MS = 30_000
const UNTIL_LOADED_POLL_MS = 30_000

/** Random, and fixed for each page load: the computers of one business must not all poll at the same moment. */
export const pollJitterFactor = 1 + (2 * Math.random() - 1) * POLL_JITTER_RATIO

let backoffStartedAt: number | undefined

/** The server asked for fewer requests: all polling slows down for about three minutes. */
export function startRateLimitBackoff(now = Date.now()) {
  backoffStartedAt = now
}

export function rateLimitBackoffFactor(now = Date.now()): number {
  if (backoffStartedAt === undefined) return 1
  const steps = Math.max(0, Math.floor((now - backoffStartedAt) / RATE_LIMIT_BACKOFF_STEP_MS))
  const factor = RATE_LIMIT_BACKOFF_START_FACTOR / RATE_LIMIT_BACKOFF_DIVISOR ** steps
  if (factor > 1) return factor
  backoffStartedAt = undefined
  return 1
}

/** Milliseconds until the next poll of a query whose period is `baseMs`. */
export const jitteredPollInterval = (baseMs: number, now = Date.now()) =>
  Math.round(Math.round(baseMs * pollJitterFactor) * rateLimitBackoffFactor(now))

const intervalFunctions = new Map<number, () => number>()

/** Returns one stable function for each period: a query reschedules its poll whenever the option changes identity. */
export function jitteredPollIntervalFn(baseMs: number): () => number {
  let interval = intervalFunctions.get(baseMs)
  if (!interval) {
    interval = () => jitteredPollInterval(baseMs)
    intervalFunctions.set(baseMs, interval)
  }
  return interval
}

const CALL_CENTER_LIMIT_CODES: readonly unknown[] = ['CALL_RATE_LIMITED', 'SYNC_RATE_LIMITED']

/** The call-centre screens report their own limits; polling elsewhere doesn't slow down for them. */
export const isCallCenterRateLimit = (status: number | undefined, body: unknown): boolean =>
  status === 429 &&
  typeof body === 'object' &&
  body !== null &&
  'errorCode' in body &&
  CALL_CENTER_LIMIT_CODES.includes(body.errorCode)

/** Also true if the clock was put back by as much. */
export const isOlderThan = (ms: number, moment: number) => Math.abs(Date.now() - moment) >= ms

interface PollingQuery {
  refetchInterval: unknown
  /** Milliseconds since 1970, 0 for never. */
  dataUpdatedAt: number
  hasData: boolean
}

function isPollingQueryOverdue({ refetchInterval, dataUpdatedAt, hasData }: PollingQuery, now = Date.now()) {
  if (!hasData || !(dataUpdatedAt > 0)) return false
  const periodMs = typeof refetchInterval === 'function' ? FUNCTION_POLL_PERIOD_MS : refetchInterval
  return typeof periodMs === 'number' && periodMs > 0 && now - dataUpdatedAt >= periodMs
}

/** For a page that comes back into view: queries whose poll is overdue are refetched when the page shows them. */
export function markOverduePollingQueriesStale(queryClient: QueryClient, now = Date.now()) {
  queryClient.invalidateQueries({
    refetchType: 'none',
    predicate: ({ options, state }) =>
      isPollingQueryOverdue(
        {
          refetchInterval: 'refetchInterval' in options && options.refetchInterval,
          dataUpdatedAt: state.dataUpdatedAt,
          hasData: state.data !== undefined,
        },
        now,
      ),
  })
}

interface FailedRequest {
  response?: { status?: number }
  status?: number
  config?: { awaitsRenewal?: boolean }
  cause?: unknown
}

const isFailedRequest = (error: unknown): error is FailedRequest => typeof error === 'object' && error !== null

/** Whether the server refuses the request itself: a retry would get the same answer. */
export function isPermanentClientError(error: unknown): boolean {
  for (let level = 0; level < 4 && isFailedRequest(error); level++) {
    if (error.config?.awaitsRenewal) return false
    const status = error.response?.status ?? error.status
    if (status !== undefined) return status >= 400 && status < 500 && status !== 408 && status !== 429
    error = error.cause
  }
  return false
}

export interface PolledState {
  state: { data: unknown; error: unknown }
}

/** Polls every 30 s until the first data, then at the given period, and never again after a permanent refusal. */
export const pollUntilLoadedInterval =
  (afterwards: number | false = false) =>
  ({ state }: PolledState): number | false => {
    if (isPermanentClientError(state.error)) return false
    return state.data === undefined ? UNTIL_LOADED_POLL_MS : afterwards
  }

export const stopPollingOnClientError =
  (interval: (query: PolledState) => number | false) =>
  (query: PolledState): number | false =>
    isPermanentClientError(query.state.error) ? false : interval(query)
