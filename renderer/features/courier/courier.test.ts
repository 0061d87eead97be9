/*
 * Checks the functions behind the courier screens with plain values: labels, tabs and filters,
 * board columns, amounts, relative times and the request for a new courier. Nothing is rendered
 * here. Inputs are sparse orders from one small builder, so a case shows just the fields its
 * result depends on. Functions that depend on the present get it as an argument, which keeps their
 * results independent of the day the tests run.
 */
import { expect, test } from 'vitest'
import type { CourierOrder } from '@/services/api/courierOrders'
import { ExternalPlatform, PublicOrderType, CourierOrderStatus as Status } from '@/services/enums/courier'
import { BOARD_COLUMNS, boardOrders, columnOf, shownColumn } from './board/boardRules'
import { newCourierRequest } from './couriers/newCourier'
import { orderCustomerSentence, relativeTimeText } from './customerSummary'
import { isLocationStale, locationAgeText } from './location'
import { contentLines, deliveryMapUrl, netOf, splitOrderNotes } from './order/contents'
import { initialCost } from './order/costs'
import {
  buildSourceTabs,
  channelSplit,
  MANUAL_TAB,
  QR_MENU_TAB,
  sourceTabFilter,
  unmatchedActiveCount,
} from './order/tabModel'
import { newStatusName, orderSourceLabel, publicOrderKind } from './orderLabels'
import { NO_FILTERS, orderListFilter } from './orders/listFilter'

/**
 * Every order has the id '1' unless a case overrides it. The board tests below rely on that: two
 * orders built here count as the same one, and '1' is the key of a pending move.
 */
const order = (details: Partial<CourierOrder>): CourierOrder => ({ id: '1', status: Status.Pending, ...details })
const { PublicChannel, Trendyol } = ExternalPlatform

// The rows show which field wins. A platform label is trimmed and beats the platform's own name,
// but for the public channel the name in `publicChannel` beats the label. Without any source the
// result is 'Diğer', not an empty label.
test.each<[Partial<CourierOrder>, string]>([
  [{ platformLabel: ' Trendyol Moda ', externalPlatform: Trendyol }, 'Trendyol Moda'],
  [{ platformLabel: 'QR Menu', externalPlatform: PublicChannel, publicChannel: 'Dulmaro' }, 'Dulmaro'],
  [{ externalPlatform: PublicChannel }, 'QR Menü'],
  [{ externalPlatform: Trendyol }, 'Trendyol'],
  [{ externalPlatformName: 'Kapıdan' }, 'Kapıdan'],
  [{}, 'Diğer'],
])('the source of %j is called %s', (details, label) => expect(orderSourceLabel(order(details))).toBe(label))

test('the server names only a status that the program does not know yet', () => {
  // 99 plays a status that the enum lacks. For a known status the server's name is ignored, even
  // though it is sent.
  const named = (status: number) => newStatusName(order({ status, statusName: 'AtTheDoor' }))
  expect([named(Status.Pending), named(99)]).toEqual([undefined, 'AtTheDoor'])
})

test('an order at a table names the table', () => {
  expect(publicOrderKind(order({ publicOrderType: PublicOrderType.Table, restoTableName: ' 4 ' }))?.label).toBe(
    'Masa 4',
  )
  // Without an order type there is no kind at all, so callers must expect null.
  expect(publicOrderKind(order({}))).toBeNull()
})

const connection = { connectionId: 'x', platformName: 'TrendyolYemek', displayName: 'Trendyol Moda', isActive: true }

test('each source has its tab, and one that was deleted keeps its name', () => {
  // The counts leave one order over on purpose: 9 in total, less 1 manual, 5 from the QR menu and
  // 2 of the connection, makes the 1 that is expected as unmatched below.
  const counts = { total: 9, manualCount: 1, qrMenuCount: 5, connections: [{ ...connection, activeCount: 2 }] }
  const labels = (chosen: string, more = {}) => buildSourceTabs({ ...counts, ...more }, chosen).map(tab => tab.label)
  expect(labels('all')).toEqual(['Tümü', 'Trendyol Moda', 'QR Menü', 'Manuel'])
  expect(labels('all', { qrMenu: 3, dulmaro: 2 })).toContain('Dulmaro')
  // 'gone' is no longer among the connections. Its tab is still added at the end, with the label
  // that the caller remembered, or with a general one if there is none.
  expect(buildSourceTabs(counts, 'gone', { label: 'Getir Moda' }).at(-1)).toMatchObject({
    label: 'Getir Moda',
    isOrphan: true,
  })
  expect(labels('gone').at(-1)).toBe('Silinmiş bağlantı')
  expect(unmatchedActiveCount(counts)).toBe(1)
  // The display name 'Moda' doesn't tell the platform, so the tab has to carry it too, in readable
  // form: 'TrendyolYemek' becomes 'Trendyol Yemek'. Index 1 skips the tab for all sources.
  const short = { ...connection, displayName: 'Moda' }
  expect(buildSourceTabs({ connections: [short] }, 'all')[1]?.platformLabel).toBe('Trendyol Yemek')
})

