import type { Page } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { listen } from '../stand-ins/service/loopback'
import { TENANT_STATUS } from '../stand-ins/service/people'
import { clientOf } from '../stand-ins/service/testClient'
import { startProgram } from './program'
import { button, openPage, openPanel, signIn } from './steps'

const HOURS = 60 * 60 * 1000

/** Sets the page's clock back until the returned function is called. */
async function turnClockBack(page: Page, ms: number) {
  await page.evaluate(ms => {
    const { now } = Date
    Object.assign(window, { now })
    Date.now = () => now() - ms
  }, ms)
  return () =>
    page.evaluate(() => {
      Date.now = Reflect.get(window, 'now')
    })
}

async function sendToKitchen(page: Page, table: string) {
  await page
    .getByRole('region', { name: 'Satılabilenler' })
    .getByRole('button', { name: /^IHLAMUR/ })
    .click()
  await button(page, 'Tamam').click()
  const cart = page.getByRole('region', { name: 'Sepet' })
  await cart.getByLabel('Masa No').fill(table)
  await button(cart, 'Mutfağa Gönder').click()
  await cart.getByText('Sepet boş').waitFor()
}

async function openNetworkSettings(page: Page) {
  await page.getByRole('link', { name: 'Sistem Ayarları' }).click()
  await page.getByRole('link', { name: /^Ağ Ayarları/ }).click()
  await page.getByRole('heading', { name: 'Ağ Ayarları' }).waitFor()
}

test('orders that an outage left behind reach the server, or are deleted, by hand', async () => {
  const { page, server } = await startProgram()
  const { service } = server
  const { restaurant, people } = service.demo
  const openOrders = async () => (await clientOf(service, people.owner).get('/pos/orders?status=1')).data.length
  const before = await openOrders()
  const waiting = page.locator('dl').getByText('Bekleyen işlem').locator('+ dd')

  await signIn(page, people.owner.email)
  await openPanel(page)
  await openPage(page, 'Resto', 'Sıcak Satış')
  await page.getByRole('button', { name: /^IHLAMUR/ }).waitFor()
  await server.stop()
  const turnClockOn = await turnClockBack(page, 30 * HOURS)
  await sendToKitchen(page, 'Masa 3')
  await turnClockOn()
  await sendToKitchen(page, 'Masa 4')
  await openNetworkSettings(page)
  await expect.poll(() => waiting.textContent()).toBe('2')

  // The server in the local network takes over while the business owes its subscription.
  service.suspend(restaurant)
  const own = await listen(service)
  onTestFinished(own.close)
  await page.getByRole('radio', { name: /Yerel/ }).check()
  await page.getByLabel('Sunucu Adresi (IP / Host)').fill('127.0.0.1')
  await page.getByRole('spinbutton', { name: 'Port' }).fill(new URL(own.url).port)
  await button(page, 'Bağlantıyı Test Et').click()
  await page.getByText(/^Bağlantı başarılı — \d+ ms$/).waitFor()
  await button(page, 'Kaydet').click()
  await page.getByText(`${own.url}/api`).first().waitFor()
  await button(page, 'Şimdi Senkronize Et').click()
  await page.getByText('1 işlem karantinada').waitFor()
  await expect.poll(() => waiting.textContent()).toBe('1')

  restaurant.status = TENANT_STATUS.active
  await button(page, 'Tekrar Dene').click()
  await page.getByText('1 işlem yeniden kuyruğa alındı.').waitFor()
  await expect.poll(() => waiting.textContent()).toBe('0')
  expect(await openOrders()).toBe(before + 2)

  // The server moves to another address, and another user signs in while an order still waits.
  own.close()
  await openPage(page, 'Resto', 'Sıcak Satış')
  await sendToKitchen(page, 'Masa 5')
  page.once('dialog', question => question.accept())
  await button(page, 'Çıkış Yap').click()
  const moved = await listen(service)
  onTestFinished(moved.close)
  // The sign-in page shows the server to which the password goes.
  await page.getByText(`${own.url}/api`).waitFor()
  await button(page, 'Ağ Ayarları').click()
  await page.getByRole('spinbutton', { name: 'Port' }).fill(new URL(moved.url).port)
  await button(page, 'Kaydet').click()
  await signIn(page, people.salonOwner.email)
  await button(page, 'Panel Görünümü').click()
  await openNetworkSettings(page)
  await button(page, 'Bekletilen (başka oturum) işlemleri göster').click()
  await page.getByText(/ · Başka oturum$/).waitFor()
  page.once('dialog', question => question.accept())
  await button(page, 'Sil').click()
  await page.getByText('1 işlem silindi.').waitFor()
  await expect.poll(() => waiting.textContent()).toBe('0')
  expect(await openOrders()).toBe(before + 2)
})
