import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { AppointmentStatus } from '../renderer/services/enums/salon'
import { toKurus } from '../renderer/utils/money'
import { dayIn } from '../stand-ins/service/days'
import { appointments } from '../stand-ins/service/features/salon/dayPlan'
import { tenants, users } from '../stand-ins/service/people'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, dialog, goTo, see } from './steps'

const service = createService({ log: () => {} })
const open = openOffice(service)
const { salon } = service.demo

/** "₺1.234,50", "1.234,5 TL" and "12" as numbers that can be added up. */
const amountIn = (text: string) => toKurus(text.replace(/[^\d,-]/g, '').replace(',', '.')) / 100

/** The element below a label, in a tile, a card or a summary. */
const under = (page: Page, label: string) =>
  page.getByText(label, { exact: true }).filter({ visible: true }).first().locator('xpath=following-sibling::*[1]')

/** The amount's text, once it has loaded. */
const amountUnder = (page: Page, label: string) => under(page, label).filter({ hasText: /\d/ }).innerText()
const figure = async (page: Page, label: string) => amountIn(await amountUnder(page, label))

const tab = (page: Page, name: string) => page.getByRole('tab', { name }).click()

test('a sale and its refund, everywhere', async () => {
  const page = await open('selin@ihlamur.test', '/reports')
  await see(page, 'Günlük Gelir/Gider')
  const [income, expense] = [await figure(page, 'Toplam Gelir'), await figure(page, 'Toplam Gider')]
  await tab(page, 'Satış')
  await see(page, 'İptal/iade edilen fişler satış gününden düşülür.')
  const [sold, documents] = [await figure(page, 'Toplam Satış'), await figure(page, 'Stok Fişi Sayısı')]

  await goTo(page, '/pos')
  const goods = page.getByRole('region', { name: 'Satılabilenler' })
  const cart = page.getByRole('region', { name: 'Sepet' })
  // No field is clicked first, so the search must receive keystrokes as soon as the page is open.
  await page.keyboard.type('rize')
  await goods.getByRole('button', { name: /^Rize Çayı/ }).click()
  await goods.getByRole('button', { name: /^Rize Çayı/ }).click()
  await button(cart, 'Hızlı Satış').click()
  const told = page.getByText(/^Satış tamamlandı! /)
  await told.waitFor()
  // The price is taken from the end of the message, after the last " - ", so the story holds for
  // whatever two packs cost.
  const paid = amountIn((await told.innerText()).split(' - ').at(-1) ?? '')

  await goTo(page, '/reports')
  await see(page, 'Günlük Gelir/Gider')
  // Polled because the figures load after the page does, and compared loosely because sums of lira
  // amounts are floating-point numbers.
  await expect.poll(() => figure(page, 'Toplam Gelir')).toBeCloseTo(income + paid)
  await tab(page, 'Satış')
  await expect.poll(() => figure(page, 'Stok Fişi Sayısı')).toBe(documents + 1)
  await expect.poll(() => figure(page, 'Toplam Satış')).toBeCloseTo(sold + paid)

  await goTo(page, '/receipts')
  // Row 0 is the header, so row 1 is the topmost receipt, the one from the sale just made.
  await page.getByRole('row').nth(1).getByRole('button', { name: 'Detay' }).click()
  await button(page, 'İptal / İade').click()
  await button(page, 'Yanlış hesap').click()
  await button(page, 'İptal / İade Et').click()
  await see(page, 'Fiş iptal/iade edildi')

  await goTo(page, '/reports')
  await expect.poll(() => figure(page, 'Toplam Gelir')).toBeCloseTo(income)
  // The refund lowers the income and must not be counted as an expense as well.
  await expect.poll(() => figure(page, 'Toplam Gider')).toBe(expense)
  await see(page, /^İptal\/İade: −₺/)
  await see(page, 'İptal/iadeler iade günü gösterilir.')
  await tab(page, 'Satış')
  await expect.poll(() => figure(page, 'Toplam Satış')).toBeCloseTo(sold)

  await tab(page, 'Genel')
  const branch = page.getByLabel('Şube', { exact: true })
  const branches = await branch.locator('option').allInnerTexts()
  const parts: number[] = []
  // The first option is left out because it does not stand for a single branch. The others are
  // chosen in turn and their income is collected.
  for (const name of branches.slice(1)) {
    await branch.selectOption(name)
    await see(page, 'Toplam Gelir')
    parts.push(await figure(page, 'Toplam Gelir'))
  }
  // Makes sure that there are at least three branches, so that the sum below really tests a
  // division.
  expect(parts.length).toBeGreaterThan(2)
  expect(parts.reduce((sum, part) => sum + part)).toBeCloseTo(income)

  await goTo(page, '/panel')
  await see(page, 'Bu Ay Ozeti')
  await expect.poll(() => figure(page, 'Aylik Gelir')).toBeCloseTo(income)

  await page.getByRole('link', { name: 'Mod Seçimi' }).last().click()
  await button(page, 'Perakende').click()
  // The refund note is the second element after the label, so this goes one sibling further than
  // the amount.
  await expect
    .poll(() => under(page, 'Gelir (30 gün)').locator('xpath=following-sibling::*[1]').innerText())
    .toMatch(/^İptal\/İade: −/)

  service.next.answer(500, {}, '/reports/revenue')
  await page.reload()
  // Uses the bare element, because the figure helpers wait for a digit and a dash has none. A
  // failed request must not look like an income of zero.
  await expect.poll(() => under(page, 'Gelir (30 gün)').innerText()).toBe('—')
  await see(page, 'Gelir-gider verisi yüklenemedi.')
  // Set up anew for the reports page, where the retry must then bring the real income.
  service.next.answer(500, {}, '/reports/revenue')
  await goTo(page, '/reports')
  await button(page, 'Tekrar Dene').click()
  await expect.poll(() => figure(page, 'Toplam Gelir')).toBeCloseTo(income)
})

