import { AppointmentStatus } from '@/services/enums/salon'
import type { BadgeTone } from '@/ui/ToneBadge'

/** The colour of each status, in badges and in the calendar. */
export const APPOINTMENT_STATUS_COLORS = {
  [AppointmentStatus.Pending]: 'amber',
  [AppointmentStatus.Approved]: 'blue',
  [AppointmentStatus.Rejected]: 'orange',
  [AppointmentStatus.Completed]: 'green',
  [AppointmentStatus.Cancelled]: 'red',
  [AppointmentStatus.NoShow]: 'gray',
  [AppointmentStatus.InProgress]: 'sky',
} satisfies Record<AppointmentStatus, BadgeTone>
