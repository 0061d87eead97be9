import { Button } from './Button'
import { DateInput } from './DateInput'
import { FilterSelect, type FilterSelectProps } from './FilterSelect'
import { FormField } from './FormField'

interface Period {
  /** Days as "yyyy-MM-dd". An empty one leaves that end open. */
  startDate: string
  endDate: string
}

export interface PeriodList {
  filters: Period
  /** Is given both days together. */
  setFilters: (change: Partial<Period>) => void
}

interface PeriodFilterProps {
  /** From `usePagedList`, `useCalendarFilters` or a state of the screen's own. */
  list: PeriodList
  /** What else the records are chosen by, such as their status. */
  type?: Omit<FilterSelectProps, 'hidesLabel' | 'className'>
  from?: string
  to?: string
  /** Stands between the two days, such as "-". Given, even empty, only screen readers are told the fields' names. */
  between?: string
  /** An emptied day comes back, because the list always has a period. */
  required?: boolean
  clear?: string
  /** Mostly the list's own `clear`. Without it there is no such button. */
  onClear?: () => void
  /** Of each field: its width, where the row doesn't give it one. */
  className?: string
}

/** Chooses records by type and period. These are the fields alone, for the row of filters that the screen lays out. */
export function PeriodFilter({
  list: { filters, setFilters },
  type,
  from = 'Başlangıç',
  to = 'Bitiş',
  between,
  required = false,
  clear = 'Temizle',
  onClear,
  className,
}: PeriodFilterProps) {
  const isBare = between !== undefined
  const day = (name: keyof Period, label: string) => (
    <FormField label={label} hidesLabel={isBare} className={isBare ? 'flex-1' : className}>
      <DateInput
        value={filters[name]}
        onValueChange={chosen =>
          (chosen || !required) &&
          setFilters({ startDate: filters.startDate, endDate: filters.endDate, [name]: chosen })
        }
      />
    </FormField>
  )
  return (
    <>
      {type && <FilterSelect {...type} hidesLabel={isBare} className={className} />}
      <div data-loses-nothing className={between ? 'flex items-center gap-2' : 'contents'}>
        {day('startDate', from)}
        {between}
        {day('endDate', to)}
      </div>
      {onClear && (
        <Button look="quiet" onClick={onClear}>
          {clear}
        </Button>
      )}
    </>
  )
}
