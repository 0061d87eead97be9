import type { ServiceReceipt } from '@/services/api/maintenance'
import {
  MaintenanceAppointmentStatus as AppointmentStatus,
  MAINTENANCE_APPOINTMENT_STATUS_LABELS,
  MAINTENANCE_RECEIPT_STATUS_LABELS,
  MaintenanceReceiptStatus as ReceiptStatus,
} from '@/services/enums/maintenance'
import { type BadgeTone, labelledPill, ToneBadge } from '@/ui/ToneBadge'

const APPOINTMENT_TONES: Record<AppointmentStatus, BadgeTone> = {
  [AppointmentStatus.Planned]: 'blue',
  [AppointmentStatus.Completed]: 'green',
  [AppointmentStatus.Cancelled]: 'red',
  [AppointmentStatus.NoAccess]: 'amber',
}

/** Tone of the dot that stands for an appointment where there is no room for a badge. */
export const appointmentTone = (status: AppointmentStatus): BadgeTone => APPOINTMENT_TONES[status] ?? 'gray'

export const AppointmentBadge = labelledPill(MAINTENANCE_APPOINTMENT_STATUS_LABELS, APPOINTMENT_TONES)

const ReceiptStatusBadge = labelledPill(MAINTENANCE_RECEIPT_STATUS_LABELS, {
  [ReceiptStatus.Draft]: 'gray',
  [ReceiptStatus.Completed]: 'green',
  [ReceiptStatus.Cancelled]: 'red',
})

/** Status of a service receipt, and whether it was invoiced. */
export const ReceiptBadges = ({
  status,
  statusName,
  isInvoiced,
}: Pick<ServiceReceipt, 'status' | 'statusName' | 'isInvoiced'>) => (
  <span className="inline-flex flex-wrap gap-1">
    <ReceiptStatusBadge value={status} label={statusName} />
    {isInvoiced && <ToneBadge tone="purple">Faturalandı</ToneBadge>}
  </span>
)
