/*
 * Holds the starting values of the reservation form and the pure conversions from them to
 * requests. The same values feed two of these: the availability question, where a chosen vehicle
 * replaces the class, and the reservation itself, where both are sent. In the form an empty string
 * means "not chosen", and the conversions turn it into undefined for the optional fields.
 */
import type { AvailabilityQuestion, NewRentalReservation, RentalDriver, RentalExtra } from '@/services/api/rentacar'
import { ReservationChannel } from '@/services/enums/rentacar'

export interface ChosenCustomer {
  id: string
  name: string
  phone?: string
}

export type DriverRow = Required<Pick<RentalDriver, 'fullName' | 'tckn' | 'licenseNo' | 'isPrimary'>>

/**
 * Each call builds new objects, so two forms never share quantities or drivers. ReservationValues
 * is derived from this result, which is why the null and the empty collections are cast to their
 * wider types.
 */
export const newReservation = (vehicleClassId: string) => ({
  customer: null as ChosenCustomer | null,
  vehicleClassId,
  vehicleId: '',
  pickupDateTime: '',
  dropoffDateTime: '',
  pickupBranchId: '',
  dropoffBranchId: '',
  channel: ReservationChannel.WalkIn,
  promoCode: '',
  /** By the extra's id. */
  quantities: {} as Partial<Record<string, number>>,
  drivers: [] as DriverRow[],
  notes: '',
})
export type ReservationValues = ReturnType<typeof newReservation>

/** The data for the availability check. */
export const toAvailabilityQuestion = ({
  vehicleClassId,
  vehicleId,
  pickupDateTime,
  dropoffDateTime,
}: ReservationValues): AvailabilityQuestion => ({
  classId: vehicleId ? undefined : vehicleClassId || undefined,
  vehicleId: vehicleId || undefined,
  startDate: pickupDateTime,
  endDate: dropoffDateTime,
})

/**
 * A question needs both dates and either a class or a vehicle. Empty strings count as missing.
 */
export const canAsk = ({ classId, vehicleId, startDate, endDate }: AvailabilityQuestion) =>
  Boolean((classId || vehicleId) && startDate && endDate)

export const chosenExtras = (extras: readonly RentalExtra[], quantities: ReservationValues['quantities']) =>
  extras.flatMap(extra => {
    // An extra that was never touched has no entry and counts as 0, so it is left out just like
    // one set back to 0.
    const quantity = quantities[extra.id] ?? 0
    return quantity > 0 ? [{ ...extra, quantity }] : []
  })

/** The first driver is the primary one until another is. */
export const withDriver = (rows: readonly DriverRow[]): DriverRow[] => [
  ...rows,
  { fullName: '', tckn: '', licenseNo: '', isPrimary: rows.length === 0 },
]

/**
 * The customer is a separate argument because values.customer may be null, so the caller has to
 * settle that first. Extras with quantity 0 and driver rows with a blank name are dropped.
 */
export const toReservation = (
  values: ReservationValues,
  { id, name, phone }: ChosenCustomer,
): NewRentalReservation => ({
  customerId: id,
  customerName: name,
  customerPhone: phone || undefined,
  vehicleId: values.vehicleId || undefined,
  vehicleClassId: values.vehicleClassId,
  pickupBranchId: values.pickupBranchId || undefined,
  dropoffBranchId: values.dropoffBranchId || undefined,
  pickupDateTime: values.pickupDateTime,
  dropoffDateTime: values.dropoffDateTime,
  channel: values.channel,
  promoCode: values.promoCode || undefined,
  notes: values.notes || undefined,
  extras: Object.entries(values.quantities).flatMap(([extraId, quantity = 0]) =>
    quantity > 0 ? [{ extraId, quantity }] : [],
  ),
  drivers: values.drivers
    .filter(({ fullName }) => fullName.trim())
    .map(({ tckn, licenseNo, ...driver }) => ({
      ...driver,
      tckn: tckn || undefined,
      licenseNo: licenseNo || undefined,
    })),
})
