/*
 * Drives the store's screens as a user would, against a service whose records the test can reach.
 * Tests change those records directly to play a shopper or colleague who acts while the screen
 * shows older data, and use service.next to delay or lose answers. What they protect is shared: an
 * action based on outdated data stops and shows the change, pressing again carries it out, and
 * typed text survives. Path settings on service.next must be made before the click that sends the
 * request.
 */
import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { InvoiceStatus, OrderStatus } from '@/services/enums/documents'
import { CustomerTicketStatus, DiscountType, ReturnRequestType } from '@/services/enums/store'
import { LOST_ANSWER, openScreen, readyButton, seeChangedFigures } from '@/testScreen'
import { formatLira } from '@/utils/money'
import { DEMO_SHOP, shopLines } from '../../../stand-ins/service/demo/store'
import {
  customerTickets,
  openTicket,
  productQuestions,
  productReviews,
  shopperWrites,
} from '../../../stand-ins/service/features/store/care'
import { shopCodes } from '../../../stand-ins/service/features/store/discountCodes'
import { payoutAccountOf } from '../../../stand-ins/service/features/store/payoutAccount'
import { shopperAsksForReturn } from '../../../stand-ins/service/features/store/returnRequests'
import { shopperOrders, shopperPays } from '../../../stand-ins/service/features/store/shopOrders'
import { invoices } from '../../../stand-ins/service/features/trade/invoices'
import { createService } from '../../../stand-ins/service/service'
import { clientOf } from '../../../stand-ins/service/testClient'

/**
 * Looks at once and throws if there is no match or more than one, so the button must already be on
 * the screen. A string must match the whole name.
 */
const button = (name: string | RegExp) => screen.getByRole('button', { name })

test('the order that was pressed last is cancelled, although the customer of another one is still being read', async () => {
  const service = createService({ log: () => {} })
  const { restaurant, people } = service.demo
  const owner = clientOf(service, people.owner)
  const orders = [1, 2].map(count =>
    shopperOrders(service, restaurant, shopLines(restaurant, { [DEMO_SHOP.soap]: count })),
  )
  for (const order of orders) {
    // An order must be approved before it is sent. The stock document is read from the order after
    // this loop, because the invoice is made from it.
    for (const step of ['approve', 'ship']) await owner.post(`/orders/${order.id}/${step}`)
    const { stockDocumentId } = order
    await owner.post('/invoices/from-stock-document', { stockDocumentId, invoiceDate: '2026-12-01' })
  }
  const { user } = await openScreen('/online-orders', { service })
  // Set before either press, so that a customer is still being read when the second order is
  // chosen.
  const release = service.next.hold('/customers/')
  for (const { orderNo } of orders) {
    const row = within(await screen.findByRole('row', { name: new RegExp(orderNo) }))
    await user.click(row.getByRole('button', { name: 'İptal Et' }))
  }
  // The delayed customer arrives after the second press and must not turn the dialog back to the
  // first order.
  release()
  await user.click(await screen.findByRole('button', { name: 'Evet, İkisi Birden İptal Et' }))
  await screen.findByText('Sipariş ve fatura birlikte iptal edildi')
  // These are the service's own records, so they show which order was really cancelled, not what
  // the screen claims.
  expect(orders.map(({ status }) => status)).toEqual([OrderStatus.Shipped, OrderStatus.Cancelled])
  // The invoices were made in the order of the loop, so the last one belongs to the second order.
  expect(invoices(restaurant).all.at(-1)?.status).toBe(InvoiceStatus.Cancelled)
})

test('the next order is approved while the first one waits for its answer, which is told though its row has left the list', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const [first, second] = [1, 2].map(count =>
    shopperOrders(service, restaurant, shopLines(restaurant, { [DEMO_SHOP.soap]: count })),
  )
  const { user } = await openScreen('/online-orders', { service })
  const stepOf = async (order: typeof first, name: string) =>
    within(await screen.findByRole('row', { name: new RegExp(order?.orderNo ?? '') })).getByRole('button', { name })
  // With this filter an approved order leaves the list, which takes away the row that is waiting
  // for its answer.
  await user.selectOptions(await screen.findByLabelText('Durum'), 'Beklemede')
  // Just the answer is held back: the order itself is approved, as its missing row and its next
  // step show further down.
  const release = service.next.hold(`/orders/${first?.id}/approve`)
  await user.click(await stepOf(first, 'Onayla'))
  await user.click(await stepOf(second, 'Onayla'))
  // The message must appear exactly once here, for the second order; findByText would fail on two.
  await screen.findByText('Sipariş onaylandı')
  await waitFor(() => expect(screen.queryByText(first?.orderNo ?? '')).toBeNull())

  await user.selectOptions(screen.getByLabelText('Durum'), 'Tüm Durumlar')
  // The row already offers the next step, but it stays locked until the answer to the approval has
  // arrived.
  expect(await stepOf(first, 'Gönder')).toHaveProperty('disabled', true)
  release()
  // The second message is the one for the first order, whose row had left the list in the
  // meantime.
  await waitFor(() => expect(screen.getAllByText('Sipariş onaylandı')).toHaveLength(2))
})

