/*
 * Plays the call centre from several seats at once: agents and an admin work on their own pages
 * against one shared service, while the test takes the customer's part by changing the newest call
 * record directly. The tests share that service, so calls, notes and callbacks of one are still
 * there in the next. Since `latestCall` takes whatever record is last, it has to be read before
 * anybody starts another call.
 */
import type { Locator, Page } from 'playwright-core'
import { afterEach, expect, test } from 'vitest'
import { toIstanbulLocalInput } from '../renderer/utils/dates'
import { customerAnswers, customerMisses } from '../stand-ins/service/features/callCenter/calls'
import { callbacks, calls, notes } from '../stand-ins/service/features/callCenter/records'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, dialog, openPage, see } from './steps'

const service = createService({ log: () => {} })
const openSeat = openOffice(service)

/** Console messages of the program about requests that the server refuses for the user's role. */
const programmingErrors: string[] = []
/**
 * The listener is added once openSeat has returned, so it collects what the page logs from then
 * on.
 */
async function open(email: string, path?: string) {
  const page = await openSeat(email, path)
  page.on('console', message => {
    if (/programlama hatası/i.test(message.text())) programmingErrors.push(message.text())
  })
  return page
}
// The list isn't emptied between tests, so a message from one test also fails those after it.
afterEach(() => expect(programmingErrors).toEqual([]))

const result = (page: Page) => dialog(page, 'Arama Sonucu')
const choose = (within: Locator, outcome: string) => within.getByText(outcome, { exact: true }).click()
const latestCall = () => {
  const call = calls(service).all.at(-1)
  if (!call) throw new Error('Nobody was called')
  return call
}
/** The row of a business in the queue, whose order changes. */
async function findInQueue(page: Page, business: string) {
  await page.getByPlaceholder(/^İşletme, sahip/).fill(business)
  // The locator is looked up at each use, so callers can keep it while the queue reloads or after
  // they come back to the page.
  const row = page.getByRole('row').filter({ hasText: business })
  // Two rows are the header and the one match. Waiting for them makes sure that the filter has
  // taken effect before anyone clicks.
  await expect.poll(() => page.getByRole('table').getByRole('row').count()).toBe(2)
  return row
}

