/*
 * Supplies two groups of form fields as fragments, so that their fields become direct children of
 * the grid in the dialog that uses them. Neither group holds state: values are read from the
 * caller's form and changes go back to it. What differs between the dialogs, such as a hint or a
 * label, comes in as a prop.
 */
import { toSelectOptions } from '@/services/enums/options'
import { GENDER_LABELS } from '@/services/enums/salon'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { IdNumberInput } from '@/ui/IdNumberInput'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import type { useForm } from '@/ui/useForm'
import type { CustomerFormValues } from './customerForm'

/** Fields that the forms for new and existing customers share. */

interface CustomerFieldsProps {
  /**
   * Takes the type from the hook itself, fixed to the customer values, so field names passed to
   * the form are checked against `CustomerFormValues`.
   */
  form: ReturnType<typeof useForm<CustomerFormValues>>
}

/**
 * The hint is optional; without it the phone field simply has no placeholder.
 */
export const ContactFields = ({ form, phoneHint }: CustomerFieldsProps & { phoneHint?: string }) => (
  <>
    <FormField label="Ad" required>
      <TextInput {...form.field('firstName')} />
    </FormField>
    <FormField label="Soyad" required>
      <TextInput {...form.field('lastName')} />
    </FormField>
    <FormField label="Telefon" required>
      <TextInput type="tel" placeholder={phoneHint} {...form.field('phone')} />
    </FormField>
    <FormField label="E-posta">
      <TextInput type="email" {...form.field('email')} />
    </FormField>
  </>
)

/**
 * Built once when the module loads, since the labels do not depend on the form.
 */
const GENDER_OPTIONS = toSelectOptions(GENDER_LABELS)

/**
 * Switches between the fields of a person and those of a company. The form stores a boolean while
 * the buttons work with strings, so it is translated both ways: true shows as 'person', and
 * choosing 'company' stores false. Nothing here clears the values of the fields that disappear;
 * they remain in the form until something else changes them.
 */
export const IdentityFields = ({ form, taxNumberLabel }: CustomerFieldsProps & { taxNumberLabel: string }) => (
  <>
    <div className="cw-sm:col-span-2">
      <ChoiceButtons
        label="Müşteri Tipi"
        options={[
          { value: 'person', label: 'Bireysel' },
          { value: 'company', label: 'Kurumsal' },
        ]}
        value={form.values.isIndividual ? 'person' : 'company'}
        onChange={kind => form.setValue('isIndividual', kind === 'person')}
      />
    </div>
    {form.values.isIndividual ? (
      <FormField label="TC Kimlik No">
        <IdNumberInput placeholder="11 haneli TC Kimlik No" maxLength={11} {...form.field('tckn')} />
      </FormField>
    ) : (
      <>
        <FormField label="Firma Adı" required className="cw-sm:col-span-2">
          <TextInput {...form.field('companyName')} />
        </FormField>
        <FormField label={taxNumberLabel}>
          <IdNumberInput maxLength={11} {...form.field('taxNumber')} />
        </FormField>
        <FormField label="Vergi Dairesi">
          <TextInput {...form.field('taxOffice')} />
        </FormField>
      </>
    )}
    <FormField label="Cinsiyet">
      <SelectInput options={GENDER_OPTIONS} {...form.field('gender')} />
    </FormField>
    <FormField label="Doğum Tarihi">
      <DateInput {...form.control('birthDate')} />
    </FormField>
  </>
)
