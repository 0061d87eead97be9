import { expect, test } from 'vitest'
import { menuItems } from '../stand-ins/service/features/menu/menu'
import { products } from '../stand-ins/service/features/products/products'
import { stockOf } from '../stand-ins/service/ledger'
import { startProgram } from './program'
import { chooseFrom, openPage, openPanel, photo, signIn } from './steps'

test('a dish is written once, and the till sells it at its price of today', async () => {
  const { page, server } = await startProgram()
  const { restaurant } = server.service.demo
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const modeMenu = page.getByRole('navigation', { name: 'Mod menüsü' })
  const tab = (name: string) => page.getByRole('tab', { name, exact: true })
  const dialog = page.getByRole('dialog')
  await signIn(page, 'selin@ihlamur.test')
  await button('Restoran').click()
  await modeMenu.getByRole('button', { name: 'Sıcak Satış', exact: true }).click()
  const goods = page.getByRole('region', { name: 'Satılabilenler' })
  await goods.getByRole('button', { name: /^Izgara Köfte/ }).waitFor()

  await modeMenu.getByRole('button', { name: 'Menü Ayarları', exact: true }).click()
  await button('Yeni Kategori').click()
  await page.keyboard.type('Tatlılar')
  await button('Oluştur').click()
  await button(/^Tatlılar Aktif/).click()
  await button('Yeni Menü Öğesi').click()
  await page.keyboard.type('İzmir Bombası')
  await dialog.getByLabel('Resim Ekle').setInputFiles(await photo(page, 'bomba.jpg'))
  await dialog.getByRole('img', { name: 'Ürün görseli 1' }).waitFor()
  await dialog.getByText('Reçeteli').click()
  for (const [index, [product, quantity]] of [
    ['un 5', '0,1'],
    ['toz şeker', '0,25'],
  ].entries()) {
    await button('Malzeme Ekle').click()
    await chooseFrom(page, `Malzeme ${index + 1}`, product ?? '')
    await dialog.getByLabel(`Miktar ${index + 1}`).fill(quantity ?? '')
  }
  // 0.1 × 98 ₺ for the flour and 0.25 × 33 ₺ for the sugar.
  await dialog.getByText('Reçete Maliyeti: 18,05 ₺').waitFor()
  await dialog.getByLabel('Fiyat (₺)').fill('85,50')
  await button('Oluştur').click()
  await page.getByText('Online satışta yayınlanmadan önce platform onayından geçecek.').waitFor()
  const row = page.getByRole('row', { name: /İzmir Bombası/ })
  await row.getByText('85,50 ₺').waitFor()
  await row.getByText('Onay bekliyor').waitFor()

  await tab('Sıcak Satış').click()
  await goods.getByRole('button', { name: /^İzmir Bombası.*85,50/ }).waitFor()
  await tab('Menü Ayarları').click()
  await row.getByRole('button', { name: 'Düzenle' }).click()
  await dialog.getByLabel('Fiyat (₺)').fill('90')
  await button('Güncelle').click()
  await row.getByText('90,00 ₺').waitFor()
  await tab('Sıcak Satış').click()
  const stocks = () =>
    ['Un 5 kg', 'Toz Şeker 1 kg'].map(name => stockOf(restaurant, products(restaurant).getBy({ name }).id))
  const [flour = 0, sugar = 0] = stocks()
  await goods.getByRole('button', { name: /^İzmir Bombası.*90,00/ }).click()
  // Receipts are switched off: there is no printer, and no user to answer the print dialog.
  await button('Fiş: Açık').click()
  await button('Hızlı Satış').click()
  await page.getByText(/^Satış tamamlandı! .* - ₺90,00$/).waitFor()
  expect(stocks()).toEqual([flour - 0.1, sugar - 0.25])
})

