/*
 * Measures the slowest key press in the counter's product search and in the split payment's amount
 * field, while the service holds the big demo business. It prints both figures and sets no limit
 * for them.
 */
import { chromium } from 'playwright-core'
import { onTestFinished, test } from 'vitest'
import { createBusyEvening } from './bigBusiness'
import { slowestKey } from './keyTimes'
import { pressLikePeople } from './pressLikePeople'
import { signIn } from './steps'
import { BROWSER, serveWebPage } from './webPage'

test('keys at the counter and at the cash desk', async () => {
  const web = await serveWebPage(createBusyEvening())
  onTestFinished(web.close)
  const browser = await chromium.launch(BROWSER)
  // Vitest runs these clean-ups in reverse order, so the browser closes before the server that it
  // loads from.
  onTestFinished(() => browser.close())
  const page = await browser.newPage({ viewport: { width: 1400, height: 900 } })
  pressLikePeople(page)
  await page.goto(`${web.address}#/pos`)
  await signIn(page, 'selin@ihlamur.test')
  await page.getByRole('status').getByText('Hos geldiniz').waitFor()

  await page.goto(`${web.address}#/pos`)
  const search = page.getByRole('searchbox').last()
  const atCounter = await slowestKey(page, () => search.pressSequentially('zeytin 4999', { delay: 60 }))
  // The products end at Zeytin 9999, so one name fits. Its button shows that the search really
  // took the typed keys.
  await page.getByRole('button', { name: /^Zeytin 4999/ }).waitFor()

  await page.goto(`${web.address}#/cashier`)
  await page.getByRole('button', { name: /^Teras 150/ }).click()
  await page.getByRole('button', { name: 'Hesabı Böl' }).click()
  await page.getByRole('tab', { name: 'Tutar' }).click()
  const amount = page.getByLabel('Ödenecek Tutar')
  const atCashDesk = await slowestKey(page, () => amount.pressSequentially('123,45', { delay: 60 }))
  await page.getByRole('button', { name: 'Bu Kısmı Öde (₺123,45)' }).waitFor()

  console.table({ 'a key at the counter': `at most ${atCounter} ms`, 'at the cash desk': `at most ${atCashDesk} ms` })
})
