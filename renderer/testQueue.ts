import 'fake-indexeddb/auto'
import { IDBFactory } from 'fake-indexeddb'
import { afterAll, beforeAll, vi } from 'vitest'

/**
 * Gives the tests of one file an empty `indexedDB`, without which the offline queue doesn't work. Afterwards it removes
 * that and all loaded modules, so that the next file in the same process starts without a queue.
 */
export function keepWritesInThisFile() {
  beforeAll(() => {
    Object.defineProperty(globalThis, 'indexedDB', { value: new IDBFactory(), configurable: true })
  })
  afterAll(() => {
    Reflect.deleteProperty(globalThis, 'indexedDB')
    vi.resetModules()
  })
}
