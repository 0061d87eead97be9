// Accounts with providers of SMS, e-mail and telephony. Each can be tested, and stores the result of its last test.

/** Result of the last test message. */
export interface LastProviderTest {
  lastTestedAt?: string | null
  lastTestSuccess?: boolean | null
  lastTestError?: string | null
}

/** An account with a provider of SMS. */
export interface SmsProviderSettings {
  provider: string
  userCode: string
  /** The server returns a stored password empty or masked. */
  password: string
  /** The sender's name. */
  msgHeader: string
  baseUrl: string
  isEnabled: boolean
  timeoutSeconds: number
}

/** A mailbox from which messages go out. */
export interface MailAccount {
  smtpHost: string
  smtpPort: number
  smtpUsername: string
  /** The server returns a stored password masked. */
  smtpPassword: string
  fromEmail: string
  fromName: string
  useSsl: boolean
  isEnabled: boolean
}

/** Sent instead of a password, to keep the stored one. */
export const KEEP_PASSWORD_MASK = '********'

export interface ProviderTestResult {
  isSuccess: boolean
  errorMessage?: string | null
}
