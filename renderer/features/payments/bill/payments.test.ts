/*
 * Checks the bookkeeping behind paying a table: the final receipt, the session that remembers
 * payments, the shares of guests and the amounts of a split. Small helpers build checks and server
 * summaries and run them through the real session functions, so a receipt case starts from the
 * state that those calls leave behind. The session functions return new objects instead of
 * changing their input. Payment times are passed in as plain numbers, which lets the cases set
 * exact gaps between payments.
 */
import { expect, test } from 'vitest'
import type { PartialPayment, PosOrder } from '@/services/api/pos'
import { billReceipt, prepareFinalReceipt } from '../finalReceipt'
import type { OpenCheck } from '../order'
import type { PaymentSummaries } from './partialPayments'
import { participantShares, participantSums, spreadCash, withTypedPart } from './participantShares'
import {
  applyParticipantPayment,
  applySplitPayment,
  createSettleSessionStore,
  markCompletePayment,
  type SettleSession,
  syncSettleSession,
} from './settleSession'
import { canPaySplit, lineCosts, NOTHING_CHOSEN, payableCheck, selectQuantity, splitAmount } from './splitPayment'

const [CASH, CARD, ON_ACCOUNT] = [1, 2, 8]
/**
 * The single line costs the whole total, so a receipt has as many items as the session has checks.
 */
const check = (id: string, totalAmount: number, paidAmount = 0): PosOrder => ({
  id,
  documentNo: `MS-${id}`,
  tableNo: 'Masa 4',
  totalAmount,
  paidAmount,
  lines: [{ id: `${id}-1`, productName: 'Çay', quantity: 1, unitPrice: totalAmount, lineTotal: totalAmount }],
})
/**
 * Shared by the helpers below: marks with the same actionId count as one action of the user,
 * however many checks they close.
 */
const action = { actionId: 'pay-1', at: 1000 }
/**
 * Without an earlier session, syncSettleSession begins a new bill with all the given checks open.
 */
const bill = (...checks: OpenCheck[]) => syncSettleSession(undefined, 'T|table:4', checks)
const at = (milliseconds: number) => new Date(milliseconds).toISOString()
const paid = (paymentMethod: number, amount: number, milliseconds: number, payerName = ''): PartialPayment => ({
  paymentMethod,
  amount,
  payerName,
  paidAt: at(milliseconds),
})
const summaries = (payments: Record<string, PartialPayment[]>): PaymentSummaries =>
  Object.fromEntries(
    Object.entries(payments).map(([id, payments]) => [
      id,
      { totalAmount: 100, paidAmount: 0, remainingAmount: 0, payments },
    ]),
  )
/**
 * The mark of a split holds no payment method, unlike that of a complete payment. The method on
 * the receipt has to come from the summaries or from the last payment.
 */
const split = (session: SettleSession, ...ids: string[]) =>
  applySplitPayment(
    session,
    ids.map(orderId => ({ orderId, paidAmount: 50, isPaid: true })),
    action,
  )

const bothPaidAtOnce = ['1', '2'].reduce(
  (session, id) => markCompletePayment(session, [id], action, CARD),
  bill(check('1', 60), check('2', 40)),
)
/**
 * One guest pays 25 in cash for the first check, then 5 in cash and 20 on account for the second:
 * 30 and 20 in all. The entry of 0 on account is dropped by applyParticipantPayment.
 */
const guestsPaid = ['1', '2'].reduce(
  (session, docId) => {
    const entries = [
      { method: CASH, amount: docId === '1' ? 25 : 5 },
      { method: ON_ACCOUNT, amount: docId === '1' ? 0 : 20 },
    ]
    return applyParticipantPayment(session, { ...action, docId, orderPaid: true, entries })
  },
  bill(check('1', 25), check('2', 25)),
)

