import { queryOptions } from '@tanstack/react-query'
import type { PhotoWithCover } from '@/utils/coverPhotos'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { prependMissingById } from '@/utils/lists'
import {
  type HotelChargeType,
  type HotelPaymentStatus,
  HotelReservationStatus,
  type HotelRoomStatus,
} from '../enums/hotel'
import type { PaymentMethod } from '../enums/payments'
import { get, getList, once, path, post, put, remove, unwrapped } from '../http/calls'
import { unwrapValue, type ValueEnvelope } from '../lists'

// Days are strings such as "2026-03-05". A time may follow and must be ignored. Amounts are in lira.

export interface HotelRoomTypeInput {
  name: string
  description?: string
  /** Per night, as are all room prices in this file. */
  basePrice: number
  capacity: number
  maxAdults: number
  maxChildren: number
  /** "#rrggbb" */
  color?: string
  displayOrder: number
  isActive: boolean
}

export interface HotelRoomType extends Partial<HotelRoomTypeInput> {
  id: string
  name: string
}

export interface HotelRoomInput {
  roomTypeId: string
  /** The number as the hotel writes it: "101". */
  name: string
  floor?: string
  capacity: number
  /** 0 if the price of the room type applies. */
  basePrice: number
  description?: string
  status: HotelRoomStatus
  isActive: boolean
  displayOrder: number
  photos: PhotoWithCover[]
}

export interface HotelRoom extends Partial<Omit<HotelRoomInput, 'photos'>> {
  id: string
  name: string
  status: HotelRoomStatus
  roomTypeName?: string | null
  photos?: Partial<PhotoWithCover>[] | null
}

export interface NewHotelReservation {
  roomId: string
  roomTypeId?: string
  guestName: string
  guestPhone?: string
  guestEmail?: string
  checkInDate: string
  /** The guest leaves on this day: the night before is the last one. */
  checkOutDate: string
  adultsCount: number
  childrenCount: number
  /** Price of one night of this stay. */
  roomRate: number
  discountAmount: number
  depositAmount: number
  notes?: string
}

export interface HotelReservation extends Partial<NewHotelReservation> {
  id: string
  roomId: string
  status: HotelReservationStatus
  paymentStatus?: HotelPaymentStatus | null
  roomName?: string | null
  roomTypeName?: string | null
  nights?: number
  roomTotal?: number
  extraChargesTotal?: number
  grandTotal?: number
  /** Includes the deposit. */
  paidAmount?: number
}

export interface NewHotelCharge {
  chargeType: HotelChargeType
  description?: string
  quantity: number
  unitPrice: number
}

export interface HotelCharge extends NewHotelCharge {
  id: string
  amount?: number
  chargedAt?: string | null
}

/** A guest's account: the stay and its extra charges. */
export interface HotelFolio {
  reservation: HotelReservation
  charges: HotelCharge[]
}

type FolioAnswer = (HotelReservation | { reservation: HotelReservation }) & { charges?: HotelCharge[] }

function readFolio(answer: FolioAnswer): HotelFolio {
  const reservation: HotelReservation & { charges?: HotelCharge[] } =
    'reservation' in answer ? answer.reservation : answer
  return { reservation, charges: answer.charges ?? reservation.charges ?? [] }
}

interface OccupiedDay {
  date?: string
  reserved?: boolean
  reservationId?: string | null
}

/** A stay that keeps its room from being booked again. */
export interface BlockingStay {
  reservationId: string
  guestName?: string | null
  roomName?: string | null
  status: HotelReservationStatus
  checkInDate?: string | null
  checkOutDate?: string | null
}

export interface OccupiedRoom {
  roomId: string
  roomName?: string | null
  status?: HotelRoomStatus
  days?: OccupiedDay[]
  reservations?: BlockingStay[]
}

/** Shows when rooms are occupied. The server sends either one list of days, or the days of each room. */
export type HotelOccupancy = (OccupiedDay & { roomId?: string; status?: number | null })[] | { rooms?: OccupiedRoom[] }

interface DaySpan {
  from: string
  to: string
}

interface RoomFilter {
  roomTypeId?: string
  status?: HotelRoomStatus
}

