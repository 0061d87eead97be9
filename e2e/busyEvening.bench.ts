import { chromium } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { takeOrder } from '../stand-ins/service/demo/orders'
import { addProduct } from '../stand-ins/service/features/products/products'
import { restoTables } from '../stand-ins/service/features/restaurant/restoTables'
import { createService } from '../stand-ins/service/service'
import { slowestKey } from './keyTimes'
import { signIn } from './steps'
import { BROWSER, serveWebPage } from './webPage'

/** A restaurant with a shop of 5,000 products, on an evening when 200 tables are taken. */
function createBusyService() {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const [{ zoneId } = { zoneId: '' }] = restoTables(restaurant).all
  for (let number = 0; number < 5000; number++) addProduct(restaurant, { name: `Zeytin ${number}`, salePrice: 100 })
  for (let number = 0; number < 200; number++) {
    const { name } = restoTables(restaurant).add({ zoneId, name: `Teras ${number}` })
    takeOrder(restaurant, name, { 'Izgara Köfte': 2, AYRAN: 2 })
  }
  return service
}

test('a key is on the screen within 200 ms, at the counter and at the cash desk', async () => {
  const web = await serveWebPage(createBusyService())
  onTestFinished(web.close)
  const browser = await chromium.launch(BROWSER)
  onTestFinished(() => browser.close())
  const page = await browser.newPage({ viewport: { width: 1400, height: 900 } })
  await page.goto(`${web.address}#/pos`)
  await signIn(page, 'selin@ihlamur.test')
  await page.getByText('Hos geldiniz').waitFor()

  await page.goto(`${web.address}#/pos`)
  const search = page.getByRole('searchbox').last()
  const atCounter = await slowestKey(page, () => search.pressSequentially('zeytin 4999', { delay: 60 }))
  await page.getByRole('button', { name: /^Zeytin 4999/ }).waitFor()

  await page.goto(`${web.address}#/cashier`)
  await page.getByRole('button', { name: /^Teras 150/ }).click()
  await page.getByRole('button', { name: 'Hesabı Böl' }).click()
  await page.getByRole('tab', { name: 'Tutar' }).click()
  const amount = page.getByLabel('Ödenecek Tutar')
  const atCashDesk = await slowestKey(page, () => amount.pressSequentially('123,45', { delay: 60 }))
  await page.getByRole('button', { name: 'Bu Kısmı Öde (₺123,45)' }).waitFor()

  console.table({ 'a key at the counter': `at most ${atCounter} ms`, 'at the cash desk': `at most ${atCashDesk} ms` })
  expect(Math.max(atCounter, atCashDesk)).toBeLessThanOrEqual(200)
})
