import type { AppointmentStatus } from '@/services/enums/salon'
import { APPOINTMENT_STATUS_COLORS } from '../appointmentStatus'

const LOOKS = {
  amber: 'border-amber bg-amber-soft text-amber-ink',
  blue: 'border-blue bg-blue-soft text-blue-ink',
  orange: 'border-orange bg-orange-soft text-orange-ink',
  green: 'border-green bg-green-soft text-green-ink',
  red: 'border-red bg-red-soft text-red-ink',
  gray: 'border-gray bg-gray-soft text-gray-ink',
  sky: 'border-sky bg-sky-soft text-sky-ink',
}

/** The colours of an appointment in the calendar, and of its status in the legend. */
export const blockLook = (status: AppointmentStatus) =>
  `forced-color-adjust-none ${LOOKS[APPOINTMENT_STATUS_COLORS[status] ?? 'gray']}`
