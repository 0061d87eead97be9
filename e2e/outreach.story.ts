import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { campaignOutbox } from '../stand-ins/service/features/outreach/campaigns'
import {
  chatLinks,
  chatSessions,
  visitorOpens,
  visitorVerifies,
  visitorWrites,
} from '../stand-ins/service/features/outreach/chats'
import { createService } from '../stand-ins/service/service'
import { comesToRest } from './answers'
import { openOffice } from './office'
import { button, dialog, goTo, LOST_ANSWER, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant } = service.demo
/**
 * Must be called at the top level, as it registers the hooks that start the browser before the
 * tests and close it after them.
 */
const open = openOffice(service)

const BLOCKED = '0538 000 30 12'
/**
 * Three of the five people have a number, in two spellings, and one of these is blocked. The other
 * two can't get an SMS, so the page has to count 3 numbers.
 */
const PEOPLE = `Ad Soyad;Telefon;E-posta
Aslı Tekin;0538 000 20 01;asli@posta.test
Bülent Arı;+90 538 000 20 02;
Eski Müşteri;${BLOCKED};
Ceyda Ünal;;ceyda@posta.test
Deniz Ak;;`

const message = (page: Page) => page.getByLabel('Mesaj', { exact: true })

async function choose(page: Page, ...names: string[]) {
  await button(page, 'İşletmelerden seç').click()
  for (const name of names) await page.getByLabel(name, { exact: true }).check()
}

test('a campaign whose answer gets lost reaches everybody once', async () => {
  const page = await open('murat@korvanta.test', '/admin/bulk-outreach')
  await message(page).fill('Merhaba {Ad}, sorunuz varsa bekleriz.')
  // Moves the cursor back over the 25 characters of the sentence's end, to just behind `{Ad}`. The
  // link must be inserted there and not at the end of the text.
  for (let step = 0; step < ', sorunuz varsa bekleriz.'.length; step++) await message(page).press('ArrowLeft')
  await button(page, 'Görüşme Linki Ekle (opsiyonel)').click()
  const links = dialog(page, 'Görüşme Linki Ekle')
  await links.getByLabel('Başlık').fill('Ocak kampanyası')
  await button(links, 'Oluştur ve seç').click()
  await expect.poll(() => links.getByRole('radio', { name: /^Ocak kampanyası/ }).isChecked()).toBe(true)
  await button(links, 'Mesaja Ekle').click()
  // The link just made is the last one. The expected text has a space on both sides of it, which
  // is why one stands before the comma.
  const url = chatLinks(service).all.at(-1)?.url
  const text = `Merhaba {Ad} ${url} , sorunuz varsa bekleriz.`
  await expect.poll(() => message(page).inputValue()).toBe(text)
  await see(page, / · 1 SMS olarak gönderilecek/)

  await choose(page, 'Mercan Kafe', 'Pınar Gıda')
  await page
    .locator('input[type=file]')
    .setInputFiles({ name: 'fuar.csv', mimeType: 'text/csv', buffer: Buffer.from(PEOPLE) })
  await see(page, '3 numara tespit edildi')
  await see(page, /^Seçili işletme: 2 · Dosyadan: 3/)
  // The preview is the message as it will be sent, except that `{Ad}` still stands in it. It is
  // kept here for comparison with the outbox.
  const preview = await page.getByRole('region', { name: 'Önizleme' }).locator('p').innerText()

  const confirm = page.getByRole('alertdialog', { name: 'Gönderimi Onayla' })
  const send = async () => {
    await button(page, 'Gönder').click()
    // Two chosen businesses and three numbers from the file make 5. The blocked number is still
    // among them and is left out when the campaign is accepted, which gives the 4 below.
    await see(confirm, /^5 alıcıya SMS gönderilecek\./)
    await button(confirm, 'Onayla ve Gönder').click()
  }
  // The answer to the first attempt gets lost, so the page can't know whether the campaign went
  // out. It has to keep the text for a second attempt.
  service.next.drop('/admin/bulk-outreach/send')
  await send()
  await see(page, LOST_ANSWER)
  await confirm.waitFor({ state: 'detached' })
  await expect.poll(() => message(page).inputValue()).toBe(text)
  // The same campaign is sent again. One entry in the history and four messages in the outbox show
  // that the two attempts counted as one.
  await send()
  await see(page, 'Gönderim kuyruğa alındı: 4 alıcı, 1 engelli atlandı. Arka planda gönderiliyor.')
  await see(page, '✅ Gönderim Tamamlandı')
  await expect.poll(() => button(page, 'Gönder').isDisabled()).toBe(true)
  await expect.poll(() => message(page).inputValue()).toBe(text)

  const history = page.getByRole('list', { name: 'Gönderimler' }).getByRole('listitem')
  await expect
    .poll(() => history.first().innerText())
    .toMatch(/^Merhaba \{Ad\}(.|\n)*4 başarılı · 0 başarısız · 4 hedef/)
  await expect.poll(() => history.filter({ hasText: 'Merhaba {Ad}' }).count()).toBe(1)
  // Compares the whole outbox in order, the businesses before the people from the file, so a
  // message sent twice would fail here.
  expect(campaignOutbox(service).map(({ text }) => text)).toEqual(
    ['Mercan Kafe', 'Pınar Gıda', 'Aslı Tekin', 'Bülent Arı'].map(name => preview.replace('{Ad}', name)),
  )
  await page.close()
})

