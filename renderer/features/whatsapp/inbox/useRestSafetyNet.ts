import { useEffect, useEffectEvent, useRef } from 'react'
import { isWindowHidden, subscribeWindowVisibility } from '@/services/desktopAttention'
import { useIsTabActive } from '@/ui/TabActive'

export const SAFETY_NET_INTERVAL_MS = 30_000
/** A window without focus is refreshed for this long, because the user may only look away for a moment. */
const FOCUS_GRACE_MS = 60_000

/**
 * Refreshes at fixed intervals, in case live events got lost, but only while the user can see the window. A refresh
 * that was skipped runs as soon as the user looks again. Returns a function that stops it.
 */
export function startRestSafetyNet(refresh: () => void): () => void {
  let lastFocusAt = Date.now()
  let hasMissed = false

  const timer = setInterval(() => {
    if (document.hasFocus()) lastFocusAt = Date.now()
    if (isWindowHidden() || Date.now() - lastFocusAt >= FOCUS_GRACE_MS) hasMissed = true
    else refresh()
  }, SAFETY_NET_INTERVAL_MS)

  const catchUp = () => {
    if (isWindowHidden()) return
    lastFocusAt = Date.now()
    if (!hasMissed) return
    hasMissed = false
    refresh()
  }
  const watching = new AbortController()
  window.addEventListener('focus', catchUp, { signal: watching.signal })
  document.addEventListener('visibilitychange', catchUp, { signal: watching.signal })
  const unsubscribe = subscribeWindowVisibility(catchUp)
  return () => {
    clearInterval(timer)
    watching.abort()
    unsubscribe()
  }
}

/** Runs the safety net while the screen's tab is visible, and refreshes when the tab comes back. */
export function useRestSafetyNet(refresh: () => void) {
  const isActive = useIsTabActive()
  const wasHidden = useRef(false)
  const run = useEffectEvent(refresh)
  useEffect(() => {
    if (!isActive) {
      wasHidden.current = true
      return
    }
    if (wasHidden.current) run()
    wasHidden.current = false
    return startRestSafetyNet(() => run())
  }, [isActive])
}
