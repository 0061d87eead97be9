import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { receiveCourierOrder } from '../stand-ins/service/features/courier/courierOrders'
import { printers } from '../stand-ins/service/features/printers/printers'
import { comesToRest } from './answers'
import { makeFolder, startProgram } from './program'
import { button, goTo, see, signIn } from './steps'

/** Without times, repetitions and the step, which depends on whether answer, hub or feed has brought a paper first. */
const printLog = (userData: string) =>
  readFileSync(join(userData, 'prints.log'), 'utf8')
    .trim()
    .split('\n')
    .filter(line => !line.endsWith('repeated'))
    .map(line => line.split('\t').toSpliced(3, 1).slice(1).join(' '))

test('two computers in a restaurant, the second on "Kapalı": each package has one ticket and one receipt', async () => {
  const printer = await startReceiptPrinter()
  const first = await startProgram()
  const second = await startProgram({ after: { userData: makeFolder(), server: first.server } })
  const { service } = first.server
  const { restaurant, people } = service.demo
  for (const each of printers(restaurant).all) each.port = printer.port
  for (const { page } of [first, second]) await signIn(page, people.owner.email)
  for (const { page } of [first, second]) await button(page, /^Restoran/).click()
  await goTo(second.page, '/printer-settings')
  await second.page.getByRole('combobox', { name: /yazdırma istasyonu/ }).selectOption('Kapalı')
  await second.page.getByText(/^Şu an: devre dışı/).waitFor()
  await goTo(second.page, '/dashboard')

  // A computer announces only orders that arrive after it has begun to watch.
  for (const { page } of [first, second]) {
    await page.getByRole('button', { name: 'Resto uyarı seslerini kapat' }).waitFor()
    await comesToRest(page)
    // The card may be gone by now: it closes when the other computer begins with its order.
    const closeCard = (card: Locator) =>
      button(card, 'Kapat').evaluateAll(
        ([close]) => void close?.dispatchEvent(new MouseEvent('click', { bubbles: true })),
      )
    await page.addLocatorHandler(page.getByRole('alertdialog'), closeCard, { noWaitAfter: true })
  }
  const items = [{ name: 'Lahmacun', quantity: 4, price: 80, unitPrice: 80, total: 320 }]
  async function sendToKitchen({ page }: typeof first, customerName: string, receiptNo: string) {
    const print = { orderNo: receiptNo, customerName, total: 320, items }
    const { orderNo } = receiveCourierOrder(service, restaurant, { customerName, items, print })
    const card = page.getByRole('listitem').filter({ hasText: customerName })
    await button(card, /^İlerlet: Hazırlanıyor/).click()
    await see(page.getByRole('region', { name: 'Hazırlanıyor', exact: true }), customerName)
    return [`courier ${receiptNo}`, `kitchen ${orderNo}`]
  }
  // Not a locator: two that wait on one page at once may wait for ever for the alert's card to close.
  const offer = second.page.waitForFunction(() =>
    document.body.textContent.includes('Mutfak fişi yazdırma istasyonunda çıkar'),
  )
  const sent = [
    ...(await sendToKitchen(first, 'Nalan Kaya', 'YS-7')),
    ...(await sendToKitchen(second, 'Cem Uysal', 'YS-8')),
  ]
  await offer

  const inLog = (userData: string) => expect.poll(() => printLog(userData).sort())
  await inLog(second.userData).toEqual(sent.map(paper => `${paper} - - left-to-other-computer`).sort())
  const printerOf = (paper: string) => (paper.startsWith('kitchen') ? 'Mutfak' : 'Kasa')
  await inLog(first.userData).toEqual(sent.map(paper => `${paper} ${printerOf(paper)} bridge:ok printed`).sort())
  expect(printer.jobs).toHaveLength(4)
})
