import { QueryClientProvider } from '@tanstack/react-query'
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster, toast } from 'react-hot-toast'
import { MemoryRouter, useRoutes } from 'react-router'
import { onTestFinished, vi } from 'vitest'
import { featureRoutes } from '@/shell/app/featureRoutes'
import { openSession, signIn } from '@/shell/auth/signIn'
import { serviceAdapter, serviceFetch } from '../stand-ins/service/axiosAdapter'
import { createService, type Service } from '../stand-ins/service/service'
import { getHealthUrl } from './services/connection'
import { apiClient } from './services/http/client'
import { createQueryClient } from './services/queryCache'
import { useAuthStore } from './services/session'
import { SECOND_PRESS_MS } from './ui/useCarefulSend'
import { wait } from './utils/wait'

const Screens = () => useRoutes(featureRoutes())

interface DemoOptions {
  /** One with data of the test's own. */
  service?: Service
  person?: keyof Service['demo']['people']
}

/** Signs somebody of the demo in until the test ends, with a service in this very process. */
export async function signInToDemo({
  service = createService({ log: () => {} }),
  person = 'owner',
}: DemoOptions = {}): Promise<Service> {
  const { adapter } = apiClient.defaults
  apiClient.defaults.adapter = serviceAdapter(service)
  // Some requests go past the client, such as the search for a lost server.
  const server = new URL(getHealthUrl()).origin
  const realFetch = fetch
  vi.stubGlobal('fetch', (address: string, init?: RequestInit) =>
    (address.startsWith(server) ? serviceFetch(service) : realFetch)(address, init),
  )
  const { email, password } = service.demo.people[person]
  onTestFinished(async () => {
    // A short test ends before the session has asked for its branches. That request, too, is for the demo's service.
    await vi.dynamicImportSettled()
    useAuthStore.getState().logout()
    apiClient.defaults.adapter = adapter
    vi.unstubAllGlobals()
  })
  openSession(await signIn(email, password))
  return service
}

/** What a dropped answer says, with or without the advice behind it. */
export const LOST_ANSWER = /^Sunucudan yanıt alınamadı; işlem yapılmış olabilir\./

/** After figures have changed in an open dialog. A press counts only once the user can have seen them. */
export async function seeChangedFigures() {
  await screen.findByText(/^Kayıt bu arada değişti/)
  await wait(SECOND_PRESS_MS)
}

/** Opens a path of the program for whoever is signed in. */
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

/** Opens it for somebody of the demo. */
export async function openScreen(path: string, options?: DemoOptions) {
  const service = await signInToDemo(options)
  return { service, user: showScreen(path) }
}
