import { QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, configure, render, screen, waitFor } from '@testing-library/react'
import { HashRouter } from 'react-router'
import { onTestFinished, vi } from 'vitest'
import { TestConnection } from '@/realtime/testConnection'
import { createQueryClient } from '@/services/queryCache'
import { createService } from '../../../stand-ins/service/service'
import { signInToDemo } from '../../testScreen'
import AlertSession from '../session'

configure({ asyncUtilTimeout: 30_000 })

/**
 * The computer at the counter of a restaurant, with the alarm on and its lists read once. The test file must replace
 * the hub's client with the test connection.
 */
export async function openCounter(person: 'owner' | 'staff' = 'owner', service = createService({ log: () => {} })) {
  await signInToDemo({ person, service })
  service.onPush(({ event, payload }) => TestConnection.current.push(event, payload))
  TestConnection.reset()
  onTestFinished(() => {
    cleanup()
    localStorage.clear()
    vi.useRealTimers()
  })
  const client = createQueryClient()
  const nextPoll = () =>
    act(async () => {
      await client.refetchQueries({ type: 'active' })
      // The query cache notifies the screen a moment later.
      await new Promise(resolve => setTimeout(resolve, 10))
    })
  const session = (
    <QueryClientProvider client={client}>
      <HashRouter>
        <AlertSession />
      </HashRouter>
    </QueryClientProvider>
  )
  const { unmount } = render(session)
  await waitFor(() => {
    if (!client.getQueryData(['table-qr-orders-pending'])) throw new Error('The lists are not read yet')
  })
  await nextPoll()
  /** Mounts the window's frame again, as after an address without a page. The query cache stays. */
  const remount = () => {
    unmount()
    render(session)
  }
  return { service, restaurant: service.demo.restaurant, nextPoll, remount }
}

export const shownToasts = () => screen.queryAllByRole('status').map(toast => toast.textContent)
