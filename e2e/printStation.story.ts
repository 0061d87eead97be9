/*
 * Checks which computer prints an order that a phone has left for the receipt printer. One job is
 * claimed over the API under another device's name before this computer becomes a station, and a
 * second job arrives once the station is active. The second must come out on paper, while the
 * first must stay with its claimer.
 */
import { expect, test } from 'vitest'
import { startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { printers } from '../stand-ins/service/features/printers/printers'
import { printFromPhone, stationPrintJobs } from '../stand-ins/service/features/printers/stationPrintJobs'
import { clientOf } from '../stand-ins/service/testClient'
import { startProgram } from './program'
import { signIn } from './steps'

test('a computer that is made a print station prints what a phone leaves, unless another one has taken it', async () => {
  const printer = await startReceiptPrinter()
  const { page, server } = await startProgram()
  const { service } = server
  const { restaurant, people } = service.demo
  const receiptPrinter = printers(restaurant).getBy({ name: 'Kasa' })
  receiptPrinter.port = printer.port
  const orderTea = (documentNo: string) =>
    printFromPhone(service, restaurant, {
      printerSettingId: receiptPrinter.id,
      payload: { documentNo, items: [{ name: 'Çay', quantity: 2, unitPrice: 30, total: 60 }], totalAmount: 60 },
    })

  const { id: taken } = orderTea('F-1')
  await clientOf(service, people.owner).post(`/station-print-jobs/${taken}/claim`, { deviceId: 'other-computer' })
  await signIn(page, people.owner.email)
  await page.goto(new URL('#/printer-settings', page.url()).href)
  await page.getByRole('combobox', { name: /yazdırma istasyonu/ }).selectOption('Açık')
  await page.getByText(/^Şu an: ETKİN/).waitFor()

  const { id } = orderTea('F-2')
  await expect.poll(() => stationPrintJobs(restaurant).get(id).state).toBe('printed')
  // Comparing the whole list also shows that F-1 has not come out beside F-2.
  expect(printer.papers()).toEqual([expect.stringMatching(/Fis No: F-2[\s\S]*2x Çay/)])
  expect(stationPrintJobs(restaurant).get(taken).state).toBe('claimed')
})
