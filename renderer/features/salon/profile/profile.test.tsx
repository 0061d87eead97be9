import { screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useAuthStore } from '@/services/session'
import { openScreen } from '@/testScreen'

test('typed details outlive a changed gallery, and the saved name is shown everywhere', async () => {
  const { user } = await openScreen('/salon-profile', { person: 'salonOwner' })
  const name = await screen.findByRole('textbox', { name: 'İşletme Adi' })
  await user.clear(name)
  await user.type(name, 'Defne Güzellik ')
  const [first] = screen.getAllByRole('button', { name: 'Sil' })
  if (first) await user.click(first)
  await screen.findByText('Gorsel silindi')
  await waitFor(() => expect(screen.getAllByRole('button', { name: 'Sil' })).toHaveLength(3))
  expect(name).toHaveProperty('value', 'Defne Güzellik ')

  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Profil basariyla guncellendi')
  expect(name).toHaveProperty('value', 'Defne Güzellik')
  expect(useAuthStore.getState().tenant?.name).toBe('Defne Güzellik')
})