test('a complaint and a callback', async () => {
  const business = 'Lale Butik'
  const zeynep = await open('zeynep@korvanta.test')
  await see(zeynep, 'Dahili 101 · Santral hazır')
  const row = await findInQueue(zeynep, business)
  const burcu = await open('burcu@korvanta.test')
  const sameRow = await findInQueue(burcu, business)
  await button(row, 'Ara').click()
  await see(result(zeynep), 'Dahiliniz çalıyor…')

  // This agent's queue was loaded before the call began, so it has to be refreshed to show who is
  // calling.
  await button(burcu, 'Yenile').click()
  await see(sameRow, 'Zeynep Çelik arıyor')
  // Backing out of the question must add no call. This also keeps `latestCall` on the first
  // agent's call for the steps below.
  const before = calls(service).all.length
  await button(sameRow, 'Ara').click()
  const question = burcu.getByRole('alertdialog', { name: 'Başka temsilci arıyor' })
  await see(question, 'Bu işletme şu an başka bir temsilci tarafından aranıyor. Yine de ara?')
  await button(question, 'Vazgeç').click()
  expect(calls(service).all).toHaveLength(before)

  // 65 seconds of talk, which the dialog shows as 1:05.
  customerAnswers(latestCall(), 65)
  await button(result(zeynep), 'Senkronize et').click()
  await see(result(zeynep), 'Santral kaydı alındı: görüşme gerçekleşti (1:05).')

  await choose(result(zeynep), 'Tekrar aranmak istedi')
  const planned = result(zeynep).getByRole('checkbox', { name: /^Tekrar arama planla/ })
  // With this outcome the callback is not optional: the box is ticked and can't be cleared.
  await expect.poll(async () => [await planned.isChecked(), await planned.isDisabled()]).toEqual([true, true])
  // A time already past, so that the callback is overdue as soon as it is saved and can later show
  // "Gecikti".
  const threeMinutesAgo = toIstanbulLocalInput(new Date(Date.now() - 3 * 60_000))
  await result(zeynep).getByLabel('Tarih ve saat').fill(threeMinutesAgo)
  await result(zeynep).getByLabel('Not türü').selectOption('Şikayet')
  await result(zeynep).getByLabel('Not', { exact: true }).fill('Kasa gün sonunda kapanmıyor.')
  // The first attempt to save ends in an alert and the agent presses the button again. The single
  // note and single callback checked below prove that the repetition stored nothing twice.
  service.next.drop(`/call-center/calls/${latestCall().id}/outcome`)
  await button(result(zeynep), 'Sonucu kaydet').click()
  await result(zeynep).getByRole('alert').waitFor()
  await button(result(zeynep), 'Sonucu kaydet').click()
  await see(zeynep, 'Arama sonucu kaydedildi')
  await see(row, '1 açık şikayet')
  const { tenantId } = latestCall()
  const isOfBusiness = (record: { tenantId: string }) => record.tenantId === tenantId
  expect(notes(service).all.filter(({ body }) => body === 'Kasa gün sonunda kapanmıyor.')).toHaveLength(1)
  expect(callbacks(service).all.filter(isOfBusiness)).toHaveLength(1)

  await zeynep.getByRole('link', { name: 'Tekrar Aramalar' }).click()
  const waiting = zeynep.getByRole('row').filter({ hasText: business })
  // The customer misses both of these calls, so the outcome that the agent picks makes the
  // difference: "Ulaşılamadı" leaves the callback in the list, "Ulaşıldı" removes it.
  const callBack = async (outcome: string) => {
    await button(waiting, 'Ara').click()
    await see(result(zeynep), 'Dahiliniz çalıyor…')
    customerMisses(latestCall())
    await choose(result(zeynep), outcome)
    await button(result(zeynep), 'Sonucu kaydet').click()
    // Without this wait, the next round could find the old dialog instead of its own.
    await result(zeynep).waitFor({ state: 'detached' })
  }
  await callBack('Ulaşılamadı')
  await see(waiting, 'Gecikti')
  await callBack('Ulaşıldı')
  await waiting.waitFor({ state: 'detached' })

  const admin = await open('murat@korvanta.test')
  await openPage(admin, 'Çağrı Merkezi', 'Şikayet & Talepler')
  const complaint = admin.getByRole('listitem').filter({ hasText: 'Kasa gün sonunda kapanmıyor.' })
  await button(complaint, 'Çözüldü işaretle').click()
  await button(dialog(admin, 'Çözüldü İşaretle'), 'Çözüldü işaretle').click()
  await see(admin, 'Çözüldü olarak işaretlendi')
  await complaint.waitFor({ state: 'detached' })
  await openPage(admin, 'Çağrı Merkezi', 'Performans')
  const figures = admin.getByRole('row', { name: /^Zeynep Çelik/ })
  // The agent made three calls, and the customer answered one of them: 1 / 3 is shown as %33.
  await see(figures, '%33')
  await expect.poll(() => figures.getByRole('cell').first().textContent()).toBe('3')
})

test('an agent without an extension calls by phone, and a business asks not to be called again', async () => {
  const business = 'Pınar Gıda'
  const tolga = await open('tolga@korvanta.test')
  await see(tolga, 'Dahili tanımlı değil · Telefonla arama')
  const links: string[] = []
  // Makes a function of the test callable from the page, so the addresses arrive in `links` on
  // this side.
  await tolga.exposeFunction('takeLink', (address: string) => links.push(address))
  await tolga.evaluate(() => {
    // A browser would open the system's telephone program, which this computer lacks.
    document.addEventListener(
      'click',
      event => {
        // The listener runs in the capture phase, before the link's own handlers. It looks at the
        // clicked element itself, so a click on something nested in a link would not count.
        const address = event.target instanceof HTMLAnchorElement ? event.target.href : ''
        if (!address.startsWith('tel:')) return
        event.preventDefault()
        // The types know nothing of a function that is added to the window at run time.
        Reflect.get(window, 'takeLink')(address)
      },
      true,
    )
  })
  const row = await findInQueue(tolga, business)
  await button(row, 'Ara').click()
  await see(result(tolga), 'Telefon uygulamasıyla arayın')
  await see(result(tolga), 'Dahili numaranız tanımlı değil; telefonla arama kullanılıyor.')
  // The link arrives from the page with a delay, hence the poll. The list must hold exactly one
  // address, so dialling twice would fail.
  await expect.poll(() => links).toEqual([expect.stringMatching(/^tel:\+90530000\d{4}$/)])
  await choose(result(tolga), 'Ulaşıldı')
  // No exchange measures this call, so the agent enters its length: 12 minutes appear as 12:00 in
  // the history.
  await result(tolga).getByLabel('Dakika').fill('12')
  await button(result(tolga), 'Sonucu kaydet').click()
  await see(tolga, 'Arama sonucu kaydedildi')

  await button(row, 'Kart').click()
  await see(tolga.getByRole('table', { name: 'Arama Geçmişi' }), '12:00')
  await button(tolga, 'Aranmasın olarak işaretle').click()
  await button(dialog(tolga, 'Aranmasın Olarak İşaretle'), 'İşaretle').click()
  await see(tolga, 'İşareti yalnız yönetici kaldırabilir.')
  await tolga.getByRole('link', { name: 'Arama Kuyruğu' }).first().click()
  // The queue has been opened anew and must be filtered again before `row` is the only match.
  await findInQueue(tolga, business)
  await see(row, 'Aranmasın')
  await expect.poll(() => button(row, 'Ara').isDisabled()).toBe(true)

  const admin = await open('murat@korvanta.test', '/admin/call-center')
  const sameRow = await findInQueue(admin, business)
  // The mark stops agents from calling, but not an admin.
  await expect.poll(() => button(sameRow, 'Ara').isEnabled()).toBe(true)
  await button(sameRow, 'Kart').click()
  await button(admin, 'Aranmasın işaretini kaldır').click()
  await button(dialog(admin, 'Aranmasın İşaretini Kaldır'), 'İşareti kaldır').click()
  await see(admin, 'Aranmasın işareti kaldırıldı')
  await button(admin, 'Aranmasın olarak işaretle').waitFor()
})

