import { useState } from 'react'
import { FormField } from '@/ui/FormField'
import { TextArea } from '@/ui/TextInput'
import { Answer } from './ReviewCard'

interface CareTextProps {
  label: string
  value: string
  /** The stored text, if the field edits one. */
  stored?: string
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
export function CareText({ label, value, stored, onChange, max, error, hint, required, ...area }: CareTextProps) {
  const [first] = useState(value)
  return (
    <>
      {stored && stored !== first && stored !== value && <Answer title="Kayıtlı yanıt" text={stored} />}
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
    </>
  )
}
