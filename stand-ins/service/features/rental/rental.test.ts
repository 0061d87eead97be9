/*
 * Tests the rental feature through its HTTP routes, from availability and booking to hand-over,
 * return, payment, promo codes and access rights. One service with its demo data is shared by all
 * tests, so each test creates its own vehicle class and cars and isn't disturbed by the bookings
 * of others. Two clients send the requests: the owner sets up classes, prices and cars, and a
 * staff member does the work at the desk. Some checks read the tables directly to see effects that
 * the answers don't carry.
 */
import { expect, test } from 'vitest'
import { RentalPaymentMethod, RentalVehicleStatus, RentalReservationStatus as Status } from '@/services/enums/rentacar'
import { sumMoney } from '@/utils/money'
import { businessTime, dayIn } from '../../days'
import { balanceOf } from '../../ledger'
import { createService } from '../../service'
import { clientOf } from '../../testClient'
import { bankAccounts, cashRegisters } from '../finance/moneyHolders'
import { vehicles } from './records'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)
// With this one module, the desk may book and read prices, but gets 403 for changing prices or
// reading campaigns.
people.staff.moduleKeys = ['rentacar_reservations']
const desk = clientOf(service, people.staff)

/**
 * Days count from today, so the tests don't depend on the date they run on. The fixed hour lets
 * one rental end at the very minute another begins.
 */
const time = (days: number, hour = '10:00') => `${dayIn(days)}T${hour}`

/**
 * Shared by all tests, so that class names and plates stay distinct. A repeated plate would be
 * refused by the vehicle route.
 */
let count = 0
/** Adds a vehicle class with this many cars, for 100 lira a day before VAT. */
async function newClass(cars = 1, plan: object = {}) {
  // The count is raised before use, so the first class has number 1 and its first car the plate 06
  // TST 10. Fields in plan come last and can override the daily rate.
  const { id: vehicleClassId } = (await api.post('/rentacar/classes', { name: `Sınıf ${++count}`, code: 'S' })).data
  await api.post('/rentacar/pricing/plans', { vehicleClassId, dailyRate: 100, ...plan })
  const plates = Array.from({ length: cars }, (_, car) => `06 TST ${count}${car}`)
  for (const plate of plates)
    await api.post('/rentacar/vehicles', { vehicleClassId, plate, brand: 'Arvena', model: 'Lira', currentKm: 500 })
  return {
    vehicleClassId,
    cars: plates.map(plate => vehicles(restaurant).getBy({ plate }).id),
  }
}

/**
 * Returns the whole answer without checking it, so that tests can look at refusals as well. No
 * vehicle is named unless details does so, which leaves the choice of car to the hand-over.
 */
const book = (vehicleClassId: string, from: number, to: number, details: object = {}) =>
  desk.post('/rentacar/reservations', {
    customerId: 'nermin-ozturk',
    customerName: 'Nermin Öztürk',
    vehicleClassId,
    pickupDateTime: time(from),
    dropoffDateTime: time(to),
    channel: 0,
    extras: [],
    drivers: [],
    ...details,
  })
const ask = async (filter: object, from: number, to: number) =>
  (
    await desk.get('/rentacar/reservations/availability', {
      params: { ...filter, startDate: time(from), endDate: time(to) },
    })
  ).data.value
/**
 * Pass the owner's client as the last argument for steps that staff may not take, or to show that
 * even the owner is refused.
 */
const step = async (id: string, status: Status, who = desk) =>
  (await who.put(`/rentacar/reservations/${id}/status`, { status })).status
const read = async (id: string) => (await desk.get(`/rentacar/reservations/${id}`)).data.value

// The car is taken from 10:00 on day 2 to 10:00 on day 5. Rentals 3 to 5 and 1 to 3 overlap that.
// Rentals 0 to 2 and 5 to 6 merely touch it, which is allowed. Rental 4 to 4 has no length and
// gets 400 instead of 409, because the period is checked before availability.
test.each([
  [3, 5, 409],
  [1, 3, 409],
  [0, 2, 200],
  [5, 6, 200],
  [4, 4, 400],
])('while the only car is booked from day 2 to 5, a rental from %i to %i gets %i', async (from, to, status) => {
  const { vehicleClassId } = await newClass()
  await book(vehicleClassId, 2, 5)
  expect((await book(vehicleClassId, from, to)).status).toBe(status)
})

