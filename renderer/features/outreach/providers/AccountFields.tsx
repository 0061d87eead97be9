import type { ComponentProps, ReactNode } from 'react'
import { KEEP_PASSWORD_MASK } from '@/services/api/providers'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { PasswordInput } from '@/ui/PasswordInput'
import { TextInput } from '@/ui/TextInput'

interface AccountTextProps extends Pick<ComponentProps<'input'>, 'type' | 'placeholder'> {
  label: string
  value: string
  onValueChange: (value: string) => void
}

export const AccountText = ({ label, onValueChange, ...rest }: AccountTextProps) => (
  <FormField label={label}>
    <TextInput autoComplete="off" onChange={event => onValueChange(event.target.value)} {...rest} />
  </FormField>
)

interface AccountPasswordProps extends Omit<AccountTextProps, 'type'> {
  hint?: string
  /** True if the server has a password, which it keeps unless another is typed. */
  hasStored: boolean
}

export const AccountPassword = ({ label, hint, hasStored, onValueChange, ...rest }: AccountPasswordProps) => (
  <FormField label={label} hint={hint}>
    <PasswordInput
      autoComplete="new-password"
      placeholder={hasStored ? KEEP_PASSWORD_MASK : ''}
      onChange={event => onValueChange(event.target.value)}
      {...rest}
    />
  </FormField>
)

interface AccountSectionProps {
  title: string
  /** Above the fields. */
  above?: ReactNode
  children: ReactNode
}

export const AccountSection = ({ title, above, children }: AccountSectionProps) => (
  <Panel title={title}>
    {above}
    <div className="grid gap-4 cw-sm:grid-cols-2">{children}</div>
  </Panel>
)
