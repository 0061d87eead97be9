import { useEffect, useRef, useState } from 'react'

/** Returns a flag, and a function that sets the flag for `durationMs`. */
export function useFlash(durationMs: number) {
  const [isOn, setOn] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  const flash = () => {
    clearTimeout(timer.current)
    setOn(true)
    timer.current = setTimeout(() => setOn(false), durationMs)
  }
  return [isOn, flash] as const
}
