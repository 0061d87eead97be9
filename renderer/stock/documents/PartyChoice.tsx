/*
 * Form fields for choosing the other party of a stock document, one for suppliers and one for
 * customers. Both work alike: a query supplies the options, the parent holds the chosen id, and a
 * modal can add a party without leaving the form. A party added this way is kept in local state
 * and merged into the options, then reported to the parent as the new choice.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { CustomerFormModal } from '@/common/customers/CustomerFormModal'
import { toCustomerOption, toSupplierOption } from '@/common/documents/parties'
import { useQuickCreatePermissions } from '@/common/quickCreate'
import { SupplierFormModal } from '@/common/suppliers/SupplierFormModal'
import { allCustomersQuery } from '@/services/api/customers'
import { allSuppliersQuery, type Supplier } from '@/services/api/suppliers'
import { AddNewButton } from '@/ui/AddNewButton'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { prependMissingById } from '@/utils/lists'

interface PartyChoiceProps {
  /**
   * Id of the chosen party. The parent owns it, so a choice shows only after the parent has passed
   * the new id back.
   */
  value: string
  onValueChange: (partyId: string) => void
}

/** The supplier of a purchase, entered on the spot if need be. */
export function SupplierChoice({ value, onValueChange }: PartyChoiceProps) {
  const { data: suppliers = [] } = useQuery(allSuppliersQuery())
  // Suppliers added while this field is mounted. Without them the freshly chosen id would have no
  // matching option until the query's own list contains the new supplier.
  const [created, setCreated] = useState<Supplier[]>([])
  const [isCreating, setCreating] = useState(false)
  const { canAddSupplier } = useQuickCreatePermissions()
  return (
    <>
      <FormField
        label="Tedarikçi"
        required
        action={canAddSupplier && <AddNewButton label="Yeni Tedarikçi" onClick={() => setCreating(true)} />}
      >
        <SearchableSelect
          options={prependMissingById(suppliers, created).map(toSupplierOption)}
          value={value}
          onChange={onValueChange}
          emptyMessage="Tedarikçi bulunamadı"
        />
      </FormField>
      {isCreating && (
        <SupplierFormModal
          onCreated={supplier => {
            // Both updates belong together: the first supplies the option, the second selects it.
            // The modal stays mounted until it calls onClose, since nothing here resets
            // isCreating.
            setCreated([...created, supplier])
            onValueChange(supplier.id)
          }}
          onClose={() => setCreating(false)}
        />
      )}
    </>
  )
}

/**
 * Taken from what toCustomerOption accepts, so that the query's customers and the one the form
 * modal hands over fit in one list, even if their full types differ.
 */
type ListedCustomer = Parameters<typeof toCustomerOption>[0]

/** The customer of a sale; without one it is a sale over the counter. */
export function CustomerChoice({ value, onValueChange }: PartyChoiceProps) {
  // Until the query has data the list is empty, not undefined, so the field renders at once and
  // customers added here can already be chosen.
  const { data: customers = [] } = useQuery(allCustomersQuery())
  const [created, setCreated] = useState<ListedCustomer[]>([])
  const [isCreating, setCreating] = useState(false)
  const { canAddCustomer } = useQuickCreatePermissions()
  return (
    <>
      <FormField
        label="Müşteri"
        action={canAddCustomer && <AddNewButton label="Yeni Müşteri" onClick={() => setCreating(true)} />}
      >
        <SearchableSelect
          options={prependMissingById<ListedCustomer>(customers, created).map(toCustomerOption)}
          value={value}
          onChange={onValueChange}
          placeholder="Seçiniz (Opsiyonel)"
          emptyMessage="Müşteri bulunamadı"
        />
      </FormField>
      {isCreating && (
        <CustomerFormModal
          onCreated={customer => {
            setCreated([...created, customer])
            onValueChange(customer.id)
          }}
          onClose={() => setCreating(false)}
        />
      )}
    </>
  )
}
