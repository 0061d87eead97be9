import { type PrinterSetting, printerSettingsApi } from '@/services/api/printers'
import { followedUp } from '@/services/http/calls'
import { isOnline } from '@/services/offline/status'
import { onUserLeft, useAuthStore } from '@/services/session'
import { errorSummary } from '@/utils/errorSummary'
import { isOlderThan } from '@/utils/polling'
import { includesKitchenPrinter } from './choosePrinter'

const FRESH_MS = 90_000
const STALE_MS = 10 * 60_000
const LOADING_MS = 15_000
/** Must be shorter than `LOADING_MS`: after it, there is still time to read the list from the offline store. */
const REQUEST_MS = 12_000

export type PrinterList =
  { failed: false; printers: readonly PrinterSetting[] } | { failed: true; printers: readonly []; error: unknown }

async function fetchPrinters(): Promise<PrinterSetting[]> {
  const tooLate = new Promise<never>((_, reject) => {
    setTimeout(reject, LOADING_MS, new Error(`Yazici listesi ${LOADING_MS / 1000} sn icinde alinamadi`))
  })
  return Promise.race([printerSettingsApi.getAll({ ...followedUp(), timeout: REQUEST_MS }), tooLate])
}

/** Holds the list as last loaded, and one request for all callers that wait. */
function createMemory() {
  let last: { printers: readonly PrinterSetting[]; loadedAt: number } | undefined
  let request: Promise<readonly PrinterSetting[]> | undefined
  return {
    youngerThan: (ageMs: number) => (last && !isOlderThan(ageMs, last.loadedAt) ? last.printers : undefined),
    load() {
      request ??= fetchPrinters()
        .then(printers => {
          last = { printers, loadedAt: Date.now() }
          return printers
        })
        .finally(() => {
          request = undefined
        })
      return request
    },
  }
}

let memory = createMemory()

/** The old memory is replaced, not emptied: a request that is under way still fills the old one. */
export function invalidatePrinterCache() {
  memory = createMemory()
}

// One business's printers never serve another.
onUserLeft(invalidatePrinterCache)

export async function loadPrinterList(): Promise<PrinterList> {
  // A ticket doesn't wait for a server that is known to be away, or that has just ended the session.
  const mayAsk = isOnline() && useAuthStore.getState().isAuthenticated
  const known = memory.youngerThan(mayAsk ? FRESH_MS : STALE_MS)
  try {
    return { failed: false, printers: known ?? (await memory.load()) }
  } catch (error) {
    console.warn('[autoPrint] yazici listesi alinamadi:', errorSummary(error))
    return { failed: true, printers: [], error }
  }
}

/** For jobs of other devices: an older list serves at once, while the new one loads. */
export async function loadPrinterListAllowStale(): Promise<PrinterList> {
  const printers = memory.youngerThan(STALE_MS)
  const current = loadPrinterList()
  return printers ? { failed: false, printers } : current
}

export const hasDedicatedKitchenPrinter = async () => includesKitchenPrinter((await loadPrinterList()).printers)

/** Rejects when the list can't be loaded: that doesn't mean that there is no kitchen printer. */
export async function hasDedicatedKitchenPrinterOrThrow() {
  const list = await loadPrinterList()
  if (list.failed) throw new Error('Yazici listesi alinamadi', { cause: list.error })
  return includesKitchenPrinter(list.printers)
}