/** Makes the page believe that another window covers it. */
const setHidden = (page: Page, isHidden: boolean) =>
  page.evaluate(isHidden => {
    // The property is laid over the document's own one. Without `configurable`, the second call,
    // which shows the page again, would throw.
    Object.defineProperty(document, 'hidden', { configurable: true, value: isHidden })
    Object.defineProperty(document, 'visibilityState', { configurable: true, value: isHidden ? 'hidden' : 'visible' })
    // Changing the properties by hand fires no event, so the page has to be told.
    document.dispatchEvent(new Event('visibilitychange'))
  }, isHidden)

test('a visitor comes through a link and is answered', async () => {
  const page = await open('murat@korvanta.test', '/tenants')
  const menu = page.getByRole('link', { name: /^Canlı Görüşmeler/ })
  const waiting = (count: number) => menu.getByTitle(`${count} görüşme destek bekliyor`).waitFor()
  const unread = (count: number) => menu.getByTitle(`${count} görüşmede okunmamış mesaj`).waitFor()
  await waiting(1)
  await unread(1)
  const [link] = chatLinks(service).all
  if (!link) throw new Error('The demo has no link')
  // The wait is set up before the visitor comes. Once this answer is in, the page has had the
  // chance to raise an alert, and the check for none means something.
  const refreshed = page.waitForResponse(/outreach-chat\/summary/)
  const session = visitorOpens(service, link)
  await refreshed
  const alert = page.getByRole('button', { name: /Görüntülemek için tıklayın$/ })
  await expect.poll(() => alert.count()).toBe(0)
  // An opened session alone raises no alert. After the verification the visitor counts as waiting,
  // beside the one who waited from the start.
  visitorVerifies(service, session)
  await see(alert, 'Yeni canlı görüşme')
  await waiting(2)
  await alert.click()
  await see(page.getByRole('region', { name: 'Kayıtlı işletme' }), restaurant.name)

  // The path contains the session's id, so the fault hits this chat's messages and no other's.
  service.next.drop(`/admin/outreach-chat/sessions/${session.id}/messages`)
  await message(page).fill('Hoş geldiniz!')
  await message(page).press('Enter')
  await see(page, LOST_ANSWER)
  // Opening another chat in between loses neither the text nor the fact that it may have been sent.
  await page.getByRole('button', { name: /^Tolga Şen/ }).click()
  await page.getByRole('heading', { name: /^Tolga Şen/ }).waitFor()
  await page.getByRole('button', { name: /^Selin Aydın/ }).click()
  await page.getByRole('heading', { name: /^Selin Aydın/ }).waitFor()
  await expect.poll(() => message(page).inputValue()).toBe('Hoş geldiniz!')
  // Sends the kept text a second time. The service must recognise it, so that the visitor's chat
  // holds it once.
  await message(page).press('Enter')
  await expect.poll(() => message(page).inputValue()).toBe('')
  expect(session.messages.filter(({ body }) => body === 'Hoş geldiniz!')).toHaveLength(1)
  await see(page, /· Katılan: Murat Şahin/)
  // With the answer the user has joined the chat, and the number of waiting visitors falls from 2
  // back to 1.
  await waiting(1)

  // While the page is hidden, a message in the open chat must not count as read: it raises an
  // alert, and the unread chats go from 1 to 2.
  await setHidden(page, true)
  visitorWrites(service, session, 'Fiyat alabilir miyim?')
  await see(alert, 'Canlı görüşmede yeni mesaj')
  await unread(2)
  // The report that the message was read fails, and is sent again.
  service.next.answer(500, {}, `/admin/outreach-chat/sessions/${session.id}/read`)
  await setHidden(page, false)
  await unread(1)
  await page.getByRole('log').getByText('Fiyat alabilir miyim?').waitFor()

  // The alert must open the chat although the address already names it.
  await page.getByRole('tab', { name: 'Görüşme Linkleri' }).click()
  visitorWrites(service, session, 'Orada mısınız?')
  // Earlier alerts may still be on the screen. The filter passes over the one for the new chat,
  // and `last` takes the newest about a message.
  await alert.filter({ hasText: 'yeni mesaj' }).last().click()
  await page.getByRole('log').getByText('Orada mısınız?').waitFor()

  await button(page, 'Sonlandır').click()
  await button(page.getByRole('alertdialog'), 'Sonlandır').click()
  await page.getByRole('region', { name: 'Görüşme' }).getByText('Görüşme sonlandırıldı.').waitFor()
  await expect.poll(() => message(page).count()).toBe(0)
  // The view fetches the session once more. After that it is watched for longer than a polling interval.
  await comesToRest(page)
  const watchedSince = Date.now()
  const polls: string[] = []
  page.on('request', request => polls.push(request.url()))
  // The poll is used as a clock: it ends after 5.5 seconds, and its timeout of 9 seconds has to be
  // longer than that.
  await expect.poll(() => Date.now() - watchedSince, { timeout: 9000 }).toBeGreaterThan(5500)
  expect(polls.filter(address => address.includes(`/sessions/${session.id}`))).toEqual([])
  expect(chatSessions(service).get(session.id).status).toBe('closed')
  await page.close()
})

