import { allCustomersQuery, type Customer } from '@/services/api/customers'
import { useQuickCreatePermissions } from '@/shell/quickCreate'
import { RecordChoice, useRecordChoice } from '@/ui/RecordChoice'
import { CustomerFormModal } from './CustomerFormModal'

type ListedCustomer = Pick<Customer, 'id' | 'fullName' | 'phone' | 'email'> & Partial<Customer>

const toOption = ({ id, fullName, phone, email }: ListedCustomer) => ({
  value: id,
  label: fullName,
  subLabel: phone || email || undefined,
})

export const useCustomerChoice = (chosenId: string) => useRecordChoice(allCustomersQuery(), chosenId, toOption)

interface CustomerChoiceProps {
  value: string
  onValueChange: (customerId: string) => void
  required?: boolean
  placeholder?: string
}

/** The customer of a sale; without one it is a sale over the counter. */
export function CustomerChoice({ value, placeholder = 'Seçiniz (Opsiyonel)', ...field }: CustomerChoiceProps) {
  const { options, list, add } = useCustomerChoice(value)
  const { canAddCustomer } = useQuickCreatePermissions()
  return (
    <RecordChoice
      label="Müşteri"
      placeholder={placeholder}
      options={options}
      list={list}
      FormModal={canAddCustomer && CustomerFormModal}
      onCreated={add}
      {...field}
    />
  )
}
