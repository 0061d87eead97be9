/*
 * Follows money through the finance screens: a cheque until it is cashed, an expense until it is
 * paid out, and transfers, card payments and journal entries until they reach the reports. The
 * tests share one service, so what one books is still there for the next; many checks therefore
 * compare with a figure read beforehand. The steps go through the screens, and the outcome is
 * looked up on another screen, through the API or in the service's own data. Amounts are compared
 * in kurus, as whole numbers, which avoids rounding errors.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { addLocalDays, toLocalIsoDate } from '../renderer/utils/days'
import { toKurus } from '../renderer/utils/money'
import { transfers } from '../stand-ins/service/features/finance/transfers'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { openOffice } from './office'
import { button, chooseFrom, dialog, goTo, kurusIn, LOST_ANSWER, photo, rowOf, see } from './steps'

const service = createService({ log: () => {} })
const open = openOffice(service)
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)

const today = toLocalIsoDate(new Date())

/**
 * Reads the amount in the element right after the label. The filter makes it wait until that
 * element has a digit, so a placeholder is never taken for an amount.
 */
const figure = async (page: Page, label: string) =>
  kurusIn(
    await page
      .getByText(label, { exact: true })
      .first()
      .locator('xpath=following-sibling::*[1]')
      .filter({ hasText: /\d/ })
      .innerText(),
  )

/**
 * Waits for the dialog to go away, so a refused form fails here. Where a refusal is expected, the
 * tests press the button themselves.
 */
async function submit(form: Locator, name: string) {
  await button(form, name).click()
  await form.waitFor({ state: 'detached' })
}

test('a cheque becomes money', async () => {
  const owner = await open('selin@ihlamur.test', '/financial-dashboard')
  const before = await figure(owner, 'Toplam Nakit')

  await goTo(owner, '/checks')
  await button(owner, 'Çek Al').click()
  const entry = dialog(owner, 'Çek Al')
  await entry.getByLabel('Çek No').fill('77120')
  await entry.getByLabel('Tutar').fill('12500')
  // Five calendar days ahead, which the row must show as "5 gün kaldı".
  await entry.getByLabel('Vade Tarihi').fill(toLocalIsoDate(addLocalDays(new Date(), 5)))
  await chooseFrom(owner, 'Müşteri', 'Nermin')
  await entry.getByLabel('Dosya seç').setInputFiles(await photo(owner, 'cek.jpg', 300, 200))
  await see(owner, 'Dosya yüklendi')
  await submit(entry, 'Kaydet')
  const row = rowOf(owner, /77120/)
  await see(row, 'Portföyde')
  await see(row, '5 gün kaldı')

  await button(row, 'İşlem').click()
  const steps = dialog(owner, 'Çek İşlemleri')
  await button(steps, 'Bankaya Yatır').click()
  await button(steps, 'Onayla').click()
  // No account was chosen: the server refuses, and the dialog stays open.
  await see(steps, 'Banka hesabı seçiniz.')
  await steps.getByLabel('Banka Hesabı').selectOption({ index: 1 })
  await submit(steps, 'Onayla')
  await see(row, 'Bankada')

  await button(row, 'İşlem').click()
  // Reading the texts doesn't wait for the dialog to be drawn, hence the poll. Other buttons may
  // be there too.
  await expect
    .poll(() => steps.getByRole('button').allInnerTexts())
    .toEqual(expect.arrayContaining(['Tahsil Et', 'Karşılıksız']))
  // Comes after the check above, since a dialog without its buttons would also count zero.
  await expect.poll(() => button(steps, 'İptal Et').count()).toBe(0)
  await button(steps, 'Tahsil Et').click()
  await steps.getByLabel('veya Banka Hesabı').selectOption({ index: 1 })
  await submit(steps, 'Onayla')
  await see(row, 'Tahsil Edildi')
  await expect.poll(() => row.getByText('gün kaldı').count()).toBe(0)

  await goTo(owner, '/bank-accounts')
  await button(rowOf(owner, /İşletme Hesabı/), 'Hareketler').click()
  await see(dialog(owner, 'Hesap Hareketleri'), '+₺12.500,00')
  await button(dialog(owner, 'Hesap Hareketleri'), 'Kapat').last().click()
  await goTo(owner, '/financial-dashboard')
  // The dashboard may take a moment to show the new total. The cheque adds 12 500 lira, or 1 250
  // 000 kurus.
  await expect.poll(() => figure(owner, 'Toplam Nakit')).toBe(before + toKurus(12_500))
})

