/*
 * Lets the user search the customer records and reduces the picked one to the id, name and phone
 * that the reservation form keeps.
 */
import { customerName, customerOption, customerSource } from '@/services/api/customers'
import { ChoiceField } from '@/ui/ChoiceField'
import { useRecordSearch } from '@/ui/useRecordSearch'
import type { ChosenCustomer } from './newReservation'

interface CustomerSearchProps {
  value: ChosenCustomer | null
  onValueChange: (customer: ChosenCustomer) => void
}

/**
 * A change that comes without a customer record is ignored, so this field can replace a choice but
 * not clear it. The stored name is passed as ownName, and a null phone becomes undefined.
 */
export const CustomerSearch = ({ value, onValueChange }: CustomerSearchProps) => (
  <ChoiceField
    label="Müşteri"
    required
    className="col-span-full"
    placeholder="Müşteri ara (ad/telefon)..."
    emptyMessage="Müşteri bulunamadı"
    choice={useRecordSearch(customerSource, value?.id ?? '', customerOption)}
    ownName={value?.name}
    onChange={(id, customer) =>
      customer && onValueChange({ id, name: customerName(customer), phone: customer.phone ?? undefined })
    }
  />
)
