import { createContext, use, useEffect, useLayoutEffect, useRef } from 'react'
import { useUnsavedChanges } from './unsavedChanges'
import { useSingleFlight } from './useSingleFlight'

/** Disables the submit button of the `RecordDialog` around the caller. Returns the function that enables it again. */
export const SubmitLock = createContext(() => () => {})

const rethrow = (error: unknown) => {
  throw error
}

/**
 * For a file field: runs one upload at a time, and aborts it when the field unmounts. Until the upload ends, the
 * `RecordDialog` around the field can't be saved, because the record would lack the file, and Escape doesn't close it.
 */
export function useUpload() {
  const { busy, run } = useSingleFlight()
  const running = useRef<AbortController>(null)
  const lock = use(SubmitLock)
  useUnsavedChanges(busy)
  useLayoutEffect(() => {
    if (busy) return lock()
  }, [lock, busy])
  useEffect(() => () => running.current?.abort(), [])
  return {
    busy,
    abort: () => running.current?.abort(),
    /** `upload` passes the signal on with each request. `onFailure` isn't called for an aborted upload. */
    run: (upload: (signal: AbortSignal) => Promise<unknown>, onFailure: (error: unknown) => void = rethrow) =>
      run(async () => {
        running.current = new AbortController()
        const { signal } = running.current
        await upload(signal).catch(error => signal.aborted || onFailure(error))
      }),
  }
}
