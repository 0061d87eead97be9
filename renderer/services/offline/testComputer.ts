import 'fake-indexeddb/auto'
import { AsyncLocalStorage } from 'node:async_hooks'
import type { AxiosAdapter } from 'axios'
import { vi } from 'vitest'

interface Network {
  fetch: typeof globalThis.fetch
  adapter: AxiosAdapter
}

interface Life {
  isOver: boolean
  windowListeners: Parameters<typeof window.addEventListener>[]
}

/** Tells which page started the running code, through all its promises. */
const lives = new AsyncLocalStorage<Life>()
const isDead = () => lives.getStore()?.isOver === true
const never = new Promise<never>(() => {})

const { transaction } = IDBDatabase.prototype
const { addEventListener } = window

/**
 * One computer for tests: pages of the program open and close over the same storage. A killed page stops wherever it
 * is: it no longer reaches the server or the store, and receives neither answers nor events.
 */
export function createComputer({ fetch, adapter }: Network) {
  let life: Life | undefined

  const heardAlive = async <R>(answer: Promise<R>): Promise<R> => {
    await Promise.allSettled([answer])
    return isDead() ? never : answer
  }
  vi.stubGlobal('fetch', (...request: Parameters<typeof fetch>) => (isDead() ? never : heardAlive(fetch(...request))))

  IDBDatabase.prototype.transaction = function (...change) {
    if (isDead()) throw new Error('This page is gone')
    return transaction.apply(this, change)
  }
  window.addEventListener = (...listener: Life['windowListeners'][number]) => {
    lives.getStore()?.windowListeners.push(listener)
    addEventListener.apply(window, listener)
  }

  const kill = () => {
    for (const [event, listener] of life?.windowListeners ?? []) window.removeEventListener(event, listener)
    if (life) life.isOver = true
    vi.clearAllTimers()
  }
  return {
    kill,
    /** Loads the program, as after a start or a reload. */
    async open() {
      kill()
      const own: Life = { isOver: false, windowListeners: [] }
      life = own
      vi.resetModules()
      const modules = await lives.run(own, async () => {
        const { apiClient } = await import('../http/client')
        apiClient.defaults.adapter = config => heardAlive(adapter(config))
        const parts = await Promise.all([
          import('../http/calls'),
          import('../session'),
          import('./sync'),
          import('./status'),
          import('./quarantine'),
          import('./writeQueue'),
        ])
        const [calls, session, sync, status, quarantine, queue] = parts
        return { apiClient, ...calls, ...session, ...sync, ...status, ...quarantine, ...queue }
      })
      return { ...modules, /** Runs `work` as this page. */ does: <R>(work: () => R): R => lives.run(own, work) }
    },
  }
}
