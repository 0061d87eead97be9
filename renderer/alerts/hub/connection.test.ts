import type { IRetryPolicy } from '@microsoft/signalr'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

/** The hub client without its sockets: tests say what happens to the connection. */
class FakeConnection {
  static all: FakeConnection[] = []
  static canStart = true
  static get current() {
    const [last] = FakeConnection.all.slice(-1)
    if (!last) throw new Error('Nobody has connected')
    return last
  }

  state = 'Disconnected'
  invoked: string[] = []
  canJoin = true
  push: Record<string, (payload: unknown) => void> = {}
  reconnecting = () => {}
  reconnected = () => {}
  closed = () => {}
  constructor(
    readonly url: string,
    readonly policy: IRetryPolicy,
  ) {
    FakeConnection.all.push(this)
  }
  on = (event: string, listener: (payload: unknown) => void) => {
    this.push[event] = listener
  }
  onreconnecting = (listener: () => void) => {
    this.reconnecting = listener
  }
  onreconnected = (listener: () => void) => {
    this.reconnected = listener
  }
  onclose = (listener: () => void) => {
    this.closed = listener
  }
  async start() {
    this.state = 'Connecting'
    await null
    this.state = FakeConnection.canStart ? 'Connected' : 'Disconnected'
    if (!FakeConnection.canStart) throw new Error('refused')
  }
  async stop() {
    this.state = 'Disconnected'
  }
  async invoke(method: string) {
    this.invoked.push(method)
    if (!this.canJoin) throw new Error('refused')
  }
  becomes(state: 'Reconnecting' | 'Connected' | 'Disconnected') {
    this.state = state
    if (state === 'Reconnecting') this.reconnecting()
    if (state === 'Connected') this.reconnected()
    if (state === 'Disconnected') this.closed()
  }
}

vi.mock('@microsoft/signalr', async original => {
  const signalr = await original<typeof import('@microsoft/signalr')>()
  class HubConnectionBuilder {
    url = ''
    policy: IRetryPolicy = { nextRetryDelayInMilliseconds: () => null }
    withUrl(url: string) {
      this.url = url
      return this
    }
    withAutomaticReconnect(policy: IRetryPolicy) {
      this.policy = policy
      return this
    }
    configureLogging() {
      return this
    }
    build() {
      return new FakeConnection(this.url, this.policy)
    }
  }
  return { ...signalr, HubConnectionBuilder }
})

const settled = () => vi.advanceTimersByTimeAsync(0)

let hub: typeof import('./connection') & typeof import('./whatsAppGroup')
beforeEach(async () => {
  vi.useFakeTimers()
  vi.resetModules()
  FakeConnection.all = []
  FakeConnection.canStart = true
  hub = { ...(await import('./connection')), ...(await import('./whatsAppGroup')) }
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('one connection serves all, from the first hold to the last', async () => {
  const release = hub.acquireRealtimeConnection()
  const releaseOther = hub.acquireRealtimeConnection()
  await settled()
  release()
  release()
  expect(hub.getRealtimeState()).toBe('connected')
  releaseOther()
  await settled()
  expect([hub.getRealtimeState(), FakeConnection.all.length]).toEqual(['disconnected', 1])

  hub.acquireRealtimeConnection()
  await settled()
  expect([hub.getRealtimeState(), FakeConnection.all.length]).toEqual(['connected', 2])
})

test('a lost connection is looked for without end', async () => {
  hub.acquireRealtimeConnection()
  await settled()
  const { policy } = FakeConnection.current
  const waits = [0, 1, 2, 3, 4, 500].map(previousRetryCount =>
    policy.nextRetryDelayInMilliseconds({ previousRetryCount, elapsedMilliseconds: 0, retryReason: new Error() }),
  )
  expect(waits).toEqual([0, 2000, 10_000, 30_000, 60_000, 60_000])
})

test('a closed connection gets a successor, later each time until one holds', async () => {
  hub.acquireRealtimeConnection()
  await settled()
  const successorComesAfter = async (ms: number) => {
    const before = FakeConnection.all.length
    FakeConnection.current.becomes('Disconnected')
    await vi.advanceTimersByTimeAsync(ms - 1)
    expect(FakeConnection.all.length).toBe(before)
    await vi.advanceTimersByTimeAsync(1)
    expect(FakeConnection.all.length).toBe(before + 1)
  }
  await successorComesAfter(1500)
  await successorComesAfter(1500)
  FakeConnection.canStart = false
  await successorComesAfter(1500)
  for (const ms of [3000, 10_000, 30_000, 30_000]) await successorComesAfter(ms)
})

test('a failed start is tried again after 10 s, or at once when somebody else needs the connection', async () => {
  FakeConnection.canStart = false
  const heard: string[] = []
  hub.subscribeRealtimeState(state => heard.push(state))
  hub.acquireRealtimeConnection()
  await vi.advanceTimersByTimeAsync(9999)
  FakeConnection.canStart = true
  expect(hub.getRealtimeState()).toBe('disconnected')
  hub.acquireRealtimeConnection()
  await settled()
  expect(heard).toEqual(['disconnected', 'disconnected', 'connected'])
})

test('another server address takes the connection along', async () => {
  vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} })
  const { saveConnectionSettings, loadConnectionSettings } = await import('@/services/connection')
  hub.acquireRealtimeConnection()
  await settled()
  const former = FakeConnection.current
  saveConnectionSettings(loadConnectionSettings())
  await settled()
  expect([former.state, FakeConnection.current.state, FakeConnection.all.length]).toEqual([
    'Disconnected',
    'Connected',
    2,
  ])
  vi.unstubAllGlobals()
})

test('every listener of an event hears it, also after one that fails', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const heard: unknown[] = []
  hub.subscribeRestoAlert(() => {
    throw new Error('broken listener')
  })
  const unsubscribe = hub.subscribeRestoAlert(payload => heard.push(payload))
  hub.acquireRealtimeConnection()
  await settled()
  FakeConnection.current.push.RestoAlert?.({ type: 'waiter_call' })
  unsubscribe()
  FakeConnection.current.push.RestoAlert?.('too late')
  expect(heard).toEqual([{ type: 'waiter_call' }])
})

test('the WhatsApp group is left 30 s after its last holder, and joined again on a new connection', async () => {
  const keepOpen = hub.acquireRealtimeConnection()
  const release = hub.acquireWhatsAppGroup()
  await settled()
  release()
  await vi.advanceTimersByTimeAsync(20_000)
  const releaseAgain = hub.acquireWhatsAppGroup()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(FakeConnection.current.invoked).toEqual(['JoinWhatsAppGroup'])

  FakeConnection.current.becomes('Reconnecting')
  FakeConnection.current.becomes('Connected')
  await settled()
  releaseAgain()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(FakeConnection.current.invoked).toEqual(['JoinWhatsAppGroup', 'JoinWhatsAppGroup', 'LeaveWhatsAppGroup'])
  keepOpen()
})

test('a server that refuses the WhatsApp group is asked 20 times on one connection', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  hub.acquireRealtimeConnection()
  await settled()
  FakeConnection.current.canJoin = false
  for (let screen = 0; screen < 25; screen++) {
    hub.acquireWhatsAppGroup()
    await settled()
  }
  expect(FakeConnection.current.invoked).toHaveLength(20)
  expect(warn.mock.calls.filter(([text]) => String(text).includes('deneme tavanına ulaştı'))).toHaveLength(1)
})
