import { useState } from 'react'
import toast from 'react-hot-toast'

/** For each toast id, the write that showed the toast last: equal failures of several writes share one toast. */
const tellers = new Map<string, symbol>()

/** The error toasts of one write. `takeBack` removes them when the write's next answer has made them untrue. */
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
