/*
 * Lets system administrators view, store and test one SMS account and one e-mail account, and read
 * the log of messages to businesses. A test checks the account's settings first and the recipient
 * second; its outcome goes into the log and is noted on the account. Both channels share one log
 * table, where the channel decides which recipient column is filled. The seed fills that log with
 * demo entries.
 */
import { normalizePhone } from '@/utils/phones'
import { minutesAgo } from '../../days'
import { feature, get, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { tenants } from '../../people'
import { NO_TEST_YET, noteTest, storeAccount, viewAccount } from '../../providerAccounts'
import type { Service } from '../../service'
import { table } from '../../tables'

export const smsAccounts = table({
  provider: 'Netgsm',
  baseUrl: 'https://api.netgsm.com.tr',
  isEnabled: true,
  useSandbox: false,
  userCode: '8500000000',
  password: 'demo-sms',
  msgHeader: 'KORVANTA',
  timeoutSeconds: 30,
  ...NO_TEST_YET,
})

const emailAccounts = table({
  smtpHost: 'smtp.korvanta.test',
  smtpPort: 587,
  smtpUsername: 'bildirim@korvanta.test',
  smtpPassword: 'demo-mail',
  fromEmail: 'bildirim@korvanta.test',
  fromName: 'Korvanta',
  useSsl: true,
  isEnabled: true,
  ...NO_TEST_YET,
})

const [SMS, EMAIL] = [1, 2]
const CHANNEL_NAMES: Partial<Record<number, string>> = { [SMS]: 'SMS', [EMAIL]: 'Email' }

const TYPE_NAMES: Partial<Record<number, string>> = {
  3: 'Ödeme Başarısız',
  4: 'Hesap Askıya Alma',
  5: 'Hesap Aktifleştirme',
  6: 'Hoşgeldin',
  99: 'Test',
}
const TEST = 99

/** Messages from the platform to businesses. */
const notificationLogs = table({
  sentAt: '',
  type: TEST,
  channel: SMS,
  recipientPhone: null as string | null,
  recipientEmail: null as string | null,
  tenantName: null as string | null,
  isSuccess: true,
  errorMessage: null as string | null,
  message: '',
})

function logTest(service: Service, channel: number, recipient: string, errorMessage: string | null) {
  // Leaves out type and tenantName, so the entry relies on the table's defaults: TEST and null,
  // since a test belongs to no business.
  notificationLogs(service).add({
    sentAt: new Date().toISOString(),
    channel,
    recipientPhone: channel === SMS ? recipient : null,
    recipientEmail: channel === EMAIL ? recipient : null,
    isSuccess: errorMessage === null,
    errorMessage,
    message: 'Korvanta test mesajı',
  })
}

/** Why an account can't send; null when it can. */
const objection = ({ isEnabled }: { isEnabled: boolean }, sender: string, missingSender: string) =>
  !isEnabled ? 'Gönderim kapalı' : sender ? null : missingSender

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/config/sms', ({ service }) => viewAccount(smsAccounts(service).single, 'password')),
    put('/admin/config/sms', ({ service, body }) => storeAccount(smsAccounts(service), 'password', body.raw)),
    post('/admin/config/sms/test', ({ service, body }) => {
      const account = smsAccounts(service).single
      const phone = body.text('testPhone')
      // ?? moves on to the recipient only when objection found nothing, so a disabled account with
      // a bad phone number reports 'Gönderim kapalı', not the number.
      const error =
        objection(account, account.msgHeader, 'Mesaj başlığı tanımlı değil') ??
        (normalizePhone(phone) ? null : 'Telefon numarası geçersiz')
      // A failed check doesn't throw: it is logged with isSuccess false and passed to noteTest,
      // just as a success is with null.
      logTest(service, SMS, phone, error)
      return noteTest(account, error)
    }),
    get('/admin/config/email', ({ service }) => viewAccount(emailAccounts(service).single, 'smtpPassword')),
    put('/admin/config/email', ({ service, body }) => storeAccount(emailAccounts(service), 'smtpPassword', body.raw)),
    post('/admin/config/email/test', ({ service, body }) => {
      const account = emailAccounts(service).single
      const address = body.text('testEmail')
      const error =
        objection(account, account.fromEmail, 'Gönderici adresi tanımlı değil') ??
        (address.includes('@') ? null : 'E-posta adresi geçersiz')
      logTest(service, EMAIL, address, error)
      return noteTest(account, error)
    }),
    get('/admin/config/notification-logs', ({ service, query }) => {
      const page = pageOf(selectRows(notificationLogs(service).all, query, { date: 'sentAt' }), query)
      // The names are looked up on reading, for the rows of the requested page only. A type
      // missing from TYPE_NAMES gets an undefined typeName.
      const items = page.items.map(log => ({
        ...log,
        typeName: TYPE_NAMES[log.type],
        channelName: CHANNEL_NAMES[log.channel],
      }))
      return { ...page, items }
    }),
  ],
  seed({ service }) {
    const messages = [
      [6, 'Korvanta ailesine hoş geldiniz! Kurulum için destek hattımız yanınızda.'],
      [3, 'Abonelik ödemeniz alınamadı. Lütfen kart bilgilerinizi güncelleyin.'],
      [4, 'Hesabınız ödeme gecikmesi nedeniyle askıya alındı.'],
      [5, 'Hesabınız yeniden aktifleştirildi. İyi çalışmalar!'],
    ] as const
    const businesses = tenants(service).all
    for (let index = 0; index < 25; index++) {
      // Cycles through the businesses. With none, index % 0 is NaN, the lookup gives undefined,
      // and the empty defaults are used, so seeding still works.
      const { name = '', contactPhone = '', contactEmail = '' } = businesses[index % businesses.length] ?? {}
      const [type, message] = messages[index % messages.length] ?? messages[0]
      // Every third entry is an e-mail, starting with index 0: 9 of the 25, the rest SMS.
      const isSms = index % 3 !== 0
      // True for indexes 2, 9, 16 and 23.
      const isFailed = index % 7 === 2
      // Entries go back in time, 1370 minutes apart: index 0 is 190 minutes old and index 24 is
      // 33070, about 23 days.
      notificationLogs(service).add({
        sentAt: minutesAgo(190 + index * 1370),
        type,
        channel: isSms ? SMS : EMAIL,
        recipientPhone: isSms ? contactPhone : null,
        recipientEmail: isSms ? null : contactEmail,
        tenantName: name,
        isSuccess: !isFailed,
        errorMessage: isFailed ? 'Alıcıya ulaşılamadı' : null,
        message,
      })
    }
  },
})
