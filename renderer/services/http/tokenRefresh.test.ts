// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest'
import { cancelProactiveTokenRefresh, scheduleProactiveTokenRefresh } from './tokenRefresh'

const NOW = 1_000_000_000_000
const tokenWith = (payload: unknown) => `head.${btoa(JSON.stringify(payload)).replaceAll('=', '')}.signature`
const expiringIn = (minutes: number) => tokenWith({ exp: NOW / 1000 + minutes * 60 })

afterEach(cancelProactiveTokenRefresh)

test.each([
  ['in 3 minutes', expiringIn(3), 30_000],
  ['in an hour', expiringIn(60), 55 * 60_000],
  ['in 60 days', expiringIn(60 * 24 * 60), 2_000_000_000],
  ['never', tokenWith({}), undefined],
  ['as a list', tokenWith([{ exp: 1 }]), undefined],
  ['and is no token', 'head.payload', undefined],
])('a token that expires %s is renewed in time', (_, token, delayMs) => {
  vi.useFakeTimers({ now: NOW })
  const timers = vi.spyOn(globalThis, 'setTimeout')
  scheduleProactiveTokenRefresh(token)
  expect(timers.mock.calls[0]?.[1]).toBe(delayMs)
  timers.mockRestore()
  vi.useRealTimers()
})
