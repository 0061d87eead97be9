// @vitest-environment happy-dom
import { QueryObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { useOfflineStatus } from './offline/status'
import { createQueryClient, registerQueryClient } from './queryCache'
import type { Subject } from './subjects'

const MINUTE_MS = 60_000

test('with the server back, screens ask again for what failed or is old, and hidden ones once they show', async () => {
  vi.useFakeTimers({ now: 10 * MINUTE_MS })
  const client = createQueryClient()
  registerQueryClient(client)
  client.mount()
  const asked: string[] = []
  let isAway = false
  const watch = (name: string, { shows = 'money', enabled = true }: { shows?: Subject; enabled?: boolean } = {}) => {
    const options = {
      queryKey: [name],
      queryFn: async () => {
        asked.push(name)
        if (isAway && name === 'failing') throw new Error('no answer')
        return name
      },
      meta: { shows: [shows] },
    }
    const observer = new QueryObserver(client, { ...options, enabled })
    observer.subscribe(() => {})
    return { show: () => observer.setOptions({ ...options, enabled: true }) }
  }
  const setOnline = async (online: boolean) => {
    useOfflineStatus.setState({ online })
    await vi.advanceTimersByTimeAsync(0)
  }
  watch('read before')
  await vi.advanceTimersByTimeAsync(2 * MINUTE_MS)
  isAway = true
  await setOnline(false)
  client.setQueryData(['hidden'], 'from the disk')
  const hidden = watch('hidden', { enabled: false })
  watch('failing')
  watch('from the disk')
  await vi.advanceTimersByTimeAsync(MINUTE_MS)

  isAway = false
  asked.length = 0
  await setOnline(true)
  expect(asked.sort()).toEqual(['failing', 'from the disk'])
  hidden.show()
  await vi.advanceTimersByTimeAsync(0)
  expect(asked).toContain('hidden')
  client.unmount()
  client.clear()
  vi.useRealTimers()
})

test('a program that starts before its network asks again for what failed', async () => {
  vi.resetModules()
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const status = await import('./offline/status')
  const cache = await import('./queryCache')
  const client = cache.createQueryClient()
  cache.registerQueryClient(client)
  client.mount()
  const queryFn = vi.fn(async () => 'tables').mockRejectedValueOnce(new Error('no answer'))
  const observer = new QueryObserver(client, { queryKey: ['tables'], queryFn, meta: { shows: ['floor'] } })
  observer.subscribe(() => {})
  await expect.poll(() => observer.getCurrentResult().isError).toBe(true)
  status.useOfflineStatus.setState({ online: true })
  await expect.poll(() => observer.getCurrentResult().data).toBe('tables')
  client.unmount()
})
