/*
 * Runs production from recipe to report, and from plan to work orders, through the pages of one
 * office. The first test works out costs by hand and expects them in the order's row, in its
 * detail and in the reports. The second has a staff member turn a plan of two items into orders
 * and finish the one measured in kilos. Both use the same service, so stock, orders and totals
 * carry over from one to the other. Stock and report figures are therefore read before an action
 * and compared as differences.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayIn } from '../stand-ins/service/days'
import { productionOrders } from '../stand-ins/service/features/production/orders'
import { products } from '../stand-ins/service/features/products/products'
import { stockOf } from '../stand-ins/service/ledger'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, chooseFrom, dialog, goTo, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const open = openOffice(service)

const shelf = (name: string) => stockOf(restaurant, products(restaurant).getBy({ name }).id)

/** The amounts in lira or pieces that follow the labels in the page's text. */
async function figures(page: Page, ...labels: string[]) {
  // Waits for the first label only. The others are expected to be in the text by then.
  await see(page, labels[0] ?? '')
  const text = (await page.getByRole('main').textContent()) ?? ''
  return labels.map(label => {
    const [, figure = ''] =
      text
        .split(label)
        .at(-1)
        ?.match(/^([\d.]+(,\d\d)?)/) ?? []
    // Dots group thousands and the comma marks decimals: "1.784,00" becomes "1784.00" and then
    // 1784. A label without a figure right behind it yields an empty string, which counts as 0.
    return Number(figure.replaceAll('.', '').replace(',', '.'))
  })
}

/**
 * The order is total, material, labour, overhead. The expected costs in the first test follow the
 * same order.
 */
async function readCosts(page: Page) {
  await goTo(page, '/production-reports')
  await page.getByRole('tab', { name: 'Maliyet Analizi' }).click()
  return figures(page, 'Gerçek Maliyet', 'Malzeme Maliyeti', 'İşçilik Maliyeti', 'Genel Giderler')
}

async function readCompletedToday(page: Page) {
  await goTo(page, '/production-dashboard')
  return figures(page, 'Bugün Tamamlanan')
}

/** Changes an order's status with a button in its row. */
async function step(page: Page, orderNo: string | undefined, name: string) {
  await button(page.getByRole('row').filter({ hasText: orderNo }), name).click()
  await button(page.getByRole('alertdialog'), 'Evet, Değiştir').click()
  // Until the old question is gone, the next step could press its button instead of a new one.
  await page.getByRole('alertdialog').waitFor({ state: 'detached' })
}

