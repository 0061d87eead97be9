import { useCustomerChoice } from '@/features/customers/CustomerChoice'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'

interface CustomerFilterProps {
  value: string
  onChange: (customerId: string) => void
}

export function CustomerFilter({ value, onChange }: CustomerFilterProps) {
  const { options, list } = useCustomerChoice(value)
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
