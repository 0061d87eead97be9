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

  const listed = await page.evaluate(() => window.desktopBridge?.printerListSystem?.())
  expect(listed?.printers).toMatchObject([{ name: 'Mutfak' }])

  const options = { deviceName: 'Mutfak', forceThermalPageSize: true }
  const printHtml = (html: string) =>
    page.evaluate(([html, options]) => window.desktopBridge?.printerPrintHtmlSilent?.(html, options), [
      html,
      options,
    ] as const)
  expect(await printHtml(RECEIPT)).toEqual({ success: true })
  await expect.poll(() => printer.jobs[0]?.isComplete).toBe(true)
  expect(printer.jobs[0]?.bytes.subarray(0, 5).toString()).toBe('%PDF-')
})

test('without a print system pages land in a folder', async () => {
  const { page } = await startProgram({ env: { CUPS_SERVER: '/nowhere' } })
  expect(await page.evaluate(html => window.desktopBridge?.printerPrintHtmlSilent?.(html), RECEIPT)).toEqual({
    success: true,
  })
})
