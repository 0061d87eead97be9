import { useState } from 'react'

/** The same object for as long as `text` says the same, so that what is derived from it isn't derived again. */
export function useStable<T>(value: T, text = JSON.stringify(value)): T {
  const [kept, keep] = useState({ value, text })
  if (kept.text === text) return kept.value
  keep({ value, text })
  return value
}
