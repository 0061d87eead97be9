import { createContext, use, useEffect } from 'react'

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

/** Locks the dialog around the caller while `isPending`. Returns whether there is such a dialog. */
export function useDialogLock(isPending: boolean) {
  const dialog = use(DialogLock)
  const { lock } = dialog
  useEffect(() => {
    if (isPending) return lock()
  }, [lock, isPending])
  return dialog !== OUTSIDE
}
