/*
 * Draws one month as a grid of day buttons, with a legend of the status tones below. The
 * calendar's days are indexed by date, and a cell gets its appointments from that index. The
 * parent owns the selection: a click only reports the date, which comes back as selected.
 */
import type { MaintenanceAppointment, maintenanceApi } from '@/services/api/maintenance'
import { MAINTENANCE_APPOINTMENT_STATUS_LABELS } from '@/services/enums/maintenance'
import { toNumericOptions } from '@/services/enums/options'
import { DayEntry, MonthDays } from '@/ui/MonthCalendar'
import { ToneDot } from '@/ui/ToneBadge'
import { useToday } from '@/ui/useToday'
import { formatDay, type Month, toLocalIsoDate } from '@/utils/days'
import { appointmentTone } from '../statusBadges'

/**
 * A cell lists this many appointments and counts the rest: with 5 of them, three are shown and the
 * last line reads "+2 daha".
 */
const SHOWN_A_DAY = 3
const STATUSES = toNumericOptions(MAINTENANCE_APPOINTMENT_STATUS_LABELS)

interface MonthGridProps {
  month: Month
  days: Awaited<ReturnType<typeof maintenanceApi.getCalendar>>
  /**
   * Compared with a cell's date by ===, so it needs the same form; a value with a time part would
   * mark no cell.
   */
  selected: string
  onSelect: (day: string) => void
}

export function MonthGrid({ month, days, selected, onSelect }: MonthGridProps) {
  // Cuts off the time, so "2026-03-05T00:00:00" is found as "2026-03-05". A day without an entry
  // gets an empty list below.
  const appointmentsOf = new Map(days.map(({ date, appointments }) => [date.slice(0, 10), appointments]))
  const today = toLocalIsoDate(useToday())
  return (
    <section className="min-w-0 rounded-lg border border-line bg-surface p-3">
      <MonthDays month={month}>
        {({ date, day }) => (
          <DayCell
            date={date}
            number={day}
            appointments={appointmentsOf.get(date) ?? []}
            isToday={date === today}
            isSelected={date === selected}
            onSelect={onSelect}
          />
        )}
      </MonthDays>
      <ul className="mt-3 flex flex-wrap gap-x-4 gap-y-1 text-muted text-sm">
        {STATUSES.map(({ value, label }) => (
          <li key={value} className="flex items-center gap-1.5">
            <ToneDot tone={appointmentTone(value)} />
            {label}
          </li>
        ))}
      </ul>
    </section>
  )
}

interface DayCellProps {
  date: string
  number: number
  appointments: MaintenanceAppointment[]
  isToday: boolean
  isSelected: boolean
  onSelect: (day: string) => void
}

/**
 * Without a start time the name stands alone, with no leading space.
 */
const atTime = ({ startTime, equipmentName }: MaintenanceAppointment) =>
  startTime ? `${startTime} ${equipmentName}` : equipmentName

/**
 * The label replaces the button's content for screen readers, so it gives the full count,
 * including the appointments that aren't listed.
 */
const DayCell = ({ date, number, appointments, isToday, isSelected, onSelect }: DayCellProps) => (
  <button
    type="button"
    aria-label={`${formatDay(date)}: ${appointments.length} randevu`}
    aria-pressed={isSelected}
    className={`flex min-h-22 min-w-0 flex-col gap-0.5 rounded-md border p-1.5 text-left text-xs hover:border-line-strong ${isSelected ? 'border-accent outline-1 outline-accent' : 'border-line'} ${isToday ? 'bg-accent-soft' : ''}`}
    onClick={() => onSelect(date)}
  >
    <span className={`font-medium text-sm ${isToday ? 'text-accent-ink' : ''}`}>{number}</span>
    {appointments.slice(0, SHOWN_A_DAY).map(appointment => (
      <span key={appointment.id} title={`${atTime(appointment)} — ${appointment.statusName}`} className="max-w-full">
        <DayEntry
          tone={appointmentTone(appointment.status)}
          text={atTime(appointment)}
          isAlone={appointments.length === 1}
        />
      </span>
    ))}
    {appointments.length > SHOWN_A_DAY && <span className="text-muted">+{appointments.length - SHOWN_A_DAY} daha</span>}
  </button>
)
