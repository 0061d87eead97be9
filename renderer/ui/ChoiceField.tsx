import { withSelectedOption } from '@/utils/lists'
import { FormField } from './FormField'
import { type ChoiceList, SearchableSelect, type SelectOption } from './SearchableSelect'

interface ChoiceFieldProps<Row> {
  label: string
  required?: boolean
  /** Whether the choice can be taken back; not in a required field unless given. */
  canClear?: boolean
  placeholder: string
  emptyMessage?: string
  /** What `useRecordChoice` or `useRecordSearch` answers. */
  choice: { options: readonly SelectOption[]; list: ChoiceList; find?: (id: string) => Row | undefined }
  /** Of what the edited record names already: it may be passive by now, and then isn't among the options. */
  ownName?: string | null
  onChange: (id: string, record?: Row) => void
  className?: string
}

/** A record of another list that this one names. */
export const ChoiceField = <Row,>({
  label,
  required,
  canClear = !required,
  placeholder,
  emptyMessage,
  choice: { options, list, find },
  ownName,
  onChange,
  className,
}: ChoiceFieldProps<Row>) => (
  <FormField label={label} required={required} className={className}>
    <SearchableSelect
      {...list}
      required={!canClear}
      options={withSelectedOption(options, list.value, ownName ?? null)}
      onChange={id => onChange(id, find?.(id))}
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
