import { APPOINTMENT_STATUS_LABELS, AppointmentStatus } from '@/services/enums/salon'
import { ToneBadge } from '@/ui/ToneBadge'
import { APPOINTMENT_STATUS_COLORS } from '../../appointmentStatus'

/** A status that this program doesn't know yet is shown as pending. */
export function StatusBadge({ status }: { status: AppointmentStatus }) {
  const known = status in APPOINTMENT_STATUS_LABELS ? status : AppointmentStatus.Pending
  return <ToneBadge tone={APPOINTMENT_STATUS_COLORS[known]}>{APPOINTMENT_STATUS_LABELS[known]}</ToneBadge>
}
