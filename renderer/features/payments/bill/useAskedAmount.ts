import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { openChecksQuery } from '@/services/api/pos'
import { windowPlace } from '@/ui/unsavedChanges'

/**
 * Returns a function that tells whether the cashier has asked the guests for this amount. A colleague may add to the bill
 * while the money is taken: the new total then shows by itself, and counts from the next press on. A change after a write
 * from this computer is the cashier's own.
 */
export function useAskedAmount(due: number) {
  const queryClient = useQueryClient()
  /** Whether the bill may still lack a write from this computer, such as an order that was sent just before. */
  const isBehind = () =>
    windowPlace.isSaving() || queryClient.getQueryState(openChecksQuery().queryKey)?.isInvalidated === true
  const asked = useRef({ due, writeCount: windowPlace.countWrites() - Number(isBehind()) })
  useEffect(() => {
    const writeCount = windowPlace.countWrites()
    if (due !== asked.current.due && writeCount > asked.current.writeCount) asked.current = { due, writeCount }
  }, [due])
  return () => {
    const isSame = asked.current.due === due
    asked.current.due = due
    return isSame
  }
}
