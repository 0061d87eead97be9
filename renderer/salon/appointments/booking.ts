/*
 * Turns appointments and calendar cells into form values, checks those values and builds requests
 * from them. A new booking goes from newBookingValues through newBookingRefusal to
 * toNewAppointment, a change from changedBookingValues through changedBookingRefusal to
 * toAppointmentChange. The refusal functions return the first message that applies, or undefined;
 * the builders don't check again, so the refusal has to be asked first. The rest works out lengths
 * and what a status or series allows.
 */
import type { Appointment, AppointmentChange, NewAppointment } from '@/services/api/appointments'
import type { SalonService } from '@/services/api/salonServices'
import { AppointmentStatus } from '@/services/enums/salon'
import { minutesOfDay } from '@/utils/days'

/** How long an appointment without services is booked for. */
const STANDARD_MINUTES = 30

/** "10:00 - 11:30" */
export const hoursText = ({ startTime, endTime }: Pick<Appointment, 'startTime' | 'endTime'>) =>
  `${startTime.slice(0, 5)} - ${endTime.slice(0, 5)}`

/** In minutes. Midnight as the end means the end of the day. */
export const lengthOf = ({ startTime, endTime }: Pick<Appointment, 'startTime' | 'endTime'>) =>
  (minutesOfDay(endTime) || 24 * 60) - (minutesOfDay(startTime) ?? 0) || STANDARD_MINUTES

/**
 * Entries that are plain strings or lack a serviceId are skipped, since flatMap drops empty
 * arrays. Missing services give an empty list.
 */
const serviceIdsOf = ({ services }: Pick<Appointment, 'services'>) =>
  (services ?? []).flatMap(service => (typeof service === 'string' ? [] : (service.serviceId ?? [])))

/** In minutes. An appointment that was booked longer or shorter than its services keeps that length until they change. */
export function lengthWith(serviceIds: readonly string[], appointment: Appointment, offered: readonly SalonService[]) {
  const before = serviceIdsOf(appointment)
  // The order of the ids doesn't matter. The counts are compared because `every` alone would take
  // ['fon', 'boya'] for unchanged against ['fon']. Booked from 10:00 to 11:30 with one 30-minute
  // service, an unchanged choice keeps 90.
  if (before.length === serviceIds.length && before.every(id => serviceIds.includes(id))) return lengthOf(appointment)
  const chosen = offered.filter(({ id }) => serviceIds.includes(id))
  // Chosen ids that aren't offered add nothing, and a sum of 0 falls back to the standard length.
  return chosen.reduce((sum, { durationMinutes }) => sum + durationMinutes, 0) || STANDARD_MINUTES
}

/** The server's form of "09:30". */
export const withSeconds = (time: string) => (time.length === 5 ? `${time}:00` : time)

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

/**
 * Only the fields of the chosen mode are checked, and spaces alone don't count as a name or phone.
 */
export function newBookingRefusal(values: NewBookingValues): string | undefined {
  if (values.customerMode === 'existing') return values.customerId ? undefined : 'Lutfen bir musteri secin'
  if (!values.customerName.trim()) return 'Musteri adi zorunludur'
  if (!values.customerPhone.trim()) return 'Musteri telefonu zorunludur'
}

/**
 * Only the chosen mode's customer fields are sent, so a name typed before switching back to an
 * existing customer is dropped.
 */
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

/**
 * Cuts '2026-03-05T00:00:00' to the day and '10:00:00' to '10:00'; toAppointmentChange adds the
 * seconds back.
 */
export const changedBookingValues = (appointment: Appointment) => ({
  chairId: appointment.chairId ?? '',
  staffId: appointment.staffId ?? '',
  day: appointment.appointmentDate.slice(0, 10),
  time: appointment.startTime.slice(0, 5),
  serviceIds: serviceIdsOf(appointment),
  notes: appointment.notes ?? '',
})
type ChangedBookingValues = ReturnType<typeof changedBookingValues>

/**
 * Staff may stay empty: toAppointmentChange then passes undefined.
 */
export function changedBookingRefusal({ chairId, day, time }: ChangedBookingValues): string | undefined {
  if (!chairId) return 'Lutfen bir koltuk secin'
  if (!day) return 'Lutfen tarih secin'
  if (!time) return 'Lutfen saat secin'
}

export const toAppointmentChange = (values: ChangedBookingValues): AppointmentChange => ({
  chairId: values.chairId,
  appointmentDate: values.day,
  startTime: withSeconds(values.time),
  serviceIds: values.serviceIds,
  notes: values.notes || undefined,
  staffId: values.staffId || undefined,
})

/**
 * The `satisfies` clause of APPOINTMENT_ACTIONS checks against these names: a misspelt action or a
 * status without a list fails to compile.
 */
export type AppointmentAction =
  'approve' | 'reportCard' | 'complete' | 'receipt' | 'edit' | 'repeat' | 'paymentLink' | 'noShow' | 'cancel'

const { Pending, Approved, Rejected, Completed, Cancelled, NoShow, InProgress } = AppointmentStatus

/** In the order in which they are offered. */
export const APPOINTMENT_ACTIONS = {
  [Pending]: ['approve', 'edit', 'repeat', 'paymentLink', 'cancel'],
  [Approved]: ['reportCard', 'complete', 'edit', 'repeat', 'paymentLink', 'noShow', 'cancel'],
  [Completed]: ['reportCard', 'receipt', 'repeat', 'paymentLink'],
  [Rejected]: [],
  [NoShow]: [],
  [InProgress]: [],
  [Cancelled]: [],
} satisfies Record<AppointmentStatus, AppointmentAction[]>

/** The server refuses to repeat appointments with this `source`. */
const UNREPEATABLE_SOURCE = 2

/**
 * The lists in APPOINTMENT_ACTIONS go by status alone, so 'repeat' there doesn't cover this
 * condition. A member of a series can't be repeated again.
 */
export const canRepeat = ({ seriesId, source }: Appointment) => !seriesId && source !== UNREPEATABLE_SOURCE

/** Whether the series has appointments after today that could be cancelled. */
export const hasOpenMembers = ({ seriesAppointments }: Appointment, today: string) =>
  (seriesAppointments ?? []).some(
    ({ appointmentDate, status }) =>
      appointmentDate.slice(0, 10) > today && (status === Pending || status === Approved),
  )
