import { createContext, use, useCallback, useEffect, useState } from 'react'

interface Lock {
  isLocked: boolean
  /** Locks the dialog, and returns the function that unlocks it. */
  lock: () => () => void
  /** The dialog's own buttons close it without a question about unsaved input. */
  closesAtOnce: boolean
}

const OUTSIDE: Lock = { isLocked: false, lock: () => () => {}, closesAtOnce: false }

/** The dialog around a component. It stays open while its content sends: a second dialog could send that again. */
export const DialogLock = createContext(OUTSIDE)

/** Locked until every caller of `lock` has called the function that it returned. */
export function useLock() {
  const [count, setCount] = useState(0)
  const lock = useCallback(() => {
    setCount(before => before + 1)
    return () => setCount(before => before - 1)
  }, [])
  return { isLocked: count > 0, lock }
}

/** Locks the dialog around the caller while `isPending`. Returns whether there is such a dialog. */
export function useDialogLock(isPending: boolean) {
  const dialog = use(DialogLock)
  const { lock } = dialog
  useEffect(() => {
    if (isPending) return lock()
  }, [lock, isPending])
  return dialog !== OUTSIDE
}
