/*
 * Seeds the salon's payment links in different stages: untouched, failed, cancelled, paid and
 * sent. Links are made by createLink, and the later stages are reached by setting the status on
 * the returned link or by passing it to payLink or sendLink.
 */
import { PaymentLinkChannel, PaymentLinkStatus } from '@/services/enums/paymentLinks'
import { daysAgo, minutesAgo } from '../days'
import { feature } from '../feature'
import { sendLink } from '../features/payments/linkSending'
import { createLink, payLink } from '../features/payments/paymentLinks'
import './whatsApp'

feature({
  seed({ service, salon }) {
    const melike = { customerId: 'melike', customerName: 'Melike Sönmez', customerPhone: '+90 534 000 31 21' }
    // Details are spread last, so a caller can add a customer, instalments or an expiry, or
    // replace a default.
    const create = (amount: number, description: string, days: number, details: object = {}) =>
      createLink(salon, { amount, description, createdAt: daysAgo(days), ...details })

    create(300, 'Kaş tasarımı kaporası', 12)
    create(950, 'Saç bakımı', 9, { customerName: 'Figen Atasoy', customerPhone: '0534 000 32 24' }).status =
      PaymentLinkStatus.Failed
    // 720 hours are 30 days, so a link made 8 days ago is still within its term and its status
    // comes from the cancellation alone.
    create(450, 'Manikür', 8, { ...melike, expiresInHours: 720 }).status = PaymentLinkStatus.Cancelled
    payLink(service, create(2400, 'Keratin bakımı', 6, { ...melike, expiresInHours: 720 }), 1900)
    const inParts = create(1000, 'Cilt bakımı', 5, { ...melike, installmentCount: 6, expiresInHours: 720 })
    payLink(service, inParts, 1050, daysAgo(4))

    const sentTwice = createLink(salon, {
      amount: 780,
      description: 'Gelin saçı provası',
      customerName: 'Işıl Tan',
      customerPhone: '0536 000 71 99',
      customerEmail: 'isil.tan@posta.test',
      expiresInHours: 168,
      createdAt: minutesAgo(200),
    })
    // The link carries both a phone number and a mail address because it goes out once through
    // each channel.
    for (const channel of [PaymentLinkChannel.Sms, PaymentLinkChannel.Email]) sendLink(salon, sentTwice, { channel })
    createLink(salon, { amount: 1250, description: 'Mart ayı bakım bedeli', ...melike, createdAt: minutesAgo(45) })
  },
})
