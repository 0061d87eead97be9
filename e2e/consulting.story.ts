import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { formatDay, toLocalIsoDate } from '../renderer/utils/days'
import { caseDocuments, cases, installments, leads } from '../stand-ins/service/features/consulting/records'
import { customers } from '../stand-ins/service/features/customers/customers'
import { bankAccounts, cashRegisters } from '../stand-ins/service/features/finance/moneyHolders'
import { balanceOf } from '../stand-ins/service/ledger'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, chooseFrom, goTo, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const open = openOffice(service)

/**
 * Returns two totals in kurus, cash registers first and bank accounts second. Each balance is
 * rounded to whole kurus before it is added, so 333.33 counts as 33333 and the sums can be
 * compared exactly, without floating point remainders.
 */
const held = () =>
  [cashRegisters, bankAccounts].map(holders =>
    holders(restaurant).all.reduce((kurus, { id }) => kurus + Math.round(balanceOf(restaurant, id) * 100), 0),
  )

const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click()
/**
 * Takes the last dialog in the document, so a dialog opened on top of another is the one whose
 * button is pressed.
 */
const submit = (page: Page, name: string) => button(page.getByRole('dialog').last(), name).click()
const gone = (page: Page) => page.getByRole('dialog').waitFor({ state: 'detached' })

/**
 * Ends with the conversion dialog still open. The caller submits it, which lets the third test
 * lose the answer to exactly that request.
 */
async function addLead(page: Page, fullName: string, type: string) {
  await goTo(page, '/consulting/leads')
  await button(page, 'Yeni Aday').click()
  await page.getByLabel('Ad Soyad').fill(fullName)
  // The number of leads is part of the phone number, so a second lead gets a different one: with 7
  // leads stored it is "0539 000 7 01", with 8 it is "0539 000 8 01".
  await page.getByLabel('Telefon').fill(`0539 000 ${leads(restaurant).all.length} 01`)
  await chooseFrom(page, 'İlgilendiği Hizmet', type)
  await submit(page, 'Kaydet')
  await gone(page)
  await button(page.getByRole('row').filter({ hasText: fullName }), 'Dosyaya Dönüştür').click()
}

async function openBoard(page: Page) {
  await goTo(page, '/consulting/cases')
  await openTab(page, 'Kanban')
  await chooseFrom(page, 'Dosya Tipi', 'öğrenci')
}

