import { screen, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen } from '@/testScreen'
import { DEMO_FEED_URL } from '../../../../stand-ins/service/demo/productFeed'
import { products } from '../../../../stand-ins/service/features/products/products'

test('an import begins with its button alone, and can be stopped from its first request on', async () => {
  const { user, service } = await openScreen('/products')
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }))
  await press('XML İçe Aktar')
  const dialog = within(screen.getByRole('dialog'))
  await user.type(dialog.getByRole('textbox', { name: 'Feed URL' }), `${DEMO_FEED_URL}{Enter}`)
  await user.type(await dialog.findByLabelText('Marka'), '{Enter}')
  // Counted before the first import, as the measure for both runs: the cancelled one must leave it
  // unchanged, the finished one must raise it.
  const before = products(service.demo.restaurant).all.length

  // Keeps the start request open, so that the import is cancelled before the service has answered
  // it.
  const answerStart = service.next.hold('/products/xml-import/start')
  await press('İçe Aktar')
  await dialog.findByRole('button', { name: 'Durdur' })
  await user.click(dialog.getByRole('button', { name: 'Kapat' }))
  answerStart()
  await screen.findByText('İçe aktarım iptal edildi.')
  expect(products(service.demo.restaurant).all).toHaveLength(before)

  await press('İçe Aktar')
  await dialog.findByText('İçe Aktarım Tamamlandı')
  // The products that failed can't be listed a second time.
  await user.keyboard('{Escape}')
  // `getByText` throws if the text is gone, so this proves that Escape left the dialog open.
  screen.getByText('İçe Aktarım Tamamlandı')
  expect(products(service.demo.restaurant).all.length).toBeGreaterThan(before)
  // The reasons why products were left out can't be shown again.
  await user.keyboard('{Escape}')
  screen.getByText(/Fiyat okunamadı/)
})

test('a file that can’t be read is refused with a word', async () => {
  const { user } = await openScreen('/products')
  await user.click(await screen.findByRole('button', { name: 'XML İçe Aktar' }))
  // An own `arrayBuffer` hides the inherited one and rejects, which imitates a file that vanished
  // after it was chosen.
  const file = Object.assign(new File([], 'urunler.xml'), { arrayBuffer: () => Promise.reject(new Error('Gone')) })
  await user.upload(screen.getByLabelText('XML dosyası seç'), file)
  await screen.findByText('Dosya okunamadı.')
})
