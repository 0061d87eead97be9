import { useState } from 'react'
import toast from 'react-hot-toast'

/** The write that showed each toast last, by the toast's id: equal failures of several writes share one. */
const tellers = new Map<string, symbol>()

/** The toasts in which a write has told why it failed, until its next answer makes them untrue. */
export function useToldFailures() {
  const [write] = useState(Symbol)
  return {
    note(toastId: unknown) {
      if (typeof toastId === 'string') tellers.set(toastId, write)
    },
    takeBack() {
      for (const [toastId, teller] of tellers) {
        if (teller !== write) continue
        toast.remove(toastId)
        tellers.delete(toastId)
      }
    },
  }
}
