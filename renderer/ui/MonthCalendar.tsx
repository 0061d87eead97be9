import { ChevronLeft, ChevronRight } from 'lucide-react'
import { Fragment, type ReactNode } from 'react'
import { MONTH_NAMES, WEEKDAY_NAMES } from '@/utils/dates'
import { type CalendarDay, type Month, monthCalendarCells, monthOf } from '@/utils/days'
import { Button, IconButton } from './Button'
import { type BadgeTone, ToneDot } from './ToneBadge'

interface MonthNavigatorProps {
  month: Month
  onChange: (month: Month) => void
  /** If given, a button returns to today. */
  onToday?: () => void
}

export function MonthNavigator({ month: { year, month }, onChange, onToday }: MonthNavigatorProps) {
  const step = (months: number) => onChange(monthOf(new Date(year, month + months)))
  return (
    <div className="flex min-h-10 items-center gap-1">
      <IconButton icon={ChevronLeft} label="Önceki ay" className="size-10" onClick={() => step(-1)} />
      <h2 className="min-w-32 text-center font-semibold text-lg">
        {MONTH_NAMES[month]} {year}
      </h2>
      <IconButton icon={ChevronRight} label="Sonraki ay" className="size-10" onClick={() => step(1)} />
      {onToday && (
        <Button look="secondary" onClick={onToday}>
          Bugün
        </Button>
      )}
    </div>
  )
}

interface MonthDaysProps {
  month: Month
  /** Renders a day. Its accessible name must be the whole date: screen readers don't get the names of the weekdays. */
  children: (day: CalendarDay) => ReactNode
}

/** A month in weeks from Monday. */
export const MonthDays = ({ month: { year, month }, children }: MonthDaysProps) => (
  <div className="grid grid-cols-7 gap-1">
    {WEEKDAY_NAMES.map(name => (
      <span key={name} aria-hidden className="pb-1 text-center font-normal text-faint text-sm">
        {name}
      </span>
    ))}
    {monthCalendarCells(year, month).map((day, index) =>
      day ? <Fragment key={day.date}>{children(day)}</Fragment> : <span key={`outside-${index}`} aria-hidden />,
    )}
  </div>
)

interface DayEntryProps {
  tone: BadgeTone
  text: string
  /** Whether the day has no other entry: its three lines are then free for this one. */
  isAlone: boolean
}

/** One of the up to three entries of a day. */
export const DayEntry = ({ tone, text, isAlone }: DayEntryProps) => (
  <span className={isAlone ? 'line-clamp-3 wrap-anywhere' : 'block truncate'}>
    <ToneDot tone={tone} className="mr-1" />
    {text}
  </span>
)
