import { AppointmentStatus } from '../enums/salon'
import { get, path, put } from '../http/calls'
import type { AnyList } from '../lists'

/** A booked service; some answers give its name alone. */
export type AppointmentService =
  string | { serviceName?: string | null; name?: string | null; staffName?: string | null; price?: number | null }

export interface Appointment {
  id: string
  appointmentDate: string
  /** Hours and minutes come first. */
  startTime: string
  endTime: string
  status: AppointmentStatus
  /** Either of the two holds the services. */
  services?: AppointmentService[] | null
  appointmentServices?: AppointmentService[] | null
  /** The bookable unit. */
  chairName?: string | null
  staffName?: string | null
  staff?: { name?: string | null } | null
  totalAmount: number
  notes?: string | null
  createdAt?: string | null
}

/** What any change of an appointment makes stale: the calendar, its free times and the customer's own list. */
export const APPOINTMENT_QUERIES = [
  ['appointments'],
  ['chairs-schedule'],
  ['appointment-detail'],
  ['available-slots'],
  ['recurrence-slots'],
  ['today-appointments'],
  ['customerAppointments'],
  ['customer'],
] as const

export const appointmentsApi = {
  getByCustomer: (customerId: string, filter?: object) =>
    get<AnyList<Appointment>>('/appointments', { customerId, ...filter }),
  cancel: (id: string, cancellationReason?: string) =>
    put(path`/appointments/${id}/status`, { status: AppointmentStatus.Cancelled, cancellationReason }),
}
