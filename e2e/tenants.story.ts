/*
 * Lets an admin approve, create, rename, suspend and restrict businesses, and checks the outcome
 * mostly on the page of the account concerned. The three tests share one service and keep apart by
 * working on different businesses. Some changes outlast their test: the second leaves a module
 * hidden for the whole platform and the third leaves an account suspended, so a test added below
 * must not count on either.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { deletionRequests, ownerConfirms } from '../stand-ins/service/features/tenants/deletionRequests'
import { tenants } from '../stand-ins/service/people'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, dialog, goTo, openPage, openPanel, see } from './steps'

const service = createService({ log: () => {} })
const open = openOffice(service)
const panelOf = (page: Page, title: string) => page.locator('section').filter({ has: button(page, title) })

test('a business applies, another is opened; it gets a new name, is suspended and comes back', async () => {
  const admin = await open('murat@korvanta.test')
  await admin.getByRole('link', { name: 'Onay Bekleyen' }).click()
  await button(admin.getByRole('row', { name: /^Mavi Kapı Kahve/ }), 'Detay').click()
  // Both dialogs have a button "Onayla". Naming the dialog makes the second click confirm instead
  // of pressing the first button again.
  await button(dialog(admin, 'Basvuru Detayi'), 'Onayla').click()
  await button(dialog(admin, 'İşletmeyi Onayla'), 'Onayla').click()
  await see(admin, 'İşletme basariyla onaylandi')
  const applicant = await open('burak@mavikapikahve.test')
  await see(applicant, 'Mavi Kapı Kahve')

  await admin.getByRole('link', { name: 'İşletmeler' }).click()
  await button(admin, 'Yeni İşletme').click()
  const form = dialog(admin, 'Yeni İşletme Olustur')
  // Labels such as "Telefon" and "Email" occur twice in the form. Place 0 is the business's field
  // and place 1 the one of its owner, whose address is used to sign in further down.
  const fill = (label: string, text: string, place = 0) => form.getByLabel(label).nth(place).fill(text)
  await fill('İşletme Adi', 'Kiraz Pastanesi')
  await fill('Adres', 'Bağdat Caddesi No: 4')
  await fill('Sehir', 'İstanbul')
  await fill('Ilce', 'Maltepe')
  await fill('Telefon', '216 000 41')
  await fill('Email', 'bilgi@kiraz.test')
  // Found by its placeholder, because the label "Ad" would also match "Adres", "Soyad" and
  // "İşletme Adi", which contain it.
  await form.getByPlaceholder('Ad', { exact: true }).fill('Kiraz')
  await fill('Soyad', 'Uçar')
  await fill('Telefon', '0532 000 41 41', 1)
  await fill('Email', 'kiraz@kiraz.test', 1)
  await fill('Sifre', 'demo1234')
  await button(form, 'Olustur').click()
  await see(form, 'Gecerli bir telefon numarasi giriniz')
  await fill('Telefon', '0216 000 41 41')
  // The answer to the first attempt with a valid number is lost. The alert is awaited before the
  // second press, so that the two are separate attempts.
  service.next.drop('/tenants')
  await button(form, 'Olustur').click()
  await form.getByRole('alert').waitFor()
  await button(form, 'Olustur').click()
  await see(admin, 'İşletme basariyla olusturuldu')
  await button(admin, 'Kurulumu Başlat').click()
  await expect
    .poll(() => admin.locator('.ring-accent').getByRole('heading', { name: 'İşletme Kurulumu' }).count())
    .toBe(1)
  // Two attempts must have made one business. This is counted before the renaming below, as it
  // looks for the old name.
  expect(tenants(service).all.filter(({ name }) => name === 'Kiraz Pastanesi')).toHaveLength(1)

  await button(admin, 'Yeniden Adlandır').click()
  await admin.getByLabel('Yeni İşletme Adı').fill('Kiraz Bahçesi')
  await see(admin, 'Link değişecek')
  await button(admin, 'Kaydet').click()
  await see(admin, 'İşletme adı ve linkler güncellendi')
  await button(admin, 'İşletme Uygulaması (Windows)').click()
  // The link follows the new name: "Kiraz Bahçesi" becomes "kiraz-bahcesi", in small letters, with
  // c for ç and a hyphen for the space. The $ rules out a suffix.
  await see(admin, /build-tenant-app\.sh kiraz-bahcesi$/)

  // The owner signs in before the suspension, so that it has to reach a session already open and
  // not just the next sign-in.
  const owner = await open('kiraz@kiraz.test')
  await openPanel(owner)
  await button(admin, 'Askıya Al').click()
  await button(admin.getByRole('alertdialog'), 'Askıya Al').click()
  await see(admin, 'Durum güncellendi')
  await goTo(owner, '/customers')
  await see(owner, 'İşletme hesabınız askıya alınmış.')
  await button(admin, 'Aktif Et').click()
  // The button comes back when the business is active again. Reloading the owner's page before
  // that could still meet the suspension.
  await button(admin, 'Askıya Al').waitFor()
  await owner.reload()
  // A new business has no customers, so the message of the empty list shows that the page works
  // again.
  await see(owner, 'Müşteri bulunamadı')
})

test('a module is switched in three places', async () => {
  const { id } = service.demo.restaurant
  const owner = await open('selin@ihlamur.test')
  await openPanel(owner)
  await goTo(owner, '/customers')
  const shopTill = owner.getByRole('link', { name: 'Anlık Satış', exact: true })
  /** Reloads the page first, because the menu changes only at a start. */
  const menuShows = async (links: 0 | 1) => {
    await owner.reload()
    await button(owner, 'Satış & Sipariş').click()
    // This neighbouring link proves that the group is open. Otherwise a count of 0 could be met
    // before the menu was drawn.
    await owner.getByRole('link', { name: 'Siparişler', exact: true }).waitFor()
    await expect.poll(() => shopTill.count()).toBe(links)
  }
  await menuShows(1)

  const admin = await open('murat@korvanta.test', `/tenants/${id}`)
  await button(admin, 'Modul Kisitlamalari').click()
  const restrictions = panelOf(admin, 'Modul Kisitlamalari')
  const restricted = restrictions.getByRole('switch', { name: 'Anlık Satış' })
  await restricted.click()
  await button(restrictions, 'Kaydet').click()
  await see(admin, 'Modul kisitlamalari kaydedildi')
  await menuShows(0)

  await button(admin, 'Modları Özelleştir').click()
  const modes = panelOf(admin, 'Modları Özelleştir')
  // Saves the mode's ten modules without changing the choice. The same step is used twice, because
  // its outcome depends on where the module was switched off.
  const saveRetail = async () => {
    await button(modes.getByRole('listitem').filter({ hasText: 'Perakende' }), 'Modülleri Düzenle').click()
    await button(modes, 'Kaydet (10)').click()
  }
  await saveRetail()
  await see(admin, "10 modül kaydedildi; 1'si işletmede kapalıydı, otomatik etkinleştirildi.")
  // The switch in the other panel has to follow without a reload, as the saving lifted the
  // business's own restriction.
  await expect.poll(() => restricted.getAttribute('aria-checked')).toBe('true')
  await menuShows(1)

  await openPage(admin, '', 'Modul Ayarlari')
  await admin.getByRole('switch', { name: 'Anlık Satış' }).click()
  await see(admin, '89/90 modul aktif')
  await button(admin, 'Kaydet').click()
  await see(admin, 'Modul ayarlari kaydedildi')
  await goTo(admin, `/tenants/${id}`)
  await button(admin, 'Modları Özelleştir').click()
  // A module hidden globally is not switched on by this saving, unlike one restricted for the
  // business: the saving is refused and names it.
  await saveRetail()
  await see(admin, /^Şu modüller global olarak gizli olduğu için gösterilemez: pos\. /)
})

test('a request to delete an account that came by e-mail closes it once its owner confirms', async () => {
  const admin = await open('murat@korvanta.test', '/admin/account-deletion-requests')
  await button(admin, 'E-postayla Gelen Talebi Kaydet').click()
  const email = 'derya@defne.test'
  await admin.getByLabel('Gönderen e-posta adresi').fill(email)
  await button(admin, 'Kaydet').click()
  await see(admin, 'Talep kaydedildi.')
  const row = admin.getByRole('row').filter({ hasText: email })
  await see(row, 'Onay bekleniyor')
  // Suspending is not offered while the owner's confirmation is awaited. The state is waited for
  // first, so that the row is certainly drawn.
  await expect.poll(() => button(row, 'Askıya Al').count()).toBe(0)

  // The confirmation is made directly in the service, so the admin's page learns of it by the
  // reload.
  ownerConfirms(deletionRequests(service).getBy({ email }))
  await admin.reload()
  await see(row, 'E-posta · e-posta doğrulandı')
  await button(row, 'Askıya Al').click()
  await button(dialog(admin, 'Hesabı Askıya Al'), 'Askıya Al').click()
  await see(row, 'Askıda')

  await see(await open(email), 'Email veya sifre hatali')
})
