/*
 * Checks that an open order list picks up orders made on another screen without disturbing the
 * person reading it. One page is filtered and scrolled, a second page creates orders, and the
 * first must show them after a minute's pause and a touch, or after a press on its menu entry.
 */
import { expect, test } from 'vitest'
import { suppliers } from '../stand-ins/service/features/suppliers/suppliers'
import { orders, placeOrder } from '../stand-ins/service/features/trade/orders'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, chooseFrom, openPage, openPanel, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const open = openOffice(service)

test("a colleague's orders appear at the first touch after a minute, and at a press on the menu entry", async () => {
  const [supplier] = suppliers(restaurant).all
  const lines = [{ productId: 'cay', quantity: 1, unitPrice: 100 }]
  for (let count = 0; count < 20; count++) placeOrder(restaurant, { orderType: 1, supplierId: supplier?.id, lines })

  const page = await open(people.owner.email)
  await openPanel(page)
  await openPage(page, 'Satış & Sipariş', 'Siparişler')
  const status = page.getByRole('combobox', { name: 'Durum' })
  const [draft] = await status.selectOption('Taslak')
  await see(page, orders(restaurant).all.at(-1)?.orderNo ?? '')
  // The order number is read once, here, so this locator stays with the same order when newer ones
  // are added.
  const inSight = page.getByRole('button', { name: orders(restaurant).all.at(-8)?.orderNo })
  await page.getByRole('main').evaluate(area => area.scrollTo(0, 200))
  const place = await inSight.boundingBox()

  const colleague = await open(people.owner.email, '/orders')
  const order = async () => {
    await button(colleague, 'Yeni Sipariş').click()
    await chooseFrom(colleague, 'Tedarikçi', supplier?.name ?? '')
    await chooseFrom(colleague, 'Ürün, satır 1', 'rize')
    await colleague.getByLabel('Birim Fiyat, satır 1').fill('100')
    await button(colleague, 'Sipariş Oluştur').click()
    await see(colleague, 'Sipariş oluşturuldu')
    return page.getByRole('button', { name: orders(restaurant).all.at(-1)?.orderNo })
  }
  const first = await order()
  await page.clock.install()
  await page.clock.fastForward(61_000)
  // The minute alone must not bring the order in; moving the pointer afterwards does.
  await expect.poll(() => first.count()).toBe(0)
  await page.mouse.move(500, 300)
  await page.mouse.move(510, 310)
  await first.waitFor()

  const second = await order()
  await page.getByRole('link', { name: 'Siparişler', exact: true }).click()
  await second.waitFor()
  // The press on the menu entry must keep the chosen filter and the scroll position: the row
  // watched since the start still has the very same box, two orders later.
  await expect.poll(() => status.inputValue()).toBe(draft)
  await expect.poll(() => inSight.boundingBox()).toEqual(place)
})
