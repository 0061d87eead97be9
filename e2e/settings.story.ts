/*
 * Changes settings as an owner and checks each change where it takes effect: in the card's
 * summary, in a new order, on a printed slip or in the menu. The page makes the changes, while the
 * service's own records, an API client and the printer's papers tell what came of them. The steps
 * build on each other, as the slip's title is saved long before a sale prints it.
 */
import { expect, test } from 'vitest'
import { printers } from '../stand-ins/service/features/printers/printers'
import { orders } from '../stand-ins/service/features/trade/orders'
import { clientOf } from '../stand-ins/service/testClient'
import { openCounter } from './counter'
import { button, chooseFrom, dialog, goTo, openPanel, see } from './steps'

test('an owner sets up the restaurant, and everything follows', async () => {
  const { page, service, restaurant, printer } = await openCounter()
  // All slips go to the one printer that the test can read. The ports are set before the reload,
  // so that the page starts with them.
  for (const each of printers(restaurant).all) each.port = printer.port
  const api = clientOf(service, service.demo.people.owner)
  await page.reload()
  await openPanel(page)
  await goTo(page, '/settings')

  const search = page.getByLabel('Ayarlarda ara')
  const cards = page.getByRole('main').locator('section :is(a, button)')
  // Lower-casing "İ" in the plain way gives an "i" with a separate dot, so this finds "Şifre" only
  // if the search folds Turkish letters.
  await search.fill('ŞİFRE')
  await see(page, '1 ayar bulundu')
  await expect.poll(() => cards.allInnerTexts()).toEqual([expect.stringContaining('Şifre Değiştir')])
  await search.fill('hesap')
  await see(page, '2 ayar bulundu')
  await search.press('Escape')
  await see(page, 'Uygulama Bilgileri')

  // Anchored only at the start, so that a card is found whatever text follows its title.
  const open = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) }).click()
  await open('Zil Süresi ve Fiş Yazı Tipi')
  await page.getByLabel('Fiş başlığı (işletme adı)').fill('Ihlamur Moda')
  await page.getByLabel('Zil çalma süresi (saniye)').fill('90')
  await page.getByLabel('Fiş yazı boyutu (px)').fill('16')
  await page.getByRole('switch', { name: 'Fiş kalın yazı' }).click()
  await button(page, 'Kaydet').click()
  await see(page, 'Sipariş ve yazdırma ayarları kaydedildi.')
  await page.keyboard.press('Escape')
  await see(page, 'Zil 90 sn · Sabit Genişlik (Varsayılan) 16 px · Kalın · Başlık: Ihlamur Moda')

  await open('Sipariş Otomatik Süreçler')
  await page.getByRole('switch', { name: 'Otomatik Fatura' }).click()
  await expect
    .poll(() =>
      dialog(page, /^Sipariş/)
        .getByRole('switch', { checked: true })
        .count(),
    )
    .toBe(3)
  await button(page, 'Kaydet').click()
  await see(page, 'Sipariş otomasyon ayarları kaydedildi')
  // Playwright refuses to click when several buttons match, hence the choice of one.
  await button(dialog(page, /^Sipariş/), 'Kapat')
    .last()
    .click()

  const tea = async () => (await api.get('/products/cay')).data.currentStock
  const before = await tea()
  await goTo(page, '/orders')
  await page.getByRole('tab', { name: 'Satış Siparişleri' }).click()
  await button(page, 'Yeni Sipariş').click()
  await chooseFrom(page, 'Müşteri', 'ayşe')
  await chooseFrom(page, 'Ürün, satır 1', 'rize')
  await button(page, 'Sipariş Oluştur').click()
  await see(page, 'Sipariş oluşturuldu')
  // The invoice comes from the automation saved above; nothing in the order's own steps asks for
  // one.
  expect(orders(restaurant).all.at(-1)).toMatchObject({ invoiceId: expect.any(String) })
  expect(await tea()).toBe(before - 1)

  await goTo(page, '/resto-pos')
  await page.getByRole('button', { name: /^AYRAN/ }).click()
  await button(page, 'Hızlı Satış').click()
  await see(page, /^Satış tamamlandı!/)
  await expect.poll(() => printer.papers().at(-1)).toContain('Ihlamur Moda')

  await goTo(page, '/dashboard')
  await button(page, 'Restoran').click()
  const entry = (name: string) => button(page.getByRole('navigation', { name: 'Mod menüsü' }), name)
  // The entry must have been there first, or the later wait for its absence would prove nothing.
  await entry('Online Siparişler').waitFor()
  await goTo(page, '/settings')
  await open('Online Ürün Satışı')
  await page.getByRole('switch', { name: 'Online Ürün Satışı' }).click()
  await see(page, 'Online ürün satışı kapatıldı')
  await see(page, "Pasif - Tarvesa'da görünmüyorsunuz")
  await page.keyboard.press('Escape')
  await entry('Online Siparişler').waitFor({ state: 'detached' })

  await entry('Mutfak').waitFor()
  await open('Aktif Modüller')
  await page.getByRole('button', { name: /^Ticaret/ }).click()
  // Has to be set before the press that it refuses. The second press on "Kaydet" gets the usual
  // answer.
  service.next.answer(409, { error: 'Mutfakta bekleyen siparişler var.' }, '/settings/modules')
  await button(page, 'Kaydet').click()
  await see(page, 'Mutfakta bekleyen siparişler var.')
  // The refusal must leave the switch as the user set it, so that saving again sends the same
  // choice.
  await expect
    .poll(() => page.getByRole('switch', { name: 'Mutfak Ekranı' }).getAttribute('aria-checked'))
    .toBe('false')
  await button(page, 'Kaydet').click()
  await entry('Mutfak').waitFor({ state: 'detached' })
})
