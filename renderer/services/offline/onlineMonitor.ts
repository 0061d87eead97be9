import { getHealthUrl, onConnectionChange } from '../connection'
import { isOnline, useOfflineStatus } from './status'

const ONLINE_PERIOD_MS = 60_000
const OFFLINE_PERIOD_MS = 8000
const PROBE_TIMEOUT_MS = 5000

let timer: ReturnType<typeof setTimeout> | undefined
let probing: Promise<boolean> | undefined

async function askServer(): Promise<boolean> {
  const timeout = new AbortController()
  const clock = setTimeout(() => timeout.abort(), PROBE_TIMEOUT_MS)
  try {
    return (await fetch(getHealthUrl(), { cache: 'no-store', signal: timeout.signal })).ok
  } catch {
    return false
  } finally {
    clearTimeout(clock)
  }
}

function setOnline(online: boolean) {
  if (online !== isOnline()) useOfflineStatus.setState({ online })
  clearTimeout(timer)
  timer = setTimeout(probeOnline, online ? ONLINE_PERIOD_MS : OFFLINE_PERIOD_MS)
}

/** Asks the server whether it is there. What the platform says about its network tells nothing about the server. */
export function probeOnline(): Promise<boolean> {
  probing ??= askServer().then(online => {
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
