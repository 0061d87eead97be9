// Accounts with those who carry messages and calls. Each can be tried, and remembers how that went.

/** What the last test message told. */
export interface LastProviderTest {
  lastTestedAt?: string | null
  lastTestSuccess?: boolean | null
  lastTestError?: string | null
}

/** An account with a provider of SMS. */
export interface SmsProviderSettings {
  provider: string
  userCode: string
  /** A stored one comes back empty or masked. */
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
  /** A stored one comes back masked. */
  smtpPassword: string
  fromEmail: string
  fromName: string
  useSsl: boolean
  isEnabled: boolean
}

/** Sent in place of a password, it keeps the stored one. */
export const KEEP_PASSWORD_MASK = '********'

export interface ProviderTestResult {
  isSuccess: boolean
  errorMessage?: string | null
}
