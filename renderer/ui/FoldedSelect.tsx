import { FormField } from './FormField'
import { SelectInput, useChosenKept } from './SelectInput'

interface FoldedSelectProps {
  title: string
  /** The label of the select field inside. */
  label: string
  /** `name` replaces `label` while folded. */
  options: readonly { value: string; label: string; name?: string }[]
  /** The empty value's text while folded. In the list it is `defaultLabel`. */
  defaultName: string
  defaultLabel: string
  value: string
  onChange: (value: string) => void
  disabled?: boolean
}

/** For a choice that nearly always stays at its default. While folded, it shows the chosen option. */
export function FoldedSelect(props: FoldedSelectProps) {
  const { title, label, defaultName, defaultLabel, value, onChange, disabled } = props
  const options = useChosenKept(props.options, value)
  const chosen = options.find(option => option.value === value)
  return (
    <details className="group rounded-md border border-line px-3 py-2">
      <summary className="text-sm">
        <span className="font-medium">{title}</span>{' '}
        <span className="text-faint group-open:hidden">({chosen ? (chosen.name ?? chosen.label) : defaultName})</span>
      </summary>
      <FormField label={label} className="mt-3 mb-1">
        <SelectInput
          placeholder={defaultLabel}
          options={options}
          value={value}
          disabled={disabled}
          onChange={event => onChange(event.target.value)}
        />
      </FormField>
    </details>
  )
}
