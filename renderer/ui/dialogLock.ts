import { createContext, use, useEffect } from 'react'

interface Lock {
  isLocked: boolean
  /** Answers how to open it again. */
  close: () => () => void
  /** Its own buttons leave it without a question. */
  closesAtOnce: boolean
}

/** The dialog around. Left while something inside it is being sent, it would let the same be sent again. */
export const DialogLock = createContext<Lock>({ isLocked: false, close: () => () => {}, closesAtOnce: false })

export function useDialogLock(isPending: boolean) {
  const { close } = use(DialogLock)
  useEffect(() => {
    if (isPending) return close()
  }, [close, isPending])
}