/**
 * With a split, both public channels share platform 8 and differ by `publicChannel`. Null means
 * that there is no split, and then the platform alone is asked for.
 */
const SPLIT = channelSplit({ qrMenu: 1, dulmaro: 2 })

// The tab beats a platform filter that contradicts it: 'qr-menu' with platform '1' still asks for
// 8. Filter values arrive as strings and leave as numbers, and status '0' must survive although 0
// is falsy. 'dulmaro' isn't a number; it turns into platform 8 plus its channel.
test.each([
  ['qr-menu', null, {}, { platform: 8 }],
  ['qr-menu', SPLIT, { platform: '1' }, { platform: 8, publicChannel: 'lorvik' }],
  ['all', SPLIT, { platform: '8' }, { platform: 8, publicChannel: 'lorvik' }],
  ['all', null, { platform: '8' }, { platform: 8 }],
  ['all', SPLIT, { platform: 'dulmaro' }, { platform: 8, publicChannel: 'dulmaro' }],
  ['manual', SPLIT, { platform: '3', status: '0' }, { manualOnly: true, platform: 3, status: 0 }],
  ['account-7', null, {}, { connectionId: 'account-7' }],
])('tab %s with split %j and filters %j asks for %j', (tab, split, filters, asked) => {
  const { filter } = orderListFilter(tab, split, { ...NO_FILTERS, ...filters }, '')
  // The round trip through JSON drops keys whose value is undefined, so the comparison sees what
  // would be sent.
  expect(JSON.parse(JSON.stringify(filter))).toEqual(asked)
})

test('the manual tab asks for what was written by hand, the public one for its channel', () => {
  expect(sourceTabFilter(MANUAL_TAB, null)).toEqual({ manualOnly: true })
  expect(sourceTabFilter(QR_MENU_TAB, SPLIT)).toEqual({ platform: 8, publicChannel: 'lorvik' })
})

test("a card is shown in its status's column, or in its target column while it is being moved", () => {
  const [, preparing, onTheWay] = BOARD_COLUMNS
  // NearDelivery is the last status of its column, so it tests the inclusive upper bound.
  // Cancelled lies beyond the last column's bound and finds none.
  expect([Status.SearchingCourier, Status.NearDelivery, Status.Cancelled].map(columnOf)).toEqual([
    preparing,
    onTheWay,
    undefined,
  ])
  // By its status alone this order would stand in the second column. The pending move under its id
  // has to win.
  const accepted = order({ status: Status.CourierAccepted })
  expect(shownColumn(accepted, new Map([['1', { column: onTheWay }]]))).toBe(onTheWay)
})

test('an order that was just delivered is on the board only once', () => {
  const [before, after] = [order({ status: Status.OnTheWay }), order({ status: Status.Delivered })]
  // Both orders share an id, and the one with the higher status is kept. So a stale copy in the
  // active list can't hide the delivery.
  expect(boardOrders([before], [after])).toEqual([after])
})

// A missing `orderNumberForCustomer` marks a cancelled order, which is described by the customer's
// other valid orders. The date without an offset in the body is local time: at UTC+3, 20:30Z is
// 23:30 of the day before, so calendar days count here and not spans of 24 hours.
test.each([
  [{ identified: false, possiblySharedNumber: true }, 'Müşteri tanınamadı (platform telefon paylaşmıyor)', undefined],
  [{ identified: true, orderNumberForCustomer: 1 }, 'Yeni müşteri', 'ilk siparişi'],
  [
    {
      identified: true,
      orderNumberForCustomer: 3,
      firstOrderAt: '2026-03-05T10:00:00',
      previousOrderAt: '2026-12-22T20:30:00Z',
    },
    'Tekrar eden müşteri',
    'bu 3. siparişi · ilk sipariş 05.03.2026 · önceki sipariş dün',
  ],
  [{ identified: true, totalOrderCount: 1234 }, 'İptal edilen sipariş', 'müşterinin 1.234 geçerli siparişi var'],
  [{ identified: true }, 'İptal edilen sipariş', 'müşterinin başka geçerli siparişi yok'],
])('the customer in %j: %s', (summary, headline, detail) => {
  // At half past midnight, an order from an hour before counts as "dün" (yesterday).
  expect(orderCustomerSentence(summary, new Date('2026-12-23T00:30:00'))).toMatchObject(
    detail ? { headline, detail } : { headline },
  )
})

