/*
 * Presses an alert straight after it appears, within the 600 ms in which `ignoreEarlyPresses`
 * shakes it, and inspects the log.
 */
import { expect, test, vi } from 'vitest'
import { ignoreEarlyPresses } from './pressGuard'

test('the log names the control of an ignored press, and doesn’t keep the page around it in memory', () => {
  const log = vi.spyOn(console, 'debug').mockReturnValue()
  // `shakeHead` calls `animate` after logging, so the button needs one.
  const alert = Object.assign(document.createElement('button'), { textContent: 'Kabul Et', animate: () => {} })
  ignoreEarlyPresses(alert)
  alert.dispatchEvent(new MouseEvent('mouseup'))
  const logged: unknown[] = log.mock.lastCall ?? []
  log.mockRestore()
  expect(logged.join(' ')).toMatch(/button.*Kabul Et/)
  expect(logged.filter(part => typeof part !== 'string')).toEqual([])
})
