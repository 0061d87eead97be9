import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { receiveCourierOrder } from '../stand-ins/service/features/courier/courierOrders'
import { printers } from '../stand-ins/service/features/printers/printers'
import { comesToRest } from './answers'
import { makeFolder, startProgram } from './program'
import { button, goTo, see, signIn } from './steps'

const printLog = (userData: string) =>
  readFileSync(join(userData, 'prints.log'), 'utf8')
    .trim()
    .split('\n')
    .map(line => line.split('\t').slice(1).join(' '))
    // The hub, the feed and the answer to a step bring the same papers, in any order.
    .filter(line => !line.endsWith('repeated'))

test('two computers in a restaurant, the second on "Kapalı": a package has one ticket and one receipt', async () => {
  const printer = await startReceiptPrinter()
  const first = await startProgram()
  const second = await startProgram({ after: { userData: makeFolder(), server: first.server } })
  const { service } = first.server
  const { restaurant, people } = service.demo
  for (const each of printers(restaurant).all) each.port = printer.port
  for (const { page } of [first, second]) await signIn(page, people.owner.email)
  await goTo(second.page, '/printer-settings')
  await second.page.getByRole('combobox', { name: /yazdırma istasyonu/ }).selectOption('Kapalı')
  await second.page.getByText(/^Şu an: devre dışı/).waitFor()

  await button(first.page, /^Restoran/).click()
  // An order that is there before a computer watches is no news to it.
  for (const { page } of [first, second]) {
    await page.getByRole('button', { name: 'Resto uyarı seslerini kapat' }).waitFor()
    await comesToRest(page)
  }
  const items = [{ name: 'Lahmacun', quantity: 4, price: 80, unitPrice: 80, total: 320 }]
  const { orderNo } = receiveCourierOrder(service, restaurant, {
    customerName: 'Nalan Kaya',
    items,
    print: { orderNo: 'YS-7', customerName: 'Nalan Kaya', total: 320, items },
  })
  const card = first.page.getByRole('listitem').filter({ hasText: 'Nalan Kaya' })
  await first.page.getByRole('alertdialog').getByRole('button', { name: 'Kapat' }).click()
  await button(card, /^İlerlet: Hazırlanıyor/).click()
  await see(first.page.getByRole('region', { name: 'Hazırlanıyor', exact: true }), 'Nalan Kaya')

  await expect
    .poll(() => printLog(second.userData))
    .toEqual([
      'courier YS-7 elsewhere - - left-to-other-computer',
      `kitchen ${orderNo} elsewhere - - left-to-other-computer`,
    ])
  await expect
    .poll(() => printLog(first.userData))
    .toEqual(['courier YS-7 elsewhere Kasa bridge:ok printed', `kitchen ${orderNo} own Mutfak bridge:ok printed`])
  expect(printer.papers()).toEqual([expect.stringContaining('YS-7'), expect.stringContaining('MUTFAK')])
})
