/*
 * Plays an employee's work in the inbox on the real screen, against a service that runs inside the
 * test. The tests change the service's records directly to act as the customer or a colleague, and
 * read the same records to see what arrived. Through `service.next` they lose, delay or replace
 * the answer to a coming request. Most of them check one of two promises: a repeated write has its
 * effect once, and a write based on an outdated view is held back until the user has seen the
 * change.
 */
import { screen, waitFor, within } from '@testing-library/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { createQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, seeChangedFigures, showScreen, signInToDemo } from '@/testScreen'
import { minutesAgo } from '../../../../stand-ins/service/days'
import { createLink, paymentLinks } from '../../../../stand-ins/service/features/payments/paymentLinks'
import {
  businessWrites,
  conversations,
  customerWrites,
} from '../../../../stand-ins/service/features/whatsapp/conversations'
import { createService } from '../../../../stand-ins/service/service'
import { threadQuery } from './conversationCache'

/**
 * Later messages with this number join the chat that openInbox has started.
 */
const MELIKE = '0534 000 31 21'

/**
 * The customer writes before the sign-in, so the first list already contains the chat. The
 * returned `conversation` is the service's own record: changing it changes what the server
 * answers, not what the screen shows.
 */
async function openInbox() {
  const service = createService({ log: () => {} })
  // Two minutes lie well beyond the 5 seconds within which an answer counts as the menu bot's. A
  // colleague's answer in the tests is therefore taken for an employee's.
  const conversation = customerWrites(service, service.demo.salon, MELIKE, 'Orada mısınız?', minutesAgo(2))
  await signInToDemo({ service, person: 'salonOwner' })
  const queryClient = createQueryClient()
  const user = showScreen('/whatsapp', queryClient)
  return { user, service, conversation, queryClient, row: await screen.findByRole('button', { name: /Melike Sönmez/ }) }
}

/**
 * Waits for the message inside the log, because the row in the list can show the same text as its
 * preview. Only then do the writes have a loaded thread to refer to.
 */
async function openConversation() {
  const inbox = await openInbox()
  await inbox.user.click(inbox.row)
  await within(await screen.findByRole('log')).findByText('Orada mısınız?')
  return inbox
}

test('an answer whose confirmation got lost outlives a look at another chat, and goes out once', async () => {
  const { user, service, conversation } = await openConversation()
  // Marking as read also sends a request. It has to be through, or the loss set up next could hit
  // it instead of the message.
  await waitFor(() => expect(conversation.unreadCount).toBe(0))
  // The service carries out the request and only its answer gets lost: the message exists, but the
  // screen can't know.
  service.next.drop('/whatsapp')
  await user.type(screen.getByLabelText('Mesaj'), 'Buradayız{Enter}')
  await screen.findByText(LOST_ANSWER)
  await user.click(screen.getByRole('button', { name: /Aslıhan Toprak/ }))
  // The other chat has a draft of its own, so nothing of the unsent text may show up here.
  expect(await screen.findByLabelText('Mesaj')).toHaveProperty('value', '')
  await user.click(screen.getByRole('button', { name: /Melike Sönmez/ }))
  expect(await screen.findByLabelText('Mesaj')).toHaveProperty('value', 'Buradayız')
  // The same text goes out a second time. The service must recognize the repeated write, as the
  // count below shows.
  await user.type(screen.getByLabelText('Mesaj'), '{Enter}')
  await waitFor(() => expect(screen.getByLabelText('Mesaj')).toHaveProperty('value', ''))
  expect(conversation.messages.filter(({ body }) => body === 'Buradayız')).toHaveLength(1)
})

test('messages don’t count as read while the window is hidden', async () => {
  // Must be in place before the chat is opened, as opening it would otherwise mark the message as
  // read.
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  // Registered at once, so that the getter is also restored when an expectation fails.
  onTestFinished(() => hidden.mockRestore())
  const { conversation } = await openConversation()
  expect(conversation.unreadCount).toBe(1)
  hidden.mockReturnValue(false)
  // Changing the mocked value fires no event, so the test sends the one a browser would.
  document.dispatchEvent(new Event('visibilitychange'))
  await waitFor(() => expect(conversation.unreadCount).toBe(0))
})

test('when the server closes the window, the text waits and a template takes its place', async () => {
  const { user, service, conversation } = await openConversation()
  // Only the server knows that the window has ended. The screen still offers the field, so the
  // refusal comes as the answer to the message.
  conversation.customerWindowExpiresAt = new Date().toISOString()
  await user.type(screen.getByLabelText('Mesaj'), 'Yarın görüşürüz{Enter}')
  const dialog = await screen.findByRole('dialog', { name: 'Onaylı Şablon Gönder' })
  await user.click(await within(dialog).findByRole('button', { name: /randevu_hatirlatma/ }))
  const send = within(dialog).getByRole('button', { name: 'Şablonu Gönder' })
  // The button is checked before each value is typed, so it has to stay disabled until the third
  // and last one is filled in. Index 0 belongs to the field {{1}}.
  for (const [index, value] of ['Melike', 'boş', ' Salı '].entries()) {
    expect(send).toHaveProperty('disabled', true)
    await user.type(within(dialog).getByLabelText(new RegExp(`^\\{\\{${index + 1}\\}\\}`)), value)
  }
  // The first value appears as typed and the third without its spaces. The second isn't part of
  // this text.
  const sent = 'Merhaba Melike, randevunuz Salı günü.'
  service.next.drop(`/whatsapp/conversations/${conversation.id}/template`)
  await user.click(send)
  // The conversation behind the dialog answers whether the message was sent.
  await within(screen.getByRole('log')).findByText(sent)
  // The dialog is still open after the lost answer. The second press reports success, yet the
  // service holds the message once.
  await user.click(send)
  await screen.findByText('Şablon mesajı gönderildi')
  expect(conversation.messages.filter(({ body }) => body === sent)).toHaveLength(1)
  // The refreshed data have now told the screen as well that the window is closed.
  await screen.findByText(/^24 saatlik yanıt penceresi kapandı/)
})

