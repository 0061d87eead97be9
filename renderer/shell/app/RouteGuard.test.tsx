/*
 * Opens the customers page as a technician and changes the technician's modules while a form is in
 * use, to see when the guard closes and reopens the page.
 */
import { act, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useAuthStore } from '@/services/session'
import { openScreen } from '@/testScreen'

test('a page closes as soon as its user loses the right to it, but not while it has unsaved changes', async () => {
  const { user, service } = await openScreen('/customers', { person: 'technician' })
  const { technician } = service.demo.people
  const granted = technician.moduleKeys
  const grant = async (moduleKeys: string[]) => {
    // The store learns of the new keys only when it loads the modules again.
    technician.moduleKeys = moduleKeys
    await act(() => useAuthStore.getState().loadMyModules())
  }
  await user.click(await screen.findByRole('button', { name: 'Yeni Müşteri' }))
  await user.type(await screen.findByLabelText(/^Ad\b/), 'Ayşe')
  await grant(['maintenance'])
  // The typed name is still there, so the form wasn't mounted anew.
  expect(screen.getByDisplayValue('Ayşe')).toBeTruthy()

  // Cancelling first discards the input, so the next grant can close the page.
  await user.click(screen.getByRole('button', { name: 'İptal' }))
  await grant(['kitchen'])
  await screen.findByRole('heading', { name: 'Erişim Kısıtlaması' })
  await grant(granted)
  await screen.findByRole('button', { name: 'Yeni Müşteri' })
})
