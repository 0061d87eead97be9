import { FormField } from './FormField'
import { SelectInput } from './SelectInput'

export interface FilterSelectProps {
  label: string
  /** The entry that filters nothing. */
  all?: string
  options: readonly { value: string; label: string }[]
  value: string
  onChange: (value: string) => void
  disabled?: boolean
  hidesLabel?: boolean
  className?: string
}

/** Narrows a list down to the records that have something in common, such as their status. */
export const FilterSelect = ({
  label,
  hidesLabel,
  className,
  all = 'Tümü',
  onChange,
  ...select
}: FilterSelectProps) => (
  <FormField label={label} hidesLabel={hidesLabel} className={className}>
    <SelectInput {...select} data-loses-nothing placeholder={all} onChange={event => onChange(event.target.value)} />
  </FormField>
)
