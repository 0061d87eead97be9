import { act, cleanup, screen, within } from '@testing-library/react'
import type { UserEvent } from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { customerInstallmentsApi } from '@/services/api/customerAccounts'
import { CustomerAccountEntryType, InstallmentPlanBasis } from '@/services/enums/customers'
import { AppointmentStatus } from '@/services/enums/salon'
import { createQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, openScreen, seeChangedFigures, showScreen, signInToDemo, watchArrivingKeys } from '@/testScreen'
import { waitForWrites, windowPlace } from '@/ui/unsavedChanges'
import { entriesOf, postEntry } from '../../../stand-ins/service/features/customers/customerAccounts'
import { customers } from '../../../stand-ins/service/features/customers/customers'
import { addPointMovement, pointsOf } from '../../../stand-ins/service/features/loyalty/loyalty'
import { appointments } from '../../../stand-ins/service/features/salon/dayPlan'
import { correctMovement } from '../../../stand-ins/service/ledger'
import type { Service } from '../../../stand-ins/service/service'

test('a company is entered with its own fields, found, refused a second time, and found again after a look at it', async () => {
  const { user } = await openScreen('/customers')
  // Used twice with the same data, so that the second attempt meets the phone number of the first.
  const enter = async () => {
    await user.click(await screen.findByRole('button', { name: 'Yeni Müşteri' }))
    const form = within(screen.getByRole('dialog', { name: 'Yeni Müşteri' }))
    // Typed without clicking a field, so the dialog must put the focus on the first name by
    // itself.
    await user.keyboard('Işıl{Tab}Çağlayan{Tab}0532 000 99 11')
    // Entered while the customer is still a person. After the switch to a company it must not be
    // stored, which the missing "TC Kimlik No:" shows further down.
    await user.type(form.getByRole('textbox', { name: 'TC Kimlik No' }), '123')
    await user.click(form.getByRole('radio', { name: 'Kurumsal' }))
    await user.type(form.getByRole('textbox', { name: 'Firma Adı' }), 'Çağlayan Gıda')
    await user.click(form.getByRole('button', { name: 'Oluştur' }))
  }
  await enter()
  await screen.findByText('Müşteri başarıyla oluşturuldu')
  // After Enter the next typing replaces the old search: the box later holds "isil caglayan"
  // alone. Plain letters must also find the Turkish name.
  await user.type(screen.getByRole('searchbox'), 'oturum{Enter}isil caglayan')
  const card = await screen.findByRole('link', { name: 'Işıl Çağlayan' })
  await screen.findByText('Çağlayan Gıda')

  await enter()
  await screen.findByText('Bu telefon numarasıyla kayıtlı bir müşteri var.')
  await user.click(screen.getByRole('button', { name: 'İptal' }))
  // The link found before the refused second attempt must still work.
  await user.click(card)
  await screen.findByText('Firma Adı:')
  expect(screen.getAllByText('Çağlayan Gıda')).toHaveLength(2)
  expect(screen.queryByText('TC Kimlik No:')).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Müşteriler' }))
  // Coming back from the customer restores the search, and the single list item shows that it is
  // applied again.
  expect(await screen.findByRole('searchbox')).toHaveProperty('value', 'isil caglayan')
  await screen.findByRole('link', { name: 'Işıl Çağlayan' })
  expect(screen.getAllByRole('listitem')).toHaveLength(1)
})

test('a plan that the server refuses is told once, in its dialog', async () => {
  const { user } = await openScreen('/customers/nermin-ozturk')
  await user.click(await screen.findByRole('tab', { name: 'Cari Hareketler' }))
  await user.click(await screen.findByRole('button', { name: 'Taksitlendir' }))
  await user.click(screen.getByRole('radio', { name: 'Satış Bazlı' }))
  // This charge is already the source of another plan, so choosing it is enough to bring the
  // refusal.
  await user.click(await screen.findByRole('checkbox', { name: /^Nişan yemeği/ }))
  const dialog = within(screen.getByRole('dialog', { name: 'Borç Taksitlendir' }))
  await dialog.findByText('Seçilen borç başka bir taksit planında.')
  // Searched on the whole screen, so a second message outside the dialog would fail the test.
  expect(screen.getAllByText('Seçilen borç başka bir taksit planında.')).toHaveLength(1)
  expect(dialog.getByRole('button', { name: 'Oluştur' })).toHaveProperty('disabled', true)
})