test('from the first call to the invoice', async () => {
  const page = await open('selin@ihlamur.test', '/consulting/settings')
  await button(page, 'Yeni Dosya Tipi').click()
  // The label is matched as a part of the text, which may fit several fields, so the first one is
  // taken.
  await page.getByLabel('Ad', { exact: false }).first().fill('Öğrenci Vizesi')
  await page.getByLabel('Varsayılan Bedel').fill('1000')
  await submit(page, 'Kaydet')
  await gone(page)
  await button(page, /^Öğrenci Vizesi/).click()

  await button(page, 'Aşama Ekle').click()
  await page.getByLabel('Aşama Adı').fill('Evrak Toplama')
  await submit(page, 'Kaydet')
  await gone(page)
  // The type has a stage now, but none to start with. The next steps rely on this: opening a case
  // of this type has to be refused.
  await see(page, /Bu tipte/)

  await goTo(page, '/consulting/cases')
  await button(page, 'Yeni Dosya').click()
  await chooseFrom(page, 'Müşteri', 'arda bilgin')
  await chooseFrom(page, 'Dosya Tipi', 'öğrenci')
  await page.getByLabel('Dosya Başlığı').fill('Yüksek lisans')
  await submit(page, 'Dosyayı Aç')
  await see(page, /^Bu dosya tipinin başlangıç aşaması yok/)
  // The refusal must leave the form open with what was typed. The dialog is then dismissed by
  // hand, because the missing start stage has to be set elsewhere.
  await expect.poll(() => page.getByLabel('Dosya Başlığı').inputValue()).toBe('Yüksek lisans')
  await submit(page, 'İptal')

  await goTo(page, '/consulting/settings')
  await button(page, /^Öğrenci Vizesi/).click()
  // This text identifies the stage only while the type has a single one. The second stage is
  // therefore added after this edit.
  await button(page.getByRole('listitem').filter({ hasText: 'SLA yok' }), 'Düzenle').click()
  await page.getByLabel('Başlangıç aşaması').check()
  await submit(page, 'Kaydet')
  await gone(page)
  await button(page, 'Aşama Ekle').click()
  await page.getByLabel('Aşama Adı').fill('Başvuru')
  await submit(page, 'Kaydet')
  await gone(page)
  await openTab(page, 'Dinamik Alanlar')
  await button(page, 'Alan Ekle').click()
  await page.getByLabel('Etiket').fill('Pasaport No')
  // The form derives the key from the label, "Pasaport No" becoming "pasaport_no". It is polled
  // because the key may follow the typing with a delay.
  await expect.poll(() => page.getByLabel('Anahtar').inputValue()).toBe('pasaport_no')
  await page.getByLabel('Zorunlu alan').check()
  await submit(page, 'Kaydet')
  await gone(page)
  await openTab(page, 'Evrak Tipleri')
  await button(page, 'Evrak Tipi Ekle').click()
  await page.getByLabel('Evrak Adı').fill('Pasaport')
  await page.getByLabel('Zorunlu evrak').check()
  await submit(page, 'Kaydet')
  await gone(page)

  await addLead(page, 'Defne Yalın', 'öğrenci')
  await submit(page, 'Dosyaya Dönüştür')
  await see(page, /^Dosya açıldı \(.+\) — yeni müşteri oluşturuldu$/)
  await see(page, '1.000,00 ₺')
  // Read only after the page has reported the new case, since the last row would otherwise be an
  // older case. The ledger account of its customer is looked up anew at each call of `owed`.
  const row = cases(restaurant).all.at(-1)
  const owed = () => balanceOf(restaurant, row?.customerId ?? '')

  await openTab(page, 'Dinamik Alanlar')
  // Saves with the required field empty first, to see the refusal, and then fills it in.
  await button(page, 'Kaydet').click()
  await see(page, 'Zorunlu alanlar boş bırakılamaz.')
  await page.getByLabel(/^Pasaport No/).fill('U 123 456')
  // Changing tabs with an unsaved field is allowed, but following a link out of the case asks
  // first. After staying, the value is saved without being typed again, which shows that neither
  // step lost it.
  await openTab(page, 'Evrak')
  await page.getByRole('main').getByRole('link', { name: 'Dosyalar' }).click()
  await button(page, 'Kal').click()
  await openTab(page, 'Dinamik Alanlar')
  await button(page, 'Kaydet').click()
  await see(page, 'Alanlar kaydedildi')

  await openTab(page, 'Evrak')
  await see(page, /1 zorunlu evrak eksik\/onaysız/)
  const file = { name: 'pasaport.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') }
  await page.getByLabel('Pasaport: dosya').setInputFiles(file)
  await see(page, 'Teslim Alındı')
  // The uploaded document counts as received, not yet as approved. The warning about one required
  // document has to disappear once the status is changed.
  await button(page, 'Durum değiştir').click()
  await page.getByRole('combobox', { name: 'Durum' }).last().selectOption('Onaylandı')
  await submit(page, 'Kaydet')
  await page.getByText(/1 zorunlu evrak/).waitFor({ state: 'detached' })

  // Taken before the first collection, as the later comparison covers both collections together.
  const before = held()
  await openTab(page, 'Ödeme')
  await button(page, 'Ödeme Planı Oluştur').click()
  await submit(page, 'Planı Oluştur')
  await gone(page)
  const part = (index: number) => page.getByRole('table', { name: 'Taksitler' }).getByRole('row').nth(index)
  // Row 0 is the header, so row 3 is the third part. 1000 in three parts gives 333.33, 333.33 and
  // 333.34: the last one takes the kurus left over.
  await see(part(3), '333,34 ₺')
  await button(part(1), 'Tahsilat').click()
  await submit(page, 'Tahsil Et')
  await gone(page)
  await button(part(2), 'Tahsilat').click()
  // 400 is more than the 333.33 due, so it is refused. The dialog stays open, and the corrected
  // amount goes into the same form.
  await page.getByLabel('Tutar').fill('400')
  await page.getByLabel('Ödeme Yöntemi').selectOption('Havale/EFT')
  await submit(page, 'Tahsil Et')
  await see(page, 'Tahsilat tutarı taksit bakiyesini aşıyor.')
  await page.getByLabel('Tutar').fill('333,33')
  await submit(page, 'Tahsil Et')
  await gone(page)
  await see(page, 'Tahsil: 666,66 ₺ • Kalan: 333,34 ₺')
  // The first part was collected with the method the form proposes and the second by bank
  // transfer. Cash and bank must therefore each have grown by 33333 kurus, and the refused 400
  // must have left no trace.
  expect(held()).toEqual(before.map(kurus => kurus + 33333))

  await openTab(page, 'Özet')
  await page.getByLabel('Aşamaya Al').selectOption('Başvuru')
  await button(page, 'İlerlet').click()
  await see(page, 'Aşama güncellendi')
  await openTab(page, 'Aşama Geçmişi')
  await see(page, 'Evrak Toplama → Başvuru')
  await openBoard(page)
  // A click needs exactly one match, so this also shows that the column holds a single case of the
  // chosen type.
  await page.getByRole('listitem', { name: 'Başvuru' }).getByRole('link').click()
  await see(page, 'Dosya Bilgileri')

  // The second page opens its invoice dialog before the first page creates the invoice. It then
  // submits from an outdated view, which the service has to refuse.
  const second = await open('selin@ihlamur.test', `/consulting/cases/${row?.id}`)
  await button(second, 'Faturaya Aktar').click()
  await openTab(page, 'Özet')
  await button(page, 'Faturaya Aktar').click()
  await submit(page, 'Faturayı Oluştur')
  await see(page, 'Faturalandı')
  // The invoice charges the full 1000, and the 666.66 already collected counts against it, leaving
  // 333.34.
  expect(owed()).toBe(333.34)
  await submit(second, 'Faturayı Oluştur')
  await see(second, 'Bu dosya zaten faturaya aktarılmış.')

  await goTo(second, '/consulting/reports')
  const approved = async () =>
    Number(await second.locator('dl > div', { hasText: 'Onaylanan' }).locator('dd').textContent())
  await see(second, 'Onaylanan')
  // Has to be read before the case is closed, because closing it is what raises this figure by
  // one.
  const approvedBefore = await approved()
  await button(page.getByRole('main'), 'Kapat').click()
  await page.getByRole('dialog').locator('[type=submit]').click()
  await see(page, 'Dosya kapatıldı')
  await openBoard(page)
  await see(page.getByRole('listitem', { name: 'Başvuru' }), 'Dosya yok')
  // The report was loaded before the closing, so it is loaded again. The figure is polled, as its
  // label can be there before the new number is.
  await second.reload()
  await see(second, 'Onaylanan')
  await expect.poll(approved).toBe(approvedBefore + 1)
})

