/*
 * Registers the routes that maintain vehicle classes, branches and vehicles. The generic resource
 * routes do the reading and writing, while the hooks given to them look into related tables before
 * a row is saved or removed. That keeps a class from vanishing under its vehicles, and a branch or
 * vehicle from vanishing under an open reservation.
 */
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import { isOpen, rentalBranches, rentals, VEHICLE_CATALOG, type Vehicle, vehicleClasses, vehicles } from './records'

/**
 * An unknown id gives undefined instead of an error, so a row can still be shown when its class
 * can't be found. Prices and reservations use this lookup, too.
 */
export const classNameOf = (tenant: Tenant, id: string) => vehicleClasses(tenant).find(id)?.name

const view = (vehicle: Vehicle, { tenant }: { tenant: Tenant }) => ({
  ...vehicle,
  vehicleClassName: classNameOf(tenant, vehicle.vehicleClassId),
})

feature({
  module: 'rentacar_fleet',
  routes: [
    resource('/rentacar/classes', vehicleClasses, {
      shape: 'array',
      optional: ['description', 'iconUrl'],
      beforeRemove({ id }, { tenant }) {
        if (vehicles(tenant).all.some(({ vehicleClassId }) => vehicleClassId === id))
          throw conflict('Bu sınıfta araçlar var. Önce araçların sınıfını değiştirin.')
      },
    }),
    resource('/rentacar/branches', rentalBranches, {
      shape: 'array',
      optional: ['address', 'city', 'district', 'phone', 'workingHours', 'latitude', 'longitude'],
      // A branch counts as used at either end of the rental. Reservations that are no longer open
      // don't block the removal, so they may keep the id of a removed branch.
      beforeRemove({ id }, { tenant }) {
        const isUsed = rentals(tenant).all.some(
          rental => isOpen(rental) && [rental.pickupBranchId, rental.dropoffBranchId].includes(id),
        )
        if (isUsed) throw conflict('Lokasyonun açık rezervasyonları var.')
      },
    }),
    get('/rentacar/vehicle-catalog', () => ({ value: VEHICLE_CATALOG })),
    resource('/rentacar/vehicles', vehicles, {
      shape: 'value',
      search: ['plate', 'brand', 'model'],
      filters: { classId: ({ vehicleClassId }, id) => vehicleClassId === id },
      optional: [
        'branchId',
        'modelYear',
        'chassisNo',
        'engineNo',
        'color',
        'registrationDocNo',
        'kaskoExpiry',
        'trafikSigortasiExpiry',
        'inspectionExpiry',
        'kaskoCompany',
        'kaskoPolicyNo',
        'notes',
        'tankCapacityLitres',
      ],
      view,
      // The result of get isn't used: the call is there to check the class id.
      check({ id, plate, vehicleClassId }, { tenant }) {
        vehicleClasses(tenant).get(vehicleClassId)
        if (!plate.trim()) throw invalid('Plaka zorunludur.')
        // The vehicle's own row is skipped, or saving a car with its plate unchanged would be
        // refused as a duplicate.
        if (vehicles(tenant).all.some(other => other.plate === plate && other.id !== id))
          throw conflict(`${plate} plakalı bir araç zaten var.`)
      },
      // Returned, completed and cancelled rentals don't count here, so views of old reservations
      // must cope with a missing vehicle.
      beforeRemove({ id }, { tenant }) {
        if (rentals(tenant).all.some(rental => rental.vehicleId === id && isOpen(rental)))
          throw conflict('Aracın açık rezervasyonları var. Önce onları tamamlayın veya iptal edin.')
      },
    }),
    put('/rentacar/vehicles/:id/status', ({ tenant, body }, id) => {
      vehicles(tenant).change(id, { status: body.number('status') })
    }),
    put('/rentacar/vehicles/:id/online', ({ tenant, body }, id) => {
      vehicles(tenant).change(id, { isOpenToOnlineReservation: body.flag('isOpenToOnlineReservation') })
    }),
  ],
})
