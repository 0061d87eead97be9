/*
 * Plays the administration of resellers and a reseller's own settings, with several pages open on
 * one service. Some steps change the service's records directly or prepare its next answer, to
 * bring about what a user can't: a change made elsewhere in the meantime, or a failed request. The
 * first story uses a reseller it creates itself, the second the one from the demo data, whose
 * records it compares before and after.
 */
import { expect, test } from 'vitest'
import { mailAccounts } from '../stand-ins/service/features/resellers/resellerPanel'
import { resellers } from '../stand-ins/service/features/resellers/resellers'
import { tenants } from '../stand-ins/service/people'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, dialog, photo, see, signIn } from './steps'

const service = createService({ log: () => {} })
const { people } = service.demo
const open = openOffice(service)

test('a new reseller gets its people and a business, is suspended and comes back', async () => {
  const admin = await open(people.admin.email)
  await admin.getByRole('link', { name: 'Bayiler' }).click()
  await button(admin, 'Yeni Bayi').click()
  const form = dialog(admin, 'Yeni Bayi Oluştur')
  await form.getByLabel('Bayi Adı').fill('Ada Bilişim')
  await form.getByLabel('Marka Adı').fill('Ada')
  await form.getByLabel('Email').fill('bilgi@ada.test')
  await form.getByLabel('Telefon').fill('0216 000 41 41')
  await button(form, 'Oluştur').click()
  // The form is sent once without a slug, and must keep the other fields, as just the slug is
  // added before the second attempt.
  await see(form, 'Slug zorunludur')
  await form.getByLabel('Slug').fill('ada-bilisim')
  await button(form, 'Oluştur').click()
  await see(admin, 'Bayi başarıyla oluşturuldu')
  await admin.getByLabel('Bayi ara').fill('ada-bil')
  await admin.getByRole('row').filter({ hasText: 'Ada Bilişim' }).click()

  await button(admin, 'Yeni Admin').click()
  const account = dialog(admin, 'Yeni Bayi Admin Oluştur')
  await account.getByPlaceholder('Ad', { exact: true }).fill('Ayla')
  await account.getByLabel('Soyad').fill('Sezer')
  await account.getByLabel('Email (Giriş)').fill('ayla@ada.test')
  // Seven characters, one too few; the next attempt has exactly the eight that are required.
  await account.getByPlaceholder('******').fill('demo123')
  await button(account, 'Oluştur').click()
  await see(account, 'Şifre en az 8 karakter olmalıdır')
  await account.getByPlaceholder('******').fill('demo1234')
  await button(account, 'Oluştur').click()
  await see(admin, 'Bayi admin kullanıcısı oluşturuldu')

  const search = admin.getByLabel('İşletme ara')
  const found = (name: string) => admin.getByRole('listitem').filter({ hasText: name })
  await search.fill('lale')
  // The list must show the business as free before the record changes below, otherwise the page
  // would already know.
  await button(found('Lale Butik'), 'Bayiye Ata').waitFor()
  // Assigns the business behind the page's back. The button still offers it, so the service has to
  // refuse, and the list must then name the reseller that has it.
  tenants(service).getBy({ name: 'Lale Butik' }).resellerId = people.reseller.resellerId
  await button(found('Lale Butik'), 'Bayiye Ata').click()
  await see(admin, 'Bu işletme zaten bir bayiye atanmış. Önce mevcut bayiden çıkarılmalıdır.')
  await see(found('Lale Butik'), 'Bayi: Kadıköy Kurye Hizmetleri')
  await search.fill('safran')
  await button(found('Safran Baharat'), 'Bayiye Ata').click()
  await see(admin, 'İşletme bayiye atandı')
  // Only one of the two attempts succeeded, so the total is 1.
  await admin.getByText('Toplam İşletme').locator('..').getByText('1', { exact: true }).waitFor()

  const reseller = await open('ayla@ada.test')
  await reseller.getByRole('link', { name: 'İşletmeler' }).click()
  await see(reseller, 'Safran Baharat')
  // The heading and one business: the new reseller sees nobody else's.
  await expect.poll(() => reseller.getByRole('row').count()).toBe(2)
  await expect.poll(() => reseller.getByRole('link', { name: /^(Filo|Kurye)/ }).count()).toBe(0)

  // The question repeats the name of the button that raised it, so the search is limited to the
  // dialog.
  const confirm = (name: string) => button(admin.getByRole('alertdialog'), name).click()
  await button(admin, 'Askıya Al').click()
  await confirm('Askıya Al')
  await see(admin, 'Bayi durumu güncellendi')
  // The reseller is still signed in at this point. The next step inside the page must end at the
  // sign-in form, and signing in again must give the reason.
  await reseller.getByRole('link', { name: 'Bayi Ayarları' }).click()
  await reseller.getByLabel('Email Adresi').waitFor()
  await signIn(reseller, 'ayla@ada.test')
  await see(reseller, 'Bayi hesabınız askıya alınmış.')
  await button(admin, 'Aktif Et').click()
  await confirm('Aktif Et')
  // The button changes back once the reseller is active again; signing in earlier could still be
  // refused.
  await button(admin, 'Askıya Al').waitFor()
  await signIn(reseller, 'ayla@ada.test')
  await reseller.getByRole('main').getByRole('link', { name: 'Bayi Ayarları' }).waitFor()
})

test("a reseller's settings lose neither what is typed nor what is stored", async () => {
  const reseller = resellers(service).get(people.reseller.resellerId ?? '')
  const mail = mailAccounts(reseller).single
  // A copy of the value, because `mail` is the live record and would show a changed password on
  // both sides of the comparison.
  const { smtpPassword } = mail
  const page = await open(people.reseller.email)
  // Has to be set before the page is opened, as it meets the first request for the mail settings.
  service.next.answer(500, {}, '/reseller-panel/email-config')
  await page.getByRole('navigation').getByRole('link', { name: 'Bayi Ayarları' }).click()
  await see(page, 'E-posta ayarları yüklenirken hata oluştu.')
  // Without the stored values there must be no form, or its empty fields could be saved over them.
  await expect.poll(() => page.getByLabel('SMTP Sunucusu').count()).toBe(0)

  // Typed but not yet saved when the logo is uploaded; the upload must not reset the field.
  await page.getByLabel('İletişim Telefonu').fill('0216 000 99 99')
  await page.getByLabel('Marka Logosu').setInputFiles(await photo(page, 'logo.jpg', 300, 300))
  await see(page, 'Logo yüklendi.')
  await expect.poll(() => page.getByAltText('Görsel önizleme').count()).toBe(1)
  await expect.poll(() => page.getByLabel('İletişim Telefonu').inputValue()).toBe('0216 000 99 99')
  await button(page, 'Profili Kaydet').click()
  await see(page, 'Profil bilgileri güncellendi')
  // The colour was not touched here and has to survive the saving of the profile.
  expect([reseller.contactPhone, reseller.primaryColor]).toEqual(['0216 000 99 99', '#0F766E'])

  await button(page, 'Tekrar Dene').click()
  await page.getByLabel('Gönderici Adı').fill('Kurye Masası')
  await button(page, 'E-posta Ayarlarını Kaydet').click()
  await see(page, 'E-posta ayarları kaydedildi')
  // Only the sender's name was changed. The password field was left alone, which must not clear
  // the stored password.
  expect([mail.fromName, mail.smtpPassword]).toEqual(['Kurye Masası', smtpPassword])
})
