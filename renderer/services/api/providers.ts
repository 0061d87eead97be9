import { SMS_PROVIDER_URL } from '@/utils/build'
import { getIfStored } from '../http/calls'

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

export const NEW_SMS_ACCOUNT: SmsProviderSettings = {
  provider: 'Netgsm',
  userCode: '',
  password: '',
  msgHeader: '',
  baseUrl: SMS_PROVIDER_URL,
  isEnabled: false,
  timeoutSeconds: 30,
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

export const NEW_MAIL_ACCOUNT: MailAccount = {
  smtpHost: '',
  smtpPort: 587,
  smtpUsername: '',
  smtpPassword: '',
  fromEmail: '',
  fromName: '',
  useSsl: true,
  isEnabled: false,
}

/** Returns the stored account. Before the first save, it consists of `newAccount`. */
export const getAccount = async <Account extends object>(url: string, newAccount: Account) => ({
  ...newAccount,
  ...(await getIfStored<Account & LastProviderTest>(url)),
})

/** Sent instead of a password, to keep the stored one. */
export const KEEP_PASSWORD_MASK = '********'

export interface ProviderTestResult {
  isSuccess: boolean
  errorMessage?: string | null
}
