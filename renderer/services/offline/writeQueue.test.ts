// @vitest-environment happy-dom
import 'fake-indexeddb/auto'
import { type IDBPDatabase, openDB } from 'idb'
import { beforeEach, expect, test, vi } from 'vitest'

/** The program after a start: nothing in memory, everything from the store. */
async function start() {
  // The modules keep their state in variables. After the reset both imports are evaluated afresh,
  // and the queue uses the same new secureStore that is returned here.
  vi.resetModules()
  const [store, queue] = await Promise.all([import('./secureStore'), import('./writeQueue')])
  return { ...store, ...queue }
}
type Program = Awaited<ReturnType<typeof start>>

const write = (idempotencyKey: string) => ({
  idempotencyKey,
  method: 'POST',
  url: '/pos/orders/o1/pay',
  body: { card: 'Şişli 4242' },
  headers: {},
})
const keysOf = async (program: Program) => (await program.allWrites()).map(({ idempotencyKey }) => idempotencyKey)

/** Prefix of the texts that the operating system's key store can unlock. Empty if there is no key store. */
let opens: string

// Each test gets an empty database. The key store reads `opens` at every call, so a test can
// change the key between two starts.
beforeEach(() => {
  vi.stubGlobal('indexedDB', new IDBFactory())
  vi.spyOn(console, 'warn').mockReturnValue()
  opens = 'locked'
  window.desktopBridge = {
    safeStorageIsAvailable: async () => opens !== '',
    safeStorageEncrypt: async text => `${opens}:${text}`,
    safeStorageDecrypt: async text => (text.startsWith(`${opens}:`) ? text.slice(opens.length + 1) : null),
  }
})

async function onDisk<R>(work: (db: IDBPDatabase) => Promise<R>) {
  // Without a version number the database opens at the version it already has, so no upgrade is
  // started.
  const db = await openDB('offline')
  const result = await work(db)
  db.close()
  return result
}
const recordsOnDisk = () => onDisk(db => db.getAll('records'))

test('accepted writes outlive a restart in their order, and are encrypted on disk', async () => {
  const before = await start()
  // Only Date is faked. Timers stay real, because the database may need them to finish its work.
  vi.useFakeTimers({ toFake: ['Date'], now: 2000 })
  await before.enqueueWrite(write('a'))
  // The clock is set back in between.
  vi.setSystemTime(1000)
  // Write b gets time 1000 and position 2, a has time 2000 and position 1. Sorting by time would
  // turn them around.
  await before.enqueueWrite(write('b'))
  vi.useRealTimers()
  expect(await keysOf(await start())).toEqual(['a', 'b'])
  // JSON would print bytes as numbers, and the search for 4242 could miss readable text. So each
  // byte becomes one character first.
  const stored = JSON.stringify(await recordsOnDisk(), (_, value) =>
    ArrayBuffer.isView(value)
      ? [...new Uint8Array(value.buffer)].map(byte => String.fromCharCode(byte)).join('')
      : value,
  )
  expect(stored).not.toContain('4242')
})

test('a damaged record is reported and kept, and all other writes stay readable', async () => {
  const before = await start()
  await before.enqueueWrite(write('a'))
  await before.enqueueWrite(write('b'))
  await onDisk(async db => {
    // Keys come back in ascending order, so the first one belongs to write a.
    const [key = ''] = await db.getAllKeys('records')
    const record = await db.get('records', key)
    record.ct[5] ^= 1
    await db.put('records', record, key)
  })
  const after = await start()
  expect(await keysOf(after)).toEqual(['b'])
  expect(await after.unreadableWrites()).toEqual(['write:queue:a'])
  await after.enqueueWrite(write('c'))
  // The damaged record of a still counts, beside b and c: neither reading nor a later write may
  // remove it.
  expect(await recordsOnDisk()).toHaveLength(3)
})

