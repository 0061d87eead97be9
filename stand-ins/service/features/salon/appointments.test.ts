/*
 * Runs the salon's booking rules through the client, as requests of the salon owner. Each test
 * starts with a new service, books on a day without appointments and compares the answers with the
 * tables behind them. Where a state can't be reached by one of the requests used here, or a
 * setting is needed, the test writes to the stored rows directly.
 */
import { beforeEach, expect, test } from 'vitest'
import { AppointmentPaymentCode, AppointmentStatus } from '@/services/enums/salon'
import { dayIn } from '../../days'
import { balanceOf } from '../../ledger'
import { createService, type Service } from '../../service'
import { clientOf } from '../../testClient'
import { customers } from '../customers/customers'
import { cashRegisters } from '../finance/moneyHolders'
import { customerPackages } from '../packages/packages'
import { specialDays, unitClosures, workingHours } from './calendarSettings'
import { appointments } from './dayPlan'

const { Approved, Cancelled, Completed } = AppointmentStatus
/** A day without appointments. */
const DAY = dayIn(2)

let service: Service
let client: ReturnType<typeof clientOf>
// A new service for each test, so bookings, closures and balances of one test don't reach the
// next.
beforeEach(() => {
  service = createService({ log: () => {} })
  client = clientOf(service, service.demo.people.salonOwner)
})

/**
 * Whatever is passed in `more` comes last and wins, even an undefined value: that is how a test
 * drops the customer's id.
 */
const booking = (startTime: string, more: object = {}) => ({
  chairId: 'koltuk-1',
  appointmentDate: DAY,
  startTime: `${startTime}:00`,
  serviceIds: ['fon'],
  customerId: 'zerrin',
  ...more,
})
const book = async (startTime: string, more?: object) => {
  const { status, data } = await client.post('/appointments', booking(startTime, more))
  return { status, id: data.id, error: data.error }
}

test('a time can be booked within the hours, outside the break, and once', async () => {
  // The rows have the weekday as their id. Without a zone, the date with a time is read as local
  // time, so getDay gives the weekday of DAY itself.
  Object.assign(workingHours(service.demo.salon).get(String(new Date(`${DAY}T00:00`).getDay())), {
    breakStartTime: '13:00',
    breakEndTime: '14:00',
  })
  const statuses = []
  for (const time of ['10:00', '10:15', '10:30', '08:45', '20:45', '12:45', '14:00'])
    statuses.push([time, (await book(time)).status])
  // The service takes 30 minutes. 10:15 overlaps the first booking, while 10:30 starts just as it
  // ends. 08:45 is before opening, 20:45 would run past closing at 21:00, and 12:45 would run into
  // the break. 14:00 is allowed because the break ends then.
  expect(statuses).toEqual([
    ['10:00', 200],
    ['10:15', 409],
    ['10:30', 200],
    ['08:45', 409],
    ['20:45', 409],
    ['12:45', 409],
    ['14:00', 200],
  ])
  const { data } = await client.get('/appointments/available-slots', {
    params: { chairId: 'koltuk-1', date: DAY, durationMinutes: 60 },
  })
  const free = data.filter((slot: { isAvailable: boolean }) => slot.isAvailable)
  // An hour from 09:00 ends as the first booking starts, but one from 09:30 would overlap it. The
  // two bookings fill 10:00 to 11:00. The last start before the break is 12:00, which ends exactly
  // at 13:00.
  expect(free.slice(0, 4).map((slot: { startTime: string }) => slot.startTime)).toEqual([
    '09:00:00',
    '11:00:00',
    '11:30:00',
    '12:00:00',
  ])
})

test('a booking on a closed day or unit is refused with the reason, and adds no customer', async () => {
  const { salon } = service.demo
  const before = customers(salon).all.length
  const newcomer = { customerId: undefined, customerName: 'Ece Ak', customerPhone: '0534 000 77 12' }
  unitClosures(salon).add({ chairId: 'koltuk-1', startDate: DAY, endDate: DAY, reason: 'Tadilat' })
  expect((await book('10:00', newcomer)).error).toBe('Koltuk 1 bu tarihte kapalı: Tadilat.')
  // A special day is closed unless told otherwise. The second attempt uses another chair, so that
  // the closure of the first one can't be the reason for the refusal.
  specialDays(salon).add({ date: DAY })
  expect((await book('10:00', { ...newcomer, chairId: 'koltuk-2' })).error).toBe('İşletme bu tarihte kapalı.')
  expect(customers(salon).all).toHaveLength(before)
})

