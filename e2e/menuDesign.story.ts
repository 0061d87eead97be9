import { expect, test } from 'vitest'
import { menuSite } from '../stand-ins/service/features/menu/menuSite'
import { startProgram } from './program'
import { openPage, openPanel, signIn } from './steps'

test('the owner chooses how guests see the menu, prints it so, and then designs a look of its own', async () => {
  const { page, server } = await startProgram()
  const { restaurant, people } = server.service.demo
  await signIn(page, people.owner.email)
  await openPanel(page)

  const choose = async (template: string) => {
    await openPage(page, 'Resto', 'QR Menü')
    await page.getByRole('button', { name: 'Şablonu Değiştir' }).click()
    await page.getByRole('dialog').getByRole('button', { name: template }).click()
  }
  await choose('Fine Dining')
  await page.getByText('Menü şablonu güncellendi').waitFor()
  await page.getByText('Seçili şablonFine Dining').waitFor()
  expect(menuSite(restaurant).single.menuTemplate).toBe('elegant-dark')

  await openPage(page, 'Resto', 'Menü Ayarları')
  const savedName = page.evaluate(
    () =>
      new Promise<string>(resolve => {
        HTMLAnchorElement.prototype.click = function () {
          resolve(this.download)
        }
      }),
  )
  await page.getByRole('button', { name: 'Daha fazla' }).click()
  await page.getByRole('menuitem', { name: 'PDF İndir' }).click()
  expect(await savedName).toBe('ihlamur-lokantasi-menu.pdf')
  await page.getByText('Seçili şablon bu menü için basılamadı; Klasik düzenle oluşturuldu.').waitFor()

  await choose('Özel Şablon')
  await page.getByRole('button', { name: 'Elegant Dark' }).click()
  await page.getByRole('textbox', { name: 'Gelişmiş CSS' }).fill('.mc-item{position:fixed;top:0}')
  await page.getByText('15 / 20000').waitFor()
  const preview = page.frameLocator('iframe[title="Canlı Önizleme"]')
  const scrollToDrinks = async () => {
    await preview.getByRole('link', { name: 'İÇECEKLER' }).click()
    return preview.getByRole('heading', { name: 'İÇECEKLER' }).evaluate(title => title.getBoundingClientRect().top)
  }
  // The preview reloads when it gets the style sheet, and then has to scroll again.
  await expect.poll(scrollToDrinks).toBeLessThan(100)

  await page.getByRole('button', { name: 'Yayınla' }).click()
  await page.getByText('Yayında', { exact: true }).waitFor()
  expect(menuSite(restaurant).single.menuTemplate).toBe('custom')

  await choose('Klasik')
  await choose('Özel Şablon')
  await page.getByText('Taslak', { exact: true }).waitFor()
  expect(menuSite(restaurant).single.menuTemplate).toBe('classic')
})
