/*
 * Sends and charges SMS messages, records emails and keeps scheduled notifications that can be
 * cancelled. Single messages and campaigns both go through sendSms, which logs refused messages
 * too but charges only for sent ones. A single message turns the refusal into an error, while a
 * campaign counts it and goes on with the next customer. The logs in turn supply the list of
 * messages, its totals and the usage counts.
 */
import { NotificationChannel, NotificationStatus, NotificationType } from '@/services/enums/notifications'
import { sumMoney } from '@/utils/money'
import { normalizePhone } from '@/utils/phones'
import { smsSegments } from '@/utils/smsLength'
import type { Call } from '../../call'
import { daysAgo } from '../../days'
import { del, feature, get, post } from '../../feature'
import { selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import { campaigns } from '../salon/campaigns'

/**
 * For one segment and not for one message: a text of three segments costs 0.75.
 */
const SMS_PRICE = 0.25
const CURRENCY = 'TRY'

const smsAccounts = table({ balance: 180 })

/**
 * The defaults describe a message that was sent, so callers give only what differs.
 */
const smsLogs = table({
  phone: '',
  message: '',
  customerName: null as string | null,
  createdAt: '',
  isSuccess: true,
  responseCode: '00' as string | null,
  errorMessage: null as string | null,
})

const emails = table({ address: '', subject: '', body: '', sentAt: '' })

const scheduled = table({
  type: NotificationType.Custom,
  channel: NotificationChannel.SMS,
  phone: null as string | null,
  message: '',
  scheduledAt: '',
  status: NotificationStatus.Pending,
})

interface Sms {
  phone: string
  message: string
  customerName?: string
  /** Why the message may not be sent. */
  objection?: string | false
}

/** Whether a number stands for one that doesn't exist: neither SMS nor WhatsApp messages reach it. */
export const isUnreachable = (phone: string) => phone.replace(/\D/g, '').endsWith('99')

/** The only way to send an SMS for a business: it is logged and paid for. Returns the reason when it wasn't sent. */
export function sendSms(tenant: Tenant, { objection, ...sms }: Sms): string | undefined {
  const account = smsAccounts(tenant).single
  const price = smsSegments(sms.message) * SMS_PRICE
  // The first reason that applies wins, so a customer's missing consent is named before a bad
  // number or a low balance. A balance equal to the price is still enough. The closing undefined
  // turns a false from the checks into "no refusal".
  const refusal =
    objection ||
    (!normalizePhone(sms.phone) && 'Telefon numarası geçersiz') ||
    (isUnreachable(sms.phone) && 'Numara kullanımda değil') ||
    (account.balance < price && 'SMS bakiyesi yetersiz') ||
    undefined
  const failure = { isSuccess: false, responseCode: null, errorMessage: refusal }
  // The failure is spread last, so that it overrides the defaults for success; without a refusal
  // it adds nothing.
  smsLogs(tenant).add({ ...sms, createdAt: new Date().toISOString(), ...(refusal && failure) })
  // Two segments cost 0.5, so a balance of 180 becomes 179.5.
  if (!refusal) account.balance = sumMoney([account.balance, -price])
  return refusal
}

/**
 * Checks nothing and costs nothing; the caller has to make sure of consent and an address, as
 * sendCampaign does.
 */
export const sendEmail = (tenant: Tenant, email: { address: string; subject: string; body: string }) =>
  emails(tenant).add({ ...email, sentAt: new Date().toISOString() })

/** Sends an advertisement, but only to customers who agreed to receive it. */
function sendCampaign({ tenant, body }: Call) {
  // Nothing of the campaign itself is used here: the texts and the recipients come from the
  // request.
  campaigns(tenant).get(body.text('campaignId'))
  const channel = body.text('channel')
  // All customers are looked up before the first message goes out, so a failed lookup stops the
  // campaign before anything is charged.
  const recipients = body.texts('customerIds').map(id => customers(tenant).get(id))
  const result = { smsSentCount: 0, smsFailedCount: 0, emailSentCount: 0, emailFailedCount: 0 }
  for (const customer of recipients) {
    // Any channel but "email" sends an SMS and any but "sms" sends an email, so a third value does
    // both. Such a customer is counted twice, once for each kind.
    if (channel !== 'email') {
      // Handed to sendSms instead of skipping the customer, so that the refusal appears in the
      // log.
      const objection = !customer.acceptsMarketingSms && 'Müşterinin SMS izni yok'
      const sms = {
        phone: customer.phone,
        message: body.text('message', ''),
        customerName: fullName(customer),
        objection,
      }
      // sendSms returns a reason only when it didn't send, so a result means failure.
      result[sendSms(tenant, sms) ? 'smsFailedCount' : 'smsSentCount']++
    }
    if (channel !== 'sms') {
      // A customer without consent or without an address counts as failed but leaves no row in
      // emails, unlike a refused SMS.
      const isSent = customer.acceptsMarketingEmail && customer.email !== ''
      const [subject, text] = [body.text('emailSubject'), body.text('emailBody')]
      if (isSent) sendEmail(tenant, { address: customer.email, subject, body: text })
      result[isSent ? 'emailSentCount' : 'emailFailedCount']++
    }
  }
  return { value: result }
}

/**
 * These rows have isSuccess set although their outcome isn't known yet, so they must not be
 * counted as sent.
 */
const isOpen = ({ isSuccess, responseCode }: RowOf<typeof smsLogs>) =>
  isSuccess && (responseCode === 'PENDING' || responseCode === 'SEND_UNKNOWN')

function logOf({ tenant, query }: Call) {
  // Only digits are compared, so "0534000" finds "0534 000 41 12". A filter without digits matches
  // every row.
  const phoneIncludes = (row: { phone: string }, digits: string) =>
    row.phone.replace(/\D/g, '').includes(digits.replace(/\D/g, ''))
  const items = selectRows(smsLogs(tenant).all, query, { date: 'createdAt', filters: { phone: phoneIncludes } })
  // The totals never overlap: pending needs isSuccess, failed needs its absence, and sent is the
  // rest. The four seeded rows give 2 pending, 1 failed and 1 sent.
  const totalPending = items.filter(isOpen).length
  const totalFailed = items.filter(({ isSuccess }) => !isSuccess).length
  const totalCount = items.length
  return { value: { items, totalCount, totalSent: totalCount - totalPending - totalFailed, totalFailed, totalPending } }
}

feature({
  module: 'notifications',
  routes: [
    get('/notifications/sms/balance', ({ tenant }) => {
      const { balance } = smsAccounts(tenant).single
      return { value: { balance, currency: CURRENCY } }
    }),
    get('/notifications/sms/logs', logOf),
    post('/notifications/sms', ({ tenant, body }) => {
      const refusal = sendSms(tenant, { phone: body.text('phone'), message: body.text('message') })
      // The refused message is already in the log at this point; the error only tells the client
      // why.
      if (refusal) throw invalid(`${refusal}.`)
    }),
    get('/notifications/scheduled', ({ tenant, query }) => ({
      value: { items: selectRows(scheduled(tenant).all, query, { date: 'scheduledAt' }) },
    })),
    del('/notifications/scheduled/:id', ({ tenant }, id) => {
      const notification = scheduled(tenant).get(id)
      if (notification.status !== NotificationStatus.Pending) throw conflict('Bu bildirim artık iptal edilemez.')
      // The row stays in the list with its new status instead of being removed, and a second
      // attempt then ends in the conflict above.
      notification.status = NotificationStatus.Cancelled
    }),
    post('/notifications/campaign/send', sendCampaign),
  ],
  usage: { sms: tenant => smsLogs(tenant).all.length, email: tenant => emails(tenant).all.length },
  seed({ restaurant, salon }) {
    for (const tenant of [restaurant, salon]) {
      seedLog(tenant)
      seedScheduled(tenant)
    }
  },
})

function seedLog(tenant: Tenant) {
  const message = `${tenant.name}: yarın saat 14.00 için randevunuzu hatırlatmak isteriz.`
  const outcomes: Partial<RowOf<typeof smsLogs>>[] = [
    { customerName: 'Melike Sönmez' },
    { isSuccess: false, responseCode: '30', errorMessage: 'Numara kullanımda değil' },
    { responseCode: 'SEND_UNKNOWN', errorMessage: 'Operatörden yanıt alınamadı', customerName: 'Handan Özgür' },
    { responseCode: 'PENDING' },
  ]
  // The index sets both number and age: the first row is 0534 000 40 12 from four days ago, the
  // last 0534 000 43 12 from yesterday. The outcome comes last, to override the table's defaults.
  for (const [index, outcome] of outcomes.entries())
    smsLogs(tenant).add({ phone: `0534 000 4${index} 12`, message, createdAt: daysAgo(4 - index), ...outcome })
}

function seedScheduled(tenant: Tenant) {
  const { Pending, Processing, Sent, Failed, Cancelled } = NotificationStatus
  // Days count backwards, so -1 is tomorrow and 0 is today. The details come last, so that the
  // push notification can replace the phone number with null.
  const add = (status: NotificationStatus, type: NotificationType, days: number, message: string, details = {}) =>
    scheduled(tenant).add({ status, type, message, scheduledAt: daysAgo(days), phone: '0534 000 33 27', ...details })
  const type = NotificationType
  add(Pending, type.AppointmentReminder1Day, -1, 'Yarın saat 13.00’te randevunuz var.')
  add(Pending, type.BirthdayGreeting, -6, 'Doğum gününüz kutlu olsun! Size özel %10 indirim bizden.', {
    channel: NotificationChannel.Both,
  })
  add(Processing, type.DebtReminder, 0, 'Hesabınızda ödenmemiş bir tutar görünüyor.')
  add(Sent, type.AppointmentReminder1Hour, 1, 'Randevunuza bir saat kaldı.', {
    channel: NotificationChannel.Push,
    phone: null,
  })
  add(Failed, type.PackageExpiryReminder, 3, 'Paketinizin süresi 7 gün sonra doluyor.')
  add(Cancelled, type.CampaignNotification, 5, 'Hafta sonuna özel indirim başladı.')
}
