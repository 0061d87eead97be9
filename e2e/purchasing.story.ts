/*
 * Plays purchasing through the office's pages, against a service that lives in the same process as
 * the tests. Each story clicks through pages from `open`, while `api` and the service's own
 * records prepare data or read results past the interface. The stories share one service, so what
 * one stores is still there for the next; they work with suppliers of their own or compare with
 * figures read beforehand. Stored data is read after the page has shown its message, because a
 * click returns before the service has answered.
 */
import { readFile } from 'node:fs/promises'
import { expect, test } from 'vitest'
import { products } from '../stand-ins/service/features/products/products'
import { quoteRequests } from '../stand-ins/service/features/purchasing/quoteRequests'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { openOffice } from './office'
import { button, chooseFrom, dialog, goTo, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)
const open = openOffice(service)

const newSupplier = async (name: string) => (await api.post('/suppliers', { name })).data.value.id as string

test('from a request to quotes of two suppliers, and one to the customer', async () => {
  // Both suppliers are mapped to the same product, so that the honey can later be split between
  // them.
  for (const name of ['Bolu Yayla', 'Çine Tarım']) {
    const supplierId = await newSupplier(name)
    await api.post('/supplier-quotes/product-mappings', { productId: 'bal', supplierId })
  }
  const page = await open('selin@ihlamur.test', '/quote-requests')
  await button(page, 'Yeni Talep').click()
  await chooseFrom(page, 'Müşteri', 'ayşe')
  await button(page, "Excel'den Aktar").click()
  // Pasted as from a spreadsheet: tabs part the cells, line breaks the rows, and the first row
  // holds the headings, which leaves two items. The onions have a decimal comma in their quantity
  // and an empty note.
  await page
    .getByLabel('Tablo')
    .fill('Ürün Adı\tMiktar\tBirim\tAçıklama\nKuru Soğan\t2,5\tKg\t\nSüzme Çiçek Balı 850 g\t10\tAdet\tKavanoz')
  await button(page, 'İçe Aktar').click()
  await see(page, '2 kalem eklendi')
  // Either decimal sign will do, but a comma that got lost would give 25 and fail.
  await expect.poll(() => page.getByLabel('Miktar, satır 1').inputValue()).toMatch(/^2[.,]5$/)
  await page.getByLabel('Son Tarih').fill('2027-01-20')
  await button(page, 'Oluştur').click()
  await see(page, 'Teklif talebi oluşturuldu')
  // Must follow the success message: only then is the new request the last one stored.
  const request = quoteRequests(restaurant).all.at(-1)

  // A locator is resolved anew at each use, so `row` still fits at the end, when the request has
  // another status.
  const row = page.getByRole('row').filter({ hasText: request?.requestNo })
  await button(row, 'Teklif Topla').click()
  await see(page, 'Teklif toplama başlatıldı')
  await button(row, 'Talep Havuzu').click()
  const pool = dialog(page, 'Tedarikçi Teklif Havuzu')
  const card = (name: string) => pool.getByRole('button', { name: new RegExp(`^${name}`) })
  await expect.poll(() => pool.getByText('Fiyat Bekleniyor').count()).toBe(2)
  await card('Bolu').click()
  await pool.getByLabel('B.Fiyat: Kuru Soğan').fill('9')
  await pool.getByLabel('B.Fiyat: Süzme').fill('10')
  await button(pool, 'Fiyatları Kaydet').click()
  await see(page, 'Fiyatlar kaydedildi')

  await card('Çine').click()
  // The wait begins before the click, as a download that starts before anyone listens would be
  // missed.
  const download = page.waitForEvent('download')
  await button(pool, 'Excel Export').click()
  const text = await readFile(await (await download).path(), 'utf8')
  // Writes a price behind each unit. The pattern also takes the separator after the unit, so the
  // replacement puts it back: `;Kg;` becomes `;Kg;12,00`. This counts on an empty price cell,
  // since old content would stay behind the new number.
  const filled = text.replaceAll(/(;Adet|;Kg);/g, '$1;12,00')
  await button(pool, 'Excel Import').click()
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'teklif.csv', mimeType: 'text/csv', buffer: Buffer.from(filled) })
  await see(page, 'Fiyatlar aktarıldı')

  const comparison = dialog(page, 'Teklif Karşılaştırma')
  const quantity = (supplier: string) => comparison.getByLabel(new RegExp(`^Miktar: Süzme.*${supplier}`))
  const compare = async () => {
    await button(pool, 'Karşılaştır & Seç').click()
    await comparison.getByRole('table').first().waitFor()
  }
  await compare()
  // The ten jars are split into 4 and 6. Pressing a supplier's offer selects it, and its quantity
  // is filled after that.
  for (const [supplier, pieces] of [
    ['Bolu', '4'],
    ['Çine', '6'],
  ] as const) {
    await comparison.getByRole('button', { name: new RegExp(`^Süzme.*${supplier}`) }).click()
    await quantity(supplier).fill(pieces)
  }
  // Only honey is selected, yet it counts as two items, one for each supplier. The total is 4 × 10
  // + 6 × 12 = 112.
  await see(comparison, /2 kalem, 2 tedarikçi/)
  await see(comparison, '112,00 ₺')
  await button(comparison, 'Seçimleri Kaydet (2)').click()
  await see(page, 'Seçimler kaydedildi')
  await button(comparison, 'Kapat').last().click()
  // Opened a second time to show that the quantities were stored and not just kept in the open
  // dialog.
  await compare()
  await expect
    .poll(async () => [await quantity('Bolu').inputValue(), await quantity('Çine').inputValue()])
    .toEqual(['4', '6'])
  await button(comparison, 'Alış Teklifi Oluştur').click()
  await see(comparison, 'Alış Teklifleri Oluşturuldu')
  await button(comparison, 'Kapat').last().click()

  await button(pool, 'Satış Teklifi Oluştur').click()
  const saleQuote = dialog(page, 'Satış Teklifi Oluştur')
  // Ten jars for 112,00 cost 11,20 each on average, and 20 % on top gives 11,20 × 1,20 = 13,44.
  // The profit is 10 × 13,44 − 112,00 = 22,40.
  await expect.poll(() => saleQuote.getByLabel(/^Satış Fiyatı: Süzme/).inputValue()).toMatch(/^13[.,]44$/)
  await see(saleQuote, '22,40 ₺ (%20,0)')
  await button(saleQuote, 'Satış Teklifi Oluştur').click()
  await see(page, 'Satış teklifi oluşturuldu!')
  await button(pool, 'Kapat').last().click()
  await see(row, 'Satış Teklifi Oluşturuldu')
  await goTo(page, '/quotes/purchase')
  for (const supplier of ['Bolu Yayla', 'Çine Tarım'])
    await button(page.getByRole('row').filter({ hasText: supplier }), 'Dönüştür').waitFor()
})

