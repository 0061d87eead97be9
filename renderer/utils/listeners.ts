import { errorSummary } from './errorSummary'

/** Callbacks that hear of the same thing. One that fails is logged, and the others hear all the same. */
export function createListeners<T>(warning: string) {
  const listeners = new Set<(value: T) => void>()
  return {
    /** Returns the way to unsubscribe. */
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
