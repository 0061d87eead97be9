/*
 * Follows one new product through the stock: bought from a new supplier, sold, invoiced, partly
 * returned, sold again and cancelled. The steps are done on the screen, while stock and supplier
 * balance are also read straight from the service. The stock runs 0, 10, 6, 7, 5 and 7, so a step
 * left out or moved shifts the numbers after it.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { clientOf } from '../stand-ins/service/testClient'
import { startProgram } from './program'
import { button, chooseFrom, openPage, openPanel, signIn } from './steps'

/** On a narrow screen a value isn't in its own column, but below the first one. */
const seen = (within: Page | Locator, text: string) => within.getByText(text).filter({ visible: true })

test('goods come in, go out and come back, and every screen knows', async () => {
  const { page, server } = await startProgram()
  const { service } = server
  const api = clientOf(service, service.demo.people.owner)
  const stock = async () => (await api.get('/products?searchTerm=Kestane')).data.value.items[0].currentStock
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await openPage(page, 'Stok & Ürün', 'Alış Satış Stok')

  await page.getByRole('tab', { name: 'Satın Alımı Yap' }).click()
  await button(page, 'Yeni Tedarikçi').click()
  const supplierForm = page.getByRole('dialog', { name: 'Yeni Tedarikçi' })
  await supplierForm.getByLabel('Firma Adı').fill('Kaz Dağı Kooperatifi')
  await supplierForm.getByLabel('Telefon').pressSequentially('05551234567')
  await button(supplierForm, 'Kaydet').click()
  await supplierForm.waitFor({ state: 'detached' })
  await button(page, 'Yeni Ürün').click()
  const productForm = page.getByRole('dialog', { name: 'Yeni Ürün' })
  await productForm.getByLabel('Ürün Adı').fill('Kestane Balı')
  await chooseFrom(page, 'Kategori', 'mutfak')
  await productForm.getByRole('textbox', { name: 'Alış Fiyatı', exact: true }).fill('100')
  await productForm.getByRole('textbox', { name: 'Satış Fiyatı', exact: true }).fill('150')
  await button(productForm, 'Kaydet').click()
  await productForm.waitFor({ state: 'detached' })
  await page.getByRole('button', { name: /^Tedarikçi.*Kaz Dağı/ }).waitFor()
  await page.getByRole('button', { name: /^Ürün.*Kestane Balı/ }).waitFor()
  await page.getByLabel('Miktar').fill('10')
  await button(page, 'Ekle').click()
  await page.getByText('Döviz Bilgileri').click()
  await page.getByLabel('EUR Kur').fill('40')
  // Ten pieces at 100 come to a grand total of 1,200 here, and 1,200 / 40 gives the 30 euros. The
  // supplier's balance must later show the same 1,200.
  await page.getByText('€30,0000').waitFor()
  await page.getByText('Genel Toplam: 1.200,00 ₺').waitFor()
  await button(page, 'Stok Girişini Kaydet').click()

  const documents = page.getByRole('table', { name: 'Stok Fişleri' })
  // Row 0 holds the column heads. The locator is looked up anew at each use, so after another
  // document is saved it means that one.
  const newest = documents.getByRole('row').nth(1)
  const documentNo = newest.getByRole('button').first()
  await seen(newest, 'Kaz Dağı Kooperatifi').waitFor()
  await newest.getByText('Onaylı').waitFor()
  await documentNo.click()
  await seen(page, '0 → 10').waitFor()
  await page.keyboard.press('Escape')
  const [supplier] = (await api.get('/suppliers?searchTerm=Kaz')).data.items
  expect(supplier).toMatchObject({ balance: 1200, phone: '05551234567' })

  // Tries 11 pieces first, more than is there in both calls (10 and 7), to see the warning with
  // the available stock, and then sells the real quantity. It returns once the newest document's
  // number has changed; otherwise the steps that follow could act on the previous document.
  const sell = async (quantity: string, available: number) => {
    const before = await documentNo.innerText()
    await page.getByRole('tab', { name: 'Satışı Yap' }).click()
    await chooseFrom(page, 'Müşteri', 'nermin')
    await chooseFrom(page, 'Ürün', 'kestane')
    await page.getByLabel('Miktar').fill('11')
    await page.getByText(`Yetersiz stok! Mevcut: ${available}`).waitFor()
    await page.getByLabel('Miktar').fill(quantity)
    await button(page, 'Ekle').click()
    await button(page, 'Stok Çıkışını Kaydet').click()
    await expect.poll(() => documentNo.innerText()).not.toBe(before)
    await seen(newest, 'Nermin Öztürk').waitFor()
  }
  // Works on the newest document, so it must run right after `sell`. Returns the bare invoice
  // number, which the cancellation message has to repeat.
  const invoice = async () => {
    await documentNo.click()
    await button(page, 'Satış Faturası Kes').click()
    await button(page, 'Faturayı Onayla ve Oluştur').click()
    const invoiceNo = await page.getByText('Fatura No:').textContent()
    return invoiceNo?.replace('Fatura No: ', '') ?? ''
  }
  await sell('4', 10)
  expect(await stock()).toBe(6)
  await invoice()
  await documentNo.click()
  await page.getByText('Faturalandı').waitFor()
  await page.keyboard.press('Escape')

  const giveBack = page.getByRole('dialog', { name: 'Müşteri İadesi' })
  const offered = giveBack.getByLabel('İade miktarı: Kestane Balı')
  await button(newest, 'İade').click()
  await offered.fill('1')
  await button(giveBack, 'İadeyi Onayla').click()
  await giveBack.waitFor({ state: 'detached' })
  // The sale is found by its state and customer instead of its place in the table. Once a part has
  // come back, it can't be cancelled as a whole any more.
  const sale = documents.getByRole('row').filter({ hasText: 'Kısmi İade' }).filter({ hasText: 'Nermin' })
  await sale.waitFor()
  await expect.poll(() => button(sale, 'İptal Et').count()).toBe(0)
  expect(await stock()).toBe(7)
  await button(sale, 'İade').click()
  // One of the four pieces sold is back already, so at most 3 are offered. The dialog is left
  // without saving, and the stock stays at 7.
  await expect.poll(() => offered.inputValue()).toBe('3')
  await button(giveBack, 'İptal').click()

  await sell('2', 7)
  const invoiceNo = await invoice()
  await button(newest, 'İptal Et').click()
  await button(page.getByRole('alertdialog'), 'İptal Et').click()
  await page.getByText(`Fatura ${invoiceNo} da otomatik iptal edildi.`).waitFor()
  await button(page, 'Bildirimi kapat').click()
  // The sale of 2 had lowered the stock to 5; cancelling it puts both pieces back.
  expect(await stock()).toBe(7)

  await openPage(page, 'Stok & Ürün', 'Ürünler')
  await page.getByRole('searchbox', { name: 'Ürün ara' }).fill('kestane')
  await page.getByRole('cell', { name: /^7 Adet/ }).waitFor()
})