test('a scanned purchase stands on top of a list that was filtered and scrolled', async () => {
  products(restaurant).change('cay', { barcode: '8690000000017' })
  const page = await open('selin@ihlamur.test', '/stock-movements')
  const documents = page.getByRole('table', { name: 'Stok Fişleri' })
  // A filter for sales and a position at the end of the list would each keep a new purchase out of
  // sight.
  await page.getByLabel('Fiş tipi').selectOption('Satış')
  await documents.getByRole('row').last().scrollIntoViewIfNeeded()
  await page.getByRole('tab', { name: 'Satın Alımı Yap' }).click()
  await page.getByRole('button', { name: /^Ürün/ }).click()
  // A scanner types like a keyboard and ends with Enter, here `\n`. The keys go to whatever has
  // the focus, so the product picker has to be open by now.
  await page.keyboard.type('8690000000017\n')
  await button(page, 'Ekle').click()
  // The page gets no answer to its first attempt and can't tell whether the document was stored,
  // which is what it has to say. The second attempt succeeds and must clear that warning.
  service.next.drop('/stock-documents')
  await button(page, 'Stok Girişini Kaydet').click()
  await see(page, /fiş kaydedilmiş olabilir/)
  await button(page, 'Stok Girişini Kaydet').click()
  await see(page, 'Stok fişi kaydedildi.')
  await page.getByText(/fiş kaydedilmiş olabilir/).waitFor({ state: 'detached' })

  // The newest document comes first in the answer. In the table it is row 1, because row 0 holds
  // the headings.
  const { documentNo } = (await api.get('/stock-documents')).data.value.items[0]
  const newest = documents.getByRole('row').nth(1).getByRole('button', { name: documentNo })
  await newest.waitFor()
  // A row scrolled out above the window has a negative `y`, and one without a box gives
  // `undefined`; both fail here.
  expect((await newest.boundingBox())?.y).toBeGreaterThan(0)
})

