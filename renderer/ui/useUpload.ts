import { createContext, use, useLayoutEffect } from 'react'
import { useUnsavedChanges } from './unsavedChanges'
import { useSingleFlight } from './useSingleFlight'

/** Disables the submit button of the `RecordDialog` around the caller. Returns the function that enables it again. */
export const SubmitLock = createContext(() => () => {})

/**
 * For a file field: runs one upload at a time. Until it ends, the `RecordDialog` around the field can't be saved, because
 * the record would lack the file, and Escape doesn't close it.
 */
export function useUpload() {
  const upload = useSingleFlight()
  const lock = use(SubmitLock)
  useUnsavedChanges(upload.busy)
  useLayoutEffect(() => {
    if (upload.busy) return lock()
  }, [lock, upload.busy])
  return upload
}
