/*
 * Checks how writes that still wait in the offline queue change the bills that the cashier sees.
 * Small builders create the writes and the server's checks, and openBills applies the writes one
 * after another to those checks. The large table of cases then compares the amount due and the
 * note of each table, while the last tests call applyLineEdit directly for combos, rounding and
 * removed lines. The order of the writes within a case matters: an order before a move goes along
 * with it, one after it doesn't.
 */
import { expect, test } from 'vitest'
import type { PosOrder } from '@/services/api/pos'
import { offlineId } from '@/services/offline/idMap'
import { amountDue } from './order'
import { applyLineEdit, openBills, type WaitingWrite, waitingNote } from './waitingBills'

/**
 * Shared by all cases, so each write gets a key of its own unless the case sets one. openBills
 * goes by the order of the array, not by this number.
 */
let position = 0
const write = (url: string, body: object, details: Partial<WaitingWrite> = {}): WaitingWrite => ({
  idempotencyKey: `key-${++position}`,
  position,
  enqueuedAt: 0,
  method: 'POST',
  url,
  body,
  headers: {},
  attempts: 0,
  serverFailures: 0,
  ...details,
})
/**
 * Null is enough to mark a write as sent, because isSent only asks whether createdId is undefined.
 */
const sent = { createdId: null }
/**
 * One item of 25 lira. Without createdId the order is still waiting and its check gets the
 * temporary id made from `key`. With it, openBills takes the server's check of that id if it is
 * listed, and places it on this order's table.
 */
const order = (key: string, restoTableId: string, createdId?: string) =>
  write(
    '/pos/send-to-kitchen',
    { restoTableId, items: [{ quantity: 1, unitPrice: 25 }] },
    { idempotencyKey: key, createdId },
  )
const move = (from: string, to: string) => write(`/resto-tables/${from}/move`, { targetTableId: to })
const pay = (id: string) => write(`/pos/orders/${id}/pay`, {})
/** A part payment of the whole table, for all its checks. */
const part = (amount: number, checks: string[], owed?: number, details = {}) =>
  write('/pos/tables/4/split-pay', {}, { about: { amount, checks, owed }, ...details })
/**
 * The tea has no unit price, so priceAt goes by proportion: 3 instead of 2 cost 50 × 3 / 2 = 75,
 * which raises the check from 100 to 125.
 */
const edit = (id: string, quantity: number, details = {}) =>
  write(`/pos/orders/${id}/lines/tea/quantity`, { quantity }, { method: 'PUT', ...details })
/**
 * The query has to be cut off before the path is matched, or it would become part of the line id
 * and no line would be found.
 */
const remove = (id: string) => write(`/pos/orders/${id}/lines/tea?expectedVersion=1`, {}, { method: 'DELETE' })

/**
 * The temporary id of the order whose key is "early", so that a later payment can name that order
 * before the server knows it.
 */
const early = offlineId('early')

/** A check of two teas for 50 lira and a soup for 50. `name` is its id, or "id:40" if 40 lira of it are paid. */
function check(name: string, restoTableId: string): PosOrder {
  const [id = '', paid] = name.split(':')
  const lines = [
    { id: 'tea', quantity: 2, lineTotal: 50 },
    { id: 'soup', quantity: 1, lineTotal: 50 },
  ]
  return { id, restoTableId, totalAmount: 100, paidAmount: Number(paid ?? 0), lines }
}

