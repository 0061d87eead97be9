/*
 * Shows a month of appointments as a grid of days. The month and filters from the parent become
 * one calendar query, whose result is a map from date to appointments; MonthDays asks for each
 * cell by date, and the cell looks itself up in that map. Clicks leave through onOpen with either
 * a day or an appointment, so no dialog is kept here.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { type ConsultingAppointment, meetingCalendarQuery } from '@/services/api/consulting'
import { DayEntry, MonthDays } from '@/ui/MonthCalendar'
import { QueryView } from '@/ui/QueryView'
import { useToday } from '@/ui/useToday'
import { formatDay, type Month, toLocalIsoDate } from '@/utils/days'
import { formatLocalTime } from '@/utils/localTimes'
import { MEETING_STATUS_TONES } from '../badges'
import type { OpenAppointment } from '../ConsultingAppointmentsPage'

/**
 * Further appointments of a day are only counted: with 5 of them, 3 are listed and "+2 daha"
 * follows.
 */
const MOST_SHOWN = 3

interface AppointmentMonthProps {
  month: Month
  filters: { staffId: string; status: string }
  onOpen: (open: OpenAppointment) => void
}

export function AppointmentMonth({ month, filters, onOpen }: AppointmentMonthProps) {
  const { staffId, status } = filters
  // The month held here counts from 0 and the query's from 1, so 0 is sent as 1 and 11 as 12. An
  // empty filter is sent as undefined. The old month's data stays until the new one arrives.
  const calendar = useQuery({
    ...meetingCalendarQuery({
      year: month.year,
      month: month.month + 1,
      staffId: staffId || undefined,
      status: status || undefined,
    }),
    placeholderData: keepPreviousData,
  })
  // Turned into the same text form as the cells' dates, so that a plain === finds today.
  const today = toLocalIsoDate(useToday())
  return (
    <QueryView query={calendar} errorText="Takvim yüklenemedi">
      {days => (
        <div className="rounded-lg border border-line bg-surface p-3">
          <MonthDays month={month}>
            {({ date }) => (
              <Day date={date} appointments={days.get(date) ?? []} isToday={date === today} onOpen={onOpen} />
            )}
          </MonthDays>
        </div>
      )}
    </QueryView>
  )
}

interface DayProps {
  /**
   * An ISO day, also the key into the map of days. For 2025-03-07, slice(8) gives "07" and Number
   * makes it 7.
   */
  date: string
  appointments: readonly ConsultingAppointment[]
  isToday: boolean
  onOpen: (open: OpenAppointment) => void
}

/** A click on the day starts a new appointment on it; a click on an appointment opens that appointment. */
const Day = ({ date, appointments, isToday, onOpen }: DayProps) => (
  <div
    className={`relative min-h-24 min-w-0 rounded-md border p-1.5 text-xs hover:border-line-strong ${isToday ? 'border-accent bg-accent-soft' : 'border-line'}`}
  >
    <button
      type="button"
      aria-label={`${formatDay(date)}: yeni randevu`}
      className={`absolute inset-0 rounded-md p-1.5 text-left align-top font-medium text-sm ${isToday ? 'text-accent-ink' : ''}`}
      onClick={() => onOpen({ day: date })}
    >
      <span className="absolute top-1.5 left-1.5">{Number(date.slice(8))}</span>
    </button>
    <div className="pointer-events-none relative mt-6 space-y-0.5">
      {appointments.slice(0, MOST_SHOWN).map(appointment => {
        const text = `${formatLocalTime(appointment.startTime, 'HH:mm')} ${appointment.title}`
        // The layer around these buttons ignores the pointer, so clicks between the entries reach
        // the day's button beneath it. Each entry must therefore switch pointer events on again.
        // The buttons are siblings because HTML does not allow a button inside another.
        return (
          <button
            key={appointment.id}
            type="button"
            title={text}
            className="pointer-events-auto block w-full rounded-sm text-left hover:underline"
            onClick={() => onOpen({ appointment })}
          >
            <DayEntry
              tone={MEETING_STATUS_TONES[appointment.status] ?? 'gray'}
              text={text}
              isAlone={appointments.length === 1}
            />
          </button>
        )
      })}
      {appointments.length > MOST_SHOWN && <p className="text-muted">+{appointments.length - MOST_SHOWN} daha</p>}
    </div>
  </div>
)
