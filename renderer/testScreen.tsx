import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster, toast } from 'react-hot-toast'
import { MemoryRouter, useRoutes } from 'react-router'
import { expect, onTestFinished, vi } from 'vitest'
import { featureRoutes } from '@/shell/app/featureRoutes'
import { openSession, signIn } from '@/shell/auth/signIn'
import { serviceAdapter, serviceFetch } from '../stand-ins/service/axiosAdapter'
import { createService, type Service } from '../stand-ins/service/service'
import { getHealthUrl } from './services/connection'
import { apiClient } from './services/http/client'
import { IDEMPOTENCY_HEADER } from './services/http/requests'
import { createQueryClient } from './services/queryCache'
import { useAuthStore } from './services/session'
import { CHANGED_TEXT, SECOND_PRESS_MS } from './ui/useCarefulSend'
import { wait } from './utils/wait'

const Screens = () => useRoutes(featureRoutes())

interface DemoOptions {
  /** For tests with data of their own. A new demo service unless given. */
  service?: Service
  person?: keyof Service['demo']['people']
}

/** Signs a demo user in until the test ends. The service runs in the test's own process. */
export async function signInToDemo({
  service = createService({ log: () => {} }),
  person = 'owner',
}: DemoOptions = {}): Promise<Service> {
  const { adapter } = apiClient.defaults
  apiClient.defaults.adapter = serviceAdapter(service)
  // Some requests use `fetch` instead of the client, such as the check whether a lost server is back.
  const server = new URL(getHealthUrl()).origin
  const realFetch = fetch
  vi.stubGlobal('fetch', (address: string, init?: RequestInit) =>
    (address.startsWith(server) ? serviceFetch(service) : realFetch)(address, init),
  )
  const { email, password } = service.demo.people[person]
  onTestFinished(async () => {
    // A request that stays unanswered would time out during a later test, and its message appear there.
    service.next.releaseAll()
    // A short test ends before the session has fetched its branches. That request must still reach the demo service.
    await vi.dynamicImportSettled()
    useAuthStore.getState().logout()
    apiClient.defaults.adapter = adapter
    vi.unstubAllGlobals()
  })
  openSession(await signIn(email, password))
  return service
}

/**
 * Returns a list that grows with every request from now on. `pick` chooses the part to record, or returns false for a
 * request that doesn't matter.
 */
export function recordRequests<T>(service: Service, pick: (request: Request) => T | false) {
  const recorded: T[] = []
  const handle = service.handle.bind(service)
  service.handle = request => {
    const part = pick(request)
    if (part !== false) recorded.push(part)
    return handle(request)
  }
  return recorded
}

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/

/** Returns a list of the idempotency keys that arrive at a path from now on. A key that is no UUID fails the test. */
export const watchArrivingKeys = (service: Service, path: string) =>
  recordRequests(service, ({ url, headers }) => {
    if (!url.endsWith(path)) return false
    const key = headers.get(IDEMPOTENCY_HEADER) ?? ''
    expect.soft(key).toMatch(UUID)
    return key
  })

/** The message after a lost answer, with or without the advice that follows it. */
export const LOST_ANSWER = /^Sunucudan yanıt alınamadı; işlem yapılmış olabilir\./

/** Waits until the user can press a button: many are disabled until the screen's data have arrived. */
export const readyButton = (name: string | RegExp) =>
  waitFor(() => {
    const button = screen.getByRole('button', { name })
    expect(button).toHaveProperty('disabled', false)
    return button
  })

/** Waits until the screen shows changed figures and accepts presses again. */
export async function seeChangedFigures() {
  await screen.findByText(/^Kayıt bu arada değişti/)
  // Otherwise the next call could find this message, which stays for seconds.
  toast.remove(CHANGED_TEXT)
  await wait(SECOND_PRESS_MS)
}

/** Waits until dishes can be tapped: before their ingredients are known, a tap only brings the advice to try again. */
export const tappableDishes = (queryClient: QueryClient) =>
  waitFor(() => {
    const ingredients = queryClient.getQueriesData({ queryKey: ['product-ingredients-map'] })
    expect(ingredients.some(([, known]) => known)).toBe(true)
  })

/** Opens a path as the signed-in user. */
export function showScreen(path: string, queryClient = createQueryClient()) {
  onTestFinished(() => {
    toast.remove()
    queryClient.clear()
  })
  render(
    <QueryClientProvider client={queryClient}>
      <MemoryRouter initialEntries={[path]}>
        <Screens />
      </MemoryRouter>
      <Toaster />
    </QueryClientProvider>,
  )
  return userEvent.setup()
}

/** Signs a demo user in and opens a path. */
export async function openScreen(path: string, options?: DemoOptions) {
  const service = await signInToDemo(options)
  const queryClient = createQueryClient()
  return {
    service,
    queryClient,
    user: showScreen(path, queryClient),
    /** Waits until no data are on their way to the screen. */
    settled: () => waitFor(() => expect(queryClient.isFetching()).toBe(0)),
  }
}