test('a consultant sees only granted parts of a case, and no two meetings overlap', async () => {
  const owner = await open('selin@ihlamur.test', '/consulting/dashboard')
  // Takes the first run of digits in the heading, so "Bugünkü Randevular (3)" gives 3.
  const meetingsToday = async () => {
    const title = await owner.getByRole('heading', { name: /^Bugünkü Randevular/ }).textContent()
    return Number(title?.match(/\d+/)?.[0])
  }
  await see(owner, /^Bugünkü Randevular/)
  const before = await meetingsToday()

  const page = await open(people.consultant.email, `/consulting/cases/${cases(restaurant).all[0]?.id}`)
  // The case has to be on the screen before the buttons are counted. On a page still loading the
  // count would be 0 as well, and the check would prove nothing.
  await see(page, 'Dosya Bilgileri')
  for (const name of ['Kapat', 'Faturaya Aktar'])
    await expect.poll(() => button(page.getByRole('main'), name).count()).toBe(0)
  await openTab(page, 'Evrak')
  await see(page, 'Bu bölüm için "Evrak Takibi" yetkiniz yok.')
  await openTab(page, 'Ödeme')
  await see(page, 'Ödeme planı görüntüleme/işlem yetkisi yalnızca işletme sahibindedir.')
  await goTo(page, '/consulting/payments')
  await page.waitForURL(url => !url.hash.includes('payments'))

  // Leaves the form open so that the caller can set the times. Both meetings go to the same member
  // of staff, without which they could not collide.
  const addMeeting = async (at: Page, title: string) => {
    await goTo(at, '/consulting/appointments')
    // Presses the corner with the day's number: the day's appointments are below it.
    await button(at, `${formatDay(toLocalIsoDate(new Date()))}: yeni randevu`).click({ position: { x: 10, y: 10 } })
    await at.getByLabel('Başlık').fill(title)
    await chooseFrom(at, 'Personel', 'ceren')
  }
  await addMeeting(page, 'İlk görüşme')
  const start = page.getByLabel('Başlangıç')
  // The first ten characters are the date in the form's own notation. The times below are built on
  // it, so the test needs no date format of its own.
  const day = (await start.inputValue()).slice(0, 10)
  await expect
    .poll(async () => [await start.inputValue(), await page.getByLabel('Bitiş').inputValue()])
    .toEqual([`${day} 10:00`, `${day} 11:00`])
  await submit(page, 'Kaydet')
  await gone(page)

  await addMeeting(owner, 'Evrak teslimi')
  // 10:30 to 11:30 overlaps the stored 10:00 to 11:00 and is refused. With the start moved to
  // 11:00 the two meetings only touch, and that is accepted.
  await owner.getByLabel('Başlangıç').fill(`${day} 10:30`)
  await owner.getByLabel('Bitiş').fill(`${day} 11:30`)
  await submit(owner, 'Kaydet')
  await see(owner, 'Seçilen personelin bu saatte başka bir randevusu var.')
  await expect.poll(() => owner.getByLabel('Başlık').inputValue()).toBe('Evrak teslimi')
  await owner.getByLabel('Başlangıç').fill(`${day} 11:00`)
  await submit(owner, 'Kaydet')
  await gone(owner)
  await goTo(owner, '/consulting/dashboard')
  await see(owner, `Bugünkü Randevular (${before + 2})`)
})

