import { expect, test } from 'vitest'
import { PaymentLinkRelatedType } from '@/services/enums/paymentLinks'
import { paymentLinkMessage, paymentLinkRefusal, paymentLinkValues, toNewPaymentLink } from './paymentLink'

const VALUES = paymentLinkValues({ amount: 450 })
const INVOICE = String(PaymentLinkRelatedType.Invoice)

test.each([
  [{ amount: 0 }, 'Tutar sıfırdan büyük olmalıdır'],
  [{ amount: 1_000_000 }, undefined],
  [{ amount: 1_000_000.01 }, 'Tutar en fazla 1.000.000 olabilir'],
  [{ relatedType: INVOICE, relatedId: '  ' }, 'İlgili kayıt seçildiğinde kayıt numarası (ID) zorunludur'],
  [{ description: 'a'.repeat(1001) }, 'Açıklama en fazla 1000 karakter olabilir'],
  [{ customerEmail: 'ayse@posta' }, 'Geçerli bir e-posta adresi girin'],
  [{ customerEmail: 'ayse@posta.test' }, undefined],
  [{ expiryMode: 'date' as const }, 'Son kullanma tarihi seçin'],
])('a link with %o', (values, refusal) => {
  expect(paymentLinkRefusal({ ...VALUES, ...values })).toBe(refusal)
})

test.each([
  ['free', {}, { relatedType: 0, expiresInHours: 72 }],
  [
    'for an invoice, in three parts, until a day',
    {
      relatedType: INVOICE,
      relatedId: ' F-1 ',
      installments: '3',
      expiryMode: 'date' as const,
      expiryDate: '2025-03-14T10:30',
    },
    { relatedType: 1, relatedId: 'F-1', installmentCount: 3, expiresAt: new Date(2025, 2, 14, 10, 30).toISOString() },
  ],
])('the request for a link: %s', (_, values, request) => {
  expect(toNewPaymentLink({ ...VALUES, ...values })).toEqual({ amount: 450, currency: 'TRY', ...request })
})

test('the message names the sum, the address, and who asks for it', () => {
  const link = { amount: 1250.5, paymentUrl: 'https://odeme.test/1', customerName: 'Ayşe Yılmaz' }
  expect(paymentLinkMessage(link, 'Güzellik Salonu').split('\n')).toEqual([
    'Sayın Ayşe Yılmaz,',
    '1.250,50 TRY tutarındaki ödemenizi aşağıdaki güvenli bağlantıdan yapabilirsiniz:',
    'https://odeme.test/1',
    '— Güzellik Salonu',
  ])
})
