import { useCustomerChoice } from '@/features/customers/CustomerChoice'
import { useSupplierChoice } from '@/features/suppliers/SupplierChoice'

/** The suppliers or the customers that a document can name. */
export function useParties(side: 'supplier' | 'customer', chosenId: string) {
  const suppliers = useSupplierChoice(side === 'supplier' ? chosenId : '')
  const customers = useCustomerChoice(side === 'customer' ? chosenId : '')
  return side === 'supplier' ? suppliers : customers
}
