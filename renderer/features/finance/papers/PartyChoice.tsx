import { useMemo } from 'react'
import { allCustomersQuery } from '@/services/api/customers'
import { allSuppliersQuery } from '@/services/api/suppliers'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'

interface PartyChoiceProps {
  label?: string
  value: string
  onValueChange: (id: string) => void
}

export function CustomerField({ label = 'Müşteri', value, onValueChange }: PartyChoiceProps) {
  const { rows, list } = useChoices(allCustomersQuery(), value)
  const options = useMemo(() => rows.map(({ id, fullName }) => ({ value: id, label: fullName })), [rows])
  return (
    <FormField label={label}>
      <SearchableSelect
        {...list}
        options={options}
        placeholder="Müşteri seçin..."
        emptyMessage="Müşteri bulunamadı"
        onChange={onValueChange}
      />
    </FormField>
  )
}

export function SupplierField({ label = 'Tedarikçi', value, onValueChange }: PartyChoiceProps) {
  const { rows, list } = useChoices(allSuppliersQuery(), value)
  const options = useMemo(() => rows.map(({ id, name }) => ({ value: id, label: name })), [rows])
  return (
    <FormField label={label}>
      <SearchableSelect
        {...list}
        options={options}
        placeholder="Tedarikçi seçin..."
        emptyMessage="Tedarikçi bulunamadı"
        onChange={onValueChange}
      />
    </FormField>
  )
}
