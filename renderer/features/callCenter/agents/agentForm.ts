/*
 * Converts an agent's record to form values and back, and checks the values in between. Missing
 * fields become empty strings for the inputs, and an empty phone or extension becomes null again
 * in the payload. The check trims the same fields as the payload, so it judges what will be sent.
 */
import type { AgentPayload, CallCenterAgent } from '@/services/api/callCenter'
import { MIN_PASSWORD_LENGTH } from '@/shell/auth/passwordReset'
import { isEmailAddress } from '@/ui/validators'

export const SHORT_PASSWORD = `Şifre en az ${MIN_PASSWORD_LENGTH} karakter olmalıdır.`

export const agentFormOf = (agent?: CallCenterAgent) => ({
  firstName: agent?.firstName ?? '',
  lastName: agent?.lastName ?? '',
  email: agent?.email ?? '',
  phone: agent?.phone ?? '',
  /** Only for a new agent. Not trimmed, because blanks belong to a password. */
  password: '',
  extension: agent?.extension ?? '',
  isActive: agent?.isActive ?? true,
})
export type AgentForm = ReturnType<typeof agentFormOf>

/** The reason why an agent's details can't be saved. Undefined if they can. */
export function validateAgentForm(form: AgentForm, isNew: boolean): string | undefined {
  // The checks run in order and the first fault is returned, so the user sees one reason at a
  // time.
  if (!form.firstName.trim()) return 'Ad zorunludur.'
  if (!form.lastName.trim()) return 'Soyad zorunludur.'
  if (!isEmailAddress(form.email.trim())) return 'Geçerli bir e-posta adresi giriniz.'
  if (isNew && form.password.length < MIN_PASSWORD_LENGTH) return SHORT_PASSWORD
  // Zero digits pass because the extension is optional: " 101 " is checked as "101", blanks alone
  // pass and are sent as null, and "10a" is refused.
  if (!/^\d{0,10}$/.test(form.extension.trim())) return 'Dahili numara yalnızca 1-10 haneli rakamlardan oluşmalı.'
}

/**
 * Leaves the password out; the code that creates an agent adds it.
 */
export const agentPayload = (form: AgentForm): AgentPayload => ({
  firstName: form.firstName.trim(),
  lastName: form.lastName.trim(),
  email: form.email.trim(),
  phone: form.phone.trim() || null,
  extension: form.extension.trim() || null,
  isActive: form.isActive,
})
