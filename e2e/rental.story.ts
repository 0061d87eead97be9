/*
 * Plays a car rental and a car gallery through their pages, and checks the service's records
 * behind them. The rental story builds on itself: a class, a car and its prices have to exist
 * before a reservation can be priced, and the reservation then passes through confirmation,
 * handover, payment and return. The owner's and the desk's pages are open side by side on the same
 * service, which shows what each of them may do. The gallery story stands alone and follows a
 * car's photos.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { RentalVehicleStatus } from '../renderer/services/enums/rentacar'
import { sumMoney } from '../renderer/utils/money'
import { dayIn } from '../stand-ins/service/days'
import { cashRegisters } from '../stand-ins/service/features/finance/moneyHolders'
import { vehicles } from '../stand-ins/service/features/rental/records'
import { balanceOf } from '../stand-ins/service/ledger'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, chooseFrom, dialog, goTo, photo, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const open = openOffice(service)

/**
 * Adds up all cash registers, so a payment is noticed whichever of them receives it.
 */
const till = () => sumMoney(cashRegisters(restaurant).all.map(({ id }) => balanceOf(restaurant, id)))

/** Fills the fields of the open dialog by their labels, and saves it. */
async function save(page: Page, fields: Record<string, string>) {
  for (const [label, value] of Object.entries(fields)) await page.getByRole('dialog').getByLabel(label).fill(value)
  await button(page, 'Kaydet').click()
}

/**
 * Expects the page with the vehicle classes to be open, and leaves one class with a single car.
 * That there is just one matters later, when a second reservation finds none.
 */
async function setUpFleet(page: Page) {
  await button(page, 'Yeni Sınıf').click()
  await save(page, { 'Sınıf Adı': 'SUV', Kod: 'SUV' })
  await see(page, 'Araç sınıfı oluşturuldu')

  await goTo(page, '/rentacar/vehicles')
  await button(page, 'Yeni Araç').click()
  await page.getByLabel('Araç Sınıfı').selectOption('SUV')
  await chooseFrom(page, 'Marka', 'karayel')
  await chooseFrom(page, 'Model', 'k7')
  const seats = page.getByLabel('Koltuk')
  await seats.click()
  // The wheel can change a number field that has the focus. The field must let go of the focus and
  // keep its 5.
  await page.mouse.wheel(0, 100)
  await expect.poll(() => seats.evaluate(field => field === document.activeElement)).toBe(false)
  await expect.poll(() => seats.inputValue()).toBe('5')
  await save(page, { Plaka: '34 SUV 501', 'Güncel KM': '11950' })
  await see(page, 'Araç oluşturuldu')
}

async function setUpPrices(page: Page) {
  await goTo(page, '/rentacar/pricing')
  await button(page, 'Yeni Tarife Planı').click()
  await page.getByLabel('Araç Sınıfı').selectOption('SUV')
  // Adds a row and fills its three fields in the order of `values`. The number must be that of the
  // row just added, as the row is found by it.
  const tier = async (number: number, ...values: string[]) => {
    await button(page, 'Kademe Ekle').click()
    const row = page.getByRole('listitem', { name: `${number}. kademe` })
    for (const [index, label] of ['Min Gün', 'Maks Gün', 'Günlük (TL)'].entries())
      await row.getByLabel(label).fill(values[index] ?? '')
  }
  await tier(1, '1', '3', '1000')
  // Wrong on purpose: a tier from 5 to 3 days has to be refused. It is corrected to 4 to 7 days
  // below, which closes the gap after the first tier.
  await tier(2, '5', '3', '900')
  const rates = { 'Depozito (TL)': '5000', 'Ön Ödeme (%)': '10', 'KDV (%)': '20' }
  // The tiers have a field with the same label, so the first one on the page is the plan's own
  // daily price.
  await page.getByLabel('Günlük (TL)').first().fill('1000')
  await save(page, rates)
  await see(page, '2. kademe: Maks gün, min günden küçük olamaz')
  await page.getByRole('listitem', { name: '2. kademe' }).getByLabel('Min Gün').fill('4')
  await page.getByRole('listitem', { name: '2. kademe' }).getByLabel('Maks Gün').fill('7')
  // An empty maximum leaves the tier open at the top, shown as `8+`.
  await tier(3, '8', '', '800')
  await save(page, {})
  await see(page, 'Tarife planı oluşturuldu')
  await see(page, '8+ gün: 800 TL/gün')

  await page.getByRole('tab', { name: 'Ek Hizmetler' }).click()
  // One extra for each way of charging: by the day, as a percentage and once per rental. The price
  // of the reservation below contains all three.
  for (const [name, model, price] of [
    ['Navigasyon', 'Günlük', '100'],
    ['Tam Güvence', 'Yüzde', '10'],
    ['Otele Teslim', 'Kiralama Başına', '250'],
  ] as const) {
    await button(page, 'Yeni Ek Hizmet').click()
    await page.getByLabel('Fiyatlandırma', { exact: true }).selectOption(model)
    await page.getByPlaceholder('örn: Bebek Koltuğu').fill(name)
    await save(page, { 'Fiyat / Oran': price })
    await page.getByRole('heading', { name }).waitFor()
  }
}

