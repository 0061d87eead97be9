/*
 * Drives the home with its business modes through whole screens and a test service: choosing a
 * mode, losing or delaying answers, and the limits of an employee's rights. openScreen renders a
 * path for a person, and passing the same service again keeps its data. Through service.next, a
 * test decides beforehand what happens to a request, so it must be called before the action that
 * sends it.
 */
import { act, cleanup, fireEvent, screen, waitFor, within } from '@testing-library/react'
import toast from 'react-hot-toast'
import { afterEach, expect, test, vi } from 'vitest'
import { useAuthStore } from '@/services/session'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { openScreen } from '@/testScreen'
import { createService } from '../../../stand-ins/service/service'
import { clientOf } from '../../../stand-ins/service/testClient'

// The mode store outlives a rendered screen, so a mode left in it would leak into the next test.
afterEach(() => {
  useDashboardModeStore.getState().hydrateFromServer(null)
  vi.restoreAllMocks()
})

test('a mode that the server refuses leaves the launcher as it was', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const toasts = vi.spyOn(toast, 'error')
  const { service } = await openScreen('/dashboard')
  const card = await screen.findByRole('button', { name: 'Otel' })
  service.next.answer(500, {}, '/business-modes')
  // Two quick clicks must activate the mode only once.
  fireEvent.click(card)
  // There is no await between the clicks, so the second arrives before the refusal has been
  // handled.
  fireEvent.click(card)
  await waitFor(() => expect(toasts).toHaveBeenLastCalledWith('Mod etkinleştirilemedi', expect.anything()))
  expect(useDashboardModeStore.getState().mode).toBeNull()
  // The card must become usable again, or the user couldn't retry.
  await waitFor(() => expect(card).toHaveProperty('disabled', false))
})

test('a mode whose activation was carried out without an answer is active on this computer too', async () => {
  const { service, user } = await openScreen('/business-modes')
  // Several modes may offer a button with the same name, so the search is limited to the article
  // around this heading. The fallback to the body satisfies the type, as closest may return null.
  const hotel = (await screen.findByRole('heading', { name: /^Otel/ })).closest('article') ?? document.body
  // The activation is carried out but its answer is lost, so the screen has to find out by itself
  // that the mode is active.
  service.next.drop('/business-modes')
  await user.click(within(hotel).getByRole('button', { name: 'Etkinleştir' }))
  await waitFor(() => expect(useDashboardModeStore.getState().mode).toBe('hotel'))
})

test('a late answer about the active mode leaves the panel that the user has opened meanwhile', async () => {
  const { service } = await openScreen('/dashboard')
  const owner = clientOf(service, service.demo.people.owner)
  const [mode] = (await owner.get('/business-modes')).data
  // Activated through a separate client: the server now has an active mode that this screen's
  // store hasn't learned of.
  await owner.put(`/business-modes/${mode.id}/activate`)
  // The hold must be in place before restoreFromServer starts. The user then opens the full panel
  // while the answer is still waiting.
  const answer = service.next.hold('/business-modes/active')
  const restored = useDashboardModeStore.getState().restoreFromServer()
  fireEvent.click(await screen.findByRole('button', { name: /^Tüm Panel/ }))
  answer()
  // Without this wait, the mode would be null simply because the late answer hadn't been handled
  // yet.
  await restored
  expect(useDashboardModeStore.getState().mode).toBeNull()
})

test('an employee sees only granted pages in a mode, and creates none', async () => {
  const { service } = await openScreen('/dashboard')
  fireEvent.click(await screen.findByRole('button', { name: 'Restoran' }))
  await screen.findByRole('navigation', { name: 'Mod menüsü' })
  // Removes the owner's screen, so that the queries below find only the employee's. The service
  // lives on, and with it the active mode.
  cleanup()
  await openScreen('/dashboard', { service, person: 'staff' })
  const menu = within(await screen.findByRole('navigation', { name: 'Mod menüsü' }))
  await waitFor(() => expect(menu.queryByRole('button', { name: 'QR Menü' })).toBeNull())
  expect(menu.getByRole('button', { name: 'Kasa' })).toBeTruthy()
  fireEvent.click(screen.getByRole('button', { name: 'Mod Seçimi' }))
  expect(screen.queryByRole('button', { name: 'Yeni Mod Oluştur' })).toBeNull()
})

test('a restaurant’s home shows no bill to a cook, and leads a cashier to the bill', async () => {
  const service = createService({ log: () => {} })
  service.demo.people.staff.moduleKeys = ['kitchen']
  const requests = vi.spyOn(service, 'handle')
  const { user, settled } = await openScreen('/dashboard', { service, person: 'staff' })
  await user.click(await screen.findByRole('button', { name: 'Restoran' }))
  await screen.findByText(/erişiminiz yok/)
  // Waits for the screen to come to rest, so that a late request for orders would be caught too.
  await settled()
  expect(requests.mock.calls.filter(([{ url }]) => url.includes('/pos/orders'))).toEqual([])
  service.demo.people.staff.moduleKeys = ['cashier']
  // The rights are loaded again while the screen stays open, so the new module has to take effect
  // without a reload.
  await act(useAuthStore.getState().loadMyModules)
  await user.click(await screen.findByRole('button', { name: /^Dolu Salon 1 .*TL/ }))
  await screen.findByRole('button', { name: 'Ödemeyi Tamamla' })
  expect(screen.queryByRole('button', { name: 'Masa Siparişine Dön' })).toBeNull()
})

test('a shop’s home shows its income and debts only to those who may open the financial page', async () => {
  const service = createService({ log: () => {} })
  service.demo.people.staff.moduleKeys = ['pos']
  const { user } = await openScreen('/dashboard', { service, person: 'staff' })
  await user.click(await screen.findByRole('button', { name: 'Perakende' }))
  await screen.findByText('Kasa Bakiyesi')
  // Checked only after the cash balance has appeared; on an empty, loading screen the absence of
  // the other figures would prove nothing.
  expect(screen.queryByText(/^(Bugün|Bu Ay|Müşteri|Tedarikçi) /)).toBeNull()
  service.demo.people.staff.moduleKeys = ['pos', 'financial_dashboard']
  await act(useAuthStore.getState().loadMyModules)
  await screen.findByText('Bu Ay Net')
})

test('a space in the menu search never answers the theme suggestion that has just opened', async () => {
  const service = createService({ log: () => {} })
  const tenant = service.demo.restaurant
  tenant.modeThemeHintDismissed = false
  // Holding this answer makes the dialog open between the two typed words, while the user is still
  // in the search box.
  const answer = service.next.hold('/settings/mode-background')
  const { user } = await openScreen('/dashboard', { service })
  fireEvent.click(await screen.findByRole('button', { name: 'Restoran' }))
  const search = await screen.findByRole('searchbox', { name: 'Menü ara' })
  await user.type(search, 'ürün')
  answer()
  await screen.findByRole('dialog', { name: 'Yeni: Açık Tema' })
  // Begins with a space, which would press a button if the dialog had taken the focus. The full
  // text in the box shows that the focus stayed there.
  await user.keyboard(' grupları')
  expect(search).toHaveProperty('value', 'ürün grupları')
})
