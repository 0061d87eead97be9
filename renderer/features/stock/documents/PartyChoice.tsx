/*
 * Two form fields pick the other party of a stock document, a supplier or a customer, and both
 * render one generic field. Each wrapper supplies its own query, option mapping, form modal and
 * permission flag. The shared field draws the select and, if the permission allows it, a button
 * that opens the modal. A party created there is kept in local state, merged into the options and
 * reported through the same callback as an ordinary choice, so the parent alone owns the chosen
 * id.
 */
import { type ComponentType, useState } from 'react'
import { CustomerFormModal } from '@/features/customers/CustomerFormModal'
import { SupplierFormModal } from '@/features/suppliers/SupplierFormModal'
import { allCustomersQuery } from '@/services/api/customers'
import { allSuppliersQuery } from '@/services/api/suppliers'
import { useQuickCreatePermissions } from '@/shell/quickCreate'
import { AddNewButton } from '@/ui/AddNewButton'
import { FormField } from '@/ui/FormField'
import { SearchableSelect, type SelectOption } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'
import { prependMissingById } from '@/utils/lists'
import { toCustomerOption, toSupplierOption } from '../parties'

interface PartyChoiceProps {
  value: string
  onValueChange: (partyId: string) => void
}

/** The supplier of a purchase. */
export function SupplierChoice(choice: PartyChoiceProps) {
  const { rows: suppliers, list } = useChoices(allSuppliersQuery(), choice.value)
  const { canAddSupplier } = useQuickCreatePermissions()
  return (
    <PartyField
      label="Tedarikçi"
      required
      listed={suppliers}
      list={list}
      toOption={toSupplierOption}
      canAdd={canAddSupplier}
      FormModal={SupplierFormModal}
      {...choice}
    />
  )
}

/** The customer of a sale; without one it is a sale over the counter. */
export function CustomerChoice(choice: PartyChoiceProps) {
  const { rows: customers, list } = useChoices(allCustomersQuery(), choice.value)
  const { canAddCustomer } = useQuickCreatePermissions()
  return (
    <PartyField<Parameters<typeof toCustomerOption>[0]>
      label="Müşteri"
      placeholder="Seçiniz (Opsiyonel)"
      listed={customers}
      list={list}
      toOption={toCustomerOption}
      canAdd={canAddCustomer}
      FormModal={CustomerFormModal}
      {...choice}
    />
  )
}

interface PartyFieldProps<Party> extends Pick<PartyChoiceProps, 'onValueChange'> {
  label: string
  required?: boolean
  placeholder?: string
  listed: readonly Party[]
  /**
   * Spread into the select after options and before onChange, so a key of the same name in it
   * would replace the options but not the handler or the texts.
   */
  list: ReturnType<typeof useChoices>['list']
  toOption: (party: Party) => SelectOption
  canAdd: boolean
  /**
   * Has to hand back the whole party and not just its id, because toOption builds the new option
   * from it.
   */
  FormModal: ComponentType<{ onClose: () => void; onCreated: (created: Party) => void }>
}

/** One of the known parties, or one that is entered on the spot and chosen at once. */
function PartyField<Party extends { id: string }>({
  label,
  required,
  placeholder,
  listed,
  list,
  toOption,
  canAdd,
  FormModal,
  onValueChange,
}: PartyFieldProps<Party>) {
  // Parties entered while this field is mounted. With them the select can offer a new party even
  // before the query behind listed returns it.
  const [created, setCreated] = useState<Party[]>([])
  const [isCreating, setCreating] = useState(false)
  return (
    <>
      <FormField
        label={label}
        required={required}
        action={canAdd && <AddNewButton label={`Yeni ${label}`} onClick={() => setCreating(true)} />}
      >
        <SearchableSelect
          options={prependMissingById(listed, created).map(toOption)}
          {...list}
          onChange={onValueChange}
          placeholder={placeholder}
          emptyMessage={`${label} bulunamadı`}
        />
      </FormField>
      {isCreating && (
        <FormModal
          onCreated={party => {
            // Selecting the id alone could leave the select without a matching option. The modal
            // stays open here, since only its onClose resets isCreating.
            setCreated([...created, party])
            onValueChange(party.id)
          }}
          onClose={() => setCreating(false)}
        />
      )}
    </>
  )
}