/** Begins a reservation from 10:00 tomorrow until 12:00 on the last day. */
async function chooseSuv(page: Page, lastDay: number) {
  await button(page, 'Yeni Rezervasyon').click()
  await button(page, /^Müşteri/).click()
  await page.getByRole('combobox', { name: 'Ara', exact: true }).fill('nermin')
  await page.getByRole('option', { name: 'Nermin Öztürk' }).click()
  await chooseFrom(page, 'Araç Sınıfı', 'suv')
  await page.getByLabel('Teslim Alma').fill(`${dayIn(1)}T10:00`)
  await returnOn(page, lastDay)
}

async function returnOn(page: Page, day: number) {
  await page.getByLabel('Teslim Etme').fill(`${dayIn(day)}T12:00`)
  // Leaves the field, so that the new time counts as entered.
  await page.keyboard.press('Tab')
}

const askForCar = (page: Page) => button(page, 'Uygunluk Kontrolü').click()

test('six days in an SUV, from its price to its return', async () => {
  const owner = await open('selin@ihlamur.test', '/rentacar/classes')
  await setUpFleet(owner)
  await setUpPrices(owner)

  await goTo(owner, '/rentacar/reservations')
  // From 10:00 on day 1 to 12:00 on day 6 is five days and two hours, charged as six days.
  await chooseSuv(owner, 6)
  for (const extra of ['Navigasyon (100 TL)', 'Tam Güvence (10 %)', 'Otele Teslim (250 TL)'])
    await owner.getByLabel(extra).fill('1')
  // Six days fall into the second tier: 6 × 900 = 5400. The extras add 6 × 100 = 600, 10 % of 5400
  // = 540, and 250 once. That makes 6790, and with 20 % VAT 8148.
  await see(owner, '8.148,00 TL')
  // The prepayment of 10 %, 814,80, plus the deposit of 5000.
  await see(owner, '5.814,80 TL')
  const create = button(owner, 'Rezervasyon Oluştur')
  await askForCar(owner)
  await see(owner, 'Uygun • 1 araç müsait.')
  // An answer about free cars holds for the dates it was given for. Changing them blocks the
  // button, and going back to the old date doesn't bring the answer back: it has to be asked for
  // again.
  await returnOn(owner, 7)
  await expect.poll(() => create.isDisabled()).toBe(true)
  await returnOn(owner, 6)
  await expect.poll(() => create.isDisabled()).toBe(true)
  await askForCar(owner)
  await create.click()
  await see(owner, 'Rezervasyon oluşturuldu')
  const row = owner.getByRole('button', { name: /Nermin Öztürk.*SUV/ })
  await see(row, '8.148 TL')
  await see(row, 'Taslak')
  // The row's text begins with the reservation's number, which later steps use to find it.
  const [reservationNo = ''] = (await row.textContent())?.split(' • ') ?? []

  await chooseSuv(owner, 6)
  await askForCar(owner)
  // The only SUV is taken although the first reservation is still a draft, and the page names the
  // reservation in the way.
  await see(owner, 'Seçilen tarih aralığında uygun araç bulunmuyor.')
  await see(owner, new RegExp(`^${reservationNo}: `))
  await expect.poll(() => create.isDisabled()).toBe(true)
  await button(owner, 'İptal').click()

  // Set before the desk's page opens, so that it starts with these rights.
  people.staff.moduleKeys = ['rentacar_reservations']
  const desk = await open('emre@ihlamur.test', '/rentacar/reservations')
  await desk.getByRole('button', { name: reservationNo }).click()
  const detail = dialog(desk, reservationNo)
  await button(detail, 'Onayla').click()
  await button(detail, 'Araç Teslim (Check-out)').click()
  const handover = async (title: string, km: string) => {
    await dialog(desk, title).getByLabel('Kilometre').fill(km)
    await button(dialog(desk, title), 'Onayla').click()
  }
  await handover('Araç Teslim (Check-out)', '12000')
  await see(detail, 'Teslim Edildi')
  // The record is fetched once and looked at again after the return, so this relies on the service
  // changing it in place.
  const car = vehicles(restaurant).getBy({ plate: '34 SUV 501' })
  expect(car.status).toBe(RentalVehicleStatus.Rented)
  await expect.poll(() => button(detail, 'İptal Et').count()).toBe(0)
  // The owner's list dates from before the handover; leaving the page and coming back shows the
  // present state. The button found there proves that the desk lacks it for want of rights, not
  // because of the reservation's status.
  await goTo(owner, '/rentacar/dashboard')
  await goTo(owner, '/rentacar/reservations')
  await owner.getByRole('button', { name: reservationNo }).click()
  await button(dialog(owner, reservationNo), 'İptal Et').waitFor()

  const before = till()
  // Label and amount are neighbouring elements, so their texts join without a space.
  await see(detail, /^Kalan8\.148 TL$/)
  await button(detail, 'Ödeme Ekle').click()
  await see(dialog(desk, 'Ödeme Ekle'), 'Kalan 8.148 TL')
  await desk.getByLabel('Tutar (TL)').fill('8148')
  await button(desk, 'Ekle').click()
  await see(detail, /^8\.148 TL •/)
  await see(detail, /^Ödenen8\.148 TL$/)
  await see(detail, /^Kalan0 TL$/)
  expect(sumMoney([till(), -before])).toBe(8148)

  await button(detail, 'Araç İade (Check-in)').click()
  await see(desk, 'Son kilometre 12.000')
  // Less than the 12.000 at the handover, so the page asks first. Declining stores nothing, and
  // the return can be entered again.
  await handover('Araç İade (Check-in)', '387')
  await see(desk, 'Son kilometre 12.000, girilen 387. Yine de kaydedilsin mi?')
  await button(desk, 'Vazgeç').click()
  await handover('Araç İade (Check-in)', '12640')
  // Counted from the reading at the handover: 12.640 − 12.000 = 640. The 11.950 entered with the
  // car play no part.
  await see(detail, /^Kullanılan KM640$/)
  expect(car).toMatchObject({ status: RentalVehicleStatus.Available, currentKm: 12_640 })
  await button(detail, 'Tamamla').click()
  await see(detail, 'Tamamlandı')
  // A completed reservation offers no further step and no cancelling, but payments and drivers can
  // still be added.
  await expect.poll(() => detail.getByRole('button').allTextContents()).toEqual(['Ödeme Ekle', 'Sürücü Ekle', ''])
})

