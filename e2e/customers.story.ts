/*
 * Stories about a customer's account, packages and loyalty points, and about finding one customer
 * among thousands. Each test starts a program of its own, so the balances it expects depend on its
 * own steps and the demo data alone. The helpers sign in, open the customers page and create or
 * open a customer; the test then works through the page. Where the page can't bring about a
 * situation, the test reaches into the service behind it, to grant a module, award points or lose
 * an answer.
 */
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { LoyaltyTriggerType } from '../renderer/services/enums/loyalty'
import { customers } from '../stand-ins/service/features/customers/customers'
import { award, takeBack } from '../stand-ins/service/features/loyalty/loyalty'
import { makeFolder, startProgram } from './program'
import { button, LOST_ANSWER, openPage, openPanel, signIn } from './steps'

/** Opens the whole panel on the customers page. */
async function openCustomers(page: Page, email = 'selin@ihlamur.test') {
  await signIn(page, email)
  await openPanel(page)
  await page.getByRole('link', { name: 'Müşteriler' }).click()
}

async function openCustomer(page: Page, name: string, tab: string) {
  await page.getByRole('link', { name }).click()
  await page.getByRole('tab', { name: tab }).click()
}

async function createCustomer(page: Page, firstName: string, lastName: string) {
  await button(page, 'Yeni Müşteri').click()
  // Typed without choosing a field, so this also checks that the dialog puts the focus on the
  // first name.
  await page.keyboard.type(firstName)
  await page.getByLabel('Soyad').fill(lastName)
  await page.getByLabel('Telefon').fill('0532 000 70 01')
  await button(page, 'Oluştur').click()
}

/** The row of a table that holds the text. */
const row = (page: Page, text: string | RegExp) => page.getByRole('row').filter({ hasText: text })

test('a debt is paid in two ways, taken back, saved as a file, and split into installments', async () => {
  // The program gets an empty folder as its home, so the saved statement ends up where this test
  // looks for it.
  const home = makeFolder()
  const { page, server } = await startProgram({ env: { HOME: home, XDG_CONFIG_HOME: home } })
  await openCustomers(page)
  await createCustomer(page, 'Işıl', 'Çağlayan')
  await openCustomer(page, 'Işıl Çağlayan', 'Cari Hareketler')

  await button(page, 'Borç Ekle').click()
  await page.keyboard.type('300')
  await page.getByLabel('Açıklama').fill('Nişan yemeği')
  await button(page.getByRole('dialog'), 'Borç Ekle').click()
  // The same amount can stand in several places, so the first exact match is enough. A minus means
  // that the customer owes money.
  const balance = (lira: string) => page.getByText(lira, { exact: true }).first().waitFor()
  await balance('-300,00 ₺')

  await button(page, 'Ödeme Al').click()
  // Keystrokes go to whatever has the focus, so the field must be there before the amount is
  // typed.
  await page.getByLabel('Tutar (TL)').waitFor()
  await page.keyboard.type('60')
  // Adds a second way of paying; nth(1) then means its fields, as counting starts at 0. 60 in cash
  // and 40 by card reduce the debt from 300 to 200.
  await button(page, 'Ödeme Ekle').click()
  await page.getByLabel('Yöntem').nth(1).selectOption('Kredi Kartı')
  await page.getByLabel('Tutar (TL)').nth(1).fill('40')
  await page.getByLabel('Banka Hesabı').selectOption({ index: 1 })
  await button(page, 'Ödemeyi Kaydet').click()
  await balance('-200,00 ₺')

  await button(row(page, 'Ödeme'), 'İptal Et').click()
  // Before confirming, the question must name both accounts with their shares of the 100 TL.
  await page.getByText(/Ana Kasa 60,00 ₺, Çınar Bankası - İşletme Hesabı 40,00 ₺/).waitFor()
  await button(page.getByRole('alertdialog'), 'İptal Et').click()
  // Taking a payment back does not delete it: a new entry over 100 TL appears, the old one is
  // marked as cancelled, and the debt is 300 again.
  await row(page, 'Ödeme İptali').getByText('+100,00 ₺').waitFor()
  await page.getByText('İptal edildi', { exact: true }).waitFor()
  await balance('-300,00 ₺')

  await button(page, 'PDF').click()
  const statement = join(home, 'Downloads', 'CariEkstre_Işıl_Çağlayan.pdf')
  // The file is written in the background, so it may be missing or incomplete at first. Reading it
  // as latin1 makes one character of each byte, which lets the pattern check the PDF's opening
  // mark and its end mark.
  await expect.poll(() => existsSync(statement) && readFileSync(statement, 'latin1')).toMatch(/^%PDF-.*%%EOF\s*$/s)

  await button(page, 'Taksitlendir').click()
  await page.getByText('Satış Bazlı', { exact: true }).click()
  await page.getByLabel('Nişan yemeği').check()
  await page.getByLabel('Taksit Sayısı').fill('3')
  // The preview must split 300 TL into three installments of 100 TL.
  await expect.poll(() => page.getByRole('dialog').getByRole('cell', { name: '100,00 ₺' }).count()).toBe(3)
  await button(page, 'Oluştur').click()

  await page.getByText('3 taksit · Satış Bazlı').click()
  // Pays just the first installment, so the balance goes from -300 to -200.
  await button(page.getByRole('table', { name: 'Taksitler' }), 'Ödeme Al')
    .first()
    .click()
  await button(page, 'Ödemeyi Kaydet').click()
  await page.getByText('Ödendi', { exact: true }).waitFor()
  await balance('-200,00 ₺')
  // The debt is now the source of the plan, so it can't be cancelled until the plan is.
  await row(page, 'Nişan yemeği').click()
  await page.getByText('Taksit planının kaynağı; önce planı iptal edin.').waitFor()

  // Gives the employee the customers module in the running service, before that employee signs in.
  server.service.demo.people.staff.moduleKeys.push('customers')
  await page.reload()
  await button(page, 'Çıkış Yap').click()
  await openCustomers(page, 'emre@ihlamur.test')
  await openCustomer(page, 'Işıl Çağlayan', 'Cari Hareketler')
  // Waiting for the row first matters: a table that has not loaded would have no action column
  // either, and the check for zero would prove nothing.
  await row(page, 'Nişan yemeği').waitFor()
  await expect.poll(() => page.getByRole('columnheader', { name: 'İşlem', exact: true }).count()).toBe(0)
})

