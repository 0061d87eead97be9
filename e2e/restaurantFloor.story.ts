import { expect, test } from 'vitest'
import { readEscPos } from '../stand-ins/printer/escposText'
import { startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { takeOrder } from '../stand-ins/service/demo/orders'
import { printers } from '../stand-ins/service/features/printers/printers'
import { products } from '../stand-ins/service/features/products/products'
import { checks, openChecksOf } from '../stand-ins/service/features/restaurant/checks'
import { orderFromTable } from '../stand-ins/service/features/restaurant/qrOrders'
import { restoOrderSettings } from '../stand-ins/service/features/restaurant/restoOrderSettings'
import { restoTables, restoZones } from '../stand-ins/service/features/restaurant/restoTables'
import type { RowOf } from '../stand-ins/service/tables'
import { clientOf } from '../stand-ins/service/testClient'
import { longestPause } from './longestPause'
import { startProgram } from './program'
import { holdReads, openPage, openPanel, signIn } from './steps'

/** A waiter's computer in a restaurant whose printers keep what they print. */
async function openFloor(settings: Partial<RowOf<typeof restoOrderSettings>> = {}) {
  const program = await startProgram()
  const { page, server } = program
  const { service } = server
  const { restaurant, people } = service.demo
  Object.assign(restoOrderSettings(restaurant).single, settings)
  const papers = new Map<string, () => string[]>()
  for (const printer of printers(restaurant).all.filter(({ isActive }) => isActive)) {
    const { port, jobs } = await startReceiptPrinter()
    printer.port = port
    papers.set(printer.name, () => jobs.filter(job => job.isComplete).map(job => readEscPos(job.bytes)))
  }
  await signIn(page, people.owner.email)
  await openPanel(page)
  await openPage(page, 'Resto', 'Masa Sipariş')
  return {
    ...program,
    service,
    restaurant,
    press: (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click(),
    /** The table's tile. A list above the tiles may have a button with the table's name too. */
    tile: (name: string) => page.getByRole('button', { name: new RegExp(`${name}\\b`) }).last(),
    paperOf: (printer: string) => papers.get(printer)?.() ?? [],
  }
}

test('an evening at one table: a guest orders, the waiter adds to it, the kitchen serves, the guests pay', async () => {
  const { page, service, restaurant, press, tile, paperOf } = await openFloor({
    requireTableCleaning: true,
    printReceiptOnSendToCashier: true,
  })
  const api = clientOf(service, service.demo.people.owner)
  const brand = (await api.post('/resto-brands', { name: 'Burger Co', displayOrder: 9 })).data
  const terrace = restoZones(restaurant).add({ name: 'Teras', brandId: brand.id, displayOrder: 9 })
  const table = restoTables(restaurant).add({ zoneId: terrace.id, name: 'Masa-03' })

  await tile('Masa-03').click()
  await press('Masayı Aktif Et')
  await page.getByText('Dolu', { exact: true }).waitFor()
  await press('Masalara Don')
  orderFromTable(service, restaurant, {
    restoTableId: table.id,
    displayName: 'Ayşe',
    lines: [{ name: 'TÜRK KAHVESİ', quantity: 2, unitPrice: 80 }],
  })
  await page.getByRole('button', { name: /^Teras Masa-03 1 talep/ }).waitFor()
  await press('Siparişe Git')
  await page.getByRole('heading', { name: 'QR Siparişleri — Onay Bekliyor (1)' }).waitFor()
  await press('Onayla (Mutfağa Gönder)')
  await expect.poll(() => paperOf('Mutfak')).toHaveLength(1)
  expect(paperOf('Mutfak')[0]).toMatch(/MASA: \[Burger Co\]\s+Masa-03[\s\S]*QR sipariş · Ayşe/)

  await page.getByRole('button', { name: /^Mercimek Çorbası/ }).click()
  await page.getByRole('checkbox', { name: /^Limon/ }).uncheck()
  await press('Ekle')
  await page.getByRole('button', { name: /^Öğle Menüsü/ }).click()
  // A dish that was found by its barcode still counts as a dish: its ticket comes out at the bar.
  products(restaurant).getBy({ name: 'AYRAN' }).barcode = '8690000000017'
  await page.getByRole('searchbox', { name: /^Urun ara/ }).fill('8690000000017')
  await page.getByRole('button', { name: /^AYRAN/ }).click()
  await press('Ek Siparisi Mutfaga Gonder')
  await page.getByText('Siparis mutfaga gonderildi!').waitFor()
  await expect.poll(() => [paperOf('Mutfak').length, paperOf('Bar').length]).toEqual([2, 1])

  await press('Mutfağa Git')
  for (const [index, wayOut] of ['Masaya Servis Et', 'Kasaya Gönder'].entries()) {
    const card = page.getByRole('article', { name: `#${openChecksOf(restaurant, table.id)[index]?.documentNo}` })
    await card.getByRole('button', { name: wayOut }).click()
    await card.waitFor({ state: 'detached' })
  }
  await expect.poll(() => paperOf('Kasa')).toHaveLength(1)
  expect(paperOf('Kasa')[0]).toMatch(/Öğle Menüsü[\s\S]*530,00/)
  await press('Masa Siparişine Dön')
  await page.getByRole('button', { name: /^Mevcut Siparis · 2 adisyon · 690,00 TL/ }).waitFor()

  await press('Hesap Iste')
  await page.getByText('Hesap Bekleniyor', { exact: true }).waitFor()
  await expect.poll(() => paperOf('Kasa')).toHaveLength(2)
  expect(paperOf('Kasa')[1]).toMatch(/HESAP[\s\S]*TÜRK KAHVESİ[\s\S]*Öğle Menüsü[\s\S]*690,00/)

  await press('Hesabi Kapat')
  await page.getByText('Kredi Kartı', { exact: true }).click()
  await press('Ödemeyi Tamamla')
  await tile('Masa-03').getByText('Temizlenecek').waitFor()
  expect(openChecksOf(restaurant, table.id)).toEqual([])
  await tile('Masa-03').click()
  await press('Temizlendi')
  await tile('Masa-03').getByText('Boş').waitFor()
})

test('two waiters: one moves a bill, and the other hears of it before he prints the old one', async () => {
  const { page, service, restaurant, press, tile, paperOf } = await openFloor()
  const tableNamed = (name: string) => restoTables(restaurant).getBy({ name }).id

  await tile('Salon 5').click()
  await page.getByRole('button', { name: /^Mevcut Siparis · 2 adisyon/ }).waitFor()
  await press('Masa Taşı / Birleştir')
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /Salon 1/ })
    .click()
  await press('Taşı')
  await press('Birleştir')
  await page.getByText('2 adisyon "Salon 1" masasına taşındı').waitFor()
  expect(openChecksOf(restaurant, tableNamed('Salon 1'))).toHaveLength(3)

  await tile('Salon 2').click()
  await page.getByRole('button', { name: 'Hesap Iste' }).waitFor()
  const other = clientOf(service, service.demo.people.staff)
  const refresh = await holdReads(page, /resto-tables|pos\/orders/)
  await other.post(`/resto-tables/${tableNamed('Salon 2')}/move`, { targetTableId: tableNamed('Salon 7') })
  await press('Hesap Iste')
  refresh()
  await page.getByText('Masa bilgisi başka bir cihazda değişti. Liste yenilendi, lütfen tekrar deneyin.').waitFor()
  await page.getByText('Boş', { exact: true }).waitFor()
  expect(paperOf('Kasa')).toEqual([])
})

