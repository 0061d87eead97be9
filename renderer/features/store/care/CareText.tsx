import { FormField } from '@/ui/FormField'
import { TextArea } from '@/ui/TextInput'

interface CareTextProps {
  label: string
  value: string
  onChange: (value: string) => void
  max: number
  error?: string
  hint: string
  placeholder: string
  rows?: number
  required?: boolean
  disabled?: boolean
  autoFocus?: boolean
}

/** A field for a text that shoppers or the public will read. Shows how many characters are left. */
export const CareText = ({ label, value, onChange, max, error, hint, required, ...area }: CareTextProps) => (
  <FormField
    label={label}
    required={required}
    error={error}
    hint={hint}
    action={
      <span className="text-faint text-xs tabular-nums">
        {value.trim().length} / {max}
      </span>
    }
  >
    <TextArea maxLength={max} value={value} onChange={event => onChange(event.target.value)} {...area} />
  </FormField>
)
