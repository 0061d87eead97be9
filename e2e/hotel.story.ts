/*
 * Plays a hotel stay from creating the room type to the paid and closed account. One page does the
 * work, while a second desk first competes for the same room and later shows the kitchen. The
 * amounts build on each other: two nights at 2,400 less 300 are 4,500, a deposit of 1,000 leaves
 * 3,500, and extras of 135 make 3,635. Room status, bank balance and open checks are read from the
 * service itself.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { HotelRoomStatus } from '../renderer/services/enums/hotel'
import { sumMoney } from '../renderer/utils/money'
import { bankAccounts } from '../stand-ins/service/features/finance/moneyHolders'
import { rooms } from '../stand-ins/service/features/hotel/records'
import { checks, isOpen } from '../stand-ins/service/features/restaurant/checks'
import { balanceOf } from '../stand-ins/service/ledger'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { isInSight, ZOOMED_TILL } from './smallTill'
import { button, dialog, goTo, holdReads, photo, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant } = service.demo
const open = openOffice(service)

const bank = () => sumMoney(bankAccounts(restaurant).all.map(({ id }) => balanceOf(restaurant, id)))

/** Waits for an amount in the folio's summary. */
const seeLine = (page: Page, label: string, amount: string) => see(page, new RegExp(`^${label}${amount} ₺$`))

/**
 * Finds the first matching control in a room's row of the plan. An existing reservation is opened
 * by a link, the other action is a button, so the role depends on the name.
 */
const firstDay = (page: Page, room: string, what: string) =>
  page
    .getByRole('row', { name: new RegExp(`^${room}`) })
    .getByRole(what === 'Rezervasyonu aç' ? 'link' : 'button', { name: what })
    .first()

const status = () => rooms(restaurant).getBy({ name: '301' }).status