test('debt and till fall with a payment, and rise when it is taken back', async () => {
  const id = await newSupplier('Marmaris Balıkçılık')
  // 1 × 1000 plus 20 % VAT makes the debt of 1200 that the figures below are built on.
  const line = { productId: 'cay', quantity: 1, unitPrice: 1000, vatRate: 20 }
  await api.post('/stock-documents', { documentType: 1, documentDate: '2026-12-01', supplierId: id, lines: [line] })
  // This list arrives as `data.items`, without the `value` around it that products and stock
  // documents have.
  const [account] = (await api.get('/bank-accounts?isActive=true')).data.items
  const figures = async () => [
    (await api.get(`/suppliers/${id}`)).data.balance,
    (await api.get(`/bank-accounts/${account.id}`)).data.balance,
  ]
  // The account may hold any amount at the start, so the checks test its change; the new
  // supplier's debt is known exactly.
  const [, inBank] = await figures()
  const page = await open('selin@ihlamur.test', `/suppliers/${id}`)
  await page.getByRole('tab', { name: 'Cari Hareketler' }).click()
  await button(page, 'Ödeme Yap').last().click()
  const payment = dialog(page, 'Tedarikçiye Ödeme')
  await payment.getByLabel('Ödeme Yöntemi').selectOption('Havale/EFT')
  await button(payment, 'Ödemeyi Kaydet').click()
  await see(payment, 'Banka hesabı seçimi zorunludur')
  await payment.getByLabel('Banka Hesabı').selectOption(account.id)
  // No amount is typed: the dialog proposes the whole debt, which is why the balance falls from
  // 1200 to 0.
  await button(payment, 'Ödemeyi Kaydet').click()
  await see(page, 'Ödeme başarıyla kaydedildi')
  expect(await figures()).toEqual([0, inBank - 1200])

  await button(page, 'İptal Et').click()
  // The button that confirms has the same name as the one on the page, hence the search inside the
  // dialog.
  await button(page.getByRole('alertdialog'), 'İptal Et').click()
  await see(page, 'Ödeme başarıyla iptal edildi')
  expect(await figures()).toEqual([1200, inBank])
  await button(page, 'İptal Et').waitFor({ state: 'detached' })

  await button(page, 'Bakiye Düzelt').last().click()
  // The correction lowers the debt: 1200 − 0,50 = 1199,50.
  await page.getByLabel('Tutar').fill('0,50')
  await page.getByLabel('Açıklama').fill('Kuruş farkı')
  await button(page, 'Düzeltmeyi Kaydet').click()
  await see(page, '1.199,50 TL')
  const statement = page.waitForEvent('download')
  await button(page, 'PDF').click()
  // Spaces in the supplier's name turn into underscores, while Turkish letters stay.
  expect((await statement).suggestedFilename()).toBe('TedarikciEkstre_Marmaris_Balıkçılık.pdf')
})

test('a business links itself to a supplier and orders there', async () => {
  const buyer = await open('selin@ihlamur.test', '/supplier-customer-system')
  const supplier = buyer.getByRole('listitem').filter({ hasText: 'Defne' })
  // The two businesses start out linked, so the link has to go before joining by code can be
  // shown. `supplier` finds the entry again once it is back.
  await button(supplier, 'Bağlantıyı kaldır').click()
  await button(buyer, 'Kaldır').click()
  await see(buyer, 'Bağlantı kaldırıldı')

  const seller = await open('derya@defne.test', '/supplier-customer-system')
  await button(seller, 'Davet Kodu Oluştur').click()
  await button(seller, 'Kod Oluştur').click()
  await see(seller, 'Davet kodu oluşturuldu')
  await seller.getByRole('tab', { name: /^Davet/ }).click()
  const invitation = seller.getByRole('row', { name: /Aktif/ })
  const code = await invitation.locator('.font-mono').innerText()

  await button(buyer, 'Müşteri Olarak Katıl').click()
  // Typed in lower case on purpose: the code must be accepted that way too.
  await buyer.getByLabel('Davet Kodu').fill(code.trim().toLowerCase())
  await button(buyer, 'Katıl').click()
  const soap = async () => (await api.get('/products?searchTerm=sabun')).data.value.items[0].currentStock
  const debt = async () => (await api.get('/suppliers/defne-kozmetik')).data.balance
  // Read after joining and before ordering, as the last check adds the effect of this one order to
  // them.
  const [stock, owed] = [await soap(), await debt()]
  await button(supplier, 'Sipariş Ver').click()
  await button(buyer, /^Ekle: Zeytinyağlı/).click()
  await button(buyer, 'İleri').click()
  await button(buyer, 'İleri').click()
  await button(dialog(buyer, /^Online/), 'Sipariş Ver').click()
  await see(buyer, 'Online sipariş oluşturuldu')

  await goTo(seller, '/orders')
  await seller.getByRole('tab', { name: 'Satış Siparişleri' }).click()
  await seller.getByRole('table').locator('tbody button').first().click()
  const sale = dialog(seller, 'Sipariş Detayı')
  await button(sale, 'Onayla').click()
  await button(sale, 'Gönder').click()
  await see(seller, 'Sipariş gönderildi')
  // The buyer turns to the orders after the seller has sent the goods, since receiving them
  // depends on that step.
  await goTo(buyer, '/orders')
  await buyer.getByRole('table').locator('tbody button').first().click()
  await button(dialog(buyer, 'Sipariş Detayı'), 'Teslim Al').click()
  await see(buyer, 'Sipariş teslim alındı')
  // One piece was ordered, so the stock grows by 1 and the debt by the 64.80 charged for it.
  expect([await soap(), await debt()]).toEqual([stock + 1, owed + 64.8])
})
