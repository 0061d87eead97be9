import { createContext, use, useEffect } from 'react'

interface Lock {
  isLocked: boolean
  /** Answers how to open it again. */
  close: () => () => void
  /** Its own buttons leave it without a question. */
  closesAtOnce: boolean
}

const OUTSIDE: Lock = { isLocked: false, close: () => () => {}, closesAtOnce: false }

/** The dialog around. Left while something inside it is being sent, it would let the same be sent again. */
export const DialogLock = createContext(OUTSIDE)

/** Answers whether there is one. */
export function useDialogLock(isPending: boolean) {
  const lock = use(DialogLock)
  const { close } = lock
  useEffect(() => {
    if (isPending) return close()
  }, [close, isPending])
  return lock !== OUTSIDE
}
