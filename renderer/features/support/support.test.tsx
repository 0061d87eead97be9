/*
 * Drives the support screens as a user would, against a service that runs inside the test. Tickets
 * and messages are often put into the service directly, to play the part of someone else acting
 * meanwhile. `service.next` decides what happens to a coming request: its answer can be dropped,
 * held back or replaced, and this has to be set up before the click that sends it. The assertions
 * then look both at the screen and at the service's own records, which show what was really
 * stored.
 */
import { screen, waitFor, within } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { SupportTicketStatus } from '@/services/enums/support'
import { unsentWork } from '@/services/keptForSession'
import { LOST_ANSWER, openScreen, readyButton, seeChangedFigures, signInToDemo } from '@/testScreen'
import {
  addMessage,
  markRead,
  openTicket,
  supportTickets,
} from '../../../stand-ins/service/features/support/supportTickets'
import { createService } from '../../../stand-ins/service/service'
import { clientOf } from '../../../stand-ins/service/testClient'
import { replyDraft } from './conversation/drafts'

/**
 * `getByRole` throws unless exactly one button matches, so each use also asserts that the button
 * is there.
 */
const button = (name: string) => screen.getByRole('button', { name })
const newTicket = { subject: 'Yazıcı', description: 'Basmıyor', category: 1, priority: 1 }

test('a ticket that another screen began is sent once, though its answer gets lost', async () => {
  const { service, user } = await openScreen('/support-tickets?newTicket=1&subject=Kasa+sorunu&category=99')
  const dialog = within(await screen.findByRole('dialog', { name: 'Yeni Destek Talebi' }))
  expect(dialog.getByLabelText('Kategori')).toHaveProperty('value', '99')
  // Subject and category came with the address, but the description is still empty.
  expect(button('Talebi Gönder')).toHaveProperty('disabled', true)
  await user.type(dialog.getByLabelText(/^Açıklama/), 'Çekmece açılmıyor')
  // The dialog must survive Escape now that it holds typed text. The steps below go on using it.
  await user.keyboard('{Escape}')

  // The service handles the request but its answer is lost, so the screen can't know that the
  // ticket exists. The second click must then lead to that ticket and not to another one.
  service.next.drop('/support/tickets')
  await user.click(button('Talebi Gönder'))
  await dialog.findByRole('alert')
  await user.click(button('Talebi Gönder'))
  await screen.findByRole('heading', { name: 'Kasa sorunu' })
  // Counted in the service, because the screen would look the same if there were two tickets.
  const sent = supportTickets(service).all.filter(({ subject }) => subject === 'Kasa sorunu')
  expect(sent.map(({ description, category }) => [description, category])).toEqual([['Çekmece açılmıyor', 99]])
})

test('Escape doesn’t lose a file of a new ticket that is still being uploaded', async () => {
  const { service, user } = await openScreen('/support-tickets?newTicket=1&subject=Yazıcı')
  const field = await screen.findByLabelText('Dosya Seç', { selector: 'input' })
  // Held back so that the upload is surely unfinished when Escape is pressed.
  service.next.hold('/support/tickets/attachments')
  await user.upload(field, new File(['x'], 'hata.pdf', { type: 'application/pdf' }))
  await user.keyboard('{Escape}')
  await screen.findByText('Yükleniyor...')
})

/** Attaches "hata.pdf" and "ekran.pdf" to a reply. The answer to the first upload comes when `arrive` is called. */
async function attachTwoFiles() {
  const service = createService({ log: () => {} })
  const { restaurant: tenant, people } = service.demo
  // Opened straight in the service, before the screen that loads it.
  const ticket = openTicket(service, { tenant, user: people.owner }, newTicket)
  const { user } = await openScreen(`/support-tickets/${ticket.id}`, { service })
  const field = await screen.findByLabelText('Dosya Seç', { selector: 'input' })
  // Has to come before the upload, or the first request could be answered at once.
  const arrive = service.next.hold('/support/tickets/attachments')
  const files = ['hata.pdf', 'ekran.pdf'].map(name => new File(['x'], name, { type: 'application/pdf' }))
  await user.upload(field, files)
  return { service, ticket, user, arrive }
}

test('the files of a reply go on uploading while the user looks at another page', async () => {
  const { user, ticket, arrive } = await attachTwoFiles()
  // Leaves the conversation while the first file is still unanswered. After the return both files
  // must be there, although the page that started them was gone in between.
  await user.click(screen.getByRole('link', { name: 'Taleplerime Dön' }))
  arrive()
  await user.click(await screen.findByText(ticket.ticketNumber))
  await screen.findByText('hata.pdf')
  await screen.findByText('ekran.pdf')
})

