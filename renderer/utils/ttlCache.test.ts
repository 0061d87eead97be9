import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTtlCache } from './ttlCache'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('one load serves all callers until it is too old', async () => {
  const load = vi.fn(async () => load.mock.calls.length)
  const cache = createTtlCache(load, 1000)
  expect(await Promise.all([cache.get(), cache.get()])).toEqual([1, 1])
  vi.advanceTimersByTime(999)
  expect(await cache.get()).toBe(1)
  vi.advanceTimersByTime(1)
  expect(await cache.get()).toBe(2)
  cache.invalidate()
  expect(await cache.get()).toBe(3)
})

test('a failed load is tried again', async () => {
  const load = vi.fn<() => Promise<string>>().mockRejectedValueOnce(new Error('503')).mockResolvedValue('printers')
  const cache = createTtlCache(load, 1000)
  await expect(cache.get()).rejects.toThrow('503')
  expect(await cache.get()).toBe('printers')
})
