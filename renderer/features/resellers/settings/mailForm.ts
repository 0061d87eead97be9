/*
 * Converts a stored mail account to form values and those back to a request, so that an untouched
 * password is sent as a mask.
 */
import { KEEP_PASSWORD_MASK, type MailAccount } from '@/services/api/providers'
import type { ResellerEmailConfig } from '@/services/api/resellerPanel'

/**
 * Also replaces a stored port of 0, as `mailFormOf` tests with `||`.
 */
export const USUAL_PORT = 587

/** The password starts empty: a typed one replaces the stored one. */
export const mailFormOf = (stored: ResellerEmailConfig): MailAccount => ({
  smtpHost: stored.smtpHost ?? '',
  smtpPort: stored.smtpPort || USUAL_PORT,
  smtpUsername: stored.smtpUsername ?? '',
  smtpPassword: '',
  fromEmail: stored.fromEmail ?? '',
  fromName: stored.fromName ?? '',
  useSsl: stored.useSsl ?? true,
  isEnabled: stored.isEnabled ?? false,
})

/**
 * Only an empty password is replaced; " yeni " goes out with its blanks.
 */
export const mailRequest = (form: MailAccount): MailAccount => ({
  ...form,
  smtpPassword: form.smtpPassword || KEEP_PASSWORD_MASK,
})
