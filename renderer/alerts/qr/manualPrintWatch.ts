import { onSessionReset } from '@/services/session'

const MANUAL_PRINT_WATCH_MS = 62_000
const MANUAL_PRINT_REFRESH_DEBOUNCE_MS = 250
const MANUAL_PRINT_WATCH_MAX = 200

type Timer = ReturnType<typeof setTimeout>

/**
 * Waits for the result when another computer prints a missing ticket by hand. If none comes, the list of missing
 * tickets may be outdated: `refresh` fetches it again.
 */
export function createManualPrintWatch(refresh: () => void) {
  const waiting = new Map<string, Timer>()
  let refreshTimer: Timer | undefined

  function forget(qrOrderId: string) {
    clearTimeout(waiting.get(qrOrderId))
    waiting.delete(qrOrderId)
  }
  function refreshSoon() {
    refreshTimer ??= setTimeout(() => {
      refreshTimer = undefined
      refresh()
    }, MANUAL_PRINT_REFRESH_DEBOUNCE_MS)
  }
  function clear() {
    for (const id of [...waiting.keys()]) forget(id)
    clearTimeout(refreshTimer)
    refreshTimer = undefined
  }
  const stopListening = onSessionReset(clear)

  return {
    onPrintState(qrOrderId: string, state: string) {
      const id = qrOrderId.trim()
      if (!id) return
      forget(id)
      if (state !== 'manual_printing') return
      const expire = () => {
        waiting.delete(id)
        refreshSoon()
      }
      waiting.set(id, setTimeout(expire, MANUAL_PRINT_WATCH_MS))
      const [oldest] = waiting.keys()
      if (waiting.size > MANUAL_PRINT_WATCH_MAX && oldest) forget(oldest)
    },
    dispose() {
      stopListening()
      clear()
    },
  }
}