test('two nights in 301, from the new room to the closed account', async () => {
  const page = await open('selin@ihlamur.test', '/hotel/room-types')
  await button(page, 'Yeni Oda Tipi').click()
  await page.getByPlaceholder('Standart Oda').fill('Aile Odası')
  await page.getByLabel('Baz Fiyat').fill('2.400')
  await button(page, 'Kaydet').click()
  await see(page, 'Oda tipi oluşturuldu')

  await goTo(page, '/hotel/rooms')
  await button(page, 'Yeni Oda').click()
  const form = dialog(page, 'Yeni Oda')
  await form.getByLabel('Oda Tipi').selectOption('Aile Odası')
  await form.getByLabel('Oda No').fill('301')
  await form.getByLabel('Görsel Yükle').setInputFiles([await photo(page, 'yatak.jpg'), await photo(page, 'banyo.jpg')])
  await see(page, 'Görsel(ler) yüklendi')
  await see(form.getByRole('listitem').first(), 'Kapak')
  await button(form, 'Kaydet').click()
  await see(page, 'Oda oluşturuldu')
  const card = page.getByRole('listitem').filter({ has: page.getByRole('heading', { name: 'Oda 301' }) })
  await see(card, '2.400,00 ₺')

  // Two desks see the same free room.
  const [late] = await Promise.all([
    open('selin@ihlamur.test', '/hotel/reservations'),
    goTo(page, '/hotel/reservations'),
  ])
  await firstDay(late, '301', 'Rezervasyon oluştur').waitFor()
  // The second desk's reads are held until `refresh()`, so it still shows the room as free after
  // the first desk has booked it. Its own booking must then be refused by the service.
  const refresh = await holdReads(late, /hotel\/reservations\?/)
  await firstDay(page, '301', 'Rezervasyon oluştur').click()
  const booking = dialog(page, 'Yeni Rezervasyon')
  await booking.getByLabel('Konuk Adı').fill('Defne Aksoy')
  const leaves = new Date()
  // `setDate` carries over into the next month, so the 30th works too. The Swedish format gives
  // year-month-day as a date field needs it, in local time.
  leaves.setDate(leaves.getDate() + 2)
  await booking.getByLabel('Çıkış Tarihi').fill(leaves.toLocaleDateString('sv'))
  await page.setViewportSize(ZOOMED_TILL)
  await booking.getByLabel('İndirim').fill('300')
  // Enter must move on to the deposit instead of sending the form, since the typing that follows
  // goes to whatever has the focus. On this small screen the field must also scroll into view.
  await page.keyboard.press('Enter')
  await page.keyboard.type('1000')
  expect(await isInSight(booking.getByLabel('Kapora'))).toBe(true)
  await see(booking, 'Oda Toplamı: 4.500,00 ₺')
  await button(booking, 'Rezervasyon Oluştur').click()
  await see(page, 'Folyo · Defne Aksoy')
  await seeLine(page, 'Kalan', '3.500,00')

  await firstDay(late, '301', 'Rezervasyon oluştur').click()
  const second = dialog(late, 'Yeni Rezervasyon')
  await second.getByLabel('Konuk Adı').fill('Rıza Bal')
  await button(second, 'Rezervasyon Oluştur').click()
  await see(second, 'Oda 301 bu tarihlerde dolu.')
  refresh()
  await button(second, 'İptal').click()
  await firstDay(late, '301', 'Rezervasyonu aç').waitFor()

  // The address after the "#" is the folio's own path, kept for coming back to it twice.
  const folio = new URL(page.url()).hash.slice(1)
  const arrivals = page.locator('section').filter({ has: page.getByRole('heading', { name: 'Bugünkü Girişler' }) })
  const guest = arrivals.getByText('Defne Aksoy')
  await goTo(page, '/hotel/dashboard')
  await guest.waitFor()
  await goTo(page, folio)
  await button(page, 'Giriş Yap').click()
  await button(page, 'Çıkış Yap & Hesabı Kapat').waitFor()
  expect(status()).toBe(HotelRoomStatus.Occupied)
  await goTo(page, '/hotel/dashboard')
  // Waits for the section first: on a page that is still loading, the guest would count as gone at
  // once.
  await arrivals.waitFor()
  await guest.waitFor({ state: 'detached' })
  await goTo(page, folio)

  await page.getByLabel('Açıklama').fill('Su')
  await page.getByLabel('Adet', { exact: true }).fill('2')
  await page.getByLabel('Birim Fiyat').fill('45')
  await button(page, 'Harcama Ekle').click()
  await seeLine(page, 'Ekstra Harcamalar', '90,00')
  await page.getByLabel('Ürün ara').fill('ayran')
  await button(page, /^AYRAN/).click()
  await button(page, 'Mutfağa Gönder').click()
  await see(page, 'Sipariş mutfağa gönderildi ve folyoya işlendi')
  // 2 × 45 for the water are 90, and the ayran adds 45.
  await seeLine(page, 'Ekstra Harcamalar', '135,00')
  await goTo(late, '/kitchen')
  await see(late, 'Masa Oda 301')

  // Read after the deposit was taken, so the difference below is just the card payment of 3,635.
  const before = bank()
  await page.getByLabel('Ödeme yöntemi').selectOption('Kart')
  await button(page, 'Çıkış Yap & Hesabı Kapat').click()
  const question = page.getByRole('alertdialog')
  await see(question, '3.635,00 ₺ kartla tahsil edilip hesap kapatılsın mı?')
  await button(question, 'Çıkış Yap & Hesabı Kapat').click()
  await see(page, 'Çıkış yapıldı, hesap kapatıldı')
  await seeLine(page, 'Kalan', '0,00')
  expect(sumMoney([bank(), -before])).toBe(3635)
  expect(status()).toBe(HotelRoomStatus.Cleaning)
  // The kitchen order was booked on a check for "Oda 301", which must not stay open after the
  // guest has left.
  expect(checks(restaurant).all.filter(check => check.tableNo === 'Oda 301' && isOpen(check))).toEqual([])
})
