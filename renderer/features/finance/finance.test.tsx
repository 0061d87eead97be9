import { screen, waitFor, within } from '@testing-library/react'
import type { UserEvent } from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { filesApi } from '@/services/api/files'
import { ExpenseReceiptStatus, StaffAccountTransactionType } from '@/services/enums/finance'
import { PaymentMethod } from '@/services/enums/payments'
import { registerQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, openScreen, readyButton, seeChangedFigures } from '@/testScreen'
import { closingDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import { activityLog } from '../../../stand-ins/service/features/finance/activityLog'
import { creditCards, spend } from '../../../stand-ins/service/features/finance/creditCards'
import { expenseReceipts } from '../../../stand-ins/service/features/finance/expenseReceipts'
import {
  bankAccounts,
  cashRegisters,
  openWith,
  readHolder,
} from '../../../stand-ins/service/features/finance/moneyHolders'
import { papers } from '../../../stand-ins/service/features/finance/papers'
import { postStaffEntry } from '../../../stand-ins/service/features/finance/staffAccounts'
import { bookPayment } from '../../../stand-ins/service/features/finance/transactions'
import { transfer, transfers } from '../../../stand-ins/service/features/finance/transfers'
import { staff } from '../../../stand-ins/service/features/staff/staff'
import { balanceOf } from '../../../stand-ins/service/ledger'
import type { Tenant } from '../../../stand-ins/service/people'
import { createService } from '../../../stand-ins/service/service'

/**
 * Waits for the button to appear and rejects if two buttons match, so a name that occurs both in a
 * row and in a dialog has to be looked up within one of them instead.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name })

/** Opens the form once the page shows the registers and accounts among which the form suggests a transfer. */
async function openNewTransfer(user: UserEvent) {
  // Waiting for the button first proves that the page has been drawn. Without it, the next check
  // could pass at once on a document that has no placeholders yet.
  const open = await button('Yeni Transfer')
  await waitFor(() => expect(document.querySelector('.animate-pulse')).toBeNull())
  await user.click(open)
}

/** Requests for the screens' data fail, while those for sign-in and menus succeed. */
const FAILING =
  /\/api\/(cash-registers|banks|bank-accounts|credit-cards|checks|promissory-notes|transfers|transactions|financial-dashboard|expense-receipts|activity-logs|reports|staff-current-account|accounting)/

// The second value is a text that appears only once the data has arrived. It is matched as part of
// a longer text, so 'islem bulundu' also fits when a count stands before it.
test.each([
  ['/cash-registers', 'Ana Kasa'],
  ['/bank-accounts', 'İşletme Hesabı'],
  ['/credit-cards', 'İşletme Kartı'],
  ['/checks', '40117'],
  ['/promissory-notes', 'Portföyde'],
  ['/transfers', 'Hafta sonu hasılatı'],
  ['/financial-dashboard', 'Net Pozisyon'],
  ['/expense-receipts', 'Yazıcı rulosu'],
  ['/activity-logs', 'Toplam Randevu'],
  ['/staff-accounting', 'TOPLAM'],
  ['/transactions', 'islem bulundu'],
  ['/accounting', 'Hazır Değerler'],
])('if a request fails, %s shows no empty list or zero, but a retry button', async (path, content) => {
  const service = createService({ log: () => {} })
  // The method is taken off the object here, so it has to be called with the service as its
  // receiver, both in the wrapper and after it is put back.
  const { handle } = service
  // Sign-in and menu requests still reach the real handler. Otherwise the screen would never open
  // and the test would say nothing about the page itself.
  service.handle = async request =>
    FAILING.test(request.url) ? new Response('{}', { status: 503 }) : handle.call(service, request)
  const { user } = await openScreen(path, { service })
  // The failure must be visible before the absence of texts is checked, since a page that is still
  // loading shows no empty list either.
  await screen.findAllByRole('button', { name: 'Tekrar Dene' })
  // Covers the wordings of an empty list and of a zero amount. 'Henüz banka hesabı tanımlanmamış.'
  // of the bank accounts page, for example, is caught by its first word.
  expect(screen.queryByText(/^Henüz|bulunamadı$|₺0|^0 TL/)).toBeNull()
  service.handle = handle
  // Each attempt presses all the retry buttons present at that moment and then looks for the
  // content. One round may not be enough, because a page can have several failed requests and a
  // reloaded part can bring up another button.
  await waitFor(async () => {
    for (const retry of screen.queryAllByRole('button', { name: 'Tekrar Dene' })) await user.click(retry)
    expect(screen.queryAllByText(content, { exact: false })).not.toEqual([])
  })
})

test.each([
  ['/cash-registers', cashRegisters],
  ['/bank-accounts', bankAccounts],
  ['/credit-cards', creditCards],
  ['/expense-receipts', expenseReceipts],
])('%s edits a record as a colleague has left it, not as the list showed it', async (path, rowsOf) => {
  const { user, service } = await openScreen(path)
  const [edit] = await screen.findAllByRole('button', { name: 'Düzenle' })
  // All rows are changed because the test doesn't know which record the first button belongs to.
  // The change comes after the list has loaded, so a form filled from the list's row would still
  // show the old description.
  for (const row of rowsOf(service.demo.restaurant).all) row.description = 'Meslektaşın notu'
  // The lookup above rejects when there is no such button, so this condition only satisfies the
  // type checker. The same holds for the similar conditions below.
  if (edit) await user.click(edit)
  expect(await screen.findByLabelText('Açıklama')).toHaveProperty('value', 'Meslektaşın notu')
})

test.each([
  ['/cash-registers', cashRegisters, 'Güncel Bakiye'],
  ['/credit-cards', creditCards, 'Güncel Borç'],
])('%s: the balance above the movements includes what a colleague has just booked', async (path, rowsOf, label) => {
  const { user, service } = await openScreen(path)
  const [movements] = await screen.findAllByRole('button', { name: 'Hareketler' })
  const { restaurant } = service.demo
  // Done after the list is on the screen and before the dialog opens. A dialog that took its
  // balance from the list's row would therefore disagree with the movements it loads itself.
  for (const { id } of rowsOf(restaurant).all) openWith(restaurant, id, 500)
  if (movements) await user.click(movements)
  const dialog = within(await screen.findByRole('dialog'))
  // The first row is the header, so the second one is the newest movement, and its last cell holds
  // the balance after that movement.
  const [, newest] = await dialog.findAllByRole('row')
  const balance = newest?.lastElementChild?.textContent
  // The balance of the newest movement is read once, above, while the figure beside the label is
  // read anew on each attempt, as it may arrive later than the rows.
  await waitFor(() => expect(dialog.getByText(label).nextSibling?.textContent).toBe(balance))
})

function bookSale(restaurant: Tenant) {
  const cash = readHolder(restaurant, { amount: 500, cashRegisterId: null, bankAccountId: null })
  bookPayment(restaurant, [cash], { categoryName: 'Satış', description: '' })
}

test('"Yenile" fetches the totals above the transactions too', async () => {
  const { user, service, settled } = await openScreen('/transactions')
  const refresh = await button('Yenile')
  // The starting figure must be a loaded one. If it were read while requests were under way, their
  // arrival alone would change it and the test would pass without the button doing anything.
  await settled()
  // A function rather than a value, because the text has to be read from the document again after
  // the refresh.
  const income = () => screen.getByText('Toplam Gelir').nextSibling?.textContent
  const before = income()
  bookSale(service.demo.restaurant)
  await user.click(refresh)
  await settled()
  expect(income()).not.toBe(before)
})

test.each(['/cash-registers', '/bank-accounts'])('%s offers staff who may only look nothing else', async path => {
  await openScreen(path, { person: 'staff' })
  // The movements button shows that the rows and their actions are drawn, which gives the
  // following check for absent buttons its meaning.
  await screen.findAllByRole('button', { name: 'Hareketler' })
  expect(screen.queryAllByRole('button', { name: /^(Yeni |Düzenle|Sil|Varsayılan Yap)/ })).toEqual([])
})

test('a report that is saved as a file shows the file’s figures on the screen too', async () => {
  const { user, service, queryClient, settled } = await openScreen('/accounting')
  // The screen's own query client is registered, because the figures expected to change at the end
  // are held by the queries of this very screen.
  registerQueryClient(queryClient)
  await user.click(await screen.findByRole('tab', { name: 'Gelir Tablosu' }))
  const file = await readyButton('Excel İndir')
  await settled()
  const profit = () => screen.getByText('Net Kar/Zarar').nextSibling?.textContent
  const before = profit()
  // Booked after the figures have settled. The download is the only thing pressed afterwards, so a
  // changed profit can only come with it.
  bookSale(service.demo.restaurant)
  await user.click(file)
  await waitFor(() => expect(profit()).not.toBe(before))
})

test('a free expense type may begin like a usual one, and its document belongs to its own dialog', async () => {
  const { user, service } = await openScreen('/expense-receipts')
  await user.click(await button('Yeni Gider'))
  // Keeps back the answer to the upload until the returned function is called, which lets the
  // first dialog be closed while its file is still on the way.
  const arrive = service.next.hold('/files/upload')
  await user.upload(screen.getByLabelText(/Belge seçin/), new File(['fiş'], 'fis.pdf', { type: 'application/pdf' }))
  // A receipt can't be saved while its document is uploading, as the address of the document isn't
  // known yet.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Kaydet' })).toHaveProperty('disabled', true))
  await user.keyboard('{Escape}')
  // This lookup doesn't wait, so it fails if Escape has already closed the dialog and taken the
  // button with it.
  await user.click(screen.getByRole('button', { name: 'İptal' }))

  await user.click(await button('Yeni Gider'))
  const dialog = within(screen.getByRole('dialog'))
  // Typed in full although it begins like one of the usual types; the final check expects exactly
  // this text and not the suggestion.
  await user.type(dialog.getByLabelText('Gider türünü yazın'), 'Ofis malzemesi')
  await user.type(dialog.getByLabelText(/^Tutar/), '120,50')
  await user.type(dialog.getByLabelText(/^Gider Adı/), 'Dosya')
  // The first dialog's upload is answered only now, when the second dialog is filled in. If the
  // answer still found a form to write to, the new receipt would get a document nobody chose for
  // it.
  arrive()
  // A late answer that is rightly ignored leaves nothing on the screen to wait for, so the test
  // gives it a moment before saving.
  await new Promise(resolve => setTimeout(resolve, 50))
  await user.click(dialog.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Gider fişi oluşturuldu')
  // The new receipt is the last one stored. The amount typed as '120,50' has to arrive as the
  // number 120.5, and the late document must not be attached.
  expect(expenseReceipts(service.demo.restaurant).all.at(-1)).toMatchObject({
    expenseType: 'Ofis malzemesi',
    amount: 120.5,
    documentUrl: null,
  })
})

test('a receipt that a bank account paid is owed to no employee, whom a colleague has named meanwhile', async () => {
  const { user, service } = await openScreen('/expense-receipts')
  const { restaurant } = service.demo
  const receipt = expenseReceipts(restaurant).getBy({ title: 'Yazıcı rulosu' })
  await user.click(within(await screen.findByRole('row', { name: /Yazıcı/ })).getByRole('button', { name: 'Düzenle' }))
  await user.click(await screen.findByRole('radio', { name: 'Havale/EFT' }))
  // The accounts are loaded separately from the form, so the option must be there before it can be
  // chosen.
  await screen.findByRole('option', { name: /İşletme Hesabı/ })
  const account = bankAccounts(restaurant).getBy({ accountName: 'İşletme Hesabı' })
  await user.selectOptions(screen.getByLabelText(/^Banka Hesabı/), account.id)
  const paidByStaffId = staff(restaurant).all[0]?.id
  // Changes the stored receipt itself while the form is open. The colleague's version names an
  // employee, the form's version a bank account, and the two exclude each other.
  Object.assign(receipt, { paymentMethod: PaymentMethod.StaffAccount, paidByStaffId })
  await user.click(await button('Güncelle'))
  // The first press must stop at the notice. Only the second, made with the colleague's change in
  // view, may store the form's version.
  await seeChangedFigures()
  await user.click(await button('Güncelle'))
  await screen.findByText('Gider fişi güncellendi')
  // Choosing the bank account isn't enough: the employee set in the meantime has to be cleared
  // explicitly, or the same expense would also be owed to that person.
  expect(receipt).toMatchObject({ bankAccountId: account.id, paidByStaffId: null })

  await user.click(within(await screen.findByRole('row', { name: /Yazıcı/ })).getByRole('button', { name: 'Düzenle' }))
  const otherAccount = await screen.findByRole('option', { name: /POS Hesabı/ })
  await user.selectOptions(screen.getByLabelText(/^Banka Hesabı/), otherAccount)
  // This time only the payment method changes, and that alone must be enough to bring up the
  // notice.
  receipt.paymentMethod = PaymentMethod.Cash
  await user.click(await button('Güncelle'))
  await seeChangedFigures()
})

test('a receipt that was corrected or approved meanwhile is neither rejected nor deleted unseen', async () => {
  const { user, service } = await openScreen('/expense-receipts')
  const receipt = expenseReceipts(service.demo.restaurant).getBy({ title: 'Yazıcı rulosu' })
  const row = within(await screen.findByRole('row', { name: /Yazıcı rulosu/ }))
  Object.assign(receipt, { amount: 18.5, updatedAt: new Date().toISOString() })
  await user.click(row.getByRole('button', { name: 'Reddet' }))
  // The row and the dialog both have a button of this name, so the search is limited to the
  // dialog.
  await user.click(within(await screen.findByRole('dialog')).getByRole('button', { name: 'Reddet' }))
  await seeChangedFigures()
  expect(receipt.status).toBe(ExpenseReceiptStatus.Pending)
  await user.click(await button('İptal'))

  // Only the status changes here and the time of the last update stays as it was, so the deletion
  // has to notice the status itself.
  receipt.status = ExpenseReceiptStatus.Approved
  vi.stubGlobal('confirm', () => true)
  await user.click(row.getByRole('button', { name: 'Sil' }))
  await seeChangedFigures()
  expect(expenseReceipts(service.demo.restaurant).all).toContain(receipt)
  // The notice has made the approval visible, so the same button now deletes the receipt. The
  // confirmation is answered with yes by the stub both times.
  await user.click(row.getByRole('button', { name: 'Sil' }))
  await screen.findByText('Gider fişi silindi')
})

test.each([
  ['Onayla', 'Gider fişi onaylandı'],
  ['Sil', 'Gider fişi silindi'],
])('“%s” on one expense receipt doesn’t wait for the answer to another one', async (name, done) => {
  const { user, service } = await openScreen('/expense-receipts')
  vi.stubGlobal('confirm', () => true)
  const press = async (receipt: RegExp) =>
    user.click(within(await screen.findByRole('row', { name: receipt })).getByRole('button', { name }))
  // Holds the answer for the first receipt pressed, while the request for the second one goes
  // through.
  const release = service.next.hold('/expense-receipts/')
  await press(/Kahve makinesi/)
  await press(/Yazıcı rulosu/)
  // Exactly one message may be present at this point, the one for the second receipt; two matches
  // would make the lookup fail. The first receipt's message follows after the release, which makes
  // two.
  await screen.findByText(done)
  release()
  await waitFor(() => expect(screen.getAllByText(done)).toHaveLength(2))
})

test("an emptied day of a card's form takes the next digit, and becomes 1 only when it is left empty", async () => {
  const { user, service } = await openScreen('/credit-cards')
  await user.click(await button('Yeni Kart'))
  const dialog = within(screen.getByRole('dialog'))
  await user.type(dialog.getByLabelText(/^Kart Adı/), 'Pazar Kartı')
  const [cutOff, due] = [dialog.getByLabelText(/^Hesap Kesim/), dialog.getByLabelText(/^Son Ödeme/)]
  // If clearing put a 1 into the field at once, typing 5 would give 15. The field has to stay
  // empty so that the result is 5.
  await user.clear(due)
  await user.type(due, '5')
  // This field is left empty until saving, which is when it becomes 1.
  await user.clear(cutOff)
  await user.click(dialog.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Kredi kartı başarıyla oluşturuldu')
  expect(creditCards(service.demo.restaurant).all.at(-1)).toMatchObject({ cutOffDay: 1, dueDay: 5 })
})

test('the file of a transfer that may have been booked is not deleted with its tile', async () => {
  const { user, service } = await openScreen('/transfers')
  await openNewTransfer(user)
  await user.upload(screen.getByLabelText('Dosya seç'), new File(['dekont'], 'dekont.pdf', { type: 'application/pdf' }))
  // The button to remove the file appears with its tile, so finding it shows that the file has
  // been taken up before the transfer is sent.
  const remove = await button(/dosyasını kaldır$/)
  await user.click(screen.getByLabelText('Kasadan Bankaya'))
  await user.type(screen.getByLabelText(/^Tutar/), '100')
  // The answer to the transfer gets lost, so the page can't know whether it was booked. If it was,
  // the booking refers to the file, and deleting the file would leave it without its document.
  service.next.drop('/transfers')
  await user.click(await button('Transfer Yap'))
  await screen.findByText(LOST_ANSWER)
  const deletion = vi.spyOn(filesApi, 'delete')
  await user.click(remove)
  // The tile must disappear first. Only then does the absence of a deletion show that the file was
  // kept on purpose and not that the click had no effect.
  await waitFor(() => expect(screen.queryByRole('button', { name: /dosyasını kaldır$/ })).toBeNull())
  expect(deletion).not.toHaveBeenCalled()
})

test('a cheque that a colleague has taken to the bank is not turned into cash unseen', async () => {
  const { user, service } = await openScreen('/checks')
  const cheque = papers(service.demo.restaurant).getBy({ checkNo: '40117' })
  await screen.findByRole('row', { name: /40117/ })
  // At the bank, the cheque is no longer in this list.
  await user.selectOptions(screen.getByLabelText('Durum'), 'Portföyde')
  // Once no collected cheque is listed, the filter has taken effect, and the row opened next comes
  // from the filtered list.
  await waitFor(() => expect(screen.queryByRole('row', { name: /Tahsil Edildi/ })).toBeNull())
  await user.click(await screen.findByRole('row', { name: /40117/ }))
  await user.click(await button('Tahsil Et'))
  // Changed after the question has been opened, so the dialog on the screen still describes a
  // cheque in the portfolio.
  cheque.state = 'inBank'
  await user.click(await button('Onayla'))
  await seeChangedFigures()
  // The dialog has to stay open and show the new state, even though the list behind it no longer
  // contains the cheque.
  within(screen.getByRole('dialog')).getByText('Bankada')
  expect(cheque.state).toBe('inBank')
  // The user has now seen that the cheque is at the bank, so the same confirmation may collect it.
  await user.click(await button('Onayla'))
  await waitFor(() => expect(cheque.state).toBe('collected'))
})

test('every cheque can be reached, however few a page holds, and figures of one page say so', async () => {
  const { user } = await openScreen('/checks')
  await user.selectOptions(await screen.findByLabelText('Göster'), '5')
  // Two figures carry the note, and each names how many of all the cheques it covers.
  await waitFor(() => expect(screen.getAllByText(/^Yalnız bu sayfa \(5 \/ \d+\)$/)).toHaveLength(2))
  await user.click(await button('Son sayfa'))
  // Takes the two numbers out of a text such as '11-12 / 12 kayıt'. On the last page, the end of
  // the range must equal the total, here 12 and 12.
  const [, last, count] = (await screen.findByText(/ kayıt$/)).textContent?.match(/-(\d+) \/ (\d+)/) ?? []
  expect(last).toBe(count)
  await user.type(screen.getByRole('searchbox'), '40117')
  // The search leaves few enough cheques for one page, so the figures cover everything and the
  // note has to go.
  await waitFor(() => expect(screen.queryByText(/^Yalnız bu sayfa/)).toBeNull())
})

test('a day’s end is printed as it is now, not as the screen has shown it for hours', async () => {
  const { user, service } = await openScreen('/activity-logs')
  await screen.findByText('Toplam Randevu')
  // Stands in for the browser's printing: it announces the print as a browser does and then looks
  // for the newest entry. The lookup throws if the entry isn't on the page at that very moment,
  // and then the call doesn't count as returned.
  const print = vi.fn(() => {
    window.dispatchEvent(new Event('beforeprint'))
    screen.getByText('Son tahsilat')
  })
  vi.stubGlobal('print', print)
  // The entry is dated on the current closing day, so that it belongs to the printout asked for.
  const createdAt = `${closingDayOf(new Date())}T09:00:00Z`
  activityLog(service.demo.restaurant).add({ createdAt, description: 'Son tahsilat' })
  await user.click(await button('Gün Sonu Çıktısı'))
  await waitFor(() => expect(print).toHaveReturned())

  // When the current entries can't be fetched, nothing may be printed. The count of calls
  // therefore stays at one, from the first half.
  service.next.lose('/activity-logs')
  await user.click(await button('Gün Sonu Çıktısı'))
  await screen.findByText(/gün sonu çıktısı yazdırılmadı/)
  expect(print).toHaveBeenCalledOnce()
})

test('a transfer that a colleague has just entered isn’t booked again unseen', async () => {
  const { user, service } = await openScreen('/transfers')
  const { restaurant } = service.demo
  await screen.findAllByText('Hafta sonu hasılatı')
  await openNewTransfer(user)
  await user.click(screen.getByRole('radio', { name: 'Kasadan Bankaya' }))
  await user.type(screen.getByLabelText(/^Tutar/), '10')
  const [account] = bankAccounts(restaurant).all
  const transferDate = closingDayOf(new Date())
  // The colleague's transfer has the amount, day and receiving account of the one in the form, so
  // it looks like the same transfer entered twice.
  transfer(restaurant, { from: {}, to: { bankAccountId: account?.id }, amount: 10, transferDate })
  // Counted after the colleague's entry, so the first press must leave the number as it is and the
  // second must raise it by one.
  const entered = transfers(restaurant).all.length
  await user.click(await button('Transfer Yap'))
  await seeChangedFigures()
  expect(transfers(restaurant).all).toHaveLength(entered)
  await user.click(await button('Transfer Yap'))
  await waitFor(() => expect(transfers(restaurant).all).toHaveLength(entered + 1))
})

test('an employee’s repayment that a colleague has just entered isn’t booked again unseen', async () => {
  const { user, service } = await openScreen('/staff-accounting')
  const { restaurant } = service.demo
  await user.click(await screen.findByRole('tab', { name: 'Personel Cari' }))
  await user.click(await button('Cari Hareket Ekle'))
  const dialog = within(await screen.findByRole('dialog'))
  // Adds up the balances of the whole staff, so a repayment booked for anybody would show.
  const owed = () => sumMoney(staff(restaurant).all.map(({ id }) => balanceOf(restaurant, id)))
  await user.click(dialog.getByRole('button', { name: /^Personel/ }))
  // The default only gives the variable a definite type, since the lookup rejects when the list
  // has no options.
  const [member = document.body] = await within(screen.getByRole('listbox')).findAllByRole('option')
  await user.click(member)
  await user.selectOptions(dialog.getByLabelText(/^İşlem Türü/), String(StaffAccountTransactionType.Repayment))
  await user.type(dialog.getByLabelText(/^Tutar/), '10')
  // Every employee gets the same repayment, so the one chosen in the form is certainly among them.
  for (const { id } of staff(restaurant).all)
    postStaffEntry(restaurant, id, { type: StaffAccountTransactionType.Repayment, amount: 10 })
  const before = owed()
  await user.click(dialog.getByRole('button', { name: 'Kaydet' }))
  await seeChangedFigures()
  expect(owed()).toBe(before)
})

test('a card’s expense is checked against the limit that a colleague has left of it', async () => {
  const { user, service } = await openScreen('/credit-cards')
  const { restaurant } = service.demo
  const [spendOnFirst] = await screen.findAllByRole('button', { name: 'Harcama' })
  if (spendOnFirst) await user.click(spendOnFirst)
  await user.type(await screen.findByLabelText(/^Tutar/), '100')
  // Leaves exactly 50 on each active card. With a limit of 1000 and a debt of 200, for example,
  // 750 is spent, the debt becomes 950 and 50 remains, too little for the 100 already typed.
  for (const { id, creditLimit } of creditCards(restaurant).all.filter(card => card.isActive))
    spend(restaurant, id, {
      amount: creditLimit - balanceOf(restaurant, id) - 50,
      transactionDate: closingDayOf(new Date()),
    })
  // The form was opened before the limit shrank, so the message with 50 can only come from a limit
  // read afresh.
  await user.click(await button('Kaydet'))
  await screen.findByText('Kullanılabilir limit 50 ₺')
})
