import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { sendToKitchen } from '../stand-ins/service/features/openOrders'
import { orderFromTable } from '../stand-ins/service/features/qrOrders'
import { restoOrderSettings } from '../stand-ins/service/features/restoOrderSettings'
import { startProgram } from './program'
import { signIn } from './steps'

declare global {
  interface Window {
    /** Hertz of the tones that sounded, and titles of the desktop notifications. */
    heard: number[]
    notified: string[]
  }
}

/** Notes what a person at the counter would hear and see outside the window. */
const watchCounter = (page: Page) =>
  page.evaluate(() => {
    window.heard = []
    window.notified = []
    const { start } = OscillatorNode.prototype
    OscillatorNode.prototype.start = function (...args) {
      window.heard.push(this.frequency.value)
      return start.apply(this, args)
    }
    window.Notification = class extends Notification {
      constructor(title: string, options?: NotificationOptions) {
        super(title, options)
        if (options?.requireInteraction) window.notified.push(title)
      }
    }
  })

const isWindowVisible = (page: Page) => page.evaluate(() => window.desktopBridge?.getWindowVisibility?.())

test('a guest orders while the window is minimised: it rings, shows and notifies, once', async () => {
  const { page, server, screen } = await startProgram()
  const { service } = server
  const { restaurant, people } = service.demo
  restoOrderSettings(restaurant).single.tableQrOrderProcessing = 'auto_kitchen'
  await signIn(page, people.owner.email)
  await page.getByRole('button', { name: 'Resto uyarı seslerini kapat' }).waitFor()
  await watchCounter(page)
  await screen?.minimizeWindow(await page.title())
  await expect.poll(() => isWindowVisible(page)).toBe(false)

  orderFromTable(service, restaurant, {
    restoTableId: 'masa-9',
    zoneName: 'Salon',
    tableName: 'Masa 9',
    lines: [{ name: 'Mercimek Çorbası', quantity: 2, unitPrice: 95 }],
  })
  const card = page.getByRole('alertdialog', { name: '🧾 QR Siparişi' })
  await card.getByText('Masadan QR', { exact: true }).waitFor()
  await card.getByText('1 / 1').waitFor()
  await page.getByRole('button', { name: 'Sustur', exact: true }).waitFor()
  expect(await page.evaluate(() => window.heard.slice(0, 6))).toEqual([523, 659, 784, 523, 659, 784])
  expect(await page.evaluate(() => window.notified)).toEqual(['🧾 QR Siparişi'])
  await expect.poll(() => isWindowVisible(page)).toBe(true)

  await card.getByRole('button', { name: 'Siparişe Git' }).click()
  expect(page.url()).toMatch(/#\/resto-orders\?masa=masa-9$/)
  await card.waitFor({ state: 'detached' })
  expect(await page.getByRole('button', { name: 'Sustur', exact: true }).count()).toBe(0)
})

test('an order that comes while the server is away is told when it is back, and no earlier one', async () => {
  const { page, server } = await startProgram()
  const { service } = server
  const { restaurant, people } = service.demo
  await signIn(page, people.owner.email)
  await page.getByRole('button', { name: 'Resto uyarı seslerini kapat' }).waitFor()
  await page.waitForLoadState('networkidle')
  server.stop()
  sendToKitchen(service, restaurant, { tableNo: 'Bahçe 12' })
  await server.start()
  const card = page.getByRole('alertdialog')
  await card.getByText('Bahçe 12', { exact: true }).waitFor()
  await card.getByText('1 / 1').waitFor()
})
