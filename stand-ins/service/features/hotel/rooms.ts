/*
 * Serves the rooms and their types, and guards the links between them and the stays. Reading is
 * open to users of any hotel module, while changing types is for the salon owner and changing
 * rooms needs the rooms module. The guards run before a removal or a save and refuse it with a
 * conflict, so no room loses its type and no stay its room.
 */
import { feature, get, put } from '../../feature'
import { selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import { resource } from '../../resources'
import type { RowOf } from '../../tables'
import { HOTEL_MODULES, reservations, rooms, roomTypes } from './records'

/**
 * Compares digits as numbers, so "2" comes before "10".
 */
const compareNumbers = new Intl.Collator('tr', { numeric: true }).compare

/**
 * Sorts a copy, so the table keeps its own order. The name decides only between rows of equal
 * displayOrder.
 */
const inOrder = <Row extends { displayOrder: number; name: string }>(rows: Row[]) =>
  rows.toSorted((a, b) => a.displayOrder - b.displayOrder || compareNumbers(a.name, b.name))

/**
 * The type's name is looked up at each read, so a renamed type shows at once.
 */
const viewRoom = (tenant: Tenant, room: RowOf<typeof rooms>) => ({
  ...room,
  roomTypeName: roomTypes(tenant).find(room.roomTypeId)?.name,
})

feature({
  module: HOTEL_MODULES,
  routes: [
    get('/hotel/room-types', ({ tenant }) => inOrder(roomTypes(tenant).all)),
    get('/hotel/rooms', ({ tenant, query }) =>
      inOrder(selectRows(rooms(tenant).all, query)).map(room => viewRoom(tenant, room)),
    ),
  ],
})

feature({
  for: ['SalonOwner'],
  routes: resource('/hotel/room-types', roomTypes, {
    only: ['create', 'update', 'remove'],
    optional: ['description', 'color'],
    beforeRemove({ id }, { tenant }) {
      if (rooms(tenant).all.some(({ roomTypeId }) => roomTypeId === id))
        throw conflict('Bu tipte odalar var. Önce odaların tipini değiştirin.')
    },
  }),
})

feature({
  module: 'hotel_rooms',
  routes: [
    resource('/hotel/rooms', rooms, {
      only: ['read', 'create', 'update', 'remove'],
      optional: ['floor', 'description'],
      view: (room, { tenant }) => viewRoom(tenant, room),
      check({ id, name, roomTypeId }, { tenant }) {
        roomTypes(tenant).get(roomTypeId)
        // The room's own row is skipped, or saving it under an unchanged name would be refused.
        if (rooms(tenant).all.some(other => other.name === name && other.id !== id))
          throw conflict(`${name} numaralı bir oda zaten var.`)
      },
      // Stays of any status count here, cancelled and past ones included.
      beforeRemove({ id }, { tenant }) {
        if (reservations(tenant).all.some(({ roomId }) => roomId === id))
          throw conflict('Odanın rezervasyonları var. Silmek yerine pasife alın.')
      },
    }),
    put('/hotel/rooms/:id/status', ({ tenant, body }, id) => {
      rooms(tenant).change(id, { status: body.number('status') })
    }),
  ],
})