// Empty rows mean that the label alone describes the payment. Server payments 120 or 200 ms apart
// are joined, while a gap of 300 ms separates them: 1000, 1200 and 1400 make 75, and 1700 stays a
// payment of 25. Where earlier payments are unknown, their sum is what the last one leaves of the
// total: 100 - 40 = 60.
test.each<[name: string, session: SettleSession, known: PaymentSummaries, label: string, rows: [string, number][]]>([
  ['one payment of two checks needs no answer from the server', bothPaidAtOnce, {}, 'Kredi Karti', []],
  [
    'a split that the server booked on two checks is one payment',
    split(bill(check('1', 60), check('2', 40)), '1', '2'),
    summaries({ 1: [paid(CASH, 60, 1000)], 2: [paid(CASH, 40, 1120)] }),
    'Nakit',
    [],
  ],
  [
    'payments further apart stay apart, and a chain of near ones is one',
    split(bill(check('1', 100)), '1'),
    summaries({ 1: [1000, 1200, 1400, 1700].map(time => paid(CASH, 25, time)) }),
    'Nakit',
    [
      ['Nakit', 75],
      ['Nakit', 25],
    ],
  ],
  [
    'a guest who pays two checks pays once for each method',
    guestsPaid,
    summaries({ 1: [paid(CASH, 25, 1000)], 2: [paid(CASH, 5, 3000), paid(ON_ACCOUNT, 20, 3000)] }),
    'Nakit + Cari',
    [
      ['Nakit', 30],
      ['Cari', 20],
    ],
  ],
  [
    'the rest of a part-paid check is a payment of its own',
    markCompletePayment(bill(check('1', 100, 25)), ['1'], action, CARD),
    summaries({ 1: [paid(CASH, 25, 5000)] }),
    'Nakit + Kredi Karti',
    [
      ['Nakit', 25],
      ['Kredi Karti', 75],
    ],
  ],
  [
    'unknown earlier payments are printed as one sum, beside the last payment',
    split(bill(check('1', 100)), '1'),
    {},
    'Banka Karti',
    [
      ['Odenen', 60],
      ['Banka Karti', 40],
    ],
  ],
  [
    'payments taken offline are printed as one sum, even if the server answers again',
    markCompletePayment(bill({ ...check('1', 100), paidHere: 60 }), ['1'], action, 3),
    summaries({ 1: [] }),
    'Banka Karti',
    [
      ['Odenen', 60],
      ['Banka Karti', 40],
    ],
  ],
])('%s', async (_, session, known, paymentLabel, rows) => {
  // The same last payment goes into every case, but it must not show up where the session or the
  // server already tells how the bill was paid.
  const receipt = await prepareFinalReceipt({
    session,
    lastPayment: { method: 3, amount: 40 },
    loadSummaries: async () => known,
  })
  expect(receipt?.paymentLabel).toBe(paymentLabel)
  // A receipt without a payment list is treated like one with an empty list.
  expect(receipt?.payments?.map(({ label, amount }) => [label, amount]) ?? []).toEqual(rows)
  expect(receipt?.documentNo).toBe(session.docs.length > 1 ? 'HESAP' : 'MS-1')
  expect(receipt?.items).toHaveLength(session.docs.length)
})

test('the bill of a check that waits for the server has the number of its kitchen ticket', () =>
  expect(billReceipt([check('temp_1', 10)]).documentNo).toBe('SIP'))

test('closed checks stay on the receipt of the bill, and new guests begin a new one', () => {
  const first = markCompletePayment(bill(check('1', 10), check('2', 20)), ['1'], action, CASH)
  // Check 2 is still open, so this is the same bill: check 1 stays although it is gone from the
  // screen, check 2 takes its new total, and check 3 is added at the end.
  const later = syncSettleSession(first, first.key, [check('2', 25), check('3', 5)])
  expect(later.docs.map(({ id, totalAmount }) => [id, totalAmount])).toEqual([
    ['1', 10],
    ['2', 25],
    ['3', 5],
  ])
  expect(Object.keys(later.settled)).toEqual(['1'])
  // Check 9 was not among the open checks 2 and 3, so nothing carries over, even with the same
  // key.
  expect(syncSettleSession(later, later.key, [check('9', 5)]).settled).toEqual({})
})

test('idle bills are dropped first, then those without a payment, then the oldest', () => {
  const hours = 60 * 60_000
  const store = createSettleSessionStore(2)
  // The key doubles as the check id, because markCompletePayment ignores ids that the session
  // doesn't have.
  const keep = (key: string, now: number, isPaid = false) => {
    const session = { ...bill(check(key, 10)), key }
    store.set(isPaid ? markCompletePayment(session, [key], action, CASH) : session, now)
  }
  const held = () => ['a', 'b', 'c', 'd', 'e'].filter(key => store.get(key)).join('')
  keep('a', 0, true)
  keep('b', hours)
  keep('c', 2 * hours, true)
  // At two hours nothing has been idle for eight, so b goes as the one without a payment, although
  // a is older.
  expect(held()).toBe('ac')
  keep('d', 9 * hours, true)
  // Now a has been idle for nine hours and is dropped despite its payment; c has only been idle
  // for seven.
  expect(held()).toBe('cd')
  keep('e', 9 * hours)
  // Both c and d have payments and neither is idle, so the older c goes. The session just stored
  // is never the one dropped, even though e has no payment.
  expect(held()).toBe('de')
})

