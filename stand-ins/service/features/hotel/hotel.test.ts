/*
 * Tests the hotel through its routes: which days a stay takes, what the guest pays, where the
 * money goes and what staff may do. The tests share one service, so newRoom gives each booking
 * scenario an empty room of its own, and balances are compared with their values before the test.
 * The test on staff rights changes a shared person, so a test added after it would meet those
 * rights.
 */
import { expect, test } from 'vitest'
import { PaymentMethod } from '@/services/enums/payments'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../../days'
import { balanceOf } from '../../ledger'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { bankAccounts, cashRegisters } from '../finance/moneyHolders'
import { transactionsOf } from '../finance/transactions'
import { checks } from '../restaurant/checks'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)

/**
 * Sums the balances of the restaurant's cash registers, so it doesn't matter which one receives
 * the money.
 */
const till = () => sumMoney(cashRegisters(restaurant).all.map(({ id }) => balanceOf(restaurant, id)))
const bank = () => sumMoney(bankAccounts(restaurant).all.map(({ id }) => balanceOf(restaurant, id)))

/**
 * Counts up so that room names don't repeat; the folio test also reads it to know the name of its
 * newest room.
 */
let lastRoom = 300
async function newRoom() {
  const [type] = (await api.get('/hotel/room-types')).data
  return (await api.post('/hotel/rooms', { roomTypeId: type.id, name: String(++lastRoom) })).data.id as string
}

/**
 * Takes days as offsets for dayIn. The uneven rate puts a fraction into the totals.
 */
const book = (roomId: string, from: number, to: number, details: object = {}) =>
  api.post('/hotel/reservations', {
    roomId,
    guestName: 'Ece Uysal',
    checkInDate: dayIn(from),
    checkOutDate: dayIn(to),
    roomRate: 1000.5,
    ...details,
  })

// A stay from 0 to 3 takes nights 0, 1 and 2. A guest may therefore arrive on day 3, or leave on
// day 0, without a clash, while 5 to 5 has no night at all and is invalid.
test.each([
  [0, 3, 409],
  [-1, 1, 409],
  [1, 2, 409],
  [-2, 0, 200],
  [3, 4, 200],
  [5, 5, 400],
])('while a room is taken for three nights, a stay from %i to %i gets %i', async (from, to, status) => {
  const roomId = await newRoom()
  await book(roomId, 0, 3)
  expect((await book(roomId, from, to)).status).toBe(status)
})

test('a cancelled stay frees its days in the lists and the occupancy', async () => {
  const roomId = await newRoom()
  const { id } = (await book(roomId, 10, 12)).data
  const takenDays = async () => {
    const { rooms } = (await api.get(`/hotel/occupancy?from=${dayIn(9)}&to=${dayIn(13)}`)).data.value
    return rooms.find((room: { roomId: string }) => room.roomId === roomId).days
  }
  const reserved = { reserved: true, reservationId: id }
  // The day of departure isn't a taken night, so a stay from 10 to 12 shows days 10 and 11.
  expect(await takenDays()).toEqual([
    { date: dayIn(10), ...reserved },
    { date: dayIn(11), ...reserved },
  ])
  const foundOn = async (day: string) =>
    (await api.get(`/hotel/reservations?from=${day}&to=${day}`)).data.some((stay: { id: string }) => stay.id === id)
  // The list, unlike the occupancy, does include the departure day: the stay is found on day 12
  // but not on 9 or 13.
  expect([await foundOn(dayIn(9)), await foundOn(dayIn(12)), await foundOn(dayIn(13))]).toEqual([false, true, false])
  expect((await api.put(`/hotel/reservations/${id}/cancel`, { reason: 'Uçak iptal' })).status).toBe(204)
  expect(await takenDays()).toEqual([])
  expect((await book(roomId, 10, 12)).status).toBe(200)
})

test('a guest who leaves early frees the remaining nights', async () => {
  const roomId = await newRoom()
  const { id } = (await book(roomId, -1, 4)).data
  // One after the other, because check-out is refused before check-in.
  for (const step of ['check-in', 'check-out']) await api.put(`/hotel/reservations/${id}/${step}`, {})
  const { rooms } = (await api.get(`/hotel/occupancy?from=${dayIn(-1)}&to=${dayIn(4)}`)).data.value
  const { days } = rooms.find((room: { roomId: string }) => room.roomId === roomId)
  // Of the nights from -1 to 3 only the one already spent stays taken, so the room can be booked
  // again from day 0.
  expect(days.map(({ date }: { date: string }) => date)).toEqual([dayIn(-1)])
  expect((await book(roomId, 0, 4)).status).toBe(200)
})

