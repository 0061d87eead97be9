/*
 * Follows the workspace's tabs through a restart, a half-filled dialog and the change between a
 * business mode and the panel. `tabs` turns the tab bar into a list of names with the selected one
 * in brackets, so one comparison checks presence, order and selection together. `readOut` does the
 * like for screen readers. The lists are mostly polled, because the bar changes some time after
 * the click that causes it.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startProgram } from './program'
import { goTo, holdReads, signIn } from './steps'

/** Names of the workspace's tabs, without those inside a screen. The visible one is in brackets. */
const tabs = (page: Page) =>
  page
    .locator('[data-tab-id]')
    .getByRole('tab')
    .evaluateAll(all => all.map(tab => (tab.ariaSelected === 'true' ? `[${tab.textContent}]` : tab.textContent)))

test('eight tabs come back after a restart', async () => {
  const first = await startProgram()
  await signIn(first.page, 'selin@ihlamur.test')
  await first.page.getByRole('button', { name: 'Restoran', exact: true }).click()
  await expect.poll(() => tabs(first.page)).toEqual(['[Anasayfa]', 'Kasa', 'Masa Sipariş', 'Mutfak'])

  await first.page.getByRole('tab', { name: 'Kasa' }).click()
  const menu = first.page.getByRole('navigation', { name: 'Mod menüsü' })
  for (const name of ['Fişler', 'QR Menü', 'Yazar Kasa', 'Kuryeler', 'Sıcak Satış'])
    await menu.getByRole('button', { name, exact: true }).click()
  // Four tabs and five more would make nine, but eight remain: 'Anasayfa', no longer the selected
  // one, has given way.
  const open = ['Kasa', 'Masa Sipariş', 'Mutfak', 'Fişler', 'QR Menü', 'Yazar Kasa', 'Kuryeler', '[Sıcak Satış]']
  await expect.poll(() => tabs(first.page)).toEqual(open)
  await first.quit()

  // The second start continues from what the first left behind, so the first must have quit before
  // it.
  const { page } = await startProgram({ after: first })
  await expect.poll(() => tabs(page)).toEqual(open)
  await page.getByText('Sepet (0)').waitFor()
  await page.getByRole('navigation', { name: 'Mod menüsü' }).waitFor()
})

/** The names of everything that a screen reader can reach. */
async function readOut(page: Page) {
  const session = await page.context().newCDPSession(page)
  const { nodes } = await session.send('Accessibility.getFullAXTree')
  // Ignored nodes are dropped, since screen readers don't get them. A node without a name yields
  // the text 'undefined', which does no harm to a search for one particular name.
  return nodes.flatMap(({ ignored, name }) => (ignored ? [] : [String(name?.value)]))
}

test('a half-filled dialog hides with its tab from eyes, keys and screen readers, and comes back as it was', async () => {
  const { page } = await startProgram()
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await signIn(page, 'selin@ihlamur.test')
  await button('Restoran').click()
  await button('Kuryeler').click()
  await button('Kurye Ekle').first().click()
  const email = page.getByRole('dialog', { name: 'Kurye Ekle' }).getByLabel('E-posta')
  await email.fill('tahsin@ihlamur.test')
  expect(await readOut(page)).toContain('Kurye Ekle')

  // A notification leads elsewhere while a dialog covers the tabs.
  await goTo(page, '/cashier')
  await page.getByRole('tab', { name: 'Kasa', selected: true }).waitFor()
  // This wait would also be content if the field were gone altogether; the value read at the end
  // shows that the input has survived.
  await email.waitFor({ state: 'hidden' })
  expect(await readOut(page)).not.toContain('Kurye Ekle')
  for (let presses = 0; presses < 60; presses++) {
    // More quickly, it would count as a scanner's.
    await page.keyboard.press('Tab', { delay: 100 })
    // Sixty presses walk the focus through the page. If it entered the hidden dialog, the focused
    // element would fail this visibility check.
    expect(await page.evaluate(() => document.activeElement?.checkVisibility())).toBe(true)
  }

  await page.getByRole('tab', { name: 'Kuryeler' }).click()
  await email.waitFor()
  await expect.poll(() => email.inputValue()).toBe('tahsin@ihlamur.test')
})

