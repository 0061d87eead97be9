import { expect, test } from 'vitest'
import type { CourierOrder } from '@/services/api/courierOrders'
import { ExternalPlatform, OrderPaymentStatus, CourierOrderStatus as Status } from '@/services/enums/courier'
import { feeAckPending, feeAckSaveMode, feeDisclosureErrorText } from './feeDisclosure'
import { marketplacePaymentRefundView } from './payoutRefunds'
import { cancellationNotice, courierOrderRefundNotice } from './refundNotice'

const paid = { id: '1', status: Status.Pending, totalAmount: 340, paymentStatus: OrderPaymentStatus.Paid }

test.each<[Partial<CourierOrder>, string]>([
  [{ onlinePaymentRoute: 'marketplace' }, '₺340,00 müşteriye PayTR üzerinden OTOMATİK iade edilir;'],
  [{ onlinePaymentRoute: 'tenant' }, 'otomatik iade EDİLMEZ: ₺340,00'],
  [{ onlinePaymentRoute: 'marketplace', isTestPayment: true }, 'TEST modunda'],
  [{ isMarketplacePayment: false }, 'kendi PayTR hesabınızla'],
  [{ externalPlatform: ExternalPlatform.PublicChannel }, 'kendi PayTR hesabınızla alındıysa'],
  [{ externalPlatform: ExternalPlatform.PublicChannel, collectedAt: '2026-12-23' }, ''],
  [{ onlinePaymentRoute: null, externalPlatform: ExternalPlatform.PublicChannel }, ''],
  [{ onlinePaymentRoute: 'marketplace', paymentStatus: OrderPaymentStatus.Awaited }, ''],
  [{ kitchenDocumentId: 'k', status: Status.Preparing }, 'Sipariş mutfakta;'],
  [{ kitchenDocumentId: 'k', status: Status.OnTheWay }, ''],
])('cancelling %j says %s', (details, text) => {
  const notice = cancellationNotice({ ...paid, ...details })
  if (text) expect(notice).toContain(text)
  else expect(notice).toBe('')
})

test('the notice fits how the order ends', () => {
  const order = { ...paid, onlinePaymentRoute: 'marketplace' }
  expect(courierOrderRefundNotice(order, Status.Failed)).toContain('Başarısız olarak işaretlediğinizde')
  expect(courierOrderRefundNotice(order, Status.OnTheWay)).toBeUndefined()
})

test.each([
  [{ status: 4, refunded: 50, refundStatus: 'partially_refunded' }, 'Aktarım sonrası iade', /sonraki aktarımınızdan/],
  [{ status: 8 }, 'İade işleniyor', /iade bekleyen: ₺100,00/],
  [{ status: 3, refunded: 40 }, 'Kısmi iade', /iade edilen: ₺40,00/],
  [
    { status: 8, refundStatus: 'action_required', pendingRefundAmount: 10 },
    'İade gecikti — platform inceliyor',
    /10,00/,
  ],
])('a payment with %j reads %s', (payment, badge, line) => {
  const view = marketplacePaymentRefundView({ amount: 100, ...payment })
  expect(view.badge?.text).toBe(badge)
  expect(view.lines.map(({ text }) => text).join()).toMatch(line)
})

const ack = { accepted: false, currentVersion: '3' }

test.each([
  [undefined, true, undefined, 'not-required'],
  [{ ...ack, required: false }, true, undefined, 'not-required'],
  [{ ...ack, accepted: true }, true, undefined, 'not-required'],
  [ack, false, undefined, 'not-required'],
  [ack, true, undefined, 'needs-ack'],
  [ack, true, '2', 'needs-ack'],
  [ack, true, '3', 'include-version'],
])('a save with %j, card payments %s and version %s: %s', (known, willBeOnline, version, mode) => {
  expect(feeAckSaveMode(known, willBeOnline, version)).toBe(mode)
})

test('fees that aren’t accepted are pending only while card payments are on', () => {
  expect([feeAckPending(ack, true), feeAckPending(ack, false), feeAckPending(null, true)]).toEqual([true, false, false])
  expect(feeDisclosureErrorText({ response: { status: 403 } }, '')).toContain('yalnız işletme sahibi')
})
