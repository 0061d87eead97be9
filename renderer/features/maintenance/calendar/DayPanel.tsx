/*
 * Lists the maintenance appointments of one day, each as a button that reports its id to the
 * caller. The panel keeps no state and loads nothing: the day, its appointments and the loading
 * flag all come in as props.
 */
import type { MaintenanceAppointment } from '@/services/api/maintenance'
import { AddNewButton } from '@/ui/AddNewButton'
import { Panel } from '@/ui/Panel'
import { formatIsoDateDotted } from '@/utils/days'
import { joined } from '@/utils/text'
import { AppointmentBadge } from '../statusBadges'

interface DayPanelProps {
  day: string
  /**
   * Shown as given: the panel neither filters by `day` nor sorts, so the caller has to pass the
   * right appointments in the right order.
   */
  appointments: MaintenanceAppointment[]
  /**
   * Matters only while the list is empty, where it picks the loading text over the one for a free
   * day. Appointments already at hand stay visible during loading.
   */
  isLoading: boolean
  /** Undefined for users who may not book. */
  onBook?: () => void
  /**
   * Receives the id of the appointment, not the whole record.
   */
  onOpen: (id: string) => void
}

export const DayPanel = ({ day, appointments, isLoading, onBook, onOpen }: DayPanelProps) => (
  <Panel
    title={formatIsoDateDotted(day)}
    actions={onBook && <AddNewButton label="Randevu" onClick={onBook} />}
    empty={appointments.length === 0 && (isLoading ? 'Yükleniyor...' : 'Bu gün için bakım randevusu yok')}
  >
    <ul className="max-h-[70vh] space-y-2 overflow-y-auto">
      {appointments.map(appointment => (
        <li key={appointment.id}>
          <button
            type="button"
            className="w-full rounded-md border border-line p-3 text-left hover:border-line-strong hover:bg-sunken"
            onClick={() => onOpen(appointment.id)}
          >
            <span className="flex items-start justify-between gap-2">
              <span className="min-w-0 font-medium wrap-anywhere">{appointment.equipmentName}</span>
              <AppointmentBadge value={appointment.status} label={appointment.statusName} />
            </span>
            <span className="block text-muted text-sm">
              {joined(' • ', appointment.customerName, appointment.equipmentLocation)}
            </span>
            <span className="block text-faint text-sm">
              {joined(' • ', timeText(appointment), appointment.staffName)}
            </span>
          </button>
        </li>
      ))}
    </ul>
  </Panel>
)

/**
 * The start time decides: without it the text says that no time is given, even if an end is set.
 * '09:00' with '10:30' gives '09:00 - 10:30', and '09:00' alone stays '09:00'.
 */
function timeText({ startTime, endTime }: MaintenanceAppointment) {
  if (!startTime) return 'Saat belirtilmemiş'
  return endTime ? `${startTime} - ${endTime}` : startTime
}