/** Two dishes of 10 TL for three pieces each, of which one is paid. */
const thirds = (id: string): PosOrder => ({
  id,
  totalAmount: 20,
  paidAmount: 6.67,
  lines: [1, 2].map(number => ({
    id: `${id}-${number}`,
    quantity: 3,
    lineTotal: 10,
    paidQuantity: 1,
    restoTableCustomerId: 'guest',
  })),
})

test('a guest owes what the server collects: rounded once for each check', () => {
  const shares = participantShares([thirds('1'), thirds('2')], 'guest')
  // Each check leaves 20 - 6.67 = 13.33. Rounding its two dishes separately would give 6.67 + 6.67
  // = 13.34, one kuruş too much.
  expect(shares.map(({ due }) => due)).toEqual([13.33, 13.33])
  expect(participantSums(shares)).toEqual({ due: 26.66, paid: 13.34, total: 40 })
})

// Cash fills the checks in their order and the rest goes on account. With 50 in cash, the first
// check takes 33.33 and the second 16.67, which leaves 16.66 of it and the whole third check on
// account.
test.each([
  [[25, 25], 30, [25, 5], [0, 20]],
  [[33.33, 33.33, 33.34], 50, [33.33, 16.67, 0], [0, 16.66, 33.34]],
])('dues of %j with %d in cash', (dues, cash, cashParts, accountParts) => {
  const paidChecks = spreadCash(
    dues.map((due, index) => ({ orderId: String(index), lines: [], due })),
    cash,
  )
  expect(paidChecks.map(({ cashAmount }) => cashAmount)).toEqual(cashParts)
  expect(paidChecks.map(({ onAccountAmount }) => onAccountAmount)).toEqual(accountParts)
})

// The typed part is capped at what is due, and the other part takes the rest. For a guest nothing
// goes on account, so 30 of the 50 simply stays unpaid.
test.each([
  ['cash', 70, false, { cash: 50, onAccount: 0 }],
  ['cash', 20.1, false, { cash: 20.1, onAccount: 29.9 }],
  ['onAccount', 20, false, { cash: 30, onAccount: 20 }],
  ['cash', 20, true, { cash: 20, onAccount: 0 }],
] as const)('of 50 TL, %s %d (guest: %s)', (part, typed, isGuest, expected) =>
  expect(withTypedPart({ cash: 50, onAccount: 0 }, part, typed, { due: 50, isGuest })).toEqual(expected),
)

// One kuruş too much is accepted and cut to the rest, so 100.01 pays 100. From 100.02 on,
// splitAmount keeps the typed amount and canPaySplit refuses it.
test.each([
  ['amount', 100.01, true],
  ['amount', 100.02, false],
  ['amount', null, false],
  ['percentage', 100, true],
  ['percentage', 100.5, false],
] as const)('of 100 TL, %s %s can be paid: %s', (mode, typed, isPayable) => {
  // The mode is also the name of the field that holds the typed value.
  const part = { ...NOTHING_CHOSEN, mode, [mode]: typed }
  expect(canPaySplit(part, splitAmount(part, [], 100), 100)).toBe(isPayable)
})

test('of three pieces with one paid, at most two can be chosen', () => {
  const check = payableCheck(thirds('1'))
  const [line] = check.lines
  if (!line) throw new Error('There is no line')
  const selection = selectQuantity(line, 5)
  expect(selection).toEqual({ isSelected: true, quantity: 2 })
  expect(selectQuantity(line, 0).isSelected).toBe(false)
  const part = { ...NOTHING_CHOSEN, mode: 'items' as const, selections: { [line.id]: selection } }
  // Two pieces at 10 / 3 lira cost 6.67. The other dish has as much unpaid, so this is half of the
  // 13.33 due.
  expect(splitAmount(part, [check], 100)).toBe(6.67)
})

test('the costs of the lines add up to the amount on the button', () => {
  const lineOf = (id: string) => ({ id, quantity: 3, lineTotal: 10 })
  const check = payableCheck({ id: '1', totalAmount: 30, lines: ['a', 'b', 'c'].map(lineOf) })
  const one = () => 1
  // One piece of each line costs 10 together, but three times 3.33 is only 9.99. The missing kuruş
  // lands on the first line.
  expect([...lineCosts(check, one).values()]).toEqual([3.34, 3.33, 3.33])
})
