/*
 * Two form fields that choose a customer or a supplier by id. They differ in their texts and in
 * the hook that supplies the choice.
 */
import { useSupplierChoice } from '@/features/supplierChoice/SupplierChoice'
import { customerOption, customerSource } from '@/services/api/customers'
import { ChoiceField } from '@/ui/ChoiceField'
import { useRecordSearch } from '@/ui/useRecordSearch'

/**
 * The parent owns the id: a field shows `value` and reports a new id through `onValueChange`,
 * keeping no copy itself.
 */
interface PartyChoiceProps {
  label?: string
  value: string
  onValueChange: (id: string) => void
}

export const CustomerField = ({ label = 'Müşteri', value, onValueChange }: PartyChoiceProps) => (
  <ChoiceField
    label={label}
    placeholder="Müşteri seçin..."
    emptyMessage="Müşteri bulunamadı"
    choice={useRecordSearch(customerSource, value, customerOption)}
    onChange={onValueChange}
  />
)

export const SupplierField = ({ label = 'Tedarikçi', value, onValueChange }: PartyChoiceProps) => (
  <ChoiceField
    label={label}
    placeholder="Tedarikçi seçin..."
    emptyMessage="Tedarikçi bulunamadı"
    choice={useSupplierChoice(value)}
    onChange={onValueChange}
  />
)