test('a plan splits only the debt that its preview showed', async () => {
  const { user, service } = await openScreen('/customers/nermin-ozturk')
  await user.click(await screen.findByRole('tab', { name: 'Cari Hareketler' }))
  // The dialog needs the plans that the page shows: until they are there, its preview isn't final.
  await screen.findByRole('heading', { name: /^Taksit Planları \(/ })
  await user.click(await screen.findByRole('button', { name: 'Taksitlendir' }))
  await screen.findByText(/^Toplam 1\.300,50 ₺/)
  const charge = { type: CustomerAccountEntryType.Charge, amount: 5000, description: 'Kına gecesi' }
  // Raises the debt behind the open dialog, whose preview still shows 1.300,50 ₺.
  postEntry(service.demo.restaurant, 'nermin-ozturk', charge)
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  // The click must not create a plan for a total that the user hasn't seen.
  await seeChangedFigures()
  // 1.300,50 plus the new charge of 5.000 makes 6.300,50.
  await screen.findByText(/^Toplam 6\.300,50 ₺/)

  // Another plan for 300 goes straight through the API. The debt stays the same, but this part of
  // it is taken, which leaves 6.300,50 - 300 = 6.000,50 to split.
  const request = { basis: InstallmentPlanBasis.Amount, amount: 300, installmentCount: 1, dayOfMonth: 1 }
  const plan = { ...request, startDate: '2027-01-01', sourceTransactionIds: null, description: null }
  await customerInstallmentsApi.create('nermin-ozturk', plan, crypto.randomUUID())
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  await seeChangedFigures()
  await screen.findByText(/^Toplam 6\.000,50 ₺/)
  // Nothing has changed since the last preview, so this time the plan is created.
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  await screen.findByText('Taksit planı oluşturuldu')
})

test('an entry is corrected and cancelled as a colleague has left it', async () => {
  const { user, service } = await openScreen('/customers/nermin-ozturk')
  const { restaurant } = service.demo
  // Looked up at each call, so the checks see the entry as it stands then.
  const entry = () => entriesOf(restaurant, 'nermin-ozturk').find(({ description }) => /^Doğum günü/.test(description))
  // Sets the entry to a new amount and keeps its date and description. The empty defaults only
  // satisfy the types.
  const correctTo = (change: number) => {
    const { id = '', transactionDate = '', description = '' } = entry() ?? {}
    correctMovement(restaurant, 'nermin-ozturk', id, { change, transactionDate, description })
  }
  await user.click(await screen.findByRole('tab', { name: 'Cari Hareketler' }))
  await user.click(await screen.findByText('Doğum günü yemeği kaporası'))
  // Comes after the entry was opened, so the correction form must start from 1.000 and not from
  // the amount on the list.
  correctTo(1000)
  // Newer entries push this one to the second page.
  const coffee = { type: CustomerAccountEntryType.Charge, amount: 1, description: 'Kahve' }
  // With the entry no longer on the first page, the dialog can't rely on the loaded list to find
  // its current state.
  for (let count = 0; count < 20; count++) postEntry(restaurant, 'nermin-ozturk', coffee)
  await user.click(screen.getByRole('button', { name: 'Düzelt' }))
  await screen.findByText('Mevcut: 1.000,00 ₺')
  // Typed at the end of the existing description, which is kept.
  await user.type(screen.getByRole('textbox', { name: 'Açıklama' }), ', iki kişi')
  await user.type(screen.getByRole('textbox', { name: /^Düzeltme nedeni/ }), 'Eksik yazılmış')
  // A second change while the form is already filled in: the first save has to stop and show 900.
  correctTo(900)
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await seeChangedFigures()
  screen.getByText('Mevcut: 900,00 ₺')
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Cari hareket düzeltildi')
  // The amount that the user left alone follows the colleague, while the user's own addition to
  // the description survives.
  expect(entry()).toMatchObject({ amount: 900, description: 'Doğum günü yemeği kaporası, iki kişi' })

  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'İptal Et' }))
  const question = within(await screen.findByRole('alertdialog'))
  await question.findByText(/^900,00 ₺ tutarındaki borç iptal edilecek/)
  // The question has already named 900, so confirming it must not cancel a debt of 800 unseen.
  correctTo(800)
  await user.click(question.getByRole('button', { name: 'İptal Et' }))
  await seeChangedFigures()
  question.getByText(/^800,00 ₺ tutarındaki borç iptal edilecek/)
  await user.click(question.getByRole('button', { name: 'İptal Et' }))
  await screen.findByText('Borç iptal edildi')
})

