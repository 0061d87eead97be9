import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { NewPaymentLinkModal } from '@/features/payments/NewPaymentLinkModal'
import { appointmentQuery, type ScheduleAppointment } from '@/services/api/appointments'
import { PaymentLinkRelatedType } from '@/services/enums/paymentLinks'
import type { AppointmentStatus } from '@/services/enums/salon'
import { Modal } from '@/ui/Modal'
import { factsIn } from '@/ui/seenFacts'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { AppointmentCard } from './AppointmentCard'
import { AppointmentHistory } from './AppointmentHistory'
import { AppointmentReceiptModal } from './AppointmentReceiptModal'

/** The dialog that takes the place of the detail. */
export type DetailExit =
  | { kind: 'edit'; appointmentId: string }
  | { kind: 'complete'; appointment: ScheduleAppointment }
  | { kind: 'reportCard'; appointmentId: string; status: AppointmentStatus; customerId: string }

interface AppointmentDetailModalProps {
  appointment: ScheduleAppointment
  onLeaveFor: (next: DetailExit) => void
  onClose: () => void
}

const TABS = [
  { key: 'details' as const, label: 'Randevu Karti' },
  { key: 'history' as const, label: 'Gecmis Randevular' },
]

export function AppointmentDetailModal({ appointment: listed, onLeaveFor, onClose }: AppointmentDetailModalProps) {
  const { appointmentId, customerId } = listed
  const { data: record } = useQuery(appointmentQuery(appointmentId))
  // A colleague may have changed the appointment since the calendar was fetched.
  const { appointmentDate, startTime, endTime, totalAmount } = record ?? listed
  const appointment = { ...listed, appointmentDate, startTime, endTime, totalAmount }
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('details')
  const [receiptOf, setReceiptOf] = useState<string | null>(null)
  const [isLinking, setLinking] = useState(false)
  return (
    <Modal size="2xl" title="Randevu Detayi" onClose={onClose}>
      <div className="mb-4">
        <TabBar ariaLabel="Randevu" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      <TabPanels tabs={TABS} activeTab={tab}>
        {({ key }) =>
          key === 'details' ? (
            <AppointmentCard
              appointment={appointment}
              onLeaveFor={onLeaveFor}
              onReceipt={() => setReceiptOf(appointmentId)}
              onPaymentLink={() => setLinking(true)}
              onClose={onClose}
            />
          ) : (
            <AppointmentHistory
              customerId={customerId}
              currentId={appointmentId}
              onReceipt={setReceiptOf}
              onReportCard={(id, status) => onLeaveFor({ kind: 'reportCard', appointmentId: id, status, customerId })}
              onClose={onClose}
            />
          )
        }
      </TabPanels>
      {receiptOf && <AppointmentReceiptModal appointmentId={receiptOf} onClose={() => setReceiptOf(null)} />}
      {isLinking && (
        <NewPaymentLinkModal
          lockRelated
          prefill={paymentLinkFor(appointment)}
          seen={factsIn(appointmentQuery(appointmentId), now => [now.status, now.totalAmount])}
          onClose={() => setLinking(false)}
        />
      )}
    </Modal>
  )
}

const paymentLinkFor = (appointment: ScheduleAppointment) => {
  const { appointmentId, appointmentDate, startTime, totalAmount, customerId, customerName, customerPhone } =
    appointment
  return {
    amount: totalAmount,
    description: `Randevu — ${appointmentDate.slice(0, 10)} ${startTime.slice(0, 5)}`,
    relatedType: PaymentLinkRelatedType.Appointment,
    relatedId: appointmentId,
    customerId,
    customerName,
    customerPhone: customerPhone ?? '',
  }
}