test('writes whose key does not open are there again once it does', async () => {
  await (await start()).enqueueWrite(write('a'))
  opens = 'other user'
  const locked = await start()
  expect([await keysOf(locked), await locked.unreadableWrites()]).toEqual([[], ['write:queue:a']])
  // This write is stored under the other user's key, so it becomes the unreadable one as soon as
  // the first key is back.
  await locked.enqueueWrite(write('b'))
  opens = 'locked'
  const again = await start()
  expect([await keysOf(again), await again.unreadableWrites()]).toEqual([['a'], ['write:queue:b']])
})

test('without protection by the system writes wait in memory and never touch the disk', async () => {
  opens = ''
  const program = await start()
  await program.enqueueWrite(write('a'))
  // A refresh replaces the list in memory only if the store is durable. Here the write exists
  // nowhere else and must outlive the call.
  await program.refreshWrites()
  expect(await keysOf(program)).toEqual(['a'])
  expect(await recordsOnDisk()).toEqual([])
  expect(await onDisk(db => db.getAll('keys'))).toEqual([])
  expect(console.warn).toHaveBeenCalledOnce()
  expect(await keysOf(await start())).toEqual([])
})

test('writes lost with a deleted store are reported after every start, until the user confirms it', async () => {
  let told = 0
  // The host's number lives outside the database, so it outlasts the deletion below.
  Object.assign(window.desktopBridge ?? {}, {
    getWaitingWrites: async () => told,
    setWaitingWrites: async (count: number) => {
      told = count
      return true
    },
  })
  const before = await start()
  await before.enqueueWrite(write('a'))
  await before.enqueueWrite(write('b'))
  vi.stubGlobal('indexedDB', new IDBFactory())
  // The host noted 2 writes and the new store holds none, so 2 are lost. Storing c raises the note
  // to 0 + 2 + 1 = 3.
  await (await start()).enqueueWrite(write('c'))
  const later = await start()
  expect(await keysOf(later)).toEqual(['c'])
  // This start computes the loss anew: 3 noted minus 1 found is 2. Confirming sets the note to 1,
  // so the next start finds no difference.
  expect(await later.lostWrites()).toBe(2)
  await later.confirmLostWrites()
  const last = await start()
  expect([await keysOf(last), await last.lostWrites()]).toEqual([['c'], 0])
})

test('two pages that start together agree on one key', async () => {
  const pages = [await start(), await start()]
  // Neither page sees the other's write in its own memory, so both may give out position 1. That
  // is why the result is sorted by name, and why the first page has to refresh before it knows
  // both.
  await Promise.all(pages.map((page, index) => page.enqueueWrite(write(`page ${index}`))))
  expect((await keysOf(await start())).sort()).toEqual(['page 0', 'page 1'])
  await pages[0]?.refreshWrites()
  expect(await pages[0]?.allWrites()).toHaveLength(2)
})

test('the lists of an earlier version are taken over, quarantine before queue', async () => {
  const { changeSecure, isStoreDurable } = await start()
  await isStoreDurable()
  const item = (key: string, enqueuedAt: number) => ({ ...write(key), enqueuedAt, attempts: 1 })
  // Write c is in both lists. The quarantine is read second and replaces the queue's entry. Former
  // writes all get position 0, so their times 1, 2 and 3 decide the order.
  await changeSecure({
    put: {
      write_queue_v1: [item('b', 2), item('a', 1), item('c', 3)],
      write_queue_quarantine_v1: [{ ...item('c', 3), quarantinedAt: 9, reason: 'OWNER_UNKNOWN' }],
    },
  })
  // Earlier versions stored bytes as lists of numbers.
  await onDisk(async db => {
    for (const key of await db.getAllKeys('records')) {
      const { iv, ct } = await db.get('records', key)
      await db.put('records', { iv: [...iv], ct: [...ct], v: 1 }, key)
    }
  })
  // The first program converts the old lists when it first reads. The second must find the same
  // writes in the new records.
  for (const program of [await start(), await start()]) {
    const writes = await program.allWrites()
    expect(writes.map(({ idempotencyKey, quarantine }) => [idempotencyKey, quarantine?.reason])).toEqual([
      ['a', undefined],
      ['b', undefined],
      ['c', 'OWNER_UNKNOWN'],
    ])
  }
})
