/*
 * Offers one search of parties for both sides of a document.
 */
import { useSupplierChoice } from '@/features/supplierChoice/SupplierChoice'
import { customerOption, customerSource } from '@/services/api/customers'
import { useRecordSearch } from '@/ui/useRecordSearch'

/** The suppliers or the customers that a document can name. */
export function useParties(side: 'supplier' | 'customer', chosenId: string) {
  // Hooks must run on every render, so both are called, and the unused side gets an empty id.
  const suppliers = useSupplierChoice(side === 'supplier' ? chosenId : '')
  const customers = useRecordSearch(customerSource, side === 'customer' ? chosenId : '', customerOption)
  return side === 'supplier' ? suppliers : customers
}
