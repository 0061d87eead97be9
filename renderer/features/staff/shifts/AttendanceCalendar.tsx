/*
 * Shows one month of an employee's attendance as a grid of days, with an editor for the selected
 * day below it. Year, month and selected date live together in the calendar filters, and the query
 * follows year and month. Changing the month or the day goes through `leave`, the guard that also
 * supplies the place for unsaved changes and the question shown to the user. The editor is mounted
 * for a day found in the loaded month.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { type AttendanceCalendarDay, attendanceCalendarQuery } from '@/services/api/staffShifts'
import { IconButton } from '@/ui/Button'
import { useReplaceGuard } from '@/ui/leaving'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { useToday } from '@/ui/useToday'
import { numberedMonthOf, toLocalIsoDate } from '@/utils/days'
import { AttendanceDayEditor } from './AttendanceDayEditor'
import {
  ATTENDANCE_MONTH_NAMES,
  ATTENDANCE_STATUS_OPTIONS,
  attendanceCellLook,
  attendanceCellText,
  DAY_OFF_LOOK,
  monthsLater,
  WEEKDAY_SHORT_NAMES,
  weekdayColumn,
} from './shifts'

/**
 * The starting view: the month of the given moment, with that same day selected.
 */
const usualDay = (now: Date) => ({ ...numberedMonthOf(now), selectedDate: toLocalIsoDate(now) })

export function AttendanceCalendar({ staffId }: { staffId: string }) {
  const { filters: shown, setFilters: show } = useCalendarFilters(usualDay)
  const { year, month, selectedDate } = shown
  // `placeholderData` keeps the old grid in place during a month change, where the panel would
  // otherwise fall back to its loading state.
  const days = useQuery({
    ...attendanceCalendarQuery(staffId, year, month),
    placeholderData: keepPreviousData,
  })
  // Until the month is loaded, the days of the previous one stay on the screen. Nothing may be recorded for them.
  const selected = days.isPlaceholderData ? undefined : days.data?.find(({ date }) => date === selectedDate)
  // The three parts belong together: `place` is given to `UnsavedChanges` around the editor,
  // `leave` wraps the moves away from it, and `question` has to be rendered for the user to
  // answer. A new way of changing the selection should go through `leave` too, or typed text could
  // vanish unasked. The editor is keyed by date, so another day starts with empty typing state.
  const { place, leave, question } = useReplaceGuard()
  // `by` is -1 or 1. The month in `shown` counts from 1, which is why the heading reads the name
  // at `month - 1`.
  const showMonth = (by: number) => leave(() => show(monthsLater(shown, by)))
  return (
    <Panel
      title="Devam Takvimi"
      actions={
        <>
          <IconButton icon={ChevronLeft} label="Önceki ay" onClick={() => showMonth(-1)} />
          <span className="min-w-28 text-center font-medium">
            {ATTENDANCE_MONTH_NAMES[month - 1]} {year}
          </span>
          <IconButton icon={ChevronRight} label="Sonraki ay" onClick={() => showMonth(1)} />
        </>
      }
    >
      <QueryView query={days} errorText="Devam takvimi yüklenemedi">
        {rows => (
          <MonthGrid
            days={rows}
            selectedDate={selectedDate}
            onSelect={date => leave(() => show({ year, month, selectedDate: date }))}
          />
        )}
      </QueryView>
      <Legend />
      <UnsavedChanges value={place}>
        {selected && <AttendanceDayEditor key={selected.date} staffId={staffId} day={selected} />}
      </UnsavedChanges>
      {question}
    </Panel>
  )
}

interface MonthGridProps {
  days: readonly AttendanceCalendarDay[]
  selectedDate: string
  onSelect: (date: string) => void
}

/**
 * The first day is placed in its weekday column and the rest flow after it, so `days` must be in
 * date order without gaps. If the month starts in column 3, day 1 stands there and day 6 opens the
 * next row. The number in a cell is the end of the ISO date: '05' becomes 5.
 */
function MonthGrid({ days, selectedDate, onSelect }: MonthGridProps) {
  // Compared as local ISO text, the same form as `day.date`, so no time of day gets in the way.
  const today = toLocalIsoDate(useToday())
  return (
    <div className="grid grid-cols-7 gap-1">
      {WEEKDAY_SHORT_NAMES.map(name => (
        <span key={name} className="py-1 text-center text-faint text-sm">
          {name}
        </span>
      ))}
      {days.map((day, index) => (
        <button
          key={day.date}
          type="button"
          title={dayTitle(day)}
          aria-pressed={day.date === selectedDate}
          className={`flex min-h-16 flex-col items-center rounded-md border border-line p-1 text-xs aria-pressed:ring-2 aria-pressed:ring-focus ${attendanceCellLook(day)}`}
          style={index === 0 ? { gridColumnStart: weekdayColumn(day.date) } : undefined}
          onClick={() => onSelect(day.date)}
        >
          <span className={`font-semibold text-base ${day.date === today ? 'text-accent-ink underline' : ''}`}>
            {Number(day.date.slice(8))}
          </span>
          <span>{attendanceCellText(day)}</span>
          {day.hasShift && !day.isWorkingDay && <span>Tatil</span>}
        </button>
      ))}
    </div>
  )
}

/**
 * A day without a shift is tested first, as it has no planned times to print.
 */
function dayTitle({ hasShift, isWorkingDay, shiftStartTime, shiftEndTime }: AttendanceCalendarDay) {
  if (!hasShift) return 'Vardiya yok'
  return isWorkingDay ? `Calisma gunu ${shiftStartTime} - ${shiftEndTime}` : 'Tatil gunu'
}

/**
 * The day off is added by hand because it comes from the shift plan and is not among the
 * attendance statuses.
 */
const LEGEND = [...ATTENDANCE_STATUS_OPTIONS, { look: DAY_OFF_LOOK, label: 'Tatil Gunu' }]

const Legend = () => (
  <ul className="mt-3 flex flex-wrap gap-2 text-xs">
    {LEGEND.map(({ look, label }) => (
      <li key={label} className={`rounded-full px-2 py-0.5 ${look}`}>
        {label}
      </li>
    ))}
  </ul>
)
