import { FormField } from '@/ui/FormField'
import { TextArea } from '@/ui/TextInput'
import { REASON_MAX } from './vocabulary'

interface ReasonFieldProps {
  label?: string
  value: string
  onChange: (reason: string) => void
}

/** The reason for an administrator's intervention. It is stored with the record for good. */
export const ReasonField = ({
  label = 'Gerekçe (zorunlu — denetim kaydına yazılır)',
  value,
  onChange,
}: ReasonFieldProps) => (
  <FormField label={label}>
    <TextArea rows={3} maxLength={REASON_MAX} value={value} onChange={event => onChange(event.target.value)} />
  </FormField>
)
