/*
 * Builds the rental dashboard as one object: fleet counts, papers that run out soon and cars not
 * yet brought back. All of it is computed from the vehicle and rental tables when the request
 * arrives, and nothing is stored, so a return or a changed expiry date shows in the next answer.
 */
import { RentalVehicleStatus, RentalReservationStatus as Status } from '@/services/enums/rentacar'
import { daysBetween } from '@/utils/days'
import { businessTime, dayIn } from '../../days'
import { feature, get } from '../../feature'
import type { Tenant } from '../../people'
import { rentals, vehicles } from './records'

const EXPIRY_DAYS = 30

function expiriesOf(tenant: Tenant) {
  // The limit is compared with the expiry dates as text. There is no lower limit, so papers that
  // have already expired stay in the list.
  const latest = dayIn(EXPIRY_DAYS)
  return vehicles(tenant)
    .all.flatMap(({ id: vehicleId, plate, kaskoExpiry, trafikSigortasiExpiry, inspectionExpiry }) =>
      [
        { expiryType: 'kasko', expiryDate: kaskoExpiry },
        { expiryType: 'trafik', expiryDate: trafikSigortasiExpiry },
        { expiryType: 'muayene', expiryDate: inspectionExpiry },
      ].map(expiry => ({ vehicleId, plate, ...expiry })),
    )
    .filter(({ expiryDate }) => expiryDate && expiryDate <= latest)
    .sort((a, b) => a.expiryDate.localeCompare(b.expiryDate))
    .map(expiry => ({ ...expiry, daysRemaining: daysBetween(dayIn(0), expiry.expiryDate) }))
}

function summary(tenant: Tenant) {
  const fleet = vehicles(tenant).all
  const count = (status: RentalVehicleStatus) => fleet.filter(vehicle => vehicle.status === status).length
  const { Available, Rented, Maintenance, OutOfService, Reserved } = RentalVehicleStatus
  // Drafts and confirmed bookings are left out, because their cars are not with the customer yet.
  const handedOver = rentals(tenant).all.filter(({ status }) => status === Status.CheckedOut)
  const now = businessTime()
  // An empty fleet gives 0 percent instead of the NaN of 0 / 0. With 2 rented cars out of 8, the
  // result is 25.
  return {
    fleetStatus: {
      available: count(Available),
      rented: count(Rented),
      maintenance: count(Maintenance),
      outOfService: count(OutOfService),
      reserved: count(Reserved),
      total: fleet.length,
    },
    activeReservationsCount: handedOver.length,
    utilizationPercent: fleet.length > 0 ? (count(Rented) / fleet.length) * 100 : 0,
    upcomingExpiries: expiriesOf(tenant),
    overdueReturns: handedOver
      .filter(({ dropoffDateTime }) => dropoffDateTime < now)
      .map(({ id, vehicleId, reservationNo, customerName, dropoffDateTime }) => ({
        reservationId: id,
        reservationNo,
        vehiclePlate: vehicles(tenant).find(vehicleId)?.plate,
        customerName,
        dropoffDateTime,
        daysOverdue: daysBetween(dropoffDateTime, now),
      })),
  }
}

feature({
  module: 'rentacar_fleet',
  routes: get('/rentacar/dashboard', ({ tenant }) => ({ value: summary(tenant) })),
})