test('a class has as many free cars as can still be promised, and names what is in the way when there is none', async () => {
  const { vehicleClassId, cars } = await newClass(4)
  const asked = () => ask({ classId: vehicleClassId }, 1, 3)
  expect(await asked()).toMatchObject({ isAvailable: true, availableCount: 4, conflicting: [] })
  await api.put(`/rentacar/vehicles/${cars[0]}/status`, { status: RentalVehicleStatus.Maintenance })
  await book(vehicleClassId, 1, 2)
  // Of 4 cars, one is in maintenance and one is promised by a booking that names no car, which
  // leaves 2.
  expect(await asked()).toMatchObject({ availableCount: 2 })
  const chosen = (await book(vehicleClassId, 2, 4, { vehicleId: cars[1] })).data.value
  expect(await ask({ vehicleId: cars[1] }, 1, 3)).toMatchObject({
    isAvailable: false,
    conflicting: expect.arrayContaining([expect.objectContaining({ reservationNo: chosen.reservationNo })]),
  })
  await book(vehicleClassId, 0, 9)
  const full = await asked()
  // The three usable cars face three bookings that touch days 1 to 3, so all three are named as
  // conflicts. Cancelling one below frees one car.
  expect([full.isAvailable, full.availableCount, full.conflicting.length]).toEqual([false, 0, 3])
  await step(chosen.id, Status.Cancelled)
  expect(await asked()).toMatchObject({ isAvailable: true, availableCount: 1, conflicting: [] })
})

test("an overdue car can't be booked until it is returned, and the dashboard shows it", async () => {
  const { vehicleClassId, cars } = await newClass()
  // The rental lies in the past, from day -4 to day -2, so it is already 2 days late when the car
  // is handed over.
  const { id } = (await book(vehicleClassId, -4, -2)).data.value
  await step(id, Status.Confirmed)
  await desk.post(`/rentacar/reservations/${id}/checkout`, {})
  // Picks this test's own rental, since the dashboard covers the whole business.
  const overdue = async () =>
    (await desk.get('/rentacar/dashboard')).data.value.overdueReturns.find(
      (late: { reservationId: string }) => late.reservationId === id,
    )
  expect(await overdue()).toMatchObject({ daysOverdue: 2 })
  // Days 5 and 6 are long after the agreed return, yet the car is refused because it is still with
  // the customer.
  expect((await ask({ vehicleId: cars[0] }, 5, 6)).isAvailable).toBe(false)
  await desk.post(`/rentacar/reservations/${id}/checkin`, {})
  expect((await ask({ vehicleId: cars[0] }, 5, 6)).isAvailable).toBe(true)
  expect(await overdue()).toBeUndefined()
})

test('each step of a reservation is taken in order, and changes the status of its car', async () => {
  const { vehicleClassId, cars } = await newClass()
  const { id } = (await book(vehicleClassId, 0, 2)).data.value
  // A function, so that each call reads the current row after the latest step.
  const car = () => vehicles(restaurant).get(cars[0] ?? '')
  const post = async (name: string, odometerKm: number) =>
    (await desk.post(`/rentacar/reservations/${id}/${name}`, { odometerKm })).status
  // A draft can neither be handed over nor completed. Confirming it works, and the hand-over below
  // then succeeds.
  expect([await post('checkout', 900), await step(id, Status.Completed), await step(id, Status.Confirmed)]).toEqual([
    409, 409, 204,
  ])
  expect([await post('checkout', 900), car().status]).toEqual([204, RentalVehicleStatus.Rented])
  expect((await api.delete(`/rentacar/vehicles/${cars[0]}`)).status).toBe(409)
  // The step itself exists, so staff get 403 and not 409: cancelling after hand-over is reserved
  // for the owner.
  expect(await step(id, Status.Cancelled)).toBe(403)
  expect([await post('checkin', 1300), car().status, car().currentKm]).toEqual([
    204,
    RentalVehicleStatus.Available,
    1300,
  ])
  // Nothing follows a completed rental, so even the owner gets 409.
  expect([await step(id, Status.Completed), await step(id, Status.Cancelled, api)]).toEqual([204, 409])
  // The booking named no car. The plate appears because the hand-over chose one and stored its id.
  expect(await read(id)).toMatchObject({ pickupOdometer: 900, returnOdometer: 1300, vehiclePlate: car().plate })
})

