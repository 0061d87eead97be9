import { type DBSchema, openDB } from 'idb'

/** The database for work without a server: records under text keys, each encrypted on its own. */
interface OfflineDatabase extends DBSchema {
  records: { key: string; value: SecureRecord }
  /**
   * The encryption keys, locked by the operating system, newest first. They are stored beside the records, so that two
   * pages that start together agree on one. Keys that can't be unlocked stay: the system may unlock them later.
   */
  keys: { key: 'locked'; value: string[] }
}

interface SecureRecord {
  iv: Uint8Array<ArrayBuffer> | number[]
  /** Ciphertext and authentication tag. */
  ct: Uint8Array<ArrayBuffer> | number[]
  /** Version 1 stores its bytes as lists of numbers. */
  v: 1 | 2
}

/** Callers of a store that isn't open by then get an error. */
const LONGEST_OPENING_MS = 5000

const tooLate = () =>
  new Promise<never>((_, reject) => {
    const fail = () => reject(new Error('The store has not opened yet'))
    AbortSignal.timeout(LONGEST_OPENING_MS).addEventListener('abort', fail)
  })

/**
 * Opens something once for the life of the page, and again after a failure. That may take long, for example while the
 * operating system waits for a password: `get` then fails until it is open, `whenever` waits.
 */
function openedOnce<T>(open: () => Promise<T>) {
  let opening: Promise<T> | undefined
  let isLate: Promise<never>
  const forget = () => {
    opening = undefined
  }
  const whenever = () => {
    if (!opening) {
      opening = open()
      opening.catch(forget)
      isLate = tooLate()
      isLate.catch(() => {})
    }
    return opening
  }
  return { forget, whenever, get: () => Promise.race([whenever(), isLate]) }
}

const database = openedOnce(() =>
  openDB<OfflineDatabase>('offline', 1, {
    upgrade: db => {
      db.createObjectStore('records')
      db.createObjectStore('keys')
    },
    terminated: () => database.forget(),
  }),
)

const importKey = (base64: string) =>
  crypto.subtle.importKey(
    'raw',
    Uint8Array.from(atob(base64), char => char.charCodeAt(0)),
    'AES-GCM',
    false,
    ['encrypt', 'decrypt'],
  )

/** The keys that can be unlocked; the first encrypts new records. Empty if the operating system can't protect keys. */
async function openKeys(): Promise<CryptoKey[]> {
  const { safeStorageIsAvailable, safeStorageEncrypt, safeStorageDecrypt } = window.desktopBridge ?? {}
  if (!safeStorageEncrypt || !safeStorageDecrypt || !(await safeStorageIsAvailable?.())) return []
  const db = await database.whenever()
  const locked = (await db.get('keys', 'locked')) ?? []
  const unlocked = (await Promise.all(locked.map(safeStorageDecrypt))).filter(key => key !== null)
  if (unlocked.length > 0) return Promise.all(unlocked.map(importKey))

  const newKey = btoa(String.fromCharCode(...crypto.getRandomValues(new Uint8Array(32))))
  const newLocked = await safeStorageEncrypt(newKey)
  if (newLocked === null) return []
  const change = db.transaction('keys', 'readwrite', { durability: 'strict' })
  const isUnchanged = ((await change.store.get('locked')) ?? []).length === locked.length
  if (isUnchanged) await change.store.put([newLocked, ...locked], 'locked')
  await change.done
  return isUnchanged ? [await importKey(newKey)] : openKeys()
}

/** Decided once for the life of the page: otherwise some writes would be on disk and others only in memory. */
const keys = openedOnce(async () => {
  const opened = await openKeys()
  if (opened.length === 0) {
    console.warn(
      '[secureStore] İşletim sistemi koruması yok: çevrimdışı önbellek ve kuyruk diske yazılmayacak, yalnızca bu oturumda tutulacak.',
    )
  }
  return opened
})

/** Settles once records can be read and written, however long that takes. */
export async function storeOpens() {
  await database.whenever()
  await keys.whenever()
}

async function encrypt(key: CryptoKey, value: unknown): Promise<SecureRecord> {
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const text = new TextEncoder().encode(JSON.stringify(value))
  return { iv, ct: new Uint8Array(await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, text)), v: 2 }
}

export type StoredValue =
  | { kind: 'found'; value: unknown }
  | { kind: 'absent' }
  /** Damaged, or encrypted with a key that can't be unlocked. The record stays as it is. */
  | { kind: 'unreadable' }

async function decrypt({ iv, ct }: SecureRecord, candidates: CryptoKey[]): Promise<StoredValue> {
  for (const key of candidates) {
    try {
      const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: new Uint8Array(iv) }, key, new Uint8Array(ct))
      return { kind: 'found', value: JSON.parse(new TextDecoder().decode(text)) }
    } catch {
      // An older key may fit.
    }
  }
  return { kind: 'unreadable' }
}

export async function readSecure(key: string): Promise<StoredValue> {
  const record = await (await database.get()).get('records', key)
  return record ? decrypt(record, await keys.get()) : { kind: 'absent' }
}

/** The keys that begin with a prefix, in alphabetical order. */
export const listSecureKeys = async (prefix: string) =>
  (await database.get()).getAllKeys('records', IDBKeyRange.bound(prefix, `${prefix}\uffff`))

/** Whether anything can be kept beyond the life of the page. */
export const isStoreDurable = async () => (await keys.get()).length > 0

interface StoreChange {
  put?: Record<string, unknown>
  remove?: readonly string[]
  /** "strict" survives a power cut and costs a write to the disk. */
  durability?: IDBTransactionDurability
}

/**
 * Stores and deletes records together: all of them, or none. Without protection by the operating system nothing is
 * stored, and callers only have the data that they hold in memory.
 */
export async function changeSecure({ put = {}, remove = [], durability = 'relaxed' }: StoreChange): Promise<void> {
  const [key] = await keys.get()
  if (!key) return
  const records = await Promise.all(
    Object.entries(put).map(async ([name, value]) => ({ name, record: await encrypt(key, value) })),
  )
  const change = (await database.get()).transaction('records', 'readwrite', { durability })
  await Promise.all([
    ...records.map(({ name, record }) => change.store.put(record, name)),
    ...remove.map(name => change.store.delete(name)),
    change.done,
  ])
}
