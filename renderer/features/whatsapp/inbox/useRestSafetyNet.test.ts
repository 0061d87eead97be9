/*
 * Drives the safety net with a fake clock and a mocked focus and visibility of the document. A new
 * net starts before each test, so its interval and its grace time begin at zero.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SAFETY_NET_INTERVAL_MS, startRestSafetyNet } from './useRestSafetyNet'

let stop = () => {}
let refresh: ReturnType<typeof vi.fn<() => void>>
beforeEach(() => {
  vi.useFakeTimers()
  refresh = vi.fn<() => void>()
  stop = startRestSafetyNet(refresh)
})
afterEach(() => {
  // Stopped while the fake timers are still in place, because the interval was created with them.
  stop()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

const look = ({ hasFocus, hidden = false }: { hasFocus: boolean; hidden?: boolean }) => {
  vi.spyOn(document, 'hasFocus').mockReturnValue(hasFocus)
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden)
}
const pass = (ticks: number) => vi.advanceTimersByTime(ticks * SAFETY_NET_INTERVAL_MS)
const calls = () => refresh.mock.calls.length

// Ticks at 30 and 60 s refresh with focus. At 90 s the focus is 30 s old and a third refresh runs;
// from 120 s on it is 60 s old, and ticks are only noted as missed. The first focus event makes up
// for them, the second finds nothing missed.
test('the safety net refreshes every 30 s while the window has the focus, and for a minute after', () => {
  look({ hasFocus: true })
  pass(2)
  look({ hasFocus: false })
  pass(4)
  expect(calls()).toBe(3)
  window.dispatchEvent(new Event('focus'))
  window.dispatchEvent(new Event('focus'))
  expect(calls()).toBe(4)
  pass(1)
  expect(calls()).toBe(5)
})

test('a hidden window isn’t refreshed until it is shown again, and then only once', () => {
  look({ hasFocus: true, hidden: true })
  pass(3)
  document.dispatchEvent(new Event('visibilitychange'))
  expect(calls()).toBe(0)
  look({ hasFocus: false })
  document.dispatchEvent(new Event('visibilitychange'))
  expect(calls()).toBe(1)
  stop()
  look({ hasFocus: true })
  pass(2)
  expect(calls()).toBe(1)
})
