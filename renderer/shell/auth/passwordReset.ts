/*
 * Checks the input of a password reset and returns messages by field name; an empty object means
 * that nothing is wrong.
 */
import { isEmailAddress } from '@/ui/validators'

const CODE_LENGTH = 6
export const MIN_PASSWORD_LENGTH = 8

export interface ResetFields {
  code: string
  newPassword: string
  confirmPassword: string
}

export type ResetErrors = Partial<Record<keyof ResetFields | 'email', string>>

/** The first six digits of a typed or pasted text. */
export const codeDigits = (text: string) => text.replace(/\D/g, '').slice(0, CODE_LENGTH)

export function checkEmail(email: string): ResetErrors {
  if (!email.trim()) return { email: 'Email adresi zorunludur' }
  return isEmailAddress(email) ? {} : { email: 'Geçerli bir email adresi giriniz' }
}

/**
 * Fields are checked independently, so several messages can come back together. The code is tested
 * for length only: 'abcdef' passes, so run the input through `codeDigits` first. Two empty
 * passwords match and yield just the message for `newPassword`.
 */
export function checkReset({ code, newPassword, confirmPassword }: ResetFields): ResetErrors {
  const errors: ResetErrors = {}
  if (!code.trim()) errors.code = 'Doğrulama kodu zorunludur'
  else if (code.length !== CODE_LENGTH) errors.code = 'Kod 6 haneli olmalıdır'
  if (!newPassword) errors.newPassword = 'Yeni şifre zorunludur'
  else if (newPassword.length < MIN_PASSWORD_LENGTH) errors.newPassword = 'Şifre en az 8 karakter olmalıdır'
  if (confirmPassword !== newPassword) errors.confirmPassword = 'Şifreler eşleşmiyor'
  return errors
}
