import { useEffect, useRef, useState } from 'react'
import { windowPlace } from '@/ui/unsavedChanges'

/** A bill that was just opened, or changed from this computer, shows its current amount after this time at the latest. */
const CURRENT_AFTER_MS = 10_000

/**
 * Returns a function that tells whether the cashier has asked the guests for this amount. A colleague may add to the bill
 * while the money is taken: the new total then shows by itself, and counts from the next press on. Call it at the press:
 * the screen may change while the payment waits for other answers.
 */
export function useAskedAmount(due: number) {
  const [openedAt] = useState(Date.now)
  const asked = useRef(due)
  useEffect(() => {
    const lastStepAt = Math.max(openedAt, windowPlace.savedAt())
    if (windowPlace.isSaving() || Date.now() - lastStepAt < CURRENT_AFTER_MS) asked.current = due
  }, [due, openedAt])
  return () => {
    const isSame = asked.current === due
    asked.current = due
    return isSame
  }
}
