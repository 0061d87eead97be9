import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { CourierOrderStatus } from '../renderer/services/enums/courier'
import { addLocalDays, formatDay, toLocalIsoDate } from '../renderer/utils/days'
import { toKurus } from '../renderer/utils/money'
import { couriers } from '../stand-ins/service/features/courier/couriers'
import { courierOrders } from '../stand-ins/service/features/courier/orderProgress'
import { courierPayments } from '../stand-ins/service/features/courierFinance/payouts'
import { platformCustomerOrders } from '../stand-ins/service/features/courierFinance/platformConnections'
import { courierConnections } from '../stand-ins/service/features/menu/platformMenus'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { openOffice } from './office'
import { button, chooseFrom, dialog, goTo, kurusIn, LOST_ANSWER, rowOf, see } from './steps'

const service = createService({ log: () => {} })
const open = openOffice(service)
const { restaurant, people } = service.demo
/**
 * Requests go out as the owner, so a story can prepare orders without clicking through pages that
 * it does not test.
 */
const api = clientOf(service, people.owner)

const today = toLocalIsoDate(new Date())

const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click()

const move = (id: string, status: CourierOrderStatus) => api.put(`/courier/orders/${id}/status`, { status })

/** Closes the cards of new orders, which would go on ringing. */
async function closeAlertCards(page: Page, orders: number) {
  const alarm = page.getByRole('alertdialog')
  // Closing a card moves the next one to the front and lowers the total: three orders show "1 /
  // 3", "1 / 2" and "1 / 1". Waiting for each counter keeps a click from landing on a card that is
  // already closing.
  for (let left = orders; left > 0; left--) {
    await see(alarm, `1 / ${left}`)
    await button(alarm, 'Kapat').click()
  }
}

/** Creates an order that a customer has placed by phone. */
async function takeOrder(details: object) {
  // The caller's details are spread last, so they replace these defaults where both name a field.
  const order = { externalPlatform: 3, totalAmount: 300, ...details }
  return (await api.post('/courier/orders', order)).data.value.id as string
}

test('a courier is paid in two parts', async () => {
  const courier = couriers(restaurant).getBy({ firstName: 'İsmail' })
  // The two fees add up to 300.50 TL, the net amount that the payment form must work out by
  // itself. The half lira also shows whether decimals survive.
  for (const courierFee of [140.5, 160]) {
    const id = await takeOrder({ customerName: 'Deniz', courierFee })
    await api.put(`/courier/orders/${id}/assign-courier`, { courierId: courier.id })
    await move(id, CourierOrderStatus.Delivered)
  }
  // Balances are turned into kuruş, so that the subtraction further down is exact. It is a
  // function because the till is read both before and after the payments.
  const inTill = async () => toKurus((await api.get('/cash-registers?isActive=true')).data.items[0].balance)
  // Taken before the first payment, so that later checks look at differences and do not depend on
  // what the till and the ledger already held.
  const before = { till: await inTill(), lines: (await api.get('/courier/accounting/transactions')).data.totalCount }

  const page = await open(people.owner.email, '/courier/payments')
  const form = dialog(page, 'Ödeme Oluştur')
  // Used twice for the same courier and day: once to pay, and once to see that the same earnings
  // can't be paid again.
  const begin = async () => {
    await button(page, 'Ödeme Oluştur').first().click()
    await chooseFrom(page, 'Kurye', 'ismail')
    await form.getByLabel('Dönem Başlangıç').fill(today)
    await form.getByLabel('Dönem Bitiş').fill(today)
  }
  await begin()
  await see(form, 'Teslimat Sayısı')
  const figure = (label: string) => form.getByText(label, { exact: true }).locator('xpath=following-sibling::*[1]')
  await expect.poll(() => figure('Teslimat Sayısı').innerText()).toBe('2')
  const amount = form.getByLabel(/^Tutar \(TL\)/)
  // The net amount and the proposed payment are read as a pair, and must both arrive at 140.50 +
  // 160 = 300.50.
  await expect
    .poll(async () => [await figure('Net Tutar').innerText(), await amount.inputValue()])
    .toEqual(['300,50 TL', '300,50'])
  // The fuel allowance is added to the net amount, and the proposed payment follows: 300.50 + 25 =
  // 325.50.
  await form.getByLabel('Yakıt Hakkı (TL)').fill('25')
  await expect
    .poll(async () => [await figure('Net Tutar').innerText(), await amount.inputValue()])
    .toEqual(['325,50 TL', '325,50'])
  // Paying less than proposed leaves 325.50 - 225.50 = 100 TL open, which makes the payment a
  // partial one.
  await amount.fill('225,50')
  await button(form, 'Oluştur').click()
  await form.waitFor({ state: 'detached' })
  await see(rowOf(page, /İsmail/), 'Kısmi Ödendi')

  // Both deliveries now belong to the first payment. The period therefore has no unpaid earnings,
  // although 100 TL of that payment is still open.
  await begin()
  await see(form, 'Bu dönem için ödenmemiş kazanç bulunamadı. Önce siparişleri "Teslim Edildi" durumuna geçirin.')
  await expect.poll(() => button(form, 'Oluştur').isDisabled()).toBe(true)
  await button(form, 'İptal').click()

  await goTo(page, '/courier/accounting')
  await openTab(page, 'Kurye Odemeleri')
  const row = rowOf(page, /İsmail/)
  await see(row, '100,00 TL')
  // Must be set up before the confirming click, since it concerns a request that is still to come.
  service.next.drop('/courier/payments/')
  await button(row, 'Tamamini Ode').click()
  const question = page.getByRole('alertdialog')
  await see(question, /^İsmail.*: 100,00 TL ödensin mi\?$/)
  await button(question, 'Tamamini Ode').click()
  await see(page, LOST_ANSWER)
  // The payment was booked although its answer got lost: it is shown, and not offered again.
  await see(row, 'Odendi')
  await question.waitFor({ state: 'detached' })
  // 225.50 + 100 = 325.50. A rest that was booked twice would show here as 425.50.
  expect(courierPayments(restaurant).all.at(-1)).toMatchObject({ netPayment: 325.5, paidAmount: 325.5 })
  expect(before.till - (await inTill())).toBe(toKurus(325.5))

  await openTab(page, 'Islemler')
  // Each of the two part payments adds one line to the ledger.
  await see(page, String(before.lines + 2))
  const lines = page.getByRole('row', { name: /İsmail Yavuz kurye ödemesi/ })
  await expect.poll(() => lines.getByText('Gider').filter({ visible: true }).count()).toBe(2)
  // The first element of the match is the whole text and is skipped; the second is the balance
  // after the topmost payment line.
  const [, newest] = /Bakiye Sonrasi:\s*(\S+)/.exec(await lines.first().innerText()) ?? []
  await openTab(page, 'Genel Bakiye')
  const net = page.getByText('Net Bakiye', { exact: true }).locator('xpath=following-sibling::*[1]')
  // The overall balance has to equal the balance after the newest line. Comparing kuruş leaves
  // differences in formatting out of it.
  await expect.poll(async () => kurusIn(await net.innerText())).toBe(kurusIn(newest))
})