test('a new payment link is created and sent once, although both answers get lost', async () => {
  const { user, service, conversation } = await openConversation()
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }))
  await press('Ödeme Linki')
  await press('Yeni Ödeme Linki Oluştur')
  await user.type(screen.getByLabelText(/^Tutar/), '1750')
  // First loss: the link is created, but the form doesn't hear of it and stays open for another
  // press.
  service.next.drop('/payment-links')
  await press('Ödeme Linki Oluştur')
  await screen.findByText(LOST_ANSWER)
  // Second loss: this time the creation is confirmed, and the answer to sending the link gets
  // lost.
  service.next.drop('/whatsapp/send-payment-link')
  await press('Ödeme Linki Oluştur')
  // The link now stands in the dialog's list. It is sent from there, so a different button repeats
  // the write that the form began.
  const link = (await screen.findByText(/^₺?1\.750/)).closest('li') as HTMLElement
  await screen.findByText(LOST_ANSWER)
  await user.click(within(link).getByRole('button', { name: 'Gönder' }))
  await screen.findByText('Ödeme linki WhatsApp üzerinden gönderildi')
  const created = paymentLinks(service.demo.salon).all.filter(({ amount }) => amount === 1750)
  expect(created).toHaveLength(1)
  // The check above makes sure that there is a link. Without one, the empty fallback would match
  // every message with a text.
  expect(conversation.messages.filter(({ body }) => body?.includes(created[0]?.paymentUrl ?? ''))).toHaveLength(1)
})

test('a dialog stays open when a colleague archives its conversation', async () => {
  const { user, conversation, queryClient } = await openConversation()
  await user.click(screen.getByRole('button', { name: 'Onaylı şablon gönder' }))
  await screen.findByRole('dialog')
  conversation.isArchived = true
  // Fetches the list without the archived chat, as if the colleague's change had just reached this
  // screen.
  await queryClient.refetchQueries()
  // The selector looks at list rows only: the heading of the open chat still shows the name.
  await waitFor(() => expect(screen.queryByText('Melike Sönmez', { selector: 'li *' })).toBeNull())
  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Vazgeç' }))
  // Only closing the dialog lets the pane go. The hint for an empty selection then takes its
  // place.
  await screen.findByText('Görüntülemek için soldan bir sohbet seçin')
})

test('a conversation is archived before its messages are loaded', async () => {
  const { user, service, conversation, row } = await openInbox()
  // Holds the messages back until the returned function is called, so the press on the archive
  // button below meets a chat whose thread isn't loaded.
  const load = service.next.hold(`/whatsapp/conversations/${conversation.id}/messages`)
  await user.click(row)
  await user.click(screen.getByRole('button', { name: 'Arşivle' }))
  load()
  await screen.findByText('Sohbet arşivlendi')
})

test('a conversation is not archived over a message that has just arrived', async () => {
  const { user, service, conversation } = await openConversation()
  // Reaches the service alone. The thread on the screen still ends with the older message, so the
  // write refers to that one.
  customerWrites(service, service.demo.salon, MELIKE, 'Bir şey daha')
  await user.click(screen.getByRole('button', { name: 'Arşivle' }))
  await seeChangedFigures()
  expect(conversation.isArchived).toBe(false)
  // The new message has been shown in the meantime. The same press now refers to it and goes
  // through.
  await user.click(screen.getByRole('button', { name: 'Arşivle' }))
  await screen.findByText('Sohbet arşivlendi')
})

