/*
 * Follows one till through a lost answer, a kill, an outage and a maintenance page, and compares
 * the service's sales and stock with the counts from before. The first program stores what the
 * till needs and is killed in the middle of a sale. The second one starts from that store without
 * a server, queues its sales and sends them once the service answers again. The counts at each
 * stage show whether a sale was lost or booked twice.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { products } from '../stand-ins/service/features/products/products'
import { checks } from '../stand-ins/service/features/restaurant/checks'
import { stockOf } from '../stand-ins/service/ledger'
import { createService } from '../stand-ins/service/service'
import { startProgram } from './program'
import { button, keptNames, openPage, openPanel, signIn } from './steps'
import { takeClock } from './takeClock'

const openCounter = (page: Page) => openPage(page, 'Satış & Sipariş', 'Anlık Satış')
const cartOf = (page: Page) => page.getByRole('region', { name: 'Sepet' })

test('a shop sells on through an outage, a power cut and a maintenance page, and all of it is booked once', async () => {
  const service = createService()
  const { restaurant, people } = service.demo
  const tea = products(restaurant).getBy({ name: 'Rize Çayı 1 kg' })
  const teaBefore = stockOf(restaurant, tea.id)
  const salesBefore = checks(restaurant).all.length

  const first = await startProgram({ service })
  const { page, server } = first
  await signIn(page, people.owner.email)
  await openPanel(page)
  // The till stores all products one minute after its start.
  const clock = await takeClock(page)
  // The clock is taken before this reload, so that the till's minute is counted on it from the
  // start.
  await page.reload()
  await openCounter(page)
  await cartOf(page).waitFor()
  await clock.pass(1.5)
  // The second program starts without a server and has only these records to work with. The names
  // come as one string, so a part of a name is enough for a match.
  for (const name of ['till-products', '/resto-tables', '/pos/orders?statuses', '/product-groups', '/cash-registers'])
    await expect.poll(() => keptNames(page)).toContain(name)
  await page.keyboard.type('ayran')
  await page.getByRole('button', { name: /^Ayran 1 lt/ }).click()
  await button(cartOf(page), 'Kredi').click()
  // The sale is booked, but the program ends before it gets the answer.
  service.next.hold('/pos/complete-sale')
  await button(cartOf(page), 'Hızlı Satış').click()
  // The program may be killed only after the booking; killed earlier, it would leave nothing that
  // could be booked twice.
  await expect.poll(() => checks(restaurant).all.length).toBe(salesBefore + 1)
  await first.kill()
  await server.stop()

  const second = await startProgram({ after: first })
  const later = second.page
  await openPanel(later)
  await openCounter(later)
  const cart = cartOf(later)
  // Without an answer the sale counts as open, so its article must still be in the cart after the
  // restart.
  await cart.getByText('Sepet (1)').waitFor()
  // Waits for the empty cart, because an article typed earlier could join the sale before it.
  const sell = async () => {
    await button(cart, 'Hızlı Satış').click()
    await cart.getByText('Sepet boş').waitFor()
  }
  // Sends the sale that the service has already booked a second time.
  await sell()
  await later.getByText('Bağlantı yok; işlem kuyruğa alındı.').waitFor()
  await later.keyboard.type('8690000000017')
  await later.getByRole('button', { name: /^Rize Çayı/ }).click()
  await sell()
  await button(later, 'Çevrimdışı · 2 bekleyen').waitFor()
  await openPage(later, 'Resto', 'Kasa')
  await button(later, /^Salon 4/).waitFor()

  await server.start()
  await button(later, 'Çevrimiçi').waitFor()
  // Two sales were queued, but the first had been booked before the kill: one then and one now
  // make two, not three.
  expect(checks(restaurant).all).toHaveLength(salesBefore + 2)
  expect(stockOf(restaurant, tea.id)).toBe(teaBefore - 1)
  await expect.poll(() => button(later, 'Tekrar Dene').count()).toBe(0)

  service.next.underMaintenance = true
  await openCounter(later)
  await later.keyboard.type('rize')
  await later.getByRole('button', { name: /^Rize Çayı/ }).click()
  await sell()
  await button(later, 'Çevrimdışı · 1 bekleyen').waitFor()
  // Set before the maintenance ends. The other way round, the queued sale could be booked before
  // the refusal is in place.
  service.next.answer(409, { error: 'Rize Çayı 1 kg: stok yetersiz.' }, '/pos/complete-sale')
  service.next.underMaintenance = false
  const told = later.getByRole('alert', { name: 'Kaydedilemeyen ödeme ve siparişler' })
  await told.getByText('Hızlı satış · ₺151,40').waitFor()
  await told.getByText('Nedenini giderip yeniden gönderin.').waitFor()
  await button(told, 'Tekrar Gönder').click()
  await told.waitFor({ state: 'detached' })
  // One tea was sold in the outage and one now. The refused attempt must not have taken any stock.
  await expect.poll(() => stockOf(restaurant, tea.id)).toBe(teaBefore - 2)
  expect(checks(restaurant).all).toHaveLength(salesBefore + 3)
})
