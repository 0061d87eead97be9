/*
 * Offers the staff members as a searchable select inside a labelled field. The staff query and the
 * chosen id go through `useChoices`; its rows are mapped to options here, and the rest of its
 * result goes straight to the select.
 */
import { staffWithOwnerQuery } from '@/services/api/staff'
import { staffName } from '@/services/staffName'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'

interface StaffChoiceProps {
  value: string
  onValueChange: (staffId: string) => void
  placeholder: string
  clearLabel?: string
  className?: string
}

/** Chooses the employee who goes to the customer. */
export function StaffChoice({ value, onValueChange, className, ...select }: StaffChoiceProps) {
  const { rows, list } = useChoices(staffWithOwnerQuery(), value)
  const options = rows.map(member => ({
    value: member.id,
    label: staffName(member, ''),
    subLabel: member.title ?? undefined,
  }))
  // The caller's remaining props are spread last, so they win over anything of the same name in
  // `list`.
  return (
    <FormField label="Personel" className={className}>
      <SearchableSelect {...list} options={options} onChange={onValueChange} {...select} />
    </FormField>
  )
}
