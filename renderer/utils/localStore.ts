/**
 * For values that this computer remembers for convenience. While the storage is full or blocked, reads return null and
 * writes are lost without an error.
 */
const forgiving = (storage: () => Storage) => ({
  read(key: string): string | null {
    try {
      return storage().getItem(key)
    } catch {
      return null
    }
  },
  /** Null deletes the entry. */
  write(key: string, text: string | null) {
    try {
      if (text === null) storage().removeItem(key)
      else storage().setItem(key, text)
    } catch {}
  },
})

export const { read: readLocal, write: writeLocal } = forgiving(() => localStorage)
/** Kept until the window closes. */
export const { read: readSession, write: writeSession } = forgiving(() => sessionStorage)
