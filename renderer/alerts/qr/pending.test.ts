// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest'
import type { PendingQrOrder } from '@/services/api/restoQrOrders'
import { issueNotice, parseKitchenPrintIssues, takeNewIssues } from './issues'
import { createManualPrintWatch } from './manualPrintWatch'
import {
  canActivateTable,
  canCloseEmptyTable,
  minutesAgoText,
  pendingQrOrdersByTable,
  priceChangedNotice,
  qrApprovalState,
} from './pending'

// Announced issues are kept in localStorage, so they would otherwise count as seen in the next
// test.
afterEach(() => {
  localStorage.clear()
  vi.useRealTimers()
})

/**
 * The slash in the table id shows whether links encode it, as `m%2F1`.
 */
const issue = (qrOrderId: string, fields = {}) => ({ qrOrderId, restoTableId: 'm/1', ...fields })

test('issues are read one by one, and an unknown reason counts as uncertain', () => {
  const rows = [
    issue('1', { reason: 'printing', tableName: 7 }),
    issue('2', { reason: 'failed' }),
    { qrOrderId: 3 },
    null,
  ]
  // Four rows give two issues: a numeric id and a null row are skipped without spoiling the rest.
  // The table name 7 isn't text and becomes null.
  expect(parseKitchenPrintIssues({ items: rows })).toMatchObject([
    { qrOrderId: '1', reason: 'uncertain', tableName: null, documentCancelled: false },
    { qrOrderId: '2', reason: 'failed' },
  ])
  expect(parseKitchenPrintIssues('<html>')).toEqual([])
})

const HOUR_MS = 60 * 60_000

test('a computer tells of an issue once in 12 hours, restarts included', () => {
  const issues = parseKitchenPrintIssues([issue('1'), issue('2')])
  expect(takeNewIssues(issues, 0)).toHaveLength(2)
  // Issues 1 and 2 were marked at hour 0 and are still within 12 hours, so only issue 3 is new.
  expect(takeNewIssues([...issues, ...parseKitchenPrintIssues([issue('3')])], 11 * HOUR_MS)).toHaveLength(1)
  // At hour 13 the limit lies at hour 1, so the marks from hour 0 have lapsed and both are
  // announced again.
  expect(takeNewIssues(issues, 13 * HOUR_MS)).toHaveLength(2)
  // Broken JSON counts as nothing seen: issues announced a moment ago come up again instead of the
  // call failing.
  localStorage.setItem('tableQrKitchenPrint.seenIssues.v1', '{')
  expect(takeNewIssues(issues, 13 * HOUR_MS)).toHaveLength(2)
})

test.each([
  [[], null],
  [
    [issue('1', { zoneName: 'Salon', tableName: 'Masa 4', reason: 'failed' })],
    { body: 'Salon Masa 4 · Mutfak fişi otomatik basılamadı – elle yazdır', route: '/resto-orders?masa=m%2F1' },
  ],
  [[issue('1', { restoTableId: null })], { route: '/resto-orders' }],
  [[issue('1'), issue('2')], { body: '2 QR mutfak fişi sorun bekliyor', route: '/resto-orders' }],
])('the counter hears of %j', (issues, notice) => {
  const told = issueNotice(parseKitchenPrintIssues(issues))
  // `toMatchObject` can't take the null that an empty list gives, so that case is checked on its
  // own.
  if (notice) expect(told).toMatchObject(notice)
  else expect(told).toBeNull()
})

test('the list is fetched again when nothing more is heard of a ticket that is printed by hand', () => {
  vi.useFakeTimers()
  const refresh = vi.fn()
  const watch = createManualPrintWatch(refresh)
  for (const id of ['1', '2', '3']) watch.onPrintState(id, 'manual_printing')
  vi.advanceTimersByTime(61_000)
  // The result arrives with spaces around the id and must still end the watch of ticket 3.
  watch.onPrintState(' 3 ', 'printed')
  // The clock now stands at 63 s. Tickets 1 and 2 both expired at 62 s, and the 250 ms debounce
  // turned them into one refresh at 62.25 s.
  vi.advanceTimersByTime(2000)
  expect(refresh).toHaveBeenCalledTimes(1)
  watch.onPrintState('4', 'manual_printing')
  // Disposing has to clear the running timer, or ticket 4 would cause a second refresh within the
  // next 100 s.
  watch.dispose()
  vi.advanceTimersByTime(100_000)
  expect(refresh).toHaveBeenCalledTimes(1)
})

const order = (id: string, fields: Partial<PendingQrOrder> = {}): PendingQrOrder => ({
  id,
  restoTableId: 'm1',
  status: 'pending',
  createdAt: '2026-05-01T10:00:00Z',
  itemCount: 1,
  subTotal: 0,
  lines: [],
  ...fields,
})

test('the orders of a table wait in the order in which they came', () => {
  // Listed newest first to show the sorting; the approved order drops out.
  const orders = [order('2', { createdAt: '2026-05-01T10:05:00Z' }), order('1'), order('3', { status: 'approved' })]
  expect(
    pendingQrOrdersByTable(orders)
      .get('m1')
      ?.map(({ id }) => id),
  ).toEqual(['1', '2'])
  // Code 4 stands for a running approval, and `isStale` turns it from "processing" into "stuck".
  const states = [{}, { statusCode: 4 }, { statusCode: 4, isStale: true }].map(fields =>
    qrApprovalState(order('1', fields)),
  )
  expect(states).toEqual(['ready', 'processing', 'stuck'])
})

// The numbers are the table's status and its open orders. One open order rules out both actions,
// whatever the status.
test.each([
  ['empty', 0, 0, true, false],
  ['taken', 1, 0, false, true],
  ['taken, with an order', 1, 1, false, false],
  ['reserved', 2, 0, true, false],
  ['reserved, with an order', 2, 1, false, false],
])('a table that is %s', (_, status, openOrders, canActivate, canClose) =>
  expect([canActivateTable(status, openOrders), canCloseEmptyTable(status, openOrders, 0)]).toEqual([
    canActivate,
    canClose,
  ]),
)

test('times without a zone are UTC, and clocks may differ a little', () => {
  const now = Date.parse('2026-05-01T10:10:30Z')
  // Against 10:10:30 UTC these are 10.5 minutes ago, 1.5 minutes ago (13:09 at +03:00 is 10:09
  // UTC), 30 seconds ahead and unreadable. Minutes are rounded down, and a time ahead counts as
  // just now.
  const times = ['2026-05-01T10:00:00', '2026-05-01T13:09:00+03:00', '2026-05-01T10:11:00Z', 'dün']
  expect(times.map(time => minutesAgoText(time, now))).toEqual(['10 dk önce', '1 dk önce', 'az önce', ''])
})

test('a changed price is told with both amounts', () => {
  // The new subtotal is left out of the answer and shows as 0,00.
  const notice = 'Menü fiyatı değişmiş: talep 1.190,00 TL → mutfağa 0,00 TL olarak gönderildi.'
  expect(priceChangedNotice({ priceChanged: true, previousSubTotal: 1190 })).toBe(notice)
  expect(priceChangedNotice({})).toBeNull()
})