test('an owner enters a business mode, looks at the panel and leaves the mode', async () => {
  const { page } = await startProgram()
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const panelMenu = page.getByRole('navigation', { name: 'Ana menü' })
  await signIn(page, 'selin@ihlamur.test')
  await button('Restoran').click()
  await page.getByRole('heading', { name: 'Restoran Modu' }).waitFor()

  const cashDesk = page.getByRole('tab', { name: 'Kasa' })
  // Two pixels inside the right edge: on a tab 90 wide, the click lands at 88. So the tab must
  // react at the end of its name too, not just in the middle.
  const nameEnd = { x: ((await cashDesk.boundingBox())?.width ?? 0) - 2, y: 20 }
  await cashDesk.click({ position: nameEnd })
  await expect.poll(() => tabs(page)).toEqual(['Anasayfa', '[Kasa]', 'Masa Sipariş', 'Mutfak'])
  await page.getByRole('tab', { name: 'Mutfak' }).click()
  // The arrow key moves the selection itself, not only the focus: no Enter follows.
  await page.keyboard.press('ArrowLeft')
  await expect.poll(() => tabs(page)).toEqual(['Anasayfa', 'Kasa', '[Masa Sipariş]', 'Mutfak'])
  await button('QR Menü').click()
  await button('QR Menü sekmesini kapat').click()
  // 'QR Menü' was opened from 'Masa Sipariş', yet closing it selects its neighbour 'Mutfak'. Going
  // back afterwards leads to 'Masa Sipariş', not to the closed tab.
  await expect.poll(() => tabs(page)).toEqual(['Anasayfa', 'Kasa', 'Masa Sipariş', '[Mutfak]'])
  await page.goBack()
  await expect.poll(() => tabs(page)).toEqual(['Anasayfa', 'Kasa', '[Masa Sipariş]', 'Mutfak'])

  const openProfile = async () => {
    await button('Anasayfa').click()
    await button('İşletme Bilgileri').click()
    return page.getByRole('main').getByLabel('Adres Tarifi')
  }
  await (await openProfile()).fill('Fırının yanı')
  // Held from before the save until `answer()`, so that the tab is closed while an answer is still
  // outstanding. The late answer must not bring the tab back.
  const answer = await holdReads(page, /profile$/)
  await button('Kaydet').click()
  await button('Sistem Ayarları sekmesini kapat').click()
  answer()
  await expect.poll(() => tabs(page)).toEqual(['Anasayfa', 'Kasa', 'Masa Sipariş', '[Mutfak]'])

  await openProfile()
  await button('Sistem Ayarları').click()
  await (await openProfile()).fill('Bakkalın yanı')
  await button('Anasayfa').click()
  // The listener has to be there before the click, because the question blocks the page until it
  // is answered. Dismissing it leaves the five tabs as they were.
  page.once('dialog', question => question.dismiss())
  await button('Panel Görünümü').click()
  const open = ['[Anasayfa]', 'Kasa', 'Masa Sipariş', 'Mutfak', 'Sistem Ayarları']
  await expect.poll(() => tabs(page)).toEqual(open)
  page.once('dialog', question => question.accept())
  await button('Panel Görünümü').click()
  await panelMenu.waitFor()
  await expect.poll(() => tabs(page)).toEqual([])
  await button('Mod Görünümü').click()
  // Showing the panel only put the mode aside: the same tabs return in the same order with the
  // same selection.
  await expect.poll(() => tabs(page)).toEqual(open)

  await button('Mod Seçimi').click()
  await button(/^Tüm Panel/).click()
  await button('Modu Kapat ve Devam Et').click()
  await panelMenu.waitFor()
  await panelMenu.getByRole('link', { name: 'Mod Seçimi' }).click()
  await button('Restoran').waitFor()
  // After the mode has been closed, the choice of modes must mark none as running.
  await expect.poll(() => page.getByText('Aktif', { exact: true }).count()).toBe(0)
})
