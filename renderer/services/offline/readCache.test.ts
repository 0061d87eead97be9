// @vitest-environment happy-dom
import 'fake-indexeddb/auto'
import { beforeEach, expect, test, vi } from 'vitest'
import { clearOfflineCache, dropCachedReads, pruneOfflineCache, readCachedRead, storeCachedRead } from './readCache'
import { listSecureKeys } from './secureStore'

// The store keeps nothing unless all three functions exist and protection is reported as
// available. Here the system lock is an identity function, while the records themselves are still
// encrypted.
window.desktopBridge = {
  safeStorageIsAvailable: async () => true,
  safeStorageEncrypt: async text => text,
  safeStorageDecrypt: async text => text,
}
const owner = { tenantId: 't', userId: 'u', tenantLinkId: null }
const read = (address: string, branchId: string | null = null) => ({ address, branchId, owner })
/**
 * Cuts off tenant, user and branch, so entries of different branches look alike here.
 */
const addresses = async () => (await listSecureKeys('cache:')).map(key => key.split(':GET:')[1])

beforeEach(async () => {
  // Only `Date` is faked. Real timers keep running for the database.
  vi.useFakeTimers({ toFake: ['Date'], now: 1e12 })
  await clearOfflineCache()
})

test('a changed list is forgotten with all its filters, and nothing below it', async () => {
  for (const address of ['/pos/orders', '/pos/orders?status=1', '/pos/orders/7/payments', '/pos/orders-old']) {
    await storeCachedRead(read(address), [])
  }
  await storeCachedRead(read('/pos/orders', 'other branch'), [])
  await dropCachedReads(read('/pos/orders'))
  // Sorted by whole key: `nobranch` comes before `other branch`, and `-` before `/`. The last
  // address therefore belongs to the other branch.
  expect(await addresses()).toEqual(['/pos/orders-old', '/pos/orders/7/payments', '/pos/orders'])
})

const HOUR = 60 * 60_000

test('a menu that never changes stays as long as it is seen now and then', async () => {
  for (let day = 0; day < 5; day++) {
    await storeCachedRead(read('/menu-items'), ['Çay'])
    // After exactly 24 hours the age is no longer below a day, so the next store renews
    // `cachedAt`. The last write is one day old when pruned, the first would be five.
    vi.setSystemTime(Date.now() + 24 * HOUR)
  }
  await pruneOfflineCache()
  expect(await readCachedRead(read('/menu-items'))).toMatchObject({ data: ['Çay'] })
})

test('an answer that stays the same keeps its age for a day; at a start the oldest and the old go', async () => {
  await storeCachedRead(read('/old'), 1)
  vi.setSystemTime(Date.now() + 23 * HOUR)
  await storeCachedRead(read('/old'), 1)
  // With `/old` this makes 202 entries of distinct ages, so the two oldest, `/old` and `/list/0`,
  // exceed the limit of 200.
  for (let i = 0; i < 201; i++) {
    vi.setSystemTime(Date.now() + 1)
    await storeCachedRead(read(`/list/${i}`), i)
  }
  await pruneOfflineCache()
  expect(await listSecureKeys('cache:')).toHaveLength(200)
  expect([await readCachedRead(read('/old')), await readCachedRead(read('/list/0'))]).toEqual([null, null])

  vi.setSystemTime(Date.now() + 4 * 24 * HOUR)
  // Reading doesn't check the age: a four-day-old entry is returned until pruning removes it.
  expect(await readCachedRead(read('/list/200'))).toMatchObject({ data: 200 })
  await pruneOfflineCache()
  expect(await addresses()).toEqual([])
})
