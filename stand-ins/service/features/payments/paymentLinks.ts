import { PaymentLinkRelatedType, PaymentLinkStatus } from '@/services/enums/paymentLinks'
import { feature, post } from '../../feature'
import { invalid, Refusal } from '../../refusal'
import { table } from '../../tables'
import { customers } from '../customers/customers'
import { appointments } from '../salon/dayPlan'

export const paymentLinks = table({
  paymentUrl: '',
  amount: 0,
  currency: 'TRY',
  description: '',
  status: PaymentLinkStatus.Pending,
  relatedType: PaymentLinkRelatedType.None,
  relatedId: null as string | null,
  customerId: null as string | null,
  customerName: '',
  customerPhone: '',
  customerEmail: '',
  installmentCount: null as number | null,
  expiresAt: null as string | null,
  createdAt: '',
})

feature({
  module: 'paymentlinks',
  routes: post('/payment-links', ({ tenant, body }) => {
    const { id, ...link } = paymentLinks(tenant).draft(body.raw)
    if (link.amount <= 0) throw invalid('Tutar sıfırdan büyük olmalıdır.')
    if (link.customerId && !customers(tenant).find(link.customerId))
      throw new Refusal(404, 'Müşteri bulunamadı.', 'CUSTOMER_NOT_FOUND')
    if (link.relatedType === PaymentLinkRelatedType.Appointment && !appointments(tenant).find(link.relatedId ?? ''))
      throw new Refusal(404, 'Kayıt bulunamadı.', 'RELATED_RECORD_NOT_FOUND')
    const expiresAt =
      link.expiresAt ?? new Date(Date.now() + body.number('expiresInHours', 72) * 60 * 60_000).toISOString()
    if (Date.parse(expiresAt) <= Date.now()) throw new Refusal(400, 'Süre geçmişte.', 'INVALID_EXPIRY')
    const paymentUrl = `https://odeme.korvanta.test/${id}`
    return paymentLinks(tenant).add({ id, ...link, expiresAt, paymentUrl, createdAt: new Date().toISOString() })
  }),
})