test("an employee's expense is approved as it was seen, and comes out of the salon's till", async () => {
  const employee = await open('cansu@defne.test', '/expense-receipts')
  // The till is the salon's, while `api` is signed in as another owner.
  const salonApi = clientOf(service, people.salonOwner)
  const inTill = async () => toKurus((await salonApi.get('/cash-registers')).data.items[0].balance)
  const before = await inTill()

  await button(employee, 'Yeni Gider').click()
  const entry = dialog(employee, 'Yeni Gider Fişi')
  await entry.getByLabel(/^Gider Türü/).selectOption('Yakıt')
  await entry.getByLabel('Tutar (TL)').fill('850')
  await entry.getByLabel('Gider Adı').fill('Kurye mazotu')
  await entry.getByText('Personel Cari', { exact: true }).click()
  await chooseFrom(employee, 'Personel Cari Hesabı', 'Cansu')
  await submit(entry, 'Kaydet')
  const own = rowOf(employee, /Kurye mazotu/)
  await see(own, 'Beklemede')

  const owner = await open('derya@defne.test', '/expense-receipts')
  // Without this listener Playwright would dismiss a confirmation, and the approval would not go
  // through.
  owner.on('dialog', question => question.accept())
  const seen = rowOf(owner, /Kurye mazotu/)
  // The owner must have the old amount on the screen before the employee changes it. Otherwise the
  // page could load 900 at once, and there would be no conflict to test.
  await see(seen, '850,00 TL')
  await button(own, 'Düzenle').click()
  const change = dialog(employee, 'Gider Fişini Düzenle')
  await change.getByLabel('Tutar (TL)').fill('900')
  await submit(change, 'Güncelle')

  // This approval still refers to 850 lira and is refused. The row then shows 900, and only the
  // second press approves.
  await button(seen, 'Onayla').click()
  await see(owner, /siz görüntüledikten sonra değişti/)
  await see(seen, '900,00 TL')
  await button(seen, 'Onayla').click()
  await see(owner, 'Gider fişi onaylandı')

  await goTo(owner, '/staff-accounting')
  await owner.getByRole('tab', { name: 'Personel Cari' }).click()
  const account = button(owner, /^Cansu Er/)
  // Approval makes the amount a debt of the salon to the employee; the payout below settles it.
  await see(account, '+900,00 TL')
  await see(account, 'Salon borcu')
  await button(owner, 'Cari Hareket Ekle').click()
  const payout = dialog(owner, 'Cari Hareket Ekle')
  await chooseFrom(owner, 'Personel', 'Cansu')
  await payout.getByLabel('İşlem Türü').selectOption('Gider Fişi')
  // No amount is typed: it comes with the chosen receipt.
  await button(payout, /Kurye mazotu/).click()
  await submit(payout, 'Kaydet')
  await see(owner, 'Cari hareket eklendi')
  await see(account, 'Bakiye sıfır')
  // The till pays the approved 900 lira, not the 850 first entered.
  expect(await inTill()).toBe(before - toKurus(900))

  await button(owner, 'Cari Hareket Ekle').click()
  // A locator is looked up at each use, so `payout` also finds this newly opened dialog.
  await chooseFrom(owner, 'Personel', 'Cansu')
  await payout.getByLabel('İşlem Türü').selectOption('Gider Fişi')
  // A receipt that is paid out is no longer offered, so it can't be paid twice.
  await see(payout, 'Onaylanmış gider fişi bulunamadı')
  await button(payout, 'İptal').click()
  await goTo(owner, '/expense-receipts')
  await see(seen, 'Ödendi')
})

