/*
 * Takes a hotel stay from booking to departure or cancellation, and answers which stays and taken
 * days fall in a range of dates. Booking refuses an overlap before it adds the row, then collects
 * the deposit. The status of a stay changes only in moveStay, which also sets the state of the
 * room. Check-out first pays the open restaurant checks of the room, then settles what is left of
 * the bill, and moves the stay last. Deposits, final payments and refunds all go through settle.
 */
import { ActivityLogType } from '@/services/enums/finance'
import { HotelRoomStatus, HotelReservationStatus as Status } from '@/services/enums/hotel'
import { PaymentMethod } from '@/services/enums/payments'
import { TransactionType } from '@/services/enums/salon'
import { daysBetween, eachDay, stayCoversDate } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { feature, get, post, put } from '../../feature'
import { Fields } from '../../fields'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { logActivity } from '../finance/activityLog'
import { defaultAccountId, readPart } from '../finance/moneyHolders'
import { bookTransaction, payBack } from '../finance/transactions'
import { collect, unpaidShares } from '../payments/tillPayments'
import { dueOf, isOpen } from '../restaurant/checks'
import { roomChecks, viewStay } from './folio'
import { HOTEL_MODULES, reservations, rooms, type Stay } from './records'

/**
 * A checked-out stay still counts as live, so its nights stay taken. freeFrom cuts off the ones
 * the guest no longer needs.
 */
const isLive = ({ status }: Stay) => status !== Status.Cancelled && status !== Status.NoShow

/** The day from which the room is free again. A guest who leaves early frees the remaining nights. */
function freeFrom({ status, checkOutDate }: Stay) {
  // With a planned departure on the 10th, a guest checked out on the 7th frees the room from the
  // 7th. Once today reaches the 10th, the planned date applies again.
  const today = dayIn(0)
  return status === Status.CheckedOut && today < checkOutDate ? today : checkOutDate
}

/** Name of the room for kitchen and cash desk. With "Oda", because a bare number could be a table's. */
export const roomLabel = (tenant: Tenant, { roomId }: Pick<Stay, 'roomId'>) => `Oda ${rooms(tenant).get(roomId).name}`

/** Takes money from a guest, or gives it back when `amount` is below zero. */
function settle(tenant: Tenant, stay: Stay, amount: number, method: PaymentMethod, at = new Date().toISOString()) {
  // A booking without a deposit, or a bill already covered, must leave no transaction and no log
  // entry.
  if (amount === 0) return
  // The part holds the size of the amount without its sign. The sign only chooses between income
  // and paying back below, so -200 becomes a refund of 200.
  const sent = new Fields({ amount: Math.abs(amount), bankAccountId: defaultAccountId(tenant) })
  const part = readPart(tenant, sent, method)
  const description = `${roomLabel(tenant, stay)}, ${stay.guestName}`
  const reason = { description, sourceId: stay.id, transactionDate: at }
  if (amount > 0) bookTransaction(tenant, TransactionType.Income, part, { categoryName: 'Hizmet Geliri', ...reason })
  else payBack(tenant, [part], reason)
  // Unlike the part, the log keeps the sign, so a refund shows there as a negative amount.
  logActivity(tenant, { type: ActivityLogType.Transaction, description, amount, at })
}

/** Books a room, and collects the deposit at once. */
export function bookStay(tenant: Tenant, wanted: Partial<Stay>, at?: string) {
  const { roomId = '', checkInDate = '', checkOutDate = '' } = wanted
  const room = rooms(tenant).get(roomId)
  // Written as a negation so that NaN is refused too. Equal dates give 0 and are refused, since a
  // stay needs at least one night.
  if (!(daysBetween(checkInDate, checkOutDate) > 0)) throw invalid('Çıkış tarihi giriş tarihinden sonra olmalıdır.')
  // Both comparisons are strict, so stays may meet on one day. Against a stay from the 3rd to the
  // 5th, a booking from the 5th to the 7th passes because 5 < 5 is false, while one from the 4th
  // to the 7th is taken.
  const isTaken = reservations(tenant).all.some(
    stay => stay.roomId === roomId && isLive(stay) && stay.checkInDate < checkOutDate && checkInDate < freeFrom(stay),
  )
  if (isTaken) throw conflict(`Oda ${room.name} bu tarihlerde dolu.`)
  // The row has to exist before the deposit is settled, because the transaction refers to the
  // stay's id.
  const stay = reservations(tenant).add(wanted)
  settle(tenant, stay, stay.depositAmount, PaymentMethod.Cash, at)
  return stay
}

/**
 * For each step, the statuses it may start from, the one it leads to and the state the room gets.
 * Cancelling gives no room state, because a room that nobody has entered needs no change.
 */
const STEPS = {
  checkIn: { from: [Status.Pending, Status.Confirmed], to: Status.CheckedIn, room: HotelRoomStatus.Occupied },
  checkOut: { from: [Status.CheckedIn], to: Status.CheckedOut, room: HotelRoomStatus.Cleaning },
  cancel: {
    from: [Status.Pending, Status.Confirmed, Status.CheckedIn, Status.NoShow],
    to: Status.Cancelled,
    room: undefined,
  },
}

export function moveStay(tenant: Tenant, id: string, step: keyof typeof STEPS) {
  const stay = reservations(tenant).get(id)
  const { from, to, room } = STEPS[step]
  // Checked before anything is written, so a refused step leaves both the room and the stay as
  // they were.
  if (!from.includes(stay.status)) throw conflict('Rezervasyon bu işlem için uygun durumda değil.')
  // A room that was used must be cleaned, whichever way the stay ends.
  const status = stay.status === Status.CheckedIn ? HotelRoomStatus.Cleaning : room
  // Undefined means that the guest never checked in and the stay is being cancelled, so the room
  // keeps its state.
  if (status !== undefined) rooms(tenant).change(stay.roomId, { status })
  stay.status = to
  return stay
}