test('a customer is added once although the answer got lost, and keeps what a colleague changed', async () => {
  const { user, service } = await openScreen('/customers')
  await user.click(await screen.findByRole('button', { name: 'Yeni Müşteri' }))
  await user.keyboard('Defne{Tab}Ural{Tab}0532 000 99 12')
  // The customer is created but the answer never arrives, so the form can't know whether it
  // worked.
  service.next.drop('/customers')
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  await screen.findAllByText(LOST_ANSWER)
  // Sending again must lead to the customer from the first attempt, not to a second one or to a
  // complaint about the phone number.
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  await screen.findByText('Müşteri başarıyla oluşturuldu')

  await user.click(await screen.findByRole('link', { name: 'Defne Ural' }))
  const edit = await screen.findByRole('button', { name: 'Düzenle' })
  // This is the service's own record, so assigning to it changes what the next read returns.
  const added = customers(service.demo.restaurant).getBy({ lastName: 'Ural' })
  added.notes = 'Fıstığa alerjisi var'
  // The page was loaded before the note was written; the form still has to open with the note in
  // it.
  await user.click(edit)
  await screen.findByDisplayValue('Fıstığa alerjisi var')
  await user.type(screen.getByRole('textbox', { name: 'Referans Kaynağı' }), 'Instagram')

  // The update fails outright, so the form stays open with its input.
  service.next.answer(503, {}, '/customers/')
  await user.click(screen.getByRole('button', { name: 'Güncelle' }))
  await screen.findByRole('alert')
  expect(added).toMatchObject({ notes: 'Fıstığa alerjisi var' })

  // Changed between the failure and the next try. The user never touched the notes, so saving must
  // not put the older text back.
  added.notes = 'Cevize de alerjisi var'
  await user.click(screen.getByRole('button', { name: 'Güncelle' }))
  await screen.findByText('Müşteri güncellendi')
  expect(added).toMatchObject({ notes: 'Cevize de alerjisi var', referralSource: 'Instagram' })

  await user.click(edit)
  // Makes an edit that fits a person only.
  await user.type(await screen.findByRole('textbox', { name: 'TC Kimlik No' }), '10000000146')
  // Turns the same customer into a company, for which an identity number isn't sent. The form
  // therefore has to show the new kind before it saves.
  Object.assign(added, { isIndividual: false, companyName: 'Ural Kuyumculuk' })
  await user.click(screen.getByRole('button', { name: 'Güncelle' }))
  await seeChangedFigures()
  screen.getByDisplayValue('Ural Kuyumculuk')
})

test('the contacts that an import left out stay in sight until the user has read them, also after a look elsewhere', async () => {
  const { user, service } = await openScreen('/customers')
  const [known] = customers(service.demo.restaurant).all
  await user.click(await screen.findByRole('button', { name: 'Toplu Aktar' }))
  // Selin gets the phone number of an existing customer, so the import leaves this contact out.
  const file = new File([`Ad;Telefon\nSelin;${known?.phone}`], 'rehber.csv')
  await user.upload(await screen.findByLabelText(/^CSV veya VCF/), file)
  const answer = service.next.hold('/customers/bulk')
  await user.click(await screen.findByRole('button', { name: /^Seçilenleri Aktar/ }))
  // Takes the screen away while the import is still waiting. The answer comes with nothing on
  // display, and its result has to be there when the screen is shown again.
  cleanup()
  answer()
  showScreen('/customers')
  await screen.findByText('Atlanan Kişiler')
  // Escape must not dismiss the list, as it would be gone before the user has read it.
  await user.keyboard('{Escape}')
  screen.getByText('Atlanan Kişiler')
})

