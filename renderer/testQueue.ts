import 'fake-indexeddb/auto'
import { IDBFactory } from 'fake-indexeddb'
import { afterAll, beforeAll, vi } from 'vitest'

/** Lets the offline queue work in the tests of one file. The next file of the process starts without it, and without a store. */
export function keepWritesInThisFile() {
  beforeAll(() => {
    Object.defineProperty(globalThis, 'indexedDB', { value: new IDBFactory(), configurable: true })
  })
  afterAll(() => {
    Reflect.deleteProperty(globalThis, 'indexedDB')
    vi.resetModules()
  })
}
