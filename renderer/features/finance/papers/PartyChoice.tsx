import { allCustomersQuery, type Customer } from '@/services/api/customers'
import { allSuppliersQuery, type Supplier } from '@/services/api/suppliers'
import { ChoiceField } from '@/ui/ChoiceField'
import { useRecordChoice } from '@/ui/RecordChoice'

const customerOption = ({ id, fullName }: Customer) => ({ value: id, label: fullName })
const supplierOption = ({ id, name }: Supplier) => ({ value: id, label: name })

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
    choice={useRecordChoice(allCustomersQuery(), value, customerOption)}
    onChange={onValueChange}
  />
)

export const SupplierField = ({ label = 'Tedarikçi', value, onValueChange }: PartyChoiceProps) => (
  <ChoiceField
    label={label}
    placeholder="Tedarikçi seçin..."
    emptyMessage="Tedarikçi bulunamadı"
    choice={useRecordChoice(allSuppliersQuery(), value, supplierOption)}
    onChange={onValueChange}
  />
)