/** Opens an import with this number of contacts. */
async function chooseContacts(user: UserEvent, count: number) {
  // The numbers run from 1000 upwards, so each contact has a phone number of its own and none is
  // left out as a duplicate.
  const lines = Array.from({ length: count }, (_, i) => `Kişi ${i};0532 777 ${1000 + i}`)
  await user.click(await screen.findByRole('button', { name: 'Toplu Aktar' }))
  const file = new File([`Ad;Telefon\n${lines.join('\n')}`], 'rehber.csv')
  await user.upload(await screen.findByLabelText(/^CSV veya VCF/), file)
  return screen.findByRole('button', { name: /^Seçilenleri Aktar/ })
}

test('a long import is sent again under the same keys, and adds everybody once', async () => {
  const { user, service } = await openScreen('/customers')
  const { restaurant } = service.demo
  const before = customers(restaurant).all.length
  // An import goes out in groups of 500, so 501 contacts need two requests: one with 500 and one
  // with a single contact.
  const send = await chooseContacts(user, 501)
  // Collects the keys from here on, in the order in which requests arrive.
  const keys = watchArrivingKeys(service, '/customers/bulk')
  const answer = service.next.hold('/customers/bulk')
  await user.click(send)
  // Waits until the first request has reached the service and is held. The loss arranged next then
  // hits the second request.
  await expect.poll(() => keys).toHaveLength(1)
  service.next.drop('/customers/bulk')
  answer()
  await screen.findByText(/^Sunucudan yanıt alınamadı/)
  await user.click(send)
  await screen.findByText('Aktarım Sonucu')
  // Four requests arrived in all. The third and fourth repeat the keys of the first and second,
  // which lets the service recognise both groups.
  expect(keys.slice(2)).toEqual(keys.slice(0, 2))
  // Both groups had been taken before the repeat, yet the total grows by 501 and not by more.
  expect(customers(restaurant).all).toHaveLength(before + 501)
})

test('an import whose answer comes after another business has signed in adds nobody there', async () => {
  const { user, service } = await openScreen('/customers')
  const { restaurant, salon } = service.demo
  // Counts both businesses together, so a contact that lands in the wrong one shows up.
  const countsOf = () => [restaurant, salon].map(business => customers(business).all.length)
  const [own = 0, other] = countsOf()
  const send = await chooseContacts(user, 501)
  const answer = service.next.hold('/customers/bulk')
  await user.click(send)
  // The first 500 are stored while their answer is still held; the last contact waits for that
  // answer.
  await expect.poll(countsOf).toEqual([own + 500, other])
  // From here on requests would go out in the name of the salon.
  await signInToDemo({ service, person: 'salonOwner' })
  answer()
  // Gives the import time to finish whatever it would still send; checking at once could pass too
  // early.
  await waitForWrites(windowPlace)
  // The remaining contact was sent to neither business.
  expect(countsOf()).toEqual([own + 500, other])
})