test('without a server orders go on: printed at once, and in the kitchen once when the server is back', async () => {
  const { page, server, restaurant, press, tile, paperOf } = await openFloor()
  const soup = page.getByRole('button', { name: /^Ezogelin Çorbası/ })
  const checksBefore = checks(restaurant).all.length
  await tile('Salon 7').click()
  await press('Masayı Aktif Et')
  const closing = page.getByRole('button', { name: 'Masayı Kapat' })
  await closing.waitFor()

  await server.stop()
  await soup.click()
  await press('Mutfaga Gonder')
  await page.getByText('Bağlantı yok; işlem kuyruğa alındı.').waitFor()
  await expect.poll(() => closing.count()).toBe(0)
  await expect.poll(() => paperOf('Mutfak')[0]).toMatch(/Siparis No: SIP[\s\S]*Ezogelin/)
  await press('Masalara Don')
  const badge = page.getByRole('button', { name: /^Çevrim/ })
  await expect.poll(() => badge.textContent()).toBe('Çevrimdışı · 1 bekleyen')

  await server.start()
  await badge.click()
  await expect.poll(() => badge.textContent()).toBe('Çevrimiçi')
  expect(checks(restaurant).all).toHaveLength(checksBefore + 1)
})

test('a floor of 200 tables with 150 open checks follows its orders without a pause', async () => {
  const { page, service, restaurant, tile } = await openFloor()
  const { id: zoneId } = restoZones(restaurant).add({ name: 'Düğün Salonu', displayOrder: -1 })
  const names = Array.from({ length: 200 }, (_, index) => `Masa ${index + 1}`)
  for (const name of names) restoTables(restaurant).add({ zoneId, name, capacity: 8 })
  const orderAtAll = () => {
    for (const name of names.slice(0, 150)) takeOrder(restaurant, name, { AYRAN: 2, Pilav: 1 })
    service.push('RestoAlert', { type: 'resto_order' }, restaurant)
  }
  orderAtAll()
  await tile('Masa 5').getByText('2 kalem').waitFor()
  const tileOfFive = await tile('Masa 5').elementHandle()
  const pause = await longestPause(page, () => {
    orderAtAll()
    return page.waitForFunction(tile => tile?.textContent?.includes('4 kalem'), tileOfFive)
  })
  expect(pause).toBeLessThan(200)
})