test('a partial refund whose answer got lost is shown before it can be sent again', async () => {
  const service = createService({ log: () => {} })
  const { restaurant, people } = service.demo
  // A partial refund is offered for card payments alone, hence the card here and the payment
  // below. Two products make sure that the requested line is only a part of the order.
  const order = shopperOrders(
    service,
    restaurant,
    shopLines(restaurant, { [DEMO_SHOP.soap]: 2, [DEMO_SHOP.pasta]: 4 }),
    {
      card: true,
    },
  )
  shopperPays(restaurant, order)
  const owner = clientOf(service, people.owner)
  for (const step of ['approve', 'ship', 'deliver']) await owner.post(`/orders/${order.id}/${step}`)
  // One of the two pieces in the first line, so the estimate has to split a line as well as the
  // order.
  const { id } = shopperAsksForReturn(restaurant, order, { [order.lines[0]?.productName ?? '']: 1 })
  const { user } = await openScreen('/order-return-requests', { service })

  const card = (await screen.findByText(`#${order.orderNo}`)).closest('li') ?? document.body
  // Other requests on the screen can have a button of the same name, so the search stays within
  // this order's card.
  await user.click(within(card).getByRole('button', { name: 'Onayla' }))
  await user.click(await screen.findByRole('button', { name: 'Yalnız müşterinin talep ettiği satırlar' }))
  await screen.findByText('1 satır seçili — KISMİ iade.')
  // Without a chosen line, the button must not read like an approval of the whole order.
  for (const line of screen.getAllByRole<HTMLInputElement>('checkbox')) if (line.checked) await user.click(line)
  expect(button('Kısmi İadeyi Onayla')).toHaveProperty('disabled', true)
  // Pressing it again restores the requested lines after all of them were unticked.
  await user.click(button('Yalnız müşterinin talep ettiği satırlar'))
  // Read before sending, because the dialog changes once the request is no longer pending.
  const estimate = screen.getByText('Tahmini iade:').textContent
  // The service carries out the approval and only the answer is lost. The screen can't know this,
  // so it must read the request again instead of offering to send a second refund.
  service.next.drop(`/order-return-requests/${id}/approve`)
  await user.click(button('Kısmi İadeyi Onayla'))
  await screen.findByText('Talep artık beklemede değil: Onaylandı.')
  // The pattern fits both the full and the partial approval button, so neither wording may be left
  // enabled.
  expect(within(screen.getByRole('dialog')).getByRole('button', { name: /Onayla$/ })).toHaveProperty('disabled', true)

  const { items } = (await owner.get('/marketplace-payout/payments?pageSize=100')).data
  const { refunded } = items.find(({ orderNo }: { orderNo: string }) => orderNo === order.orderNo)
  // The estimate shown beforehand must equal what the service really refunded, not just come
  // close.
  expect(estimate).toBe(`Tahmini iade: ${formatLira(refunded)}`)
})