test('a printed menu is read, and what is unclear is looked at before it is sold', async () => {
  const { page, server } = await startProgram()
  const { next } = server.service
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const dialog = page.getByRole('dialog')
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await openPage(page, 'Resto', 'Menü Ayarları')
  await button('Menü Oluştur').click()
  const pages = [
    { name: 'IMG_0412.HEIC', mimeType: '', buffer: Buffer.from('heic') },
    await photo(page, 'sayfa1.jpg'),
    await photo(page, 'sayfa2.jpg', 2000, 3000),
    { name: 'icecekler.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') },
  ]
  await dialog.getByLabel('Fotoğraf veya PDF seçin').setInputFiles(pages)
  await dialog.getByText('"IMG_0412.HEIC": HEIC desteklenmiyor').waitFor()
  await dialog.getByText(/^3 dosya · /).waitFor()

  next.lose('/menu-items/scan-import')
  await button('Oluştur').click()
  await dialog.getByText(/bağlantı kesildi. Daha az dosyayla tekrar deneyin/).waitFor()
  await button('Tekrar Dene').click()
  const figures = ['ürün eklendi3', 'kategori oluşturuldu1', 'zaten vardı (atlandı)1', 'kontrol gerekli1']
  for (const figure of figures) await dialog.getByText(figure).waitFor()

  await button(/^Kabak Tatlısı/).click()
  await dialog.getByRole('checkbox', { name: /^Aktif/ }).check()
  await dialog.getByLabel('Fiyat (₺)').fill('95')
  await button('Güncelle').click()
  for (const figure of figures) await dialog.getByText(figure).waitFor()
  await button('Kapat').last().click()
  await page.getByRole('row', { name: /Kabak Tatlısı.*95,00 ₺ Aktif/ }).waitFor()
})

test('an administrator sets up the menu of a business, and nothing reaches another one', async () => {
  const { page, server } = await startProgram()
  const { restaurant } = server.service.demo
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const dialog = page.getByRole('dialog')
  await signIn(page, 'murat@korvanta.test')
  await page.getByRole('link', { name: 'İşletmeler' }).waitFor()
  await page.evaluate(id => location.assign(`#/tenants/${id}/setup`), restaurant.id)
  await page.getByRole('heading', { name: 'Menü Yönetimi' }).waitFor()
  const elsewhere: string[] = []
  page.on('request', request => {
    const { pathname } = new URL(request.url())
    const isScoped =
      request.method() === 'OPTIONS' ||
      request.headers()['x-tenant-id'] === restaurant.id ||
      pathname === `/api/tenants/${restaurant.id}`
    if (pathname.startsWith('/api') && !isScoped) elsewhere.push(pathname)
  })

  const dish = (name: string) => menuItems(restaurant).getBy({ name })
  await page
    .getByRole('row', { name: /Ezogelin/ })
    .getByRole('button', { name: 'Düzenle' })
    .click()
  await dialog.getByLabel('Fiyat (₺)').fill('99')
  await button('Güncelle').click()
  await page.getByRole('row', { name: /Ezogelin.*99,00 ₺/ }).waitFor()
  expect(dish('Ezogelin Çorbası').recipeLines).toHaveLength(2)

  await button('Yeni Menü Öğesi').click()
  await dialog.getByLabel('Kategori').selectOption('Ev Yemekleri')
  await dialog.getByPlaceholder('Menü öğesi adı').fill('Musakka')
  await dialog.getByLabel('Fiyat (₺)').fill('120')
  await dialog.getByLabel('Resim Ekle').setInputFiles(await photo(page, 'musakka.jpg'))
  await dialog.getByRole('img', { name: 'Ürün görseli 1' }).waitFor()
  await button('Oluştur').click()
  await page.getByRole('row', { name: /Musakka/ }).waitFor()
  expect(dish('Musakka').imageUrl).toMatch(/^ihlamur\/menu-items/)
  // Pictures are the same for every business, and the frame around the page watches the visitors' chats.
  const own = /^\/api\/(files\/public\/preview|admin\/outreach-chat)\//
  expect(elsewhere.filter(path => !own.test(path))).toEqual([])
})
