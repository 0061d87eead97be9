/*
 * Seeds a small hotel for the demo restaurant: room types, rooms with drawn photos, and stays in
 * different states. The rooms are made first, and their ids, keyed by room number, are handed to
 * the step that books the stays. Every stay starts as a booking and is then left as it is, checked
 * in, checked out, cancelled or given a status directly. Arrival and departure are counted in days
 * from today.
 */
import { HotelChargeType, HotelRoomStatus as Room, HotelReservationStatus as Status } from '@/services/enums/hotel'
import { PaymentMethod } from '@/services/enums/payments'
import { dayIn, daysAgo } from '../days'
import { feature } from '../feature'
import { charges, reservations, rooms, roomTypes, type Stay } from '../features/hotel/records'
import { bookStay, checkOut, moveStay } from '../features/hotel/stays'
import { addDrawing } from '../features/shell/files'
import type { Tenant } from '../people'
import type { Service } from '../service'

/** A bed under a window, in the colours of the room. */
const picture = (wall: string, blanket: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 200"><rect width="320" height="200" fill="${wall}"/><rect x="190" y="24" width="90" height="66" rx="4" fill="#bae6fd" stroke="#fff" stroke-width="6"/><path d="M0 160h320v40H0z" fill="#a8a29e"/><rect x="30" y="84" width="16" height="84" rx="6" fill="#78350f"/><rect x="40" y="112" width="150" height="46" rx="8" fill="#fff"/><path d="M86 112h104a8 8 0 0 1 8 8v38H86z" fill="${blanket}"/><rect x="48" y="100" width="40" height="20" rx="8" fill="#f1f5f9"/></svg>`

function seedRooms(service: Service, tenant: Tenant) {
  // Returns the id that the rooms refer to. The capacity also serves as the maximum number of
  // adults.
  const type = (name: string, basePrice: number, capacity: number, color: string, displayOrder: number) =>
    roomTypes(tenant).add({ name, basePrice, capacity, maxAdults: capacity, maxChildren: 1, color, displayOrder }).id
  const standard = type('Standart Oda', 1850, 2, '#2563eb', 1)
  const sea = type('Deniz Manzaralı', 2650, 2, '#0f766e', 2)
  const suite = type('Süit', 4200, 4, '#b45309', 3)
  // Stores the drawing and returns the photo entry for it, with the stored name as both url and
  // objectName.
  const drawn = (name: string, wall: string, blanket: string, isCover: boolean, sortOrder: number) => {
    const objectName = addDrawing(service, tenant, `hotel/${name}`, picture(wall, blanket))
    return { url: objectName, objectName, isCover, sortOrder }
  }
  // The floor is the first character of the name, so '205' is on floor 2. The price of 1850
  // applies unless the details replace it.
  const room = (name: string, roomTypeId: string, status: Room, details: object = {}) =>
    rooms(tenant).add({ name, roomTypeId, status, floor: name.slice(0, 1), basePrice: 1850, ...details }).id
  // The cover of room 101 is its second photo, so the cover cannot be taken from the sort order.
  // The keys are plain numbers, which the booking step uses for arithmetic.
  return {
    101: room('101', standard, Room.Available, {
      photos: [drawn('101-a', '#fef3c7', '#2563eb', false, 0), drawn('101-b', '#e0e7ff', '#be185d', true, 1)],
    }),
    102: room('102', standard, Room.Available),
    103: room('103', standard, Room.Available),
    104: room('104', standard, Room.UnderMaintenance, { description: 'Duş bataryası değişecek.' }),
    105: room('105', standard, Room.OutOfService, { isActive: false }),
    106: room('106', standard, Room.Reserved),
    201: room('201', sea, Room.Available, { basePrice: 2650, photos: [drawn('201', '#ccfbf1', '#0f766e', true, 0)] }),
    202: room('202', sea, Room.Available, { basePrice: 2650 }),
    203: room('203', sea, Room.Available, { basePrice: 2900 }),
    204: room('204', sea, Room.Available, { basePrice: 2650 }),
    205: room('205', suite, Room.Available, { basePrice: 0, capacity: 4 }),
    206: room('206', suite, Room.Available, { basePrice: 4500, capacity: 4 }),
  }
}

function seedStays(tenant: Tenant, room: ReturnType<typeof seedRooms>) {
  // Books a room and returns the id of the stay. The booking is dated three days before arrival,
  // but at the latest yesterday: an arrival 9 days ago gives 12 days ago, and one in 6 days gives
  // max(1, -3) = 1. The details come last and replace the usual two adults and rate of 1850.
  const book = (
    name: keyof typeof room,
    guestName: string,
    from: number,
    nights: number,
    details: Partial<Stay> = {},
  ) =>
    bookStay(
      tenant,
      {
        roomId: room[name],
        guestName,
        guestPhone: `0532 000 ${String(name % 100).padStart(2, '0')} ${nights}0`,
        checkInDate: dayIn(from),
        checkOutDate: dayIn(from + nights),
        adultsCount: 2,
        roomRate: 1850,
        ...details,
      },
      daysAgo(Math.max(1, 3 - from)),
    ).id
  // A guest has to be checked in before checking out. The days should match the booked departure:
  // -9 plus 3 nights is 6 days ago.
  const leave = (id: string, days: number, method: PaymentMethod) => {
    moveStay(tenant, id, 'checkIn')
    checkOut(tenant, id, { method, at: daysAgo(days, 11) })
  }

  leave(book(205, 'Canan Erbil', -9, 3, { roomRate: 4200, discountAmount: 600 }), 6, PaymentMethod.CreditCard)
  leave(book(103, 'Okan Tuna', -3, 2), 1, PaymentMethod.Cash)

  // The guest of room 101 leaves today, and the next one arrives on the same day.
  moveStay(tenant, book(101, 'Sibel Arıkan', -3, 3, { depositAmount: 1850 }), 'checkIn')
  book(101, 'Tarık Ergin', 0, 2, { guestEmail: 'tarik.ergin@posta.test', notes: 'Geç gelecek, 22:00 civarı.' })
  book(102, 'Melis Güner', 0, 4, { childrenCount: 1, depositAmount: 1000 })

  // Arrived yesterday and stays three more nights, so this guest is in the house today with an
  // open bill.
  const inHouse = book(201, 'Levent Soylu', -1, 4, { roomRate: 2650, discountAmount: 250, depositAmount: 3000 })
  moveStay(tenant, inHouse, 'checkIn')
  // Mini bar items from the first evening, worth 2 × 45 + 120.5 = 210.5.
  for (const [description, quantity, unitPrice] of [
    ['Maden suyu', 2, 45],
    ['Kuruyemiş', 1, 120.5],
  ] as const)
    charges(tenant).add({
      reservationId: inHouse,
      chargeType: HotelChargeType.MiniBar,
      description,
      quantity,
      unitPrice,
      chargedAt: daysAgo(1, 21),
    })

  // Writes the status straight to the reservation, for states that are not reached here through
  // moveStay.
  const as = (id: string, status: Status) => reservations(tenant).change(id, { status })
  // Arrives tomorrow in the room that was seeded as reserved.
  book(106, 'Pelin Akın', 1, 3)
  as(book(202, 'Yiğit Oral', 6, 2, { roomRate: 2650 }), Status.Pending)
  // The arrival was due yesterday, which fits a guest who did not show up.
  as(book(204, 'Derya Sönmez', -1, 2, { roomRate: 2650 }), Status.NoShow)
  moveStay(tenant, book(203, 'Hale Dinç', 2, 5, { roomRate: 2900 }), 'cancel')
  book(206, 'Aras Karaca', 3, 7, { roomRate: 4500, adultsCount: 3 })
}

// The rooms are seeded while the arguments are evaluated, so their ids exist before the first
// booking.
feature({ seed: ({ service, restaurant }) => seedStays(restaurant, seedRooms(service, restaurant)) })
