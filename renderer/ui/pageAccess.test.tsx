/*
 * Opens whole screens as an employee and checks that links, buttons and tabs follow the pages
 * which the owner allows. The rights come from the service at first; later changes go straight
 * into `useAuthStore`, which renders the open screen again.
 */
import { act, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useAuthStore } from '@/services/session'
import { openScreen } from '@/testScreen'
import { createService } from '../../stand-ins/service/service'

function serviceWhereStaffMay(...moduleKeys: string[]) {
  const service = createService({ log: () => {} })
  service.demo.people.staff.moduleKeys = moduleKeys
  return service
}

test('an employee has no link to the guests’ accounts until the owner allows that page', async () => {
  await openScreen('/hotel/dashboard', { person: 'staff', service: serviceWhereStaffMay('hotel_dashboard') })
  await screen.findByText('Sibel Arıkan')
  expect(screen.queryByRole('link')).toBeNull()
  // Zustand merges this into the state, so the rest of the session stays as it was.
  act(() => useAuthStore.setState({ allowedModules: ['hotel_dashboard', 'hotel_folio'] }))
  expect(screen.getAllByRole('link').map(({ textContent }) => textContent)).toContain('Folyo')
})

test('a name without its page is plain text', async () => {
  await openScreen('/consulting/dashboard', { person: 'staff', service: serviceWhereStaffMay('consulting_dashboard') })
  await screen.findByText('Son Hareketler')
  // Proves that the names are there: without it, an empty list would also pass as one without
  // links.
  expect(screen.getAllByText(/ — /).length).toBeGreaterThan(0)
  expect(screen.queryByRole('link')).toBeNull()
  expect(screen.queryByRole('button', { name: 'Dosyalar' })).toBeNull()
})

test('a tab of a record is there as long as the owner allows its data', async () => {
  const { user, settled } = await openScreen('/customers/nermin-ozturk', {
    person: 'staff',
    service: serviceWhereStaffMay('customers'),
  })
  await screen.findByRole('tab', { name: 'Paketler' })
  expect(screen.queryByRole('tab', { name: 'Randevu Geçmişi' })).toBeNull()
  act(() => useAuthStore.setState({ allowedModules: ['customers', 'appointments'] }))
  await user.click(screen.getByRole('tab', { name: 'Randevu Geçmişi' }))
  await settled()
  // The right goes while its tab is open. `useOfferedTabs` no longer finds the chosen key and
  // takes the first tab that is left, which must also bring its panel into view.
  act(() => useAuthStore.setState({ allowedModules: ['customers'] }))
  expect(screen.getByRole('tab', { selected: true }).textContent).toBe('Genel Bilgi')
  expect(screen.getByRole('tabpanel', { name: 'Genel Bilgi' })).toHaveProperty('hidden', false)
})
