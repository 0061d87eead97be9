import { isRecord } from '@/utils/foreignData'
import { createChain } from './chain'
import { changeSecure, readSecure } from './secureStore'

/**
 * The temporary id of a record that was created without a server, made of its write's key. Later writes may name the
 * record by it: this file maps it to the id that the server has given.
 */
export const offlineId = (idempotencyKey: string) => `temp_${idempotencyKey}`

const OFFLINE_ID = /temp_[\da-f-]{36}/gi

const STORE_KEY = 'idmap_v1'
const LONGEST_MS = 7 * 24 * 60 * 60_000

interface IdMapEntry {
  realId: string
  /** Milliseconds since 1970. */
  createdAt: number
}

const isEntry = (value: unknown): value is IdMapEntry => isRecord(value) && typeof value.realId === 'string'

type RealIds = ReadonlyMap<string, string>

const runSerialized = createChain()
/** The stored part of the map: only ids that a waiting write may still need. Undefined until it was read. */
let entries: Map<string, IdMapEntry> | undefined
/**
 * All server ids that this page has learned, by temporary id. An open screen may use a record's temporary id long after
 * the record was sent.
 */
const realIds = new Map<string, string>()

async function load() {
  const stored = await readSecure(STORE_KEY)
  const pairs = stored.kind === 'found' && isRecord(stored.value) ? Object.entries(stored.value) : []
  entries = new Map(pairs.flatMap(([id, entry]) => (isEntry(entry) ? [[id, entry]] : [])))
  for (const [id, { realId }] of entries) realIds.set(id, realId)
  return entries
}

const change = (apply: (entries: Map<string, IdMapEntry>) => boolean) =>
  runSerialized(async () => {
    const current = entries ?? (await load())
    if (apply(current)) await changeSecure({ put: { [STORE_KEY]: Object.fromEntries(current) }, durability: 'strict' })
  })

export const rememberIdMapping = (id: string, realId: string) =>
  change(entries => {
    entries.set(id, { realId, createdAt: Date.now() })
    realIds.set(id, realId)
    return true
  })

export async function idMapSnapshot(): Promise<RealIds> {
  await change(() => false)
  return realIds
}

/** The server's id for a temporary one. Returns `id` itself while the page knows no other. */
export const realIdOf = (id: string) => realIds.get(id) ?? id

/** Deletes the ids that no waiting write needs any more. */
export const pruneIdMap = (needed: ReadonlySet<string>) =>
  change(entries => {
    const before = entries.size
    for (const [id, { createdAt }] of entries) {
      if (!needed.has(id) || Date.now() - createdAt > LONGEST_MS) entries.delete(id)
    }
    return entries.size < before
  })

export const offlineIdsIn = (text: string): string[] => text.match(OFFLINE_ID) ?? []

export const replaceTempIdsInText = (text: string, realIds: RealIds) =>
  text.replace(OFFLINE_ID, id => realIds.get(id) ?? id)

/** Replaces the temporary ids in a body by the server's ids, at any depth. */
export function replaceTempIds(value: unknown, realIds: RealIds): unknown {
  if (typeof value === 'string') return replaceTempIdsInText(value, realIds)
  if (Array.isArray(value)) return value.map(item => replaceTempIds(item, realIds))
  if (!isRecord(value)) return value
  return Object.fromEntries(Object.entries(value).map(([name, item]) => [name, replaceTempIds(item, realIds)]))
}
