import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type Customer, customerSearchQuery, LEAST_CUSTOMER_SEARCH } from '@/services/api/customers'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { withSelectedOption } from '@/utils/lists'
import { joined } from '@/utils/text'
import type { ChosenCustomer } from './newReservation'

const nameOf = ({ firstName, lastName, companyName }: Customer) =>
  joined(' ', firstName, lastName).trim() || companyName || 'Müşteri'

interface CustomerSearchProps {
  value: ChosenCustomer | null
  onValueChange: (customer: ChosenCustomer) => void
}

/** The server finds them: an office has thousands. */
export function CustomerSearch({ value, onValueChange }: CustomerSearchProps) {
  const [search, setSearch] = useState('')
  const { data: found = [], isLoading, isError } = useQuery(customerSearchQuery(search))
  const options = found.map(customer => ({
    value: customer.id,
    label: nameOf(customer),
    subLabel: customer.phone ?? undefined,
  }))
  return (
    <FormField label="Müşteri" required className="col-span-full">
      <SearchableSelect
        required
        // What was chosen isn't among those that another search finds.
        options={search ? options : withSelectedOption([], value?.id ?? '', value?.name)}
        value={value?.id ?? ''}
        onChange={id => {
          const customer = found.find(one => one.id === id)
          if (customer) onValueChange({ id, name: nameOf(customer), phone: customer.phone ?? undefined })
        }}
        onSearch={setSearch}
        isLoading={isLoading}
        placeholder="Müşteri ara (ad/telefon)..."
        emptyMessage={
          search.length < LEAST_CUSTOMER_SEARCH
            ? 'En az 2 karakter yazın'
            : isError
              ? 'Müşteriler yüklenemedi'
              : 'Müşteri bulunamadı'
        }
      />
    </FormField>
  )
}
