/*
 * Runs the outreach and message account pages against a test service and works them as a user
 * would. service.next prepares the coming answer for a path: answer sets it, hold keeps it back
 * until the returned function is called, and drop loses it. It has to be called before the step
 * that sends the request. A colleague is a second client on the same service, whose writes change
 * the data behind the open page. cleanup followed by showScreen plays a user who leaves the page
 * and returns.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { cleanup, render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { createQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, openScreen, recordRequests, seeChangedFigures, showScreen, signInToDemo } from '@/testScreen'
import { Link } from '@/ui/Link'
import { chatSessions, visitorWrites } from '../../../stand-ins/service/features/outreach/chats'
import { createService } from '../../../stand-ins/service/service'
import { clientOf } from '../../../stand-ins/service/testClient'
import AdminOutreachChatPage from './AdminOutreachChatPage'

/**
 * Throws unless exactly one button has the name, so using it is a check as well.
 */
const button = (name: string) => screen.getByRole('button', { name })

test("the platform's SMS account survives a failed load and a test", async () => {
  const service = createService({ log: () => {} })
  const admin = clientOf(service, service.demo.people.admin)
  const config = '/admin/config/sms'
  const { data: before } = await admin.get(config)
  service.next.answer(503, {}, config)
  const { user } = await openScreen('/admin/sms-config', { service, person: 'admin' })
  const retry = await screen.findByRole('button', { name: 'Tekrar Dene' })
  // Without the loaded account there is nothing to save: an empty form could replace the stored
  // settings.
  expect(screen.queryByRole('button', { name: 'Kaydet' })).toBeNull()
  await user.click(retry)

  const sender = await screen.findByLabelText('Mesaj Başlığı (Gönderici Adı)')
  await user.clear(sender)
  await user.type(sender, 'YENİ AD')
  await user.type(screen.getByLabelText('Test telefonu'), '0532 000 14 52{Enter}')
  await screen.findByText(/^Son test:/)
  // The test renews the result on the page, but must leave the unsaved name in its field.
  expect(sender).toHaveProperty('value', 'YENİ AD')
  // The stored name is still the old one, so a test saves nothing from the form.
  expect((await admin.get(config)).data).toMatchObject({ msgHeader: before.msgHeader, lastTestSuccess: true })
  const { data: log } = await admin.get('/admin/config/notification-logs?type=99')
  expect(log.items).toMatchObject([{ recipientPhone: '0532 000 14 52', isSuccess: true }])

  await user.click(button('Kaydet'))
  await screen.findByText('SMS ayarları kaydedildi')
  await user.click(button('Test Gönder'))
  await screen.findAllByText('Test SMS gönderildi!')
  const { data: after } = await admin.get(config)
  // Saving the new name must not touch the password and user code, which nobody typed.
  expect(after).toMatchObject({ msgHeader: 'YENİ AD', password: before.password, userCode: before.userCode })
})

const SMS_DEFAULTS = { provider: 'Netgsm', baseUrl: 'https://api.netgsm.com.tr', timeoutSeconds: 30, isEnabled: false }
const MAIL_DEFAULTS = { smtpHost: '', smtpPort: 587, useSsl: true, isEnabled: false }