test('a morning at the salon', async () => {
  const owner = await open('derya@defne.test')
  await see(owner, 'Bugünün Ajandası')
  const agenda = owner
    .getByRole('heading', { name: 'Bugünün Ajandası' })
    .locator('xpath=ancestor::section')
    .getByText(/^\d\d:\d\d$/)
  await expect.poll(() => agenda.count()).toBeGreaterThan(8)
  const times = await agenda.allInnerTexts()
  // Times written as HH:MM sort as text in the order of the day. toSorted returns a copy, so the
  // order on the page is compared with a sorted one.
  expect(times).toEqual(times.toSorted())
  const waiting = await figure(owner, 'Bekleyen Randevu')
  const revenue = await amountUnder(owner, 'Bugünkü Ciro')

  const menu = owner.getByRole('navigation', { name: 'Mod menüsü' })
  await button(menu, 'Randevular').click()
  await owner.getByTitle(/^16:00 .*Figen/).click()
  await button(owner, 'Onayla').click()
  await owner.getByRole('tab', { name: 'Anasayfa' }).click()
  // Approving takes one visit off the waiting list but earns nothing, so the day's revenue has to
  // stay the same.
  await expect.poll(() => figure(owner, 'Bekleyen Randevu')).toBe(waiting - 1)
  await expect.poll(() => amountUnder(owner, 'Bugünkü Ciro')).toBe(revenue)

  await owner.getByRole('tab', { name: 'Randevular' }).click()
  await owner.getByTitle(/^16:00 .*Figen/).click()
  await button(owner, 'Tamamla').click()
  await owner.getByLabel('Toplam Tutar').fill('900')
  await see(dialog(owner, 'Randevuyu Tamamla'), '(Ana Kasa)')
  await button(owner, 'Tamamla').click()
  // The amount must be confirmed, because it is higher than the visit's price.
  await button(owner, 'Tahsil Et').click()
  await see(owner, 'Randevu tamamlandi ve fis olusturuldu')
  await owner.getByRole('tab', { name: 'Anasayfa' }).click()
  await expect.poll(() => amountUnder(owner, 'Bugünkü Ciro')).not.toBe(revenue)

  await tab(owner, 'Personel Muhasebesi')
  await see(owner, 'Personel Kârlılığı')
  await button(owner, 'Mod Seçimi').click()
  // Coming back from the choice of modes must show the tab that was open before, without another
  // click on it.
  await owner.getByRole('button', { name: /^Güzellik Salonu/ }).click()
  await see(owner, 'Personel Kârlılığı')
})

