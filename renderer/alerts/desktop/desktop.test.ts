import type { DesktopBridge, OrderToastEvent } from '@bridge/operations'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { requestAttentionFlash } from './attention'
import { closeAllOrderNotifications, closeOrderNotification, showOrderNotification } from './notifications'

/** A desktop that shows the host's toasts, the browser's notifications or neither. */
const shown = { host: new Set<string>(), web: new Map<string, TestNotification>() }
/**
 * Set when the page first shows a persistent notice. The page registers its listener only once, so
 * this must keep its value between tests.
 */
let tellPage = (_event: OrderToastEvent) => {}
let showsToasts = true

class TestNotification {
  static permission = 'granted'
  onclick = () => {}
  onclose = () => {}
  constructor(
    readonly title: string,
    readonly options: NotificationOptions,
  ) {
    shown.web.set(title, this)
  }
  /**
   * Fires `onclose` as well, so the page's own cleanup runs even when the page itself closes the
   * notification.
   */
  close() {
    shown.web.delete(this.title)
    this.onclose()
  }
}

const flashAttention = vi.fn<DesktopBridge['flashAttention']>(async () => true)
const desktopBridge: Partial<DesktopBridge> = {
  // Answering false means the host refused the toast, which sends the page to the browser's
  // notifications.
  showOrderToast: async ({ key }) => {
    if (showsToasts) shown.host.add(key)
    return showsToasts
  },
  closeOrderToast: async request => {
    if ('all' in request) shown.host.clear()
    else shown.host.delete(request.key)
    return true
  },
  onOrderToastEvent: listener => {
    tellPage = listener
    return () => {}
  },
  showAndFocus: async () => true,
  flashAttention,
}

const page = { hidden: false, hasFocus: () => false }

beforeEach(() => {
  vi.useFakeTimers()
  // The page looks for `Notification` in `window` but constructs the global one, so both are
  // stubbed.
  vi.stubGlobal('window', { desktopBridge, Notification: TestNotification })
  vi.stubGlobal('Notification', TestNotification)
  vi.stubGlobal('document', page)
  showsToasts = true
})
// Open notices and a waiting flash live in the modules, so they are cleared while the stubs and
// fake timers still stand.
afterEach(async () => {
  closeAllOrderNotifications()
  await vi.advanceTimersByTimeAsync(5000)
  flashAttention.mockClear()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const notify = (key: string, onClick = () => {}) =>
  showOrderNotification({ key, title: key, body: '', isPersistent: true, onClick })

test('the host shows orders where it can, and a click opens the order', async () => {
  const open = vi.fn()
  await notify('a', open)
  await notify('b', open)
  expect([...shown.host, shown.web.size]).toEqual(['a', 'b', 0])
  // Closing forgets the notice at once, so a click that arrives late finds nothing to open.
  closeOrderNotification('a')
  tellPage({ key: 'a', action: 'open' })
  expect(open).not.toHaveBeenCalled()
  tellPage({ key: 'b', action: 'open' })
  expect([open.mock.calls.length, ...shown.host]).toEqual([1, 'b'])
})

test('the browser shows orders that the host can not show', async () => {
  const open = vi.fn()
  await notify('lost later', open)
  tellPage({ key: 'lost later', action: 'failed' })
  showsToasts = false
  await notify('refused', open)
  expect([...shown.web.keys()]).toEqual(['lost later', 'refused'])
  expect(shown.web.get('refused')?.options.requireInteraction).toBe(true)
  shown.web.get('refused')?.onclick()
  expect([open.mock.calls.length, ...shown.web.keys()]).toEqual([1, 'lost later'])
})

// The notice is remembered before the host answers. Closing it removes that entry, and the refusal
// then finds no entry to hand to the browser.
test('an order that was closed while the host refused it stays closed', async () => {
  showsToasts = false
  const showing = notify('closed')
  closeOrderNotification('closed')
  await showing
  expect(shown.web.size).toBe(0)
})

test('the 21st order takes the place of the oldest', async () => {
  for (let number = 1; number <= 21; number++) await notify(`${number}`)
  expect([shown.host.size, shown.host.has('1'), shown.host.has('2')]).toEqual([20, false, true])
})

// The first flash goes out at 0 ms. The request at 200 ms waits 0 + 1000 - 200 = 800 ms, so
// nothing more is sent at 999 ms and the second flash comes at 1000 ms.
test('the taskbar flashes at most once a second, and reveals the window when any alert wants it', async () => {
  requestAttentionFlash(false)
  requestAttentionFlash(true)
  await vi.advanceTimersByTimeAsync(200)
  requestAttentionFlash(true)
  requestAttentionFlash(false)
  await vi.advanceTimersByTimeAsync(799)
  expect(flashAttention.mock.calls).toEqual([[{ reveal: true }]])
  await vi.advanceTimersByTimeAsync(1)
  expect(flashAttention.mock.calls).toEqual([[{ reveal: true }], [{ reveal: true }]])

  // The clock was wrong and is put right.
  vi.setSystemTime(Date.now() - 3 * 60 * 60_000)
  // The interval is measured with `performance.now()`, which the clock change leaves alone.
  // Measured with `Date.now()`, this flash would wait three hours longer.
  requestAttentionFlash(true)
  await vi.advanceTimersByTimeAsync(1000)
  expect(flashAttention).toHaveBeenCalledTimes(3)
})

test('the taskbar does not flash while the user works in the window', async () => {
  vi.spyOn(page, 'hasFocus').mockReturnValue(true)
  requestAttentionFlash(true)
  await vi.advanceTimersByTimeAsync(2000)
  expect(flashAttention).not.toHaveBeenCalled()
})