test('a cancelled appointment frees its time, and is shown until another one takes it', async () => {
  const { id } = await book('10:00')
  await client.put(`/appointments/${id}/status`, { status: Cancelled })
  const seen = async () => {
    const { data } = await client.get(`/chairs/schedule?date=${DAY}`)
    return data.chairs[0].timeSlots.flatMap((slot: { appointment?: { appointmentId: string } }) =>
      slot.appointment ? [slot.appointment.appointmentId] : [],
    )
  }
  // The cancelled appointment is still shown in its slot. After the second booking of the same
  // time, the slot holds the new one alone.
  expect(await seen()).toEqual([id])
  const next = await book('10:00')
  expect(await seen()).toEqual([next.id])
})

test('a moved appointment keeps the length that it was booked with', async () => {
  const { id } = await book('10:00', { durationMinutesOverride: 90 })
  // No length is sent with the change. The services are the same, so the 90 minutes are kept:
  // 11:00 to 12:30 rather than 11:30.
  await client.put(`/appointments/${id}`, booking('11:00'))
  expect(appointments(service.demo.salon).get(id)).toMatchObject({ startTime: '11:00:00', endTime: '12:30:00' })
})

test('a series is booked whole or not at all, and stopped from tomorrow on', async () => {
  const { id } = await book('10:00')
  // Occupies the chair on day 16, so that the first attempt at a series fails on its second date.
  await book('10:00', { appointmentDate: dayIn(16) })
  const repeat = (...days: number[]) =>
    client.post(`/appointments/${id}/recurrence`, {
      occurrenceList: days.map(days => ({ date: dayIn(days), time: '10:00:00' })),
    })
  const { salon } = service.demo
  const before = appointments(salon).all.length
  expect((await repeat(9, 16)).status).toBe(409)
  // Day 9 was free, but it must not have been booked when day 16 was refused.
  expect(appointments(salon).all).toHaveLength(before)
  expect((await repeat(23, 30)).data.createdAppointments).toHaveLength(2)
  // Three, because the appointment that started the series also lies after today. The separate
  // booking on day 16 isn't part of the series and isn't counted.
  expect((await client.delete(`/appointments/${id}/recurrence`)).data.cancelledCount).toBe(3)
})

test('an appointment is completed once, and its money arrives once', async () => {
  const { salon } = service.demo
  const { id } = await book('10:00')
  // Completing requires an approved appointment. The status is set on the stored row, without a
  // request for it.
  appointments(salon).get(id).status = Approved
  const register = cashRegisters(salon).getBy({ isDefault: true }).id
  const before = balanceOf(salon, register)
  const payment = { paymentMethod: AppointmentPaymentCode.Cash, paidAmount: 280, serviceIds: ['fon'], staffId: 'elif' }
  const complete = () => client.post(`/appointments/${id}/complete-with-report-card`, payment)
  expect([(await complete()).status, (await complete()).status]).toEqual([200, 409])
  expect(appointments(salon).get(id).status).toBe(Completed)
  expect(balanceOf(salon, register)).toBe(before + 280)
  // The charge and the payment of 280 cancel each other out in the customer's account.
  expect(balanceOf(salon, 'zerrin')).toBe(0)
  const { data } = await client.get(`/appointments/${id}/receipt`)
  expect(data.value).toMatchObject({ serviceTotal: 350, discountAmount: 70, discountPercentage: 20, paidAmount: 280 })
})

test('a report card uses one session of the package that it names last, however often it is saved', async () => {
  const { salon } = service.demo
  const [sold] = customerPackages(salon).all
  // The copy needs a list of usages of its own; sharing the list of the sold package would make
  // the two counts below meaningless.
  const other = customerPackages(salon).add({ ...sold, id: 'other', usages: [] })
  const before = sold?.usages.length ?? 0
  const { id } = await book('10:00', { customerId: sold?.customerId })
  expect((await client.get(`/appointments/${id}/report-card`)).status).toBe(404)
  for (const customerPackageId of [sold?.id, sold?.id, other.id, sold?.id])
    await client.put(`/appointments/${id}/report-card`, { description: 'Kesim', customerPackageId, sessionNumber: 2 })
  // Saving the same package twice counts once. Naming the other package and then the first again
  // leaves the other without a usage.
  expect([sold?.usages.length, other.usages.length]).toEqual([before + 1, 0])
})
