import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { HotelReservationStatus } from '../renderer/services/enums/hotel'
import { SELLERS } from '../stand-ins/service/demo/marketplace'
import { shopLines } from '../stand-ins/service/demo/store'
import { reservations } from '../stand-ins/service/features/hotel/records'
import { checks } from '../stand-ins/service/features/restaurant/checks'
import { shopperOrders, shopperPays } from '../stand-ins/service/features/store/shopOrders'
import { tenants } from '../stand-ins/service/people'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { comesToRest } from './answers'
import { openOffice } from './office'
import { button, dialog, holdReads, LOST_ANSWER, readMessage, see } from './steps'

const service = createService({ log: () => {} })
const open = openOffice(service)
const { restaurant, people } = service.demo

const LOOK_FIRST = 'Önceki işlem kaydedilmiş olabilir. Önce kontrol edin; yine de göndermek için tekrar basın.'
const CHANGED = 'Kayıt bu arada değişti. Yeni durumu kontrol edip tekrar basın.'
const question = (page: Page) => page.getByRole('alertdialog')

test('a sale whose answer got lost is booked once, even if another customer is served in between', async () => {
  const page = await open(people.owner.email, '/pos')
  const cart = page.getByRole('region', { name: 'Sepet' })
  const choose = (name: RegExp) =>
    page.getByRole('region', { name: 'Satılabilenler' }).getByRole('button', { name }).click()
  const sold = () => checks(restaurant).all.length
  const before = sold()

  await choose(/^Ayran 1 lt/)
  service.next.drop('/pos/complete-sale', 502)
  await button(cart, 'Hızlı Satış').click()
  await see(page, LOST_ANSWER)
  await button(page, 'Yeni Satış Sekmesi (yeni müşteri)').click()
  await choose(/^Beyaz Peynir/)
  await button(cart, 'Hızlı Satış').click()
  await see(page, /^Satış tamamlandı!/)
  expect(sold()).toBe(before + 2)

  await page.getByRole('button', { name: /^Satış 1\s*1$/ }).click()
  await button(cart, 'Kredi').click()
  await button(cart, 'Hızlı Satış').click()
  await readMessage(page, LOOK_FIRST)
  await button(cart, 'Kasaya Gönder').click()
  await button(cart, 'Nakit').click()
  await button(cart, 'Hızlı Satış').click()
  await cart.getByText('Sepet boş').waitFor()
  expect(sold()).toBe(before + 2)
})

test('a refund and a check-out count for the figures that were seen', async () => {
  const seller = tenants(service).getBy({ name: SELLERS.home })
  const order = shopperOrders(service, seller, shopLines(seller, { Ahşap: 10 }), { card: true })
  const payment = shopperPays(seller, order)
  const administrators = [people.admin, people.adminColleague].map(async ({ email }) => {
    const page = await open(email, '/admin/marketplace-payments')
    await page.getByLabel(/tam eşleşme/).fill(order.orderNo)
    await page.getByRole('row').filter({ hasText: order.orderNo }).getByRole('button').first().click()
    const detail = dialog(page, /^Ödeme — /)
    await button(detail, 'PayTR iadesi yap').click()
    await detail.getByLabel(/^İade tutarı/).fill('300')
    await detail.getByLabel(/^Gerekçe/).fill('Kırık geldi')
    await button(detail, 'Devam').click()
    await question(page).waitFor()
    return page
  })
  const [first, second] = await Promise.all(administrators)
  if (!first || !second) throw new Error('Nobody is there')
  const refresh = await holdReads(second, /marketplace\/payments/)
  await button(question(first), 'Onayla ve uygula').click()
  await see(first, 'PayTR iadesi yap: işlem tamamlandı')
  await button(question(second), 'Onayla ve uygula').click()
  refresh()
  await see(second, CHANGED)
  await see(question(second), /Daha önce iade edilen: 300,00/)
  expect(payment.refunded).toBe(300)

  const stay = reservations(restaurant).getBy({ status: HotelReservationStatus.CheckedIn })
  const desk = await open(people.owner.email, `/hotel/reservations/${stay.id}`)
  const leave = 'Çıkış Yap & Hesabı Kapat'
  await button(desk, leave).waitFor()
  await comesToRest(desk)
  const read = desk.waitForResponse(/\/hotel\/reservations\//)
  await button(desk, leave).click()
  await read
  const seen = await question(desk).innerText()
  const refreshDesk = await holdReads(desk, /hotel\/reservations/)
  const charge = { chargeType: 1, description: 'Su', quantity: 2, unitPrice: 45 }
  await clientOf(service, people.owner).post(`/hotel/reservations/${stay.id}/charges`, charge)
  await button(question(desk), leave).click()
  refreshDesk()
  await readMessage(desk, CHANGED)
  await expect.poll(() => question(desk).innerText()).not.toBe(seen)
  expect(stay.status).toBe(HotelReservationStatus.CheckedIn)
  await button(question(desk), leave).click()
  await see(desk, 'Çıkış yapıldı, hesap kapatıldı')
})