// A time without an offset is read as UTC: 11:10 is 50 minutes before 12:00Z. Larger units are
// rounded down, so 13 days give 1 week and 400 days give 1 year.
test.each([
  ['2026-12-23T11:10:00', '50 dakika önce'],
  ['2026-12-23T09:00:00', '3 saat önce'],
  ['2026-12-10T09:00:00', '1 hafta önce'],
  ['2025-11-18T09:00:00', '1 yıl önce'],
  ['', '—'],
])('%s was %s', (text, shown) => expect(relativeTimeText(text, new Date('2026-12-23T12:00:00Z'))).toBe(shown))

test('order lines get a name, a depth and a quantity, whichever of them the platform sends', () => {
  // The first line has a blank name, a level above the limit of 4 and a type with spaces and a
  // capital; the second has no quantity and a level below 0. Each is brought into range instead of
  // being dropped.
  const lines = contentLines([
    { name: '  ', quantity: 0.5, level: 9, type: ' Extra ' },
    { name: 'Soğan', level: -1, type: 'removed' },
  ])
  expect(lines).toMatchObject([
    { name: 'Adsız kalem', quantity: 0.5, level: 4, kind: 'extra' },
    { name: 'Soğan', quantity: 0, level: 0, kind: 'removed' },
  ])
})

test("a note that a platform's connection wrote isn't shown as a manual note", () => {
  const note = 'Trendyol Yemek (Moda) #4471'
  expect(splitOrderNotes(order({ note }))).toMatchObject({ connection: note, manual: '' })
  // One line of an employee's own makes the whole note manual, so that nothing typed by hand gets
  // lost.
  expect(splitOrderNotes(order({ note: `Acele\n${note}` }))).toMatchObject({ connection: '', manual: `Acele\n${note}` })
})

test('an order with the coordinates 0, 0 has no map link', () => {
  expect(deliveryMapUrl(order({ deliveryLatitude: 0, deliveryLongitude: 0 }))).toBeUndefined()
  expect(deliveryMapUrl(order({ deliveryLatitude: 41, deliveryLongitude: 29 }))).toContain('41/29')
})

test('the profit of an order is what remains after discount, commission, courier and goods', () => {
  const sold = { totalAmount: 100, discountAmount: 10, platformCommissionAmount: 15, courierFee: 20, totalCost: 60 }
  // 100 − 10 − 15 − 20 − 60 = −5, and 55 before the 60 for goods. A loss stays negative.
  expect([netOf(order(sold)), netOf(order(sold), { isBeforeCost: true })]).toEqual([-5, 55])
  // A net profit that comes with the order beats the calculation, which would give −5.
  expect(netOf(order({ ...sold, netProfit: 7 }))).toBe(7)
})

test('costs are suggested until an employee has saved the actual ones, even if those are 0', () => {
  const suggested = { courierFee: 0, suggestedCourierFee: 45, suggestedCommission: 12 }
  expect(initialCost(order(suggested))).toMatchObject({ courierFee: 45, platformCommissionAmount: 12 })
  // The time of recording decides, not the amounts: a saved 0 must not be replaced by the
  // suggested 45.
  expect(initialCost(order({ ...suggested, costRecordedAt: '2026-12-23T10:00:00Z' }))).toMatchObject({
    courierFee: 0,
    platformCommissionAmount: 0,
  })
})

test('a new courier is sent with one pay field only', () => {
  // All three pay fields are filled, as after switching between employment types in the form.
  // Those that don't belong to the chosen type must be sent as 0.
  const form = { commissionRate: 10, monthlySalary: 30_000, perDeliveryFee: 45 }
  const sent = (employmentType: number) => newCourierRequest({ ...form, employmentType } as never)
  expect(sent(1)).toMatchObject({ commissionRate: 0, monthlySalary: 30_000, perDeliveryFee: 0 })
  expect(sent(0)).toMatchObject({ commissionRate: 10, monthlySalary: 0, perDeliveryFee: 0 })
})

// The edges are exact: 44 seconds are still 'az önce', 45 already '1 dk önce'. A position is stale
// after more than five minutes, so at 5:01 it is stale though its text still says 5. A missing
// position counts as stale.
test.each([
  ['2026-12-23T11:59:16Z', 'az önce', false],
  ['2026-12-23T11:59:15Z', '1 dk önce', false],
  ['2026-12-23T11:55:00', '5 dk önce', false],
  ['2026-12-23T11:54:59Z', '5 dk önce', true],
  ['2026-12-22T12:00:00Z', '1 gün önce', true],
  [null, 'konum yok', true],
])('a position from %s is shown as "%s"', (text, age, isStale) => {
  const now = new Date('2026-12-23T12:00:00Z')
  expect([locationAgeText(text, now), isLocationStale(text, now)]).toEqual([age, isStale])
})
