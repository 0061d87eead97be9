/*
 * Follows maintenance work through the office pages: a plan, a visit, a service receipt, the parts
 * taken from stock and the invoice, then a receipt that asks for too many parts. An owner and a
 * technician work on separate pages of one service, and what the pages report is compared with the
 * service's own records. Both tests share that service, so they compare stock and revenue with
 * values read at their start, not with fixed ones.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayIn } from '../stand-ins/service/days'
import { dayAfter } from '../stand-ins/service/features/maintenance/plans'
import { plans, receipts } from '../stand-ins/service/features/maintenance/records'
import { products } from '../stand-ins/service/features/products/products'
import { invoices } from '../stand-ins/service/features/trade/invoices'
import { stockOf } from '../stand-ins/service/ledger'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, chooseFrom, dialog, goTo, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant } = service.demo
const open = openOffice(service)

/**
 * Looks the stock up anew on each call, so a value kept from before a step can be compared with a
 * later call.
 */
const bearings = () => stockOf(restaurant, products(restaurant).getBy({ name: 'Kapı Rulmanı' }).id)

/**
 * Opens the report itself, so it can be called from whichever page is showing. The amount is read
 * from the element around the label: all but digits and commas is dropped and the comma becomes a
 * point, so "2.091,00 ₺" turns into "2091,00" and then 2091. A minus sign would be dropped too, so
 * it suits amounts from zero up.
 */
async function readRevenue(page: Page) {
  await goTo(page, '/maintenance/reports')
  await see(page, 'Bakım Raporları')
  const text = await page.getByText('Ciro', { exact: true }).first().locator('..').textContent()
  return Number(text?.replace(/[^\d,]/g, '').replace(',', '.'))
}

