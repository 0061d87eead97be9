import { useEffect, useState } from 'react'

/** The current time, updated every `periodMs`, for texts such as "5 dk önce". */
export function useNow(periodMs = 30_000): Date {
  const [now, setNow] = useState(() => new Date())
  useEffect(() => {
    const timer = setInterval(() => setNow(new Date()), periodMs)
    return () => clearInterval(timer)
  }, [periodMs])
  return now
}