test('cherry jam, from its recipe to the report', async () => {
  const page = await open('selin@ihlamur.test')
  const costs = await readCosts(page)
  const [completed = 0] = await readCompletedToday(page)

  await goTo(page, '/production-bom')
  await button(page, 'Yeni Reçete').click()
  await page.getByLabel('Reçete Kodu').fill('rec-i1')
  await page.getByLabel('Reçete Adı').fill('Vişne Reçeli, az şekerli')
  await chooseFrom(page, 'Ürün', 'vişne reçeli')
  await page.getByLabel('Çıktı Miktarı').fill('10')
  await page.getByLabel('İşçilik Maliyeti').fill('150')
  await page.getByLabel('Genel Gider').fill('40')
  // Saved without materials on purpose: the recipe must be refused, and the form must keep its
  // values for the second attempt.
  await button(page, 'Kaydet').click()
  await see(page, 'En az bir malzeme eklemelisiniz')
  for (const [index, [name, quantity]] of [
    ['vişne', '4'],
    ['toz şeker', '3'],
    ['boş kavanoz', '10'],
  ].entries()) {
    await button(page, 'Malzeme Ekle').click()
    await chooseFrom(page, `Ürün, satır ${index + 1}`, name ?? '')
    await page.getByLabel(`Miktar, satır ${index + 1}`).fill(quantity ?? '')
  }
  // The unit is not typed here but comes with the chosen product, possibly a moment later.
  await expect.poll(() => page.getByLabel('Birim, satır 1').inputValue()).toBe('Kg')
  // Scrap raises the need for cherries from 4 to 4 × 1.05 = 4.2 kg for each batch of 10 jars.
  await page.getByLabel('Fire %, satır 1').fill('5')
  await button(page, 'Kaydet').click()
  await see(page, 'Reçete başarıyla oluşturuldu')
  await page.getByRole('row').filter({ hasText: 'REC-I1' }).waitFor()

  await goTo(page, '/production-orders')
  await button(page, 'Yeni İş Emri').click()
  await chooseFrom(page, 'Ürün', 'vişne reçeli')
  await chooseFrom(page, 'Reçete', 'REC-I1')
  await page.getByLabel('Planlanan Miktar').fill('40')
  await page.getByLabel('Planlanan Başlangıç').fill(`${dayIn(0)}T08:30`)
  // One minute before the start, the closest case that must be refused.
  await page.getByLabel('Planlanan Bitiş').fill(`${dayIn(0)}T08:29`)
  await button(page, 'Kaydet').click()
  await see(page, 'Bitiş tarihi başlangıç tarihinden önce olamaz')
  await page.getByLabel('Planlanan Bitiş').fill(`${dayIn(1)}T17:00`)
  await button(page, 'Kaydet').click()
  await see(page, 'İş emri başarıyla oluşturuldu')
  // Read after the success message, when the new order is the last in the list.
  const { orderNo } = productionOrders(restaurant).all.at(-1) ?? {}
  const row = page.getByRole('row').filter({ hasText: orderNo })
  await see(row, '0 / 40')
  // 40 jars are 4 batches: labour 4 × 150 = 600, overhead 4 × 40 = 160, and materials 1784,
  // together 2544.
  await see(row, '2.544,00 TL')

  await step(page, orderNo, 'Planla')
  await step(page, orderNo, 'Başlat')
  const openDetail = () => button(row, /^Vişne Reçeli/).click()
  await openDetail()
  const detail = dialog(page, 'İş Emri Detayı')
  await detail.getByRole('tab', { name: 'Süreçler' }).click()
  await button(detail, 'Yeni Süreç').click()
  await detail.getByLabel('Süreç Adı').fill('Kaynat')
  await button(detail, 'Kaydet').click()
  await button(detail, 'Başlat').click()
  await button(detail, 'Tamamla').click()
  await see(detail, 'Tamamlandı')
  await detail.getByRole('tab', { name: 'Kalite Kontrol' }).click()
  await button(detail, 'Yeni Kalite Kontrol').click()
  await detail.getByLabel('Kontrol Adı').fill('Kıvam')
  await detail.getByLabel('Durum').selectOption('Geçti')
  await button(detail, 'Kaydet').click()
  await see(page, 'Kalite kontrol kaydı başarıyla oluşturuldu')
  await button(detail, 'Kapat').last().click()

  const [jars, cherries] = [shelf('Vişne Reçeli 380 g'), shelf('Vişne')]
  await button(row, 'Tamamla').click()
  const completion = dialog(page, 'İş Emrini Tamamla')
  await see(completion, '600,00 TL')
  await completion.getByLabel('Üretilen Miktar').fill('38')
  await completion.getByLabel('Fire Miktarı').fill('2')
  await completion.getByLabel('Ek İşçilik').fill('100')
  // Shares of the planned 40: 38 / 40 is 95 % and 2 / 40 is 5 %.
  await see(completion, '%95')
  await see(completion, '%5')
  await button(completion, 'Tamamla').click()
  await see(page, 'İş emri başarıyla tamamlandı')
  expect(shelf('Vişne Reçeli 380 g') - jars).toBe(38)
  // 4 batches × 4.2 kg = 16.8 kg, because the 2 spoiled jars have used up cherries too. The
  // comparison allows for rounding in the subtraction.
  expect(cherries - shelf('Vişne')).toBeCloseTo(16.8)

  await see(row, '38 / 40')
  await openDetail()
  // The extra 100 lifts labour from 600 to 700, and the total from 2544 to 2644.
  for (const cost of ['1.784,00 TL', '700,00 TL', '160,00 TL', '2.644,00 TL']) await see(detail, cost)
  await button(detail, 'Kapat').last().click()
  const risen = [2644, 1784, 700, 160].map((cost, index) => expect.closeTo(cost + (costs[index] ?? 0), 2))
  // Each attempt opens the report anew, so a total that is late gets another chance.
  await expect.poll(() => readCosts(page)).toEqual(risen)
  await expect.poll(() => readCompletedToday(page)).toEqual([completed + 1])
})

