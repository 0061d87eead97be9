import type { FleetCourier } from '@/services/api/fleet'
import { CourierStatus, CourierVehicleType } from '@/services/enums/courier'
import { readNumber } from '@/utils/numbers'

// The server sends these values as names, but takes them as numbers.
const VEHICLE_NAMES: Partial<Record<string, CourierVehicleType>> = {
  Motorcycle: CourierVehicleType.Motorcycle,
  Bicycle: CourierVehicleType.Bicycle,
  Car: CourierVehicleType.Car,
  OnFoot: CourierVehicleType.OnFoot,
  Scooter: CourierVehicleType.Scooter,
}
const STATUS_NAMES: Partial<Record<string, CourierStatus>> = {
  Active: CourierStatus.Active,
  PendingApproval: CourierStatus.AwaitingApproval,
  Inactive: CourierStatus.Passive,
  OnLeave: CourierStatus.OnLeave,
  Suspended: CourierStatus.Suspended,
}

/** Reads a name or a number. Undefined for a value that this version of the program doesn't know. */
function readValue<Value extends number>(names: Partial<Record<string, Value>>, sent: unknown): Value | undefined {
  const text = String(sent ?? '')
  return names[text] ?? Object.values(names).find(value => String(value) === text)
}

export const vehicleOf = ({ vehicleType }: Pick<FleetCourier, 'vehicleType'>) => readValue(VEHICLE_NAMES, vehicleType)
export const statusOf = ({ status }: Pick<FleetCourier, 'status'>) => readValue(STATUS_NAMES, status)

/**
 * Values as the form's fields hold them. `vehicleType` and `status` are "" if this version of the program doesn't know
 * them.
 */
export interface CourierForm {
  fullName: string
  phone: string
  email: string
  password: string
  vehicleType: string
  status: string
}

export const FLEET_COURIER_FORM_DEFAULTS: CourierForm = {
  fullName: '',
  phone: '',
  email: '',
  password: '',
  vehicleType: String(CourierVehicleType.Motorcycle),
  status: String(CourierStatus.Active),
}

export const courierFormOf = (courier: FleetCourier): CourierForm => ({
  fullName: courier.fullName ?? '',
  phone: courier.phone ?? '',
  email: courier.email ?? '',
  password: '',
  vehicleType: String(vehicleOf(courier) ?? ''),
  status: String(statusOf(courier) ?? ''),
})

export function courierRefusal({ fullName, phone, password }: CourierForm, isNew: boolean) {
  if (!fullName.trim() || !phone.trim()) return 'Ad soyad ve telefon zorunludur'
  if (isNew && !password.trim()) return 'Yeni kurye için şifre zorunludur'
}

const shared = ({ fullName, phone, email, vehicleType }: CourierForm) => ({
  fullName: fullName.trim(),
  phone: phone.trim(),
  email: email.trim() || null,
  vehicleType: readNumber(vehicleType),
})

export const newCourierRequest = (form: CourierForm) => ({ ...shared(form), password: form.password })
export const courierRequest = (form: CourierForm) => ({ ...shared(form), status: readNumber(form.status) })
