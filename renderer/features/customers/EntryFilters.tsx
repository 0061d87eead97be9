/*
 * Draws a kind select, two date inputs and a clear button over filters that the caller's list
 * owns. Each control reports just its own key, so the list has to merge the change into the other
 * filters.
 */
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'

/** The days are both inclusive. */
export const NO_ENTRY_FILTERS = { type: '', from: '', to: '' }

/**
 * Derived from the empty filters, which the clear button sends as a whole; a key added there is
 * therefore typed and cleared as well.
 */
type Filters = typeof NO_ENTRY_FILTERS

interface EntryFiltersProps {
  /**
   * Partial, because choosing a kind sends `{ type }` alone and must leave both days as they are.
   */
  list: { filters: Filters; setFilters: (change: Partial<Filters>) => void }
  label: string
  typeLabels: Partial<Record<number, string>>
}

/** By kind and period: the entries of an account, or the documents behind them. */
export const EntryFilters = ({ list: { filters, setFilters }, label, typeLabels }: EntryFiltersProps) => (
  <div className="mb-4 flex flex-wrap items-end gap-3">
    <FormField label={label} className="w-44">
      <SelectInput
        placeholder="Tümü"
        options={toSelectOptions(typeLabels)}
        value={filters.type}
        onChange={event => setFilters({ type: event.target.value })}
      />
    </FormField>
    <FormField label="Başlangıç" className="w-44">
      <DateInput value={filters.from} onValueChange={from => setFilters({ from })} />
    </FormField>
    <FormField label="Bitiş" className="w-44">
      <DateInput value={filters.to} onValueChange={to => setFilters({ to })} />
    </FormField>
    <Button look="quiet" onClick={() => setFilters(NO_ENTRY_FILTERS)}>
      Temizle
    </Button>
  </div>
)
