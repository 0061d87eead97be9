import { useState } from 'react'
import { FormField } from '@/ui/FormField'
import { PasswordInput } from '@/ui/PasswordInput'
import { TextInput } from '@/ui/TextInput'
import type { useForm } from '@/ui/useForm'
import { MIN_PASSWORD_LENGTH } from './passwordReset'

/** Passwords aren't trimmed: blanks belong to them. */
export const NO_PASSWORDS = { currentPassword: '', newPassword: '', repeatedPassword: '' }
type Passwords = typeof NO_PASSWORDS

/** The reason to refuse these passwords. Undefined if they can be sent. */
export function refusePasswords({ currentPassword, newPassword, repeatedPassword }: Passwords): string | undefined {
  if (!currentPassword) return 'Mevcut şifrenizi giriniz.'
  if (newPassword.length < MIN_PASSWORD_LENGTH) return 'Yeni şifre en az 8 karakter olmalıdır.'
  if (repeatedPassword !== newPassword) return 'Yeni şifreler eşleşmiyor.'
}

const FIELDS = [
  {
    name: 'currentPassword',
    label: 'Mevcut Şifre',
    placeholder: 'Mevcut şifreniz',
    autoComplete: 'current-password',
  },
  { name: 'newPassword', label: 'Yeni Şifre', placeholder: 'En az 8 karakter', autoComplete: 'new-password' },
  {
    name: 'repeatedPassword',
    label: 'Yeni Şifre (Tekrar)',
    placeholder: 'Yeni şifreyi tekrar girin',
    autoComplete: 'new-password',
  },
] as const

interface NewPasswordProps {
  form: ReturnType<typeof useForm<Passwords>>
  /** Lets the user read the typed passwords, in all three fields at once. */
  canBeShown?: boolean
}

/** The fields for users who change their own password. */
export function NewPassword({ form, canBeShown = false }: NewPasswordProps) {
  const shown = useState(false)
  return (
    <div className="space-y-4">
      {FIELDS.map(({ name, label, ...input }) => (
        <FormField key={name} label={label}>
          {canBeShown ? (
            <PasswordInput shown={shown} skipsButton {...input} {...form.field(name)} />
          ) : (
            <TextInput type="password" {...input} {...form.field(name)} />
          )}
        </FormField>
      ))}
    </div>
  )
}
