import { loadConnectionSettings, onConnectionChange } from '../connection'
import { probeServerHealth } from '../serverCheck'
import { isOnline, useOfflineStatus } from './status'

const ONLINE_PERIOD_MS = 60_000
const OFFLINE_PERIOD_MS = 8000
const PROBE_TIMEOUT_MS = 5000
/** An outage is known by then, whatever it began with. */
export const NOTICED_WITHIN_MS = ONLINE_PERIOD_MS + PROBE_TIMEOUT_MS

let timer: ReturnType<typeof setTimeout> | undefined
let probing: Promise<boolean> | undefined

function setOnline(online: boolean) {
  if (online !== isOnline()) useOfflineStatus.setState({ online })
  clearTimeout(timer)
  timer = setTimeout(probeOnline, online ? ONLINE_PERIOD_MS : OFFLINE_PERIOD_MS)
}

/** Asks the server whether it is there. What the platform says about its network tells nothing about the server. */
export function probeOnline(): Promise<boolean> {
  probing ??= probeServerHealth(loadConnectionSettings(), PROBE_TIMEOUT_MS).then(({ ok: online }) => {
    probing = undefined
    setOnline(online)
    return online
  })
  return probing
}

export function startOnlineMonitor() {
  window.addEventListener('online', probeOnline)
  window.addEventListener('offline', () => setOnline(false))
  onConnectionChange(probeOnline)
  probeOnline()
}
