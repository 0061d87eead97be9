import { customerName, customerOption, customerSource } from '@/services/api/customers'
import { ChoiceField } from '@/ui/ChoiceField'
import { useRecordSearch } from '@/ui/useRecordSearch'
import type { ChosenCustomer } from './newReservation'

interface CustomerSearchProps {
  value: ChosenCustomer | null
  onValueChange: (customer: ChosenCustomer) => void
}

export function CustomerSearch({ value, onValueChange }: CustomerSearchProps) {
  const customers = useRecordSearch(customerSource, value?.id ?? '', customerOption)
  return (
    <ChoiceField
      label="Müşteri"
      required
      className="col-span-full"
      placeholder="Müşteri ara (ad/telefon)..."
      emptyMessage="Müşteri bulunamadı"
      choice={customers}
      ownName={value?.name}
      onChange={id => {
        const customer = customers.find(id)
        if (customer) onValueChange({ id, name: customerName(customer), phone: customer.phone ?? undefined })
      }}
    />
  )
}
