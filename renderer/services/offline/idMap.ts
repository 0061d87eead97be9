import { isRecord } from '@/utils/foreignData'
import { createChain } from './chain'
import { changeSecure, readSecure } from './secureStore'

/**
 * A record created without a server gets an identifier made of its write's key. Later writes may use it; this map tells
 * what the server called the record in the end.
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
/** What is stored: only what a waiting write may still need. */
let entries: Map<string, IdMapEntry> | undefined
/** What this page has learned. An open screen may name a record by its offline identifier long after it was sent. */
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

/** What the server calls a record by now, as far as this page has learned. */
export const realIdOf = (id: string) => realIds.get(id) ?? id

/** Forgets what no waiting write can need any more. */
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

/** Puts the real identifiers into a body, however deep they lie. */
export function replaceTempIds(value: unknown, realIds: RealIds): unknown {
  if (typeof value === 'string') return replaceTempIdsInText(value, realIds)
  if (Array.isArray(value)) return value.map(item => replaceTempIds(item, realIds))
  if (!isRecord(value)) return value
  return Object.fromEntries(Object.entries(value).map(([name, item]) => [name, replaceTempIds(item, realIds)]))
}
