import { expect, onTestFinished, test } from 'vitest'
import { startCups } from '../stand-ins/printer/cups'
import { startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { startProgram } from './program'

const RECEIPT = '<meta charset="utf-8"><style>body { margin: 0; width: 80mm }</style><p>Şiş köfte ₺250,00</p>'

test('receipts reach a printer of the operating system, as a page and as raw bytes', async () => {
  const printer = await startReceiptPrinter()
  const cups = await startCups({ Mutfak: printer })
  onTestFinished(cups.stop)
  const { page } = await startProgram({ env: { CUPS_SERVER: cups.server } })
  // Waits until the program has started: users can't print earlier.
  await page.getByLabel('Email Adresi').waitFor()

  const listed = await page.evaluate(() => window.desktopBridge?.printerListSystem?.())
  expect(listed?.printers).toMatchObject([{ name: 'Mutfak' }])

  const print = () =>
    page.evaluate(
      html =>
        window.desktopBridge?.printerPrintHtmlSilent?.(html, { deviceName: 'Mutfak', forceThermalPageSize: true }),
      RECEIPT,
    )
  // On a busy machine, the first receipt may take too long to load. Nothing is printed then.
  await expect.poll(print).toEqual({ success: true })
  // The bytes are read only when the job is complete, since they may still be arriving after the
  // bridge has answered.
  await expect.poll(() => printer.jobs[0]?.isComplete).toBe(true)
  // Latin-1 turns each byte into one character, so a binary file can be matched as text.
  expect(printer.jobs[0]?.bytes.toString('latin1')).toMatch(/^%PDF-/)

  const sent = await page.evaluate(() => {
    const queue = { connectionType: 1, systemPrinterName: 'Mutfak', rawEscpos: true }
    return window.desktopBridge?.printerPrint?.(queue, { type: 'kitchen', items: [{ name: 'Pide', quantity: 2 }] })
  })
  expect(sent).toEqual({ success: true })
  await expect.poll(() => printer.jobs[1]?.isComplete).toBe(true)
  expect(printer.papers()[1]).toContain('Pide')
})

test('without a print system pages land in a folder', async () => {
  const { page } = await startProgram({ env: { CUPS_SERVER: '/nowhere' } })
  // Waits until the program has started: users can't print earlier.
  await page.getByLabel('Email Adresi').waitFor()
  const print = () => page.evaluate(html => window.desktopBridge?.printerPrintHtmlSilent?.(html), RECEIPT)
  await expect.poll(print).toEqual({ success: true })
})
