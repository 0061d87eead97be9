/*
 * A searchable customer field for narrowing a list; the parent holds the chosen customer's id and
 * is told of changes through onChange.
 */
import { customerOption, customerSource } from '@/services/api/customers'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'

interface CustomerFilterProps {
  value: string
  onChange: (customerId: string) => void
}

export function CustomerFilter({ value, onChange }: CustomerFilterProps) {
  // The current id goes into the search as well, while list carries the select's remaining props.
  const { options, list } = useRecordSearch(customerSource, value, customerOption)
  return (
    <FormField label="Müşteri" className="w-60">
      <SearchableSelect
        {...list}
        options={options}
        placeholder="Tüm müşteriler"
        clearLabel="Müşteri filtresini temizle"
        onChange={onChange}
      />
    </FormField>
  )
}
