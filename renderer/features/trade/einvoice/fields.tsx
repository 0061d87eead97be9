/*
 * Binds single inputs to the e-invoice settings for the tabs of the form. Each component reads its
 * value from `values` by `name` and reports an edit as a change with that one key, so the owner of
 * the values has to merge it.
 */
import type { EInvoiceSettings } from '@/services/api/eInvoice'
import { FormField } from '@/ui/FormField'
import { IdNumberInput } from '@/ui/IdNumberInput'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'

export interface SettingsTabProps {
  values: EInvoiceSettings
  onChange: (change: Partial<EInvoiceSettings>) => void
}

/** The fields that hold a text. */
type TextName = {
  /**
   * Maps a text field to its own name and any other to `never`, which drops out of the union:
   * `apiKey` stays, `lastInvoiceNumber` goes.
   */
  [Name in keyof EInvoiceSettings]-?: EInvoiceSettings[Name] extends string ? Name : never
}[keyof EInvoiceSettings]

interface TextFieldProps extends SettingsTabProps {
  name: TextName
  label: string
  placeholder?: string
  maxLength?: number
  required?: boolean
  isSecret?: boolean
  isIdNumber?: boolean
}

export const TextField = ({
  values,
  onChange,
  name,
  label,
  required,
  isSecret,
  isIdNumber,
  ...input
}: TextFieldProps) => {
  const Input = isIdNumber ? IdNumberInput : TextInput
  // The rest props, such as `maxLength`, come last and would win over the ones set before them.
  return (
    <FormField label={label} required={required}>
      <Input
        type={isSecret ? 'password' : 'text'}
        autoComplete={isSecret ? 'new-password' : 'off'}
        value={values[name]}
        onChange={event => onChange({ [name]: event.target.value })}
        {...input}
      />
    </FormField>
  )
}

interface CodeChoiceProps extends SettingsTabProps {
  name: 'defaultScenario' | 'defaultPaymentMeans'
  label: string
  options: readonly { value: number; label: string }[]
}

/**
 * The codes are numbers but a select handles strings: 97 is shown as "97" and reported as 97.
 */
export const CodeChoice = ({ values, onChange, name, label, options }: CodeChoiceProps) => (
  <FormField label={label}>
    <SelectInput
      options={options.map(option => ({ ...option, value: String(option.value) }))}
      value={String(values[name])}
      onChange={event => onChange({ [name]: Number(event.target.value) })}
    />
  </FormField>
)
