// @vitest-environment happy-dom
import { QueryObserver } from '@tanstack/react-query'
import { expect, onTestFinished, test, vi } from 'vitest'
import { useOfflineStatus } from './offline/status'
import { createQueryClient, followWork, refetchPage, registerForeignClient, registerQueryClient } from './queryCache'
import type { Subject } from './subjects'

const SECOND_MS = 1000
const MINUTE_MS = 60 * SECOND_MS

/**
 * What a test can vary about a watched query. Fields left out keep the defaults of the cache,
 * except `shows`, which becomes money.
 */
interface Watched {
  shows?: readonly Subject[]
  enabled?: boolean
  staleTime?: number
  /** The status with which the server refuses the query. */
  status?: number
}

/** Returns a running cache and the names of the queries that it has fetched. */
function startCache() {
  // The clock starts at minute 10, which leaves room to set it back to minute 1.
  vi.useFakeTimers({ now: 10 * MINUTE_MS })
  const client = createQueryClient()
  registerQueryClient(client)
  client.mount()
  // The online state is shared by the tests of this file, so it has to be restored along with the
  // timers.
  onTestFinished(() => {
    client.unmount()
    client.clear()
    useOfflineStatus.setState({ online: true })
    vi.useRealTimers()
  })
  const asked: string[] = []
  const watch = (name: string, { shows = ['money'], status, ...own }: Watched = {}) => {
    const options = {
      queryKey: [name],
      queryFn: async () => {
        asked.push(name)
        // A query with a status always fails. The one named 'failing' fails only while offline,
        // and then without a status, like a request that got no answer.
        if (status || (name === 'failing' && !useOfflineStatus.getState().online)) throw { response: { status } }
        return name
      },
      meta: { shows },
    }
    const observer = new QueryObserver(client, { ...options, ...own })
    observer.subscribe(() => {})
    return { show: () => observer.setOptions({ ...options, enabled: true }) }
  }
  const setOnline = async (online: boolean) => {
    useOfflineStatus.setState({ online })
    // Advancing by zero lets fetches that were just started run without making any data older.
    await vi.advanceTimersByTimeAsync(0)
  }
  return { client, asked, watch, setOnline }
}

test('with the server back, failed and old queries are fetched again, those of hidden screens once they show', async () => {
  const { client, asked, watch, setOnline } = startCache()
  watch('read before')
  await vi.advanceTimersByTimeAsync(2 * MINUTE_MS)
  await setOnline(false)
  // Puts data into the cache without a fetch. The disabled observer then keeps this query from
  // being read until show() enables it.
  client.setQueryData(['hidden'], 'from the disk')
  const hidden = watch('hidden', { enabled: false })
  watch('failing')
  watch('from the disk')
  // Data from the time offline is now 30 seconds old, an age that would still count as fresh at
  // work. It is fetched again all the same, because the server is back.
  await vi.advanceTimersByTimeAsync(MINUTE_MS / 2)

  asked.length = 0
  await setOnline(true)
  expect(asked.sort()).toEqual(['failing', 'from the disk', 'read before'])
  hidden.show()
  await vi.advanceTimersByTimeAsync(0)
  expect(asked).toContain('hidden')
})

