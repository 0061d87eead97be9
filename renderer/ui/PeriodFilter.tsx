import { Button } from './Button'
import { DateInput } from './DateInput'
import { FilterSelect, type FilterSelectProps } from './FilterSelect'
import { FormField } from './FormField'
import type { DateLooks } from './typedDate'

interface Period {
  /** Days as "yyyy-MM-dd". An empty one leaves that end open. */
  startDate: string
  endDate: string
}

export interface PeriodList {
  filters: Period
  /** Gets both days at once. */
  setFilters: (change: Partial<Period>) => void
}

interface PeriodFilterProps {
  /** From `usePagedList`, `useCalendarFilters` or a state of the screen's own. */
  list: PeriodList
  /** A further filter beside the period, such as the status. */
  type?: Omit<FilterSelectProps, 'hidesLabel' | 'className'>
  from?: string
  to?: string
  /** Stands between the two days, such as "-". If given, even as "", only screen readers get the fields' labels. */
  between?: string
  /** An emptied day comes back, because the list always has a period. */
  required?: boolean
  looks?: DateLooks
  clear?: string
  /** Usually the list's own `clear`. If missing, there is no button. */
  onClear?: () => void
  /** Sets the width of each field, if the row around them doesn't. */
  className?: string
}

/** Filters records by type and period. The screen renders the row around the fields. */
export function PeriodFilter({
  list: { filters, setFilters },
  type,
  from = 'Başlangıç',
  to = 'Bitiş',
  between,
  required = false,
  looks = 'back',
  clear = 'Temizle',
  onClear,
  className,
}: PeriodFilterProps) {
  const isBare = between !== undefined
  const day = (name: keyof Period, label: string) => (
    <FormField label={label} hidesLabel={isBare} className={isBare ? 'flex-1' : className}>
      <DateInput
        size={10}
        looks={looks}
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
