/*
 * Plays scripted answers to `runInGroups` under a fake clock, so that pauses and retries can be
 * checked to the millisecond. `run` starts at once and returns the unsettled outcome with the
 * arrays that its callbacks fill. The pauses pass only when a test advances the timers, so each
 * test does that before it awaits the outcome.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { remainingTimeText, runInGroups } from './groupRuns'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

/** Answers from a script; an `Error` fails the request. */
function run(script: (string | Error)[], stopAt?: number) {
  const stop = new AbortController()
  const counted: string[] = []
  const notices: unknown[] = []
  const sentAt: number[] = []
  const start = Date.now()
  const outcome = runInGroups({
    signal: stop.signal,
    request: async () => {
      // Each request takes the next entry, also when it repeats a group: a retry's answer stands
      // right after its error.
      const answer = script[sentAt.length]
      sentAt.push(Date.now() - start)
      // Aborts while this request is still under way; its answer or error comes afterwards.
      if (sentAt.length === stopAt) stop.abort()
      if (typeof answer !== 'string') throw answer
      return answer
    },
    onAnswer: answer => {
      counted.push(answer)
      return answer !== 'last'
    },
    onRetry: notice => notices.push(notice?.nextTry ?? null),
  })
  return { outcome, counted, notices, sentAt }
}

test('groups follow one another after a pause, and a failed one is tried again', async () => {
  const { outcome, counted, notices, sentAt } = run(['first', new Error('503'), new Error('503'), 'last'])
  await vi.runAllTimersAsync()
  expect(await outcome).toEqual({ kind: 'completed' })
  expect(counted).toEqual(['first', 'last'])
  expect(notices).toEqual([null, 2, 3, null])
  // 300 ms of pause after the first group, then retry waits of 1000 and 2000 ms: 300, 1300, 3300.
  expect(sentAt).toEqual([0, 300, 1300, 3300])
})

test('three failures end the run', async () => {
  const error = new Error('503')
  const { outcome, counted, sentAt } = run(['first', error, error, error, 'last'])
  await vi.runAllTimersAsync()
  expect(await outcome).toEqual({ kind: 'failed', error })
  expect([counted, sentAt.length]).toEqual([['first'], 4])
})

test.each([
  ['an answer on its way', ['first', 'last'], 2, ['first']],
  ['a failure', [new Error('503'), 'last'], 1, []],
])('after a stop %s no longer counts', async (_, script, stopAt, counted) => {
  const stopped = run(script, stopAt)
  await vi.runAllTimersAsync()
  expect(await stopped.outcome).toEqual({ kind: 'stopped' })
  expect([stopped.counted, stopped.sentAt.length]).toEqual([counted, stopAt])
})

// One record in 125.4 s leaves 125.4 s for the other: two minutes and a rounded 5 s. 59.7 s holds
// no full minute, so it rounds to 60 s.
test.each([
  [1, 2, 125_400, '~2dk 5sn'],
  [50, 100, 59_700, '~60sn'],
  [0, 100, 5000, ''],
  [100, 100, 5000, ''],
])('%i of %i after %i ms', (processed, total, elapsedMs, text) =>
  expect(remainingTimeText(processed, total, elapsedMs)).toBe(text),
)
