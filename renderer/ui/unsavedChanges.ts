import { createContext, use, useEffect } from 'react'

/** Told by whoever can close the screen around a form: announces changes, and answers how to end that. */
export const UnsavedChanges = createContext<(() => () => void) | null>(null)

/** While this is true, the screen around the caller isn't closed without a question. */
export function useUnsavedChanges(hasChanges: boolean) {
  const announce = use(UnsavedChanges)
  useEffect(() => {
    if (hasChanges) return announce?.()
  }, [announce, hasChanges])
}