test('a write whose answer gets lost is carried out once', async () => {
  const page = await open('selin@ihlamur.test')
  await see(page, 'Hos geldiniz')
  const count = () => [cases, customers, installments].map(table => table(restaurant).all.length)
  const [caseCount = 0, customerCount = 0, partCount = 0] = count()
  // Submits the same form twice. The loss is arranged before the first press, the alert shows that
  // the page got no answer, and the second press must finish the first write instead of adding
  // another.
  const press = async (name: string, path: string) => {
    service.next.drop(path)
    await submit(page, name)
    await page.getByRole('dialog').getByRole('alert').waitFor()
    await submit(page, name)
    await gone(page)
  }
  await addLead(page, 'Kerem Taş', 'abd')
  await press('Dosyaya Dönüştür', '/consulting/leads')
  await openTab(page, 'Evrak')
  await button(page, 'Evrak Ekle').click()
  await page.getByLabel('Evrak Adı').fill('Kira sözleşmesi')
  await press('Kaydet', '/consulting/documents')
  expect(caseDocuments(restaurant).all.filter(({ name }) => name === 'Kira sözleşmesi')).toHaveLength(1)
  await openTab(page, 'Ödeme')
  await button(page, 'Ödeme Planı Oluştur').click()
  await press('Planı Oluştur', '/consulting/payments')
  // Every form was submitted twice, yet there is one more case, one more customer and three more
  // parts, not two, two and six.
  expect(count()).toEqual([caseCount + 1, customerCount + 1, partCount + 3])
  const before = held()
  await button(page.getByRole('table', { name: 'Taksitler' }).getByRole('row').nth(1), 'Tahsilat').click()
  await press('Tahsil Et', '/consulting/payments')
  await see(page, /Kalan: 8\.333,34 ₺/)
  // The part is 4166.66, so the cash total grows by 416666 kurus once. With the 8333.34 still open
  // that makes 12500. The bank total must not move.
  expect(held()).toEqual([(before[0] ?? 0) + 416666, before[1]])
})
