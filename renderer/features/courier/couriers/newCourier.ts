/*
 * Describes the form of a new courier and turns it into a request. The employment type chooses one
 * entry of PAY_FIELDS, and that entry decides which pay value survives.
 */
import type { NewCourier } from '@/services/api/couriers'
import { CourierEmploymentType, CourierType, CourierVehicleType } from '@/services/enums/courier'

/** The pay field that belongs to each employment type. The other two are sent as 0. */
export const PAY_FIELDS = {
  [CourierEmploymentType.Commission]: { name: 'commissionRate', label: 'Komisyon Orani (%)' },
  [CourierEmploymentType.Salary]: { name: 'monthlySalary', label: 'Aylik Maas (TL)' },
  [CourierEmploymentType.PerDelivery]: { name: 'perDeliveryFee', label: 'Teslimat Basina Ucret (TL)' },
} as const

type PayField = (typeof PAY_FIELDS)[CourierEmploymentType]['name']
/**
 * An emptied amount input holds null, which the request type does not take, so the pay fields are
 * widened here.
 */
export type CourierForm = Omit<NewCourier, PayField> & Record<PayField, number | null>

export const NEW_COURIER: CourierForm = {
  email: '',
  password: '',
  firstName: '',
  lastName: '',
  phone: '',
  courierType: CourierType.Staff,
  employmentType: CourierEmploymentType.Commission,
  vehicleType: CourierVehicleType.Motorcycle,
  vehiclePlate: '',
  vehicleModel: '',
  commissionRate: 10,
  monthlySalary: 0,
  perDeliveryFee: 0,
  identityNumber: '',
  licenseNumber: '',
  bankIBAN: '',
}

export function newCourierRequest(form: CourierForm): NewCourier {
  // The computed key must come after the zeros, or they would overwrite it. With Salary, a
  // monthlySalary of 30000 and a commissionRate still at 10, the result is 0, 30000 and 0.
  const paid = PAY_FIELDS[form.employmentType].name
  return {
    ...form,
    commissionRate: 0,
    monthlySalary: 0,
    perDeliveryFee: 0,
    [paid]: form[paid] ?? 0,
  }
}