test('an employee sees only their own day, and nothing that was not granted', async () => {
  const accountOf = (name: string) => {
    // The account must also be linked to a staff member; someone with the same first name but no
    // such link is passed over.
    const account = users(service).all.find(({ firstName, staffId }) => firstName === name && staffId)
    if (!account) throw new Error(`Nobody is called ${name}`)
    return account
  }
  const beautician = accountOf('Işıl')
  const today = appointments(salon).all.filter(({ appointmentDate }) => appointmentDate.startsWith(dayIn(0)))
  // Gathered before one of these visits has its staff id exchanged for the account's id, so the
  // expected numbers still include that visit.
  const own = today.filter(({ staffId }) => staffId === beautician.staffId)
  const count = (wanted: AppointmentStatus) => own.filter(({ status }) => status === wanted).length
  // Colleagues need visits today as well. Otherwise a page that wrongly showed everybody's visits
  // would pass.
  expect(own.length).toBeLessThan(today.length)
  // The service may name an employee by the account, too.
  Object.assign(own[0] ?? {}, { staffId: beautician.id })
  const page = await open(beautician.email, '/panel')
  await see(page, 'Bugunku Randevularim')
  expect([
    await figure(page, 'Bugunku Randevularim'),
    await figure(page, 'Onaylanan'),
    await figure(page, 'Tamamlanan'),
  ]).toEqual([own.length, count(AppointmentStatus.Approved), count(AppointmentStatus.Completed)])

  const trainee = accountOf('Gamze')
  trainee.moduleKeys = ['campaigns']
  const other = await open(trainee.email, '/panel')
  await see(other, 'Hos Geldiniz, Gamze!')
  await see(other, /^Görebileceğiniz bir özet yok/)
  // Checked after the greeting and the notice have appeared, so that zero means absent and not
  // merely still loading.
  await expect.poll(() => other.getByText('Bugunku Randevularim').count()).toBe(0)
  // The page must not show a refusal or a loading error either for what this account may not see.
  await expect.poll(() => other.getByText(/yetkiniz bulunmamaktadır|yuklenemedi/).count()).toBe(0)
})

test('the platform counts all of its businesses, a reseller their own', async () => {
  const admin = await open('murat@korvanta.test')
  await see(admin, 'Son Eklenen İşletmeler')
  const states = ['Aktif İşletmeler', 'Askidaki İşletmeler', 'Bekleyen İşletmeler']
  // These are fixed totals of the demo data. The three states add up to 28 of the 30 businesses,
  // so the tiles do not cover every one.
  expect([
    await figure(admin, 'Toplam İşletme'),
    ...(await Promise.all(states.map(name => figure(admin, name)))),
  ]).toEqual([30, 25, 2, 1])
  // Compares the dates as text, with b before a, which puts the latest one first.
  const [newest] = tenants(service).all.toSorted((a, b) => b.createdAt.localeCompare(a.createdAt))
  await see(admin.getByRole('main').getByRole('listitem').first(), newest?.name ?? '')

  const reseller = await open('hakan@kadikoykurye.test')
  await see(reseller, 'Bayi Paneli')
  // The same tile shows 30 to the platform's administrator, but 4 to this reseller.
  await expect.poll(() => figure(reseller, 'Toplam İşletme')).toBe(4)
})