test('the open amount of a package is shown before it is sold or cancelled', async () => {
  const { user, service } = await openScreen('/customers/nermin-ozturk')
  await user.click(await screen.findByRole('tab', { name: 'Paketler' }))
  await user.click(await screen.findByRole('button', { name: 'Paket Sat' }))
  const sale = within(screen.getByRole('dialog', { name: 'Paket Sat' }))
  const offer = await sale.findByRole('option', { name: /^10 Kahvaltı/ })
  await user.selectOptions(sale.getByLabelText(/^Paket Secin/), offer)
  // With no payment entered the whole price of 3.500 stays open, and the dialog has to say so
  // before the sale.
  await user.clear(sale.getByLabelText(/^Odeme Tutari/))
  sale.getByText('Kalan tutar (₺3.500,00) musteri bakiyesine eklenecektir.')
  await user.click(sale.getByRole('button', { name: 'Iptal' }))

  const [cancel] = await screen.findAllByRole('button', { name: 'Iptal Et' })
  // Holds back the instalment plans, so the dialog opens without knowing whether an open plan
  // exists.
  const plans = service.next.hold('/customers/nermin-ozturk/account/installments')
  if (cancel) await user.click(cancel)
  const confirm = await screen.findByRole('button', { name: 'Paketi Iptal Et' })
  // Confirming is blocked until the plans are known, since the user would otherwise miss the open
  // 2.300 ₺.
  expect(confirm).toHaveProperty('disabled', true)
  plans()
  await screen.findByText(/^Açık taksit planı var, kalan 2\.300 ₺\./)
  expect(confirm).toHaveProperty('disabled', false)
})

test('points and payments whose answer got lost are sent again from the balance before, and taken once', async () => {
  const { user, service } = await openScreen('/customers/nermin-ozturk')
  const { restaurant } = service.demo
  // Read before anything is redeemed, and typed in full below, so the balance goes to exactly 0.
  const points = pointsOf(restaurant, 'nermin-ozturk')
  await user.click(await screen.findByRole('tab', { name: 'Sadakat' }))
  await user.click(await screen.findByRole('button', { name: 'Puan Kullan' }))
  await user.keyboard(String(points))
  service.next.drop('/customers/nermin-ozturk/loyalty/redeem')
  await user.click(screen.getByRole('button', { name: 'Puanı Kullan' }))
  await screen.findByRole('alert')
  // The service has taken the points and the page has loaded the new balance, though the dialog
  // was told nothing.
  await expect.poll(() => screen.queryAllByText('0 puan')).not.toHaveLength(0)
  // Checked against the new balance of 0 this would be refused. The repeat has to be judged by the
  // balance from before the first attempt.
  await user.click(screen.getByRole('button', { name: 'Puanı Kullan' }))
  await screen.findByText(/^Puan kullanıldı/)
  expect(pointsOf(restaurant, 'nermin-ozturk')).toBe(0)

  await user.click(await screen.findByRole('button', { name: 'Puan Düzelt' }))
  await user.keyboard('20{Tab}Unutulan kazanım')
  // The preview was 0 + 20 = 20. With the colleague's 20 points it becomes 40, which the user must
  // see before saving.
  addPointMovement(restaurant, { customerId: 'nermin-ozturk', points: 20 })
  await user.click(screen.getByRole('button', { name: 'Düzeltmeyi Kaydet' }))
  await seeChangedFigures()
  screen.getByText('İşlem sonrası bakiye: 40 puan')
  await user.click(screen.getByRole('button', { name: 'Vazgeç' }))

  await user.click(screen.getByRole('tab', { name: 'Cari Hareketler' }))
  await user.click(await screen.findByRole('button', { name: 'Ödeme Al' }))
  const amount = await screen.findByRole('textbox', { name: 'Tutar (TL)' })
  const dialog = within(screen.getByRole('dialog', { name: 'Ödeme Al' }))
  await user.type(amount, '100')
  // Kept as the text from before sending, to compare it after the answer is lost.
  const remaining = dialog.getByText('Kalan Borç:').nextElementSibling?.textContent
  service.next.drop('/customers/nermin-ozturk/account/payment')
  await user.click(dialog.getByRole('button', { name: 'Ödemeyi Kaydet' }))
  await dialog.findByText(LOST_ANSWER)
  // Shows that the page behind the dialog has loaded the account again.
  await screen.findByText('İşlem Geçmişi (27 kayıt)')
  // Had the dialog used the reloaded balance, the payment of 100 would be subtracted a second time
  // here.
  expect(dialog.getByText('Kalan Borç:').nextElementSibling?.textContent).toBe(remaining)
})

