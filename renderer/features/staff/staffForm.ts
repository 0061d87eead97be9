import type { StaffMember } from '@/services/api/staff'
import { staffPerson } from '@/services/staffName'
import { validators } from '@/ui/validators'

/** The fields as they are typed. E-mail and password are sent only for a new employee. */
export const staffFormValues = (member?: StaffMember) => ({
  ...staffPerson(member ?? {}),
  password: '',
  title: member?.title ?? '',
  commissionRate: member?.commissionRate ?? 0,
  canManageAppointments: member?.canManageAppointments ?? false,
  canViewReports: member?.canViewReports ?? false,
  serviceIds:
    member?.serviceIds ?? member?.services?.map(service => (typeof service === 'string' ? service : service.id)) ?? [],
})

export type StaffFormValues = ReturnType<typeof staffFormValues>

export const PROFILE_RULES = {
  firstName: [validators.required('Ad zorunludur')],
  lastName: [validators.required('Soyad zorunludur')],
  phone: [validators.required('Telefon zorunludur'), validators.phone()],
  title: [validators.required('Unvan zorunludur')],
  commissionRate: [
    validators.min(0, "Komisyon 0'dan kucuk olamaz"),
    validators.max(100, "Komisyon 100'den buyuk olamaz"),
  ],
}

export const NEW_MEMBER_RULES = {
  ...PROFILE_RULES,
  email: [validators.required('Email zorunludur'), validators.email()],
  password: [validators.required('Sifre zorunludur'), validators.minLength(8, 'Sifre en az 8 karakter olmalidir')],
}
