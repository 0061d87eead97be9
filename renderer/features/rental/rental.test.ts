/*
 * Checks the rules behind the rental screens without rendering anything: tier checks and texts,
 * the reading of photo addresses, the steps a reservation offers, and what is sent for a new one.
 * Most cases are tables whose rows hold an input and the expected answer.
 */
import { expect, test } from 'vitest'
import { RentalReservationStatus as Status } from '@/services/enums/rentacar'
import { refuseTiers, type TypedTier, tierText } from './pricing/tiers'
import { readPhotoAddresses } from './reservations/handover'
import { newReservation, toReservation, withDriver } from './reservations/newReservation'
import { reservationActions } from './reservations/reservationActions'

/**
 * Leaves the end open unless one is given. The price is the same throughout because refuseTiers
 * doesn't look at it.
 */
const tier = (minDays: number | null, maxDays: number | null = null): TypedTier => ({
  minDays,
  maxDays,
  dailyRate: 900,
})

// The third row has tiers that overlap and one that lasts a single day, and both are accepted. The
// refused rows show that the message counts tiers from 1 and that an empty first day is treated
// like 0.
test.each<[TypedTier[], string | undefined]>([
  [[], undefined],
  [[tier(1, 3), tier(4, 7), tier(8)], undefined],
  [[tier(1, 5), tier(3, 3)], undefined],
  [[tier(0)], '1. kademe: Min gün 1 veya daha büyük olmalı'],
  [[tier(1), tier(null, 3)], '2. kademe: Min gün 1 veya daha büyük olmalı'],
  [[tier(1, 3), tier(5, 3)], '2. kademe: Maks gün, min günden küçük olamaz'],
])('the tiers %j are refused with %s', (tiers, refusal) => expect(refuseTiers(tiers)).toBe(refusal))

test('a tier without an end says so', () => {
  expect([tierText({ minDays: 7, maxDays: 13, dailyRate: 900 }), tierText({ minDays: 8, dailyRate: 812.5 })]).toEqual([
    '7-13 gün: 900 TL/gün',
    '8+ gün: 812,50 TL/gün',
  ])
})

test('photo addresses stand in lines, or between commas', () => {
  // Line breaks, blank lines, spaces and a comma at the start of a line must not yield empty
  // entries. sortOrder counts the addresses found, not the separators, hence 0 to 2 without gaps.
  expect(readPhotoAddresses(' https://a.test/1.jpg, https://a.test/2.jpg\r\n\n,https://a.test/3.jpg')).toEqual([
    { url: 'https://a.test/1.jpg', sortOrder: 0 },
    { url: 'https://a.test/2.jpg', sortOrder: 1 },
    { url: 'https://a.test/3.jpg', sortOrder: 2 },
  ])
})

// Each row gives a status, the next step, and then what else the owner and the staff may do. The
// roles differ only for a rental that is checked out, which the owner alone may cancel. 99 is no
// known status and must offer nothing.
test.each([
  [Status.Draft, 'Onayla', 'ekle, iptal', 'ekle, iptal'],
  [Status.Confirmed, 'checkout Gelmedi', 'ekle, iptal', 'ekle, iptal'],
  [Status.CheckedOut, 'checkin', 'ekle, iptal', 'ekle'],
  [Status.Returned, 'Tamamla', 'ekle', 'ekle'],
  [Status.Completed, '', 'ekle', 'ekle'],
  [Status.Cancelled, '', '', ''],
  [Status.NoShow, '', '', ''],
  [99, '', '', ''],
])('rental status %i offers "%s", the owner also "%s", staff "%s"', (status, next, owner, staff) => {
  // Flattens the actions into two texts that fit the table. A handover comes before the step
  // labels, so "checkout Gelmedi" means the handover checkout plus one step labelled Gelmedi.
  const told = (isOwner: boolean) => {
    const { handover, steps, canAdd, canCancel } = reservationActions(status, isOwner)
    const rest = [canAdd && 'ekle', canCancel && 'iptal'].filter(Boolean).join(', ')
    return [[handover, ...steps.map(({ label }) => label)].filter(Boolean).join(' '), rest]
  }
  expect([told(true), told(false)]).toEqual([
    [next, owner],
    [next, staff],
  ])
})

test('a reservation is sent without its empty fields', () => {
  const [first, second] = withDriver(withDriver([]))
  // Narrows the types for the lines below, since array elements may be undefined to the compiler.
  if (!first || !second) throw new Error('no drivers')
  expect([first.isPrimary, second.isPrimary]).toEqual([true, false])
  const values = {
    ...newReservation('suv'),
    pickupDateTime: '2026-06-01T10:00',
    dropoffDateTime: '2026-06-06T12:00',
    quantities: { seat: 2, cover: 0 },
    drivers: [
      { ...first, fullName: '  ' },
      { ...second, fullName: 'Ece Uysal', tckn: '10000000146' },
    ],
  }
  // The trip through JSON leaves what would really be sent: undefined members vanish, while a null
  // or an empty text would stay and fail the comparison. The extra with quantity 0 and the driver
  // whose name is only spaces must both be gone.
  expect(JSON.parse(JSON.stringify(toReservation(values, { id: 'ece', name: 'Ece Uysal' })))).toEqual({
    customerId: 'ece',
    customerName: 'Ece Uysal',
    vehicleClassId: 'suv',
    pickupDateTime: '2026-06-01T10:00',
    dropoffDateTime: '2026-06-06T12:00',
    channel: 0,
    extras: [{ extraId: 'seat', quantity: 2 }],
    drivers: [{ fullName: 'Ece Uysal', tckn: '10000000146', isPrimary: false }],
  })
})
