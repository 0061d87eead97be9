/*
 * Fakes the SignalR hub client in memory, so that tests can drive a connection by hand.
 * HubConnectionBuilder hands its retry policy to a TestConnection, which adds itself to a static
 * list where `current` finds the newest one. From there a test delivers events with `push` and
 * changes the state with `becomes`. The statics outlive a test, so `reset` has to run between
 * tests.
 */
import type { IRetryPolicy } from '@microsoft/signalr'

/** Replaces the connection of the hub's client. It has no sockets: tests decide what happens to it. */
export class TestConnection {
  static all: TestConnection[] = []
  static canStart = true
  static get current() {
    const last = TestConnection.all.at(-1)
    if (!last) throw new Error('Nobody has connected')
    return last
  }
  static reset() {
    TestConnection.all = []
    TestConnection.canStart = true
  }

  state = 'Disconnected'
  invoked: string[] = []
  canJoin = true
  readonly #listeners: Record<string, (payload?: unknown) => void> = {}

  constructor(readonly policy: IRetryPolicy) {
    TestConnection.all.push(this)
  }
  on(event: string, listener: (payload: unknown) => void) {
    this.#listeners[event] = listener
  }
  onreconnecting(listener: () => void) {
    this.#listeners.Reconnecting = listener
  }
  onreconnected(listener: () => void) {
    this.#listeners.Connected = listener
  }
  onclose(listener: () => void) {
    this.#listeners.Disconnected = listener
  }
  async start() {
    this.state = 'Connecting'
    // Gives way once, so that callers can observe 'Connecting' before the outcome is known.
    await null
    this.state = TestConnection.canStart ? 'Connected' : 'Disconnected'
    if (!TestConnection.canStart) throw new Error('refused')
  }
  async stop() {
    this.state = 'Disconnected'
  }
  async invoke(method: string) {
    // Recorded before the refusal, so failed attempts count too.
    this.invoked.push(method)
    if (!this.canJoin) throw new Error('refused')
  }

  /** Events that come while the connection is away are lost. */
  push(event: string, payload: unknown) {
    if (this.state === 'Connected') this.#listeners[event]?.(payload)
  }
  becomes(state: 'Reconnecting' | 'Connected' | 'Disconnected') {
    // Set first, so that a listener that reads `state` sees the new one.
    this.state = state
    this.#listeners[state]?.()
  }
}

/** Replaces the builder of the hub's client. */
export class HubConnectionBuilder {
  #policy: IRetryPolicy = { nextRetryDelayInMilliseconds: () => null }
  withUrl = () => this
  configureLogging = () => this
  withAutomaticReconnect(policy: IRetryPolicy) {
    this.#policy = policy
    return this
  }
  build = () => new TestConnection(this.#policy)
}