test('a package is sold partly paid, used and cancelled', async () => {
  const { page } = await startProgram()
  await openCustomers(page)
  await openPage(page, 'Personel & Hizmet', 'Paketler')
  await button(page, 'Yeni Paket').click()
  await page.keyboard.type('10 Seans Bakım')
  await page.getByLabel('Fiyat (TL)').fill('1000')
  await page.getByLabel('Seans Sayisi').fill('10')
  await page.getByLabel('Gecerlilik Suresi (Gun)').fill('90')
  await button(page, 'Olustur').click()
  // 1,000 TL for 10 sessions makes 100 TL a session.
  await page.getByText('Seans basi: ₺100,00').waitFor()

  await page.getByRole('link', { name: 'Müşteriler' }).click()
  await openCustomer(page, 'İlayda Acar', 'Paketler')
  await button(page, 'Paket Sat').click()
  await page.getByLabel('Paket Secin').selectOption({ label: '10 Seans Bakım - ₺1.000,00 (10 Seans)' })
  // Paying 600 of 1,000 TL leaves 400 TL owed, which must also turn up among the account's
  // entries.
  await page.getByLabel('Odeme Tutari (TL)').fill('600')
  await button(page, 'Paketi Sat').click()
  await page.getByText('(Kalan: ₺400,00)').waitFor()
  await button(page, 'Seans Kullan').click()
  await button(page.getByRole('dialog'), 'Seans Kullan').click()
  await page.getByText('1 / 10 seans kullanildi').waitFor()

  await page.getByRole('tab', { name: 'Cari Hareketler' }).click()
  // The entry belongs to the package sale, so the account page must refuse to cancel it and point
  // to the package.
  await row(page, '+400,00 ₺').click()
  await page.getByText('Paket satışına bağlı kayıt; paket üzerinden iptal edin.').waitFor()
  await page.keyboard.press('Escape')

  const packagesLink = page.getByRole('link', { name: 'Paketler' })
  await packagesLink.click()
  const card = page.getByRole('listitem').filter({ hasText: '10 Seans Bakım' })
  // The label and its number stand side by side without a space, hence "Kullanici1" for one active
  // user.
  await card.getByText('Aktif Kullanici1').waitFor()
  await button(card, 'Sil').click()
  await page.getByText(/Bu paketi kullanan aktif müşteriler var/).waitFor()

  await page.getByRole('link', { name: 'Müşteriler' }).click()
  await openCustomer(page, 'İlayda Acar', 'Paketler')
  await button(page, 'Iptal Et').click()
  await button(page, 'Paketi Iptal Et').click()
  await page.getByText('Iptal', { exact: true }).waitFor()
  await page.getByRole('tab', { name: 'Cari Hareketler' }).click()
  // The amount appears twice, as the refund and as the balance after it: the rest of the price is no longer owed.
  await row(page, 'İade').getByRole('cell', { name: '-600,00 ₺' }).nth(1).waitFor()
})

