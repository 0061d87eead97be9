// @vitest-environment happy-dom
import { QueryObserver } from '@tanstack/react-query'
import { expect, onTestFinished, test, vi } from 'vitest'
import { scheduleCourierQueriesRefresh } from '@/services/courierRefresh'
import { createQueryClient } from '@/services/queryCache'
import { wait } from '@/utils/wait'
import { refreshAfterOrder } from './feeds'

// Each answer takes 1500 ms and an order comes every 1000 ms. If each refresh dropped the request
// under way and began anew, no answer would arrive until the orders stopped, and the list would
// stay at its first 0.
test.each([
  ['floor', refreshAfterOrder],
  ['couriers', scheduleCourierQueriesRefresh],
] as const)('lists of %s arrive although orders come faster than answers', async (subject, refresh) => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const client = createQueryClient()
  let orders = 0
  const queryFn = async () => {
    // Read before the wait, so an answer knows only the orders placed when its request began.
    const known = orders
    await wait(1500)
    return known
  }
  const list = new QueryObserver(client, { queryKey: ['checks'], queryFn, meta: { shows: [subject] } })
  onTestFinished(list.subscribe(() => {}))
  await vi.advanceTimersByTimeAsync(1500)
  while (orders < 10) {
    orders++
    refresh(client)
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(list.getCurrentResult().data).toBeGreaterThan(5)
  // Time for a last request that began after the tenth order.
  await vi.advanceTimersByTimeAsync(4000)
  expect(list.getCurrentResult().data).toBe(10)
})
