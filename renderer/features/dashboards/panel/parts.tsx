import { Clock, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import type { DashboardAppointment } from '@/services/api/dashboard'
import { AppointmentStatus } from '@/services/enums/salon'
import { Panel } from '@/ui/Panel'
import { statusPill } from '@/ui/ToneBadge'
import { formatHourMinute } from '@/utils/days'
import { joined } from '@/utils/text'
import { MoreLink } from '../homeParts'

export interface OverviewProps {
  /** Today's appointments of the whole business. Undefined if the user has no access to the calendar. */
  appointments?: readonly DashboardAppointment[]
  seesMoney: boolean
}

export const countStatus = (appointments: readonly DashboardAppointment[], wanted: AppointmentStatus) =>
  appointments.filter(({ status }) => status === wanted).length

const StatusBadge = statusPill(
  {
    [AppointmentStatus.Completed]: ['green', 'Tamamlandi'],
    [AppointmentStatus.Pending]: ['amber', 'Bekliyor'],
    [AppointmentStatus.Approved]: ['blue', 'Onaylandi'],
    [AppointmentStatus.Cancelled]: ['gray', 'Iptal'],
  },
  { unknownLabel: () => '' },
)

const MOST_LISTED = 5

interface TodaysAppointmentsProps {
  title: string
  emptyText: string
  appointments: readonly DashboardAppointment[]
  /** Text after the service. */
  noteOf: (appointment: DashboardAppointment) => string | null | undefined
}

export const TodaysAppointments = ({ title, emptyText, appointments, noteOf }: TodaysAppointmentsProps) => (
  <Panel title={title} actions={<MoreLink to="/appointments" />} empty={appointments.length === 0 && emptyText}>
    <ul className="divide-y divide-line">
      {appointments.slice(0, MOST_LISTED).map(appointment => (
        <li key={appointment.id} className="flex items-center gap-3 py-3">
          <Clock size={18} aria-hidden className="shrink-0 text-faint" />
          <span className="min-w-0 flex-1">
            <span className="block font-medium wrap-anywhere">
              {formatHourMinute(appointment.startTime)} - {appointment.customerName}
            </span>
            <span className="block text-faint text-sm wrap-anywhere">
              {joined(' - ', appointment.services?.[0], noteOf(appointment))}
            </span>
          </span>
          <StatusBadge value={appointment.status} />
        </li>
      ))}
    </ul>
  </Panel>
)

interface SummaryRowProps {
  label: string
  icon: LucideIcon
  className?: string
  /** Shown below the label. */
  note?: ReactNode
  children: ReactNode
}

export const SummaryRow = ({ label, icon: Icon, className = '', note, children }: SummaryRowProps) => (
  <div className="flex items-center gap-3 border-line border-b py-3 last:border-b-0">
    <Icon size={18} aria-hidden className="shrink-0 text-faint" />
    <span className="min-w-0 flex-1">
      {label}
      {note}
    </span>
    <span className={`font-semibold tabular-nums ${className}`}>{children}</span>
  </div>
)
