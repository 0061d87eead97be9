import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react'
import { HashRouter } from 'react-router'
import { expect, onTestFinished, test } from 'vitest'
import { createQueryClient } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { AppRoutes } from '@/shell/app/AppRoutes'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { signInToDemo } from '@/testScreen'
import { windowPlace } from '@/ui/unsavedChanges'
import { wait } from '@/utils/wait'
import { branches } from '../../../stand-ins/service/features/branches/branches'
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

test('a business mode names the branch that gets the money, and fades the former figures until the server answers', async () => {
  const service = await signInToDemo()
  const queryClient = createQueryClient()
  useDashboardModeStore.setState({ mode: 'retail' })
  location.hash = '/pos'
  onTestFinished(() => {
    useDashboardModeStore.getState().hydrateFromServer(null)
    queryClient.clear()
    location.hash = ''
  })
  render(
    <QueryClientProvider client={queryClient}>
      <HashRouter>
        <AppRoutes />
      </HashRouter>
    </QueryClientProvider>,
  )
  const cart = await screen.findByRole('region', { name: 'Sepet' })
  const sidebar = screen.getByRole('complementary')
  const seeBranch = async (name: string) => {
    for (const place of [sidebar, cart]) await within(place).findByText(name)
  }
  await seeBranch('Moda Şubesi')
  fireEvent.click(screen.getByRole('button', { name: 'Menüyü daralt' }))

  const shop = branches(service.demo.restaurant).getBy({ name: 'Çarşı Dükkânı' })
  for (const isActive of [false, true]) {
    shop.isActive = isActive
    const release = service.next.hold('/branches/set-active')
    fireEvent.click(screen.getByRole('button', { name: /^Çarşı Dükkânı/ }))
    await seeBranch('Çarşı Dükkânı')
    expect(cart.closest('[aria-busy=true]')).toBeTruthy()
    release()
    await waitFor(() => expect(cart.closest('[aria-busy=true]')).toBeNull())
    await seeBranch(isActive ? 'Çarşı Dükkânı' : 'Moda Şubesi')
  }

  fireEvent.click(screen.getByRole('button', { name: 'Anasayfa' }))
  const home = (await screen.findByText('Hoş geldiniz, Selin')).closest('header') ?? document.body
  within(home).getByText('Çarşı Dükkânı')
  act(() => useAuthStore.setState(session => ({ branches: session.branches.filter(({ isDefault }) => !isDefault) })))
  expect(screen.queryByText('Çarşı Dükkânı')).toBeNull()
})
