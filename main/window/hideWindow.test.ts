/*
 * Hides a full-screen macOS window under fake timers, with an event emitter as the window, so that
 * each test decides when the end of full screen is reported.
 */
import { EventEmitter } from 'node:events'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { hideMainWindowToTray } from './hideWindow'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const fullScreenWindow = () =>
  Object.assign(new EventEmitter(), {
    hide: vi.fn(),
    isDestroyed: () => false,
    // Stays true even after `setFullScreen(false)`, so each call takes the full-screen path.
    isFullScreen: () => true,
    setFullScreen: vi.fn(),
  })

test('a full-screen window on macOS leaves full screen first and hides once, whatever the clicks', () => {
  const window = fullScreenWindow()
  hideMainWindowToTray(window, 'darwin')
  hideMainWindowToTray(window, 'darwin')
  expect(window.setFullScreen.mock.calls).toEqual([[false]])
  expect(window.hide).not.toHaveBeenCalled()
  window.emit('leave-full-screen')
  // A fallback timer left armed would fire here and hide the window a second time.
  vi.runAllTimers()
  expect(window.hide).toHaveBeenCalledTimes(1)
})

test('a window hides after 1500 ms when the end of full screen is never reported, and can hide again later', () => {
  const window = fullScreenWindow()
  hideMainWindowToTray(window, 'darwin')
  vi.advanceTimersByTime(1500)
  // The event comes after the fallback and must find its listener gone.
  window.emit('leave-full-screen')
  expect(window.hide).toHaveBeenCalledTimes(1)
  hideMainWindowToTray(window, 'darwin')
  vi.advanceTimersByTime(1500)
  expect(window.hide).toHaveBeenCalledTimes(2)
})
