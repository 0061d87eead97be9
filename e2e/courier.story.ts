/*
 * Follows courier orders and delivery zones through the office's pages, and compares them with the
 * records in the service. All tests share one service, and the last one empties its zones, so a
 * test placed after it would find none. The records are the service's own objects: a test changes
 * them directly to act behind the page's back, and reads them again after the page has saved.
 */
import { expect, test } from 'vitest'
import { CourierOrderStatus } from '../renderer/services/enums/courier'
import { customerOrders } from '../stand-ins/service/demo/courier'
import { deliveryZones } from '../stand-ins/service/features/courier/deliveryZones'
import { CheckStatus, checks } from '../stand-ins/service/features/restaurant/checks'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { openOffice } from './office'
import { button, dialog, holdReads, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)
const open = openOffice(service)

test('an order that the customer has cancelled is not cooked, and a cooked one is cancelled with its refund', async () => {
  const paid = { paymentStatus: 2, paymentMethod: 2, onlinePaymentRoute: 'marketplace' }
  const cancelled = customerOrders(service, restaurant, { AYRAN: 1 }, { ...paid, customerName: 'Ece Vural' })
  const cooked = customerOrders(service, restaurant, { 'Adana Kebap': 1 }, { ...paid, customerName: 'Umut Şen' })
  // Sent to the kitchen before the page opens. This gives the order its kitchen document, which
  // the end of the test looks up.
  await api.post(`/courier/orders/${cooked.id}/send-to-kitchen`)
  const page = await open(people.owner.email)
  await page.getByRole('button', { name: /^Restoran/ }).click()
  const card = (name: string) => page.getByRole('listitem').filter({ hasText: name })
  await card('Ece Vural').waitFor()

  // Holds back the page's reading of orders, so it goes on showing the card while the order is
  // cancelled in the service. The press then comes from an outdated list, and only after it may
  // the page read again.
  const refresh = await holdReads(page, /courier\/orders/)
  cancelled.status = CourierOrderStatus.Cancelled
  await button(card('Ece Vural'), /^İlerlet/).click()
  refresh()
  await see(page, 'Sipariş başka bir işlemle değişti (ör. müşteri iptal etti) — liste yenilendi.')
  await card('Ece Vural').waitFor({ state: 'detached' })

  await card('Umut Şen')
    .getByTitle(/sipariş detayını aç/)
    .click()
  const order = dialog(page, `#${cooked.orderNo}`)
  await order.getByText('Mutfakta').waitFor()
  await button(order, 'İptal Et').click()
  await see(order, /₺\d+,00 müşteriye PayTR üzerinden OTOMATİK iade edilir/)
  const confirm = button(order, 'İptali Onayla')
  // Blanks alone do not count as a reason, so the button stays disabled. The real reason is typed
  // with blanks around it and must be stored without them.
  await order.getByLabel('İptal sebebi').fill('   ')
  await expect.poll(() => confirm.isDisabled()).toBe(true)
  await order.getByLabel('İptal sebebi').fill(' Adres yanlış ')
  await confirm.click()
  await order.waitFor({ state: 'detached' })
  await card('Umut Şen').waitFor({ state: 'detached' })
  expect(cooked.cancelReason).toBe('Adres yanlış')
  // Cancelling the order has to reach the kitchen's check as well, or the meal would still be
  // prepared.
  expect(checks(restaurant).get(cooked.kitchenDocumentId ?? '').orderStatus).toBe(CheckStatus.Cancelled)
})

test('a new delivery zone', async () => {
  const page = await open(people.owner.email, '/courier/zones')
  await see(page, 'Servis alanı denetimi AÇIK.')
  // Switches off every active zone that has a boundary. Once none is left, the page reports that
  // the delivery area is no longer checked.
  for (const { name, geoJson, isActive } of deliveryZones(restaurant).all)
    if (geoJson && isActive) await page.getByRole('switch', { name: `${name}: Pasife çek` }).click()
  await see(page, 'Servis alanı denetimi şu anda KAPALI.')

  await button(page, 'Bölge Ekle').click()
  const form = dialog(page, 'Bölge Ekle')
  await form.getByLabel('Bölge Adı').fill('Yeldeğirmeni')
  const map = form.locator('.leaflet-container')
  await map.click({ position: { x: 300, y: 100 } })
  await map.click({ position: { x: 500, y: 100 } })
  // Two corners enclose no area, so saving is refused. The form keeps them, and the third click
  // completes the same drawing.
  await button(form, 'Kaydet').click()
  await see(form, /^Bölge sınırı için en az 3 köşe gerekir/)
  await map.click({ position: { x: 400, y: 250 } })
  await button(form, 'Kaydet').click()
  await form.waitFor({ state: 'detached' })
  await see(page, 'Servis alanı denetimi AÇIK.')

  // Taken after the form has closed, when the new zone is the last in the table. The same object
  // is read again after each change of the fee.
  const zone = deliveryZones(restaurant).all.at(-1)
  const drawn = zone?.geoJson
  const row = page.getByRole('row').filter({ hasText: 'Yeldeğirmeni' })
  const changeFee = async (fee: string, shown: string) => {
    await button(row, 'Yeldeğirmeni: Düzenle').click()
    const edit = dialog(page, 'Bölge Düzenle')
    await edit.getByLabel('Ekstra Teslimat Ücreti (TL)').fill(fee)
    await button(edit, 'Kaydet').click()
    await edit.waitFor({ state: 'detached' })
    await row.getByText(shown).first().waitFor()
  }
  // Zero and an empty field mean different things: 0 is stored as 0 and shown as free, while an
  // empty fee is stored as null and shown as the default. Changing the fee must also leave the
  // boundary as drawn.
  await changeFee('0', 'Ücretsiz')
  expect([zone?.extraDeliveryFee, zone?.geoJson]).toEqual([0, drawn])
  await changeFee('', 'Varsayılan')
  expect(zone?.extraDeliveryFee).toBeNull()
})

test('the map stays where it is while the first zone is drawn', async () => {
  // Without any zone, the one drawn next is the first, which is the case under test.
  deliveryZones(restaurant).clear()
  const page = await open(people.owner.email, '/courier/zones')
  await button(page, 'Bölge Ekle').first().click()
  const map = page.locator('.leaflet-container')
  // Both clicks are at the same height and 200 pixels apart. If the map moved after the first,
  // that corner would move with it and the distance would differ.
  for (const x of [100, 300]) await map.click({ position: { x, y: 100 } })
  const corners = map.locator('.leaflet-marker-icon')
  await expect.poll(() => corners.count()).toBe(2)
  const [first, second] = await corners.evaluateAll(icons => icons.map(icon => icon.getBoundingClientRect().left))
  // A precision of -1 allows a difference of less than 5 pixels: 196 passes, 195 does not.
  // Comparing the distance avoids having to know where the icon sits relative to its corner.
  expect(Number(second) - Number(first)).toBeCloseTo(200, -1)
})
