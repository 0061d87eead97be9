/*
 * Feeds a required supplier field with searchable options and lets a permitted user create a
 * supplier from within it. The search hook returns the options, the list and an `add` function,
 * which RecordChoice receives as its onCreated handler.
 */
import { activeSupplierSource, anySupplierSource, type Supplier } from '@/services/api/suppliers'
import { useQuickCreatePermissions } from '@/shell/quickCreate'
import { RecordChoice } from '@/ui/RecordChoice'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { SupplierFormModal } from './SupplierFormModal'

/**
 * An empty phone falls through to the contact person, and when both are empty the second line is
 * undefined rather than ''.
 */
const toOption = ({ id, name, phone, contactPerson }: Supplier) => ({
  value: id,
  label: name,
  subLabel: phone || contactPerson || undefined,
})

export const useSupplierChoice = (chosenId: string, { withPassive = false } = {}) =>
  useRecordSearch(withPassive ? anySupplierSource : activeSupplierSource, chosenId, toOption)

interface SupplierChoiceProps {
  value: string
  onValueChange: (supplierId: string) => void
  placeholder?: string
  withPassive?: boolean
}

/** The supplier of a purchase. */
export function SupplierChoice({ value, withPassive, ...field }: SupplierChoiceProps) {
  const { options, list, add } = useSupplierChoice(value, { withPassive })
  // Without the permission FormModal is falsy, so the field gets no creation form.
  const { canAddSupplier } = useQuickCreatePermissions()
  return (
    <RecordChoice
      label="Tedarikçi"
      required
      options={options}
      list={list}
      FormModal={canAddSupplier && SupplierFormModal}
      onCreated={add}
      {...field}
    />
  )
}
