import { QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { createQueryClient } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { signInToDemo } from '@/testScreen'
import { windowPlace } from '@/ui/unsavedChanges'
import { wait } from '@/utils/wait'
import { BranchSwitcher } from './BranchSwitcher'

// The test's page has no popovers.
HTMLElement.prototype.hidePopover ??= () => {}

test("a hidden screen's data of the former branch is dropped after a change, and fetched again after a refusal", async () => {
  const service = await signInToDemo()
  const queryClient = createQueryClient()
  queryClient.setQueryData(['tables'], ['Salon 1'])
  render(
    <QueryClientProvider client={queryClient}>
      <BranchSwitcher />
    </QueryClientProvider>,
  )
  const other = await screen.findByText(/Çarşı Dükkânı/)
  const { activeBranchId } = useAuthStore.getState()

  service.next.answer(500, {}, '/branches/set-active')
  fireEvent.click(other)
  await waitFor(() => expect(other.closest('button')).toHaveProperty('disabled', false))
  expect(useAuthStore.getState().activeBranchId).toBe(activeBranchId)
  expect(queryClient.getQueryState(['tables'])).toMatchObject({ data: ['Salon 1'], isInvalidated: true })

  // A payment under way may consist of several requests, which all belong to the former branch.
  windowPlace.noteWrite(wait(300))
  fireEvent.click(other)
  await wait(100)
  expect(useAuthStore.getState().activeBranchId).toBe(activeBranchId)
  await waitFor(() => expect(queryClient.getQueryData(['tables'])).toBeUndefined())
  expect(useAuthStore.getState().activeBranchId).not.toBe(activeBranchId)
})
