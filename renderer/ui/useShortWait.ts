import { useEffect, useState } from 'react'

const LONGEST_WAIT_MS = 3000

/** Passes on that something is awaited, for no longer than three seconds. */
export function useShortWait(isWaiting: boolean) {
  const [isOver, setOver] = useState(false)
  useEffect(() => {
    if (!isWaiting) return setOver(false)
    const timer = setTimeout(() => setOver(true), LONGEST_WAIT_MS)
    return () => clearTimeout(timer)
  }, [isWaiting])
  return isWaiting && !isOver
}
