import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startProgram } from './program'
import { signIn } from './steps'

/** The visible tab in brackets. */
const tabs = (page: Page) =>
  page
    .getByRole('tab')
    .evaluateAll(all => all.map(tab => (tab.ariaSelected === 'true' ? `[${tab.textContent}]` : tab.textContent)))

test('eight tabs come back after a restart, for the same person only', async () => {
  const first = await startProgram()
  await signIn(first.page, 'selin@ihlamur.test')
  await first.page.getByRole('button', { name: 'Restoran', exact: true }).click()
  await expect.poll(() => tabs(first.page)).toEqual(['[Anasayfa]', 'Kasa', 'Masa Sipariş', 'Mutfak'])

  await first.page.getByRole('tab', { name: 'Kasa' }).click()
  const menu = first.page.getByRole('navigation', { name: 'Mod menüsü' })
  for (const name of ['Fişler', 'QR Menü', 'Yazar Kasa', 'Kuryeler', 'Sıcak Satış'])
    await menu.getByRole('button', { name, exact: true }).click()
  const open = ['Kasa', 'Masa Sipariş', 'Mutfak', 'Fişler', 'QR Menü', 'Yazar Kasa', 'Kuryeler', '[Sıcak Satış]']
  await expect.poll(() => tabs(first.page)).toEqual(open)
  await first.quit()
  first.server.stop()

  const { page } = await startProgram({ userData: first.userData, service: first.service })
  await expect.poll(() => tabs(page)).toEqual(open)
  await page.getByRole('heading', { name: 'Sıcak Satış' }).waitFor()

  await page.getByRole('button', { name: 'Anasayfa', exact: true }).click()
  await page.getByRole('button', { name: 'Çıkış Yap' }).click()
  await signIn(page, 'emre@ihlamur.test')
  await expect.poll(() => tabs(page)).toEqual(['[Anasayfa]', 'Kasa', 'Masa Sipariş', 'Mutfak'])
})
