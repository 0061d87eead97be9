/*
 * Translates a rental vehicle into the values of its form and back into the input of the API. On
 * the way in, each missing field gets a value that a control can show: "" for texts, null for the
 * model year and tank capacity, or a default such as 5 seats. An empty class id falls back to the
 * first class too, and expiry dates are cut to their first ten characters, the date part of an ISO
 * text. On the way out, the empty values become undefined again.
 */
import type { RentalVehicle, RentalVehicleInput, VehicleClass } from '@/services/api/rentacar'
import { FuelType, RentalVehicleStatus, TransmissionType, VehicleOwnership } from '@/services/enums/rentacar'
import { readPhotos } from '@/utils/coverPhotos'

/** Initial values of a vehicle's form. */
export const vehicleValues = (vehicle: RentalVehicle | undefined, classes: readonly VehicleClass[]) => ({
  vehicleClassId: vehicle?.vehicleClassId || (classes[0]?.id ?? ''),
  branchId: vehicle?.branchId ?? '',
  plate: vehicle?.plate ?? '',
  brand: vehicle?.brand ?? '',
  model: vehicle?.model ?? '',
  modelYear: vehicle?.modelYear ?? null,
  color: vehicle?.color ?? '',
  chassisNo: vehicle?.chassisNo ?? '',
  engineNo: vehicle?.engineNo ?? '',
  fuelType: vehicle?.fuelType ?? FuelType.Petrol,
  transmission: vehicle?.transmission ?? TransmissionType.Manual,
  ownership: vehicle?.ownership ?? VehicleOwnership.Owned,
  seatCount: vehicle?.seatCount ?? 5,
  doorCount: vehicle?.doorCount ?? 4,
  currentKm: vehicle?.currentKm ?? 0,
  tankCapacityLitres: vehicle?.tankCapacityLitres ?? null,
  status: vehicle?.status ?? RentalVehicleStatus.Available,
  dailyBaseRate: vehicle?.dailyBaseRate ?? 0,
  registrationDocNo: vehicle?.registrationDocNo ?? '',
  kaskoExpiry: vehicle?.kaskoExpiry?.slice(0, 10) ?? '',
  trafikSigortasiExpiry: vehicle?.trafikSigortasiExpiry?.slice(0, 10) ?? '',
  inspectionExpiry: vehicle?.inspectionExpiry?.slice(0, 10) ?? '',
  kaskoCompany: vehicle?.kaskoCompany ?? '',
  kaskoPolicyNo: vehicle?.kaskoPolicyNo ?? '',
  photos: readPhotos(vehicle?.photos),
  notes: vehicle?.notes ?? '',
  isOpenToOnlineReservation: vehicle?.isOpenToOnlineReservation ?? true,
  isActive: vehicle?.isActive ?? true,
})
/**
 * Derived from the function above, so a field added there belongs to the form's type at once.
 */
export type VehicleValues = ReturnType<typeof vehicleValues>

/**
 * The spread copies all values, and the lines after it replace those that can be empty, so they
 * must stay behind it. Texts use `||` to drop "", numbers use `??` to drop null alone: a tank
 * capacity of 0 is sent as 0. A photo's place in the list becomes its `sortOrder`, so the third
 * one gets 2.
 */
export const toVehicleInput = (values: VehicleValues): RentalVehicleInput => ({
  ...values,
  branchId: values.branchId || undefined,
  modelYear: values.modelYear ?? undefined,
  color: values.color || undefined,
  chassisNo: values.chassisNo || undefined,
  engineNo: values.engineNo || undefined,
  tankCapacityLitres: values.tankCapacityLitres ?? undefined,
  registrationDocNo: values.registrationDocNo || undefined,
  kaskoExpiry: values.kaskoExpiry || undefined,
  trafikSigortasiExpiry: values.trafikSigortasiExpiry || undefined,
  inspectionExpiry: values.inspectionExpiry || undefined,
  kaskoCompany: values.kaskoCompany || undefined,
  kaskoPolicyNo: values.kaskoPolicyNo || undefined,
  notes: values.notes || undefined,
  // The server takes no other fields of a photo here.
  photos: values.photos.map(({ url, isCover }, sortOrder) => ({ url, isCover, sortOrder })),
})
