import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { type ConsultingPartner, consultingPartnersQuery } from '@/services/api/consulting'
import { type CaseType, caseTypesQuery } from '@/services/api/consultingSetup'
import { customerOption, customerSource } from '@/services/api/customers'
import { type StaffMember, staffWithOwnerQuery } from '@/services/api/staff'
import { staffName } from '@/services/staffName'
import { ChoiceField } from '@/ui/ChoiceField'
import { useRecordChoice } from '@/ui/RecordChoice'
import type { SelectOption } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'

interface FieldProps {
  label: string
  /** Also the label of the option that clears the field. */
  placeholder: string
  required?: boolean
  canClear?: boolean
  value: string
  onValueChange: (id: string) => void
  /** Name of the record that is already set: it may be passive by now, and then isn't among the options. */
  ownName?: string | null
  className?: string
}

interface ChoiceProps<Row extends { id: string }, Key extends QueryKey> extends FieldProps {
  query: UseQueryOptions<Row[], Error, Row[], Key>
  /** Must be a stable function: otherwise each key press in the form builds all options again. */
  toOption: (row: Row) => SelectOption
}

const Choice = <Row extends { id: string }, Key extends QueryKey>({
  query,
  toOption,
  value,
  onValueChange,
  ...field
}: ChoiceProps<Row, Key>) => (
  <ChoiceField {...field} choice={useRecordChoice(query, value, toOption)} onChange={onValueChange} />
)

const staffOption = (member: StaffMember) => ({ value: member.id, label: staffName(member), subLabel: member.title })
const typeOption = ({ id, name, category }: CaseType) => ({ value: id, label: name, subLabel: category })
const partnerOption = ({ id, name, partnerTypeName }: ConsultingPartner) => ({
  value: id,
  label: name,
  subLabel: partnerTypeName,
})

// Usage of these fields: `<StaffField label="Personel" placeholder="Personel seçin" {...form.control('staffId')} />`.

export const StaffField = (field: FieldProps) => (
  <Choice query={staffWithOwnerQuery()} toOption={staffOption} {...field} />
)
export const CaseTypeField = (field: FieldProps) => <Choice query={caseTypesQuery()} toOption={typeOption} {...field} />
export const PartnerField = (field: FieldProps) => (
  <Choice query={consultingPartnersQuery()} toOption={partnerOption} {...field} />
)
export const CustomerField = ({ value, onValueChange, ...field }: FieldProps) => (
  <ChoiceField {...field} choice={useRecordSearch(customerSource, value, customerOption)} onChange={onValueChange} />
)
