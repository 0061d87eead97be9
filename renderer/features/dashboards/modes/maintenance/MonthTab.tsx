import { useQuery } from '@tanstack/react-query'
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { maintenanceCalendarQuery } from '@/services/api/maintenance'
import { IconButton } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'
import { useToday } from '@/ui/useToday'
import { MONTH_NAMES } from '@/utils/dates'
import { formatDay, formatIsoDateDotted, monthCalendarCells, monthRange, toLocalIsoDate } from '@/utils/days'
import { everyMinute } from '../../queryState'
import { SideBySide } from '../layout'
import { WorkOrders } from './WorkOrders'

const WEEKDAYS = ['Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt', 'Paz']

interface MonthTabProps {
  month: Date
  onMonthChange: (month: Date) => void
}

export function MonthTab({ month, onMonthChange }: MonthTabProps) {
  const today = toLocalIsoDate(useToday())
  const [selected, select] = useState(today)
  const [year, monthIndex] = [month.getFullYear(), month.getMonth()]
  const calendar = useQuery({ ...maintenanceCalendarQuery(monthRange(year, monthIndex)), ...everyMinute })
  const ordersOf = new Map(calendar.data?.map(({ date, appointments }) => [date.slice(0, 10), appointments]))
  const move = (months: number) => onMonthChange(new Date(year, monthIndex + months))
  return (
    <SideBySide>
      <section className="min-w-0 rounded-lg border border-line bg-tile p-4">
        <header className="mb-3 flex items-center justify-between">
          <IconButton icon={ChevronLeft} label="Önceki ay" onClick={() => move(-1)} />
          <h3 className="font-semibold text-sm">
            {MONTH_NAMES[monthIndex]} {year}
          </h3>
          <IconButton icon={ChevronRight} label="Sonraki ay" onClick={() => move(1)} />
        </header>
        {calendar.isError && !calendar.data ? (
          <p role="alert" className="rounded-md bg-red-soft p-4 text-red-ink">
            Bakım takvimi yüklenemedi.
          </p>
        ) : (
          <div className="grid grid-cols-7 gap-1 text-center">
            {WEEKDAYS.map(name => (
              <span key={name} className="text-faint text-xs">
                {name}
              </span>
            ))}
            {monthCalendarCells(year, monthIndex).map((cell, index) =>
              cell ? (
                <DayButton
                  key={cell.date}
                  {...cell}
                  count={ordersOf.get(cell.date)?.length ?? 0}
                  isToday={cell.date === today}
                  isSelected={cell.date === selected}
                  onSelect={select}
                />
              ) : (
                <span key={`outside-${index}`} />
              ),
            )}
          </div>
        )}
        {calendar.isPending && <p className="mt-2 text-faint text-sm">Takvim yükleniyor...</p>}
      </section>
      <WorkOrders
        title={`${formatIsoDateDotted(selected)} İş Emirleri`}
        query={calendar}
        orders={ordersOf.get(selected) ?? []}
        errorText="İş emirleri yüklenemedi."
        emptyText="Seçilen günde iş emri yok."
      />
    </SideBySide>
  )
}

interface DayButtonProps {
  date: string
  day: number
  /** Of its work orders. */
  count: number
  isToday: boolean
  isSelected: boolean
  onSelect: (date: string) => void
}

const DayButton = ({ date, day, count, isToday, isSelected, onSelect }: DayButtonProps) => (
  <button
    type="button"
    aria-label={`${formatDay(date)}: ${count} iş emri`}
    aria-pressed={isSelected}
    className={`flex min-h-12 flex-col items-center gap-0.5 rounded-md py-1 ${isToday ? 'bg-accent-soft font-bold' : 'bg-sunken hover:bg-accent-soft'} ${isSelected ? 'outline-2 outline-accent' : ''}`}
    onClick={() => onSelect(date)}
  >
    {day}
    {count > 0 && <ToneBadge tone="sky">{count}</ToneBadge>}
  </button>
)