test('a message that a colleague has just answered isn’t answered again unseen', async () => {
  const { user, service, conversation, queryClient } = await openConversation()
  // Also if the last refresh of the messages on the screen has failed.
  service.next.answer(500, {}, `/whatsapp/conversations/${conversation.id}/messages`)
  // The refetch fails, but the query keeps its earlier messages. They are still on the screen and
  // must still count as what the user has seen.
  await queryClient.refetchQueries(threadQuery(conversation.id))
  await user.type(screen.getByLabelText('Mesaj'), 'Bugün doluyuz')
  // Comes after the typing and before Enter, the moment in which two colleagues would answer the
  // same question.
  businessWrites(conversation, { body: 'Saat 15:00 uygun' })
  await user.keyboard('{Enter}')
  await seeChangedFigures()
  await within(screen.getByRole('log')).findByText('Saat 15:00 uygun')
  // The user's text hasn't been sent: the colleague's answer is still the last message.
  expect(conversation.messages.at(-1)?.body).toBe('Saat 15:00 uygun')
  await user.keyboard('{Enter}')
  await waitFor(() => expect(screen.getByLabelText('Mesaj')).toHaveProperty('value', ''))
  // Only colleagues' messages hold back the next one, even if the thread lacks the user's own.
  await within(screen.getByRole('log')).findByText('Bugün doluyuz')
  // Takes the user's own message out of the cached thread, as if it hadn't arrived there yet. The
  // composer remembers its text and skips it in the server's thread too, so both sides end with
  // the colleague's answer and the next text goes out.
  queryClient.setQueryData(
    threadQuery(conversation.id).queryKey,
    thread => thread && { ...thread, rows: thread.rows.filter(({ body }) => body !== 'Bugün doluyuz') },
  )
  await user.keyboard('Yarın gelin{Enter}')
  await waitFor(() => expect(conversation.messages.at(-1)?.body).toBe('Yarın gelin'))
})

test('an answer goes out before the messages are loaded, and after a text of the menu bot', async () => {
  const { user, service, conversation, row } = await openInbox()
  const load = service.next.hold(`/whatsapp/conversations/${conversation.id}/messages`)
  await user.click(row)
  // With the thread still held back, there is no seen message to compare, and the answer must go
  // out all the same.
  await user.type(screen.getByLabelText('Mesaj'), 'Buradayız{Enter}')
  await waitFor(() => expect(conversation.messages.at(-1)?.body).toBe('Buradayız'))
  load()
  await within(await screen.findByRole('log')).findByText('Buradayız')
  // The customer's message is dated one second back, so the reply that follows falls within the 5
  // seconds of the menu bot. It doesn't count as a colleague's, and the user's next text isn't
  // held back.
  customerWrites(service, service.demo.salon, MELIKE, 'İletişim', new Date(Date.now() - 1000).toISOString())
  businessWrites(conversation, { body: 'Mesajınızı bırakın' })
  await user.type(screen.getByLabelText('Mesaj'), 'Arıyorum{Enter}')
  await waitFor(() => expect(conversation.messages.at(-1)?.body).toBe('Arıyorum'))
})

test('a customer gets neither a template nor a new payment link from two colleagues', async () => {
  const { user, service, conversation, queryClient } = await openConversation()
  await user.click(screen.getByRole('button', { name: 'Onaylı şablon gönder' }))
  await user.click(await screen.findByRole('button', { name: /randevu_hatirlatma/ }))
  for (const field of screen.getAllByLabelText(/^\{\{/)) await user.type(field, 'Salı')
  // The template is filled in but not sent when the colleague answers, so the press on the button
  // rests on an outdated thread.
  businessWrites(conversation, { body: 'Salı bekliyoruz' })
  await user.click(screen.getByRole('button', { name: 'Şablonu Gönder' }))
  await seeChangedFigures()
  expect(conversation.messages.at(-1)?.body).toBe('Salı bekliyoruz')
  await user.click(screen.getByRole('button', { name: 'Vazgeç' }))

  await user.click(screen.getByRole('button', { name: 'Ödeme Linki' }))
  // Waits until no query is running. The colleague's link must come after the dialog has loaded
  // its data, or the user would already have seen it.
  await expect.poll(() => queryClient.isFetching()).toBe(0)
  await user.click(screen.getByRole('button', { name: 'Yeni Ödeme Linki Oluştur' }))
  await user.type(screen.getByLabelText(/^Tutar/), '1750')
  createLink(service.demo.salon, { amount: 1750, customerId: 'melike' })
  await user.click(screen.getByRole('button', { name: 'Ödeme Linki Oluştur' }))
  await seeChangedFigures()
  // The one link is the colleague's. The user's own attempt for the same amount created none.
  expect(paymentLinks(service.demo.salon).all.filter(({ amount }) => amount === 1750)).toHaveLength(1)
})

test('older messages and further conversations are fetched when the user asks for them', async () => {
  const { user, service } = await openConversation()
  await user.click(await screen.findByRole('button', { name: /Aslıhan Toprak/ }))
  const log = await screen.findByRole('log')
  // Each press loads a page of 50 on top of the first. The second press needs more than 100
  // messages in this chat, and the check below at most 150.
  for (const _ of [1, 2]) await user.click(await within(log).findByRole('button', { name: /^Daha eski/ }))
  // Looks for both labels, because the button changes its text while loading. It is gone only when
  // everything is loaded.
  await waitFor(() => expect(within(log).queryByRole('button', { name: /^(Daha eski|Yükleniyor)/ })).toBeNull())
  await user.click(screen.getByRole('button', { name: 'Daha fazla sohbet yükle' }))
  // The list leaves out archived chats here, so they don't belong in the expected number. The line
  // with the count replaces the button only when no chat is left to load.
  const total = conversations(service.demo.salon).all.filter(({ isArchived }) => !isArchived).length
  await screen.findByText(`${total} / ${total} sohbet`)
})
