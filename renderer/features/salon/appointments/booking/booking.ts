import type { Appointment, AppointmentChange, NewAppointment } from '@/services/api/appointments'
import type { SalonService } from '@/services/api/salonServices'
import type { BookableUnit } from '@/services/api/units'
import { type BookedRecord, bookedServices } from '../../serviceChoices'
import { lengthOf, STANDARD_MINUTES, withSeconds } from '../appointmentTimes'

const serviceIdsOf = (appointment: BookedRecord) => bookedServices(appointment).map(({ id }) => id)

export function isAsBooked(serviceIds: readonly string[], appointment: BookedRecord) {
  const booked = serviceIdsOf(appointment)
  return booked.length === serviceIds.length && booked.every(id => serviceIds.includes(id))
}

/** In minutes. An appointment booked longer or shorter than its services keeps that length until they change. */
export function lengthWith(serviceIds: readonly string[], appointment: Appointment, offered: readonly SalonService[]) {
  if (isAsBooked(serviceIds, appointment)) return lengthOf(appointment)
  const chosen = offered.filter(({ id }) => serviceIds.includes(id))
  return chosen.reduce((sum, { durationMinutes }) => sum + durationMinutes, 0) || STANDARD_MINUTES
}

/** One cell of the calendar, or several as one appointment. */
export interface ChosenSlot {
  chairId: string
  chairName: string
  /** "HH:mm" */
  startTime: string
  /** Only for several cells. */
  durationMinutes?: number
}

export const newBookingValues = () => ({
  customerMode: 'existing' as 'existing' | 'new',
  customerId: '',
  customerName: '',
  customerPhone: '',
  serviceIds: [] as string[],
  notes: '',
})
export type NewBookingValues = ReturnType<typeof newBookingValues>

export function newBookingRefusal(values: NewBookingValues): string | undefined {
  if (values.customerMode === 'existing') return values.customerId ? undefined : 'Lutfen bir musteri secin'
  if (!values.customerName.trim()) return 'Musteri adi zorunludur'
  if (!values.customerPhone.trim()) return 'Musteri telefonu zorunludur'
}

export function toNewAppointment(values: NewBookingValues, day: string, slot: ChosenSlot): NewAppointment {
  const { customerMode, customerId, customerName, customerPhone, serviceIds, notes } = values
  return {
    chairId: slot.chairId,
    appointmentDate: day,
    startTime: withSeconds(slot.startTime),
    serviceIds,
    notes: notes || undefined,
    durationMinutesOverride: slot.durationMinutes,
    ...(customerMode === 'existing' ? { customerId } : { customerName, customerPhone }),
  }
}

export const changedBookingValues = (appointment: Appointment) => ({
  chairId: appointment.chairId ?? '',
  // Null until the user chooses an employee: `usualStaffId` applies until then.
  staffId: null as string | null,
  day: appointment.appointmentDate.slice(0, 10),
  time: appointment.startTime.slice(0, 5),
  serviceIds: serviceIdsOf(appointment),
  notes: appointment.notes ?? '',
})
type ChangedBookingValues = ReturnType<typeof changedBookingValues>

export function changedBookingRefusal({ chairId, day, time }: ChangedBookingValues): string | undefined {
  if (!chairId) return 'Lutfen bir koltuk secin'
  if (!day) return 'Lutfen tarih secin'
  if (!time) return 'Lutfen saat secin'
}

/**
 * Id of the booked employee; empty for "Otomatik". Also empty when the customer moves to another unit and the employee
 * is assigned only to the old one: otherwise the commission would go to an employee who didn't do the work.
 */
export function usualStaffId(chairId: string, { staffId, ...booked }: Appointment, units: readonly BookableUnit[]) {
  const own = units.filter(unit => unit.assignedStaff?.some(assigned => assigned.staffId === staffId))
  const staysBehind = chairId !== booked.chairId && own.length === 1 && own[0]?.id === booked.chairId
  return staysBehind ? '' : (staffId ?? '')
}

export const toAppointmentChange = (values: ChangedBookingValues): AppointmentChange => ({
  chairId: values.chairId,
  appointmentDate: values.day,
  startTime: withSeconds(values.time),
  serviceIds: values.serviceIds,
  notes: values.notes || undefined,
  staffId: values.staffId || undefined,
})
