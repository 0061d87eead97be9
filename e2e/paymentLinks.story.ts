import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { defaultAccountId } from '../stand-ins/service/features/finance/moneyHolders'
import { payLink, paymentLinks } from '../stand-ins/service/features/payments/paymentLinks'
import { DEMO_ACCESS_TOKEN, metaSwitches } from '../stand-ins/service/features/whatsapp/account'
import { customerWrites } from '../stand-ins/service/features/whatsapp/conversations'
import { balanceOf } from '../stand-ins/service/ledger'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, dialog, goTo, see } from './steps'

const service = createService({ log: () => {} })
const { salon, people } = service.demo
const open = openOffice(service)

const MELIKE = '0534 000 31 21'
/**
 * Finds a link by its description, so the descriptions used here have to be unique within the
 * salon.
 */
const linkFor = (description: string) => paymentLinks(salon).getBy({ description })
const row = (page: Page, text: string) => page.getByRole('row').filter({ hasText: text })
const messageField = (page: Page) => page.getByLabel('Mesaj', { exact: true })

test('from a chat to money', async () => {
  const page = await open('derya@defne.test', '/whatsapp')
  const chats = page.getByRole('list', { name: 'Sohbetler' }).getByRole('button')
  await chats.first().waitFor()
  customerWrites(service, salon, '0539 000 10 01', 'İlk kez yazıyorum')
  // A writer who isn't a customer is listed by number, written out with the country code: `0539
  // 000 10 01` becomes `+90 539 000 10 01`.
  await expect.poll(() => chats.first().innerText()).toMatch(/^\+90 539 000 10 01/)
  const conversation = customerWrites(service, salon, MELIKE, 'Borcumu ödemek istiyorum')
  // The newest writer moves to the top. The entry's text ends with a line of its own for the
  // number of unread messages, here 1.
  await expect.poll(() => chats.first().innerText()).toMatch(/^Melike Sönmez\n.*\n+Borcumu.*\n1$/)
  await chats.first().click()
  await see(page, '23 sa 59 dk kaldı')
  // An entry counts as read once its text no longer ends with a line of digits.
  const isRead = () => expect.poll(() => chats.first().innerText()).not.toMatch(/\n\d+$/)
  await isRead()
  // Messages that come while their chat is open must be marked as read without a click, in the
  // service as well as in the list. The second round shows that this works repeatedly.
  for (const text of ['Kartla olur mu?', 'Taksit de isterim']) {
    customerWrites(service, salon, MELIKE, text)
    await page.getByRole('log').getByText(text).waitFor()
    await expect.poll(() => conversation.unreadCount).toBe(0)
    await isRead()
  }

  await messageField(page).fill('Tabii, link gönderiyorum')
  await messageField(page).press('Enter')
  // The surrounding elements contain the same text and match too. The last match in document order
  // is the innermost, the message itself.
  const answer = page.getByRole('log').locator('div').filter({ hasText: 'Tabii, link gönderiyorum' }).last()
  // `exact` matters here: `✓✓` contains `✓`, and a delivered message would pass for one that was
  // merely sent.
  await answer.getByText('✓', { exact: true }).waitFor()
  const sentAt = Date.now()

  await button(page, 'Ödeme Linki').click()
  await button(page, 'Yeni Ödeme Linki Oluştur').click()
  const form = dialog(page, 'Yeni Ödeme Linki')
  await expect.poll(() => form.getByLabel('Ad Soyad').inputValue()).toBe('Melike Sönmez')
  // The form takes over the customer's number in its international form: `0534 000 31 21` becomes
  // `905340003121`.
  await expect.poll(() => form.getByLabel('Telefon').inputValue()).toBe('905340003121')
  await form.getByLabel(/^Tutar/).fill('1000')
  await form.getByLabel('Taksit Sayısı').selectOption('6')
  await form.getByLabel('Açıklama').fill('Ocak bakımı')
  await button(form, 'Ödeme Linki Oluştur').click()
  await see(page, 'Ödeme linki oluşturuldu')
  await see(page, 'Ödeme linki WhatsApp üzerinden gönderildi')
  const link = linkFor('Ocak bakımı')
  await page.getByRole('log').getByText(link.paymentUrl).waitFor()
  // The demo server reports a message as delivered two seconds after it was sent.
  await expect.poll(() => Date.now() - sentAt, { timeout: 5000 }).toBeGreaterThan(2500)
  customerWrites(service, salon, MELIKE, 'Geldi, teşekkürler')
  // The same message must now carry the second tick, so its state was brought up to date after it
  // had first been shown.
  await answer.getByText('✓✓', { exact: true }).waitFor()

  // The customer's balance is negated so that both figures rise with a payment: a debt of 3000
  // that falls to 2000 goes from -3000 to -2000.
  const figures = () => [-balanceOf(salon, 'melike'), balanceOf(salon, defaultAccountId(salon))]
  const before = figures()
  // The card is charged 1050 for a link of 1000. The ledger must move by 1000, as the other 50 are
  // the cost of paying in instalments.
  payLink(service, link, 1050)
  expect(figures()).toEqual(before.map(figure => figure + 1000))
  await goTo(page, '/payment-links')
  await see(row(page, 'Ocak bakımı'), 'Ödendi')
  await see(row(page, 'Ocak bakımı'), 'Karttan çekilen: 1.050,00 ₺ (taksit farkı dahil)')
  await goTo(page, '/virtual-pos')
  await see(row(page, link.transactionId ?? '-'), '₺1.000,00')
})

