// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { readRestoAlert } from '@/realtime/payloads'
import { alertOf, changedSubjects } from './announcements'
import { AlertMemory } from './seen'

/**
 * A payload that is no event gives null. Throwing here keeps a mistyped test row from passing as
 * an event without an alert.
 */
const read = (payload: object) => {
  const event = readRestoAlert(payload)
  if (!event) throw new Error('Not an event')
  return event
}

// Rows four and five differ in `mode`: with `auto_kitchen` the alert takes the id of the kitchen
// order, otherwise that of the guest's order. The numeric table id 7 gives the plain route,
// because only a text becomes part of the address.
test.each([
  [{ type: 'waiter_call', id: 42, tableName: 'Masa 4' }, 'call 42 /resto-orders', 'Masa 4 garson çağırdı'],
  [{ type: 'resto_order', orderId: 'a', tableName: 'Masa 4', body: 'Özel' }, 'order a /resto-orders', 'Özel'],
  [{ type: 'resto_order', orderId: 'a' }, 'order a /cashier', 'Yeni sipariş alındı'],
  [
    { type: 'table_qr_order', mode: 'auto_kitchen', orderId: 'a', qrOrderId: 'q', tableId: 'm 1' },
    'order a /resto-orders?masa=m%201',
    'Masadan yeni QR siparişi',
  ],
  [{ type: 'table_qr_order', qrOrderId: 'q', tableId: 7 }, 'qr q /resto-orders', 'Masadan yeni QR siparişi'],
  [{ type: 'online_order', orderId: 'a', orderNo: 12 }, 'online a /online-orders', 'Müşteri • 12'],
])('event %# gives the right alert', (payload, alert, body) => {
  const told = alertOf(read(payload))
  expect([`${told?.kind} ${told?.id} ${told?.route}`, told?.body]).toEqual([alert, body])
})

test("the end of a guest's order and news of its ticket refresh different lists", () => {
  const changed = (fields: object) =>
    changedSubjects(read({ type: 'table_qr_order_status', qrOrderId: 'q', ...fields }))
  expect(changed({ kitchenPrintState: 'manual_printing' })).toEqual(['guests'])
  expect(changed({})).toEqual(['guests', 'floor'])
  // A status event is valid but announces nothing, while a bare text and an object without a type
  // are no events at all.
  expect([alertOf(read({ type: 'table_qr_order_status' })), readRestoAlert('text'), readRestoAlert({})]).toEqual([
    null,
    null,
    null,
  ])
})

test('an alert comes back when its list lost it before it was ever told, unless the list is a partial one', () => {
  const news = (isListPartial: boolean) => {
    const memory = new AlertMemory(isListPartial)
    // One memory takes all four lists in turn. The first sets what is known, so `a` is not news
    // there.
    return [['a'], ['b'], ['a', 'b'], ['a']].map(list => [...memory.takeList(list).news].join())
  }
  // `a` is missing from the second list and counts as new in the third. A partial list may drop
  // open entries, so there its return means nothing.
  expect(news(false)).toEqual(['', 'b', 'a', ''])
  expect(news(true)).toEqual(['', 'b', '', ''])
})

test('a list that may be older than an alert of the hub does not end it, but the next one does', () => {
  const memory = new AlertMemory()
  memory.takeList([])
  memory.markAnnounced('call')
  // The elements are evaluated from left to right, so the first `[]` is the list that may predate
  // the alert.
  expect([memory.takeList([]).isOpen('call'), memory.takeList([]).isOpen('call')]).toEqual([true, false])
})
