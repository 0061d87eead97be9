/*
 * Lets a form choose a customer by search and, where permitted, create one on the spot. The caller
 * keeps the chosen id; the search hook turns it into options and takes a newly created customer
 * through `add`.
 */
import { customerOption, customerSource } from '@/services/api/customers'
import { useQuickCreatePermissions } from '@/shell/quickCreate'
import { RecordChoice } from '@/ui/RecordChoice'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { CustomerFormModal } from './CustomerFormModal'

interface CustomerChoiceProps {
  value: string
  onValueChange: (customerId: string) => void
  required?: boolean
  placeholder?: string
}

/** The customer of a sale; without one it is a sale over the counter. */
export function CustomerChoice({ value, placeholder = 'Seçiniz (Opsiyonel)', ...field }: CustomerChoiceProps) {
  // `value` goes to the hook along with the source, so options depend on the chosen id too.
  const { options, list, add } = useRecordSearch(customerSource, value, customerOption)
  // Without this permission `FormModal` receives false instead of a component.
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