test('points are earned, spent once although the answer got lost, and taken back', async () => {
  const { page, server } = await startProgram()
  const { next, demo } = server.service
  await signIn(page, 'derya@defne.test')
  await button(page, 'Müşteriler').first().click()
  await createCustomer(page, 'Işıl', 'Çağlayan')
  await openCustomer(page, 'Işıl Çağlayan', 'Sadakat')
  // The customer was created on the page, so the id has to be looked up in the service. Awarding
  // points and losing the answer both need it.
  const customer = customers(demo.salon).getBy({ firstName: 'Işıl' })

  await button(page, "Programı Ayarlar'dan Aç").click()
  await page.getByRole('switch', { name: 'Sadakat programı' }).click()
  await page.getByText('Sadakat programı açıldı.').waitFor()
  await button(page, 'Yeni Kural').click()
  await page.getByLabel('Kural adı').fill('Alışveriş puanı')
  await page.getByLabel('Puan ne zaman kazanılsın?').selectOption('Ürün satışında')
  await page.getByLabel('Hesaplama').selectOption('Tutar başına puan')
  await page.getByLabel('Her tutar adımı için puan').fill('5')
  await page.getByLabel('Tutar adımı (₺)').fill('100')
  await page.getByText("Her 100 TL'ye 5 puan", { exact: true }).waitFor()
  await button(page, 'Kuralı Ekle').click()
  await page.getByText('Henüz puan kazandırmadı').waitFor()
  await page.keyboard.press('Escape')

  // The rule gives 5 points for each full 100 TL: 250 TL holds two steps and earns 10 points, and
  // the remaining 50 TL earn none.
  const sale = { sourceId: 'sale-1', sourceTypeName: 'Fiş', sourceLabel: 'F-1', amount: 250 }
  award(demo.salon, { customerId: customer.id, trigger: LoyaltyTriggerType.ProductSale, ...sale })
  await page.getByRole('tab', { name: 'Müşteriler' }).click()
  await row(page, 'Alışveriş puanı').getByText('+10').waitFor()

  await button(page, 'Puan Kullan').click()
  await page.keyboard.type('4')
  next.drop(`/customers/${customer.id}/loyalty/redeem`)
  await button(page, 'Puanı Kullan').click()
  await page.getByRole('dialog').getByText(LOST_ANSWER).waitFor()
  // Pressing again after the lost answer must not spend the points twice. 10 - 4 leaves 6 points
  // and two entries; a second booking would leave 2 points and three entries.
  await button(page, 'Puanı Kullan').click()
  await page.getByText('Puan kullanıldı. Yeni bakiye: 6 puan').waitFor()
  await page.getByText('Puan Hareketleri (2 kayıt)').waitFor()

  // The sale's 10 points are withdrawn although 4 are already spent, so the balance drops to 6 -
  // 10 = -4.
  takeBack(demo.salon, 'sale-1')
  // The points were taken back behind the page's back; leaving the tab and returning shows the new
  // state.
  await page.getByRole('tab', { name: 'Genel Bilgi' }).click()
  await page.getByRole('tab', { name: 'Sadakat' }).click()
  await page.getByText('Geri alındı').waitFor()
  await page.getByText('-4 puan').first().waitFor()
})

test('the last of 3,000 customers is found on one page, and again after a look at the record', async () => {
  const { page, server } = await startProgram()
  const { restaurant } = server.service.demo
  // Picked before the others are added. It is the first record in the service, and the story
  // expects it at the bottom of the list.
  const [last] = customers(restaurant).all
  for (let number = 0; number < 3000; number++)
    customers(restaurant).add({ firstName: 'Ayşe', lastName: `Yılmaz ${number}` })
  await openCustomers(page)
  const main = page.getByRole('main')
  await main.getByLabel('Göster').selectOption(`Tümü (${customers(restaurant).all.length})`)

  const link = main.getByRole('link', { name: `${last?.firstName} ${last?.lastName}` })
  // Looks at the page as it is, without waiting for the link. If there is no card, top falls back
  // to -1 and the answer is false, so the caller can try again.
  const isInSight = () =>
    link.evaluateAll(([card]) => {
      const { top = -1, bottom = 0 } = card?.getBoundingClientRect() ?? {}
      return top > 0 && bottom < innerHeight
    })
  // The first presses may come before the customers.
  const pressEnd = () => main.press('End').then(isInSight)
  await expect.poll(pressEnd, { interval: 1000 }).toBe(true)
  // Although all customers are selected, fewer than 100 list items may exist in the page at a
  // time.
  await expect.poll(() => main.getByRole('listitem').count()).toBeLessThan(100)
  await link.click()
  await page.getByRole('tab', { name: 'Cari Hareketler' }).waitFor()
  // End is not pressed again here: going back must restore the earlier position in the list by
  // itself.
  await page.goBack()
  await expect.poll(isInSight).toBe(true)
})
