import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { type ConsultingAppointment, meetingCalendarQuery } from '@/services/api/consulting'
import { Button, IconButton } from '@/ui/Button'
import { QueryView } from '@/ui/QueryView'
import { ToneDot } from '@/ui/ToneBadge'
import { MONTH_NAMES } from '@/utils/dates'
import { formatDay, monthCalendarCells, toLocalIsoDate } from '@/utils/days'
import { formatLocalTime } from '@/utils/localTimes'
import { MEETING_STATUS_TONES } from '../badges'
import type { OpenAppointment } from '../ConsultingAppointmentsPage'

/** Months count from 0. */
interface Month {
  year: number
  month: number
}

const monthOf = (date: Date): Month => ({ year: date.getFullYear(), month: date.getMonth() })
export const thisMonth = () => monthOf(new Date())

export function MonthNavigator({
  month: { year, month },
  onChange,
}: {
  month: Month
  onChange: (month: Month) => void
}) {
  const step = (months: number) => onChange(monthOf(new Date(year, month + months, 1)))
  return (
    <div className="flex min-h-10 items-center gap-1">
      <IconButton icon={ChevronLeft} label="Önceki ay" onClick={() => step(-1)} />
      <h2 className="min-w-32 text-center font-semibold text-lg">
        {MONTH_NAMES[month]} {year}
      </h2>
      <IconButton icon={ChevronRight} label="Sonraki ay" onClick={() => step(1)} />
      <Button look="secondary" size="sm" onClick={() => onChange(thisMonth())}>
        Bugün
      </Button>
    </div>
  )
}

const WEEKDAYS = ['Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt', 'Paz']
const MOST_SHOWN = 3

interface AppointmentMonthProps {
  month: Month
  filters: { staffId: string; status: string }
  onOpen: (open: OpenAppointment) => void
}

export function AppointmentMonth({ month: { year, month }, filters, onOpen }: AppointmentMonthProps) {
  const { staffId, status } = filters
  const calendar = useQuery({
    ...meetingCalendarQuery({ year, month: month + 1, staffId: staffId || undefined, status: status || undefined }),
    placeholderData: keepPreviousData,
  })
  const today = toLocalIsoDate(new Date())
  return (
    <QueryView query={calendar} errorText="Takvim yüklenemedi">
      {days => (
        <div className="rounded-lg border border-line bg-surface p-3">
          <div aria-hidden className="grid grid-cols-7 gap-1 pb-1 text-center font-medium text-faint text-sm">
            {WEEKDAYS.map(name => (
              <span key={name}>{name}</span>
            ))}
          </div>
          <ul className="grid grid-cols-7 gap-1">
            {monthCalendarCells(year, month).map((cell, index) =>
              cell ? (
                <Day
                  key={cell.date}
                  date={cell.date}
                  appointments={days.get(cell.date) ?? []}
                  isToday={cell.date === today}
                  onOpen={onOpen}
                />
              ) : (
                <li key={`outside-${index}`} aria-hidden />
              ),
            )}
          </ul>
        </div>
      )}
    </QueryView>
  )
}

interface DayProps {
  date: string
  appointments: readonly ConsultingAppointment[]
  isToday: boolean
  onOpen: (open: OpenAppointment) => void
}

/** A click on the day makes an appointment there, one on a line opens that one. */
const Day = ({ date, appointments, isToday, onOpen }: DayProps) => (
  <li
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
        return (
          <button
            key={appointment.id}
            type="button"
            title={text}
            className="pointer-events-auto flex w-full items-center gap-1 rounded-sm text-left hover:underline"
            onClick={() => onOpen({ appointment })}
          >
            <ToneDot tone={MEETING_STATUS_TONES[appointment.status] ?? 'gray'} />
            <span className="truncate">{text}</span>
          </button>
        )
      })}
      {appointments.length > MOST_SHOWN && <p className="text-muted">+{appointments.length - MOST_SHOWN} daha</p>}
    </div>
  </li>
)
