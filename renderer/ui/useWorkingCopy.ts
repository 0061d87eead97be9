import { useCallback, useState } from 'react'
import { useUnsavedChanges } from './unsavedChanges'

/**
 * Settings under change. What somebody edits stays as it was typed; the rest follows the stored record, which is refreshed
 * again and again, so that saving undoes nothing that a colleague changed meanwhile.
 */
export function useWorkingCopy<Values extends object>(stored: Values) {
  const [edited, setEdited] = useState<Partial<Values> | null>(null)
  const values: Values = { ...stored, ...edited }
  const isEdited = edited !== null && JSON.stringify(values) !== JSON.stringify(stored)
  useUnsavedChanges(isEdited)
  // The same function for good: a list of many switches draws only the one that was pressed.
  const change = useCallback((changes: Partial<Values>) => setEdited(before => ({ ...before, ...changes })), [])
  return {
    values,
    /** Something differs from what is stored. */
    isEdited,
    /** What somebody pressed or typed, even if all is as before again. */
    touched: edited,
    change,
    /** Back to what is stored. */
    reset: () => setEdited(null),
  }
}
