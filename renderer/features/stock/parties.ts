import { useQuery } from '@tanstack/react-query'
import { allCustomersQuery, type Customer } from '@/services/api/customers'
import { allSuppliersQuery, type Supplier } from '@/services/api/suppliers'
import type { SelectOption } from '@/ui/SearchableSelect'

export const toSupplierOption = ({ id, name, phone, contactPerson }: Supplier): SelectOption => ({
  value: id,
  label: name,
  subLabel: phone || contactPerson || undefined,
})

export const toCustomerOption = ({
  id,
  fullName,
  phone,
  email,
}: Pick<Customer, 'id' | 'fullName' | 'phone' | 'email'>): SelectOption => ({
  value: id,
  label: fullName,
  subLabel: phone || email || undefined,
})

/** The suppliers or the customers that a document can name. */
export function useParties(side: 'supplier' | 'customer') {
  const { data: suppliers = [] } = useQuery({ ...allSuppliersQuery(), enabled: side === 'supplier' })
  const { data: customers = [] } = useQuery({ ...allCustomersQuery(), enabled: side === 'customer' })
  return side === 'supplier'
    ? { all: suppliers, options: suppliers.map(toSupplierOption) }
    : { all: customers, options: customers.map(toCustomerOption) }
}
