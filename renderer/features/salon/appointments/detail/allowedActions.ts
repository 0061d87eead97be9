import type { Appointment } from '@/services/api/appointments'
import { AppointmentStatus } from '@/services/enums/salon'

export type AppointmentAction =
  'approve' | 'reportCard' | 'complete' | 'receipt' | 'edit' | 'repeat' | 'paymentLink' | 'noShow' | 'cancel'

const { Pending, Approved, Rejected, Completed, Cancelled, NoShow, InProgress } = AppointmentStatus

/** The actions that each status allows, in the order of the buttons. */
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

export const canRepeat = ({ seriesId, source }: Appointment) => !seriesId && source !== UNREPEATABLE_SOURCE

/** Whether the series has appointments after today that could be cancelled. */
export const hasOpenMembers = ({ seriesAppointments }: Pick<Appointment, 'seriesAppointments'>, today: string) =>
  (seriesAppointments ?? []).some(
    ({ appointmentDate, status }) =>
      appointmentDate.slice(0, 10) > today && (status === Pending || status === Approved),
  )