export const hotelApi = {
  roomTypes: {
    getAll: () => getList<HotelRoomType>('/hotel/room-types'),
    create: (data: HotelRoomTypeInput, idempotencyKey: string) => post('/hotel/room-types', data, once(idempotencyKey)),
    update: (id: string, data: HotelRoomTypeInput) => put(path`/hotel/room-types/${id}`, data),
    remove: (id: string) => remove(path`/hotel/room-types/${id}`),
  },
  rooms: {
    getAll: (filter?: RoomFilter) => getList<HotelRoom>('/hotel/rooms', filter),
    getById: (id: string) => unwrapped(get<HotelRoom>(path`/hotel/rooms/${id}`)),
    create: (data: HotelRoomInput, idempotencyKey: string) => post('/hotel/rooms', data, once(idempotencyKey)),
    update: (id: string, data: HotelRoomInput) => put(path`/hotel/rooms/${id}`, data),
    updateStatus: (id: string, status: HotelRoomStatus) => put(path`/hotel/rooms/${id}/status`, { status }),
    remove: (id: string) => remove(path`/hotel/rooms/${id}`),
  },
  reservations: {
    getAll: (filter: StayFilter) => getList<HotelReservation>('/hotel/reservations', filter),
    getById: async (id: string) =>
      readFolio(unwrapValue(await get<FolioAnswer | ValueEnvelope<FolioAnswer>>(path`/hotel/reservations/${id}`))),
    create: (data: NewHotelReservation, idempotencyKey: string) =>
      unwrapped(post<{ id?: string } | undefined>('/hotel/reservations', data, once(idempotencyKey))),
    checkIn: (id: string, idempotencyKey: string) =>
      put(path`/hotel/reservations/${id}/check-in`, undefined, once(idempotencyKey)),
    checkOut: (id: string, paymentMethod: PaymentMethod, idempotencyKey: string) =>
      put(path`/hotel/reservations/${id}/check-out`, { paymentMethod }, once(idempotencyKey)),
    cancel: (id: string, reason: string | undefined, idempotencyKey: string) =>
      put(path`/hotel/reservations/${id}/cancel`, { reason }, once(idempotencyKey)),
  },
  availability: {
    getOccupancy: (days: DaySpan) => unwrapped(get<HotelOccupancy>('/hotel/occupancy', days)),
  },
  charges: {
    add: (reservationId: string, data: NewHotelCharge, idempotencyKey: string) =>
      post(path`/hotel/reservations/${reservationId}/charges`, data, once(idempotencyKey)),
    remove: (chargeId: string) => remove(path`/hotel/charges/${chargeId}`),
  },
}

const meta = { shows: ['rooms'] } as const
/** Orders that guests charge to their rooms are changed and paid at the cash desk, hence "floor". */
const withBills = { shows: ['rooms', 'floor'] } as const

export const roomTypesQuery = () =>
  queryOptions({ queryKey: ['hotel-room-types'], queryFn: hotelApi.roomTypes.getAll, meta })

export const roomsQuery = (filter: RoomFilter = {}) =>
  queryOptions({ queryKey: ['hotel-rooms', filter], queryFn: () => hotelApi.rooms.getAll(filter), meta })

export const roomQuery = (id: string) =>
  queryOptions({ queryKey: ['hotel-room', id], queryFn: () => hotelApi.rooms.getById(id), meta })

interface StayFilter extends DaySpan {
  status?: HotelReservationStatus
}

/** Guests who overstay are found until this many days after their booked departure. */
const LONGEST_OVERSTAY_DAYS = 365

/** The server finds stays by their booked days only. Guests who stay longer than booked are fetched separately. */
async function readStays(filter: StayFilter) {
  const today = new Date()
  const to = toLocalIsoDate(today)
  const status = HotelReservationStatus.CheckedIn
  const holdsToday = filter.from <= to && to <= filter.to
  if (!holdsToday || (filter.status ?? status) !== status) return hotelApi.reservations.getAll(filter)
  const from = toLocalIsoDate(addLocalDays(today, -LONGEST_OVERSTAY_DAYS))
  const [stays, inHouse] = await Promise.all([
    hotelApi.reservations.getAll(filter),
    hotelApi.reservations.getAll({ from, to, status }),
  ])
  return prependMissingById(stays, inHouse)
}

/** Stays that overlap the given days, departure day included. A guest counts as staying today until check-out. */
export const reservationsQuery = (filter: StayFilter) =>
  queryOptions({
    queryKey: ['hotel-reservations', filter],
    queryFn: () => readStays(filter),
    meta: withBills,
  })

export const occupancyQuery = (days: DaySpan) =>
  queryOptions({ queryKey: ['hotel-occupancy', days], queryFn: () => hotelApi.availability.getOccupancy(days), meta })

/** Fetched each time the folio opens: the guest must be told the current amount due. */
export const folioQuery = (reservationId: string) =>
  queryOptions({
    queryKey: ['hotel-folio', reservationId],
    queryFn: () => hotelApi.reservations.getById(reservationId),
    meta: withBills,
    staleTime: 0,
  })
