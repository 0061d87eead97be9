import { loadConnectionSettings, onConnectionChange } from '../connection'
import { probeServerHealth } from '../serverCheck'
import { isOnline, useOfflineStatus } from './status'

const ONLINE_PERIOD_MS = 60_000
const OFFLINE_PERIOD_MS = 8000
const PROBE_TIMEOUT_MS = 5000
/** The longest time in which an outage goes unnoticed. */
export const NOTICED_WITHIN_MS = ONLINE_PERIOD_MS + PROBE_TIMEOUT_MS

let timer: ReturnType<typeof setTimeout> | undefined
let probing: Promise<boolean> | undefined

function setOnline(online: boolean) {
  if (online !== isOnline()) useOfflineStatus.setState({ online })
  clearTimeout(timer)
  timer = setTimeout(probeOnline, online ? ONLINE_PERIOD_MS : OFFLINE_PERIOD_MS)
}

/** Checks whether the server answers. The browser's own online state tells nothing about the server. */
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
