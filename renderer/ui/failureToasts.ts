import { useState } from 'react'
import toast from 'react-hot-toast'

/** For each toast id, the write that showed the toast last: equal failures of several writes share one toast. */
const owners = new Map<string, symbol>()

/** The error toasts of one write. `takeBack` removes them: the write's next answer makes them untrue. */
export function useFailureToasts() {
  const [write] = useState(Symbol)
  return {
    note(toastId: unknown) {
      if (typeof toastId === 'string') owners.set(toastId, write)
    },
    takeBack() {
      for (const [toastId, owner] of owners) {
        if (owner !== write) continue
        toast.remove(toastId)
        owners.delete(toastId)
      }
    },
  }
}
