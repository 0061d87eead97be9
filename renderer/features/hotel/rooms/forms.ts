import type { HotelRoom, HotelRoomInput, HotelRoomType, HotelRoomTypeInput } from '@/services/api/hotel'
import { HotelRoomStatus } from '@/services/enums/hotel'
import { readPhotos } from '@/utils/coverPhotos'

const USUAL_GUESTS = 2
const FIRST_TYPE_COLOR = '#2563eb'

export const roomTypeValues = (type?: HotelRoomType) => ({
  name: type?.name ?? '',
  description: type?.description ?? '',
  basePrice: type?.basePrice ?? null,
  capacity: type?.capacity ?? USUAL_GUESTS,
  maxAdults: type?.maxAdults ?? USUAL_GUESTS,
  maxChildren: type?.maxChildren ?? 0,
  color: type?.color || FIRST_TYPE_COLOR,
  displayOrder: type?.displayOrder ?? 0,
  isActive: type?.isActive ?? true,
})

/** Makes number fields nullable: they may be empty while the user types. */
type Typed<Values, Name extends keyof Values> = Omit<Values, Name> & { [Key in Name]: number | null }

export type RoomTypeValues = Typed<
  ReturnType<typeof roomTypeValues>,
  'basePrice' | 'capacity' | 'maxAdults' | 'maxChildren' | 'displayOrder'
>

/** An empty or zero number of guests is sent as 1. */
const atLeastOne = (guests: number | null) => guests || 1

export const toRoomTypeInput = (values: RoomTypeValues): HotelRoomTypeInput => ({
  name: values.name.trim(),
  description: values.description.trim() || undefined,
  basePrice: values.basePrice ?? 0,
  capacity: atLeastOne(values.capacity),
  maxAdults: atLeastOne(values.maxAdults),
  maxChildren: values.maxChildren ?? 0,
  color: values.color,
  displayOrder: values.displayOrder ?? 0,
  isActive: values.isActive,
})

export const roomValues = (room: Partial<HotelRoom>) => ({
  roomTypeId: room.roomTypeId ?? '',
  name: room.name ?? '',
  floor: room.floor ?? '',
  capacity: room.capacity ?? USUAL_GUESTS,
  basePrice: room.basePrice ?? 0,
  status: room.status ?? HotelRoomStatus.Available,
  displayOrder: room.displayOrder ?? 0,
  description: room.description ?? '',
  photos: readPhotos(room.photos),
  isActive: room.isActive ?? true,
})

export type RoomValues = Typed<ReturnType<typeof roomValues>, 'capacity' | 'basePrice' | 'displayOrder'>

export const toRoomInput = (values: RoomValues): HotelRoomInput => ({
  ...values,
  name: values.name.trim(),
  floor: values.floor.trim() || undefined,
  capacity: atLeastOne(values.capacity),
  basePrice: values.basePrice ?? 0,
  displayOrder: values.displayOrder ?? 0,
  description: values.description.trim() || undefined,
  photos: values.photos.map((photo, sortOrder) => ({ ...photo, sortOrder })),
})
