import { afterEach, beforeEach, vi } from 'vitest'
import { serviceAdapter, serviceFetch } from '../../../stand-ins/service/axiosAdapter'
import { IdempotentWrites } from '../../../stand-ins/service/idempotency'
import type { User } from '../../../stand-ins/service/people'
import { createService } from '../../../stand-ins/service/service'
import type { LoginResponse } from '../api/auth'
import { openCashDesk } from './testCashDesk'
import { createComputer } from './testComputer'

const createDesk = () => openCashDesk(createService({ log: () => {} }), new IdempotentWrites())

/** The cash desk of the running test, and the computer at its counter. */
export let desk: ReturnType<typeof createDesk>
export let computer: ReturnType<typeof createComputer>
export type Page = Awaited<ReturnType<typeof computer.open>>

/** Replaces the cash desk and the computer by new ones with empty storage. */
export function resetDeskAndComputer() {
  localStorage.clear()
  vi.stubGlobal('indexedDB', new IDBFactory())
  desk = createDesk()
  computer = createComputer({ fetch: serviceFetch(desk.service), adapter: serviceAdapter(desk.service) })
}

vi.spyOn(console, 'error').mockReturnValue()
vi.spyOn(console, 'warn').mockReturnValue()

// For every test of a file that imports this one.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  protectStore()
  resetDeskAndComputer()
})
afterEach(() => computer.kill())

/** The operating system's key store, as the host offers it. */
function protectStore() {
  window.desktopBridge = {
    safeStorageIsAvailable: async () => true,
    safeStorageEncrypt: async text => `locked:${text}`,
    safeStorageDecrypt: async text => text.slice('locked:'.length),
  }
}

/**
 * Turns encryption off. It takes real time, which the fake clock doesn't count: without it, steps in time can be
 * counted exactly.
 */
export const keepInMemory = () => {
  window.desktopBridge = {}
}

export async function signIn(page: Page, { email, password }: User) {
  await page.does(async () => {
    const { token, refreshToken, user, tenant } = await page.post<LoginResponse>('/auth/login', { email, password })
    localStorage.setItem('refresh_token', refreshToken ?? '')
    page.useAuthStore.getState().login(user, token, tenant)
  })
}

/** Opens the program and signs `user` in. Without a user, the stored session goes on. */
export async function open(user?: User) {
  const page = await computer.open()
  if (user) await signIn(page, user)
  await page.does(page.startOfflineEngine)
  return page
}

export interface Queued {
  id: string
  queuedOffline?: boolean
}

/** Returns the whole response: its status is 202 if the payment was only queued. */
export const pay = (page: Page, order: string, amount = 100) =>
  page.does(() => page.apiClient.post<Queued>(page.path`/pos/orders/${order}/pay`, { amount }, page.quiet))

/** Advances the clock by half seconds until all writes that may be sent are sent. */
export async function settled(page: Page) {
  for (let step = 0; step < 5000; step++) {
    // Storage and encryption are real, and take their real time.
    for (let turn = 0; turn < 5; turn++) await new Promise(resolve => setImmediate(resolve))
    const { pendingCount, heldCount, syncing } = page.getOfflineSyncStatus()
    if (!syncing && pendingCount === heldCount) return
    await page.does(() => vi.advanceTimersByTimeAsync(500))
  }
  throw new Error(`Still waiting: ${JSON.stringify(page.getOfflineSyncStatus())}`)
}

export const goOffline = () => {
  desk.service.next.online = false
}
export const goOnline = () => {
  desk.service.next.online = true
}
