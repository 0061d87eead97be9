/*
 * Takes sales and purchases from their first document to cancellation or return on the page, and
 * checks in the first two tests that stock and balance move along. Those figures come from the
 * API, asked as the owner, while orders and invoices are read from the service's own records. The
 * tests share one service and take the newest record right after making it, so they must not run
 * at the same time.
 */
import { beforeAll, expect, test } from 'vitest'
import { invoices } from '../stand-ins/service/features/trade/invoices'
import { orders } from '../stand-ins/service/features/trade/orders'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { openOffice } from './office'
import { button, chooseFrom, dialog, goTo, rowOf, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant, salon, people } = service.demo
const api = clientOf(service, people.owner)
const open = openOffice(service)
// The first test issues an electronic invoice and needs these settings. The promise is returned,
// so the tests wait until they are saved.
beforeAll(() => api.post('/einvoice/settings', { integrator: 3, isEInvoiceEnabled: true, isEArchiveEnabled: true }))

const stockOf = async (productId: string) => (await api.get(`/products/${productId}`)).data.currentStock
/**
 * The balance lies either at the top of the answer or under value. A balance of 0 counts as found,
 * because ?? passes over null and undefined only.
 */
const balanceOf = async (path: string) => (await api.get(path)).data.balance ?? (await api.get(path)).data.value.balance

test('from a quote to the money, and back', async () => {
  const customer = { firstName: 'Deniz', lastName: 'Arı', phone: '0532 000 99 01' }
  const customerId = (await api.post('/customers', customer)).data.value.id
  const figures = async () => [await stockOf('cay'), await balanceOf(`/customers/${customerId}`)]
  // Kept for the end of the test, where cancelling has to bring stock and balance back to exactly
  // these figures.
  const before = await figures()

  const page = await open('selin@ihlamur.test', '/quotes/sale')
  await button(page, 'Yeni Teklif').click()
  await chooseFrom(page, 'Müşteri', 'deniz arı')
  await chooseFrom(page, 'Ürün', 'rize')
  await page.getByLabel('B. Fiyat (₺)').fill('100')
  await page.getByLabel('İskonto %').first().fill('10')
  await button(page, 'Ekle').click()
  await button(page, 'Teklifi Kaydet').click()
  await see(page, 'Teklif oluşturuldu')
  await rowOf(page, /Deniz Arı/)
    .getByRole('button')
    .first()
    .click()
  const quote = dialog(page, /^TKL/)
  await button(quote, 'Gönder').click()
  await button(quote, 'Kabul Edildi').click()
  // An accepted quote can no longer be edited. Waiting for the button to go also makes sure that
  // the page knows of the acceptance before the conversion.
  await button(quote, 'Düzenle').waitFor({ state: 'detached' })
  await button(quote, 'Siparişe Dönüştür').click()
  await button(dialog(page, 'Siparişe Dönüştürme Önizleme'), 'Siparişe Dönüştür').click()
  await see(page, /^Siparişe dönüştürüldü/)
  const order = orders(restaurant).all.at(-1)

  await goTo(page, '/orders')
  await page.getByRole('tab', { name: 'Satış Siparişleri' }).click()
  const openOrder = () => page.getByRole('button', { name: order?.orderNo }).click()
  await openOrder()
  const detail = dialog(page, 'Sipariş Detayı')
  await button(detail, 'Gönder').click()
  await see(page, 'Sipariş gönderildi')
  // Taken from the order itself, so that price, discount and tax are not worked out a second time
  // here. With a total of 99, figures of 40 and 0 would become 39 and 99.
  const total = order?.lines[0]?.lineTotal ?? 0
  // Sending the order is what moves stock and debt. No invoice exists at this point.
  await expect.poll(figures).toEqual([before[0] - 1, before[1] + total])
  await button(detail, 'Satış Faturası Kes').click()
  await button(page, 'Faturayı Kaydet').click()
  await see(page, 'Fatura başarıyla oluşturuldu')

  const invoice = invoices(restaurant).all.at(-1)
  await goTo(page, '/invoices/sale')
  await page.getByRole('button', { name: invoice?.invoiceNo }).click()
  await button(page, 'e-Fatura Kes').click()
  await button(page, 'Tamam').click()
  // The button speaks of e-Fatura, but for this customer the result is an e-Arşiv, which is why
  // the settings above enable both.
  await see(page, /^e-Arşiv başarıyla kesildi. EAR/)
  // Once issued, the invoice must not offer to be issued again.
  await button(dialog(page, 'Fatura Detayı'), 'e-Fatura Kes').waitFor({ state: 'detached' })

  await goTo(page, '/orders')
  await page.getByRole('tab', { name: 'Satış Siparişleri' }).click()
  await openOrder()
  await button(detail, 'İptal Et').click()
  // The order has an invoice by now, so cancelling it asks about both. The figures below show that
  // goods and debt are taken back once and not once for each document.
  await button(page, 'Evet, İkisi Birden İptal Et').click()
  await see(page, 'Sipariş ve fatura birlikte iptal edildi')
  await see(page, /Entegratör panelinden de iptal/)
  await expect.poll(figures).toEqual(before)
})