test('folio, cash desk, till and income agree, and a closed folio stays as it is', async () => {
  const roomId = await newRoom()
  const [tillBefore, bankBefore] = [till(), bank()]
  const { id } = (await book(roomId, 0, 3, { discountAmount: 300, depositAmount: 1000 })).data
  const folio = async () => (await api.get(`/hotel/reservations/${id}`)).data.value
  const step = async (name: string) =>
    (await api.put(`/hotel/reservations/${id}/${name}`, { paymentMethod: PaymentMethod.CreditCard })).status
  expect((await folio()).reservation).toMatchObject({ roomTotal: 3001.5, grandTotal: 2701.5, paidAmount: 1000 })
  // The calls run in this order: leaving before arriving is refused, arriving works, and arriving
  // twice is refused.
  expect([await step('check-out'), await step('check-in'), await step('check-in')]).toEqual([409, 204, 409])

  await api.post(`/hotel/reservations/${id}/charges`, { chargeType: 1, quantity: 2, unitPrice: 45 })
  const order = (unitPrice: number) =>
    api.post('/pos/send-to-kitchen', {
      roomReservationId: id,
      items: [{ productId: null, name: 'Tost', quantity: 1, unitPrice, vatRate: 10 }],
    })
  // Three orders with different fates: one is paid in cash, one stays open until check-out and one
  // is cancelled as a mistake.
  const collected = (await order(100)).data.stockDocumentId
  const open = (await order(50)).data.stockDocumentId
  const mistaken = (await order(70)).data.stockDocumentId
  expect(checks(restaurant).get(open).tableNo).toBe(`Oda ${lastRoom}`)
  expect((await api.delete(`/hotel/charges/${mistaken}`)).status).toBe(204)
  await api.post(`/pos/orders/${collected}/pay`, { paymentMethod: PaymentMethod.Cash })
  // Its payment has been taken, so it can't be removed from the bill.
  expect((await api.delete(`/hotel/charges/${collected}`)).status).toBe(409)
  // The extras are 2 × 45 = 90 plus the orders of 100 and 50 with 10% VAT, 110 and 55, which makes
  // 255. Paid so far are the deposit of 1000 and the 110 in cash.
  expect((await folio()).reservation).toMatchObject({ extraChargesTotal: 255, grandTotal: 2956.5, paidAmount: 1110 })

  expect(await step('check-out')).toBe(204)
  expect((await folio()).reservation).toMatchObject({ grandTotal: 2956.5, paidAmount: 2956.5, paymentStatus: 2 })
  // The till gains the deposit and the cash order, 1110. Check-out charges the remaining 2956.5 -
  // 1110 = 1846.5 to the card, which reaches the bank.
  expect([sumMoney([till(), -tillBefore]), sumMoney([bank(), -bankBefore])]).toEqual([1110, 1846.5])
  // The newest income entries must add up to the whole bill, so no payment is booked twice or left
  // out.
  const income = transactionsOf(restaurant).slice(-4)
  expect(sumMoney(income.map(({ amount }) => amount))).toBe(2956.5)
  const { data: rooms } = await api.get('/hotel/rooms?status=3')
  expect(rooms).toContainEqual(expect.objectContaining({ id: roomId }))

  // After check-out neither the order settled with the room nor the one paid in cash may change,
  // as either would alter a closed bill.
  const edit = await api.put(`/pos/orders/${open}/lines/${checks(restaurant).get(open).lines[0]?.id}/quantity`, {
    quantity: 2,
  })
  const reversal = await api.post(`/pos/orders/${collected}/reverse`, { reason: 'Yanlış hesap' })
  expect([outcome(edit), outcome(reversal)]).toEqual(Array(2).fill([409, 'FOLIO_LINKED']))
})

test('staff with one hotel module see rooms and stays, and change only what is theirs', async () => {
  // Set before the requests, so they run with this one module.
  people.staff.moduleKeys = ['hotel_reservations']
  const reception = clientOf(service, people.staff)
  const status = async (answer: Promise<{ status: number }>) => (await answer).status
  const roomId = await newRoom()
  // The 400 is a pass for the rights check: the booking was let through and failed on its missing
  // details. The two 403 answers are for changes that belong to other modules.
  expect([
    await status(reception.get('/hotel/rooms')),
    await status(reception.get('/hotel/room-types')),
    await status(reception.post('/hotel/reservations', { roomId })),
    await status(reception.put(`/hotel/rooms/${roomId}/status`, { status: 3 })),
    await status(reception.post('/hotel/room-types', { name: 'Çatı' })),
  ]).toEqual([200, 200, 400, 403, 403])
})
