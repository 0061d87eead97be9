/*
 * Checks the calculations behind the mode dashboards without rendering them: which tabs are
 * offered, who is in a hotel today, how full the hotel will be, how daily trade is merged and how
 * a due maintenance is worded. The `stay` and `room` helpers build the hotel cases. Dates are
 * fixed, mostly around 5 March 2025, so the results don't depend on the day of the run.
 */
import { expect, test } from 'vitest'
import type { OccupiedRoom } from '@/services/api/hotel'
import { HotelReservationStatus as Stay } from '@/services/enums/hotel'
import { BEAUTY_TABS } from './beauty/BeautyDashboard'
import { offeredTabs } from './DashboardTabs'
import { hotelOccupancySeries, hotelTodaySummary } from './hotel/hotelDays'
import { planBadge } from './maintenance/planBadge'
import { mergeDailySalesPurchases } from './retail/dailyTrade'
import { RETAIL_TABS } from './retail/RetailDashboard'

// One permitted module is enough for a tab: bank_accounts alone opens the cash tab. A module that
// no tab names, such as cashier, opens none.
test.each([
  [RETAIL_TABS, ['reports', 'products', 'orders', 'transactions'], ['sales', 'stock', 'orders', 'cash']],
  [RETAIL_TABS, ['stock_movements', 'bank_accounts'], ['stock', 'cash']],
  [RETAIL_TABS, ['cashier'], []],
  [BEAUTY_TABS, ['staff_accounts'], ['staff']],
])('a tab is offered only if the user may open one of its modules', (tabs, modules, shown) => {
  // The explicit string type is needed because the two dashboards' tabs have different literal
  // keys.
  expect(offeredTabs<string>(tabs, new Set(modules)).map(({ key }) => key)).toEqual(shown)
})

/**
 * Each stay is in room 101, so overlapping stays compete for the same room. The id joins arrival
 * date and status, so stays in one case must differ in one of them.
 */
const stay = (status: Stay, checkInDate: string, checkOutDate: string) => ({
  id: `${checkInDate}-${status}`,
  roomId: '101',
  status,
  checkInDate,
  checkOutDate,
})
const room = (roomId: string, reservations: OccupiedRoom['reservations'] = []): OccupiedRoom => ({
  roomId,
  reservations,
})

// The three numbers are arrivals, departures and occupied rooms. A guest due on 4 March for one
// night still counts as arriving on the 5th, but no longer occupies a room, as the booked night is
// over. A checked-in guest whose departure has passed keeps the room occupied. Two overlapping
// stays count as one occupied room, not two.
test.each([
  ['arrives today', [stay(Stay.Confirmed, '2025-03-05', '2025-03-07')], [1, 0, 1]],
  ['has arrived today', [stay(Stay.CheckedIn, '2025-03-05', '2025-03-07')], [0, 0, 1]],
  ['was expected yesterday', [stay(Stay.Confirmed, '2025-03-04', '2025-03-07')], [1, 0, 1]],
  ['was expected yesterday, for one night', [stay(Stay.Confirmed, '2025-03-04', '2025-03-05')], [1, 0, 0]],
  ['leaves today', [stay(Stay.CheckedIn, '2025-03-03', '2025-03-05')], [0, 1, 0]],
  ['should have left', [stay(Stay.CheckedIn, '2025-02-25', '2025-02-28')], [0, 1, 1]],
  ['has left early', [stay(Stay.CheckedOut, '2025-03-03', '2025-03-08')], [0, 0, 0]],
  ['never arrived', [stay(Stay.Confirmed, '2025-03-03', '2025-03-05')], [0, 0, 0]],
  [
    'one guest leaves, the next comes',
    [stay(Stay.CheckedIn, '2025-03-03', '2025-03-05'), stay(Stay.Pending, '2025-03-05T14:00:00', '2025-03-06')],
    [1, 1, 1],
  ],
  [
    'two overlap',
    [stay(Stay.CheckedIn, '2025-03-04', '2025-03-06'), stay(Stay.CheckedIn, '2025-03-05', '2025-03-08')],
    [0, 0, 1],
  ],
])('a hotel room whose guest %s', (_, stays, [arriving, leaving, occupied]) => {
  // Months count from zero in Date, so this is 5 March.
  const summary = hotelTodaySummary([room('101'), room('102')], stays, new Date(2025, 2, 5))
  expect([summary.arrivals.length, summary.departures.length, summary.occupied]).toEqual([arriving, leaving, occupied])
})

test('a forecast names each day once, also when the clocks change', () => {
  // In much of Europe the clocks go forward on 30 March 2025, a day of 23 hours. Adding 24 hours
  // at a time could then skip or repeat a date. One of two rooms is booked for that night, hence
  // 50 percent, and the day of departure is back at 0.
  const booked = { reservationId: 'a', ...stay(Stay.Confirmed, '2025-03-30', '2025-03-31') }
  const rooms = [room('101', [booked]), room('102')]
  const days = hotelOccupancySeries(rooms, [], new Date(2025, 2, 29), 3)
  expect(days.map(({ label, percent }) => [label, percent])).toEqual([
    ['29 Mar', 0],
    ['30 Mar', 50],
    ['31 Mar', 0],
  ])
  // Without rooms the share would be 0 / 0, which is NaN, so 0 is expected instead.
  expect(hotelTodaySummary([], [], new Date()).percent).toBe(0)
})

test('days with sales or purchases become one row each', () => {
  // The date counts as written, without conversion to another time zone: 21:30Z stays on 3 March.
  // The entry without a date is dropped, so its 99 appears in no row.
  const sales = [
    { date: '2025-03-05', amount: 10.1 },
    { date: '2025-03-03T21:30:00Z', amount: 20 },
    { date: '2025-03-05T23:30:00+03:00', amount: 0.2 },
    { date: null, amount: 99 },
  ]
  // toEqual compares numbers exactly, and 10.1 + 0.2 is 10.299999999999999 in floating point, so
  // the sums must be rounded to pass. 4 March had no trade and gets no row.
  expect(mergeDailySalesPurchases(sales, [{ date: '2025-03-05', amount: 4 }])).toEqual([
    { date: '2025-03-03', label: '3 Mar', sales: 20, purchases: 0, difference: 20 },
    { date: '2025-03-05', label: '5 Mar', sales: 10.3, purchases: 4, difference: 6.3 },
  ])
})

// isDueSoon stays false here, so the colour depends on the days alone: 7 is the last amber day and
// 8 the first gray one.
test.each([
  [-3, true, '3 gün gecikti', 'red'],
  [0, false, '0 gün kaldı', 'amber'],
  [7, false, '7 gün kaldı', 'amber'],
  [8, false, '8 gün kaldı', 'gray'],
])('a maintenance due in %i days', (daysUntilDue, isOverdue, text, tone) => {
  expect(planBadge({ daysUntilDue, isOverdue, isDueSoon: false })).toEqual({ text, tone })
})
