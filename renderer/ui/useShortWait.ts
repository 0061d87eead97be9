import { useEffect, useState } from 'react'

const LONGEST_WAIT_MS = 3000

/** Passes `isWaiting` on, but is true for three seconds at most. */
export function useShortWait(isWaiting: boolean) {
  const [isOver, setOver] = useState(false)
  useEffect(() => {
    if (!isWaiting) return setOver(false)
    const timer = setTimeout(() => setOver(true), LONGEST_WAIT_MS)
    return () => clearTimeout(timer)
  }, [isWaiting])
  return isWaiting && !isOver
}
