/*
 * Checks the two halves of the payment actions: which actions a payment offers, and what request
 * body an action builds from the form. Both tables start from detailOf, which makes a held, paid
 * payment of 100 with a fee of 3, so a case states only what differs. The first table fixes the
 * clock through NOW; the second needs no time.
 */
import { expect, test } from 'vitest'
import type { MarketplacePaymentDetail, MarketplacePaymentRow, TransferAttempt } from '@/services/api/marketplaceAdmin'
import { TransferKind, TransferStatus } from '@/services/enums/payouts'
import { PayoutPaymentStatus as Status } from '@/services/enums/store'
import { type ActionForm, availablePaymentActions, buildPaymentActionBody, EMPTY_ACTION } from './actions'
import type { PaymentAction } from './actionTexts'

const NOW = new Date('2026-05-01T12:00:00Z')

/**
 * The overrides are spread last and so win over the defaults. A payment key inside row would
 * replace the whole record, so changes to the record belong in the first argument.
 */
function detailOf(
  payment: Partial<MarketplacePaymentRow['payment']>,
  row: Partial<MarketplacePaymentRow> = {},
  debts: number[] = [],
): MarketplacePaymentDetail {
  const record = { id: 'p', status: Status.Held, amount: 100, fee: 3, net: 97, paidAt: '2026-04-01T10:00:00Z' }
  // One attempt for each debt, numbered from 0: the debts [0, 20] give a0 without an open debt and
  // a1 with 20.
  const attempt = (openInstructionDebt: number, index: number): TransferAttempt => ({
    id: `a${index}`,
    transId: `MPT${index}`,
    kind: TransferKind.Transfer,
    status: TransferStatus.Confirmed,
    amount: 50,
    openInstructionDebt,
  })
  return {
    payment: { tenantId: 't', payment: { ...record, ...payment }, ...row },
    attempts: debts.map(attempt),
    auditEvents: [],
  }
}

const alarm = { hasPaymentAlert: true }
/**
 * A refund of 40 that began the given number of minutes before NOW. With the zone letter removed,
 * the time still has to be read as UTC; read as local time, the age would shift with the time zone
 * of the machine.
 */
const minutesOld = (minutes: number) => ({
  refundInProgressAmount: 40,
  // Without a zone, as some servers write it.
  refundInProgressAt: new Date(NOW.getTime() - minutes * 60_000).toISOString().replace('Z', ''),
})

// Refund age decides one step: after 4 minutes only hold is offered, after 10 resolve-refund joins
// it, and canResolveRefund: false withholds it even after 30. An alarm removes the actions that
// pay the seller but leaves hold and refund.
test.each<[string, MarketplacePaymentDetail, string]>([
  ['awaiting payment', detailOf({ status: Status.AwaitingPayment, paidAt: null }), ''],
  ['held', detailOf({}), 'hold refund'],
  ['ready', detailOf({ status: Status.ReadyForTransfer }), 'transfer-now hold refund'],
  ['ready without its fee', detailOf({ status: Status.ReadyForTransfer, fee: null }), 'set-fee hold refund'],
  ['ready with an alarm', detailOf({ status: Status.ReadyForTransfer }, alarm), 'acknowledge-alert hold refund'],
  ['instructed', detailOf({ status: Status.TransferRequested }), ''],
  ['transferred', detailOf({ status: Status.Transferred }), 'refund'],
  ['transferred, all refunded', detailOf({ status: Status.Transferred, refunded: 100 }), ''],
  ['in doubt', detailOf({ status: Status.TransferUnknown }), 'resolve-unknown'],
  ['returned', detailOf({ status: Status.TransferReturned }), 'resend-returned'],
  ['returned with an alarm', detailOf({ status: Status.TransferReturned }, alarm), 'acknowledge-alert'],
  ['on hold', detailOf({ status: Status.OnHold }), 'release refund'],
  [
    'on hold as a duplicate',
    detailOf({ status: Status.OnHold, fee: null }, { holdReason: ' duplicate_payment: x' }),
    'set-fee refund',
  ],
  [
    'on hold without a fee, with an alarm',
    detailOf({ status: Status.OnHold, fee: null }, { ...alarm, holdReason: 'FEE_NOT_FOUND' }),
    'acknowledge-alert refund',
  ],
  ['refunded', detailOf({ status: Status.Refunded, refunded: 100, fee: null }), 'set-fee'],
  ['transfer failed', detailOf({ status: Status.TransferFailed }), 'requeue hold refund'],
  ['a refund under way', detailOf({}, minutesOld(4)), 'hold'],
  ['a refund without an answer', detailOf({}, minutesOld(10)), 'resolve-refund hold'],
  [
    'a refund that the server keeps closed',
    detailOf({ status: Status.Transferred }, { ...minutesOld(30), canResolveRefund: false }),
    '',
  ],
  ['a test payment', detailOf({ status: Status.OnHold }, { isTestPayment: true }), 'refund void-test'],
  [
    'a test payment that may still be paid',
    detailOf({ status: Status.OnHold }, { isTestPayment: true, holdReason: 'TEST_PAYMENT_IN_LIVE: x' }),
    'refund',
  ],
  [
    'debt and credit',
    detailOf({ status: Status.Transferred, refunded: 100 }, { openInstructionDebt: 20, returnedCreditPayable: 5 }),
    'cancel-instruction-debt pay-returned-credit',
  ],
])('%s', (_, detail, actions) => {
  // Joining makes the order count as well, not only the set of actions.
  expect(availablePaymentActions(detail, NOW).join(' ')).toBe(actions)
})

