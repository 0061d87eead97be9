import { type HubConnection, HubConnectionBuilder, HubConnectionState, LogLevel } from '@microsoft/signalr'
import { getHubUrl, onConnectionChange } from '@/services/connection'
import { useAuthStore } from '@/services/session'
import { errorSummary } from '@/utils/errorSummary'
import { createListeners } from '@/utils/listeners'

// One connection to the server's realtime hub for the whole page. It stays open while any part of the program holds it.

type RealtimeState = 'connected' | 'reconnecting' | 'disconnected'

const HUB_RECONNECT_DELAYS_MS = [0, 2000, 10_000, 30_000]
const HUB_RECONNECT_DELAY_AFTER_MS = 60_000
/** Delays before a new connection replaces one that closed for good. */
const HUB_RESTART_DELAYS_MS = [1500, 3000, 10_000]
const HUB_RESTART_DELAY_AFTER_MS = 30_000
const HUB_START_RETRY_MS = 10_000
/** A request that gets lost while the network returns must not hold up the next one for long. */
const HUB_REQUEST_TIMEOUT_MS = 20_000

const warning = '[signalr] bir dinleyici başarısız oldu:'
const states = createListeners<RealtimeState>(warning)
const events = {
  RestoAlert: createListeners<unknown>(warning),
  MarketplaceOrderReceived: createListeners<unknown>(warning),
  WhatsAppMessageReceived: createListeners<unknown>(warning),
  StationPrintJobQueued: createListeners<unknown>(warning),
  OutreachChat: createListeners<unknown>(warning),
}

/** Subscribing doesn't open a connection. Listeners must check the data of an event themselves. */
export const subscribeRestoAlert = events.RestoAlert.add
export const subscribeMarketplaceOrderReceived = events.MarketplaceOrderReceived.add
export const subscribeWhatsAppMessageReceived = events.WhatsAppMessageReceived.add
export const subscribeStationPrintJobQueued = events.StationPrintJobQueued.add
export const subscribeOutreachChat = events.OutreachChat.add

const holds = new Set<symbol>()
let connection: HubConnection | undefined
let stopping: Promise<void> | undefined
let restartTimer: ReturnType<typeof setTimeout> | undefined
let restarts = 0

export function getRealtimeState(): RealtimeState {
  switch (connection?.state) {
    case HubConnectionState.Connected:
      return 'connected'
    case HubConnectionState.Connecting:
    case HubConnectionState.Reconnecting:
      return 'reconnecting'
    default:
      return 'disconnected'
  }
}

/** Calls the listener with the current state at once, then after every change. */
export function subscribeRealtimeState(listener: (state: RealtimeState) => void) {
  const unsubscribe = states.add(listener)
  try {
    listener(getRealtimeState())
  } catch (error) {
    console.warn(warning, errorSummary(error))
  }
  return unsubscribe
}

/** Calls `catchUp` after each connect, also the first, to load everything missed while the hub was away. */
export function onRealtimeConnect(catchUp: () => void) {
  let before: RealtimeState = 'disconnected'
  return subscribeRealtimeState(state => {
    if (state === 'connected' && before !== state) catchUp()
    before = state
  })
}

/** Keeps the connection open until the returned function is called. */
export function acquireRealtimeConnection(): () => void {
  const hold = Symbol()
  holds.add(hold)
  void ensureStarted()
  return () => {
    if (holds.delete(hold) && holds.size === 0) void stop()
  }
}

// Reconnects after a change of the server's address: an open connection would stay with the former server.
onConnectionChange(() => {
  if (holds.size === 0) return
  void stop()
  void ensureStarted()
})

/** Calls a method of the hub; fails without a connection. */
export async function invokeHub(method: string): Promise<void> {
  if (!connection) throw new Error('The hub is not connected')
  await connection.invoke(method)
}

async function ensureStarted() {
  await stopping
  if (holds.size === 0) return
  connection ??= buildConnection()
  if (connection.state !== HubConnectionState.Disconnected) return
  clearTimeout(restartTimer)
  const started = connection
  try {
    await started.start()
  } catch {
    if (started !== connection) return
    states.call('disconnected')
    restartAfter(HUB_START_RETRY_MS)
    return
  }
  if (started === connection) becomeConnected()
}

async function stop() {
  clearTimeout(restartTimer)
  restarts = 0
  const stopped = connection
  connection = undefined
  if (!stopped) return
  const end = stopped.stop().catch(() => {})
  stopping = end
  await end
  if (stopping === end) stopping = undefined
  states.call('disconnected')
}

function restartAfter(delayMs: number) {
  clearTimeout(restartTimer)
  restartTimer = setTimeout(ensureStarted, delayMs)
}

function becomeConnected() {
  restarts = 0
  states.call('connected')
}

function buildConnection(): HubConnection {
  const built = new HubConnectionBuilder()
    .withUrl(getHubUrl(), {
      accessTokenFactory: () => useAuthStore.getState().token ?? '',
      withCredentials: false,
      timeout: HUB_REQUEST_TIMEOUT_MS,
    })
    .withAutomaticReconnect({
      nextRetryDelayInMilliseconds: ({ previousRetryCount }) =>
        HUB_RECONNECT_DELAYS_MS[previousRetryCount] ?? HUB_RECONNECT_DELAY_AFTER_MS,
    })
    .configureLogging(LogLevel.Warning)
    .build()
  for (const [name, listeners] of Object.entries(events)) built.on(name, listeners.call)

  // Ignores the events of a connection that was replaced.
  const whileCurrent = (react: () => void) => () => {
    if (built === connection) react()
  }
  built.onreconnecting(whileCurrent(() => states.call('reconnecting')))
  built.onreconnected(whileCurrent(becomeConnected))
  built.onclose(
    whileCurrent(() => {
      connection = undefined
      states.call('disconnected')
      restartAfter(HUB_RESTART_DELAYS_MS[restarts++] ?? HUB_RESTART_DELAY_AFTER_MS)
    }),
  )
  return built
}
