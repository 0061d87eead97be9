import { useState } from 'react'

/** Returns the former object as long as `text` is equal, so that values derived from it aren't computed again. */
export function useStable<T>(value: T, text = JSON.stringify(value)): T {
  const [kept, keep] = useState({ value, text })
  if (kept.text === text) return kept.value
  keep({ value, text })
  return value
}
