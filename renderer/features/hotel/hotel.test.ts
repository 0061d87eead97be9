import { expect, test } from 'vitest'
import type { HotelOccupancy, HotelReservation, HotelRoom } from '@/services/api/hotel'
import { HotelReservationStatus as Status } from '@/services/enums/hotel'
import { eachDay } from '@/utils/days'
import { markBoard, spanOf } from './board/cells'
import { roomFigures } from './dayFigures'
import { actionsOf, canDelete } from './folio/steps'
import { countNights, nightlyRate, stayTotal } from './stayPrice'

const room = (fields: Partial<HotelRoom>): HotelRoom => ({ id: 'r', name: '301', status: 0, ...fields })

const stay = (id: string, checkInDate: string, checkOutDate: string, status = Status.Confirmed): HotelReservation => ({
  id,
  roomId: 'r',
  checkInDate,
  checkOutDate,
  status,
})

/** The board's third day is today. */
const days = ['2026-02-28', '2026-03-01', '2026-03-02', '2026-03-03']

/** One character for each day: "x" if an unknown guest has the room, "." if it is free. */
function drawBoard(occupancy: HotelOccupancy, stays: HotelReservation[] = []) {
  const marks = markBoard(days, occupancy, stays, '2026-03-02').get('r')
  return days
    .map(day => marks?.get(day) ?? '.')
    .map(mark => (mark === true ? 'x' : typeof mark === 'object' ? mark.stayId : mark))
    .join('')
}

test.each<[string, string, HotelOccupancy, HotelReservation[]?]>([
  ['the day of departure is free', '.aa.', [], [stay('a', '2026-03-01', '2026-03-03T11:00:00')]],
  ['a stay from before the board goes on', 'aa..', [], [stay('a', '2026-02-20', '2026-03-02')]],
  ['a guest who left before the period takes no night', '....', [], [stay('a', '2026-02-20', '2026-02-28')]],
  [
    'a guest who should have left takes the nights until today',
    'aaa.',
    [],
    [stay('a', '2026-02-20', '2026-02-25', Status.CheckedIn)],
  ],
  ['a guest who leaves today frees the room', 'aa..', [], [stay('a', '2026-02-20', '2026-03-02', Status.CheckedIn)]],
  [
    'a guest who left early frees the remaining nights',
    'aa..',
    [],
    [stay('a', '2026-02-20', '2026-03-09', Status.CheckedOut)],
  ],
  [
    'a guest who left as booked keeps the past nights',
    'a...',
    [],
    [stay('a', '2026-02-20', '2026-03-01', Status.CheckedOut)],
  ],
  [
    'the next guest waits for the guest who is still there',
    'aaab',
    [],
    [stay('a', '2026-02-28', '2026-03-01', Status.CheckedIn), stay('b', '2026-03-02', '2026-03-09')],
  ],
  [
    'a cancelled stay and a no-show take no night',
    '....',
    [],
    [stay('a', days[0] ?? '', '2026-03-09', Status.Cancelled), stay('b', days[0] ?? '', '2026-03-09', Status.NoShow)],
  ],
  [
    'without a day of departure nothing is taken',
    '....',
    [],
    [{ ...stay('a', '2026-03-01', ''), checkOutDate: undefined }],
  ],
  [
    'cells in one list',
    'xxa.',
    [
      { roomId: 'r', date: '2026-02-28', reserved: true },
      { roomId: 'r', date: '2026-03-01T00:00:00', status: 0 },
      { roomId: 'r', date: '2026-03-02', reservationId: 'a' },
      { roomId: 'r', date: '2026-03-03', reserved: false },
    ],
  ],
  [
    'cells by room',
    'x.a.',
    {
      rooms: [
        {
          roomId: 'r',
          days: [
            { date: '2026-02-28', reserved: true },
            { date: '2026-03-01', reserved: false },
            { date: '2026-03-02', reservationId: 'a' },
          ],
        },
        { roomId: 'other' },
      ],
    },
  ],
  [
    'a stay wins over the occupancy, and the later of two stays',
    'xab.',
    days.slice(0, 3).map(date => ({ roomId: 'r', date, reserved: true })),
    [stay('a', '2026-03-01', '2026-03-03'), stay('b', '2026-03-02', '2026-03-03')],
  ],
])('board: %s', (_, drawn, occupancy, stays) => expect(drawBoard(occupancy, stays)).toBe(drawn))

test('a board has all days from its start to its end, and at least the first', () => {
  const daysOf = (startDate: string, endDate: string) => eachDay(spanOf({ startDate, endDate }))
  expect(daysOf('2026-02-28', '2026-03-03')).toEqual(days)
  expect(daysOf('2026-02-28', '2026-02-01')).toEqual(['2026-02-28'])
})

test.each([
  ['2026-03-01', '2026-03-03', 1500, 0, 3000],
  ['2026-03-01', '2026-03-03', 1500, 3500, 0],
  ['2026-03-01', '2026-03-04', 0.1, null, 0.3],
  ['2026-03-05', '2026-03-05', 1500, 0, 0],
  ['2026-03-05', '2026-03-01', 1500, 0, 0],
  ['', '2026-03-01', 1500, 0, 0],
])('from %s to %s at %d less %s costs %d', (from, to, rate, discount, total) =>
  expect(stayTotal({ nights: countNights(from, to), rate, discount })).toBe(total),
)

test.each([
  [1200, 1200],
  [0, 2400],
  [undefined, 2400],
])('a room with price %s costs %d a night', (basePrice, rate) => {
  const types = [{ id: 't', name: 'Aile Odası', basePrice: 2400 }]
  expect(nightlyRate(room({ roomTypeId: 't', basePrice }), types)).toBe(rate)
})

test.each([
  [Status.Pending, 'in cancel'],
  [Status.Confirmed, 'in cancel'],
  [Status.CheckedIn, 'out cancel'],
  [Status.CheckedOut, ''],
  [Status.Cancelled, ''],
  [Status.NoShow, 'cancel'],
  [99, 'cancel'],
])('in status %i a stay can go: %s', (status, steps) => {
  const { canCheckIn, canCheckOut, canCancel } = actionsOf(status)
  expect([canCheckIn && 'in', canCheckOut && 'out', canCancel && 'cancel'].filter(Boolean).join(' ')).toBe(steps)
})

test('the occupancy counts active rooms by their cards', () => {
  const rooms = [
    room({ status: 1 }),
    room({ status: 1, isActive: true }),
    room({}),
    room({ status: 1, isActive: false }),
  ]
  expect(roomFigures(rooms)).toEqual({ total: 3, occupied: 2, percent: 67 })
  expect(roomFigures([])).toEqual({ total: 0, occupied: 0, percent: 0 })
})

test.each([
  ['a charge of a guest who is here', Status.CheckedIn, 550, true],
  ['a late charge', Status.CheckedOut, 90, true],
  ['a paid charge beside a late one', Status.CheckedOut, 550, false],
])('%s: whether it can be deleted', (_, status, amount, expected) => {
  const account = { ...stay('a', '2026-12-20', '2026-12-22', status), grandTotal: 640, paidAmount: 550 }
  expect(canDelete({ amount }, account)).toBe(expected)
})
