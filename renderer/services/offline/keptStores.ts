import toast from 'react-hot-toast'
import { errorSummary } from '@/utils/errorSummary'
import { fieldsOf, isRecord } from '@/utils/foreignData'
import { readLocal, writeLocal } from '@/utils/localStore'
import { wait } from '@/utils/wait'
import { onUserLeft } from '../session'
import { createChain } from './chain'
import { changeSecure, listSecureKeys, readSecure, storeOpens } from './secureStore'

/**
 * Carts that survive the end of the program, whatever ends it. They lie beside what waits for a server, and like it they
 * live in memory only where the operating system can't protect them.
 */

const PREFIX = 'kept:'
const WRITE_DELAY_MS = 300
const LONGEST_WAIT_MS = 3000

/** Names the session whose carts lie here. It goes at once with that session, whenever the records themselves go. */
const SESSION_KEY = 'kept_carts_session'

/** A store of plain data. */
export interface KeptStore {
  getState: () => object
  setState(state: object): void
  subscribe(listener: () => void): () => void
}

interface EarlyStore {
  store: KeptStore
  isUnsent: () => boolean
}

/** What the program held when it ended, until its screens ask for it. */
let found = new Map<string, object>()
/** Whether that is known. Before, nothing is written: it would push aside what lies there. */
let isRead = false
/** The stores that screens asked for before. */
const early = new Map<string, EarlyStore>()
/** What has changed since it was written. Only a store whose work is unsent lies on the disk. */
const unwritten = new Map<string, () => object | undefined>()
/** The ways to end the writing of the stores of this session. */
const kept = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined
const runSerialized = createChain()

/** Neither the program's start nor a sale waits longer for a store that says nothing. */
const notTooLong = (work: Promise<void>) => Promise.race([work, wait(LONGEST_WAIT_MS)])

async function load() {
  const keys = await listSecureKeys(PREFIX)
  const records = await Promise.all(keys.map(async key => ({ key, stored: await readSecure(key) })))
  // Whoever was here when reading began may have signed out since.
  const ownSession = readLocal(SESSION_KEY)
  found = new Map(
    records.flatMap(({ key, stored }) => {
      const { session, state } = fieldsOf(stored.kind === 'found' && stored.value)
      return session === ownSession && isRecord(state) ? [[key, state]] : []
    }),
  )
  const remove = keys.filter(key => !found.has(key))
  if (remove.length > 0) await changeSecure({ remove })
}

/** Before the first screen is drawn, or else as soon as the store answers. */
export const readKeptStores = () =>
  notTooLong(
    runSerialized(load)
      .catch(() => storeOpens().then(() => runSerialized(load)))
      .catch(error => console.error('[offline] Açık sepetler okunamadı:', errorSummary(error)))
      .then(() => {
        isRead = true
        return writeKeptStores()
      }),
  )

/** A screen that came before its cart shows it now, unless something was begun meanwhile: that is finished first. */
function giveEarly() {
  if ([...early.values()].some(({ isUnsent }) => isUnsent())) return
  const late = [...early].filter(([key]) => found.has(key))
  early.clear()
  for (const [key, { store }] of late) giveFound(key, store)
  if (late.length > 0) toast('Program kapanmadan önce yarım kalan iş geri yüklendi.')
}

function giveFound(key: string, store: KeptStore) {
  const state = found.get(key)
  found.delete(key)
  if (state) store.setState(state)
}

/** Writes at once, safe from a power cut. The counter goes on selling where that fails. */
export async function writeKeptStores() {
  if (isRead) await notTooLong(runSerialized(save))
}

async function save() {
  clearTimeout(timer)
  giveEarly()
  const changed = [...unwritten].filter(([key]) => !found.has(key))
  if (changed.length === 0) return
  const session = readLocal(SESSION_KEY) ?? crypto.randomUUID()
  writeLocal(SESSION_KEY, session)
  const put: Record<string, object> = {}
  const remove: string[] = []
  for (const [key, read] of changed) {
    unwritten.delete(key)
    const state = read()
    if (state) put[key] = { session, state }
    else remove.push(key)
  }
  try {
    await changeSecure({ put, remove, durability: 'strict' })
  } catch (error) {
    console.error('[offline] Açık sepetler saklanamadı:', errorSummary(error))
  }
}

/** What follows `prefix` in the names of stores that nobody has asked for yet. */
export const foundStores = (prefix: string) =>
  [...found.keys()].flatMap(key => (key.startsWith(PREFIX + prefix) ? [key.slice((PREFIX + prefix).length)] : []))

/** Gives a new store what it held before the program ended, and writes its changes from now on. */
export function keepStore(name: string, store: KeptStore, isUnsent: EarlyStore['isUnsent']) {
  const key = PREFIX + name
  const read = () => (isUnsent() ? store.getState() : undefined)
  if (isRead) giveFound(key, store)
  else early.set(key, { store, isUnsent })
  const end = store.subscribe(() => {
    unwritten.set(key, read)
    clearTimeout(timer)
    timer = setTimeout(writeKeptStores, WRITE_DELAY_MS)
  })
  kept.add(end)
}

onUserLeft(() => {
  for (const end of kept) end()
  kept.clear()
  found.clear()
  early.clear()
  unwritten.clear()
  if (readLocal(SESSION_KEY) === null) return
  writeLocal(SESSION_KEY, null)
  runSerialized(async () => changeSecure({ remove: await listSecureKeys(PREFIX) })).catch(() => {})
})
