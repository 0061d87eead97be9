import { withSelectedOption } from '@/utils/lists'
import { FormField } from './FormField'
import { type ChoiceList, SearchableSelect, type SelectOption } from './SearchableSelect'

interface ChoiceFieldProps<Row> {
  label: string
  required?: boolean
  /** Whether the choice can be removed. Unless given, only where the field isn't required. */
  canClear?: boolean
  placeholder: string
  emptyMessage?: string
  /** The result of `useRecordChoice` or `useRecordSearch`. */
  choice: { options: readonly SelectOption[]; list: ChoiceList; find?: (id: string) => Row | undefined }
  /** The name of the stored choice. That record may be passive by now, and missing among the options. */
  ownName?: string | null
  onChange: (id: string, record?: Row) => void
  className?: string
}

/** Chooses a record to which the edited one refers, such as the customer of an order. */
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
