import type { Credentials, PlatformDescriptor } from '@/services/api/platformAccounts'
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'

/** Kept apart by platform: no platform may get access data that was typed for another. */
export type CredentialsByPlatform = Partial<Record<string, Credentials>>

interface CredentialFieldsProps {
  platform: PlatformDescriptor
  value: CredentialsByPlatform
  onValueChange: (value: CredentialsByPlatform) => void
}

/** Access data, whose fields the server names for each platform. */
export function CredentialFields({ platform: { platform, fields }, value, onValueChange }: CredentialFieldsProps) {
  const own = value[platform] ?? {}
  return fields.map(({ key, label, required, inputType, placeholder, helpText }) => (
    <FormField key={`${platform} ${key}`} label={label} required={required} hint={helpText}>
      <TextInput
        type={inputType === 'password' ? 'password' : 'text'}
        autoComplete={inputType === 'password' ? 'new-password' : 'off'}
        spellCheck={false}
        className="font-mono"
        placeholder={placeholder ?? undefined}
        value={own[key] ?? ''}
        onChange={event => onValueChange({ ...value, [platform]: { ...own, [key]: event.target.value } })}
      />
    </FormField>
  ))
}