// Each row names the person, the page, the path of its settings, a field to fill in and the values
// that the first save must contain.
test.each([
  ['admin', '/admin/sms-config', '/admin/config/sms', 'Kullanıcı Kodu', SMS_DEFAULTS],
  ['admin', '/admin/email-config', '/admin/config/email', 'Kullanıcı Adı', MAIL_DEFAULTS],
  ['admin', '/admin/netsantral-config', '/admin/config/netsantral', 'Kullanıcı adı', { ringTimeoutSeconds: 20 }],
  ['reseller', '/reseller/settings', '/reseller-panel/email-config', 'SMTP Kullanıcı Adı', MAIL_DEFAULTS],
  ['owner', '/workflow-integration', '/workflow-integration/settings', 'API Key', { apiUrl: '', isActive: false }],
] as const)('%s, %s: the first account has the usual settings', async (person, page, path, label, defaults) => {
  const service = createService({ log: () => {} })
  // Collects the bodies of the PUT requests as promises. The clone leaves the request's own body
  // unread for the service.
  const sent = recordRequests(service, request => request.method === 'PUT' && request.clone().json())
  // The 404 says that no account has been set up yet, which the page must not treat as a failed
  // load.
  service.next.answer(404, {}, path)
  const { user } = await openScreen(page, { service, person })
  const field = await screen.findByLabelText(label)
  await user.type(field, '8500')
  // Saving reads the account once more.
  service.next.answer(200, '', path)
  await user.type(field, '{Enter}')
  // The array also checks the number: one press of Enter sends one PUT.
  await expect.poll(() => Promise.all(sent)).toMatchObject([defaults])
  // The typed field has another name in each kind of account, so the value is looked for among all
  // of them.
  expect(Object.values(await sent[0])).toContain('8500')
})

test('texts for one channel never reach the other, and a failed load is not shown as an empty list', async () => {
  const service = createService({ log: () => {} })
  service.next.answer(503, {}, '/admin/bulk-outreach/logs')
  service.next.answer(503, {}, '/admin/bulk-outreach/suppression')
  const { user } = await openScreen('/admin/bulk-outreach', { service, person: 'admin' })
  await screen.findByText('Gönderim geçmişi yüklenemedi.')
  await screen.findByText('Engel listesi yüklenemedi.')
  // "Nothing sent yet" would be a false statement about a history that couldn't be read.
  expect(screen.queryByText('Henüz gönderim yok.')).toBeNull()

  await user.type(screen.getByLabelText('Mesaj'), 'Merhaba')
  await user.type(screen.getByLabelText('Engellenecek hedefler'), '0532 000 14 52')
  await user.click(button('İşletmelerden seç'))
  await user.click(await screen.findByLabelText('Mercan Kafe'))
  const send = button('Gönder')
  expect(send).toHaveProperty('disabled', false)
  await user.type(screen.getByLabelText('Maksimum Gönderim (opsiyonel)'), '1.000')
  // A limit of "1.000" blocks sending, rather than being taken for 1 or 1000.
  expect(send).toHaveProperty('disabled', true)

  await user.click(screen.getByRole('tab', { name: 'E-posta' }))
  const mail = within(screen.getByRole('tabpanel'))
  // The text and the numbers to block were typed for SMS, so the fields for mail start empty.
  expect(mail.getByLabelText('Engellenecek hedefler')).toHaveProperty('value', '')
  expect(mail.getByLabelText('İçerik (HTML destekli)')).toHaveProperty('value', '')
  const history = await screen.findByRole('list', { name: 'Gönderimler' })
  expect(within(history).getAllByRole('listitem')).toHaveLength(1)
  // The chosen businesses, unlike the texts, are shared by both channels.
  expect(await mail.findByLabelText('Mercan Kafe')).toHaveProperty('checked', true)
  await user.click(screen.getByRole('tab', { name: 'SMS' }))
  expect(screen.getByLabelText('Mesaj')).toHaveProperty('value', 'Merhaba')

  // The user opens another page and comes back.
  cleanup()
  showScreen('/admin/bulk-outreach')
  await screen.findByText('1 işletme seçildi')
  const maxCount = screen.getByLabelText('Maksimum Gönderim (opsiyonel)')
  // Leaving the page keeps even the limit that can't be sent, just as it was typed.
  expect(maxCount).toHaveProperty('value', '1.000')

  // The answer comes after the page was left and opened again.
  await user.clear(maxCount)
  const release = service.next.hold('/admin/bulk-outreach/send')
  await user.click(button('Gönder'))
  await user.click(button('Onayla ve Gönder'))
  cleanup()
  showScreen('/admin/bulk-outreach')
  await screen.findByText('1 işletme seçildi')
  // The first sending has no answer yet. If the button were free here, the same campaign could go
  // out twice.
  expect(button('Gönder')).toHaveProperty('disabled', true)
  release()
  // The answer clears the selection although the page that asked for it is gone.
  await expect.poll(() => screen.queryByText('1 işletme seçildi')).toBeNull()
  // Now the button is off for another reason: the message is still there, but no recipient is
  // left.
  expect(button('Gönder')).toHaveProperty('disabled', true)
  expect(screen.getByLabelText('Mesaj')).toHaveProperty('value', 'Merhaba')
})