test('an order that has just been sent isn’t cancelled unseen', async () => {
  const service = createService({ log: () => {} })
  const { restaurant, people } = service.demo
  const order = shopperOrders(service, restaurant, shopLines(restaurant, { [DEMO_SHOP.soap]: 2 }))
  const owner = clientOf(service, people.owner)
  await owner.post(`/orders/${order.id}/approve`)
  shopperAsksForReturn(restaurant, order, {}, { type: ReturnRequestType.Cancel })
  const { user } = await openScreen('/order-return-requests', { service })
  const card = (await screen.findByText(`#${order.orderNo}`)).closest('li') ?? document.body
  await user.click(within(card).getByRole('button', { name: 'Onayla' }))
  const approve = within(await screen.findByRole('dialog')).getByRole('button', { name: 'Onayla' })
  // The button is locked at first; the order must not be sent until it can be pressed, or the
  // screen might already know the new status.
  await waitFor(() => expect(approve).toHaveProperty('disabled', false))
  await owner.post(`/orders/${order.id}/ship`)
  // The user has seen an approved order, but it was sent a moment ago. This press must therefore
  // change nothing except what is shown.
  await user.click(approve)
  await seeChangedFigures()
  expect(order.status).toBe(OrderStatus.Shipped)
  // The new status is on the screen now, so the same press counts as an informed decision and goes
  // through.
  await user.click(approve)
  await waitFor(() => expect(order.status).toBe(OrderStatus.Cancelled))
})

test('a half-written reply survives newer tickets, and a ticket that was closed meanwhile', async () => {
  const { user, service, settled } = await openScreen('/customer-support-tickets')
  const { restaurant } = service.demo
  const ticket = customerTickets(restaurant).getBy({ subject: 'Şişe kırık geldi' })
  await user.click(await screen.findByText(ticket.ticketNo))
  const reply = await screen.findByLabelText(/^Yanıtınız/)
  await user.type(reply, 'Yenisini gönderdik')
  // Enough newer tickets to push the open one off the first page. Its row disappears, but the
  // conversation and the draft must stay.
  for (let index = 0; index < 25; index++) openTicket(restaurant, { subject: `Soru ${index}` }, 'Merhaba')
  await settled()
  await user.click(await readyButton('Yenile'))
  await screen.findAllByText(/^Soru /)
  expect(screen.queryByRole('button', { name: new RegExp(ticket.subject) })).toBeNull()
  // Closed behind the screen's back, so the refusal comes on sending. The draft must still be
  // there afterwards, since the user may want to copy it.
  ticket.status = CustomerTicketStatus.Closed
  await user.click(button('Gönder'))
  await screen.findByText(/^Bu talep kapatıldığı için yanıt yazılamaz/)
  expect(screen.getByLabelText(/^Yanıtınız/)).toHaveProperty('value', 'Yenisini gönderdik')
})

test('a reply whose answer got lost reaches the shopper once; their next words come with “Yenile”, and hold no reply back', async () => {
  const { user, service, settled } = await openScreen('/customer-support-tickets')
  const ticket = customerTickets(service.demo.restaurant).getBy({ subject: 'Şişe kırık geldi' })
  await user.click(await screen.findByText(ticket.ticketNo))
  await user.type(await screen.findByLabelText(/^Yanıtınız/), 'Yenisini gönderdik')
  // The message is stored although its answer is lost, so a plain second attempt would send it
  // twice.
  service.next.drop(`/customer-support-tickets/${ticket.id}/messages`)
  await user.click(button('Gönder'))
  // The selector looks for the message in the conversation, not for the same words in the reply
  // field.
  await screen.findByText('Yenisini gönderdik', { selector: 'p' })
  // The user can't tell whether the first attempt worked and presses again. They are told that the
  // reply was sent, yet the ticket must hold it once.
  await user.click(button('Gönder'))
  await screen.findByText('Yanıt gönderildi.')
  expect(ticket.messages.filter(({ message }) => message === 'Yenisini gönderdik')).toHaveLength(1)

  await user.type(screen.getByLabelText(/^Yanıtınız/), 'Yarın gelir')
  // Written while the next reply is already being typed. After the refresh these words count as
  // read, so the reply goes out at the first press.
  shopperWrites(ticket, 'Ne zaman gelir?')
  await settled()
  await user.click(await readyButton('Yenile'))
  await waitFor(() => expect(screen.getAllByText(/Ne zaman gelir/)).toHaveLength(2))
  const row = within(button(new RegExp(ticket.subject)))
  await waitFor(() => expect(row.queryByTitle(/okunmamış/)).toBeNull())
  await user.click(button('Gönder'))
  await waitFor(() => expect(ticket.messages.at(-1)?.message).toBe('Yarın gelir'))
})

