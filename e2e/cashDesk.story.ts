/*
 * Runs the whole program as a restaurant's cash desk against a service and a receipt printer that
 * the test controls. Results are checked on the screen, on the printed paper and in the cash
 * registers' balances. Each test opens its own desk, so balances and tables start afresh, but
 * within a test every bill depends on the steps before it.
 */
import { expect, test, vi } from 'vitest'
import { startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { cashRegisters } from '../stand-ins/service/features/finance/moneyHolders'
import { printers } from '../stand-ins/service/features/printers/printers'
import { restoOrderSettings } from '../stand-ins/service/features/restaurant/restoOrderSettings'
import { balanceOf } from '../stand-ins/service/ledger'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { startProgram } from './program'
import { isInSight, ZOOMED_TILL } from './smallTill'
import { button, holdReads, menuArrives, openPage, openPanel, signIn } from './steps'

/** A restaurant's cash desk with one printer for everything. */
async function openCashDesk() {
  const printer = await startReceiptPrinter()
  const service = createService()
  const { restaurant, people } = service.demo
  // Kitchen slips and bills all go to the one printer, so `paperWith` has to tell them apart by
  // their text.
  for (const record of printers(restaurant).all) record.port = printer.port
  // With this setting a paid table waits as "Temizlenecek" until someone marks it as cleaned.
  restoOrderSettings(restaurant).single.requireTableCleaning = true
  const program = await startProgram({ service })
  const { page } = program
  // The wait begins before the sign-in and is awaited after the page changes, so a menu that
  // arrives in between is not missed.
  const menuIsThere = menuArrives(page)
  await signIn(page, people.owner.email)
  await openPanel(page)
  await openPage(page, 'Resto', 'Kasa')
  await menuIsThere
  // A tile's label goes on after the table's name, so only its start is compared. A name that also
  // begins another table's name would match both.
  const tile = (name: string) => button(page, new RegExp(`^${name}`))
  return {
    ...program,
    api: clientOf(service, people.owner),
    tile,
    lineOf: (dish: string) => page.getByRole('article').getByRole('listitem').filter({ hasText: dish }),
    /** The first paper with this text, once it is printed to its end. */
    paperWith: (text: string) =>
      vi.waitFor(
        () => {
          const found = printer.papers().find(paper => paper.includes(text))
          // Throwing makes waitFor try again. The cut mark tells a finished paper from one that is
          // still arriving.
          if (!found?.includes('✂')) throw new Error(`No paper says "${text}"`)
          return found
        },
        { timeout: 30_000 },
      ),
    // Reads the service's ledger, not the screen, and adds up all registers, so a test needn't
    // know which one took the money.
    inRegisters: () =>
      cashRegisters(restaurant).all.reduce((sum, register) => sum + balanceOf(restaurant, register.id), 0),
  }
}

test('an evening at one table: ordered, corrected, split, moved, paid, cleaned, and one receipt given back', async () => {
  const { page, api, tile, lineOf, paperWith, inRegisters } = await openCashDesk()
  await tile('Salon 7').click()
  await button(page, 'Ürün Ekle').click()
  const dialog = page.getByRole('dialog', { name: /^Ürün Ekle/ })
  await dialog.getByRole('button', { name: /^IHLAMUR/ }).click()
  await page.getByRole('checkbox', { name: /Limon/ }).uncheck()
  await page.getByRole('checkbox', { name: /Tarçın/ }).check()
  await button(page, 'Ekle').click()
  await button(dialog, 'Şekerli').click()
  for (let piece = 0; piece < 2; piece++) await dialog.getByRole('button', { name: /^AYRAN İÇECEKLER/ }).click()
  await button(dialog, 'Mutfağa Gönder').click()
  await page.getByText('Ürünler mutfağa gönderildi').waitFor()
  // A dot doesn't match a line end here, so the two changed ingredients and the note must stand on
  // the three lines right under the dish.
  expect(await paperWith('IHLAMUR')).toMatch(/1x IHLAMUR\n.*Limon.*\n.*Tarçın.*\n.*Şekerli/)

  // Another device adds an ayran while this one still shows two.
  const { data: open } = await api.get('/pos/orders?status=1')
  const check = open.find(({ tableNo }: { tableNo: string }) => tableNo === 'Salon 7')
  const ayran = check.lines.find(({ productName }: { productName: string }) => productName === 'AYRAN')
  await lineOf('AYRAN').waitFor()
  // Holds back the page's order lists until refresh() is called, so it goes on showing two while
  // the server already has three.
  const refresh = await holdReads(page, /pos\/orders/)
  await api.put(`/pos/orders/${check.id}/lines/${ayran.id}/quantity`, { quantity: 3 })
  // A list that arrives before the change is sent would carry the new version of the check.
  const changeIsSent = page.waitForRequest(/quantity$/)
  // From its old view the page asks for one less than two. The server has to refuse this, or the
  // other device's ayran would be lost without a word.
  await button(lineOf('AYRAN'), 'Adedi azalt').click()
  await changeIsSent
  refresh()
  await page.getByText('Adisyon başka bir cihazda değişti. Liste yenilendi, tekrar deneyin.').waitFor()
  await lineOf('AYRAN').getByText('3', { exact: true }).waitFor()
  await button(lineOf('AYRAN'), 'Adedi azalt').click()
  // Now three become two: 2 * 45,00 = 90,00.
  await lineOf('AYRAN').getByText('₺90,00').waitFor()

  const before = inRegisters()
  await button(page, 'Hesabı Böl').click()
  const split = page.getByRole('dialog', { name: 'Hesabı Böl' })
  await button(split, 'AYRAN: azalt').click()
  await split.getByLabel('Ödeyen Kişi').fill('Ahmet')
  await button(split, 'Bu Kısmı Öde (₺45,00)').click()
  await page.getByText('Ödeme alındı (₺45,00) - Ahmet!').waitFor()
  await split.getByText('Ödenen: ₺45,00').waitFor()
  expect(inRegisters()).toBe(before + 45)
  await button(split, 'Kapat').last().click()
  // A line that is partly paid can no longer be deleted.
  await expect.poll(() => lineOf('AYRAN').getByRole('button', { name: 'Ürünü sil' }).isDisabled()).toBe(true)

  await button(page, 'Masa Taşı / Birleştir').click()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /Salon 1/ })
    .click()
  await button(page, 'Taşı').click()
  await button(page, 'Birleştir').click()
  await page.getByText('1 adisyon "Salon 1" masasına taşındı').waitFor()

  await page.setViewportSize(ZOOMED_TILL)
  await tile('Salon 1').click()
  await page.getByText('2 adisyon', { exact: true }).waitFor()
  // In the small window the payment button must still be in view, even with two bills at the
  // table.
  await expect.poll(() => isInSight(button(page, 'Ödemeyi Tamamla'))).toBe(true)
  await button(page, 'Yazdır').click()
  // 395,00 less the 45,00 that was paid in the split leaves 350,00.
  expect(await paperWith('HESAP')).toMatch(/TOPLAM: +395,00 TL\n1\) Odenen +45,00 TL\n2\) Kalan +350,00 TL\n-/)
  // force skips Playwright's checks that the radio button is visible and not covered.
  await page.getByRole('radio', { name: 'Kredi Kartı' }).check({ force: true })
  await button(page, 'Ödemeyi Tamamla').click()
  await page.getByText('Masa ödemesi tamamlandı!').waitFor()
  expect(await paperWith('Odeme')).toMatch(/1\) Nakit +45,00 TL\n2\) Kredi Karti +350,00 TL/)

  await tile('Salon 1').getByText('Temizlenecek').waitFor()
  await tile('Salon 1').click()
  await button(page, 'Temizlendi').click()
  await tile('Salon 1').getByText('Boş').waitFor()

  await openPage(page, 'Resto', 'Fişler')
  // The bill kept its document number when it moved to the other table, so the number read at the
  // start still finds it.
  await page
    .getByRole('row', { name: new RegExp(check.documentNo) })
    .getByRole('button', { name: 'Detay' })
    .click()
  await button(page, 'İptal / İade').click()
  await page
    .getByRole('dialog')
    .getByText(/^Kasa: .* — 45,00 ₺$/)
    .waitFor()
  await button(page, 'Yanlış hesap').click()
  await button(page, 'İptal / İade Et').click()
  await page.getByText('Fiş iptal/iade edildi', { exact: true }).waitFor()
  // The card payments don't touch this sum, so handing back the 45,00 in cash brings it to its
  // first value.
  expect(inRegisters()).toBe(before)
  await button(page, 'Yazdır').click()
  // With the s flag a dot also crosses line ends, while [^\n]* keeps the total to one line. The
  // paper names the table where the bill was paid, not the one where it was ordered.
  expect(await paperWith('IPTAL / IADE EDILDI')).toMatch(
    /Masa: Salon 1\n.*IPTAL \/ IADE EDILDI\nTOPLAM[^\n]*\nOdeme: Nakit \+ Kredi Karti\n1\) Nakit +45,00 TL\n2\) Kredi Karti /s,
  )
})

