/*
 * Works through a restaurant's tabs by touch in a browser of its own with a small screen. Two
 * things left unfinished early on, a dish on a table and a half-written text, must still be there
 * after other tabs were opened, a closing was called off and another tab was closed.
 */
import { chromium } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { pressLikePeople } from './pressLikePeople'
import { button, menuArrives, signIn } from './steps'
import { BROWSER, serveWebPage } from './webPage'

test('a busy hour by touch on a small till loses no line, no tab and no way', async () => {
  const web = await serveWebPage()
  // Registered as soon as there is something to close, so that a failing step further down leaves
  // neither server nor browser running.
  onTestFinished(web.close)
  const browser = await chromium.launch(BROWSER)
  onTestFinished(() => browser.close())
  const page = await browser.newPage({ viewport: { width: 1024, height: 768 }, hasTouch: true })
  const main = page.getByRole('main')
  const menu = page.getByRole('navigation', { name: 'Mod menüsü' })
  const tabs = () => page.getByRole('tab').allTextContents()
  pressLikePeople(page)
  await page.goto(web.address)
  // Started before the sign-in and awaited later, so that the menu's arrival is not missed in
  // between.
  const menuIsThere = menuArrives(page)
  await signIn(page, 'selin@ihlamur.test')
  await button(page, 'Restoran').tap()

  await main.getByRole('button', { name: 'Masa Sipariş' }).last().tap()
  await main
    .getByRole('button', { name: /Salon 7/ })
    .last()
    .tap()
  await expect.poll(tabs).toEqual(['Anasayfa', 'Kasa', 'Masa Sipariş', 'Mutfak'])

  await menuIsThere
  // A tap fails where something else lies on the dish, however far the list is scrolled.
  const lastDish = main.getByRole('region', { name: 'Menu Ogeleri' }).getByRole('button').last()
  await lastDish.tap()
  await main.getByText('1 urun', { exact: true }).waitFor()

  await page.getByRole('tab', { name: 'Anasayfa' }).tap()
  await button(main, 'İşletme Bilgileri').tap()
  const directions = page.getByLabel('Adres Tarifi')
  await directions.fill('Fırının yanı')
  for (const name of ['QR Menü', 'Fişler', 'Yazar Kasa', 'Kuryeler', 'Sıcak Satış', 'Masa Ayarları', 'Yazıcı Ayarları'])
    await button(menu, name).tap()
  // Four tabs were open and eight screens were tapped since, yet eight tabs are expected and not
  // twelve: not each screen gets a tab of its own.
  await expect.poll(tabs).toHaveLength(8)
  const isInSight = () =>
    page.getByRole('tab', { selected: true }).evaluate(tab => {
      // The row is two levels above the tab. If it ends at 1024 and the tab reaches from 950 to
      // 1080, the tab is cut off and does not count as in sight.
      const [shown, row] = [tab.getBoundingClientRect(), tab.parentElement?.parentElement?.getBoundingClientRect()]
      return row !== undefined && shown.left >= row.left && shown.right <= row.right
    })
  await expect.poll(isInSight).toBe(true)

  const profile = page.locator('[data-tab-id]').filter({ hasText: 'Sistem Ayarları' })
  await profile.getByRole('tab').tap()
  await button(profile, 'Sistem Ayarları sekmesini kapat').tap()
  await button(page, 'Vazgeç').tap()
  await expect.poll(() => directions.inputValue()).toBe('Fırının yanı')
  await button(profile, 'Sistem Ayarları sekmesini kapat').tap()
  await button(page, 'Sekmeyi Kapat').tap()
  await expect.poll(tabs).toHaveLength(7)

  await button(menu, 'Masa Sipariş').tap()
  await main
    .getByRole('button', { name: /Salon 7/ })
    .last()
    .tap()
  // The dish was tapped once and never sent, so a count of one means it was neither lost nor
  // doubled.
  await main.getByText('1 urun', { exact: true }).waitFor()
})
