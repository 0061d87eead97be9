import { useState } from 'react'
import { useUnsavedChanges } from './unsavedChanges'

/**
 * Settings under change. They follow the stored record, which is refreshed again and again, until somebody edits them;
 * from then on nothing typed is lost.
 */
export function useWorkingCopy<Values extends object>(stored: Values) {
  const [edited, setEdited] = useState<Values | null>(null)
  const isEdited = edited !== null && JSON.stringify(edited) !== JSON.stringify(stored)
  useUnsavedChanges(isEdited)
  return {
    values: edited ?? stored,
    isEdited,
    change: (changes: Partial<Values>) => setEdited(before => ({ ...(before ?? stored), ...changes })),
    /** Back to what is stored. */
    reset: () => setEdited(null),
  }
}