interface CheckOut {
  method: PaymentMethod
  staffId?: string | null
  at?: string
}

/**
 * Collects the open amount. Orders to the room are paid as at the cash desk, which also takes their goods off the
 * stock.
 */
export function checkOut(tenant: Tenant, id: string, { method, staffId, at }: CheckOut) {
  const stay = reservations(tenant).get(id)
  // moveStay accepts this step from the checked-in status only, so this call throws the conflict.
  // It comes first so that no money is collected for a stay that can't be checked out.
  if (stay.status !== Status.CheckedIn) return moveStay(tenant, id, 'checkOut')
  const till = new Fields({ paymentMethod: method })
  // Checks already paid are left out, or they would be collected twice.
  for (const check of roomChecks(tenant, id).filter(isOpen))
    collect(tenant, check, {
      till,
      amount: dueOf(check),
      lines: unpaidShares(check),
      staffId,
      paidAt: at,
      isPartial: false,
    })
  // Has to come after the loop. Before it, the room's checks would still be open when the totals
  // are read.
  const { grandTotal, paidAmount } = viewStay(tenant, stay)
  // A total of 1000 with 1200 paid leaves -200, which settle gives back to the guest. The same
  // signed amount is then kept on the stay.
  const rest = sumMoney([grandTotal, -paidAmount])
  settle(tenant, stay, rest, method, at)
  stay.settledAmount = rest
  // This covers all checks of the room, including those paid before check-out.
  for (const check of roomChecks(tenant, id)) check.isFolioClosed = true
  return moveStay(tenant, id, 'checkOut')
}

function create({ tenant, body }: Call) {
  const stay = bookStay(tenant, {
    roomId: body.text('roomId'),
    guestName: body.text('guestName'),
    guestPhone: body.text('guestPhone', ''),
    guestEmail: body.text('guestEmail', ''),
    checkInDate: body.text('checkInDate').slice(0, 10),
    checkOutDate: body.text('checkOutDate').slice(0, 10),
    adultsCount: body.number('adultsCount', 1),
    childrenCount: body.number('childrenCount', 0),
    roomRate: body.number('roomRate', 0),
    discountAmount: body.number('discountAmount', 0),
    depositAmount: body.number('depositAmount', 0),
    notes: body.text('notes', ''),
  })
  return viewStay(tenant, stay)
}

/**
 * Both query values are required in practice, as the day difference must be a number of at least
 * 0. The same day twice is a valid range of one day.
 */
const spanOf = ({ query }: Call) => {
  const [from, to] = [query.get('from') ?? '', query.get('to') ?? '']
  if (!(daysBetween(from, to) >= 0)) throw invalid('Tarih aralığı geçersiz.')
  return { from, to }
}

/** Every stay that touches the days, the day of departure included. */
function listStays(call: Call) {
  const { tenant, query } = call
  const { from, to } = spanOf(call)
  const status = query.get('status')
  // Filtering makes a new array, so the sort doesn't reorder the table itself. ISO days sort
  // correctly as text.
  return reservations(tenant)
    .all.filter(
      stay =>
        stay.checkInDate <= to && stay.checkOutDate >= from && (status === null || stay.status === Number(status)),
    )
    .sort((a, b) => a.checkInDate.localeCompare(b.checkInDate))
    .map(stay => viewStay(tenant, stay))
}

/** The taken days of each room, and the stays behind them. */
function occupancy(call: Call) {
  const { tenant } = call
  const { from, to } = spanOf(call)
  const days = eachDay({ from, to })
  // Cancelled and no-show stays are dropped once here, so they appear neither in the lists nor in
  // the days below.
  const stays = reservations(tenant).all.filter(isLive)
  return {
    rooms: rooms(tenant)
      .all.filter(({ isActive }) => isActive)
      .map(({ id: roomId, name: roomName, status }) => {
        const ofRoom = stays.filter(stay => stay.roomId === roomId)
        return {
          roomId,
          roomName,
          status,
          reservations: ofRoom
            .filter(stay => stay.checkInDate <= to && stay.checkOutDate >= from)
            .map(({ id: reservationId, ...stay }) => ({ ...stay, reservationId, roomName })),
          days: days.flatMap(date => {
            // Free days yield an empty array, which flatMap drops, so only taken days are
            // returned.
            const stay = ofRoom.find(one => stayCoversDate({ ...one, checkOutDate: freeFrom(one) }, date))
            return stay ? { date, reserved: true, reservationId: stay.id } : []
          }),
        }
      }),
  }
}

feature({
  module: HOTEL_MODULES,
  routes: [get('/hotel/reservations', listStays), get('/hotel/occupancy', call => ({ value: occupancy(call) }))],
})

feature({ module: 'hotel_reservations', routes: post('/hotel/reservations', create) })

feature({
  module: 'hotel_folio',
  routes: [
    put('/hotel/reservations/:id/check-in', ({ tenant }, id) => {
      moveStay(tenant, id, 'checkIn')
    }),
    put('/hotel/reservations/:id/check-out', ({ tenant, user, body }, id) => {
      checkOut(tenant, id, { method: body.number('paymentMethod', PaymentMethod.Cash), staffId: user.staffId })
    }),
    put('/hotel/reservations/:id/cancel', ({ tenant, body }, id) => {
      // The move comes first: if it is refused, it throws and no reason is written.
      moveStay(tenant, id, 'cancel').cancellationReason = body.text('reason', '')
    }),
  ],
})
