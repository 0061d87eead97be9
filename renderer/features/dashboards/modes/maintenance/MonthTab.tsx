/*
 * Shows a month's work orders as a calendar of day buttons beside the list of the chosen day. The
 * month and the chosen day live in the caller's filters, so the navigator and the buttons report
 * changes through setFilters and keep no state here. One query for the month feeds both halves:
 * its days become a map from which the buttons read their counts and the list its orders. Choosing
 * another day of the same month therefore changes nothing in the query.
 */
import { useQuery } from '@tanstack/react-query'
import { maintenanceCalendarQuery } from '@/services/api/maintenance'
import { MonthDays, MonthNavigator } from '@/ui/MonthCalendar'
import { ToneBadge } from '@/ui/ToneBadge'
import { useToday } from '@/ui/useToday'
import { formatDay, formatIsoDateDotted, type monthAndDayOf, monthRange, toLocalIsoDate } from '@/utils/days'
import { everyMinute } from '../../queryState'
import { SideBySide } from '../layout'
import { WorkOrders } from './WorkOrders'

type ShownDay = ReturnType<typeof monthAndDayOf>

interface MonthTabProps {
  calendar: { filters: ShownDay; setFilters: (change: Partial<ShownDay>) => void }
}

export function MonthTab({ calendar: { filters: shown, setFilters: show } }: MonthTabProps) {
  // A string, because the calendar's cells carry their dates as strings and are compared with ===.
  // Two Date objects for the same day would never be equal.
  const today = toLocalIsoDate(useToday())
  const { year, month, day: selected } = shown
  const calendar = useQuery({ ...maintenanceCalendarQuery(monthRange(year, month)), ...everyMinute })
  // Cutting to ten characters drops a time, so 2025-03-05T00:00:00 is found under 2025-03-05. A
  // day without an entry yields undefined, which becomes a count of 0 on its button and an empty
  // list beside the calendar.
  const ordersOf = new Map(calendar.data?.map(({ date, appointments }) => [date.slice(0, 10), appointments]))
  return (
    <SideBySide>
      <section className="min-w-0 rounded-lg border border-line bg-tile p-4">
        <div className="mb-3 flex justify-center">
          <MonthNavigator month={shown} onChange={show} />
        </div>
        {calendar.isError && !calendar.data ? (
          <p role="alert" className="rounded-md bg-red-soft p-4 text-red-ink">
            Bakım takvimi yüklenemedi.
          </p>
        ) : (
          <MonthDays month={shown}>
            {({ date, day }) => (
              <DayButton
                date={date}
                day={day}
                count={ordersOf.get(date)?.length ?? 0}
                isToday={date === today}
                isSelected={date === selected}
                onSelect={chosen => show({ year, month, day: chosen })}
              />
            )}
          </MonthDays>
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
  /** Number of the day's work orders. */
  count: number
  isToday: boolean
  isSelected: boolean
  onSelect: (date: string) => void
}

/**
 * Today is marked by its background and the chosen day by an outline, so one button can show both.
 * The badge is left out at 0, but the aria-label still states the count.
 */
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