/** Each case has the table of each check on the server, the waiting writes, and each table's amount due and note. */
test.each<[string, Record<string, string>, WaitingWrite[], Record<string, [due: number, note?: string]>]>([
  ['an order joins its table', { a: '4' }, [order('early', '4')], { 4: [125, 'Sipariş gönderilecek'] }],
  [
    'guests who sit down after a move have a bill of their own',
    { a: '4' },
    [order('early', '4'), move('4', '5'), order('late', '4')],
    { 4: [25, 'Sipariş gönderilecek'], 5: [125, 'Sipariş gönderilecek'] },
  ],
  ['two moves follow each other', { a: '4', b: '5' }, [move('5', '6'), move('4', '5')], { 5: [100], 6: [100] }],
  [
    'an order that was just sent stays where the server lists it',
    { a: '5', late: '4' },
    [move('4', '5'), order('key', '4', 'late')],
    { 4: [100], 5: [100] },
  ],
  ['a paid bill leaves its table', { a: '4', b: '4' }, [pay('a'), pay('b')], { 4: [0, 'Ödendi, gönderilecek'] }],
  [
    'the next guests owe what they order',
    { a: '4' },
    [order('early', '4'), pay('a'), pay(early), order('late', '4')],
    { 4: [25, 'Sipariş gönderilecek'] },
  ],
  ['a part lowers what is left', { a: '4', 'b:40': '4' }, [part(90, ['a', 'b'])], { 4: [70, 'Ödeme gönderilecek'] }],
  [
    'a part goes along with the guests, and the next ones owe all of theirs',
    { a: '4', b: '4' },
    [part(120, ['a', 'b']), move('4', '5'), order('late', '4')],
    { 4: [25, 'Sipariş gönderilecek'], 5: [80, 'Ödeme gönderilecek'] },
  ],
  [
    'the payment of the rest ends the bill with its parts',
    { a: '4', b: '4' },
    [part(120, ['a', 'b']), part(80, ['a', 'b']), order('late', '4')],
    { 4: [25, 'Sipariş gönderilecek'] },
  ],
  [
    'a payment finds an order that has got its real name',
    { a: '4', late: '4' },
    [part(200, ['a', offlineId('key')])],
    { 4: [0, 'Ödendi, gönderilecek'] },
  ],
  [
    'an order that was just sent is paid before the list has it',
    {},
    [order('key', '4', 'late'), pay('late')],
    { 4: [0, 'Ödendi, gönderilecek'] },
  ],
  ['a changed dish counts', { a: '4' }, [edit('a', 3)], { 4: [125, 'Değişiklik gönderilecek'] }],
  ['a removed dish is not paid', { a: '4' }, [remove('a'), part(30, ['a'])], { 4: [20, 'Ödeme gönderilecek'] }],
  ['a part that was just sent counts once', { 'a:40': '4' }, [part(40, ['a'], 100, sent)], { 4: [60] }],
  ['a part whose answer is on its way counts once', { 'a:50': '4' }, [part(50, ['a'], 100)], { 4: [50] }],
  ['a part that the list lacks counts', { a: '4' }, [part(40, ['a'], 100, sent)], { 4: [60, 'Ödeme gönderilecek'] }],
  ['a change that the list has is over', { a: '4' }, [edit('a', 2, sent)], { 4: [100] }],
])('%s', (_, listed, writes, expected) => {
  const checks = Object.entries(listed).map(([name, table]) => check(name, table))
  // Only the order with the key "key" has got a real id. A payment that still names its temporary
  // id must therefore find the check "late".
  const bills = openBills(checks, writes, { sendable: writes, realIdOf: id => (id === offlineId('key') ? 'late' : id) })
  // Paid checks count too, so a table whose bill is fully paid still appears, with 0 due.
  const tables = [...new Set([...bills.checks, ...bills.paid].map(({ restoTableId }) => restoTableId ?? ''))]
  const shown = tables.map(table => {
    const own = bills.checks.filter(({ restoTableId }) => restoTableId === table)
    // Only the sum is meaningful: payChecks books a part entirely on the first check. A part of
    // 120 for two checks of 100 leaves 80 for the table, whichever check carries it.
    const due = own.reduce((sum, each) => sum + amountDue(each), 0)
    const note = waitingNote(own, own.length === 0)
    // The note is left out when there is none, since arrays of different lengths aren't equal.
    return [table, note ? [due, note] : [due]]
  })
  expect(Object.fromEntries(shown)).toEqual(expected)
})

test('the rest of a bill can be paid at once while only a colleague can send a part of it', () => {
  const writes = [part(50, ['a'], 100)]
  const billWith = (name: string, sendable: WaitingWrite[]) => openBills([check(name, '4')], writes, { sendable })
  // If this session can send the part, the check is marked as updating until that is done. A
  // colleague's part lowers the amount due but must not block the check.
  expect([writes, []].map(sendable => billWith('a', sendable).checks[0]?.isUpdating)).toEqual([true, false])
  // Another payment has paid 50 lira already. The colleague's part pays the other 50.
  expect(billWith('a:50', []).checks).toEqual([])
})

/**
 * The dish stands before its combo and "stray" names a parent that isn't there, so neither the
 * order of the lines nor a mere parentLineId may decide what changes.
 */
const menu = [
  { id: 'x' },
  { id: 'dish', parentLineId: 'menu', quantity: 2 },
  { id: 'menu', quantity: 2, lineTotal: 100 },
  { id: 'stray', parentLineId: 'gone', quantity: 2 },
]

// Quantities are in the order of the lines above. For 3 combos the factor is 3 / 2, so the dish
// goes from 2 to 3 and the price from 100 to 150. For 0 both lines go, but the check stays because
// two others remain.
test.each([
  ['more', 3, [undefined, 3, 3, 2], 150],
  ['fewer', 1, [undefined, 1, 1, 2], 50],
  ['none', 0, [undefined, 2], 0],
])('%s of a combo changes its dishes too', (_, quantity, quantities, totalAmount) => {
  const [edited] = applyLineEdit([{ id: '1', totalAmount: 100, lines: menu }], {
    orderId: '1',
    lineId: 'menu',
    quantity,
  })
  expect(edited?.lines?.map(line => line.quantity)).toEqual(quantities)
  expect(edited?.totalAmount).toBe(totalAmount)
})

// The unit price with VAT is 36.6685, rounded to 36.67. Ten cost 366.685, rounded to 366.69,
// whereas ten times the rounded price would be 366.70. priceAt may use the unit price here because
// it also gives the current 36.67.
test('a changed quantity costs the same as on the server, and a check disappears with its last line', () => {
  const line = { id: 'tea', quantity: 1, unitPrice: 33.335, vatRate: 10, lineTotal: 36.67 }
  const checks = [{ id: '1', totalAmount: 36.67, lines: [line] }]
  const edit = (quantity: number) => applyLineEdit(checks, { orderId: '1', lineId: 'tea', quantity })
  expect(edit(10)[0]?.totalAmount).toBe(366.69)
  expect(edit(0)).toEqual([])
})
