import type { Appointment } from '@/services/api/appointments'
import { minutesOfDay } from '@/utils/days'

/** How long an appointment without services is booked for. */
export const STANDARD_MINUTES = 30

/** "10:00 - 11:30" */
export const hoursText = ({ startTime, endTime }: Pick<Appointment, 'startTime' | 'endTime'>) =>
  `${startTime.slice(0, 5)} - ${endTime.slice(0, 5)}`

/** In minutes. Midnight as the end means the end of the day. */
export const lengthOf = ({ startTime, endTime }: Pick<Appointment, 'startTime' | 'endTime'>) =>
  (minutesOfDay(endTime) || 24 * 60) - (minutesOfDay(startTime) ?? 0) || STANDARD_MINUTES

/** The server's form of "09:30". */
export const withSeconds = (time: string) => (time.length === 5 ? `${time}:00` : time)
