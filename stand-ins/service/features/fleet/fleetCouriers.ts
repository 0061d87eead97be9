/*
 * Manages the couriers of a reseller's fleet: list, details, creation, change and removal.
 * Requests pass through ownFleet first, which limits them to the user's own reseller. Input goes
 * through read before anything is stored, and view shapes the answers, adding the deliveries
 * counted from the fleet's orders. Those counts aren't saved on the courier, so they follow the
 * orders.
 */
import {
  COURIER_STATUS_LABELS,
  COURIER_VEHICLE_LABELS,
  CourierStatus,
  CourierVehicleType,
} from '@/services/enums/courier'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf, selectRows } from '../../lists'
import { conflict, invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { hasEnded } from '../courier/orderProgress'
import { allJobs, isDelivered, ownFleet } from './fleet'

/** The couriers of a reseller. */
export const fleetCouriers = table({
  fullName: '',
  phone: '',
  email: null as string | null,
  vehicleType: CourierVehicleType.Motorcycle,
  status: CourierStatus.Active,
  isOnline: false,
  /** Deliveries before the fleet began to use the program. */
  earlierDeliveries: 0,
})
export type FleetCourier = RowOf<typeof fleetCouriers>

/**
 * Answers carry these names, while requests send the numeric codes. The satisfies clause stops
 * compilation if a status is added without a name.
 */
const STATUS_NAMES = {
  [CourierStatus.Active]: 'Active',
  [CourierStatus.AwaitingApproval]: 'PendingApproval',
  [CourierStatus.Passive]: 'Inactive',
  [CourierStatus.OnLeave]: 'OnLeave',
  [CourierStatus.Suspended]: 'Suspended',
} satisfies Record<CourierStatus, string>

/**
 * Folds earlierDeliveries into the total and leaves it out of the answer. With 120 earlier
 * deliveries and 3 delivered orders, totalDeliveries is 123.
 */
const view = ({ earlierDeliveries, ...courier }: FleetCourier, delivered: number) => ({
  ...courier,
  vehicleType: CourierVehicleType[courier.vehicleType],
  status: STATUS_NAMES[courier.status],
  totalDeliveries: earlierDeliveries + delivered,
})

/**
 * Goes through the orders once and returns a lookup, so a page of couriers doesn't need a pass for
 * each. Orders for restaurants that have left still count.
 */
function deliveryCounts(call: Call) {
  const counts = new Map<string, number>()
  for (const job of allJobs(call.service, ownFleet(call)).filter(isDelivered)) {
    const id = job.fleet.courier?.id ?? ''
    counts.set(id, (counts.get(id) ?? 0) + 1)
  }
  return ({ id }: FleetCourier) => counts.get(id) ?? 0
}

/**
 * For a new courier own is undefined and the status falls back to Active; for an existing one, a
 * missing status or vehicle keeps its value.
 */
function read(body: Fields, own: FleetCourier | undefined, others: FleetCourier[]) {
  const phone = body.text('phone')
  const vehicleType = body.number('vehicleType', own?.vehicleType)
  const status = body.number('status', own?.status ?? CourierStatus.Active)
  if (!(vehicleType in COURIER_VEHICLE_LABELS) || !(status in COURIER_STATUS_LABELS)) throw invalid('Geçersiz seçim.')
  // Compares digits alone, so "0532 111" and "0532-111" are the same number, but a country code
  // makes a different one.
  const digits = (text: string) => text.replace(/\D/g, '')
  // The list includes the courier being changed, who is skipped by object identity. A copy passed
  // as own would clash with itself.
  if (others.some(other => other !== own && digits(other.phone) === digits(phone)))
    throw conflict('Bu telefon numarasıyla kayıtlı bir kurye var.')
  return { fullName: body.text('fullName'), phone, email: body.textOrNull('email'), vehicleType, status }
}

feature({
  for: ['ResellerAdmin'],
  routes: [
    get('/fleet/couriers', call => {
      const found = selectRows(fleetCouriers(ownFleet(call)).all, call.query, {
        search: ['fullName', 'phone', 'email'],
        filters: { onlineOnly: ({ isOnline }, wanted) => isOnline || wanted !== 'true' },
      })
      const countOf = deliveryCounts(call)
      const page = pageOf(found, call.query)
      return { ...page, items: page.items.map(courier => view(courier, countOf(courier))) }
    }),
    get('/fleet/couriers/:id', (call, id) => {
      const courier = fleetCouriers(ownFleet(call)).get(id)
      return view(courier, deliveryCounts(call)(courier))
    }),
    post('/fleet/couriers', call => {
      const own = fleetCouriers(ownFleet(call))
      const details = read(call.body, undefined, own.all)
      // The password isn't stored: couriers sign in to a program of their own.
      if (call.body.text('password', '').length < 6) throw invalid('Şifre en az 6 karakter olmalıdır.')
      return view(own.add(details), 0)
    }),
    put('/fleet/couriers/:id', (call, id) => {
      const own = fleetCouriers(ownFleet(call))
      // read runs before the assignment, so refused input leaves the courier unchanged.
      const courier = Object.assign(own.get(id), read(call.body, own.get(id), own.all))
      // A courier who isn't active can't stay online.
      if (courier.status !== CourierStatus.Active) courier.isOnline = false
    }),
    del('/fleet/couriers/:id', (call, id) => {
      const fleet = ownFleet(call)
      const jobs = allJobs(call.service, fleet).filter(({ fleet: { courier } }) => courier?.id === id)
      if (jobs.some(({ order }) => !hasEnded(order))) throw conflict('Kurye bir sipariş taşıyor; silinemez.')
      // Ended orders block the removal only if they were delivered, unpaid and carry a fee. A
      // cancelled order or a fee of 0 doesn't.
      if (jobs.some(job => isDelivered(job) && !job.fleet.isPaidToCourier && job.order.courierFee > 0))
        throw conflict('Kuryenin ödenmemiş hakedişi var; silinemez.')
      fleetCouriers(fleet).remove(id)
    }),
  ],
})
