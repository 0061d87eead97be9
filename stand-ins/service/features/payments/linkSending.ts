/*
 * Sends a pending payment link by e-mail, SMS or WhatsApp, or only records a manual delivery. Two
 * routes lead to sendLink: one takes the channel from the request, the other is fixed to WhatsApp.
 * It picks the address, checks it against the known ones, and then hands over to the channel's
 * sender. The outcome becomes a delivery entry on the link itself.
 */
import { randomUUID } from 'node:crypto'
import { PaymentLinkChannel as Channel, PAYMENT_LINK_CHANNEL_LABELS } from '@/services/enums/paymentLinks'
import { formatMoney } from '@/utils/money'
import { normalizePhone } from '@/utils/phones'
import { feature, post } from '../../feature'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'
import { customers } from '../customers/customers'
import { sendEmail, sendSms } from '../notifications/messages'
import { sendLinkMessage } from '../whatsapp/conversations'
import { linkOf, type PaymentLink, requirePending } from './paymentLinks'

interface Sending {
  channel: Channel
  /** By default, the customer's phone number or e-mail address in the link. */
  recipient?: string | null
  message?: string | null
}

/**
 * Makes two spellings of one address comparable: e-mail addresses by trimming and lower case,
 * phone numbers by normalizing.
 */
const keyOf = (address: string) => (address.includes('@') ? address.trim().toLowerCase() : normalizePhone(address))

/**
 * Sends a link, but only to an address that the link or its customer's record holds. Every attempt is logged, refused
 * ones too.
 */
export function sendLink(tenant: Tenant, link: PaymentLink, { channel, recipient, message }: Sending) {
  requirePending(link)
  const record = link.customerId ? customers(tenant).find(link.customerId) : undefined
  const [own, recorded = ''] =
    channel === Channel.Email ? [link.customerEmail, record?.email] : [link.customerPhone, record?.phone]
  // Only null or undefined falls back to the link's own address; an empty recipient stays empty
  // and is refused below.
  const address = channel === Channel.Manual ? '' : (recipient ?? own)

  const finish = (errorMessage: string | null) => {
    const phone = address.includes('@') ? null : normalizePhone(address)
    const delivery = {
      id: randomUUID(),
      channelName: PAYMENT_LINK_CHANNEL_LABELS[channel],
      recipient: phone ? `+${phone}` : address,
      sentAt: new Date().toISOString(),
      isSuccess: errorMessage === null,
      errorMessage,
    }
    link.deliveries.unshift(delivery)
    return delivery
  }
  // finish runs while the Refusal is built, so the failed delivery is on the link before the
  // throw, and the refusal carries it too.
  const refuse = (code: string, text: string) => new Refusal(400, text, code, { delivery: finish(text) })

  if (channel === Channel.Manual) return finish(null)
  if (!address) throw refuse('RECIPIENT_REQUIRED', 'Alıcı bilgisi eksik.')
  // The comparison with '' keeps a missing e-mail address or phone number from counting as a known
  // one.
  if (![own, recorded].some(known => known !== '' && keyOf(known) === keyOf(address)))
    throw refuse('RECIPIENT_NOT_ALLOWED', 'Alıcı kayıtlı değil.')

  const sum = formatMoney(link.amount, { unit: link.currency })
  const text = `${message || `${tenant.name}: ${sum} tutarındaki ödemeniz için:`} ${link.paymentUrl}`
  if (channel === Channel.Email) {
    sendEmail(tenant, { address, subject: `${tenant.name} ödeme linki`, body: text })
    return finish(null)
  }
  // No result from sendSms means success, which finish expects as null.
  if (channel === Channel.Sms)
    return finish(sendSms(tenant, { phone: address, message: text, customerName: link.customerName }) ?? null)
  const values = [link.customerName || 'müşterimiz', sum, link.paymentUrl]
  const sent = sendLinkMessage(tenant, address, text, values)
  // A string result becomes a refusal with that string as its code. Any other failure is in
  // sent.failure: it is logged and returned, not thrown.
  if (sent === 'WINDOW_CLOSED') throw refuse(sent, '24 saatlik pencere kapalı ve ödeme linki şablonu tanımlı değil.')
  if (sent === 'NOT_CONNECTED') throw refuse(sent, 'WhatsApp hesabı bağlı değil.')
  return finish(sent.failure)
}

feature({
  module: 'paymentlinks',
  routes: post('/payment-links/:id/send', ({ tenant, body }, id) =>
    sendLink(tenant, linkOf(tenant, id), {
      channel: body.number('channel'),
      recipient: body.textOrNull('recipient'),
      message: body.textOrNull('message'),
    }),
  ),
})

feature({
  module: 'whatsapp',
  routes: post('/whatsapp/send-payment-link', ({ tenant, body }) =>
    sendLink(tenant, linkOf(tenant, body.text('paymentLinkId')), {
      channel: Channel.WhatsApp,
      recipient: body.text('phone'),
    }),
  ),
})
