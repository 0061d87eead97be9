import { useMemo } from 'react'
import { allStaffQuery, type StaffMember } from '@/services/api/staff'
import { staffName } from '@/services/staffName'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'

interface StaffFieldProps {
  label: string
  /**
   * Picks the id that the record stores: that of the employee's user account, or by default that of the staff record.
   */
  idOf?: (member: StaffMember) => string
  value: string
  onValueChange: (id: string) => void
  required?: boolean
  placeholder?: string
  hint?: string
  className?: string
}

const staffId = ({ id }: StaffMember) => id
/** Id of the user account, or of the staff record for employees without an account. */
export const accountId = ({ id, userId }: StaffMember) => userId || id

export function StaffField({
  label,
  idOf = staffId,
  value,
  onValueChange,
  required = false,
  placeholder = 'Personel seçiniz',
  hint,
  className,
}: StaffFieldProps) {
  const { rows, list } = useChoices(allStaffQuery(), value)
  const options = useMemo(
    () => rows.map(member => ({ value: idOf(member), label: staffName(member), subLabel: member.title ?? undefined })),
    [rows, idOf],
  )
  return (
    <FormField label={label} required={required} hint={hint} className={className}>
      <SearchableSelect
        {...list}
        options={options}
        required={required}
        placeholder={placeholder}
        emptyMessage="Personel bulunamadı"
        onChange={onValueChange}
      />
    </FormField>
  )
}
