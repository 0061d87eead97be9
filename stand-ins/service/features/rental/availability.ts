import { RentalVehicleStatus, RentalReservationStatus as Status } from '@/services/enums/rentacar'
import { businessTime } from '../../days'
import type { Tenant } from '../../people'
import { isOpen, type Rental, rentals, type Vehicle, vehicles } from './records'

export interface Wanted {
  vehicleClassId: string
  /** Empty: any vehicle of the class. */
  vehicleId: string
  pickupDateTime: string
  dropoffDateTime: string
}

/** An overdue vehicle stays unavailable until it is returned. */
const isLate = ({ status, dropoffDateTime }: Rental) => status === Status.CheckedOut && dropoffDateTime < businessTime()

const overlaps = (rental: Rental, { pickupDateTime, dropoffDateTime }: Wanted) =>
  rental.pickupDateTime < dropoffDateTime && (pickupDateTime < rental.dropoffDateTime || isLate(rental))

export const isUsable = ({ isActive, status }: Vehicle) =>
  isActive && status !== RentalVehicleStatus.Maintenance && status !== RentalVehicleStatus.OutOfService

/**
 * The free vehicles of a class. `count` leaves out those that are promised to reservations without a vehicle of their
 * own.
 */
export function freeVehicles(tenant: Tenant, wanted: Wanted, except?: Rental) {
  // The vehicle's current class counts: it may have changed since the booking.
  const classOf = ({ vehicleId, vehicleClassId }: Rental) =>
    vehicles(tenant).find(vehicleId)?.vehicleClassId ?? vehicleClassId
  const blocking = rentals(tenant).all.filter(
    rental =>
      isOpen(rental) && rental !== except && overlaps(rental, wanted) && classOf(rental) === wanted.vehicleClassId,
  )
  const taken = new Set(blocking.map(({ vehicleId }) => vehicleId))
  const free = vehicles(tenant).all.filter(
    vehicle => vehicle.vehicleClassId === wanted.vehicleClassId && isUsable(vehicle) && !taken.has(vehicle.id),
  )
  const withoutVehicle = blocking.filter(({ vehicleId }) => !vehicleId)
  return { free, count: Math.max(0, free.length - withoutVehicle.length), blocking }
}

/** The answer for a client that checks the dates before it books. */
export function availabilityOf(tenant: Tenant, wanted: Wanted) {
  const { free, count, blocking } = freeVehicles(tenant, wanted)
  const { vehicleId } = wanted
  const isAvailable = count > 0 && (!vehicleId || free.some(({ id }) => id === vehicleId))
  const inTheWay = blocking.filter(rental => !vehicleId || !rental.vehicleId || rental.vehicleId === vehicleId)
  return {
    isAvailable,
    availableCount: vehicleId ? undefined : count,
    conflicting: isAvailable
      ? []
      : inTheWay.map(({ id, reservationNo, pickupDateTime, dropoffDateTime }) => ({
          reservationId: id,
          reservationNo,
          pickupDateTime,
          dropoffDateTime,
        })),
  }
}
