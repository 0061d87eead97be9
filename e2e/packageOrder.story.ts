import { expect, test } from 'vitest'
import { CourierOrderStatus } from '../renderer/services/enums/courier'
import { readEscPos } from '../stand-ins/printer/escposText'
import { startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { courierOrders, moveOrder } from '../stand-ins/service/features/courier/orderProgress'
import { cashRegisters } from '../stand-ins/service/features/finance/moneyHolders'
import { printers } from '../stand-ins/service/features/printers/printers'
import { CheckStatus, checks } from '../stand-ins/service/features/restaurant/checks'
import { balanceOf } from '../stand-ins/service/ledger'
import { startProgram } from './program'
import { button, chooseFrom, dialog, see, signIn } from './steps'

test('a telephone order: written down, cooked, brought and paid', async () => {
  const { page, server } = await startProgram()
  const { restaurant, people } = server.service.demo
  const { port, jobs } = await startReceiptPrinter()
  // With the printers all leading to one port, a ticket is found whichever of them the program
  // picks.
  for (const printer of printers(restaurant).all) printer.port = port
  // A job still being received is left out, so a half-read ticket is neither parsed nor counted.
  const tickets = () => jobs.filter(job => job.isComplete).map(job => readEscPos(job.bytes))
  // Adds up the registers, so the test needn't know which one the money goes into.
  const inTill = () =>
    cashRegisters(restaurant).all.reduce((sum, register) => sum + balanceOf(restaurant, register.id), 0)
  await signIn(page, people.owner.email)
  await page.getByRole('button', { name: /^Restoran/ }).click()

  await button(page, 'Yeni Sipariş').click()
  const form = dialog(page, 'Yeni Sipariş')
  await form.getByLabel('Müşteri Adı').fill('Nalan Kaya')
  await form.getByLabel('Müşteri Telefon').fill('0532 000 11 22')
  await form.getByLabel('Paket Açıklaması').fill('3 porsiyon mantı')
  await form.getByLabel('Toplam Tutar (₺)').fill('450')
  await button(form, 'Sipariş Oluştur').click()
  const column = (name: string) => page.getByRole('region', { name, exact: true })
  const cardIn = (name: string) => column(name).getByRole('listitem').filter({ hasText: 'Nalan Kaya' })
  await cardIn('Yeni').waitFor()
  // The service's own record, not a copy of what the page shows: its events are counted further
  // down.
  const order = courierOrders(restaurant).getBy({ customerName: 'Nalan Kaya' })
  // Looks the check up anew at each call, so polls see its present state and the id the order has
  // by then.
  const check = () => checks(restaurant).get(order.kitchenDocumentId ?? '')

  const openTab = (name: string) => page.getByRole('tab', { name }).click()
  await page.getByPlaceholder('Menü ara...').fill('siparişler')
  await page.getByRole('navigation').getByText('Siparişler', { exact: true }).first().click()
  const row = page.getByRole('row').filter({ hasText: 'Nalan Kaya' })
  // The dialog has another title once a courier is assigned, hence the parameter. Waiting until it
  // is gone keeps it from covering the next click.
  const assign = async (name: string, title: string) => {
    await button(row, 'Kurye Ata').click()
    await chooseFrom(page, 'Kurye Seçin', name)
    await button(dialog(page, title), 'Kurye Ata').click()
    await dialog(page, title).waitFor({ state: 'detached' })
  }
  await assign('ismail', 'Kurye Ata')
  await see(row, 'Kurye Atandı')
  // Opens the dialog again just to see that it names the present courier, and leaves without a
  // change. The reassignment to another one follows.
  await button(row, 'Kurye Ata').click()
  await see(dialog(page, 'Kurye Ata / Yönlendir'), /^Mevcut kurye: İsmail/)
  await button(dialog(page, 'Kurye Ata / Yönlendir'), 'Vazgeç').click()
  await assign('ali', 'Kurye Ata / Yönlendir')
  await row.getByRole('link', { name: order.orderNo }).click()
  await page.locator('[aria-current=step]').getByText('Kurye Atandı').waitFor()

  await openTab('Anasayfa')
  await cardIn('Hazırlanıyor').getByText('Ali Yaylı').waitFor()
  // Assigning a courier moves the card on, but must not send anything to the kitchen by itself.
  await cardIn('Hazırlanıyor').getByText('Mutfakta değil').waitFor()
  await cardIn('Hazırlanıyor')
    .getByTitle(/sipariş detayını aç/)
    .click()
  const details = dialog(page, `#${order.orderNo}`)
  await button(details, 'Mutfağa Gönder').click()
  await button(page.getByRole('alertdialog'), 'Onayla').click()
  await see(details, 'Mutfakta')
  // The dialog has more than one button of this name, so the first is taken.
  await button(details, 'Kapat').first().click()
  await cardIn('Hazırlanıyor').getByText('Mutfakta değil').waitFor({ state: 'detached' })
  // Sending the order to the kitchen must print its description on one ticket, although the
  // restaurant has several places to print from.
  await expect.poll(() => tickets().filter(text => text.includes('3 porsiyon mantı'))).toHaveLength(1)
  await openTab('Mutfak')
  await see(page, '📦 Paket · Nalan Kaya')

  await openTab('Anasayfa')
  // Drops near the column's upper left corner. By default the drop would go to the middle, which
  // can lie out of sight in a long column.
  const dragTo = (from: string, to: string) => cardIn(from).dragTo(column(to), { targetPosition: { x: 100, y: 60 } })
  await dragTo('Hazırlanıyor', 'Yolda')
  await cardIn('Yolda').waitFor()
  // Setting off with the courier also hands the check over to the cashier. This is polled, because
  // the card may move before the service has changed the check.
  await expect.poll(() => check().orderStatus).toBe(CheckStatus.AtCashier)
  // Counted before the card is dragged backwards. That drag has to be without effect, and so has
  // the question before it is answered: the number is compared once both have happened.
  const events = order.events.length
  await dragTo('Yolda', 'Hazırlanıyor')
  await openTab('Kasa')
  // The check must now be found at the till under its number and the customer's name.
  await button(page, new RegExp(`^${check().documentNo}.*Paket · Nalan Kaya`)).waitFor()
  await openTab('Anasayfa')

  // The till may hold money already, so the payment is measured as a difference.
  const before = inTill()
  const question = page.getByRole('alertdialog')
  const advance = () => button(cardIn('Yolda'), /^İlerlet: Tamamlandı/).click()
  await advance()
  await question.getByText('Sipariş "Teslim Edildi" olarak işaretlenecek.').waitFor()
  expect(order.events.length).toBe(events)
  // Another device corrects the order: its card moves, and the question stays until it is answered.
  const become = async (status: CourierOrderStatus, column: string) => {
    // Changes the order in the service, past the page, which has to learn of it by itself.
    moveOrder(server.service, restaurant, order, status)
    await cardIn(column).waitFor()
  }
  // The card leaves its column while the question is open. The question must still be there to be
  // declined, and the order then goes back on the way, since `advance` looks for the card in that
  // column.
  await become(CourierOrderStatus.ReadyForPickup, 'Hazırlanıyor')
  await button(question, 'Vazgeç').click()
  await become(CourierOrderStatus.OnTheWay, 'Yolda')
  await advance()
  await button(question, 'Evet').click()
  await cardIn('Tamamlandı').waitFor()
  // The full price of 450 must arrive in the till, and once: a second booking would give 900.
  // `toBeCloseTo` allows for rounding in the sum of balances.
  await expect.poll(() => inTill() - before).toBeCloseTo(450)
})
