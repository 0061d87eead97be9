/*
 * Checks the rules for printer names as a table, and the cache of installed names on a fake clock.
 * The cache tests share one helper, whose listings hang until the test answers them by index. They
 * move the clock, ask for names as a print would, and look at the names or at the listings
 * started.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createInstalledPrinterNameCache, validateSystemPrinterName } from './systemPrinterPolicy'

const SHARE = '\\\\sunucu\\yazici'

// With a set, only membership counts: Pos-80 fails because two installed names match it without
// regard to case and neither matches exactly. Without one, a slash, backslash or comma leaves the
// name unverified. Trimming comes first, so a tab is invalid only inside a name.
test.each<[name: unknown, installed: string[] | undefined, expected: string]>([
  [' POS-80 ', ['POS-80'], 'POS-80'],
  ['pos-80', ['POS-80'], 'POS-80'],
  ['pos-80', ['POS-80', 'pos-80'], 'pos-80'],
  ['Pos-80', ['POS-80', 'pos-80'], 'not-installed'],
  ['POS', ['POS-80'], 'not-installed'],
  [SHARE, [SHARE], SHARE],
  [SHARE, undefined, 'unverified-remote'],
  ['a/b', undefined, 'unverified-remote'],
  ['POS-80,Job 3', undefined, 'unverified-remote'],
  [' Kasa yazıcısı ', undefined, 'Kasa yazıcısı'],
  ['\u00A0\n', undefined, 'empty'],
  [7, undefined, 'empty'],
  ['a\tb', undefined, 'invalid'],
  ['a\u2028b', undefined, 'invalid'],
  ['a'.repeat(200), undefined, 'a'.repeat(200)],
  ['a'.repeat(201), undefined, 'invalid'],
])('%j with %j installed gives %s', (name, installed, expected) => {
  const verdict = validateSystemPrinterName(name, installed && new Set(installed))
  expect(verdict.ok ? verdict.name : verdict.reason).toBe(expected)
})

beforeEach(() => {
  // Has to run before a cache is created, because the cache takes Date.now as its default clock at
  // that moment.
  vi.useFakeTimers({ now: 0 })
})
afterEach(() => {
  vi.useRealTimers()
})

/** A cache whose listings are answered by hand, in any order. */
function startCache() {
  const listings: { at: number; answer: (names?: string[]) => void }[] = []
  const cache = createInstalledPrinterNameCache({
    load: () => new Promise(answer => listings.push({ at: Date.now(), answer })),
  })
  return { cache, listings, startedAt: () => listings.map(({ at }) => at / 1000) }
}

test('a hanging listing is replaced ever more rarely, and no print waits longer than its time', async () => {
  const { cache, startedAt } = startCache()
  // The time-out at 10 s plus 60 s of back-off allows the start at 70. Patience with a hanging
  // listing is 30 s and doubles with each one given up: at 210 the listing from 140 is 70 s old,
  // under its 120, so the next try is at 270. From 1010 on, patience stays at its cap of 600 s.
  for (let second = 0; second < 2300; second++) {
    const names = cache.namesForPrint(false, 1000)
    await vi.advanceTimersByTimeAsync(1000)
    await expect(names).resolves.toBeUndefined()
  }
  expect(startedAt()).toEqual([0, 70, 140, 270, 520, 1010, 1620, 2230])
})

test('a list is used at once, however old, and refreshed behind the print', async () => {
  const { cache, listings } = startCache()
  cache.remember(['POS-80'])
  // Exactly the age at which a list counts as stale, so the next print starts a refresh.
  await vi.advanceTimersByTimeAsync(300_000)
  expect(await cache.namesForPrint(false)).toEqual(new Set(['POS-80']))
  listings[0]?.answer(['POS-58'])
  await vi.advanceTimersByTimeAsync(0)
  expect(await cache.namesForPrint(false)).toEqual(new Set(['POS-58']))
  expect(listings).toHaveLength(1)
})

test('a name that is missing asks for a new list, but not every time', async () => {
  const { cache, listings } = startCache()
  cache.remember(['POS-80'])
  await vi.advanceTimersByTimeAsync(10_000)
  await cache.namesForPrint(true)
  expect(listings).toHaveLength(0)
  await vi.advanceTimersByTimeAsync(10_000)
  const names = cache.namesForPrint(true)
  await vi.advanceTimersByTimeAsync(500)
  listings[0]?.answer(['POS-80', 'Yeni'])
  expect(await names).toEqual(new Set(['POS-80', 'Yeni']))
})

test('after a failed listing none starts for a minute, unless the settings screen brings a list', async () => {
  const { cache, listings } = startCache()
  const names = cache.namesForPrint(false)
  await vi.advanceTimersByTimeAsync(0)
  listings[0]?.answer()
  expect(await names).toBeUndefined()
  await vi.advanceTimersByTimeAsync(59_999)
  expect(await cache.namesForPrint(false)).toBeUndefined()
  expect(listings).toHaveLength(1)
  cache.remember(['POS-80'])
  await vi.advanceTimersByTimeAsync(15_000)
  // Not awaited: this listing gets no answer, so the print would wait for a clock that stands
  // still.
  void cache.namesForPrint(true)
  await vi.advanceTimersByTimeAsync(0)
  expect(listings).toHaveLength(2)
})

test.each([
  ['is kept', undefined, 'Eski'],
  ['never replaces a newer one', 'Yeni', 'Yeni'],
])('a list that comes after its time-out %s', async (_, remembered, expected) => {
  const { cache, listings } = startCache()
  void cache.namesForPrint(false)
  await vi.advanceTimersByTimeAsync(11_000)
  // The remembered list takes the current generation, 1, which is also that of the late listing; a
  // listing replaces only a list of a lower generation.
  if (remembered) cache.remember([remembered])
  listings[0]?.answer(['Eski'])
  await vi.advanceTimersByTimeAsync(0)
  expect(await cache.namesForPrint(false)).toEqual(new Set([expected]))
})
