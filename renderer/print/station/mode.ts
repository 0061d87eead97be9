import { createListeners } from '@/utils/listeners'
import { readLocal, writeLocal } from '@/utils/localStore'
import { getPrintAgentUrl } from '../localSettings'

// Whether this computer prints for the devices that can't reach a printer themselves.

export type StationPrintMode = 'auto' | 'on' | 'off'

const MODE_KEY = 'stationPrintMode'
/** Key of older versions, which had only a switch, "1" or "0". */
const FORMER_KEY = 'stationPrintEnabled'
const LOCAL_PRINT_MARK_KEY = 'stationPrintLastLocalOkAt'
const LOCAL_PRINT_MARK_INTERVAL_MS = 60 * 60_000
const RECENT_MS = 30 * 24 * 60 * 60_000

const changes = createListeners<void>('[stationPrint] dinleyici hatası:')
const localPrints = createListeners<void>('[stationPrint] dinleyici hatası:')

export const onStationPrintModeChange = changes.add
export const notifyStationPrintChange = () => changes.call()
/** Listeners are called after a print on this computer, at most once an hour. */
export const onLocalPrintSuccess = localPrints.add

const isMode = (text: string | null): text is StationPrintMode => text === 'auto' || text === 'on' || text === 'off'

function getStationPrintMode(): StationPrintMode {
  const stored = readLocal(MODE_KEY)
  if (isMode(stored)) return stored
  const former = readLocal(FORMER_KEY)
  if (former !== '1' && former !== '0') return 'auto'
  const mode = former === '1' ? 'on' : 'off'
  storeMode(mode)
  return mode
}

function storeMode(mode: StationPrintMode) {
  writeLocal(MODE_KEY, mode)
  writeLocal(FORMER_KEY, null)
}

export function setStationPrintMode(mode: StationPrintMode) {
  storeMode(mode)
  notifyStationPrintChange()
}

function lastLocalPrintOkAt(): number | null {
  const time = Number(readLocal(LOCAL_PRINT_MARK_KEY))
  return Number.isFinite(time) && time > 0 ? time : null
}

/** Called after every print through the host or the print agent. */
export function recordLocalPrintSuccess(now = Date.now()) {
  const age = now - (lastLocalPrintOkAt() ?? Number.NEGATIVE_INFINITY)
  if (age >= 0 && age < LOCAL_PRINT_MARK_INTERVAL_MS) return
  writeLocal(LOCAL_PRINT_MARK_KEY, String(now))
  localPrints.call()
}

const hasPrintedRecently = () => {
  const age = Date.now() - (lastLocalPrintOkAt() ?? Number.NEGATIVE_INFINITY)
  return age >= 0 && age <= RECENT_MS
}

const isStationPrintCapable = () => Boolean(window.desktopBridge?.printerPrint ?? getPrintAgentUrl())

export function getStationPrintStatus() {
  const capable = isStationPrintCapable()
  const mode = getStationPrintMode()
  const recentLocalPrint = hasPrintedRecently()
  return {
    capable,
    mode,
    recentLocalPrint,
    enabled: capable && (mode === 'on' || (mode === 'auto' && recentLocalPrint)),
  }
}

const DEVICE_ID_KEY = 'stationPrintDeviceId'
const ownDeviceId = crypto.randomUUID()

/** Names this computer to the server, so that two stations never get the same job. */
export function getStationDeviceId(): string {
  const stored = readLocal(DEVICE_ID_KEY)?.trim() ?? ''
  if (/^[a-z\d-]{1,64}$/i.test(stored)) return stored
  writeLocal(DEVICE_ID_KEY, ownDeviceId)
  return ownDeviceId
}
