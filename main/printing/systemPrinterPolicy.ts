import { withinTime } from '../timeLimit'

/**
 * Which operating system printer a record may name. A share's name would make the spooler connect to another machine
 * with this user's credentials, so a name passes only when a printer of that name is installed here.
 */

/** In characters. The server has the same limit. */
const MAX_SYSTEM_PRINTER_NAME_LENGTH = 200

const INSTALLED_PRINTERS_TTL_MS = 5 * 60_000
const INSTALLED_PRINTERS_MIN_REFRESH_MS = 15_000
const INSTALLED_PRINTERS_FAILURE_BACKOFF_MS = 60_000
const INSTALLED_PRINTERS_PRINT_WAIT_MS = 1000
/** Longer than the usual wait, because a remote printer's name is refused as long as the list is missing. */
export const INSTALLED_PRINTERS_REMOTE_PRINT_WAIT_MS = 6000
const INSTALLED_PRINTERS_LOAD_TIMEOUT_MS = 10_000
const INSTALLED_PRINTERS_ABANDON_AFTER_TIMEOUTS = 3
const INSTALLED_PRINTERS_ABANDON_MAX_MS = 10 * 60_000

export type SystemPrinterNameResult =
  /** The name to hand to the operating system. */
  | { ok: true; name: string }
  | { ok: false; reason: 'empty' | 'invalid' | 'not-installed' | 'unverified-remote'; error: string }

export const NO_SYSTEM_PRINTER_TEXT =
  'USB yazici icin sistem yazicisi secilmemis. Yazici Ayarlari > Sistem Yazicisi alanini doldurun.'

const looksLikeRemoteOrPathName = (name: string) => /[\\/]/.test(name)

/** In a printer's name, a comma makes the spooler open a job, port or monitor. */
const hasSpoolerSyntax = (name: string) => name.includes(',')

/** Spoolers ignore letter case. Undefined when several printers differ from the name only in case. */
function findInstalledPrinterName(name: string, installed: ReadonlySet<string>): string | undefined {
  if (installed.has(name)) return name
  const [match, another] = [...installed].filter(each => each.toLowerCase() === name.toLowerCase())
  return another === undefined ? match : undefined
}

/** Without an installed list, names that can only mean a printer of this computer still pass. */
export function validateSystemPrinterName(name: unknown, installed?: ReadonlySet<string>): SystemPrinterNameResult {
  const trimmed = typeof name === 'string' ? name.trim() : ''
  if (!trimmed) return { ok: false, reason: 'empty', error: NO_SYSTEM_PRINTER_TEXT }
  if (trimmed.length > MAX_SYSTEM_PRINTER_NAME_LENGTH || /[\p{Cc}\u2028\u2029]/u.test(trimmed)) {
    return { ok: false, reason: 'invalid', error: 'Gecersiz sistem yazicisi adi' }
  }
  if (installed) {
    const match = findInstalledPrinterName(trimmed, installed)
    if (match !== undefined) return { ok: true, name: match }
    return {
      ok: false,
      reason: 'not-installed',
      error: `Sistem yazicisi bu bilgisayarda kurulu degil: ${trimmed}. Yazici Ayarlari > Sistem Yazicisi listesinden secin.`,
    }
  }
  if (!looksLikeRemoteOrPathName(trimmed) && !hasSpoolerSyntax(trimmed)) return { ok: true, name: trimmed }
  return {
    ok: false,
    reason: 'unverified-remote',
    error: 'Ag paylasimli yazici adi dogrulanamadi (yazici listesi alinamadi). Lutfen tekrar deneyin.',
  }
}

interface InstalledPrinterNameCacheOptions {
  /** The installed names. Undefined when they can't be listed. */
  load: () => Promise<string[] | undefined>
  now?: () => number
  ttlMs?: number
  minRefreshMs?: number
  failureBackoffMs?: number
  printWaitMs?: number
  loadTimeoutMs?: number
  abandonAfterMs?: number
  abandonMaxMs?: number
}

/**
 * The installed names for printing. Listing them is slow and can hang for minutes on a printer that is out of reach, so
 * a print waits only briefly and no second listing is stacked on a hanging one. Nothing here ever fails.
 */
export function createInstalledPrinterNameCache({
  load,
  now = Date.now,
  ttlMs = INSTALLED_PRINTERS_TTL_MS,
  minRefreshMs = INSTALLED_PRINTERS_MIN_REFRESH_MS,
  failureBackoffMs = INSTALLED_PRINTERS_FAILURE_BACKOFF_MS,
  printWaitMs = INSTALLED_PRINTERS_PRINT_WAIT_MS,
  loadTimeoutMs = INSTALLED_PRINTERS_LOAD_TIMEOUT_MS,
  abandonAfterMs = INSTALLED_PRINTERS_ABANDON_AFTER_TIMEOUTS * loadTimeoutMs,
  abandonMaxMs = Math.max(INSTALLED_PRINTERS_ABANDON_MAX_MS, abandonAfterMs),
}: InstalledPrinterNameCacheOptions) {
  let list: { names: ReadonlySet<string>; at: number; generation: number } | undefined
  let failedAt: number | undefined
  /** The current refresh; ends at its time-out at the latest. */
  let inflight: Promise<void> | undefined
  /** The newest listing. It stays here until it really ends, which may be long after its time-out. */
  let pendingLoad: { startedAt: number; attempt: Promise<void> } | undefined
  let generation = 0
  let consecutiveAbandons = 0

  function save(names: string[], from: number) {
    list = { names: new Set(names), at: now(), generation: from }
    failedAt = undefined
  }

  function noteFailure() {
    failedAt = now()
  }

  function refresh(): Promise<void> {
    if (inflight) return inflight
    if (pendingLoad) {
      const patienceMs = Math.min(abandonAfterMs * 2 ** consecutiveAbandons, abandonMaxMs)
      if (now() - pendingLoad.startedAt < patienceMs) {
        noteFailure()
        return pendingLoad.attempt
      }
      consecutiveAbandons++
    }
    const own = ++generation
    let timedOut = false
    const attempt = Promise.resolve()
      .then(load)
      .catch(() => undefined)
      .then(names => {
        consecutiveAbandons = 0
        if (pendingLoad?.attempt === attempt) pendingLoad = undefined
        if (!names) {
          if (!timedOut) noteFailure()
        } else if (!list || list.generation < own) save(names, own)
      })
    pendingLoad = { startedAt: now(), attempt }
    inflight = withinTime(attempt, loadTimeoutMs, 'too slow')
      .catch(() => {
        timedOut = true
        noteFailure()
      })
      .finally(() => {
        inflight = undefined
      })
    return inflight
  }

  return {
    /** `needFresh`: the name wasn't in the last list. Otherwise a list is used at once, however old. */
    async namesForPrint(needFresh: boolean, waitMs = printWaitMs): Promise<ReadonlySet<string> | undefined> {
      const isStale = !list || now() - list.at >= (needFresh ? minRefreshMs : ttlMs)
      const isBackingOff = failedAt !== undefined && now() - failedAt < failureBackoffMs
      const pending = inflight ?? (isStale && !isBackingOff ? refresh() : undefined)
      if (pending && (!list || needFresh)) await withinTime(pending, waitMs, 'too slow').catch(() => undefined)
      return list?.names
    },
    /** Stores a list that was fetched for another purpose. */
    remember: (names: string[]) => save(names, generation),
    noteFailure,
  }
}
