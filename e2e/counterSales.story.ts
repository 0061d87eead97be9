/*
 * Plays sales at the counter through the browser, and checks them on the page, through the
 * service's API, in its tables and on the printed papers. The first test keeps two customers'
 * sales open side by side, then invoices one and partly refunds the other. The second checks on a
 * small window that the button for the sale stays visible below a long cart. The last one stops
 * the server in the middle of work and checks that what was queued is booked once after its
 * return.
 */
import { expect, test } from 'vitest'
import { printers } from '../stand-ins/service/features/printers/printers'
import { checks } from '../stand-ins/service/features/restaurant/checks'
import { clientOf } from '../stand-ins/service/testClient'
import { comesToRest } from './answers'
import { openCounter } from './counter'
import { startProgram } from './program'
import { isInSight, ZOOMED_TILL } from './smallTill'
import { button, openPage, openPanel, signIn } from './steps'

test('two customers at the counter: one buys a package, the other waits, and their sales are followed up', async () => {
  const { page, server } = await startProgram()
  const { service } = server
  const api = clientOf(service, service.demo.people.owner)
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await openPage(page, 'Satış & Sipariş', 'Anlık Satış')
  const goods = page.getByRole('region', { name: 'Satılabilenler' })
  const cart = page.getByRole('region', { name: 'Sepet' })

  // No field is clicked first, so the page itself has to lead the keys to the search. This must
  // work again after a product was pressed.
  await page.keyboard.type('ayran')
  await goods.getByRole('button', { name: /^Ayran/ }).click()
  await page.keyboard.type('peynir')
  await goods.getByRole('button', { name: /^Beyaz Peynir/ }).click()
  await cart.getByText('Sepet (2)').waitFor()

  // The first sale keeps its two lines in its own tab while the second customer is served. It is
  // taken up again further down, after a visit to another page.
  await button(page, 'Yeni Satış Sekmesi (yeni müşteri)').click()
  await page.keyboard.type('kahvaltı')
  await goods.getByRole('button', { name: /^10 Kahvaltı/ }).click()
  // A package needs a customer, so this first attempt is refused. The same cart is sold once the
  // customer has been added.
  await button(cart, 'Hızlı Satış').click()
  await page
    .getByRole('status')
    .getByText(/müşteri seçimi zorunludur/)
    .waitFor()

  await button(cart, 'Yeni müşteri ekle').click()
  // Typed without choosing a field, so the new form must already have the focus in its first name.
  await page.keyboard.type('Işıl')
  await page.getByLabel('Soyad').fill('Çağlayan')
  await page.getByLabel('Telefon').fill('0532 000 70 01')
  await button(page, 'Oluştur').click()
  await button(cart, 'Müşteri: Işıl Çağlayan').waitFor()
  await button(cart, 'Hızlı Satış').click()
  await page.getByText(/^Satış tamamlandı! .* - ₺3.500,00$/).waitFor()
  await cart.getByText('Sepet boş').waitFor()

  await openPage(page, 'Satış & Sipariş', 'POS Satışları')
  await page
    .getByRole('row', { name: /3\.500,00/ })
    .first()
    .waitFor()
  await openPage(page, 'Satış & Sipariş', 'Anlık Satış')
  // The tab's name ends with its number of lines: sale 1 with 2 lines.
  await button(page, 'Satış 1 2').click()
  await cart.getByText('Sepet (2)').waitFor()
  await button(cart, 'Kredi').click()
  await button(cart, 'Hızlı Satış').click()
  await cart.getByText('Sepet boş').waitFor()

  // Read through the API as the owner, to check what was stored and not just what the page shows.
  // None of the ten sessions may be used up by the sale itself.
  const [customer] = (await api.get('/customers?searchTerm=Işıl')).data.items
  const owned = (await api.get(`/customers/${customer.id}/packages`)).data.value.items
  expect(owned).toMatchObject([{ packageName: '10 Kahvaltı', remainingSessions: 10 }])

  await openPage(page, 'Satış & Sipariş', 'POS Satışları')
  const rows = page.getByRole('table', { name: 'POS Satışları' }).getByRole('row')
  // Row 0 is the header. These locators are looked up again at each use, so they point to
  // positions, not to fixed sales. The order must be settled before either is pressed: the waiting
  // customer's sale first, the package second.
  const [newest, earlier] = [rows.nth(1), rows.nth(2)]
  // For a moment the page shows its earlier list, without the newest sale.
  await earlier
    .getByText(/3\.500,00/)
    .first()
    .waitFor()
  await button(earlier, 'Fatura Kes').click()
  await button(page, '🧾 Satış Faturası Kes').click()
  await button(page, 'Fatura Oluştur').click()
  await page.getByText('Satış faturası başarıyla oluşturuldu').waitFor()
  await button(page.getByRole('dialog'), 'Kapat').last().click()
  await earlier.getByText('Faturalandı').waitFor()

  const cheese = async () => (await api.get('/products?searchTerm=Beyaz Peynir')).data.value.items[0].currentStock
  const before = await cheese()
  await button(newest, 'İade').click()
  await button(page, '🔄 İade Et').click()
  // The amount is typed with a decimal comma. It is less than what was sold, so the sale ends up
  // as partly refunded and the stock rises by 0.4, compared with a tolerance because stocks are
  // fractions.
  await page.getByLabel('Beyaz Peynir iade miktarı').fill('0,4')
  await button(page, 'İadeyi Tamamla').click()
  await page.getByText('İade işlemi başarıyla tamamlandı').waitFor()
  expect(await cheese()).toBeCloseTo(before + 0.4)
  await button(page.getByRole('dialog'), 'Kapat').last().click()
  await newest.getByText('Kısmi İade').waitFor()
})

