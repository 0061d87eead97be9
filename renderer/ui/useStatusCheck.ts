import { useRef } from 'react'
import { checkSeen } from './seenFacts'

/**
 * For a status that is sent as soon as it is chosen. Call the returned function with the server's current status and the
 * chosen one: it throws if a colleague has changed the status since `shown`, which may still lack the user's last choice.
 */
export function useStatusCheck(shown: number) {
  const last = useRef<number>(undefined)
  return (now: number, chosen: number) => {
    if (now !== last.current) checkSeen(shown, now)
    last.current = chosen
  }
}
