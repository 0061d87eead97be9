import { useEffect, useRef, useState } from 'react'

/** True for a while after each call. */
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