test('a ticket is neither closed over an unread message, nor answered or given another status by two colleagues', async () => {
  const { user, service } = await openScreen('/customer-support-tickets')
  const ticket = customerTickets(service.demo.restaurant).getBy({ subject: 'Şişe kırık geldi' })
  await user.click(await screen.findByText(ticket.ticketNo))
  const status = await screen.findByRole('combobox', { name: 'Talep durumu' })
  // The user hasn't seen this message, so closing the ticket now would pass over it.
  shopperWrites(ticket, 'Hâlâ çalışmıyor')
  await user.selectOptions(status, String(CustomerTicketStatus.Closed))
  await seeChangedFigures()
  expect(ticket.status).not.toBe(CustomerTicketStatus.Closed)

  await user.type(screen.getByLabelText(/^Yanıtınız/), 'Yarın göndeririz')
  // A colleague answers while this reply is being typed. The first press must show their message
  // rather than add a second answer.
  shopperWrites(ticket, 'Bugün gönderdik', { senderType: 1 })
  await user.click(button('Gönder'))
  await seeChangedFigures()
  expect(ticket.messages.at(-1)?.message).toBe('Bugün gönderdik')

  ticket.status = CustomerTicketStatus.InProgress
  await user.selectOptions(status, String(CustomerTicketStatus.Open))
  await seeChangedFigures()
  // The field drops the user's choice and shows the colleague's status, so that the next choice
  // starts from what is stored.
  expect(status).toHaveProperty('value', String(CustomerTicketStatus.InProgress))
  expect(ticket.status).toBe(CustomerTicketStatus.InProgress)

  // Nothing has changed since the last warning, so closing works without another one.
  await user.selectOptions(status, String(CustomerTicketStatus.Closed))
  await screen.findByText('Talep güncellendi.')
})

test('a ticket can’t be closed while a reply to it is still being sent', async () => {
  const { user, service } = await openScreen('/customer-support-tickets')
  const ticket = customerTickets(service.demo.restaurant).getBy({ subject: 'Şişe kırık geldi' })
  await user.click(await screen.findByText(ticket.ticketNo))
  await user.type(await screen.findByLabelText(/^Yanıtınız/), 'Yenisini gönderdik')
  // Keeps the reply under way while the status is changed. The beginning of the path is enough to
  // match, so requests below the ticket are covered too.
  const release = service.next.hold(`/customer-support-tickets/${ticket.id}`)
  await user.click(button('Gönder'))
  await user.selectOptions(screen.getByLabelText('Talep durumu'), String(CustomerTicketStatus.Closed))
  release()
  await screen.findByText('Yanıt gönderildi.')
  // The reply sets this status. Had the choice of "closed" been sent as well, the ticket would
  // have ended up closed.
  expect(ticket.status).toBe(CustomerTicketStatus.Answered)
})

test('a reply to a review survives the late answer of the one before, another filter, newer reviews, a lost page and a colleague’s reply', async () => {
  const service = createService({ log: () => {} })
  const reviews = productReviews(service.demo.restaurant)
  // Dates far in the future put these reviews ahead of the demo data. The later ones, dated a day
  // after, come before Aylin and Burak.
  const add = (displayName: string, day: number) => reviews.add({ displayName, createdAt: `2099-01-0${day}T12:00:00Z` })
  const [first, second] = [add('Aylin', 1), add('Burak', 1)]
  const { user, settled } = await openScreen('/product-reviews', { service })
  const write = async (name: string, text: string) => {
    const card = (await screen.findByText(name)).closest('li') ?? document.body
    await user.click(within(card).getByRole('button', { name: 'Yanıtla' }))
    await user.type(screen.getByLabelText(/^Yanıtınız/), text)
  }
  await write('Aylin', 'Teşekkürler')
  // The answer for the first review comes when the second is already being written; it must not
  // close or empty that other field.
  const answer = service.next.hold(`/product-reviews/${first.id}/reply`)
  await user.click(button('Yanıtı Yayınla'))
  await write('Burak', 'Yine bekleriz')
  answer()
  await screen.findByText(/^Yanıt (yayınlandı|güncellendi)/)
  await user.click(button('Yanıtsız'))
  // Opening the same review under another filter must bring the draft back, so the mark is added
  // to the earlier text and gives "Yine bekleriz!".
  await write('Burak', '!')
  // Pushes the review off the first page while its draft is open.
  for (let index = 0; index < 25; index++) add(`Yeni ${index}`, 2)
  await settled()
  await user.click(await readyButton('Yenile'))
  await screen.findByText('Yeni 9')
  // The next page can't be loaded, and the error must not take the reply field away with the list.
  service.next.lose('/product-reviews')
  await user.click(button('Sonraki sayfa'))
  await screen.findByText(/^Sunucuya ulaşılamadı/)
  expect(screen.getByLabelText(/^Yanıtınız/)).toHaveProperty('value', 'Yine bekleriz!')
  // A colleague was faster. Publishing now would overwrite their reply, so the first press shows
  // it instead.
  second.tenantReply = 'Sağ olun'
  await user.click(button('Yanıtı Yayınla'))
  await seeChangedFigures()
  await screen.findByText('Sağ olun')
  expect(second.tenantReply).toBe('Sağ olun')
  // The button's new name tells the user that a reply exists, which makes overwriting it a
  // deliberate step.
  await user.click(button('Yanıtı Güncelle'))
  await waitFor(() => expect(second.tenantReply).toBe('Yine bekleriz!'))
})

