import {
  Ban,
  Check,
  CircleCheck,
  CreditCard,
  FileText,
  type LucideIcon,
  Pencil,
  Receipt,
  Repeat,
  UserX,
} from 'lucide-react'
import { useState } from 'react'
import { appointmentsApi, type ScheduleAppointment } from '@/services/api/appointments'
import { AppointmentStatus } from '@/services/enums/salon'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'
import { Button, type ButtonLook } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { useLeaveGuard } from '@/ui/leaving'
import type { SeenFacts } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { formatDay } from '@/utils/days'
import type { DetailExit } from './AppointmentDetailModal'
import { APPOINTMENT_ACTIONS, type AppointmentAction } from './allowedActions'

interface AppointmentActionsProps {
  appointment: ScheduleAppointment
  /** A final step counts only for the time that was shown. Undefined until the record is loaded. */
  seenTime?: SeenFacts<unknown>
  /** Unknown while the record loads. */
  repeat: 'possible' | 'impossible' | 'unknown'
  onRepeat: () => void
  onLeaveFor: (next: DetailExit) => void
  onReceipt: () => void
  onPaymentLink: () => void
  onClose: () => void
}

interface ActionButton extends ButtonLook {
  label: string
  icon: LucideIcon
  onClick: () => void
  title?: string
  disabled?: boolean
}

const { Approved, Completed, Cancelled, NoShow } = AppointmentStatus

const FINAL_STEPS = {
  [Cancelled]: { title: 'Randevu İptali', question: 'randevu iptal edilsin mi?', confirmText: 'Iptal Et', icon: Ban },
  [NoShow]: {
    title: 'Müşteri Gelmedi',
    question: 'randevu "Gelmedi" olarak kapatılsın mı?',
    confirmText: 'Gelmedi',
    icon: UserX,
  },
}

/** The actions that the appointment's status allows. The status is the one that the calendar showed. */
export function AppointmentActions({
  appointment,
  seenTime,
  repeat,
  onRepeat,
  onLeaveFor,
  onReceipt,
  onPaymentLink,
  onClose,
}: AppointmentActionsProps) {
  const { appointmentId, customerId, customerName, appointmentDate, startTime, status } = appointment
  const hasPaymentLinks = useModuleEnabled('paymentlinks')
  const [asked, setAsked] = useState<typeof Cancelled | typeof NoShow | null>(null)
  const change = useWrite({
    send: (next: AppointmentStatus) => appointmentsApi.updateStatus(appointmentId, { status: next }),
    seen: asked === null ? undefined : seenTime,
    changes: ['calendar'],
    done: 'Randevu durumu guncellendi',
    failed: 'Durum guncellenirken hata olustu',
    onClose,
  })
  // A series that was planned but not created yet would be lost with the detail.
  const { leave, question } = useLeaveGuard()
  const leaveFor = (next: DetailExit) => leave(() => onLeaveFor(next))
  const statusButton = (
    label: string,
    icon: LucideIcon,
    next: AppointmentStatus,
    look: ButtonLook['look'] = 'secondary',
  ) => ({
    label,
    icon,
    look,
    disabled: change.isPending,
    onClick: () => (next === Cancelled || next === NoShow ? setAsked(next) : leave(() => change.run(next))),
  })
  const buttons: Record<AppointmentAction, ActionButton | false> = {
    approve: statusButton('Onayla', Check, Approved, 'primary'),
    reportCard: {
      label: status === Completed ? 'Karne Goruntule' : 'Karne',
      icon: FileText,
      onClick: () => leaveFor({ kind: 'reportCard', appointmentId, status, customerId }),
    },
    complete: {
      label: 'Tamamla',
      icon: CircleCheck,
      look: 'primary',
      onClick: () => leaveFor({ kind: 'complete', appointment }),
    },
    receipt: { label: 'Fisi Goruntule', icon: Receipt, onClick: onReceipt },
    edit: { label: 'Duzenle', icon: Pencil, onClick: () => leaveFor({ kind: 'edit', appointmentId }) },
    repeat: repeat !== 'impossible' && {
      label: 'Tekrarla',
      icon: Repeat,
      disabled: repeat === 'unknown',
      // The second press closes the plan.
      onClick: () => leave(onRepeat),
    },
    paymentLink: hasPaymentLinks && {
      label: 'Odeme Linki',
      icon: CreditCard,
      title: 'Bu randevu icin odeme linki olustur',
      onClick: onPaymentLink,
    },
    noShow: statusButton('Gelmedi', UserX, NoShow),
    cancel: statusButton('Iptal Et', Ban, Cancelled, 'danger'),
  }
  if (status === Cancelled) return null
  const time = `${formatDay(appointmentDate, 'd MMMM')} ${startTime.slice(0, 5)}`
  return (
    // Not a `section`: the answer closes the whole dialog, which is locked until then.
    <div className="flex-1">
      <h3 className="mb-2 font-medium text-sm">Islemler</h3>
      <div className="flex flex-wrap gap-2">
        {APPOINTMENT_ACTIONS[status]
          ?.map(action => buttons[action])
          .filter(button => button !== false)
          .map(({ label, ...button }) => (
            <Button key={label} look="secondary" {...button}>
              {label}
            </Button>
          ))}
      </div>
      {question}
      {asked !== null && (
        <ConfirmDialog
          {...FINAL_STEPS[asked]}
          message={`${customerName}, ${time}: ${FINAL_STEPS[asked].question} Geri alınamaz.`}
          save={change}
          onConfirm={() => change.run(asked)}
          onClose={() => setAsked(null)}
        />
      )}
    </div>
  )
}