test('a campaign reaches those whom its question counted; recipients chosen meanwhile stay for the next one', async () => {
  const page = '/admin/bulk-outreach'
  const { service, user } = await openScreen(page, { person: 'admin' })
  await user.type(await screen.findByLabelText('Mesaj'), 'Merhaba')
  await user.click(button('İşletmelerden seç'))
  await user.click(await screen.findByLabelText('Mercan Kafe'))
  // Held back so that the question opens while the file is still being read.
  const readFile = service.next.hold(`${page}/parse`)
  await user.upload(screen.getByLabelText('CSV / Excel Yükle'), new File(['x'], 'fuar.xlsx'))
  await user.click(button('Gönder'))
  readFile()
  await screen.findByText('2 numara tespit edildi')
  // The two numbers from the file arrived after the question had opened. It keeps the 1 recipient
  // it asked about.
  expect(screen.getByRole('alertdialog').textContent).toContain('1 alıcıya SMS')

  const queue = service.next.hold(`${page}/send`)
  await user.click(button('Onayla ve Gönder'))
  cleanup()
  showScreen(page)
  await user.click(await screen.findByRole('button', { name: /^İşletmelerden seç/ }))
  // Chosen while the campaign is on its way, so it belongs to the next one.
  await user.click(await screen.findByLabelText('Defne Güzellik Salonu'))
  queue()
  await screen.findByText(/^Gönderim kuyruğa alındı: 1 alıcı/)
  // The answer may take away only what was sent. The new business and the two numbers from the
  // file were not part of it.
  expect(screen.getByLabelText('Defne Güzellik Salonu')).toHaveProperty('checked', true)
  const recipients = screen.getByText(/^Seçili işletme:/)
  expect(recipients.textContent).toContain('Dosyadan: 2')
  await user.click(button('Dosyayı kaldır'))
  expect(recipients.textContent).toContain('Dosyadan: 0')
})

test('a campaign waits until its kept businesses are listed again', async () => {
  const page = '/admin/bulk-outreach'
  const { service, user } = await openScreen(page, { person: 'admin' })
  await user.type(await screen.findByLabelText('Mesaj'), 'Merhaba')
  await user.upload(screen.getByLabelText('CSV / Excel Yükle'), new File(['x'], 'fuar.xlsx'))
  await user.click(button('İşletmelerden seç'))
  await user.click(await screen.findByLabelText('Mercan Kafe'))
  await screen.findByText('2 numara tespit edildi')

  cleanup()
  // Keeps the page from knowing its businesses after the return, while the selection and the file
  // are still remembered.
  const list = service.next.hold(`${page}/tenant-recipients`)
  showScreen(page)
  const send = await screen.findByRole('button', { name: 'Gönder' })
  // The two numbers from the file alone would be enough to send, but the chosen business would
  // then be missing without a word.
  expect(send).toHaveProperty('disabled', true)
  list()
  await expect.poll(() => send).toHaveProperty('disabled', false)
  await user.click(send)
  // Two numbers from the file and one business.
  expect(screen.getByRole('alertdialog').textContent).toContain('3 alıcıya SMS')
})

