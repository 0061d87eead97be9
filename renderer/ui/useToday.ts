import { useEffect, useState } from 'react'

const CHECK_MS = 30_000

const lastMidnight = () => new Date(new Date().setHours(0, 0, 0, 0))

/** The beginning of today. A screen that stays open takes the new day at midnight. */
export function useToday(): Date {
  const [today, setToday] = useState(lastMidnight)
  useEffect(() => {
    const timer = setInterval(() => {
      const midnight = lastMidnight()
      setToday(held => (held.getTime() === midnight.getTime() ? held : midnight))
    }, CHECK_MS)
    return () => clearInterval(timer)
  }, [])
  return today
}
