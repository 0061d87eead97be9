import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { PrintAgent } from '../stand-ins/printAgent/agent'
import { readEscPos } from '../stand-ins/printer/escposText'
import { type PrintJob, startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { waiterOrders } from '../stand-ins/service/demo/orders'
import { kitchenPrints } from '../stand-ins/service/features/restaurant/kitchenPrints'
import { callWaiter } from '../stand-ins/service/features/restaurant/waiterCalls'
import { openCounter } from './counter'
import { ZOOMED_TILL } from './smallTill'
import { button, goTo } from './steps'

/**
 * Gives undefined where the page has no desktop bridge, which is neither true nor false, so both
 * checks below fail there instead of passing by accident.
 */
const isWindowVisible = (page: Page) => page.evaluate(() => window.desktopBridge?.getWindowVisibility?.())

/** The text of the first ticket, without its time and number. */
const paperOf = ([ticket]: PrintJob[]) =>
  ticket &&
  readEscPos(ticket.bytes)
    .trim()
    .replace(/^(Tarih|Siparis No): .+$/gm, '$1: …')

/**
 * The raw stored text of reports that the service has not yet confirmed, or null once the key is
 * gone.
 */
const reportsLeft = (page: Page) =>
  page.evaluate(() => localStorage.getItem('tableQrKitchenPrint.pendingCompletions.v1'))

test('a guest orders while the window is minimised: it rings, shows, notifies and prints, once', async () => {
  const { page, screen, printer, restaurant, card, orderSoup } = await openCounter()
  await screen?.minimizeWindow(await page.title())
  // The window has to be hidden before the order comes, or the later check for `true` would pass
  // without anything having brought it back.
  await expect.poll(() => isWindowVisible(page)).toBe(false)

  const { id } = orderSoup()
  await card.getByRole('heading', { name: '🧾 QR Siparişi' }).waitFor()
  await card.getByText('Masadan QR', { exact: true }).waitFor()
  await page.getByRole('button', { name: 'Sustur', exact: true }).waitFor()
  // The ringing may go on while the test looks, so the list is cut to its first six entries: the
  // same three values, played twice.
  expect(await page.evaluate(() => window.heard.slice(0, 6))).toEqual([523, 659, 784, 523, 659, 784])
  expect(await page.evaluate(() => window.notified)).toEqual(['🧾 QR Siparişi'])
  await expect.poll(() => isWindowVisible(page)).toBe(true)

  // The record turns to `printed` through the program's report, so by then the ticket has reached
  // the printer and can be counted without polling.
  await expect.poll(() => kitchenPrints(restaurant).find(id)?.state).toBe('printed')
  expect(printer.jobs).toHaveLength(1)
  // `paperOf` replaces what follows `Siparis No: ` and `Tarih: ` with `…`, as both differ from run
  // to run. Its `trim` leaves the blank lines near the end alone, because the `✂` comes after
  // them.
  expect(paperOf(printer.jobs)).toBe(`MUTFAK SIPARISI
================================================
MASA: Salon Masa 9
Siparis No: …
Tarih: …
------------------------------------------------
2x Mercimek Çorbası
------------------------------------------------
Toplam: 2 urun




✂`)
  await expect.poll(() => reportsLeft(page)).toBeNull()

  await card.getByText('1 / 1').waitFor()
  // The screen takes the table out of the address at once.
  const opensTable = page.waitForURL(/#\/resto-orders\?masa=masa-9$/)
  // The wait for the address has to be running before this click. Begun afterwards, it could find
  // `?masa=masa-9` already gone and time out.
  await card.getByRole('button', { name: 'Siparişe Git' }).click()
  await opensTable
  await card.waitFor({ state: 'detached' })
  // With the order opened, the button that mutes the alarm must go too, not just the card.
  await expect.poll(() => page.getByRole('button', { name: 'Sustur', exact: true }).count()).toBe(0)
})

test('an order rings on when the network fails right after it has come', async () => {
  const { page, service, restaurant, card } = await openCounter()
  // Listening starts before the order is written, so that the failing request can't slip by
  // unseen.
  const failed = page.waitForEvent('requestfailed', request => request.url().includes('/pos/orders'))
  service.next.lose('/pos/orders')
  waiterOrders(service, restaurant, 'Bahçe 12')
  await card.getByText('Bahçe 12', { exact: true }).waitFor()
  await failed
  // Two rounds of the three tones make six entries, so a seventh shows that the alarm kept ringing
  // after the failure.
  await expect.poll(() => page.evaluate(() => window.heard.length)).toBeGreaterThan(6)
})

test('on a small screen full of alerts, the program’s other messages stay in sight', async () => {
  const { page, service, restaurant } = await openCounter()
  await page.setViewportSize(ZOOMED_TILL)
  await goTo(page, '/workflow-integration')
  for (const table of ['1', '2', '3', '4', '5']) callWaiter(service, restaurant, 'Salon', table)
  // `nth` counts from zero: this waits for the fifth call, when the screen is as full as it gets
  // here.
  await page.getByText('Garson Çağrısı').nth(4).waitFor()
  await button(page, 'Baglanti Test').click()
  const message = await page.getByText('Baglanti basarili!').boundingBox()
  // `y` is the message's upper edge. On a screen 600 high it would have to lie above 580. A
  // message that isn't rendered has no box, and the comparison with undefined fails as well.
  expect(message?.y).toBeLessThan(ZOOMED_TILL.height - 20)
})

test('an order that comes while the server is away is told once it is back, and its ticket is reported', async () => {
  const { page, server, service, restaurant, printer, card, orderSoup } = await openCounter()
  const { id } = orderSoup()
  // The path needs the order's id, so the fault can't be set earlier. It is still in time, as
  // nothing is awaited between the two lines.
  service.next.lose(`/resto-qr-orders/${id}/kitchen-print/complete`)
  await expect.poll(() => printer.jobs.length).toBe(1)
  await expect.poll(() => reportsLeft(page)).not.toBeNull()
  // Closing the first card makes the `1 / 1` further down count the new order alone.
  await card.getByRole('button', { name: 'Kapat' }).click()

  server.stop()
  // The service keeps its data while its server is stopped, so this order exists before the
  // program can hear of it.
  waiterOrders(service, restaurant, 'Bahçe 12')
  await server.start()
  await card.getByText('Bahçe 12', { exact: true }).waitFor()
  await card.getByText('1 / 1').waitFor()
  await expect.poll(() => kitchenPrints(restaurant).find(id)?.state).toBe('printed')
  await expect.poll(() => reportsLeft(page)).toBeNull()
  // Sending the kept report again must not print the ticket again.
  expect(printer.jobs).toHaveLength(1)
})

test('four guests order at once: a slow kitchen printer prints each ticket once', async () => {
  // At 2000 ms a ticket, four tickets take about eight seconds, which leaves plenty of time for a
  // hasty second attempt to show up as an extra paper.
  const slow = await startReceiptPrinter({ msPerTicket: 2000 })
  const { restaurant, orderSoup } = await openCounter({ kitchenPrinter: { port: slow.port } })
  const orders = [orderSoup(), orderSoup(), orderSoup(), orderSoup()]
  const states = () => orders.map(({ id }) => kitchenPrints(restaurant).find(id)?.state)
  await expect.poll(states).toEqual(Array(4).fill('printed'))
  // The arrays must have equal length, so a fifth paper fails the test just as a missing one does.
  expect(slow.papers()).toEqual(Array(4).fill(expect.stringContaining('2x Mercimek')))
})

test('a kitchen printer that is off: the counter hears of it, the server too, and no other printer takes over', async () => {
  // `CUPS_SERVER` leads the system's own printing to a place that doesn't exist, so the test
  // doesn't depend on printers set up on the computer.
  const { page, restaurant, printer, orderSoup, userData } = await openCounter({ env: { CUPS_SERVER: '/nowhere' } })
  await printer.switchOff()
  const { id } = orderSoup()
  await page.getByText('Mutfak fişi yazdırılamadı, yazıcıya ulaşılamadı').waitFor()
  await page.getByText('Salon Masa 9 · Mutfak fişi otomatik basılamadı – elle yazdır').waitFor()
  // This is read without polling: the service must already hold the failure when the second
  // message shows.
  expect(kitchenPrints(restaurant).find(id)?.state).toBe('failed')
  expect(existsSync(join(userData, 'printed'))).toBe(false)
})

test('a print agent that prints and then says nothing: no second ticket from anywhere', async () => {
  const agent = new PrintAgent()
  const { url, close } = await agent.listen()
  onTestFinished(close)
  const { page, restaurant, printer, orderSoup } = await openCounter()
  await page.evaluate(address => localStorage.setItem('printAgentUrl', address), url)
  // The agent takes the job but its answer never settles. This has to be in place before the order
  // comes.
  agent.answer = () => new Promise(() => {})
  const { id } = orderSoup()
  await page.getByText(/^Mutfak fişi gönderildi ancak yazıcıdan yanıt alınamadı/).waitFor()
  // Without an answer nobody knows whether paper came out. The order counts as printed, so that no
  // other device prints a second ticket.
  await expect.poll(() => kitchenPrints(restaurant).find(id)?.state).toBe('printed')
  expect([agent.jobs.length, printer.jobs.length]).toEqual([1, 0])
})

test('a printer with a forbidden address: the counter hears its name, and no other printer takes over', async () => {
  const forbidden = { name: 'Mutfak (eski)', port: 22 }
  const { page, restaurant, printer, orderSoup, userData } = await openCounter({ kitchenPrinter: forbidden })
  const { id } = orderSoup()
  await page.getByText(/güvenlik kuralına takıldı: "Mutfak \(eski\)"/).waitFor()
  await expect.poll(() => kitchenPrints(restaurant).find(id)?.state).toBe('failed')
  // The counter's usual printer must stay empty, and nothing may have been written under `printed`
  // in the program's data either.
  expect([printer.jobs, existsSync(join(userData, 'printed'))]).toEqual([[], false])
})
