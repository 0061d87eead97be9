/*
 * Checks how reports from a faked desktop host reach the focus manager and the listeners.
 * `openPage` replaces the globals, starts the bridge and hands back `report` to play the host. The
 * hidden state lives in the module, so each test ends with `stop`.
 */
import type { DesktopBridge } from '@bridge/operations'
import { afterEach, expect, test, vi } from 'vitest'
import { isWindowHidden, startWindowVisibilityBridge, subscribeWindowVisibility } from './desktopAttention'

function openPage(answer: Promise<boolean>) {
  const host = { report: (_isVisible: boolean) => {} }
  const desktopBridge: Partial<DesktopBridge> = {
    getWindowVisibility: () => answer,
    onWindowVisibilityChange: listener => {
      host.report = listener
      return () => {}
    },
  }
  vi.stubGlobal('window', { desktopBridge })
  vi.stubGlobal('document', { hidden: false })
  const focus = { setFocused: vi.fn() }
  return { host, focus, stop: startWindowVisibilityBridge(focus) }
}
afterEach(() => vi.unstubAllGlobals())

test('queries take a window in the tray for unfocused, until it shows again', async () => {
  const { host, focus, stop } = openPage(Promise.resolve(false))
  const heard: boolean[] = []
  const unsubscribe = subscribeWindowVisibility(isHidden => heard.push(isHidden))
  await expect.poll(isWindowHidden).toBe(true)
  host.report(false)
  host.report(true)
  // The repeated `false` changes nothing, so listeners and focus manager heard two changes, not
  // three.
  expect([isWindowHidden(), heard, focus.setFocused.mock.calls]).toEqual([false, [true, false], [[false], [undefined]]])

  host.report(false)
  stop()
  // Stopping while hidden makes the window count as visible again.
  expect(isWindowHidden()).toBe(false)
  unsubscribe()
})

test('a change that comes before the answer to the first question is newer', async () => {
  const { host, stop } = openPage(Promise.resolve(false))
  host.report(true)
  await Promise.resolve()
  // Lets the late answer `false` arrive before the check.
  await new Promise(resolve => setTimeout(resolve))
  expect(isWindowHidden()).toBe(false)
  stop()
})