test('a reply’s second file isn’t sent for the user who has signed in meanwhile', async () => {
  const { service, ticket, arrive } = await attachTwoFiles()
  // The running upload counts as unsent work, listed under the name of its page.
  expect(unsentWork(() => true)).toEqual(['Destek Taleplerim'])
  // Fetched before the other user signs in, so that the test keeps hold of the first user's draft.
  const draft = replyDraft(`business ${ticket.id}`)
  await signInToDemo({ service, person: 'salonOwner' })
  // Spied on from here, after the first file's request went out, so any attachment request
  // recorded would be for the second file.
  const requests = vi.spyOn(service, 'handle')
  arrive()
  // Waiting for the upload to end matters: checked earlier, the list of requests could be empty
  // merely because the second file's turn hadn't come.
  await expect.poll(() => draft.getState().isUploading).toBe(false)
  expect(requests.mock.calls.filter(([{ url }]) => url.endsWith('/attachments'))).toEqual([])
})

test('a half-written reply outlives failing polls, and messages that arrive meanwhile count as read', async () => {
  const service = createService({ log: () => {} })
  const { restaurant: tenant, people } = service.demo
  const ticket = openTicket(service, { tenant, user: people.owner }, newTicket)
  const { user } = await openScreen(`/support-tickets/${ticket.id}`, { service })
  await user.type(await screen.findByLabelText('Yanıt'), 'Hâlâ basm')

  // Makes one refresh fail. The text typed so far must still be there, as the reply is finished
  // further down.
  service.next.answer(503, {}, `/support/tickets/${ticket.id}`)
  await user.click(button('Yenile'))
  addMessage(service, ticket, { user: people.admin }, { body: 'Yeniden başlattınız mı?' })
  await user.click(button('Yenile'))
  await screen.findByText('Yeniden başlattınız mı?')
  // One higher than the number of messages added so far: 2 after the first, 3 after the second. It
  // is read from the service, so the screen must have reported the message as read.
  await waitFor(() => expect(ticket.textsRead.tenant).toBe(2))
  addMessage(service, ticket, { user: people.admin }, { body: 'Orada mısınız?' })
  await user.click(button('Yenile'))
  await screen.findByText('Orada mısınız?')
  await waitFor(() => expect(ticket.textsRead.tenant).toBe(3))

  await user.type(screen.getByLabelText('Yanıt'), 'ıyor')
  // The reply is stored but its answer is lost. The second click must succeed without storing it
  // again, which the list of messages below proves by holding it once.
  service.next.drop(`/support/tickets/${ticket.id}/messages`)
  await user.click(button('Yanıtı Gönder'))
  await screen.findByText(LOST_ANSWER)
  await user.click(button('Yanıtı Gönder'))
  await screen.findByText('Yanıtınız gönderildi.')
  // The reply is whole, "Hâlâ basm" plus "ıyor", so neither the failed refresh nor the new
  // messages touched the draft.
  expect(ticket.messages.map(({ body }) => body)).toEqual([
    'Yeniden başlattınız mı?',
    'Orada mısınız?',
    'Hâlâ basmıyor',
  ])
  expect(screen.getByLabelText('Yanıt')).toHaveProperty('value', '')
})