test('the books agree with the registers, the accounts and the cards', async () => {
  const owner = await open('selin@ihlamur.test', '/transfers')
  const count = transfers(restaurant).all.length
  await button(owner, 'Yeni Transfer').click()
  const transfer = dialog(owner, 'Yeni Transfer')
  // Options of a closed list don't count as visible, so the wait is for the option to exist.
  await transfer.getByLabel('Kaynak Kasa').getByText('Ana Kasa').waitFor({ state: 'attached' })
  await transfer.getByText('Kasadan Bankaya').click()
  await transfer.getByLabel('Tutar (TL)').fill('1000')
  // The answer to the first press gets lost, and the user presses again. Both presses together may
  // add only one transfer.
  service.next.drop('/transfers/cash-to-bank')
  await button(transfer, 'Transfer Yap').click()
  await transfer.getByText(LOST_ANSWER).waitFor()
  await submit(transfer, 'Transfer Yap')
  expect(transfers(restaurant).all.length).toBe(count + 1)

  const balances = async (path: string): Promise<number[]> =>
    (await api.get(path)).data.items.map(({ balance }: { balance: number }) => toKurus(balance))
  await goTo(owner, '/credit-cards')
  const card = owner.getByRole('listitem').filter({ hasText: 'İşletme Kartı' })
  await button(card, 'Harcama').click()
  const expense = dialog(owner, 'Harcama Kaydet')
  // 600 001 kurus can't be split evenly into six instalments, yet the card must still show the
  // single kurus.
  await expense.getByLabel('Tutar').fill('6000,01')
  await expense.getByLabel('Taksit Sayısı').selectOption('6 Taksit')
  await submit(expense, 'Kaydet')
  await see(card, '30.000,01 ₺')
  // Read after the expense and before the payment, so that the comparison below shows the payment
  // alone.
  const [registers, accounts] = [await balances('/cash-registers'), await balances('/bank-accounts')]
  await button(card, 'Ödeme').click()
  const payment = dialog(owner, 'Borç Öde')
  await payment.getByLabel('Ödeme Tutarı').fill('2000')
  await payment.getByText('Banka', { exact: true }).click()
  // No account is picked in this form, so the default one must have loaded before it is sent.
  await payment.getByText('Varsayılan Hesap').waitFor({ state: 'attached' })
  await submit(payment, 'Öde')
  expect(await balances('/cash-registers')).toEqual(registers)
  // Only the first account pays, 200 000 kurus; the others and all registers must stay as they
  // were.
  expect(await balances('/bank-accounts')).toEqual(accounts.map((kurus, index) => kurus - (index ? 0 : toKurus(2000))))

  await goTo(owner, '/accounting')
  const tab = (name: string) => owner.getByRole('tab', { name }).click()
  await tab('Mizan')
  // The last cell can hold several amounts, and each one that starts with ₺ is taken. "₺1.250,00
  // ₺1.250,00" becomes 125 000 twice: debit first, then credit.
  const closing = async (name: string | RegExp) =>
    Array.from((await rowOf(owner, name).getByRole('cell').last().innerText()).matchAll(/₺\S+/g), ([text]) =>
      kurusIn(text),
    )
  const [debit, credit] = await closing(/^Toplam/)
  expect(debit).toBe(credit)
  const { totalCashBalance, totalBankBalance } = (await api.get('/financial-dashboard')).data
  expect([(await closing(/Kasa/))[0], (await closing(/Bankalar/))[0]]).toEqual(
    [totalCashBalance, totalBankBalance].map(toKurus),
  )
  // Listens before the click, because the download could start before a later listener is there.
  const file = owner.waitForEvent('download')
  await button(owner, 'Excel İndir').click()
  expect((await file).suggestedFilename()).toBe(`Mizan_${today}.xlsx`)
  await tab('Bilanço')
  await see(owner, 'Toplam Varlıklar')
  // A count of zero means something only once the balance sheet is drawn, which the line above
  // waits for.
  await expect.poll(() => owner.getByText('Bilanço denk değil!').count()).toBe(0)

  await tab('Gelir Tablosu')
  const profit = await figure(owner, 'Net Kar/Zarar')
  await tab('Yevmiye Defteri')
  await owner.getByLabel('Durum').selectOption('Taslak')
  await button(owner, /Aylık amortisman/).click()
  await button(owner, 'Onayla').click()
  // Waits until the entry is no longer selected, so that the report isn't opened in the middle of
  // the approval.
  await see(owner, 'Kayıt seçiniz')
  await tab('Gelir Tablosu')
  // The draft had no part in the profit read before. Once approved, it lowers the profit by 306
  // 667 kurus.
  await expect.poll(() => figure(owner, 'Net Kar/Zarar')).toBe(profit - toKurus(3066.67))
})