test('a deactivated agent is signed out, and a colleague takes over the callback of a deleted one', async () => {
  const admin = await open('murat@korvanta.test', '/admin/call-center/agents')
  await button(admin, 'Temsilci ekle').click()
  const form = dialog(admin, 'Temsilci Ekle')
  // Text given as a plain string matches any part of a label in either case, so "Ad" would also
  // find "Soyad". The pattern still allows signs after the word, as in "Ad *".
  await form.getByLabel(/^Ad\W*$/).fill('Yasemin')
  await form.getByLabel('Soyad').fill('Tok')
  await form.getByLabel('E-posta').fill('yasemin@korvanta.test')
  await form.getByLabel('Şifre').fill('demo1234')
  await form.getByLabel('Dahili numara').fill('102')
  await button(form, 'Kaydet').click()
  // The refusal appears in the open form, which keeps the other fields, so only the number is
  // typed again.
  await see(form, 'Bu dahili numara başka bir temsilciye tanımlı.')
  await form.getByLabel('Dahili numara').fill('105')
  await button(form, 'Kaydet').click()
  await see(admin, 'Temsilci eklendi')

  const burcu = await open('burcu@korvanta.test')
  // The agent must be signed in with the queue loaded before the account is deactivated, or the
  // test would not show an open session ending.
  await button(burcu, 'Yenile').waitFor()
  const row = admin.getByRole('row', { name: /^Burcu Ateş/ })
  // Within this test the name stands for a choice in the agent's row menu, not for a call's
  // outcome as above.
  const choose = async (action: string) => {
    await button(row, 'Diğer işlemler').click()
    await admin.getByRole('menuitem', { name: action }).click()
  }
  await choose('Pasifleştir')
  await button(admin.getByRole('alertdialog'), 'Pasifleştir').click()
  await see(admin, 'Temsilci pasifleştirildi (oturumu hemen kapanır)')
  // The open page learns of the deactivation through its next request.
  await button(burcu, 'Yenile').click()
  await see(burcu, 'Çağrı merkezi hesabınız devre dışı bırakılmış.')
  await button(burcu, 'Giriş Yap').waitFor()

  await choose('Sil')
  await button(admin.getByRole('alertdialog', { name: 'Temsilciyi sil' }), 'Sil').click()
  await see(admin, 'Temsilci silindi')
  const zeynep = await open('zeynep@korvanta.test', '/call-center/callbacks')
  const freed = zeynep.getByRole('row').filter({ hasText: 'Mercan Kafe' })
  // Deleting the agent keeps the callback but leaves it without an owner, so a colleague can take
  // it over.
  await see(freed, 'Sahipsiz')
  await button(freed, 'Daha fazla').click()
  await zeynep.getByRole('menuitem', { name: 'Üstlen' }).click()
  await see(freed, 'Zeynep Çelik')
})