test('the support team filters, takes a ticket and changes its status; its note outlives the changes of others', async () => {
  const service = createService({ log: () => {} })
  const { restaurant: tenant, people } = service.demo
  const ticket = openTicket(service, { tenant, user: people.owner }, { ...newTicket, subject: 'Mutfak yazıcısı' })
  const { user } = await openScreen('/admin/support-tickets', { service, person: 'admin' })
  await user.type(await screen.findByLabelText('Ara'), 'mutfak yaz')
  // The heading row and the single match.
  await waitFor(() => expect(screen.getAllByRole('row')).toHaveLength(2))
  await user.click(button('Temizle'))
  // The heading row and a full page of 20 tickets.
  await waitFor(() => expect(screen.getAllByRole('row')).toHaveLength(21))
  // Matched by pattern, because the button's name holds more than the ticket number.
  await user.click(screen.getByRole('button', { name: new RegExp(ticket.ticketNumber) }))

  await user.click(await screen.findByRole('button', { name: 'Bana Ata' }))
  await screen.findByText('Atanan: Murat Şahin')
  await user.type(screen.getByLabelText(/^Not/), 'Bakıyoruz')
  await user.selectOptions(screen.getByLabelText(/^Durum/), 'İşlemde')
  // Holds back the answer to the status change, which opens a gap for typing on.
  const release = service.next.hold(`/admin/support/tickets/${ticket.id}/status`)
  await user.click(await readyButton('Durumu Güncelle'))
  // The service has recorded the note by now, while the screen still waits for the answer.
  await waitFor(() => expect(ticket.statusHistory.at(-1)).toMatchObject({ note: 'Bakıyoruz' }))
  await user.type(screen.getByLabelText(/^Not/), ' yarın')
  release()
  await screen.findByText('Açık → İşlemde')
  // What was typed during the wait stays. Emptying the field on success would have lost " yarın".
  expect(screen.getByLabelText(/^Not/)).toHaveProperty('value', 'Bakıyoruz yarın')

  // A second client changes the status behind the back of the open screen, which still shows the
  // ticket as being in progress.
  const colleague = clientOf(service, people.admin)
  await colleague.patch(`/admin/support/tickets/${ticket.id}/status`, { status: SupportTicketStatus.Resolved })
  await user.selectOptions(screen.getByLabelText(/^Durum/), 'Kapatıldı')
  // This click must not overwrite the colleague's change: the screen shows what has changed, and
  // the status remains resolved. The second click, made with that knowledge, goes through.
  await user.click(button('Durumu Güncelle'))
  await seeChangedFigures()
  expect(ticket.status).toBe(SupportTicketStatus.Resolved)
  await user.click(button('Durumu Güncelle'))
  await screen.findByText('Çözüldü → Kapatıldı')
  // Nothing was typed during this change, so the note is emptied along with it.
  await waitFor(() => expect(screen.getByLabelText(/^Not/)).toHaveProperty('value', ''))
})

test('the support team neither cancels a ticket nor answers it without having read what was written meanwhile', async () => {
  const service = createService({ log: () => {} })
  const { restaurant: tenant, people } = service.demo
  const ticket = openTicket(service, { tenant, user: people.owner }, newTicket)
  // Opening an unread ticket would fetch it again, and the first message below could come with that answer.
  markRead(ticket, { user: people.admin })
  const { user } = await openScreen(`/admin/support-tickets/${ticket.id}`, { service, person: 'admin' })
  await user.selectOptions(await screen.findByLabelText(/^Durum/), 'İptal Edildi')
  // Arrives after "İptal Edildi" was chosen, so the choice was made without knowing of it.
  addMessage(service, ticket, { tenant, user: people.owner }, { body: 'Hâlâ basmıyor' })
  // As a poll does: the message then stands far below the panel.
  await user.click(button('Yenile'))
  await screen.findByText('Hâlâ basmıyor')
  // Having loaded the message isn't enough. The first click must still point out the change and
  // leave the ticket open.
  await user.click(button('Durumu Güncelle'))
  await seeChangedFigures()
  expect(ticket.status).toBe(SupportTicketStatus.Open)

  await user.type(screen.getByLabelText('Yanıt'), 'Kabloyu takın')
  // This time a member of the support team gets in first, with the opposite advice.
  addMessage(service, ticket, { user: people.admin }, { body: 'Kabloyu çıkarın' })
  await user.click(button('Yenile'))
  await screen.findByText('Kabloyu çıkarın')
  await user.click(button('Yanıtı Gönder'))
  await seeChangedFigures()
  // The business's message and the colleague's. The reply written before seeing the latter hasn't
  // been stored, and it takes the second click to send it.
  expect(ticket.messages).toHaveLength(2)
  await user.click(button('Yanıtı Gönder'))
  await screen.findByText('Yanıtınız gönderildi.')
})

test('a business doesn’t close its ticket over an answer that has just arrived', async () => {
  const service = createService({ log: () => {} })
  const { restaurant: tenant, people } = service.demo
  const ticket = openTicket(service, { tenant, user: people.owner }, newTicket)
  const { user } = await openScreen(`/support-tickets/${ticket.id}`, { service })
  await user.click(await screen.findByRole('button', { name: 'Talebi Kapat' }))
  // Comes in while the confirmation is open, and without a refresh, so the user hasn't seen it.
  addMessage(service, ticket, { user: people.admin }, { body: 'Hangi yazıcı?' })
  await user.click(button('Evet, Kapat'))
  await seeChangedFigures()
  // Asks merely that the ticket isn't closed, which leaves open what status the answer gave it.
  expect(ticket.status).not.toBe(SupportTicketStatus.Closed)
  // Confirming again, once the change has been shown, closes the ticket.
  await user.click(button('Evet, Kapat'))
  await screen.findByText('Talebiniz kapatıldı.')
})
