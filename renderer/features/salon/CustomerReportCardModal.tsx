import { useQuery } from '@tanstack/react-query'
import { appointmentQuery } from '@/services/api/appointments'
import { AppointmentStatus } from '@/services/enums/salon'
import { ReportCardModal } from './reportCard/ReportCardModal'

const ALWAYS_ENCODE = { keepUpToBytes: 0 }

interface CustomerReportCardModalProps {
  appointmentId: string
  customerId: string
  onClose: () => void
}

/** Opened from a customer's appointments. */
export function CustomerReportCardModal(props: CustomerReportCardModalProps) {
  const { data: appointment } = useQuery(appointmentQuery(props.appointmentId))
  return (
    <ReportCardModal
      status={appointment?.status ?? AppointmentStatus.Approved}
      productNote="categoryName"
      shrink={ALWAYS_ENCODE}
      {...props}
    />
  )
}
