/*
 * Sets up a counter for tests: a receipt printer, the program, a signed-in owner, and recorders
 * for sounds and notifications. The printer starts first because its port is written into the
 * kitchen printer's record. The recorders go in last, once the page has come to rest, so nothing
 * from the start-up is in the lists. They live in the loaded document, so a reload removes them.
 */
import type { Page } from 'playwright-core'
import { startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { printers } from '../stand-ins/service/features/printers/printers'
import { orderFromTable } from '../stand-ins/service/features/restaurant/qrOrders'
import { restoOrderSettings } from '../stand-ins/service/features/restaurant/restoOrderSettings'
import type { RowOf } from '../stand-ins/service/tables'
import { comesToRest } from './answers'
import { type ProgramOptions, startProgram } from './program'
import { signIn } from './steps'

declare global {
  interface Window {
    /** Hertz of the tones that sounded, and titles of the desktop notifications. */
    heard: number[]
    notified: string[]
  }
}

/** Records what a cashier would hear, and see outside the window. */
const watchCounter = (page: Page) =>
  page.evaluate(() => {
    window.heard = []
    window.notified = []
    // The original method is kept and still called, so the tone sounds as before. The frequency is
    // noted at the moment of starting; later changes to it are not recorded.
    const { start } = OscillatorNode.prototype
    OscillatorNode.prototype.start = function (...args) {
      window.heard.push(this.frequency.value)
      return start.apply(this, args)
    }
    window.Notification = class extends Notification {
      constructor(title: string, options?: NotificationOptions) {
        super(title, options)
        // Only notifications that stay until the user reacts are listed. Others are still shown,
        // but leave no entry.
        if (options?.requireInteraction) window.notified.push(title)
      }
    }
  })

interface CounterOptions extends ProgramOptions {
  /** Changes to the demo's kitchen printer. */
  kitchenPrinter?: Partial<RowOf<typeof printers>>
}

/** A restaurant's computer whose kitchen printer is on, while guests' orders go to the kitchen without approval. */
export async function openCounter({ kitchenPrinter, ...options }: CounterOptions = {}) {
  const printer = await startReceiptPrinter()
  const program = await startProgram(options)
  const { page, server } = program
  const { service } = server
  const { restaurant, people } = service.demo
  restoOrderSettings(restaurant).single.tableQrOrderProcessing = 'auto_kitchen'
  // The caller's changes are spread last, so a `port` among them replaces that of the started
  // printer.
  Object.assign(printers(restaurant).getBy({ name: 'Mutfak' }), { port: printer.port, ...kitchenPrinter })

  await signIn(page, people.owner.email)
  await page.getByRole('button', { name: 'Resto uyarı seslerini kapat' }).waitFor()
  await comesToRest(page)
  await watchCounter(page)
  return {
    ...program,
    service,
    restaurant,
    printer,
    card: page.getByRole('alertdialog'),
    orderSoup: () =>
      orderFromTable(service, restaurant, {
        restoTableId: 'masa-9',
        zoneName: 'Salon',
        tableName: 'Masa 9',
        lines: [{ name: 'Mercimek Çorbası', quantity: 2, unitPrice: 95 }],
      }),
  }
}
