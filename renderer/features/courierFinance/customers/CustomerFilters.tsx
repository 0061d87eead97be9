/*
 * Draws the filters of the report: period chips, two date fields for a custom period, channel and
 * branch. The chosen values come from outside, and each control sends back only the fields it
 * changes. The date fields are the exception, since they hold what is being edited and pass it on
 * only when both days together form a valid period.
 */
import { useQuery } from '@tanstack/react-query'
import { allBranchesQuery } from '@/services/api/branches'
import { Chip } from '@/ui/Chip'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { Spinner } from '@/ui/Spinner'
import { type DayRange, parseDateParts } from '@/utils/days'
import { CUSTOMER_CHANNELS } from './channels'
import { ALL_CHANNELS, EARLIEST_DAY, LATEST_DAY, PERIODS, periodFault, type ReportState } from './reportUrl'
import { useTypedValue } from './useTypedValue'

interface CustomerFiltersProps {
  state: ReportState
  /** The days that the report shows now. */
  range: DayRange
  /**
   * Shows the notice of a running update. The page sets it only when there are older results to
   * look at, so a first load does not raise it.
   */
  isUpdating: boolean
  onChange: (change: Partial<ReportState>) => void
}

/**
 * The entry for all channels comes first and is added here, as a filter value that sits beside the
 * keys of CUSTOMER_CHANNELS.
 */
const CHANNELS = [
  { value: ALL_CHANNELS, label: 'Tüm Kanallar' },
  ...CUSTOMER_CHANNELS.map(({ key, label }) => ({ value: key, label })),
]

/**
 * The date fields depend on customRange, not on the period key. That is why a preset chip sends
 * customRange as null along with its key: a range left in the state would keep the fields on
 * screen.
 */
export const CustomerFilters = ({ state, range, isUpdating, onChange }: CustomerFiltersProps) => (
  <div className="mb-4 space-y-3">
    <fieldset className="flex flex-wrap gap-2">
      <legend className="sr-only">Dönem</legend>
      {PERIODS.map(({ key, label }) => (
        <Chip
          key={key}
          isChosen={key === state.period}
          // A custom period starts with the days that are shown now.
          onClick={() => onChange({ period: key, customRange: key === 'custom' ? range : null })}
        >
          {label}
        </Chip>
      ))}
    </fieldset>
    <div className="flex flex-wrap items-end gap-3">
      {state.customRange && (
        <CustomDays range={state.customRange} onChange={customRange => onChange({ customRange })} />
      )}
      <FormField label="Kanal">
        <SelectInput
          options={CHANNELS}
          value={state.channel}
          onChange={event => onChange({ channel: event.target.value })}
        />
      </FormField>
      <BranchSelect branchId={state.branchId} onChange={branchId => onChange({ branchId })} />
      {isUpdating && (
        <p role="status" className="ml-auto flex min-h-10 items-center gap-2 text-faint text-sm">
          <Spinner size="sm" /> Güncelleniyor…
        </p>
      )}
    </div>
  </div>
)

/**
 * Compares the days and not the objects, so two separate objects with the same days count as
 * equal.
 */
const sameRange = (a: DayRange, b: DayRange) => a.startDate === b.startDate && a.endDate === b.endDate

/** Edits a custom period. An invalid period stays in its fields, while the report keeps showing the last valid one. */
function CustomDays({ range, onChange }: { range: DayRange; onChange: (range: DayRange) => void }) {
  // The shown pair can be ahead of range while an edit is invalid. Therefore type, which updates
  // the fields, and send, which reports the period, are separate steps.
  const { text: shown, type, send } = useTypedValue(range, sameRange, onChange)
  const fault = periodFault(shown)
  // Merges the edited day into the shown pair, not into range, so an earlier edit that was not
  // sent is kept. If a new start is rejected together with the old end, it stays in its field, and
  // changing the end then tests both new days together.
  const change = (changed: Partial<DayRange>) => {
    const next = { ...shown, ...changed }
    type(next)
    // Tests next, because shown still holds the pair from before this edit until the next render.
    if (!periodFault(next)) send(next)
  }
  // The two fields limit each other: the end is the latest start, and the start is the earliest
  // end. While the other day cannot be parsed, the fixed LATEST_DAY or EARLIEST_DAY is the limit
  // instead.
  const { startDate, endDate } = shown
  return (
    <>
      <FormField label="Başlangıç">
        <DateInput
          looks="back"
          min={EARLIEST_DAY}
          max={parseDateParts(endDate) ? endDate : LATEST_DAY}
          error={fault}
          value={startDate}
          onValueChange={day => change({ startDate: day })}
        />
      </FormField>
      <FormField label="Bitiş">
        <DateInput
          looks="back"
          min={parseDateParts(startDate) ? startDate : EARLIEST_DAY}
          max={LATEST_DAY}
          error={fault}
          value={endDate}
          onValueChange={day => change({ endDate: day })}
        />
      </FormField>
      {fault && (
        <p role="alert" className="order-last w-full text-red-ink text-sm">
          {fault} Son geçerli aralık gösteriliyor.
        </p>
      )}
    </>
  )
}

function BranchSelect({ branchId, onChange }: { branchId: string; onChange: (branchId: string) => void }) {
  const { data: branches = [] } = useQuery(allBranchesQuery())
  // With fewer than two branches there is nothing to choose. The field is also absent until the
  // branches have loaded, because the list is empty by default.
  if (branches.length < 2) return null
  return (
    <FormField label="Şube">
      <SelectInput
        placeholder="Tüm Şubeler"
        options={branches.map(({ id, name }) => ({ value: id, label: name }))}
        value={branchId}
        onChange={event => onChange(event.target.value)}
      />
    </FormField>
  )
}
