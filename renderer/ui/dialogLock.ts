import { createContext, use, useEffect } from 'react'

interface Lock {
  isLocked: boolean
  /** Answers how to open it again. */
  close: () => () => void
}

/** The dialog around. Left while something inside it is being sent, it would let the same be sent again. */
export const DialogLock = createContext<Lock>({ isLocked: false, close: () => () => {} })

export function useDialogLock(isSending: boolean) {
  const { close } = use(DialogLock)
  useEffect(() => {
    if (isSending) return close()
  }, [close, isSending])
}
