/*
 * Tests the questions asked before a user signs out or changes the business. `startWork` signs in
 * a demo waiter with a fake `confirm` and fake timers, an entry of `STAKES` then creates one kind
 * of unfinished work, and `LINES` holds the sentence expected under the same key. When stakes are
 * combined, their order must be the order in which the sentences are put together.
 */
import { renderHook } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, onTestFinished, test, vi } from 'vitest'
import { keptForSession } from '@/services/keptForSession'
import { currentIdentity } from '@/services/offline/identity'
import { useOfflineStatus } from '@/services/offline/status'
import type { QueuedWrite } from '@/services/offline/writeQueue'
import { useAuthStore } from '@/services/session'
import { signInToDemo } from '@/testScreen'
import { windowPlace } from '@/ui/unsavedChanges'
import { confirmTenantChange, useLogout } from './sessionExit'

const orderOf = keptForSession(
  () => ({ isBegun: false }),
  ({ isBegun }, table) => isBegun && { title: 'Masa Sipariş', detail: table, page: '/resto-orders' },
)
/**
 * This page is closed to the waiter, so work begun here must never turn up in a question.
 */
const entryOf = keptForSession(
  () => ({ isBegun: false }),
  ({ isBegun }) => isBegun && { title: 'Alış Satış Stok', page: '/stock-movements' },
)

/** A waiter who may take orders at the tables, and nothing else. */
async function startWork() {
  await signInToDemo({ person: 'staff' })
  useAuthStore.setState({ allowedModules: ['resto_orders'] })
  // The user declines by default, so a press that leads to a question leaves the session open.
  const confirm = vi.fn(() => false)
  vi.stubGlobal('confirm', confirm)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  onTestFinished(() => void vi.useRealTimers())
  const { result } = renderHook(useLogout, { wrapper: MemoryRouter })
  // The logout is started without awaiting it, because its wait for writes depends on the fake
  // clock that is moved on the next line. 5100 ms is just past the limit of 5 seconds.
  const press = async () => {
    result.current()
    await vi.advanceTimersByTimeAsync(5100)
    return useAuthStore.getState().isAuthenticated
  }
  return { confirm, press }
}

/**
 * The default owner is looked up at each call, so sign in first. `userId` comes after the spread
 * and therefore overrides the current identity.
 */
const queued = (url: string, userId = currentIdentity()?.userId ?? null): QueuedWrite => ({
  idempotencyKey: url,
  position: 1,
  enqueuedAt: 1,
  method: 'POST',
  url,
  headers: {},
  attempts: 0,
  serverFailures: 0,
  owner: { tenantId: null, tenantLinkId: null, ...currentIdentity(), userId },
})

const STAKES = {
  unsent() {
    for (const table of ['Salon 4', 'Salon 5']) orderOf(table).isBegun = true
    entryOf().isBegun = true
  },
  unsaved: () => onTestFinished(windowPlace.watch(() => true)),
  // Only the first of these three counts, hence the 1 in the expected line: moving a table is
  // neither a payment nor an order, and the last write belongs to another user.
  waiting: () =>
    useOfflineStatus.setState({
      waiting: [queued('/pos/complete-sale'), queued('/resto-tables/1/move'), queued('/pos/complete-sale', 'other')],
    }),
  // The write stays open beyond the 5 seconds, until the test has finished.
  unanswered() {
    let answer = () => {}
    const write = new Promise<void>(resolve => {
      answer = resolve
    })
    windowPlace.noteWrite(write)
    // Vitest runs these hooks in reverse order, so the fake clock of `startWork` is still in place
    // here. Settling the write keeps it from counting as under way in the next test.
    onTestFinished(async () => {
      answer()
      await vi.advanceTimersByTimeAsync(100)
    })
  },
  offline: () => useOfflineStatus.setState({ online: false }),
}

const LINES = {
  unsent: 'Gönderilmeyen iş silinecek: Masa Sipariş (Salon 4), Masa Sipariş (Salon 5).',
  unsaved: 'Kaydedilmemiş değişiklikler kaybolacak.',
  waiting: '1 ödeme veya sipariş sunucuya ulaşmadı; siz bu bilgisayarda yeniden giriş yapınca gönderilecek.',
  unanswered: 'Son işleme henüz yanıt gelmedi.',
  offline: 'Bağlantı yok: gelene kadar bu bilgisayarda kimse giriş yapamaz.',
}

type Stake = keyof typeof STAKES

test.each<{ stakes: Stake[] }>([
  { stakes: ['unsent'] },
  { stakes: ['unsaved'] },
  { stakes: ['waiting'] },
  { stakes: ['unanswered'] },
  { stakes: ['offline'] },
  { stakes: ['unsent', 'unsaved', 'waiting', 'unanswered', 'offline'] },
])('signing out asks once about $stakes', async ({ stakes }) => {
  const { confirm, press } = await startWork()
  onTestFinished(() => useOfflineStatus.setState({ waiting: [] }))
  for (const stake of stakes) STAKES[stake]()
  expect(await press()).toBe(true)
  // Expects exactly one call with one text: the lines in order, then the closing question.
  expect(confirm.mock.calls).toEqual([[[...stakes.map(stake => LINES[stake]), 'Devam edilsin mi?'].join('\n')]])
  confirm.mockReturnValue(true)
  expect(await press()).toBe(false)
})

test('signing out asks nothing when nothing is in hand', async () => {
  const { confirm, press } = await startWork()
  entryOf().isBegun = true
  expect([await press(), confirm.mock.calls]).toEqual([false, []])
})

test('a second press while a write is under way does nothing', async () => {
  const { confirm, press } = await startWork()
  STAKES.unanswered()
  // Both presses begin before the clock moves, so the second one meets the wait of the first.
  await Promise.all([press(), press()])
  expect(confirm).toHaveBeenCalledOnce()
})

test('a change of business asks only about work that gets lost', async () => {
  const { confirm } = await startWork()
  // Being offline matters for signing in again, not for a change of business, so nothing is asked
  // yet.
  STAKES.offline()
  expect(await confirmTenantChange()).toBe(true)
  STAKES.unsaved()
  expect(await confirmTenantChange()).toBe(false)
  expect(confirm.mock.calls).toEqual([[`${LINES.unsaved}\nDevam edilsin mi?`]])
})