test('switching or editing a chat link keeps the title that a colleague has just changed', async () => {
  const service = createService({ log: () => {} })
  const colleague = clientOf(service, service.demo.people.admin)
  const { user } = await openScreen('/admin/outreach-chat', { service, person: 'admin' })
  await user.click(await screen.findByRole('tab', { name: 'Görüşme Linkleri' }))
  const toggle = await screen.findByRole('switch', { name: 'Yıl sonu kampanyası: aktif' })

  const links = '/admin/outreach-chat/links'
  const [link] = (await colleague.get(links)).data
  // Writes the whole link as first read, with another title.
  const write = (title: string) => colleague.put(`${links}/${link.id}`, { ...link, title })
  await write('Ocak kampanyası')
  await user.click(toggle)
  await screen.findByText('Bağlantı pasifleştirildi.')
  // Had the switch sent the link as the page first loaded it, the title would have gone back to
  // "Yıl sonu kampanyası".
  expect((await colleague.get(links)).data[0]).toMatchObject({ title: 'Ocak kampanyası', isActive: false })

  await write('Şubat kampanyası')
  // The fallback is there for the type of the index access; getAllByRole has already thrown if
  // there is no such button.
  await user.click(screen.getAllByRole('button', { name: 'Düzenle' })[0] ?? document.body)
  // The form starts from the title that is stored now.
  expect(await screen.findByLabelText('Başlık')).toHaveProperty('value', 'Şubat kampanyası')
})

test('a visitor whom a colleague has just answered isn’t answered again unseen', async () => {
  const { user, service } = await openScreen('/admin/outreach-chat', { person: 'admin' })
  await user.click(await screen.findByRole('button', { name: /Derya Aydın/ }))
  await user.type(await screen.findByLabelText('Mesaj'), 'Hayır')
  const session = chatSessions(service).getBy({ fullName: 'Derya Aydın' })
  const answer = { body: 'Evet, ekleyebilirsiniz', clientMessageId: 'x' }
  await clientOf(service, service.demo.people.admin).post(
    `/admin/outreach-chat/sessions/${session.id}/messages`,
    answer,
  )
  // The draft was written before the colleague's answer, so Enter must show that answer instead of
  // sending.
  await user.keyboard('{Enter}')
  await seeChangedFigures()
  // getByText throws if the answer isn't on the screen, so this line is an expectation too.
  within(screen.getByRole('log')).getByText(answer.body)
  // The colleague's answer is still the last message, which means that "Hayır" was not stored.
  expect(session.messages.at(-1)?.body).toBe(answer.body)
})

test('a half-written chat link stays while an alert opens its session', async () => {
  const service = await signInToDemo({ person: 'admin' })
  const [session] = chatSessions(service).all.filter(({ fullName }) => fullName === 'Derya Aydın')
  // The link stands beside the page in one router. A click changes the address while the page
  // stays mounted, as it does for an alert.
  render(
    <QueryClientProvider client={createQueryClient()}>
      <MemoryRouter>
        <Link to={`/admin/outreach-chat?session=${session?.id}`}>Yeni canlı görüşme</Link>
        <AdminOutreachChatPage />
      </MemoryRouter>
    </QueryClientProvider>,
  )
  const user = userEvent.setup()
  await user.click(screen.getByRole('tab', { name: 'Görüşme Linkleri' }))
  await user.click(button('Yeni Bağlantı'))
  await user.type(screen.getByLabelText('Başlık'), 'Fuar')
  await user.click(screen.getByText('Yeni canlı görüşme'))
  await screen.findByRole('heading', { name: /^Derya Aydın/ })
  // Opening the session must not throw away the form for the new link.
  expect(screen.getByLabelText('Başlık')).toHaveProperty('value', 'Fuar')
})

test("the next new template doesn't replace the one that is still being saved", async () => {
  const { service, user } = await openScreen('/admin/bulk-outreach', { person: 'admin' })
  const path = '/admin/bulk-outreach/templates/sms'
  const name = await screen.findByLabelText('Şablon Adı')
  await user.type(screen.getByLabelText('Mesaj'), 'Merhaba')
  await user.type(name, 'Ocak')
  // Holds the first save, so that the name can be changed before its answer comes.
  const answer = service.next.hold(path)
  await user.click(button('Kaydet'))
  await user.clear(name)
  await user.type(name, 'Mart')
  answer()
  await user.click(await screen.findByRole('button', { name: 'Kaydet' }))
  // Both must exist. Had the second save been taken as a change to the first template, "Ocak"
  // would be gone.
  await screen.findByRole('option', { name: 'Mart' })
  screen.getByRole('option', { name: 'Ocak' })
})