// The expected value is either a body or an error text. Of 100 with 30 refunded, 70,00 is the last
// amount accepted and 70,01 is refused. A fee may be 0 but not above the payment. For the returned
// credit the typed 999 is ignored in favour of 12.5. With debts [0, 20] the only open one is
// picked as a1, while [5, 20] demands a choice.
test.each<[PaymentAction, Partial<ActionForm>, MarketplacePaymentDetail, unknown]>([
  ['hold', {}, detailOf({}), {}],
  ['hold', { reason: '  ' }, detailOf({}), expect.stringContaining('Gerekçe zorunludur')],
  ['refund', { amountText: '70,00' }, detailOf({ refunded: 30 }), { amount: 70 }],
  ['refund', { amountText: '70,01' }, detailOf({ refunded: 30 }), expect.stringContaining('(70,00 ₺) aşıyor')],
  ['refund', { amountText: '0' }, detailOf({}), 'İade tutarı sıfırdan büyük olmalı.'],
  ['set-fee', { amountText: '0,00' }, detailOf({ fee: null }), { amount: 0 }],
  ['set-fee', { amountText: '100,01' }, detailOf({ fee: null }), expect.stringContaining('aşamaz')],
  [
    'resolve-unknown',
    { outcome: 'transferred', reference: ' R1 ' },
    detailOf({}),
    { outcome: 'transferred', reference: 'R1' },
  ],
  ['resolve-unknown', { outcome: 'not_transferred', reference: 'R1' }, detailOf({}), { outcome: 'not_transferred' }],
  [
    'resolve-unknown',
    { outcome: 'not_transferred' },
    detailOf({}, { transferTransId: ' mpc77' }),
    expect.stringContaining('teyit ettiğiniz sonucu'),
  ],
  ['release', { immediate: true }, detailOf({}), { immediate: true }],
  ['pay-returned-credit', { amountText: '999' }, detailOf({}, { returnedCreditPayable: 12.5 }), { amount: 12.5 }],
  [
    'cancel-instruction-debt',
    { panelConfirmed: true },
    detailOf({}, {}, [0, 20]),
    { attemptId: 'a1', panelConfirmed: true },
  ],
  [
    'cancel-instruction-debt',
    { panelConfirmed: true },
    detailOf({}, {}, [5, 20]),
    expect.stringContaining('talimatı seçin'),
  ],
  ['cancel-instruction-debt', {}, detailOf({}, {}, [20]), expect.stringContaining('işaretleyin')],
])('%s with %o', (action, form, detail, expected) => {
  // A valid reason is filled in for every case; the form is spread after it, so the blank reason
  // of the second case can replace it.
  const body = buildPaymentActionBody(action, { ...EMPTY_ACTION, reason: 'Neden', ...form }, detail)
  // A stringContaining matcher is an object too, so it is recognised by its asymmetricMatch
  // member. Only plain bodies get the reason added; matchers and texts are compared as they are.
  const isBody = typeof expected === 'object' && expected !== null && !('asymmetricMatch' in expected)
  expect(body).toEqual(isBody ? { reason: 'Neden', ...expected } : expected)
})
