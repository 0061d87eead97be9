import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { loadConnectionSettings, saveConnectionSettings } from '@/services/connection'
import { acquireRealtimeConnection, getRealtimeState, subscribeRealtimeState, subscribeRestoAlert } from './connection'
import { TestConnection } from './testConnection'
import { acquireWhatsAppGroup } from './whatsAppGroup'

vi.mock('@microsoft/signalr', async original => ({
  ...(await original<object>()),
  HubConnectionBuilder: (await import('./testConnection')).HubConnectionBuilder,
}))

/**
 * Lets pending promises and timers that are already due finish, without moving the clock.
 */
const settled = () => vi.advanceTimersByTimeAsync(0)

let held: (() => void)[] = []
function hold(acquire = acquireRealtimeConnection) {
  const release = acquire()
  held.push(release)
  return release
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} })
  TestConnection.reset()
})
afterEach(async () => {
  for (const release of held) release()
  held = []
  // Outlasts the 30 s before the WhatsApp group is left. It must run while the timers are still
  // fake, or the delayed work would never finish.
  await vi.advanceTimersByTimeAsync(60_000)
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('a single connection serves all its holders, from the first to the last', async () => {
  const release = hold()
  const releaseOther = hold()
  await settled()
  release()
  // A second call of the same release must not count for the other holder.
  release()
  expect(getRealtimeState()).toBe('connected')
  releaseOther()
  await settled()
  expect([getRealtimeState(), TestConnection.all.length]).toEqual(['disconnected', 1])

  hold()
  await settled()
  expect([getRealtimeState(), TestConnection.all.length]).toEqual(['connected', 2])
})

test('a lost connection is looked for without end', async () => {
  hold()
  await settled()
  const { policy } = TestConnection.current
  // The argument is an index into four delays; from 4 on, 60 s applies. The policy must never
  // return null, which would make SignalR give up.
  const waits = [0, 1, 2, 3, 4, 500].map(previousRetryCount =>
    policy.nextRetryDelayInMilliseconds({ previousRetryCount, elapsedMilliseconds: 0, retryReason: new Error() }),
  )
  expect(waits).toEqual([0, 2000, 10_000, 30_000, 60_000, 60_000])
})

test('a closed connection gets a successor, later each time until one holds', async () => {
  hold()
  await settled()
  const successorComesAfter = async (ms: number) => {
    const before = TestConnection.all.length
    TestConnection.current.becomes('Disconnected')
    await vi.advanceTimersByTimeAsync(ms - 1)
    expect(TestConnection.all.length).toBe(before)
    await vi.advanceTimersByTimeAsync(1)
    expect(TestConnection.all.length).toBe(before + 1)
  }
  // Each successful start resets the count of restarts, so the delay stays at 1.5 s. Once starts
  // fail, it moves on to 3 s, 10 s and then 30 s. Each close also replaces the 10 s timer of the
  // failed start.
  await successorComesAfter(1500)
  await successorComesAfter(1500)
  TestConnection.canStart = false
  await successorComesAfter(1500)
  for (const ms of [3000, 10_000, 30_000, 30_000]) await successorComesAfter(ms)
})

test('a failed start is tried again after 10 s, or at once when another holder needs the connection', async () => {
  TestConnection.canStart = false
  const heard: string[] = []
  subscribeRealtimeState(state => heard.push(state))
  hold()
  await vi.advanceTimersByTimeAsync(9999)
  TestConnection.canStart = true
  expect(getRealtimeState()).toBe('disconnected')
  // One millisecond before the retry is due, the new holder starts the same connection at once.
  // The two 'disconnected' are the state at subscribing and the failed start.
  hold()
  await settled()
  expect(heard).toEqual(['disconnected', 'disconnected', 'connected'])
})

test('another server address takes the connection along', async () => {
  hold()
  await settled()
  const former = TestConnection.current
  // Saving unchanged settings is enough to trigger the change. The successor is built only after
  // the former connection has stopped.
  saveConnectionSettings(loadConnectionSettings())
  await settled()
  expect([former.state, TestConnection.current.state, TestConnection.all.length]).toEqual([
    'Disconnected',
    'Connected',
    2,
  ])
})

test('every listener of an event hears it, also after one that fails', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const heard: unknown[] = []
  subscribeRestoAlert(() => {
    throw new Error('broken listener')
  })
  const unsubscribe = subscribeRestoAlert(payload => heard.push(payload))
  hold()
  await settled()
  TestConnection.current.push('RestoAlert', { type: 'waiter_call' })
  unsubscribe()
  TestConnection.current.push('RestoAlert', 'too late')
  expect(heard).toEqual([{ type: 'waiter_call' }])
})

test('the WhatsApp group is left 30 s after its last holder, and joined again on a new connection', async () => {
  hold()
  const release = hold(acquireWhatsAppGroup)
  await settled()
  release()
  await vi.advanceTimersByTimeAsync(20_000)
  // Comes back within the 30 s, so the group is neither left nor joined a second time.
  const releaseAgain = hold(acquireWhatsAppGroup)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(TestConnection.current.invoked).toEqual(['JoinWhatsAppGroup'])

  // Membership in a SignalR group belongs to one connection and is lost on a reconnect, hence the
  // second join.
  TestConnection.current.becomes('Reconnecting')
  TestConnection.current.becomes('Connected')
  await settled()
  releaseAgain()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(TestConnection.current.invoked).toEqual(['JoinWhatsAppGroup', 'JoinWhatsAppGroup', 'LeaveWhatsAppGroup'])
})

test('a server that refuses the WhatsApp group is asked 20 times on one connection', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  hold()
  await settled()
  TestConnection.current.canJoin = false
  // All 25 holds are kept, and each new one makes another attempt until the limit of 20. The
  // warning about the limit must appear once, not for each of the five further holds.
  for (let screen = 0; screen < 25; screen++) {
    hold(acquireWhatsAppGroup)
    await settled()
  }
  expect(TestConnection.current.invoked).toHaveLength(20)
  expect(warn.mock.calls.filter(([text]) => String(text).includes('deneme tavanına ulaştı'))).toHaveLength(1)
})