test('a chat link whose end lacks its hour is refused under the field, and ends then once it is whole', async () => {
  const page = await open('murat@korvanta.test', '/admin/outreach-chat')
  await page.getByRole('tab', { name: 'Görüşme Linkleri' }).click()
  await button(page, 'Yeni Bağlantı').click()
  const form = dialog(page, 'Yeni Görüşme Bağlantısı')
  await form.getByLabel('Başlık').fill('Fuar görüşmeleri')
  const end = form.getByLabel(/^Bitiş tarihi/)
  // Gives the field a date without a time, which must not be taken for an empty end or for
  // midnight.
  await end.fill('6.5.2099')
  const known = chatLinks(service).all.length
  await button(form, 'Oluştur').click()
  await see(form, 'Geçerli bir tarih ve saat girin.')
  // The refusal also has to put the cursor back into the field at fault.
  expect(await end.evaluate(field => field === document.activeElement)).toBe(true)
  expect(chatLinks(service).all).toHaveLength(known)

  // Adds the missing time, 10:00, by keyboard alone and leaves the date as it was typed.
  await end.press('Tab')
  await page.keyboard.type('1000')
  await button(form, 'Oluştur').click()
  await form.waitFor({ state: 'detached' })
  // The pattern leaves the last digit of the day open because the stored time may fall on another
  // date than the local one: 10:00 on 6 May at UTC+14 is still 5 May in UTC.
  expect(chatLinks(service).all.at(-1)).toMatchObject({
    title: 'Fuar görüşmeleri',
    expiresAt: expect.stringMatching(/^2099-05-0/),
  })
  await page.close()
})

test('a reseller writes to the businesses in its charge', async () => {
  const page = await open('hakan@kadikoykurye.test', '/admin/bulk-outreach')
  const asked: string[] = []
  // Collects the addresses asked for from here on, for the check at the end that this user's pages
  // don't ask for chats.
  page.on('request', request => asked.push(request.url()))
  await message(page).fill('Merhaba {Ad}')
  await choose(page, restaurant.name, 'Yıldız Kırtasiye')
  await see(page, /^4 işletmeden 4 tanesi/)
  // The history shows that the page has loaded. Without this wait, the two checks for missing
  // parts could pass on an unfinished page.
  await see(page, 'Geçmiş')
  await expect.poll(() => page.getByText('Engel Listesi', { exact: true }).count()).toBe(0)
  await expect.poll(() => button(page, 'Görüşme Linki Ekle (opsiyonel)').count()).toBe(0)

  // The restaurant leaves the reseller's charge behind the page's back, while it is still among
  // the chosen businesses.
  restaurant.resellerId = null
  const send = async () => {
    await button(page, 'Gönder').click()
    await button(page, 'Onayla ve Gönder').click()
  }
  await send()
  await see(page, /^Seçili işletmelerden en az biri yetki kapsamınız dışında\./)
  // The refusal takes the lost business out of the choice, from 2 to 1, so the second attempt can
  // go through.
  await see(page, /^Seçili işletme: 1 · Dosyadan: 0/)
  await send()
  await see(page, 'Gönderim kuyruğa alındı: 1 alıcı. Arka planda gönderiliyor.')
  // The other user saw chat counts in the menu on this page. For a reseller they must not even be
  // requested.
  await goTo(page, '/tenants')
  expect(asked.filter(address => address.includes('outreach-chat'))).toEqual([])
})
