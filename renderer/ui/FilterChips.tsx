import { Chip } from './Chip'

interface FilterChipsProps<Value> {
  /** The accessible name of the group. */
  label: string
  options: readonly { value: Value; label: string; title?: string }[]
  value: Value
  onChange: (value: Value) => void
}

/** Filters a list by one of a few values, which are all visible. */
export const FilterChips = <Value,>({ label, options, value, onChange }: FilterChipsProps<Value>) => (
  <fieldset className="flex flex-wrap gap-2">
    <legend className="sr-only">{label}</legend>
    {options.map(option => (
      <Chip
        key={option.label}
        isChosen={option.value === value}
        title={option.title}
        onClick={() => onChange(option.value)}
      >
        {option.label}
      </Chip>
    ))}
  </fieldset>
)