test('a payment that is typed before its dialog is there isn’t taken for its last digits', async () => {
  const { user, service, settled } = await openScreen('/customers/nermin-ozturk')
  await user.click(await screen.findByRole('tab', { name: 'Cari Hareketler' }))
  const takePayment = await screen.findByRole('button', { name: 'Ödeme Al' })
  // Waits for requests still under way, so that the hold below catches the one made for the
  // dialog.
  await settled()
  const account = service.next.hold('/customers/nermin-ozturk/account')
  await user.click(takePayment)
  // These digits come before the field exists and are lost.
  await user.keyboard('12')
  account()
  const amount = await screen.findByRole('textbox', { name: 'Tutar (TL)' })
  await user.keyboard('50')
  // The later digits must be ignored too: someone typing 1250 in one go would otherwise record a
  // payment of 50.
  expect(amount).toHaveProperty('value', '')
})

/**
 * The changes from here on are run by the table below, between showing the page and confirming.
 */
const movesAppointment = ({ demo }: Service) => {
  for (const one of appointments(demo.salon).all) one.startTime = '18:30'
}

/**
 * The change is negative because a payment lowers the debt.
 */
const correctsInstallment = ({ demo: { restaurant } }: Service) => {
  const paid = entriesOf(restaurant, 'nermin-ozturk').find(({ description }) => description === '1. taksit ödemesi')
  const { id = '', transactionDate = '', description = '' } = paid ?? {}
  correctMovement(restaurant, 'nermin-ozturk', id, { change: -100, transactionDate, description })
}

const correctsPhone = ({ demo }: Service) => {
  for (const one of customers(demo.restaurant).all) one.phone = '0532 000 99 13'
}

// Each row gives the person, the page, its tab, the button that ends something, the colleague's
// change and the message of success. An empty tab means that the page opens without choosing one.
test.each([
  ['salonOwner', '/customers/figen', 'Randevu Geçmişi', 'İptal', movesAppointment, 'Randevu iptal edildi'],
  ['owner', '/customers/nermin-ozturk', 'Cari Hareketler', 'İptal', correctsInstallment, 'Taksit planı iptal edildi'],
  ['owner', '/customers', '', 'Sil', correctsPhone, 'Müşteri silindi'],
] as const)(
  'as %s on %s %s, "%s" ends nothing that a colleague has changed unseen',
  async (person, path, tab, end, change, done) => {
    const { user, service } = await openScreen(path, { person })
    if (tab) await user.click(await screen.findByRole('tab', { name: tab }))
    const [button] = await screen.findAllByRole('button', { name: end })
    // Made after the page has shown its buttons, so the screen still holds the old record.
    change(service)
    if (button) await user.click(button)
    const confirm = within(await screen.findByRole('alertdialog')).getByRole('button', { name: /İptal Et|Evet, Sil/ })
    // The first confirmation must be stopped; the second, given after the change was shown, goes
    // through.
    await user.click(confirm)
    await seeChangedFigures()
    await user.click(confirm)
    await screen.findByText(done)
  },
)

test('a report card that is being typed stays when a colleague marks its appointment as missed', async () => {
  const { demo } = await signInToDemo({ person: 'salonOwner' })
  // Created here and not by `showScreen`, so that the test can trigger a reload itself.
  const client = createQueryClient()
  const user = showScreen('/customers/melike', client)
  await user.click(await screen.findByRole('tab', { name: 'Randevu Geçmişi' }))
  // The section of this one appointment; the fallback to the body only satisfies the types.
  const visit = (await screen.findByText('Saç boyama')).closest('details') ?? document.body
  await user.click(within(visit).getByRole('button', { name: 'Karne' }))
  const notes = await screen.findByLabelText('Aciklama')
  for (const one of appointments(demo.salon).all) one.status = AppointmentStatus.NoShow
  // Loads the new status while the report card is open, wrapped in `act` so that React has
  // rendered it.
  await act(() => client.refetchQueries())
  await within(visit).findAllByText('Gelmedi')
  // Checks the very element found before the reload. A new field with the same label wouldn't do,
  // because the text being typed would be gone.
  expect(notes.isConnected).toBe(true)
})
