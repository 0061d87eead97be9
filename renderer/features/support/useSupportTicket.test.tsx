import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react'
import { AxiosError, type InternalAxiosRequestConfig } from 'axios'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { apiClient } from '@/services/http/client'
import { createQueryClient } from '@/services/queryCache'
import { useSupportTicket } from './useSupportTicket'

const { adapter } = apiClient.defaults
const LIST = ['supportTickets', 'tenant', {}]
const UNREAD_COUNT = ['supportUnreadCount']

let requests: string[]
let unreadCount: number
let refusesReadMark: boolean

beforeEach(() => {
  requests = []
  unreadCount = 3
  refusesReadMark = false
  apiClient.defaults.adapter = async (config: InternalAxiosRequestConfig) => {
    requests.push(`${config.method} ${config.url}`)
    const answer = { config, headers: {}, statusText: '', status: 200, data: { id: 't1', unreadCount } }
    if (config.method === 'post' && refusesReadMark)
      throw new AxiosError('refused', undefined, config, null, { ...answer, status: 500 })
    return answer
  }
})
afterEach(() => {
  apiClient.defaults.adapter = adapter
})

function openTicket(...args: Parameters<typeof useSupportTicket>) {
  const client = createQueryClient()
  client.setQueryData(LIST, [])
  client.setQueryData(UNREAD_COUNT, 3)
  const { result } = renderHook(() => useSupportTicket(...args), {
    wrapper: ({ children }) => <QueryClientProvider client={client}>{children}</QueryClientProvider>,
  })
  const isStale = (queryKey: readonly unknown[]) => client.getQueryState(queryKey)?.isInvalidated
  const reload = () =>
    act(async () => {
      await result.current.refetch()
      // The cache tells its readers a moment later.
      await new Promise(resolve => setTimeout(resolve))
    })
  return { result, isStale, reload }
}

test.each([
  ['business', false, '/support/tickets/t1'],
  ['platform', true, '/admin/support/tickets/t1'],
])('an unread ticket is marked once for the %s, however many messages follow', async (_, admin, address) => {
  const { result, isStale, reload } = openTicket('t1', { admin, markAsRead: true })
  await waitFor(() => expect(isStale(LIST)).toBe(true))
  expect(isStale(UNREAD_COUNT)).toBe(!admin)
  unreadCount = 5
  await reload()
  expect(result.current.ticket).toMatchObject({ unreadCount: 5 })
  expect(requests).toEqual([`get ${address}`, `post ${address}/read`, `get ${address}`])

  await act(result.current.invalidate)
  expect(isStale(UNREAD_COUNT)).toBe(true)
})

test('a failed mark is sent again only when the ticket has changed and is still unread', async () => {
  refusesReadMark = true
  const { reload } = openTicket('t1', { markAsRead: true })
  const marks = () => requests.filter(request => request.startsWith('post')).length
  await waitFor(() => expect(marks()).toBe(1))
  await reload()
  expect(marks()).toBe(1)
  unreadCount = 4
  await reload()
  expect(marks()).toBe(2)
  unreadCount = 0
  await reload()
  expect(marks()).toBe(2)
})

test('nothing is sent for a missing id, and no mark unless it is asked for', async () => {
  const missing = openTicket(undefined, { markAsRead: true })
  expect(missing.result.current).toMatchObject({ queryKey: ['supportTicketDetail', 'tenant', ''], isLoading: false })
  expect(requests).toEqual([])
  const { result } = openTicket('t1')
  await waitFor(() => expect(result.current.ticket).toBeDefined())
  expect(requests).toEqual(['get /support/tickets/t1'])
})
