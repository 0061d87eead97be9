import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { useOfflineStatus } from '@/services/offline/status'
import { useAuthStore } from '@/services/session'
import NetworkSettingsPage from './NetworkSettingsPage'

const open = () =>
  render(
    <QueryClientProvider client={new QueryClient()}>
      <MemoryRouter>
        <NetworkSettingsPage />
      </MemoryRouter>
    </QueryClientProvider>,
  )
const signIn = (role: 'SalonOwner' | 'Staff') =>
  useAuthStore.setState({ user: { id: 'u', role, firstName: '', lastName: '', email: '' } })

afterEach(() => {
  useOfflineStatus.setState(useOfflineStatus.getInitialState())
  useAuthStore.setState(useAuthStore.getInitialState())
})

test('an unencrypted server is saved only once the risk was accepted for it', async () => {
  open()
  const save = screen.getByRole('button', { name: 'Kaydet' })
  await userEvent.click(screen.getByRole('radio', { name: /Yerel/ }))
  const host = screen.getByRole('textbox', { name: /Sunucu Adresi/ })
  await userEvent.type(host, '192.168.1.50')
  expect(screen.getByText('http://192.168.1.50:5000/api')).toBeTruthy()
  expect(save).toHaveProperty('disabled', true)
  await userEvent.click(screen.getByRole('checkbox', { name: /Riski anladım/ }))
  await userEvent.type(screen.getByRole('spinbutton', { name: 'Port' }), '{Backspace}1')
  expect(save).toHaveProperty('disabled', false)
  await userEvent.type(host, '1')
  expect(save).toHaveProperty('disabled', true)
  await userEvent.click(screen.getByRole('radio', { name: /Bulut/ }))
  expect(save).toHaveProperty('disabled', false)
})

test.each([
  ['Staff', 'Kendi işlemlerimi sil', '2 işlem kalıcı olarak silinecek. Emin misiniz?', true],
  ['SalonOwner', 'Sil', '5 işlem kalıcı olarak silinecek. Emin misiniz?', false],
] as const)('%s may delete from the quarantine what is theirs to delete', async (role, label, question, isLimited) => {
  signIn(role)
  useOfflineStatus.setState({ quarantinedCount: 5, quarantinedOwnCount: 2 })
  open()
  const confirm = vi.fn(() => false)
  vi.stubGlobal('confirm', confirm)
  await userEvent.click(screen.getByRole('button', { name: label }))
  expect(confirm).toHaveBeenCalledWith(question)
  expect(screen.queryByText(/yalnızca işletme sahibi silebilir/) !== null).toBe(isLimited)
  vi.unstubAllGlobals()
})