test('the 24 hours end while a user is typing', async () => {
  const page = await open('derya@defne.test', '/whatsapp')
  customerWrites(service, salon, MELIKE, 'Bir sorum daha var')
  await page.getByRole('button', { name: /^Melike Sönmez/ }).click()
  // The draft is typed while answering is still allowed. It has to outlast the closing of the
  // window and come back at the end.
  await messageField(page).fill('Buyurun, dinliyorum')
  // Dated three seconds short of a day ago, so the time for answering runs out while the page is
  // open.
  const almostADayAgo = new Date(Date.now() - 24 * 60 * 60_000 + 3000).toISOString()
  customerWrites(service, salon, MELIKE, 'Geç gelen mesaj', almostADayAgo)
  await see(page, '24 saatlik yanıt penceresi kapandı — yalnızca onaylı şablon gönderilebilir')
  await button(page, 'Şablon Seç').click()
  const form = dialog(page, 'Onaylı Şablon Gönder')
  await form.getByRole('button', { name: /randevu_hatirlatma/ }).click()
  for (const [place, value] of [
    [1, 'Melike'],
    [2, '-'],
    [3, 'Salı'],
  ] as const) {
    // Checked before each of the three values is filled in, so the button has to stay disabled
    // until the last one is there.
    await expect.poll(() => button(form, 'Şablonu Gönder').isDisabled()).toBe(true)
    // The braces outside `${place}` are plain text: for the first place the label is `{{1}}
    // değeri`.
    await form.getByLabel(`{{${place}}} değeri`).fill(value)
  }
  await button(form, 'Şablonu Gönder').click()
  await page.getByRole('log').getByText('Merhaba Melike, randevunuz Salı günü.').waitFor()
  // A new message from the customer opens the window again, and the message field returns with the
  // draft in it.
  customerWrites(service, salon, MELIKE, 'Salı uygun')
  await expect.poll(() => messageField(page).inputValue()).toBe('Buyurun, dinliyorum')
})

