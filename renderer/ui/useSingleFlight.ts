import { useRef, useState } from 'react'

/** Runs one task at a time: a double click on "Kaydet" saves once. */
export function useSingleFlight() {
  const [busy, setBusy] = useState(false)
  // `busy` changes only with the next render, and the second click comes before that.
  const isRunning = useRef(false)
  const run = async (task: () => Promise<unknown>) => {
    if (isRunning.current) return
    isRunning.current = true
    setBusy(true)
    try {
      await task()
    } finally {
      isRunning.current = false
      setBusy(false)
    }
  }
  return { busy, run }
}
