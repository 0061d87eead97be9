import { useEffect, useEffectEvent, useRef } from 'react'
import { isWindowHidden, subscribeWindowVisibility } from '@/services/desktopAttention'
import { useIsTabActive } from '@/ui/TabActive'

export const SAFETY_NET_INTERVAL_MS = 30_000
/** Somebody who looks away for a moment still gets what is new. */
const FOCUS_GRACE_MS = 60_000

/**
 * Refreshes at a fixed pace, for what the live events may have missed, but only while somebody can see it. What was due
 * meanwhile is done as soon as they look again. Answers how to stop.
 */
export function startRestSafetyNet(refresh: () => void): () => void {
  let lastFocusAt = Date.now()
  let hasMissed = false

  const timer = setInterval(() => {
    if (document.hasFocus()) lastFocusAt = Date.now()
    if (isWindowHidden() || Date.now() - lastFocusAt >= FOCUS_GRACE_MS) hasMissed = true
    else refresh()
  }, SAFETY_NET_INTERVAL_MS)

  const lookAgain = () => {
    if (isWindowHidden()) return
    lastFocusAt = Date.now()
    if (!hasMissed) return
    hasMissed = false
    refresh()
  }
  const watching = new AbortController()
  window.addEventListener('focus', lookAgain, { signal: watching.signal })
  document.addEventListener('visibilitychange', lookAgain, { signal: watching.signal })
  const unsubscribe = subscribeWindowVisibility(lookAgain)
  return () => {
    clearInterval(timer)
    watching.abort()
    unsubscribe()
  }
}

/** The same for a screen, which rests in a hidden tab and refreshes when it comes back. */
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