test('a platform, from its secret to its debt', async () => {
  const page = await open(people.owner.email, '/courier/integrations')
  await button(page, 'Yeni Bağlantı').click()
  const form = dialog(page, 'Yeni Kurye Entegrasyonu')
  await form.getByLabel('Platform', { exact: true }).selectOption('Yemeksepeti')
  await form.getByLabel('Bağlantı Adı').fill('Sahil')
  await form.getByLabel('Zincir Kodu').fill('IHL-2')
  await form.getByLabel('API Anahtarı').fill('sahil-gizli-anahtar')
  await form.getByLabel('Komisyon Oranı (%)').fill('12,5')
  await button(form, 'Oluştur').click()
  await see(page, 'Bağlantı oluşturuldu')
  // This is the service's own record. It supplies the webhook key and the id, and later tells
  // whether the shop is open on the platform's side.
  const connection = courierConnections(restaurant).getBy({ displayName: 'Sahil' })
  const address = dialog(page, 'Webhook Adresi')
  await see(address, new RegExp(connection.webhookKey))
  await button(address, 'Tamam').click()
  // The pattern fits both "Sahil" and the later name "Sahil Şubesi", so the same locator still
  // finds the card after the renaming.
  const card = page.getByRole('listitem').filter({ hasText: /Sahil/ })
  await see(card, /••••/)
  // Once its dialog is closed the key must be gone from the whole markup, attributes included, and
  // not just from the visible text.
  expect(await page.content()).not.toContain(connection.webhookKey)

  await button(card, 'Düzenle').click()
  const edit = dialog(page, 'Bağlantıyı Düzenle')
  await edit.getByLabel('Bağlantı Adı').fill('Sahil Şubesi')
  await button(edit, 'Güncelle').click()
  await edit.waitFor({ state: 'detached' })
  await see(card, 'Sahil Şubesi')
  await button(card, 'Test').click()
  await see(page, 'Bağlantı başarılı')

  const guests = ['Ece Vural', 'Umut Şen', 'Nil Ateş']
  const items = [{ name: 'Izgara Köfte', quantity: 1, price: 199.9 }]
  // Puts three orders on the platform's side, with the ids YS-0 to YS-2. They reach the restaurant
  // only when they are pulled.
  platformCustomerOrders(
    connection,
    guests.map((customerName, index) => ({ id: `YS-${index}`, customerName, items })),
  )
  const pull = button(card, 'Siparişleri Çek')
  await pull.click()
  await see(page, 'Siparişler çekildi: 3 yeni, 0 atlandı')
  await closeAlertCards(page, 3)
  // The platform offers the same three ids again, so they must be skipped and not stored twice.
  await pull.click()
  await see(page, 'Siparişler çekildi: 0 yeni, 3 atlandı')
  const kitchen = await open(people.owner.email)
  await kitchen.getByRole('button', { name: /^Restoran/ }).click()
  for (const guest of guests) await kitchen.getByRole('listitem').filter({ hasText: guest }).first().waitFor()
  await kitchen.close()

  // Two deliveries and a cancellation: the ledger must count two of the three orders.
  const outcomes = [CourierOrderStatus.Delivered, CourierOrderStatus.Delivered, CourierOrderStatus.Cancelled]
  // Filtering by connection leaves out the orders that other stories created in the same
  // restaurant.
  const orders = courierOrders(restaurant).all.filter(({ connectionId }) => connectionId === connection.id)
  for (const [index, { id }] of orders.entries()) await move(id, outcomes[index] ?? CourierOrderStatus.Delivered)
  await goTo(page, '/courier/platform-ledger')
  const owed = rowOf(page, /Sahil Şubesi/)
  // The cancelled order is left out, so the turnover is 2 × 199.90 = 399.80 TL.
  await see(owed, '2 sipariş: bağlantı komisyon oranından (tahmin) — %12,50')
  await see(owed, '399,80 TL')
  // A commission of 12.5 % for each of two orders of 199.90 TL.
  await see(owed, '-49,98 TL')

  await goTo(page, '/courier/integrations')
  await openTab(page, 'Gün Sonu (Mutabakat)')
  await page.getByLabel('Platform', { exact: true }).selectOption('Yemeksepeti')
  const total = rowOf(page, /^Genel Toplam/)
  // The end-of-day table must agree with the ledger, but gives the commission without a minus
  // sign.
  await see(total, '399,80')
  await see(total, '49,98')

  await openTab(page, 'Bağlantılar')
  await button(card, 'Durumu yenile').click()
  await see(card, 'Açık')
  const close = button(card, 'Mağazayı Kapat')
  const question = page.getByRole('alertdialog')
  await close.click()
  await button(question, 'Vazgeç').click()
  // Backing out of the question must leave the shop open, which is checked in the service's record
  // and not on the page.
  expect(connection.platformSide.isOpen).toBe(true)
  await close.click()
  await button(question, 'Kapat').first().click()
  await see(page, 'Mağaza kapatıldı')
  await see(card, 'Kapalı')
})