test('a link goes to stored addresses only, and a cancelled link can’t be sent', async () => {
  const page = await open('derya@defne.test', '/payment-links')
  const send = dialog(page, 'Ödeme Linkini Gönder')
  await button(row(page, 'Gelin saçı provası'), 'Gönder').click()
  await button(send, 'Gönder').click()
  // The service refuses this number. The dialog stays open and says so, and the same link can then
  // go out by e-mail.
  await see(send, 'Son gönderim başarısız (SMS — +90 536 000 71 99)')
  await see(send, 'Bu deneme gönderim geçmişine kaydedildi.')
  await send.getByText('Müşterinin e-posta adresine gönderilir').click()
  await send.getByLabel('Alıcı E-posta').waitFor()
  await button(send, 'Gönder').click()
  await see(page, 'Ödeme linki gönderildi — isil.tan@posta.test')
  await row(page, 'Gelin saçı provası').getByText('Işıl Tan').click()
  const detail = dialog(page, 'Ödeme Linki Detayı')
  // The failed attempt remains in the link's history, though a later one succeeded.
  await detail.getByText('Numara kullanımda değil').first().waitFor()
  await button(detail, 'Kapat').click()

  await button(page, 'Yeni Ödeme Linki').click()
  // Filled in with an amount alone, so the link has neither a customer nor a number to be sent to.
  await dialog(page, 'Yeni Ödeme Linki')
    .getByLabel(/^Tutar/)
    .fill('250')
  await button(dialog(page, 'Yeni Ödeme Linki'), 'Ödeme Linki Oluştur').click()
  await button(detail, 'Gönder').click()
  await see(send, /^Bu linkte ve bağlı müşteri kaydında kayıtlı bir telefon numarası yok/)
  // Without a stored number the SMS way is closed. The manual way, where the user passes the link
  // on, needs no address and enables the button again.
  await expect.poll(() => button(send, 'Gönder').isDisabled()).toBe(true)
  await send.getByText('Gönderim kaydı oluşturulur, linki kendiniz iletirsiniz').click()
  await button(send, 'Gönder').click()
  await detail.getByText('Manuel — -').waitFor()
  await button(detail, 'Kapat').click()

  await button(row(page, 'Gelin saçı provası'), 'İptal et').click()
  await button(page, 'Evet, İptal Et').click()
  await see(row(page, 'Gelin saçı provası'), 'İptal Edildi')
  await row(page, 'Gelin saçı provası').getByText('Işıl Tan').click()
  await see(detail, 'İptal Edildi')
  // The state was awaited first, so the missing button belongs to the cancelled link and not to a
  // dialog that is still loading.
  await expect.poll(() => button(detail, 'Gönder').count()).toBe(0)
  await button(detail, 'Kapat').click()

  const underpaid = row(page, 'Keratin bakımı')
  // A link that was paid in part can't be sent again, but it can still be cancelled.
  await expect.poll(() => button(underpaid, 'Gönder').count()).toBe(0)
  await button(underpaid, 'İptal et').waitFor()
  await underpaid.getByText('Melike Sönmez').click()
  await see(detail, 'Eksik tahsilat — link incelemeye alındı')
})

test('the owner connects a number, although its notifications fail at first', async () => {
  const page = await open('selin@ihlamur.test', '/whatsapp/connection')
  await page.getByRole('tab', { name: 'Kendi Uygulamamla Bağlan' }).click()
  const [id, token] = [page.getByLabel(/^Telefon Numarası Id/), page.getByLabel(/^Kalıcı Erişim Anahtarı/)]
  // Blanks alone must count as a missing id.
  await id.fill('  ')
  await button(page, 'Bağlan').click()
  await see(page, 'Telefon Numarası Id (PhoneNumberId) zorunludur')
  await id.fill('444555666')
  await token.fill('yanlış')
  await button(page, 'Bağlan').click()
  await see(page, 'Girilen bilgiler Meta tarafından doğrulanamadı. PhoneNumberId ve token kontrol edin.')

  // Makes the service accept the number but refuse its notifications, so the page ends up
  // connected without a subscription and offers another try.
  metaSwitches(service).single.refusesSubscription = true
  await token.fill(DEMO_ACCESS_TOKEN)
  await button(page, 'Bağlan').click()
  await see(page, 'Bildirim aboneliği yok')
  metaSwitches(service).single.refusesSubscription = false
  await button(page, 'Aboneliği Tekrar Dene').click()
  await page.getByRole('tab', { name: 'Kendi Uygulamamla Bağlan' }).click()
  // The details are entered once more after the retry. With notifications on, the tab for
  // connecting has to disappear.
  await id.fill('444555666')
  await token.fill(DEMO_ACCESS_TOKEN)
  await button(page, 'Bağlan').click()
  await see(page, 'Bildirimler açık')
  await expect.poll(() => page.getByRole('tab', { name: 'Kendi Uygulamamla Bağlan' }).count()).toBe(0)

  await button(page, 'Bağlantıyı Kes').click()
  await button(page, 'Evet, Bağlantıyı Kes').click()
  await see(page, 'WhatsApp bağlantısı kesildi')
  // Gives the staff user the module directly in the service, before the colleague's page is opened
  // and signs in.
  people.staff.moduleKeys.push('whatsapp')
  const colleague = await open('emre@ihlamur.test', '/whatsapp')
  // The colleague may open the page but can't connect a number there, and is pointed to the owner
  // instead.
  await see(colleague, 'WhatsApp hesabı bağlı değil — bağlantıyı işletme sahibi yapabilir.')
})
