// @vitest-environment happy-dom
import { QueryObserver } from '@tanstack/react-query'
import { expect, onTestFinished, test, vi } from 'vitest'
import { wait } from '@/utils/wait'
import { createQueryClient } from './queryCache'
import { refreshAfterEvent, refreshSubjects } from './subjects'

// Subscribing starts the first request at once, and `queryFn` copies the balance, 10, before its
// delay. The change to 20 must therefore come after the subscription. `refreshSubjects` has to
// drop that request, as the query has no data yet, and read again.
test("a change during a screen's first request is shown, not the value from before", async () => {
  const client = createQueryClient()
  let balance = 10
  const observer = new QueryObserver(client, {
    queryKey: ['balance'],
    queryFn: async () => {
      const read = balance
      await new Promise(resolve => setTimeout(resolve, 10))
      return read
    },
    meta: { shows: ['money'] },
  })
  const leave = observer.subscribe(() => {})
  balance = 20
  await refreshSubjects(client, ['money'])
  expect(observer.getCurrentResult()).toMatchObject({ data: 20, isError: false })
  leave()
})

test('a form in a hidden tab doesn’t save the value from before a change', async () => {
  const client = createQueryClient()
  let salary = 42_000
  const queryFn = async () => {
    const read = salary
    await wait(10)
    return read
  }
  const options = { queryKey: ['salary'], queryFn, meta: { shows: ['staff' as const] }, enabled: false }
  // The initial data keeps this query out of `cancelFirstReads`, and `enabled: false` makes it
  // inactive, so only the restart of hidden requests can bring the new salary.
  const form = new QueryObserver(client, { ...options, initialData: salary })
  onTestFinished(form.subscribe(() => {}))
  const reading = form.refetch()
  salary = 50_000
  refreshSubjects(client, ['staff'])
  // The promise of the first `refetch` must itself end with the new value, since a form waits for
  // that one.
  expect((await reading).data).toBe(50_000)
})

test('lists arrive although events come faster than answers', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const client = createQueryClient()
  let orders = 0
  const queryFn = async () => {
    const known = orders
    await wait(1500)
    return known
  }
  const list = new QueryObserver(client, { queryKey: ['checks'], queryFn, meta: { shows: ['floor'] } })
  onTestFinished(list.subscribe(() => {}))
  await vi.advanceTimersByTimeAsync(1500)
  while (orders < 10) {
    orders++
    refreshAfterEvent(client, ['floor'])
    await vi.advanceTimersByTimeAsync(1000)
  }
  // A round takes 700 ms of gathering and 1500 ms of reading. Reads start at 700, 2900, 5100 and
  // 7300 ms and see 1, 3, 6 and 8 orders, so at 10,000 ms the list holds 8.
  expect(list.getCurrentResult().data).toBeGreaterThan(5)
  // The last read starts at 9500 ms, sees all 10 orders and arrives at 11,000 ms.
  await vi.advanceTimersByTimeAsync(4000)
  expect(list.getCurrentResult().data).toBe(10)
})
