import type { AppointmentStatus } from '@/services/enums/salon'
import { ReportCardModal } from './reportCard/ReportCardModal'

/** Photos up to this size are sent as they are. */
const KEEP_SMALL = { keepUpToBytes: 2 * 1024 * 1024 }

interface AppointmentReportCardModalProps {
  appointmentId: string
  appointmentStatus: AppointmentStatus
  customerId: string
  onClose: () => void
}

/** Opened from the calendar. */
export const AppointmentReportCardModal = ({ appointmentStatus, ...rest }: AppointmentReportCardModalProps) => (
  <ReportCardModal status={appointmentStatus} productNote="brand" shrink={KEEP_SMALL} {...rest} />
)