test('without a network the desk goes on: changed lines wait, locked, paid bills leave their tables, and all is booked once', async () => {
  const { page, server, tile, lineOf, inRegisters } = await openCashDesk()
  const before = inRegisters()
  const queued = page.getByRole('status').filter({ hasText: 'Bağlantı yok; işlem kuyruğa alındı.' })
  await tile('Salon 1').click()
  // The bill must be on the screen before the server stops, as it can't be fetched afterwards.
  await lineOf('ÇAY').waitFor()
  await server.stop()

  await lineOf('ÇAY').getByRole('button', { name: 'Ürünü sil' }).click()
  await button(page, 'Sil').click()
  await queued.first().waitFor()
  await expect.poll(() => lineOf('ÇAY').count()).toBe(0)
  // While the deletion waits in the queue, the other lines of the bill can't be changed, but the
  // bill can still be paid.
  await expect.poll(() => button(lineOf('Mercimek'), 'Adedi artır').isDisabled()).toBe(true)
  await button(page, 'Ödemeyi Tamamla').click()

  await tile('Salon 4').click()
  await button(page, 'Ödemeyi Tamamla').click()
  // Opens the paid table again: it must have no open bill although the server hasn't heard of the
  // payment yet.
  await tile('Salon 4').click()
  await page.getByText('Bu masada açık adisyon kalmadı').waitFor()

  await server.start()
  // The two bills paid offline, 420 + 190 = 610, are booked once the server is back.
  await expect.poll(inRegisters).toBe(before + 420 + 190)
  await button(page, 'Masalara Dön').click()
  await tile('Salon 1').getByText('Temizlenecek').waitFor()
  // Read again after the tables have caught up, because a payment sent twice might be booked only
  // after the first match.
  expect(inRegisters()).toBe(before + 420 + 190)
})
