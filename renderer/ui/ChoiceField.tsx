import { withSelectedOption } from '@/utils/lists'
import { FormField } from './FormField'
import { type ChoiceList, SearchableSelect, type SelectOption } from './SearchableSelect'

interface ChoiceFieldProps {
  label: string
  required?: boolean
  /** Whether the choice can be taken back; not in a required field unless given. */
  canClear?: boolean
  placeholder: string
  emptyMessage?: string
  /** What `useRecordChoice` or `useRecordSearch` answers. */
  choice: { options: readonly SelectOption[]; list: ChoiceList }
  /** Of what the edited record names already: it may be passive by now, and then isn't among the options. */
  ownName?: string | null
  onChange: (id: string) => void
  className?: string
}

/** A record of another list that this one names. */
export const ChoiceField = ({
  label,
  required,
  canClear = !required,
  placeholder,
  emptyMessage,
  choice: { options, list },
  ownName,
  onChange,
  className,
}: ChoiceFieldProps) => (
  <FormField label={label} required={required} className={className}>
    <SearchableSelect
      {...list}
      required={!canClear}
      options={withSelectedOption(options, list.value, ownName)}
      onChange={onChange}
      placeholder={placeholder}
      emptyMessage={emptyMessage}
    />
  </FormField>
)

export const byCode = ({ id, name, code }: { id: string; name: string; code: string }) => ({
  value: id,
  label: name,
  subLabel: code,
})