test('a purchase is taken in, invoiced once, and partly sent back', async () => {
  const page = await open('selin@ihlamur.test', '/orders')
  await button(page, 'Yeni Sipariş').click()
  await button(page, 'Yeni Tedarikçi').click()
  await page.getByLabel('Firma Adı').fill('Bolu Yayla Ltd.')
  await button(dialog(page, 'Yeni Tedarikçi'), 'Kaydet').click()
  // The supplier just saved has to be chosen in the order form by itself, as the test never picks
  // it from a list.
  await button(page, /^Tedarikçi Bolu/).waitFor()
  await chooseFrom(page, 'Ürün, satır 1', 'rize')
  await page.getByLabel('Miktar, satır 1').fill('3')
  await page.getByLabel('Birim Fiyat, satır 1').fill('100')
  await button(page, 'Sipariş Oluştur').click()
  await see(page, 'Sipariş oluşturuldu')
  const order = orders(restaurant).all.at(-1)
  const figures = async () => [await stockOf('cay'), await balanceOf(`/suppliers/${order?.supplierId}`)]
  // Just the stock is kept. The supplier is new and owes or is owed nothing yet, so the balances
  // below are full amounts and not differences.
  const [stock] = await figures()
  await page.getByRole('button', { name: order?.orderNo }).click()
  const detail = dialog(page, 'Sipariş Detayı')
  await button(detail, 'Onayla').click()
  await button(detail, 'Teslim Al').click()
  await see(page, 'Sipariş teslim alındı')
  const { vatRate = 0 } = order?.lines[0] ?? {}
  // At a price of 100 the tax rate in percent is also the tax on one piece. With a rate of 10 a
  // piece costs 110, three make 330, and 220 remain after one is sent back.
  const piece = 100 + vatRate
  await expect.poll(figures).toEqual([stock + 3, 3 * piece])

  await goTo(page, '/invoices/purchase')
  // Opens a new invoice, searches the stock receipts for the supplier and returns the option
  // without waiting for it, so that it serves both when a receipt is expected and when none is.
  const offered = async () => {
    await button(page, 'Yeni Fatura').click()
    await page.getByRole('button', { name: /^Stok Fişi Seçin/ }).click()
    await page.getByRole('combobox', { name: 'Ara' }).fill('bolu')
    return page.getByRole('option', { name: /Bolu Yayla/ })
  }
  await (await offered()).click()
  await button(page, 'Faturayı Kaydet').click()
  await see(page, 'Fatura başarıyla oluşturuldu')
  // The receipt was invoiced above and must not be on offer a second time.
  await offered()
  await see(page, 'Stok fişi bulunamadı')
  // Escape closes the search, and the button after it leaves the invoice form, which was opened
  // just for this check.
  await page.keyboard.press('Escape')
  await button(page, 'İptal').click()

  await goTo(page, '/orders')
  await page.getByRole('button', { name: order?.orderNo }).click()
  await button(detail, 'İade').click()
  await page.getByLabel(/^İade miktarı/).fill('1')
  await button(page, 'İadeyi Onayla').click()
  await see(page, 'İade işlemi başarıyla tamamlandı!')
  await see(page, 'İade faturası oluşturuldu')
  await expect.poll(figures).toEqual([stock + 2, 2 * piece])
})

test('an invoice of two linked businesses goes when both agree', async () => {
  // Looks for an invoice that exists in both businesses, and the next line finds the other copy
  // through its twin. Both records are held until the end, where their status must have gone from
  // 1 to 2.
  const own = invoices(restaurant).all.findLast(({ isMirrored, twin, status }) => isMirrored && twin && status === 1)
  const theirs = invoices(salon).getBy({ id: own?.twin?.invoiceId })
  const buyer = await open('selin@ihlamur.test', '/invoices/purchase')
  const row = buyer.getByRole('row').filter({ hasText: own?.invoiceNo })
  await button(row, 'İptal Et').click()
  await button(buyer.getByRole('alertdialog'), 'İptal Et').click()
  // Cancelling does not take effect at once for a linked invoice. The page offers to send the
  // other business a request instead.
  await see(buyer, /İptal talebi göndermek ister misiniz/)
  await button(buyer, 'Talep Gönder').click()
  await see(buyer, 'İptal/iade talebi başarıyla gönderildi.')
  await buyer.getByRole('button', { name: own?.invoiceNo }).click()
  await see(buyer, 'İptal Talebi - Bekliyor')
  // The buyer must not approve the request that she sent herself. The pending state is awaited
  // first, so that the absence is not that of an unfinished page.
  await expect.poll(() => button(buyer, 'Onayla').count()).toBe(0)

  const seller = await open('derya@defne.test', '/invoices/cancellation-requests')
  await button(seller.getByRole('row').filter({ hasText: theirs.invoiceNo }), 'Yanıtla').click()
  await button(seller, '✓ Onayla').click()
  await see(seller, 'Talep onaylandı, faturalar iptal edildi.')
  // One approval by the seller has to change both copies.
  expect([own?.status, theirs.status]).toEqual([2, 2])
})