test('total, payments, till and bank agree, and a payment in another way finds its place', async () => {
  const { vehicleClassId } = await newClass(1, { advanceDepositPercentage: 10, securityDeposit: 500 })
  const sum = (holders: { id: string }[]) => sumMoney(holders.map(({ id }) => balanceOf(restaurant, id)))
  const money = () => [sum(cashRegisters(restaurant).all), sum(bankAccounts(restaurant).all)]
  // The accounts may already hold money, so the test compares the change and not the balance.
  const before = money()
  const { id } = (await book(vehicleClassId, 1, 4)).data.value
  // 3 days at 100 make 300, VAT of 20 percent makes 360, and 10 percent of that is 36.
  expect(await read(id)).toMatchObject({ grandTotal: 360, depositAmount: 36, securityDeposit: 500, paidAmount: 0 })
  const pay = async (amount: number, paymentMethod: RentalPaymentMethod) =>
    (
      await desk.post(`/rentacar/reservations/${id}/payments`, {
        amount,
        paymentMethod,
        paymentDate: businessTime().slice(0, 16),
      })
    ).status
  expect(await pay(0, RentalPaymentMethod.Cash)).toBe(400)
  await pay(100.1, RentalPaymentMethod.Cash)
  // These four payments make 260, and all of it must reach the bank accounts, while the 100.1 in
  // cash goes to the till.
  for (const method of [1, 2, 3, 4]) await pay(65, method)
  expect(await read(id)).toMatchObject({ paidAmount: 360.1 })
  expect(money().map((now, index) => sumMoney([now, -(before[index] ?? 0)]))).toEqual([100.1, 260])
})

test('a promo code counts while its campaign runs, and as often as it may', async () => {
  // Three cars, so that no attempt fails with 409 for lack of a vehicle before the code is looked
  // at.
  const { vehicleClassId } = await newClass(3)
  // The campaign runs today only, while the rentals start tomorrow: the day of booking counts. The
  // discount type is left out and defaults to a percentage.
  await api.post('/rentacar/campaigns', {
    title: 'Deneme',
    promoCode: 'DENEME',
    discountValue: 12.5,
    startDate: dayIn(0),
    endDate: dayIn(0),
    minRentalDays: 2,
    usageLimit: 1,
  })
  const tried = async (promoCode: string, to: number) => (await book(vehicleClassId, 1, to, { promoCode })).status
  // The second attempt lasts 1 day, below the minimum of 2. A refused attempt doesn't use up the
  // single use.
  expect([await tried('SONBAHAR', 4), await tried('DENEME', 2)]).toEqual([400, 400])
  // 4 days at 100 make 400, less 12.5 percent is 350, and VAT of 70 brings it to 420.
  expect((await book(vehicleClassId, 1, 5, { promoCode: 'DENEME' })).data.value).toMatchObject({
    subtotal: 400,
    discountTotal: 50,
    taxTotal: 70,
    grandTotal: 420,
  })
  expect(await tried('DENEME', 5)).toBe(400)
})

test('staff at the desk read prices and change none; an emptied field is cleared', async () => {
  const { vehicleClassId, cars } = await newClass()
  const status = async (answer: Promise<{ status: number }>) => (await answer).status
  expect([
    await status(desk.get('/rentacar/pricing/plans')),
    await status(desk.get('/rentacar/extras')),
    await status(desk.post('/rentacar/pricing/plans', { vehicleClassId })),
    await status(desk.get('/rentacar/campaigns')),
    await status(api.delete(`/rentacar/classes/${vehicleClassId}`)),
  ]).toEqual([200, 200, 403, 403, 409])
  const path = `/rentacar/vehicles/${cars[0]}`
  await api.put(path, { color: 'Mavi', modelYear: 2024 })
  // The second update leaves out the color and the model year. Both are optional fields, so they
  // return to their blank values instead of keeping the earlier ones.
  expect((await api.put(path, { notes: 'Yeni' })).data.value).toMatchObject({
    color: '',
    modelYear: null,
    notes: 'Yeni',
  })
})
