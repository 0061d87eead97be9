/** What this computer remembers for comfort. A storage that is full or refused reads as empty, and nobody is told. */
const forgiving = (storage: () => Storage) => ({
  read(key: string): string | null {
    try {
      return storage().getItem(key)
    } catch {
      return null
    }
  },
  /** Null forgets the entry. */
  write(key: string, text: string | null) {
    try {
      if (text === null) storage().removeItem(key)
      else storage().setItem(key, text)
    } catch {}
  },
})

export const { read: readLocal, write: writeLocal } = forgiving(() => localStorage)
/** Until the window closes. */
export const { read: readSession, write: writeSession } = forgiving(() => sessionStorage)
