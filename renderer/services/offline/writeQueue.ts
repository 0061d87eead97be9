import { isRecord } from '@/utils/foreignData'
import type { WriteSubject } from '../http/requests'
import { createChain } from './chain'
import type { OfflineOwner } from './identity'
import { changeSecure, isStoreDurable, listSecureKeys, readSecure, type StoredValue } from './secureStore'

export type QuarantineReason =
  | 'TENANT_LINK_REVOKED'
  | 'TENANT_SWITCH_NOT_ALLOWED'
  | 'TENANT_SUSPENDED'
  | 'OWNER_UNKNOWN'
  | 'SERVER_FAILURE'
  | 'REFUSED'

/** A write that was accepted without a server. */
export interface QueuedWrite {
  /** Sent with every try, so that the server carries the write out once. */
  idempotencyKey: string
  /** The order in which writes were accepted. Times can't tell it: clocks are set back. */
  position: number
  /** Milliseconds since 1970. */
  enqueuedAt: number
  method: string
  /** Relative to the API, with its query. Like the body it may name records that only exist in this queue. */
  url: string
  body?: unknown
  headers: Record<string, string>
  about?: WriteSubject
  /** Failed tries after which the write stayed in the queue. */
  attempts: number
  /** The failed tries in which the server was otherwise healthy. */
  serverFailures: number
  /** Undefined in writes that were stored by a version without owners. */
  owner?: OfflineOwner
  /** Set while the write is in quarantine: it isn't sent until its owner puts it back into the queue. */
  quarantine?: { reason: QuarantineReason; at: number /** For the cashier. */; text?: string }
}

const storeKey = ({ idempotencyKey, quarantine }: QueuedWrite) =>
  `write:${quarantine ? 'quarantine' : 'queue'}:${idempotencyKey}`

const byStoreKey = (writes: readonly QueuedWrite[]) => Object.fromEntries(writes.map(write => [storeKey(write), write]))

const isWrite = (value: unknown): value is QueuedWrite =>
  isRecord(value) && typeof value.idempotencyKey === 'string' && typeof value.url === 'string'

interface FormerWrite extends QueuedWrite {
  quarantinedAt?: number
  reason?: QuarantineReason
}

/**
 * Takes over the storage of earlier versions, which kept the queue and the quarantine as one list each. A write found
 * in both lists goes into quarantine.
 */
async function takeOverFormerLists() {
  const writes = new Map<string, QueuedWrite>()
  const lists: string[] = []
  for (const list of ['write_queue_v1', 'write_queue_quarantine_v1']) {
    const stored = await readSecure(list)
    if (stored.kind !== 'found') continue
    lists.push(list)
    const former: FormerWrite[] = Array.isArray(stored.value) ? stored.value.filter(isWrite) : []
    for (const { quarantinedAt: at = 0, reason, ...write } of former) {
      const quarantine = reason && { reason, at }
      writes.set(write.idempotencyKey, { ...write, position: 0, serverFailures: 0, quarantine })
    }
  }
  if (lists.length > 0)
    await changeSecure({ put: byStoreKey([...writes.values()]), remove: lists, durability: 'strict' })
}

/** All writes by their key in the store, undefined until they were read. Each change goes to the store first. */
let writes: Map<string, QueuedWrite> | undefined
/** Number of accepted writes that the store has lost. 0 again once the user has confirmed the loss. */
let lost = 0
/** Store keys of writes that can't be read. Their records stay in the store, and every start tries them again. */
let unreadable: readonly string[] = []

async function load() {
  if (!writes) await takeOverFormerLists()
  const known = writes
  const found = new Map<string, QueuedWrite>()
  const strange: string[] = []
  const read = async (key: string) => {
    const write = known?.get(key)
    const stored: StoredValue = write ? { kind: 'found', value: write } : await readSecure(key)
    if (stored.kind === 'found' && isWrite(stored.value)) found.set(key, stored.value)
    else if (stored.kind !== 'absent') strange.push(key)
  }
  await Promise.all((await listSecureKeys('write')).map(read))
  if (!known) lost = Math.max(0, (await hostCount()) - found.size - strange.length)
  unreadable = strange
  writes = found
  return found
}

/**
 * Number of waiting writes as noted by the host, whose note survives a damaged store. It is lowered before writes are
 * deleted and raised after they are stored: a power cut in between never looks like a loss.
 */
const hostCount = async () => (await window.desktopBridge?.getWaitingWrites?.()) ?? 0
const setHostCount = async (count: number) => void (await window.desktopBridge?.setWaitingWrites?.(count))

const runSerialized = createChain()

const inOrder = (writes: Map<string, QueuedWrite>) =>
  [...writes.values()].sort((a, b) => a.position - b.position || a.enqueuedAt - b.enqueuedAt)

interface Change<R> {
  put?: readonly QueuedWrite[]
  remove?: readonly QueuedWrite[]
  result: R
}

/**
 * The only way to change the stored writes; changes run one after the other. Everything that `decide` returns is
 * stored, or nothing: if the store fails, the promise rejects.
 */
export const changeWrites = <R>(decide: (writes: readonly QueuedWrite[]) => Change<R>): Promise<R> =>
  runSerialized(async () => {
    const current = writes ?? (await load())
    const { put = [], remove = [], result } = decide(inOrder(current))
    const removed = remove.map(storeKey)
    if (put.length + removed.length > 0) {
      const stored = byStoreKey(put)
      const added = Object.keys(stored).filter(key => !current.has(key)).length
      const gone = removed.filter(key => current.has(key) && !stored[key]).length
      const count = current.size + unreadable.length + lost + added - gone
      if (gone > added) await setHostCount(count)
      // Accepted writes must survive a power cut. Deletions needn't: the write is only sent once more, with its old
      // key.
      await changeSecure({ put: stored, remove: removed, durability: put.length > 0 ? 'strict' : 'relaxed' })
      for (const key of removed) current.delete(key)
      for (const [key, write] of Object.entries(stored)) current.set(key, write)
      if (added > gone) await setHostCount(count)
    }
    return result
  })

export type NewWrite = Pick<QueuedWrite, 'idempotencyKey' | 'owner' | 'method' | 'url' | 'body' | 'headers' | 'about'>

/** Keeps a write for later. Once this succeeds the write is safe; when it fails, nothing was kept. */
export const enqueueWrite = (write: NewWrite) =>
  changeWrites(writes => {
    const position = (writes.at(-1)?.position ?? 0) + 1
    return { put: [{ ...write, position, enqueuedAt: Date.now(), attempts: 0, serverFailures: 0 }], result: undefined }
  })

/** All writes in the order in which they were accepted, the quarantined ones included. */
export const allWrites = () => changeWrites(writes => ({ result: writes }))

/** Reads the store again: another page on this computer may have changed it. */
export const refreshWrites = () =>
  runSerialized(async () => {
    if (await isStoreDurable()) await load()
  })

export const unreadableWrites = () => runSerialized(async () => unreadable)

export const lostWrites = () => runSerialized(async () => lost)

export const confirmLostWrites = () =>
  runSerialized(async () => {
    lost = 0
    await setHostCount((writes?.size ?? 0) + unreadable.length)
  })