test('a car for sale, from its photos to its buyers', async () => {
  const page = await open('selin@ihlamur.test', '/gallery')
  await button(page, 'Yeni Araç').click()
  await chooseFrom(page, 'Marka', 'boralis')
  // The make comes from the list, while the model is typed by hand; the last of these switches
  // belongs to the model.
  await button(page, 'Elle gir').last().click()
  await page.getByLabel('Model').fill('Vento Sport')
  await page.getByLabel('Yıl').fill('2021')
  await page.getByLabel('KM').fill('54000')
  await page
    .getByLabel('Görsel Yükle')
    .setInputFiles([await photo(page, 'on.jpg'), await photo(page, 'arka.jpg', 2000, 3000)])
  await see(page, 'Görsel(ler) yüklendi')
  const pictures = page.getByRole('dialog').getByRole('img')
  // Remembered before saving, to recognise on the card which of the two photos it shows.
  const [first, second] = [await pictures.first().getAttribute('src'), await pictures.last().getAttribute('src')]
  await button(page, 'Kaydet').click()
  await see(page, 'Araç oluşturuldu')

  const card = page.getByRole('listitem').filter({ hasText: 'Boralis Vento Sport' })
  await see(card, 'Taslak')
  await see(card, 'Fiyat belirtilmemiş')
  await expect.poll(() => card.getByRole('img').getAttribute('src')).toBe(first)
  await button(card, 'Yayınla').click()
  await see(page, 'Yayınlandı')
  await button(page, 'Yayında').click()
  await see(card, 'Yayında')

  await button(card, 'Düzenle').click()
  // Removes the first photo, so the second has to move up and become the card's picture.
  await button(page, 'Kaldır').first().click()
  await button(page, 'Kaydet').click()
  await see(page, 'Araç güncellendi')
  await expect.poll(() => card.getByRole('img').getAttribute('src')).toBe(second)
})