test('returning customers are recognised and counted by period', async () => {
  const guest = { customerName: 'Reyhan Ak', customerPhone: '0531 000 77 15' }
  // The calls are awaited one after another, so the ids stand in the order of creation and the
  // last belongs to the newest order.
  const ids = [await takeOrder(guest), await takeOrder(guest), await takeOrder(guest)]
  // Moves the first order back by 20 days and the second by 8, while the third stays on today.
  // This has to happen before the page loads the history.
  for (const [index, days] of [20, 8].entries()) {
    const order = courierOrders(restaurant).get(ids[index] ?? '')
    order.createdAt = addLocalDays(new Date(), -days).toISOString()
  }
  const first = courierOrders(restaurant).get(ids[0] ?? '')
  const page = await open(people.owner.email, `/courier/orders/${ids[2]}`)
  await see(page, 'Tekrar eden müşteri')
  await see(page, /bu 3\. siparişi/)
  await button(page, 'Tüm Geçmişi Gör').click()
  const profile = dialog(page, 'Müşteri profili')
  await see(profile, 'Reyhan Ak')

  await profile.getByRole('button', { name: new RegExp(first.orderNo) }).click()
  await see(page, `Sipariş #${first.orderNo}`)
  await button(page, 'Geri').click()
  // Going back from the old order must bring the profile up again, not just the page beneath it.
  await see(profile, 'Reyhan Ak')
  await page.keyboard.press('Escape')
  await profile.waitFor({ state: 'detached' })

  const range = () => page.getByText(/^Rakamlar .* arasına aittir\./).innerText()
  const shown = await range()
  await button(page, 'Özel').click()
  const start = page.getByLabel('Başlangıç')
  // The custom range starts 89 days ago, which together with today makes 90 days.
  await expect
    .poll(() => start.inputValue())
    .toBe(formatDay(toLocalIsoDate(addLocalDays(new Date(), -89)), 'dd.MM.yyyy'))
  const customers = page.getByText('Müşteri', { exact: true }).first().locator('xpath=following-sibling::*[1]')
  const count = await customers.innerText()
  // A start three days ahead lies after the end of the range, so the input is invalid.
  await start.fill(toLocalIsoDate(addLocalDays(new Date(), 3)))
  await start.blur()
  await see(page, 'Başlangıç tarihi bitiş tarihinden sonra olamaz. Son geçerli aralık gösteriliyor.')
  // The invalid range must change neither the stated period nor the customer count.
  await expect.poll(async () => [await range(), await customers.innerText()]).toEqual([shown, count])

  // Seven days are too short to tell who has stayed away, so the group is empty and the page
  // suggests a longer period. With 90 days the absent customer appears.
  await button(page, 'Son 7 gün').click()
  await openTab(page, 'Uzun Süredir Gelmeyen')
  await see(page, 'Bu grupta müşteri yok')
  await see(page, 'Uzun süredir gelmeyenleri görmek için 90 gün veya 1 yıl seçin')
  await button(page, 'Son 90 gün').click()
  await see(page, 'Şule Korkmaz')
})
