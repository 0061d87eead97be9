import { errorSummary } from '@/utils/errorSummary'
import { isRecord } from '@/utils/foreignData'
import { readLocal, writeLocal } from '@/utils/localStore'
import { onSessionReset } from '../session'
import { createChain } from './chain'
import { changeSecure, listSecureKeys, readSecure } from './secureStore'

/**
 * Carts that survive the end of the program, whatever ends it. They lie beside what waits for a server, and like it they
 * live in memory only where the operating system can't protect them.
 */

const PREFIX = 'kept:'
const WRITE_DELAY_MS = 300

/** Names the session whose carts lie here. It goes at once with that session, whenever the records themselves go. */
const SESSION_KEY = 'kept_carts_session'

/** A store of plain data. */
export interface KeptStore {
  getState: () => object
  setState(state: object): void
  subscribe(listener: () => void): () => void
}

/** What the program held when it ended, until its screens ask for it. */
let found = new Map<string, object>()
/** What has changed since it was written. Nothing stands for a store that is as new. */
const unwritten = new Map<string, () => object | undefined>()
/** The ways to end the writing of the stores of this session. */
const kept = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined
const runSerialized = createChain()

async function readRecord(key: string): Promise<[string, object] | undefined> {
  const stored = await readSecure(key)
  if (stored.kind !== 'found' || !isRecord(stored.value)) return
  const { session, state } = stored.value
  return session === readLocal(SESSION_KEY) && isRecord(state) ? [key, state] : undefined
}

/** Before the first screen is drawn: a cart that came later would push aside what was begun meanwhile. */
export async function readKeptStores() {
  try {
    const keys = await listSecureKeys(PREFIX)
    const records = await Promise.all(keys.map(readRecord))
    found = new Map(records.filter(record => record !== undefined))
    const remove = keys.filter(key => !found.has(key))
    if (remove.length > 0) await changeSecure({ remove })
  } catch (error) {
    console.error('[offline] Açık sepetler okunamadı:', errorSummary(error))
  }
}

/** Writes at once, safe from a power cut. The counter goes on selling where that fails. */
export const writeKeptStores = () =>
  runSerialized(async () => {
    clearTimeout(timer)
    const changed = [...unwritten]
    unwritten.clear()
    if (changed.length === 0) return
    const session = readLocal(SESSION_KEY) ?? crypto.randomUUID()
    writeLocal(SESSION_KEY, session)
    const put: Record<string, object> = {}
    const remove: string[] = []
    for (const [key, read] of changed) {
      const state = read()
      if (state) put[key] = { session, state }
      else remove.push(key)
    }
    try {
      await changeSecure({ put, remove, durability: 'strict' })
    } catch (error) {
      console.error('[offline] Açık sepetler saklanamadı:', errorSummary(error))
    }
  })

/** What follows `prefix` in the names of stores that nobody has asked for yet. */
export const foundStores = (prefix: string) =>
  [...found.keys()].flatMap(key => (key.startsWith(PREFIX + prefix) ? [key.slice((PREFIX + prefix).length)] : []))

/** Gives a new store what it held before the program ended, and writes its changes from now on. */
export function keepStore(name: string, store: KeptStore) {
  const key = PREFIX + name
  const asNew = JSON.stringify(store.getState())
  const state = found.get(key)
  found.delete(key)
  if (state) store.setState(state)
  const read = () => (JSON.stringify(store.getState()) === asNew ? undefined : store.getState())
  const end = store.subscribe(() => {
    unwritten.set(key, read)
    clearTimeout(timer)
    timer = setTimeout(writeKeptStores, WRITE_DELAY_MS)
  })
  kept.add(end)
}

onSessionReset(() => {
  for (const end of kept) end()
  kept.clear()
  found.clear()
  unwritten.clear()
  if (readLocal(SESSION_KEY) === null) return
  writeLocal(SESSION_KEY, null)
  runSerialized(async () => changeSecure({ remove: await listSecureKeys(PREFIX) })).catch(() => {})
})
