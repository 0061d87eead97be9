import { PRIORITY_OPTIONS } from '@/services/enums/consulting'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import type { useForm } from '@/ui/useForm'
import { PartnerField, StaffField } from '../choices'
import { amountLabel } from '../typeCurrency'
import type { CaseFormValues } from './caseForm'

interface CaseFormFieldsProps {
  form: Pick<ReturnType<typeof useForm<CaseFormValues>>, 'field' | 'control'>
  titleField: { label: string; placeholder?: string; required?: boolean }
  /** Currency of the form's amounts. */
  currency: string | null | undefined
  partnerLabel?: string
  feePlaceholder?: string
  /** False for a lead that becomes a case: it has no discount yet. */
  hasDiscount?: boolean
  /**
   * Names of the employee and partner that are already set: they may be passive by now, and then aren't among the
   * options.
   */
  names?: { staff?: string | null; partner?: string | null }
}

/** Fields that the forms for a new case, an edited case and a converted lead have in common. */
export const CaseFormFields = ({
  form,
  titleField: { label, placeholder, required },
  currency,
  partnerLabel = 'Partner',
  feePlaceholder,
  hasDiscount = true,
  names,
}: CaseFormFieldsProps) => (
  <>
    <FormField label={label} required={required} className="cw-xs:col-span-6">
      <TextInput placeholder={placeholder} {...form.field('title')} />
    </FormField>
    <FormField label="Açıklama" className="cw-xs:col-span-6">
      <TextArea rows={2} {...form.field('description')} />
    </FormField>
    <StaffField
      label="Sorumlu Personel"
      placeholder="Personel seçin"
      ownName={names?.staff}
      className="cw-xs:col-span-3"
      {...form.control('assignedStaffId')}
    />
    <PartnerField
      label={partnerLabel}
      placeholder="Partner seçin"
      ownName={names?.partner}
      className="cw-xs:col-span-3"
      {...form.control('partnerId')}
    />
    <FormField label="Başlangıç" className="cw-xs:col-span-2">
      <DateInput {...form.control('startDate')} />
    </FormField>
    <FormField label="Hedef Bitiş" className="cw-xs:col-span-2">
      <DateInput {...form.control('targetDate')} />
    </FormField>
    <FormField label="Kritik Son Tarih" className="cw-xs:col-span-2">
      <DateInput {...form.control('deadlineDate')} />
    </FormField>
    <FormField label={amountLabel('Anlaşma Bedeli', currency)} className="cw-xs:col-span-2">
      <MoneyInput placeholder={feePlaceholder} {...form.control('agreedFee')} />
    </FormField>
    {hasDiscount && (
      <FormField label={amountLabel('İndirim', currency)} className="cw-xs:col-span-2">
        <MoneyInput {...form.control('discountAmount')} />
      </FormField>
    )}
    <FormField label="Öncelik" className="cw-xs:col-span-2">
      <SelectInput options={PRIORITY_OPTIONS} {...form.field('priority')} />
    </FormField>
  </>
)

/** Grid in which `CaseFormFields` are placed. */
export const CASE_FORM_GRID = 'grid gap-4 cw-xs:grid-cols-6'