test('an answer to a question doesn’t publish what a colleague has taken down meanwhile', async () => {
  const service = createService({ log: () => {} })
  const question = productQuestions(service.demo.restaurant).add({
    question: 'Kokusu var mı?',
    answer: 'Evet',
    isApproved: true,
    isPublished: true,
    createdAt: '2099-01-01T12:00:00Z',
  })
  const { user } = await openScreen('/product-questions', { service })
  // Narrows the list to published questions, the state in which the user opens this one.
  await user.click(await screen.findByRole('button', { name: 'Vitrinde' }))
  const card = (await screen.findByText(question.question)).closest('li') ?? document.body
  await user.click(within(card).getByRole('button', { name: 'Yanıtı Düzenle' }))
  // The field starts with the stored answer, so the typed words are added to "Evet".
  await user.type(screen.getByLabelText(/^Yanıtınız/), ', hafif')
  // The form was opened while the question was published. Sending that old state along with the
  // new text would put it back in the shop.
  question.isPublished = false
  await user.click(button('Yanıtı Kaydet'))
  await seeChangedFigures()
  await user.click(button('Yanıtı Kaydet'))
  await waitFor(() => expect(question.answer).toBe('Evet, hafif'))
  // The second press saves the text, and the question must stay down as the colleague left it.
  expect(question.isPublished).toBe(false)
})

test('an answer whose publishing got no answer can be taken down again at once', async () => {
  const service = createService({ log: () => {} })
  const createdAt = '2099-01-01T12:00:00Z'
  const question = productQuestions(service.demo.restaurant).add({ question: 'Kokusu var mı?', createdAt })
  const { user } = await openScreen('/product-questions', { service })
  const card = (await screen.findByText(question.question)).closest('li') ?? document.body
  await user.click(within(card).getByRole('button', { name: 'Yanıtla' }))
  await user.type(screen.getByLabelText(/^Yanıtınız/), 'Hafif')
  // Publishes the question together with the answer, in one save.
  await user.click(screen.getByRole('checkbox'))
  const path = '/product-questions'
  // Held and released at once, so the first matching request passes normally. It uses up one turn,
  // so that the lost answer falls on the request after it.
  service.next.hold(path)()
  service.next.drop(path)
  // The list and the question are still being read again when the user changes their mind.
  service.next.hold(path)
  service.next.hold(path)
  await user.click(button('Yanıtı Kaydet'))
  await screen.findByText(LOST_ANSWER)
  // The save did reach the service, although the user was told that its answer got lost. The
  // form's idea of what is stored is therefore outdated at this point.
  expect(question.isPublished).toBe(true)
  // The user changes their mind before the fresh data arrive. This must still be compared with the
  // published question and not be mistaken for no change at all.
  await user.click(screen.getByRole('checkbox'))
  await user.click(button('Yanıtı Kaydet'))
  await seeChangedFigures()
  await user.click(button('Yanıtı Kaydet'))
  await waitFor(() => expect(question.isPublished).toBe(false))
})

