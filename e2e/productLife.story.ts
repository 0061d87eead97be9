/*
 * Follows one product through the pages of a shop owner, then changes prices in bulk and imports a
 * feed. The steps build on each other: the product entered first is the one that is refused,
 * corrected and opened again, and its id and image serve the later checks. What the pages show is
 * compared with what the API returns for the same owner. Failures of the service are arranged just
 * before the press that meets them, so that the program has to recover by itself.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { demoFeed, toWindows1254 } from '../stand-ins/service/demo/productFeed'
import { decideListing } from '../stand-ins/service/features/products/products'
import { clientOf } from '../stand-ins/service/testClient'
import { startProgram } from './program'
import { chooseFrom, openPage, openPanel, photo, signIn } from './steps'

const REJECTED = 2

/**
 * Fetches and decodes the image inside the page, so the result tells the real type and size of the
 * stored file.
 */
const sizeOf = (page: Page, address: string) =>
  page.evaluate(async address => {
    const file = await (await fetch(address)).blob()
    const { width, height } = await createImageBitmap(file)
    return [file.type, width, height]
  }, address)

test('a product is entered, refused, corrected, priced anew, and joined by a whole feed', async () => {
  const { page, server } = await startProgram()
  const { service } = server
  const { restaurant, people } = service.demo
  const api = clientOf(service, people.owner)
  // Takes the first hit of a search, so the text must single out the product. Without a hit the
  // result is undefined, and reading a property of it fails the test.
  const find = async (name: string) =>
    (await api.get('/products', { params: { searchTerm: name } })).data.value.items[0]
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const notice = page.getByText('Online satışta yayınlanmadan önce platform onayından geçecek.')
  const row = page.getByRole('row').filter({ hasText: 'Fıstıklı Lokum' })
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await openPage(page, 'Stok & Ürün', 'Ürünler')

  await button('Yeni Ürün').click()
  await page.getByLabel('Ürün Adı').fill('Fıstıklı Lokum')
  await chooseFrom(page, 'Kategori', 'gıda')
  await page.getByRole('textbox', { name: 'Alış Fiyatı', exact: true }).fill('80')
  await page.getByLabel('Resim Ekle').setInputFiles(await photo(page, 'lokum.jpg', 3000, 1000))
  await page.getByRole('img', { name: 'Ürün görseli 1' }).waitFor()
  await page.getByRole('checkbox', { name: /^Ceviz/ }).check()
  await page.getByRole('checkbox', { name: /^Tarçın/ }).check()
  await button('Standart (Dahil)').last().click()
  await button('Kaydet').click()
  await notice.waitFor()
  const { id, images } = await find('Fıstıklı')
  const stored = (await api.get(`/files/url/${images[0]}`)).data.previewUrl
  // The page reaches the service at its loopback address instead of the host in the link. The
  // photo of 3000 × 1000 is scaled to a width of 2048, and 1000 × 2048 / 3000 = 682.67 gives a
  // height of 683.
  expect(await sizeOf(page, stored.replace('http://service.test', 'http://127.0.0.1:5080'))).toEqual([
    'image/jpeg',
    2048,
    683,
  ])
  // Keeps the first two values of each part, so this depends on the order of the properties in the
  // answer.
  const ingredients = async () =>
    (await api.get(`/ingredients/product/${id}`)).data.map((part: object) => Object.values(part).slice(0, 2))
  const chosen = [
    ['ceviz', true],
    ['tarcin', false],
  ]
  expect(await ingredients()).toEqual(chosen)

  decideListing(restaurant, id, REJECTED, 'Görselde ürün adı yok')
  await page.getByRole('searchbox', { name: 'Ürün ara' }).fill('lokum')
  await row.getByText('Reddedildi').waitFor()
  await row.getByText('Ret gerekçesi: Görselde ürün adı yok').waitFor()
  // The notice must be gone before the correction, or its absence after saving would prove
  // nothing.
  await notice.waitFor({ state: 'detached' })
  await row.getByRole('button', { name: 'Düzenle' }).click()
  await page.getByRole('textbox', { name: 'Satış Fiyatı', exact: true }).fill('120')
  await button('Kaydet').click()
  await page.getByText('Ürün başarıyla güncellendi').waitFor()
  await expect.poll(() => notice.count()).toBe(0)
  // The edit touched only the price, so the ingredients must survive a save that never mentioned
  // them.
  expect(await ingredients()).toEqual(chosen)
  await row.getByRole('button', { name: 'Düzenle' }).click()
  await button('Görsel 1: kaldır').click()
  await button('İptal').click()
  // Removing an image and then cancelling must leave the stored file in place.
  expect((await api.get(`/files/url/${images[0]}`)).status).toBe(200)
  await row.getByRole('button', { name: 'Destek talebi aç' }).click()
  await page.getByRole('dialog', { name: 'Yeni Destek Talebi' }).getByRole('button', { name: 'Vazgeç' }).click()

  await openPage(page, 'Stok & Ürün', 'Ürünler')
  await page.getByRole('button', { name: 'Daha fazla' }).or(button('Tümünü Pazaryerine Aktar')).first().click()
  const reprice = page.getByRole('dialog', { name: 'Tümünü Pazaryerine Aktar' })
  // The first press opens either the dialog itself or a menu that leads to it. Only the menu needs
  // this second press.
  if (!(await reprice.isVisible())) await page.getByRole('menuitem', { name: 'Tümünü Pazaryerine Aktar' }).click()
  // With the fee charged per desi, the price checked below is 100 × 1.25 + 2 × 5 = 135.
  await reprice.getByLabel('Kar Yüzdesi').fill('25')
  await reprice.getByLabel('Kargo Bedeli').fill('5')
  // Arranged before the start, so that the first attempt fails and the dialog has a second of
  // three to announce.
  service.next.answer(503, {}, '/marketplace/bulk-price-and-push')
  await reprice.getByRole('button', { name: 'Başlat' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'Başlat' }).click()
  await reprice.getByText('Yeniden deneniyor… (2/3)').waitFor()
  await reprice.getByText('Kategori zorunlu özellikleri eksik').waitFor()
  await reprice.getByRole('button', { name: 'Kapat' }).last().click()
  // From a cost of 100 ₺ and a weight of 2 desi.
  expect((await find('Rize')).salePrice).toBe(135)

  await button('XML İçe Aktar').click()
  const feed = { name: 'urunler.xml', mimeType: 'text/xml', buffer: Buffer.from(toWindows1254(demoFeed())) }
  await page.getByLabel('urunler.xml').or(page.getByLabel('XML dosyası seç')).setInputFiles(feed)
  await button('Analiz Et').click()
  await page.getByText('Önizleme (ilk 5 ürün)').waitFor()
  service.next.drop('/products/xml-import/process')
  await button('İçe Aktar').click()
  await page.getByText('İçe Aktarım Tamamlandı').waitFor()
  await page.getByText('İçe aktarılamayan (3):').waitFor()
  const imported = (await api.get('/products?searchTerm=MT-&pageSize=1')).data.value
  // Products entered twice after the disturbed request would raise this total.
  expect(imported.totalCount).toBe(1197)
  // The bytes of ş and ı in Windows-1254 are not valid UTF-8, so the name is right only if the
  // feed's encoding was respected.
  expect((await find('MT-10003')).name).toBe('Işıklı Ayna No 4')
})
