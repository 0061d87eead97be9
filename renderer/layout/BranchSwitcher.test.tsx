import { QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { openSession, signIn } from '@/auth/signIn'
import { apiClient } from '@/services/http/client'
import { createQueryClient } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { serviceAdapter, serviceFetch } from '../../stand-ins/service/axiosAdapter'
import { createService } from '../../stand-ins/service/service'
import { BranchSwitcher } from './BranchSwitcher'

/**
 * Kept before the test replaces it, so that `afterEach` can put it back.
 */
const { adapter } = apiClient.defaults
// The test's page has no popovers.
HTMLElement.prototype.hidePopover ??= () => {}

afterEach(() => {
  useAuthStore.getState().logout()
  apiClient.defaults.adapter = adapter
  vi.unstubAllGlobals()
})

test('what a hidden screen knows of the former branch is gone after a change, and stays after a refusal', async () => {
  const service = createService({ log: () => {} })
  apiClient.defaults.adapter = serviceAdapter(service)
  vi.stubGlobal('fetch', serviceFetch(service))
  const { email, password } = service.demo.people.owner
  openSession(await signIn(email, password))
  const queryClient = createQueryClient()
  // Stands for the data of a screen that isn't mounted: no component here uses this key.
  queryClient.setQueryData(['tables'], ['Salon 1'])
  render(
    <QueryClientProvider client={queryClient}>
      <BranchSwitcher />
    </QueryClientProvider>,
  )
  const other = await screen.findByText(/Çarşı Dükkânı/)
  const { activeBranchId } = useAuthStore.getState()

  // Refuses the next request to this path; the second click below is answered normally.
  service.next.answer(500, {}, '/branches/set-active')
  fireEvent.click(other)
  // The enabled button shows that the refused attempt has ended, so the checks see its final state
  // and the next click isn't swallowed.
  await waitFor(() => expect(other.closest('button')).toHaveProperty('disabled', false))
  expect(useAuthStore.getState().activeBranchId).toBe(activeBranchId)
  expect(queryClient.getQueryData(['tables'])).toEqual(['Salon 1'])

  fireEvent.click(other)
  await waitFor(() => expect(queryClient.getQueryData(['tables'])).toBeUndefined())
  expect(useAuthStore.getState().activeBranchId).not.toBe(activeBranchId)
})
