import { isRecord } from '@/utils/foreignData'
import type { OfflineOwner } from './identity'
import { changeSecure, listSecureKeys, readSecure } from './secureStore'

const PREFIX = 'cache:v2:'
const DAY_MS = 24 * 60 * 60_000
const LONGEST_MS = 3 * DAY_MS
const MOST_ENTRIES = 200

interface OfflineCacheEntry {
  data: unknown
  /** When this content was stored, in milliseconds since 1970. */
  cachedAt: number
  sig: string
}

const isEntry = (value: unknown): value is OfflineCacheEntry => isRecord(value) && typeof value.sig === 'string'

/** Identifies a cached answer: the same address has other answers for another user or branch. */
export interface CachedRead {
  address: string
  branchId: string | null
  owner: OfflineOwner | null
}

const cacheKey = ({ address, branchId, owner }: CachedRead) =>
  `${PREFIX}${owner?.tenantId ?? 'anon'}:${owner?.userId ?? 'anon'}:${branchId ?? 'nobranch'}:GET:${address}`

async function readEntry(key: string): Promise<OfflineCacheEntry | null> {
  const stored = await readSecure(key)
  return stored.kind === 'found' && isEntry(stored.value) ? stored.value : null
}

/** A short hash. Different contents almost always get different ones. */
export function contentSignature(text: string): string {
  let hash = 5381
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash, 33) ^ text.charCodeAt(i)
  return `${text.length}_${(hash >>> 0).toString(36)}`
}

/** A failing cache must not break any request: an error counts as "nothing cached". */
const nullOnFailure =
  <Args extends unknown[], R>(work: (...args: Args) => Promise<R>) =>
  (...args: Args): Promise<R | null> =>
    work(...args).catch(() => null)

/**
 * Screens fetch their lists every few seconds, so an unchanged answer is written again only once a day. Without that, a
 * menu that never changes would expire.
 */
export const storeCachedRead = nullOnFailure(async (read: CachedRead, data: unknown) => {
  const key = cacheKey(read)
  const sig = contentSignature(JSON.stringify(data))
  const known = await readEntry(key)
  if (known?.sig === sig && Date.now() - known.cachedAt < DAY_MS) return
  await changeSecure({ put: { [key]: { data, cachedAt: Date.now(), sig } satisfies OfflineCacheEntry } })
})

export const readCachedRead = nullOnFailure((read: CachedRead) => readEntry(cacheKey(read)))

/** Deletes a cached list in all its filtered forms. */
export const dropCachedReads = nullOnFailure(async (read: CachedRead) => {
  const key = cacheKey(read)
  const variants = await listSecureKeys(key)
  await changeSecure({ remove: variants.filter(variant => variant === key || variant.startsWith(`${key}?`)) })
})

export const clearOfflineCache = nullOnFailure(async () => changeSecure({ remove: await listSecureKeys('cache:') }))

/** Runs once at each start. Deletes entries that are too old, unreadable or beyond `MOST_ENTRIES`. */
export const pruneOfflineCache = nullOnFailure(async () => {
  const ageOf = async (key: string) => {
    const entry = key.startsWith(PREFIX) ? await readEntry(key) : null
    return { key, ageMs: Date.now() - (entry?.cachedAt ?? 0) }
  }
  const entries = await Promise.all((await listSecureKeys('cache:')).map(ageOf))
  const remove = entries
    .sort((a, b) => a.ageMs - b.ageMs)
    .filter(({ ageMs }, index) => index >= MOST_ENTRIES || ageMs > LONGEST_MS)
  await changeSecure({ remove: remove.map(({ key }) => key) })
})
