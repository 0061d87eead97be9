/*
 * Checks how reasons.ts reads codes out of the job's text, when it warns about a retry and when a
 * request counts as overdue.
 */
import { expect, test } from 'vitest'
import type { RefundRequest } from '@/services/api/marketplaceAdmin'
import { RefundKind, RefundSource, RefundRequestStatus as Status } from '@/services/enums/payouts'
import { isRefundRequestOverdue, refundReasonLine, refundRetryWarning, refundStatusGuidance } from './reasons'

/**
 * The details are spread last, so they override the defaults. Without them the request needs an
 * administrator and has no error text.
 */
const request = (details: Partial<RefundRequest>): RefundRequest => ({
  id: 'r',
  paymentId: 'p',
  tenantId: 't',
  amount: 10,
  kind: RefundKind.Full,
  source: RefundSource.Sweep,
  status: Status.NeedsAdmin,
  ...details,
})

// The second row keeps LOCK_TIMEOUT because only the code that supplied the title is cut off.
// CARD_CLOSED has the form of a code but no entry, and TL is too short for the pattern, so both
// texts stay whole.
test.each<[Partial<RefundRequest>, string | undefined]>([
  [
    { needsAdminReason: 'ORDER_MISSING', lastError: 'ORDER_MISSING: kayıt yok' },
    'Neden: Sipariş kaydı bulunamadı — kayıt yok',
  ],
  [
    { needsAdminReason: 'ORDER_MISSING', lastError: 'LOCK_TIMEOUT: x' },
    'Neden: Sipariş kaydı bulunamadı — LOCK_TIMEOUT: x',
  ],
  [{ status: Status.Rejected, lastError: 'PAYMENT_NOT_FOUND:' }, 'Son hata: Ödeme kaydı bulunamadı'],
  [{ status: Status.Rejected, lastError: ' CARD_CLOSED: kapalı ' }, 'Son hata: CARD_CLOSED: kapalı'],
  [{ lastError: 'TL: x' }, 'Son hata: TL: x'],
  [{}, undefined],
])('%o reads %s', (details, line) => expect(refundReasonLine(request(details))).toBe(line))

test('the risk of a retry is shown only for open requests', () => {
  const doubtful = { needsAdminReason: 'INTERRUPTED_UNRESOLVED' }
  expect(refundRetryWarning(request(doubtful))).toMatch(/^DİKKAT/)
  expect(refundRetryWarning(request({ ...doubtful, status: Status.Rejected }))).toBeUndefined()
  expect(refundStatusGuidance(request({ needsAdminReason: 'NEW_REASON' }))).toMatch(/^Yönetici gerekli:/)
})

// The limit here is 24 April, 12:00 UTC. The second row would be overdue if its time were read as
// UTC+3, that is as 10:00 UTC.
test.each<[Partial<RefundRequest>, boolean]>([
  [{ createdAt: '2026-04-22T12:00:00' }, true],
  [{ createdAt: '2026-04-24T13:00:00' }, false],
  [{ createdAt: '2026-04-22T12:00:00', isOverdue: false }, false],
  [{ createdAt: '2026-04-22T12:00:00', status: Status.Succeeded }, false],
])('%o is overdue: %s', (details, expected) =>
  expect(isRefundRequestOverdue(request(details), new Date('2026-05-01T12:00:00Z'))).toBe(expected),
)