test('staff turn a plan into work orders, and make one of 2,5 kg', async () => {
  // Set before the office is opened for this account, so that the production pages are among its
  // modules from the start.
  people.staff.moduleKeys = ['production', 'products']
  const page = await open('emre@ihlamur.test', '/production-plans')
  await button(page, 'Yeni Plan').click()
  await page.getByLabel('Plan Adı').fill('Yılbaşı')
  await page.getByLabel('Başlangıç Tarihi').fill(`${dayIn(2)}T08:35`)
  await page.getByLabel('Bitiş Tarihi').fill(`${dayIn(3)}T16:45`)
  await button(page, 'Kaydet').click()
  await see(page, 'Üretim planı başarıyla oluşturuldu')
  await button(page, /^Yılbaşı/).click()
  const plan = dialog(page, 'Yılbaşı')
  await button(plan, 'Kalem Ekle').click()
  await button(plan, 'Ekle').click()
  await see(plan, 'Reçete seçimi zorunludur')
  for (const [recipe = '', quantity = ''] of [
    ['vişne reçeli', '20'],
    ['zeytin', '2,5'],
  ]) {
    // The refused attempt above has left the form open for the first item. For the second it has
    // closed and must be opened again.
    if (!(await plan.getByRole('form').isVisible())) await button(plan, 'Kalem Ekle').click()
    await chooseFrom(page, 'Reçete', recipe)
    await plan.getByLabel('Miktar').fill(quantity)
    await button(plan, 'Ekle').click()
    await see(plan, new RegExp(`^${quantity} (Adet|Kg)$`))
    // Otherwise the check at the top of the loop could still see the old form and skip opening a
    // new one.
    await plan.getByRole('form').waitFor({ state: 'detached' })
  }
  await button(plan, 'Aktifleştir').click()
  // An active plan takes no further items, so the button has to disappear.
  await button(plan, 'Kalem Ekle').waitFor({ state: 'detached' })
  await button(plan, 'İş Emrine Dönüştür (2)').click()
  await see(page, '2 iş emri başarıyla oluşturuldu')

  const made = productionOrders(restaurant).all.slice(-2)
  // The orders stand in the sequence of the plan's items, which makes the second one the order in
  // kilos.
  const [, inKilos] = made
  await goTo(page, '/production-orders')
  for (const { orderNo } of made) {
    await button(page.getByRole('row').filter({ hasText: orderNo }), /^(Vişne|Zeytin)/).click()
    const detail = dialog(page, 'İş Emri Detayı')
    // Orders inherit the plan's times. The minutes are unusual enough to tell them from a default,
    // and the date is checked only for its form.
    await see(detail, /^\d\d\.\d\d\.\d{4} 08:35$/)
    await see(detail, /^\d\d\.\d\d\.\d{4} 16:45$/)
    await button(detail, 'Kapat').last().click()
  }
  // An order made from a plan can be started at once, while the one entered by hand went through
  // "Planla" first.
  await step(page, inKilos?.orderNo, 'Başlat')
  const spread = shelf('Zeytin Ezmesi')
  await button(page.getByRole('row').filter({ hasText: inKilos?.orderNo }), 'Tamamla').click()
  const completion = dialog(page, 'İş Emrini Tamamla')
  // Nothing is typed here, so the proposed amount must have arrived before the order is completed.
  // Either decimal sign is accepted.
  await expect.poll(() => completion.getByLabel('Üretilen Miktar').inputValue()).toMatch(/^2[.,]5$/)
  await button(completion, 'Tamamla').click()
  await see(page, 'İş emri başarıyla tamamlandı')
  expect(shelf('Zeytin Ezmesi') - spread).toBe(2.5)
})
