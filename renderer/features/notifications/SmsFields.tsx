import { FormField } from '@/ui/FormField'
import { TextArea, TextInput } from '@/ui/TextInput'
import { SMS_MAX_LENGTH } from '@/utils/smsLength'
import type { Sms } from './useSms'

export const SmsFields = ({ form, rows, hint }: Pick<Sms, 'form'> & { rows?: number; hint?: string }) => (
  <div className="space-y-4">
    <FormField label="Telefon Numarası" required>
      <TextInput type="tel" autoComplete="off" placeholder="05XX XXX XX XX" {...form.field('phone')} />
    </FormField>
    <FormField label={`Mesaj (${form.values.message.length}/${SMS_MAX_LENGTH})`} required hint={hint}>
      <TextArea
        rows={rows}
        maxLength={SMS_MAX_LENGTH}
        placeholder="SMS mesajınızı yazın..."
        {...form.field('message')}
      />
    </FormField>
  </div>
)
