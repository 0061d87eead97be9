import { errorSummary } from './errorSummary'

/** Callbacks for one kind of event. If a callback throws, the error is logged and the others are still called. */
export function createListeners<T>(warning: string) {
  const listeners = new Set<(value: T) => void>()
  return {
    /** Returns the function that unsubscribes. */
    add(listener: (value: T) => void) {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },
    call(value: T) {
      for (const listener of [...listeners]) {
        try {
          listener(value)
        } catch (error) {
          console.warn(warning, errorSummary(error))
        }
      }
    },
  }
}