// Each row gives the seconds since the first read, 61 if left out, and how many reads a press must
// cause after that.
test.each<[string, { after?: number; clock?: number; query?: Watched; online?: boolean; reads: number }]>([
  ['that was read 59 seconds ago stays', { after: 59, reads: 0 }],
  ['that was read 61 seconds ago is read again', { reads: 1 }],
  ['that was read before the clock was put back is read again', { clock: MINUTE_MS, reads: 1 }],
  ['of a hidden tab rests', { query: { enabled: false }, reads: 0 }],
  ['that the server has refused stays refused', { query: { status: 403 }, reads: 0 }],
  ['that failed is tried again', { query: { status: 500 }, reads: 1 }],
  ['that shows no subject stays', { query: { shows: [] }, reads: 0 }],
  ['with a longer time of its own stays', { query: { staleTime: 5 * MINUTE_MS }, reads: 0 }],
  ['stays while the server is away', { online: false, reads: 0 }],
])('at work, a query %s', async (_, { after = 61, clock, query, online = true, reads }) => {
  const { asked, watch, setOnline } = startCache()
  followWork()
  watch('list', query)
  await setOnline(online)
  await vi.advanceTimersByTimeAsync(after * SECOND_MS)
  // The data was read at minute 10 and the clock now says minute 1, so its age is minus 9 minutes.
  // A plain check for more than a minute would take it for fresh until the clock caught up.
  if (clock) vi.setSystemTime(clock)
  // Forgets the first fetch, so that only reads caused by the user's activity are counted.
  asked.length = 0
  // Two events follow each other directly, yet the rows expect at most one read.
  window.dispatchEvent(new Event('pointerdown'))
  window.dispatchEvent(new Event('pointermove'))
  await vi.advanceTimersByTimeAsync(SECOND_MS)
  expect(asked).toHaveLength(reads)
})

test('a press on the open page fetches all its queries again, but none twice at once', async () => {
  const { client, asked, watch } = startCache()
  watch('list')
  watch('sectors', { shows: [] })
  watch('hidden', { enabled: false })
  // The query 'list' now has two observers, and one of them is an alert feed. It must still be
  // fetched for the other, while 'alarm', which only an alert feed watches, is left alone.
  const alarm = { queryKey: ['list'], meta: { shows: ['guests' as const], alertFeed: true } }
  new QueryObserver(client, alarm).subscribe(() => {})
  new QueryObserver(client, { ...alarm, queryKey: ['alarm'], queryFn: () => asked.push('alarm') }).subscribe(() => {})
  await vi.advanceTimersByTimeAsync(0)
  asked.length = 0
  // The second press comes while the first fetch is under way and must not start another.
  // 'sectors' shows no subject and 'hidden' is disabled, so neither appears in the result.
  refetchPage()
  refetchPage()
  await vi.advanceTimersByTimeAsync(0)
  expect(asked).toEqual(['list'])
})

test('a press on the open page reaches the cache of a foreign business until that is left', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const client = createQueryClient()
  const queryFn = vi.fn(async () => 'tables')
  onTestFinished(
    new QueryObserver(client, { queryKey: ['tables'], queryFn, meta: { shows: ['floor'] } }).subscribe(() => {}),
  )
  // This client is never given to registerQueryClient, so a press can reach it only through this
  // registration.
  const leave = registerForeignClient(client)
  await vi.advanceTimersByTimeAsync(0)
  refetchPage()
  await vi.advanceTimersByTimeAsync(0)
  leave()
  refetchPage()
  await vi.advanceTimersByTimeAsync(0)
  // One fetch comes from subscribing and one from the first press. The press after leave() adds
  // none.
  expect(queryFn).toHaveBeenCalledTimes(2)
})

test('a program that starts before its network retries its failed queries', async () => {
  // The modules must be evaluated while navigator.onLine is false, so the reset and the spy come
  // before the imports. The copies imported at the top of the file were evaluated earlier.
  vi.resetModules()
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const status = await import('./offline/status')
  const cache = await import('./queryCache')
  const client = cache.createQueryClient()
  cache.registerQueryClient(client)
  client.mount()
  // The first call fails and later ones answer, so data can only arrive through a second fetch.
  const queryFn = vi.fn(async () => 'tables').mockRejectedValueOnce(new Error('no answer'))
  const observer = new QueryObserver(client, { queryKey: ['tables'], queryFn, meta: { shows: ['floor'] } })
  observer.subscribe(() => {})
  await expect.poll(() => observer.getCurrentResult().isError).toBe(true)
  // Uses the freshly imported status: the store imported at the top is another instance, which
  // this cache doesn't follow.
  status.useOfflineStatus.setState({ online: true })
  await expect.poll(() => observer.getCurrentResult().data).toBe('tables')
  client.unmount()
})