test('a new template that may have been saved is not saved again under a corrected name', async () => {
  const { service, user } = await openScreen('/admin/bulk-outreach', { person: 'admin' })
  const path = '/admin/bulk-outreach/templates/sms'
  await user.type(await screen.findByLabelText('Mesaj'), 'Merhaba')
  await user.type(screen.getByLabelText('Şablon Adı'), 'Ocka')
  // The answer is lost, but the service has stored the template, as the list shows later.
  service.next.drop(path)
  await user.click(button('Kaydet'))
  await screen.findByText(LOST_ANSWER)
  // Two presses of Backspace turn "Ocka" into "Oc", and the rest makes it "Ocak".
  await user.type(screen.getByLabelText('Şablon Adı'), '{Backspace>2/}ak')
  await user.click(button('Kaydet'))
  await screen.findByText(/^Önceki işlem kaydedilmiş olabilir/)
  // The second press stored nothing: the list brings the template under its first name, and there
  // is none under the corrected one.
  await screen.findByRole('option', { name: 'Ocka' })
  expect(screen.queryByRole('option', { name: 'Ocak' })).toBeNull()
})

test('a text template that a colleague has changed since it was chosen is not overwritten unseen', async () => {
  const { service, user, settled } = await openScreen('/admin/bulk-outreach', { person: 'admin' })
  const colleague = clientOf(service, service.demo.people.admin)
  const templates = '/admin/bulk-outreach/templates/sms'
  const [template] = (await colleague.get(templates)).data
  await screen.findByRole('option', { name: template.name })
  await user.selectOptions(screen.getByLabelText('Kayıtlı Şablon'), template.name)
  const name = screen.getByLabelText('Şablon Adı')
  await user.type(name, ' 2')
  // The user's own update comes first, to show that it isn't later mistaken for a colleague's
  // change.
  await user.click(button('Güncelle'))
  await screen.findByRole('option', { name: `${template.name} 2` })
  // An unsaved change, with which the form differs from the stored template when the list is
  // refreshed.
  await user.type(name, '3')
  // Waits for the page to come to rest, so that the colleague's change comes after its own
  // requests.
  await settled()
  await colleague.put(`${templates}/${template.id}`, { ...template, name: 'Yeni fiyat', message: '80 TL' })
  await user.type(screen.getByLabelText('Engellenecek hedefler'), '0532 000 14 52')
  await user.click(button('Engelle'))
  // That has also refreshed the list of templates.
  await screen.findByRole('option', { name: 'Yeni fiyat' })
  await user.click(button('Güncelle'))
  await seeChangedFigures()
  // The list already holds the colleague's version, but the form was begun from an older one.
  // Comparing with the list alone would let the update through and lose "80 TL".
  expect((await colleague.get(templates)).data[0].message).toBe('80 TL')
})

test('a chat is not ended over a message that has just arrived', async () => {
  const { service, user } = await openScreen('/admin/outreach-chat', { person: 'admin' })
  await user.click(await screen.findByRole('button', { name: /^Derya Aydın/ }))
  await user.click(await screen.findByRole('button', { name: 'Sonlandır' }))
  // The visitor writes after the question has opened, so the administrator hasn't seen this
  // message when confirming.
  visitorWrites(service, chatSessions(service).getBy({ fullName: 'Derya Aydın' }), 'Bir sorum daha var')
  const end = within(screen.getByRole('alertdialog')).getByRole('button', { name: 'Sonlandır' })
  await user.click(end)
  await seeChangedFigures()
  // The first press left the question open and the chat running. With the message now on the page,
  // the second one ends it.
  await user.click(end)
  await screen.findByText('Görüşme sonlandırıldı.')
})
