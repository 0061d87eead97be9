// @vitest-environment happy-dom
import { QueryObserver } from '@tanstack/react-query'
import { expect, onTestFinished, test, vi } from 'vitest'
import { createQueryClient } from '@/services/queryCache'
import { wait } from '@/utils/wait'
import { refreshAfterOrder } from './feeds'

test('lists arrive although orders follow one another faster than the server answers', async () => {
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
    refreshAfterOrder(client)
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(list.getCurrentResult().data).toBeGreaterThan(5)
  await vi.advanceTimersByTimeAsync(3000)
  expect(list.getCurrentResult().data).toBe(10)
})
