import type { ResellerEmailConfig, StoredEmailConfig } from '@/services/api/resellerPanel'

/** Stands for the stored password, in answers and in requests. */
const STORED_PASSWORD_MASK = '********'

export const USUAL_PORT = 587

/** The password starts empty: what is typed is a new one, whole. */
export const mailFormOf = (stored: StoredEmailConfig): ResellerEmailConfig => ({
  smtpHost: stored.smtpHost ?? '',
  smtpPort: stored.smtpPort || USUAL_PORT,
  smtpUsername: stored.smtpUsername ?? '',
  smtpPassword: '',
  fromEmail: stored.fromEmail ?? '',
  fromName: stored.fromName ?? '',
  useSsl: stored.useSsl ?? true,
  isEnabled: stored.isEnabled ?? false,
})

export const mailRequest = (form: ResellerEmailConfig): ResellerEmailConfig => ({
  ...form,
  smtpPassword: form.smtpPassword || STORED_PASSWORD_MASK,
})