test.each([
  ['Satış & Sipariş', 'Anlık Satış'],
  ['Resto', 'Sıcak Satış'],
])('on a zoomed till the button that takes the money is in sight below six lines: %s, %s', async (group, name) => {
  const { page } = await startProgram()
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  // The window shrinks only after sign-in and after the panel has opened, so just the selling page
  // is tested at this size.
  await page.setViewportSize(ZOOMED_TILL)
  await openPage(page, group, name)
  const tiles = page.getByRole('region', { name: 'Satılabilenler' }).getByRole('button', { name: /₺/ })
  const cart = page.getByRole('region', { name: 'Sepet' })
  // Takes the tiles at positions 1 to 6, each a different product, so every press adds a line and
  // the cart's count equals `line`.
  for (let line = 1; line <= 6; line++) {
    await tiles.nth(line).click()
    const added = cart.getByText(`Sepet (${line})`)
    // Some products ask for their ingredients before they enter the cart, others go in at once.
    // Waiting for whichever comes first avoids hanging on a question that is never asked.
    const ingredients = button(page, 'Tamam')
    await added.or(ingredients).waitFor()
    if (await ingredients.isVisible()) await ingredients.click()
    await added.waitFor()
  }
  await expect.poll(() => isInSight(button(cart, 'Hızlı Satış'))).toBe(true)
  expect(await isInSight(cart.getByRole('button', { name: /: sil$/ }).last())).toBe(true)
})

test('without a network an order still reaches the kitchen, and a sale its customer with a receipt', async () => {
  const { page, server, service, restaurant, printer } = await openCounter()
  // All printers share one port, so the kitchen's slip and the customer's receipt arrive in one
  // list, in the order of printing: index 0 is the order, index 1 the sale.
  for (const each of printers(restaurant).all) each.port = printer.port
  await page.reload()
  await openPanel(page)
  await openPage(page, 'Resto', 'Sıcak Satış')
  const cart = page.getByRole('region', { name: 'Sepet' })
  const chooseMeatballs = async () => {
    await page.getByRole('button', { name: /^Izgara Köfte/ }).click()
    await page.getByRole('checkbox', { name: /Kaşar/ }).check()
    await button(page, 'Tamam').click()
    await cart.getByText('(+Kaşar)').waitFor()
  }
  const sendFrom = async (table: string) => {
    await chooseMeatballs()
    await cart.getByLabel('Masa No').fill(table)
    await button(cart, 'Mutfağa Gönder').click()
    await cart.getByText('Sepet boş').waitFor()
  }
  const ordersOf = (table: string) => checks(restaurant).all.filter(({ tableNo }) => tableNo === table)

  // Nothing was printed before the outage: the program must know the printers all the same.
  await page.getByRole('button', { name: /^Izgara Köfte/ }).waitFor()
  await comesToRest(page)
  await server.stop()
  await sendFrom('Köşe 2')
  await page.getByText('Bağlantı yok; işlem kuyruğa alındı.').waitFor()
  await expect.poll(() => printer.papers()[0]).toContain('SIP')
  const sales = () => checks(restaurant).all.length
  // Counted while the server is stopped, when the kitchen order is still only in the page's queue.
  // After the reconnection both the order and the sale appear, hence 2 more.
  const salesBefore = sales()
  const sellMeatballs = async () => {
    await chooseMeatballs()
    await button(cart, 'Hızlı Satış').click()
    await cart.getByText('Sepet boş').waitFor()
  }
  await sellMeatballs()
  await expect.poll(() => printer.papers()[1]).toContain('355,00')

  await server.start()
  await button(page, 'Çevrimiçi').waitFor()
  // The queue has been sent by now, and sending it must not have stored the order twice.
  expect(ordersOf('Köşe 2')).toHaveLength(1)
  expect(sales()).toBe(salesBefore + 2)
  // The sale is booked, but its answer gets lost.
  service.next.drop('/pos/complete-sale')
  await sellMeatballs()
  await button(page, 'Çevrimiçi').waitFor()
  // One more than before, not two: the page sends the sale again after the lost answer, and the
  // service has to recognise it.
  expect(sales()).toBe(salesBefore + 3)
})
