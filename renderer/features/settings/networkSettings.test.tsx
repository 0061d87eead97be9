/*
 * These tests drive the network settings page through its visible controls and read the result
 * from the buttons and texts. The first two render the page alone and put role and queue counts
 * straight into the session and offline stores. The last goes through the demo service instead: a
 * cashier queues sales offline and is then blocked, and two other people open the page in turn.
 * Both stores are shared by the tests and are reset after each one.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { posApi } from '@/services/api/pos'
import { refreshQueueCounts } from '@/services/offline/quarantine'
import { useOfflineStatus } from '@/services/offline/status'
import { useAuthStore } from '@/services/session'
import { keepWritesInThisFile } from '@/testQueue'
import { openScreen, signInToDemo } from '@/testScreen'
import { block } from '../../../stand-ins/service/accounts'
import { fullName } from '../../../stand-ins/service/people'
import NetworkSettingsPage from './NetworkSettingsPage'

keepWritesInThisFile()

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

// A role or a count that one test puts into a store would otherwise still be there when the next
// test renders the page.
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
  // Typing starts at the end of the field, so 5000 becomes 500 and then 5001. Save is enabled
  // afterwards, which shows that the consent given before the port was edited still counts.
  await userEvent.type(screen.getByRole('spinbutton', { name: 'Port' }), '{Backspace}1')
  expect(save).toHaveProperty('disabled', false)
  await userEvent.type(host, '1')
  expect(save).toHaveProperty('disabled', true)
  // The cloud choice needs no consent, so Save is enabled at once, whatever was typed for the
  // local server.
  await userEvent.click(screen.getByRole('radio', { name: /Bulut/ }))
  expect(save).toHaveProperty('disabled', false)
})

test.each([
  ['Staff', 'Kendi işlemlerimi sil', '2 işlem kalıcı olarak silinecek. Emin misiniz?', true],
  ['SalonOwner', 'Sil', '5 işlem kalıcı olarak silinecek. Emin misiniz?', false],
] as const)(
  '%s may delete only the quarantined writes that the role allows',
  async (role, label, question, isLimited) => {
    signIn(role)
    // The two counts differ so that the question reveals which one was used: 2 for the employee's
    // own writes, 5 for all of them.
    useOfflineStatus.setState({ quarantinedCount: 5, quarantinedOwnCount: 2 })
    open()
    // The answer is no, because this test is about the question and not about a deletion.
    const confirm = vi.fn(() => false)
    vi.stubGlobal('confirm', confirm)
    await userEvent.click(screen.getByRole('button', { name: label }))
    expect(confirm).toHaveBeenCalledWith(question)
    expect(screen.queryByText(/yalnızca işletme sahibi silebilir/) !== null).toBe(isLimited)
    vi.unstubAllGlobals()
  },
)

test('sales of a dismissed cashier: the owner reads and deletes them, an employee sees only that they wait', async () => {
  const service = await signInToDemo({ person: 'staff' })
  const { people } = service.demo
  // The service has to be offline before the sales are made, so that they wait in the queue. The
  // cashier is blocked after that, when the sales are already waiting under that name.
  service.next.online = false
  const items = [{ name: 'Ayran', quantity: 2, unitPrice: 40, vatRate: 10 }]
  // The amounts differ so that each sale can be found by its title, while the items stay the same:
  // 2 × 40 plus 10 % tax is 88, hence the three equal item lines expected further down.
  for (const amount of [88, 120, 240])
    await posApi.completeSale({ items, paymentMethod: 2 }, crypto.randomUUID(), { amount })
  useAuthStore.getState().logout()
  service.next.online = true
  block(service, people.staff)

  const list = async (person: 'technician' | 'owner') => {
    await openScreen('/network-settings', { service, person })
    await refreshQueueCounts()
    await userEvent.click(await screen.findByRole('button', { name: /^Bekletilen .* göster$/ }))
    return screen.findAllByRole('listitem')
  }
  // No ₺ may stand between the title and the note about another session, so an employee doesn't
  // learn the amount.
  for (const row of await list('technician')) expect(row.textContent).toMatch(/^Hızlı satış[^₺]* · Başka oturum$/)
  // The employee's screen must be gone before the owner's opens, or the queries would search both.
  cleanup()
  await list('owner')
  const name = fullName(people.staff)
  await screen.findAllByText(content => content.endsWith(` · ${name} · Kredi Kartı`))
  for (const amount of ['88', '120', '240']) screen.getByText(`Hızlı satış · ₺${amount},00`)
  expect(screen.getAllByText('2 × Ayran · ₺88,00')).toHaveLength(3)

  vi.stubGlobal('confirm', () => true)
  await userEvent.click(screen.getByRole('button', { name: 'Tümünü sil' }))
  await screen.findByText('3 işlem silindi.')
})