test('a lift’s monthly service, from its plan to the invoice', async () => {
  const owner = await open('selin@ihlamur.test', '/maintenance/reports')
  const revenue = await readRevenue(owner)
  await goTo(owner, '/maintenance/equipment')
  await button(owner, 'Yeni Ekipman').click()
  await chooseFrom(owner, 'Müşteri', 'sultan')
  await owner.getByLabel('Ekipman Adı').fill('A Blok Asansör')
  await owner.getByLabel('Tür').selectOption('Asansör')
  await button(owner, 'Kaydet').click()
  await see(owner, 'Ekipman oluşturuldu')
  await button(owner, /^A Blok Asansör/).click()
  await button(owner, 'Plan Ekle').click()
  await button(dialog(owner, 'Yeni Bakım Planı'), 'Kaydet').click()
  await see(dialog(owner, 'Ekipman Detayı'), /^Her 1 ay/)
  // The same object is checked again after the visit without a new lookup, so this relies on the
  // service changing its record in place.
  const plan = plans(restaurant).all.at(-1)
  expect(plan?.nextDueDate).toBe(dayIn(0))
  await goTo(owner, '/maintenance/calendar')
  await button(owner, 'Yeni Bakım Randevusu').click()
  await chooseFrom(owner, 'Ekipman', 'a blok asansör')
  await owner.getByLabel(/^Bakım Planına Bağla/).selectOption({ index: 1 })
  await owner.getByLabel('Başlangıç').fill('17:30')
  await button(owner, 'Kaydet').click()
  await see(owner, 'Randevu oluşturuldu')

  const technician = await open('onur@ihlamur.test')
  await button(technician, 'Bakım & Takip').click()
  const menu = technician.getByRole('navigation', { name: 'Mod menüsü' })
  await button(menu, 'Servis Fişleri').click()
  await see(technician, /^SRV-/)
  await button(menu, 'Bakım Takvimi').click()
  await button(technician, /^A Blok Asansör/).click()
  const visit = dialog(technician, 'Randevu Detayı')
  await chooseFrom(technician, 'İş tanımı', 'periyodik')
  // The technician may complete the visit but isn't offered to edit it. The choice made just
  // before shows that the page was ready, so a count of 0 doesn't come from a page still loading.
  await expect.poll(() => button(visit, 'Düzenle').count()).toBe(0)
  await button(visit, 'Tamamlandı').click()
  await button(visit, 'Onayla').click()
  await see(technician, 'Randevu tamamlandı')
  expect(plan).toMatchObject({
    lastDoneDate: dayIn(0),
    nextDueDate: dayAfter(dayIn(0), { intervalMonths: 1, intervalDays: null }),
  })

  await button(visit, 'Servis Fişi Oluştur').click()
  const draft = dialog(technician, /Servis Fişi/)
  await expect.poll(() => draft.getByLabel('İş açıklaması, işçilik 1').inputValue()).toBe('Periyodik bakım')
  await chooseFrom(technician, 'Parça', 'kapı rulmanı')
  await button(draft, 'Taslağı Kaydet').click()
  await see(technician, /^Taslak kaydedildi/)
  await see(draft, 'Taslak')
  // A technician can save the draft; completing it, which takes the parts from stock, is left to
  // the owner below.
  await expect.poll(() => button(draft, 'Tamamla (Stok Düşer)').count()).toBe(0)

  // Read after the draft is saved and before it is completed, so the difference of 2 further down
  // comes from the completion.
  const [stock, receipt] = [bearings(), receipts(restaurant).all.at(-1)]
  await goTo(owner, '/maintenance/receipts')
  await owner.getByRole('row').filter({ hasText: receipt?.receiptNo }).getByRole('button').click()
  const booked = dialog(owner, `Servis Fişi ${receipt?.receiptNo}`)
  await booked.getByLabel('Adet, parça 1').fill('2')
  await button(booked, 'Tamamla (Stok Düşer)').click()
  // This total belongs to a quantity of 2. It returns on the receipt, on the invoice and in the
  // revenue, so a change of the demo prices touches all those checks.
  await see(owner, /^Fiş 2\.091,00 ₺ toplamla tamamlanacak/)
  await button(owner, 'Evet, Tamamla').click()
  await see(owner, 'Fiş tamamlandı — parça stokları düşüldü')
  expect(bearings()).toBe(stock - 2)
  await button(booked, 'Faturaya Aktar').click()
  await button(dialog(owner, 'Faturaya Aktar'), 'Faturaya Aktar').click()
  await see(booked, 'Faturalandı')
  await see(booked, '2.091,00 ₺')
  await button(booked, 'Kapat').first().click()
  await goTo(owner, '/invoices/sale')
  await see(owner.getByRole('row').filter({ hasText: invoices(restaurant).all.at(-1)?.invoiceNo }), /2\.091,00/)
  // Each try opens the report again and so reads fresh figures. `toBeCloseTo` allows for the
  // rounding of decimal fractions in the sum.
  await expect.poll(() => readRevenue(owner)).toBeCloseTo(revenue + 2091)
})

test('a receipt for more parts than there are stays a draft, and its cancellation brings them back', async () => {
  const stock = bearings()
  const page = await open('selin@ihlamur.test', '/maintenance/receipts')
  await button(page, 'Yeni Fiş').click()
  await chooseFrom(page, 'Ekipman', 'yük asansörü')
  await chooseFrom(page, 'Parça', 'kapı rulmanı')
  const receipt = dialog(page, /Servis Fişi/)
  const pieces = receipt.getByLabel('Adet, parça 1')
  // Stops at the confirmation without waiting for a result, as one call below is refused and the
  // other succeeds. The wait for the saved draft matters: completing before it could use the
  // previous quantity.
  const saveAndComplete = async (quantity: number) => {
    await pieces.fill(String(quantity))
    await button(receipt, 'Taslağı Kaydet').click()
    await see(page, /^Taslak kaydedildi/)
    await button(receipt, 'Tamamla (Stok Düşer)').click()
    await button(page, 'Evet, Tamamla').click()
  }
  // One more than there is: the smallest quantity that must be refused. The receipt stays a draft,
  // so the same dialog can be used again with 3.
  await saveAndComplete(stock + 1)
  await see(page, 'Yetersiz stok — parça miktarlarını kontrol edin.')
  await see(receipt, 'Taslak')
  expect(bearings()).toBe(stock)
  await saveAndComplete(3)
  await see(page, 'Fiş tamamlandı — parça stokları düşüldü')
  expect(bearings()).toBe(stock - 3)
  await button(receipt, 'İptal Et').click()
  await button(page, 'Evet, İptal Et').click()
  await see(page, 'Fiş iptal edildi')
  expect(bearings()).toBe(stock)
})