test('a colleague’s answers are neither rejected nor published unseen', async () => {
  const service = createService({ log: () => {} })
  const createdAt = '2099-01-01T12:00:00Z'
  const question = productQuestions(service.demo.restaurant).add({ question: 'Kokusu var mı?', createdAt })
  const { user } = await openScreen('/product-questions', { service })
  const card = (await screen.findByText(question.question)).closest('li') ?? document.body
  await user.click(within(card).getByRole('button', { name: 'Reddet' }))
  // The colleague answers while the dialog is open, so the rejection must wait until the user has
  // seen that answer.
  question.answer = 'Hafif'
  await user.click(button('Soruyu Reddet'))
  await seeChangedFigures()
  await within(screen.getByRole('dialog')).findByText('Hafif')
  expect(question.rejectReason).toBeFalsy()
  await user.click(button('Vazgeç'))
  // Changed once more, because the earlier answer has been shown by now. Publishing straight from
  // the card needs the same check as the dialog.
  question.answer = 'Kokusuz'
  await user.click(within(card).getByRole('button', { name: 'Vitrine Koy' }))
  await seeChangedFigures()
  expect(question.isPublished).toBe(false)
})

test('a code that is switched off or edited keeps what a colleague changed since, and is neither switched on nor deleted unseen', async () => {
  const { user, service } = await openScreen('/shop-discount-codes')
  const code = shopCodes(service.demo.restaurant).all.at(-1)
  if (!code) throw new Error('There is no code')
  const toggle = await screen.findByRole('switch', { name: `${code.code} aktif` })
  // Switching off goes through without a warning, but must send the colleague's 3 and not the
  // value that the list still shows.
  code.discountValue = 3
  await user.click(toggle)
  await screen.findByText('Kod pasife alındı.')
  expect(code).toMatchObject({ discountValue: 3, isActive: false })
  code.discountValue = 4
  await user.click(button(`${code.code} düzenle`))
  const value = await screen.findByLabelText(/^İndirim oranı/)
  // The form opens with the value stored now, not with the one from the list. Typing 0 after it
  // makes 40.
  expect(value).toHaveProperty('value', '4')
  await user.type(value, '0')
  // What was meant as 40 percent would now be saved as an amount of 40, so the first press must
  // stop.
  code.discountType = DiscountType.Fixed
  await user.click(button('Güncelle'))
  await seeChangedFigures()
  expect(code.discountValue).toBe(4)
  await user.click(button('Vazgeç'))

  // Unlike switching off, switching on makes changed terms available to shoppers, so the user has
  // to see them first.
  await user.click(toggle)
  await seeChangedFigures()
  expect(code.isActive).toBe(false)
  await user.click(button(`${code.code} sil`))
  // Deleting also stops at a change made since the question was asked; the second press then
  // deletes.
  code.discountValue = 5
  await user.click(button('Sil'))
  await seeChangedFigures()
  await user.click(button('Sil'))
  await screen.findByText('İndirim kodu silindi.')
})

test('staff read every request and decide none', async () => {
  const service = createService({ log: () => {} })
  // Lets the staff member open the screen at all; what they may do there still depends on their
  // role. It must be set before the screen is opened.
  service.demo.people.staff.moduleKeys.push('online_orders')
  await openScreen('/order-return-requests', { service, person: 'staff' })
  await screen.findByText(/salt-okunur görüntülüyorsunuz/)
  // Waits until requests are listed. Otherwise the missing button would prove nothing, as an empty
  // screen has none either.
  await screen.findAllByText('Beklemede')
  expect(screen.queryByRole('button', { name: 'Onayla' })).toBeNull()
})

test('an IBAN isn’t saved unseen for an account holder whom a colleague has just entered', async () => {
  const { user, service } = await openScreen('/settings')
  const account = payoutAccountOf(service.demo.restaurant)
  await user.click(await screen.findByRole('button', { name: /^Pazaryeri Ödeme Hesabı/ }))
  await user.type(await screen.findByLabelText(/^IBAN/), '330006100519786457841326')
  const before = account?.iban
  // The IBAN was typed for the old account holder. Saved now, it would be joined to a name that
  // the user hasn't seen.
  Object.assign(account ?? {}, { legalName: 'Yeni Ortaklık A.Ş.' })
  // A new IBAN asks for the password, so without it the save would fail for another reason than
  // the one tested.
  await user.type(await screen.findByLabelText(/mevcut şifreniz/), 'demo')
  await user.click(button('Değişiklikleri Kaydet'))
  await seeChangedFigures()
  expect(account?.iban).toBe(before)
  // The new holder appears in the form, so the user can judge whether the typed IBAN still belongs
  // to them.
  expect(screen.getByLabelText(/^Hesap sahibi/)).toHaveProperty('value', 'Yeni Ortaklık A.Ş.')
})
