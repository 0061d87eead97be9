import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { clientOf } from '../stand-ins/service/testClient'
import { openCounter } from './counter'
import { startProgram } from './program'
import { openPage, openPanel, signIn } from './steps'

const button = (within: Page | Locator, name: string | RegExp) => within.getByRole('button', { name, exact: true })

test('two customers at the counter: one buys a package, the other waits, and their sales are followed up', async () => {
  const { page, server } = await startProgram()
  const { service } = server
  const api = clientOf(service, service.demo.people.owner)
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await openPage(page, 'Satış & Sipariş', 'Anlık Satış')
  const goods = page.getByRole('region', { name: 'Satılabilenler' })
  const cart = page.getByRole('region', { name: 'Sepet' })

  await page.keyboard.type('ayran')
  await goods.getByRole('button', { name: /^Ayran/ }).click()
  await page.keyboard.type('peynir')
  await goods.getByRole('button', { name: /^Beyaz Peynir/ }).click()
  await cart.getByText('Sepet (2)').waitFor()

  await button(page, 'Yeni Satış Sekmesi (yeni müşteri)').click()
  await page.keyboard.type('kahvaltı')
  await goods.getByRole('button', { name: /^10 Kahvaltı/ }).click()
  await button(cart, 'Hızlı Satış').click()
  await page
    .getByRole('status')
    .getByText(/müşteri seçimi zorunludur/)
    .waitFor()

  await button(cart, 'Yeni müşteri ekle').click()
  await page.keyboard.type('Işıl')
  await page.getByLabel('Soyad').fill('Çağlayan')
  await page.getByLabel('Telefon').fill('0532 000 70 01')
  await button(page, 'Oluştur').click()
  await button(cart, 'Müşteri: Işıl Çağlayan').waitFor()
  await button(cart, 'Hızlı Satış').click()
  await page.getByText(/^Satış tamamlandı! .* - ₺3.500,00$/).waitFor()
  await cart.getByText('Sepet boş').waitFor()

  await button(page, /^Satış 1/).click()
  await cart.getByText('Sepet (2)').waitFor()
  await button(cart, 'Kredi').click()
  await button(cart, 'Hızlı Satış').click()
  await cart.getByText('Sepet boş').waitFor()

  const [customer] = (await api.get('/customers?searchTerm=Işıl')).data.items
  const owned = (await api.get(`/customers/${customer.id}/packages`)).data.value.items
  expect(owned).toMatchObject([{ packageName: '10 Kahvaltı', remainingSessions: 10 }])
})

test('without a network an order still reaches the kitchen, and a sale waits in its cart', async () => {
  const { page, server, printer } = await openCounter()
  await openPanel(page)
  await openPage(page, 'Resto', 'Sıcak Satış')
  const goods = page.getByRole('region', { name: 'Satılabilenler' })
  const cart = page.getByRole('region', { name: 'Sepet' })
  const choose = async (dish: RegExp) => {
    await goods.getByRole('button', { name: dish }).click()
    await button(page, 'Tamam').click()
  }
  await goods.getByRole('button', { name: /^IHLAMUR/ }).waitFor()
  await server.stop()

  await choose(/^IHLAMUR/)
  await cart.getByLabel('Masa No').fill('Masa 3')
  await button(cart, 'Mutfağa Gönder').click()
  await page.getByText('Bağlantı yok; işlem kuyruğa alındı.').waitFor()
  await cart.getByText('Sepet boş').waitFor()
  await expect.poll(() => printer.jobs.length).toBe(1)

  await choose(/^Izgara Köfte/)
  await button(cart, 'Hızlı Satış').click()
  await page.getByText('Satış tamamlanamadı').waitFor()
  await cart.getByText('Sepet (1)').waitFor()

  await server.start()
})
