/*
 * One long story about a cash desk that works on while its server is away. Bills are extended,
 * paid and moved offline, the program is killed and started again from what it had kept, and
 * meanwhile the service closes two of the bills by another way. When the server returns, the
 * waiting work is sent, and the test compares what the page tells with the bills in the service.
 * The order of the steps is the story itself: each stage relies on the amounts and waiting
 * payments that the stages before it left behind.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { sumMoney } from '../renderer/utils/money'
import { checks, isOpen, totalOf } from '../stand-ins/service/features/restaurant/checks'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { startProgram } from './program'
import { button, keptNames, menuArrives, openPage, openPanel, signIn } from './steps'

/**
 * Matches the beginning of the button's name, since a tile's text goes on after the table. `Salon
 * 1` would match a `Salon 10` as well, so the tables used here must not share a beginning.
 */
const tile = (page: Page, name: string) => button(page, new RegExp(`^${name}`))

/**
 * Waiting for one known tile makes sure the tables have loaded before a caller clicks.
 */
async function openCashDesk(page: Page) {
  await openPanel(page)
  await openPage(page, 'Resto', 'Kasa')
  await tile(page, 'Salon 4').waitFor()
}

async function openTable(page: Page, name: string) {
  await openPage(page, 'Resto', 'Masa Sipariş')
  await page.getByRole('heading', { name: 'Masa Siparisleri' }).waitFor()
  await button(page, new RegExp(name)).click()
}

test('an evening with an outage and a power cut: nothing is paid twice, and a refused payment is told', async () => {
  const service = createService()
  const { restaurant, people } = service.demo
  const first = await startProgram({ service })
  const { page, server } = first
  // Starts listening before the sign-in, which may already fetch the menu. It is awaited just
  // before the server stops, because dishes can't be added offline from a menu that never came.
  const menuIsThere = menuArrives(page)
  await signIn(page, people.owner.email)
  await openCashDesk(page)
  await tile(page, 'Salon 4').click()
  const payment = page.getByRole('region', { name: 'Ödeme' })
  await payment.getByText('₺420,00').first().waitFor()

  await menuIsThere
  // Dishes that wait for the server stand on the bill, and are paid with it.
  await server.stop()
  await button(page, 'Ürün Ekle').click()
  const dialog = page.getByRole('dialog', { name: /^Ürün Ekle/ })
  await dialog.getByRole('button', { name: /^AYRAN/ }).click()
  await button(dialog, 'Adisyona Ekle').click()
  // The bill of ₺420 and one AYRAN for ₺45 make ₺465, although the server knows nothing of the
  // drink yet.
  await payment.getByText('₺465,00').waitFor()
  await button(payment, 'Ödemeyi Tamamla').click()
  await tile(page, 'Salon 4').getByText('Ödendi, gönderilecek').waitFor()
  await button(page, /^Çevrimdışı · 3 bekleyen/).waitFor()

  // Guests move to a free table, and others sit down at theirs.
  const order = async (table: string, at = page) => {
    // `at` is the page to work on. It falls back to the first program's page, so after the restart
    // the new page has to be passed.
    await tile(at, table).click()
    await button(at, 'Ürün Ekle').click()
    const adding = at.getByRole('dialog', { name: /^Ürün Ekle/ })
    await adding.getByRole('button', { name: /^AYRAN/ }).click()
    await button(adding, 'Adisyona Ekle').click()
  }
  await order('Salon 2')
  // The table owed ₺780 before, and the AYRAN brings it to ₺825. This whole sum then has to move
  // to Salon 7.
  await payment.getByText('₺825,00').waitFor()
  await button(page, 'Masa Taşı / Birleştir').click()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /Salon 7/ })
    .click()
  await button(page, 'Taşı').click()
  await tile(page, 'Salon 7').getByText('₺825,00').waitFor()
  await order('Salon 2')
  // The new guests owe ₺45. A sum of ₺870 would mean that the moved bill still hung on the table.
  await payment.getByText('₺45,00').first().waitFor()
  await button(payment, 'Ödemeyi Tamamla').click()

  // Another table's payment, which the server is going to refuse.
  await tile(page, 'Salon 1').click()
  await button(payment, 'Ödemeyi Tamamla').click()
  await tile(page, 'Salon 1').getByText('Ödendi, gönderilecek').waitFor()

  // The power fails while a waiter puts an order together.
  await openTable(page, 'Salon 6')
  await page.getByRole('button', { name: /^AYRAN/ }).click()
  await page.getByText('1 urun').waitFor()
  // The program may be killed only after the draft is in its storage, or there would be nothing to
  // find after the restart.
  await expect.poll(() => keptNames(page)).toContain('kept:table-order')
  await first.kill()

  // The second run carries on from the first. No sign-in follows, and the payment for Salon 4 must
  // still be waiting to be sent.
  const { page: later } = await startProgram({ after: first })
  await openCashDesk(later)
  await tile(later, 'Salon 4').getByText('Ödendi, gönderilecek').waitFor()
  // The next guests at the table owe only their own order.
  await order('Salon 4', later)
  const laterPayment = later.getByRole('region', { name: 'Ödeme' })
  // The earlier bill of ₺465 is paid but not yet sent, so it must not be added to these ₺45.
  await laterPayment.getByText('₺45,00').first().waitFor()
  await button(laterPayment, 'Ödemeyi Tamamla').click()
  await tile(later, 'Salon 4').getByText('Ödendi, gönderilecek').waitFor()

  const openOf = (name: string) => checks(restaurant).all.filter(check => isOpen(check) && check.tableNo === name)
  // Both bills are paid through a client of the service while the program's server is still down.
  // The kept payment for Salon 1 and the draft for Salon 6 therefore meet closed bills once the
  // server is back.
  for (const { id } of [...openOf('Salon 1'), ...openOf('Salon 6')])
    await clientOf(service, people.staff).post(`/pos/orders/${id}/pay`, { paymentMethod: 1 })
  await server.start()
  await later.getByRole('link', { name: 'Müşteriler' }).click()
  const told = later.getByRole('alert', { name: 'Kaydedilemeyen ödeme ve siparişler' })
  await told.getByText('Ödeme · Salon 1 · ₺240,00').waitFor()
  await told.getByText('Adisyon başka bir kasada ödenmiş veya iptal edilmiş.').waitFor()
  await button(told, 'Anlaşıldı').click()
  await told.waitFor({ state: 'detached' })
  // The draft kept through the power cut belonged to a bill that has been closed since, and the
  // waiter has to be told so.
  await openTable(later, 'Salon 6')
  await later.getByText(/^Önceki hesap kapandı/).waitFor()
  // The waiting payments are sent in the background, hence the poll. Both bills of Salon 4 have to
  // be closed, the one from before the cut and the one from after it.
  await expect.poll(() => openOf('Salon 4')).toEqual([])
  expect(openOf('Salon 2')).toEqual([])
  // The moved bill was never paid, so its ₺780 and ₺45 must still stand open at Salon 7, once.
  expect(sumMoney(openOf('Salon 7').map(totalOf))).toBe(825)
})
