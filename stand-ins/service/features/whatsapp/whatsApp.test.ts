/*
 * Tests payment links, the messages that carry them and the connection of a WhatsApp number, with
 * a new service for each test. Requests go through a client of the salon's owner, or of another
 * owner in the last test. The tests then compare the answers with the service's own records, such
 * as balances and deliveries. They also change such records directly to bring about a state, for
 * example a closed message window.
 */
import { beforeEach, expect, test } from 'vitest'
import { PaymentLinkChannel as Channel, PaymentLinkStatus as LinkStatus } from '@/services/enums/paymentLinks'
import { balanceOf } from '../../ledger'
import { createService, type Service } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { defaultAccountId } from '../finance/moneyHolders'
import { payLink, paymentLinks } from '../payments/paymentLinks'
import { virtualPosSettings, virtualPosTransactions } from '../payments/virtualPos'
import { DEMO_ACCESS_TOKEN, metaSwitches } from './account'
import { conversations, customerWrites } from './conversations'

let service: Service
let client: ReturnType<typeof clientOf>
beforeEach(() => {
  service = createService({ log: () => {} })
  client = clientOf(service, service.demo.people.salonOwner)
})

const MELIKE = { customerId: 'melike', customerName: 'Melike Sönmez', customerPhone: '0534 000 31 21' }

/**
 * Returns the service's own record, not the answer to the request, so that a test sees what later
 * steps add to it, such as deliveries. `details` come last in the body and can override the fields
 * before them.
 */
async function newLink(details: object = MELIKE) {
  const { data } = await client.post('/payment-links', { amount: 1000, relatedType: 0, ...details })
  return paymentLinks(service.demo.salon).get(data.id)
}

// A charge of 1050 for a link of 1000 books only 1000, and a charge of 900 books nothing and
// leaves the link under review. Without a customer, the virtual POS shows the 1000, but neither
// balance moves.
test.each([
  ['with interest', 1050, MELIKE, 1000, 1000, LinkStatus.Paid],
  ['too little', 900, MELIKE, 0, 0, LinkStatus.UnderReview],
  ['without a customer', 1000, {}, 0, 1000, LinkStatus.Paid],
])('a link that is paid %s', async (_, charged, details, booked, atProvider, status) => {
  const { salon } = service.demo
  // The customer's balance is negated: a payment lowers the debt, so this figure rises by as much
  // as the account that receives the money, and one `booked` serves for both.
  const figures = () => [
    -balanceOf(salon, 'melike'),
    balanceOf(salon, defaultAccountId(salon)),
    virtualPosTransactions(salon).all.reduce((sum, { amount }) => sum + amount, 0),
  ]
  const link = await newLink(details)
  // Read after the link is made, so that the differences come from the payment alone.
  const before = figures()
  payLink(service, link, charged)
  expect(figures().map((figure, index) => figure - (before[index] ?? 0))).toEqual([booked, booked, atProvider])
  expect((await client.get(`/payment-links/${link.id}`)).data).toMatchObject({ status, paidAmount: charged })
  // A second payment is refused even with the right amount, also while the link is under review.
  expect(() => payLink(service, link, 1000)).toThrow()
})

test('a link needs a virtual POS and the record that it is for', async () => {
  const refused = async (details: object) => outcome(await client.post('/payment-links', { amount: 5, ...details }))
  expect(await refused({ relatedType: 1, relatedId: 'yok' })).toEqual([404, 'RELATED_RECORD_NOT_FOUND'])
  expect(await refused({ expiresInHours: 2161 })).toEqual([400, 'INVALID_EXPIRY'])
  for (const setting of virtualPosSettings(service.demo.salon).all) setting.isEnabled = false
  expect(await refused({})).toEqual([400, 'VIRTUAL_POS_NOT_CONFIGURED'])
})

test('a link goes only to stored addresses, and each attempt stays with it', async () => {
  const link = await newLink()
  const send = (channel: Channel, recipient?: string) =>
    client.post(`/payment-links/${link.id}/send`, { channel, recipient })
  expect((await send(Channel.Sms, '+90 534 000 31 21')).data).toMatchObject({ isSuccess: true })
  expect((await send(Channel.Email, 'Melike.Sonmez@posta.test')).data).toMatchObject({ isSuccess: true })
  const refused = await send(Channel.Sms, '0534 000 77 77')
  expect([...outcome(refused), refused.data.delivery.isSuccess]).toEqual([400, 'RECIPIENT_NOT_ALLOWED', false])
  // The refused attempt counts as well: two deliveries that succeeded and one that failed.
  expect(link.deliveries).toHaveLength(3)
  const found = await client.get('/payment-links', { params: { search: '905340003121', status: 0 } })
  expect(found.data.items.map(({ id }: { id: string }) => id)).toContain(link.id)
})

test('outside the 24 hours only approved templates go, with all their values', async () => {
  const { salon } = service.demo
  const conversation = customerWrites(service, salon, '0534 000 31 21', 'Merhaba')
  const path = `/whatsapp/conversations/${conversation.id}`
  expect((await client.post(`${path}/messages`, { body: 'Buyurun' })).status).toBe(200)
  // Ends the window at this moment, so that the text that was just accepted is now refused.
  conversation.customerWindowExpiresAt = new Date().toISOString()
  expect(outcome(await client.post(`${path}/messages`, { body: 'Buyurun' }))).toEqual([400, 'WINDOW_CLOSED'])
  const template = (parameters: string[]) =>
    client.post(`${path}/template`, { templateName: 'randevu_hatirlatma', language: 'tr', parameters })
  expect(outcome(await template(['Melike', '', 'Salı']))).toEqual([400, 'META_ERROR'])
  // An empty value was refused, but "-" counts as a value, though this text shows only the first
  // and the third.
  expect((await template(['Melike', '-', 'Salı'])).data.body).toBe('Merhaba Melike, randevunuz Salı günü.')
  const link = await newLink()
  await client.post('/whatsapp/send-payment-link', { paymentLinkId: link.id, phone: conversation.customerPhone })
  expect(conversation.messages.at(-1)).toMatchObject({ templateName: 'odeme_linki' })
})

test('a number is connected with the right token, though its notifications may fail', async () => {
  const { people, restaurant } = service.demo
  const owner = clientOf(service, people.owner)
  const connect = (accessToken: string) =>
    owner.post('/whatsapp/connect-manual', { phoneNumberId: '5', accessToken, wabaId: null })
  expect(outcome(await connect('yanlış'))).toEqual([400, 'WA_VERIFY_FAILED'])
  metaSwitches(service).single.refusesSubscription = true
  expect(outcome(await connect(DEMO_ACCESS_TOKEN))).toEqual([422, 'WA_WEBHOOK_SUBSCRIBE_FAILED'])
  // The refusal with 422 doesn't undo the connection: the account stays connected, only without
  // notifications.
  const { data } = await owner.get('/whatsapp/account')
  expect(data).toMatchObject({ isConnected: true, webhookSubscribed: false })
  expect(JSON.stringify(data)).not.toContain(DEMO_ACCESS_TOKEN)
  expect(conversations(restaurant).all).toEqual([])
})
