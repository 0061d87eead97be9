import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import {
  isCallCenterRateLimit,
  jitteredPollInterval,
  markOverduePollingQueriesStale,
  pollJitterFactor,
  pollUntilLoadedInterval,
  startRateLimitBackoff,
} from './polling'

const SECOND = 1000

test('polling slows down after a refusal and comes back within three minutes', () => {
  const usual = Math.round(10_000 * pollJitterFactor)
  // An hour ahead, when any backoff started by another test is over.
  const start = Date.now() + 3600 * SECOND
  const slowedAt = (second: number) => jitteredPollInterval(10_000, start + second * SECOND) / usual
  expect(slowedAt(0)).toBe(1)
  startRateLimitBackoff(start)
  // Seconds since the refusal. They are negative if the clock was set back, and then count as 0.
  for (const [second, factor] of [
    [-30, 3],
    [30, 3],
    [90, 2],
    [150, 4 / 3],
  ] as const) {
    expect(slowedAt(second)).toBeCloseTo(factor, 3)
  }
  startRateLimitBackoff(start + 150 * SECOND)
  expect(slowedAt(200)).toBeCloseTo(3, 3)
  expect(slowedAt(330)).toBe(1)
})

test.each([
  [429, { errorCode: 'SYNC_RATE_LIMITED' }, true],
  [429, { errorCode: 'OTHER' }, false],
  [429, undefined, false],
  [403, { errorCode: 'CALL_RATE_LIMITED' }, false],
])('%i with %j is a limit of the call centre: %s', (status, body, expected) => {
  expect(isCallCenterRateLimit(status, body)).toBe(expected)
})

test('only overdue polls are fetched again when their page comes back', async () => {
  const queryClient = new QueryClient()
  const load = (key: string, refetchInterval: number | (() => number) | false, ageInSeconds: number) => {
    // The polling period is an option of the query's observer. The query itself keeps the period of its last fetch.
    const options = { queryKey: [key], queryFn: () => key, refetchInterval }
    return queryClient
      .fetchQuery(options)
      .then(data => queryClient.setQueryData([key], data, { updatedAt: (1000 - ageInSeconds) * SECOND }))
  }
  await Promise.all([
    load('overdue', 10_000, 10),
    load('in time', 10_000, 9),
    load('worked out, overdue', () => 5000, 30),
    load('worked out, in time', () => 5000, 29),
    load('not polled', false, 900),
  ])
  markOverduePollingQueriesStale(queryClient, 1000 * SECOND)
  const stale = queryClient.getQueryCache().findAll({ predicate: query => query.state.isInvalidated })
  expect(stale.map(query => query.queryKey[0])).toEqual(['overdue', 'worked out, overdue'])
})

test.each([
  ['nothing yet', undefined, null, 30_000],
  ['data', 'x', null, false],
  ['a refusal', undefined, { response: { status: 403 } }, false],
  ['a refusal behind another failure', undefined, new Error('x', { cause: { status: 404 } }), false],
  ['a server that is busy', undefined, { response: { status: 503 } }, 30_000],
])('after %s', (_, data, error, interval) => {
  expect(pollUntilLoadedInterval()({ state: { data, error } })).toBe(interval)
})
