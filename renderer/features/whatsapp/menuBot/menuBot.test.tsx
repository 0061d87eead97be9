/*
 * Saves the menu bot settings through the opened screen and checks that a keyword still standing
 * in the entry field is included.
 */
import { screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen, readyButton } from '@/testScreen'
import { clientOf } from '../../../../stand-ins/service/testClient'

test('a keyword that was typed without “Ekle” is saved too', async () => {
  const { user, service } = await openScreen('/whatsapp/menu-bot')
  const field = await screen.findByLabelText('Tetikleyici Kelimeler')
  await user.type(field, 'Kahvaltı')
  await user.click(await readyButton('Ayarları Kaydet'))
  await screen.findByText(/^Menü botu ayarları kaydedildi/)
  // Read back with a client of its own, so the check covers what the service stored. The keyword
  // comes back in lower case.
  const { data } = await clientOf(service, service.demo.people.owner).get('/whatsapp/menu-settings')
  expect(data.triggerKeywords).toEqual(['kahvaltı'])
  expect(field).toHaveProperty('value', '')
})
