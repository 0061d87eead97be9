import { queryOptions } from '@tanstack/react-query'
import type { DialOrder } from '../enums/calls'
import { getPage, post, put, unwrapped } from '../http/calls'
import {
  getAccount,
  type LastProviderTest,
  type MailAccount,
  NEW_MAIL_ACCOUNT,
  NEW_SMS_ACCOUNT,
  type ProviderTestResult,
  type SmsProviderSettings,
} from './providers'

// The platform's own accounts for SMS, e-mail and telephone, and the log of the messages sent through them.

export interface PlatformSmsSettings extends SmsProviderSettings {
  /** True to send messages to the provider's test system. */
  useSandbox: boolean
}

export const NotificationLogChannel = { Sms: 1, Email: 2 } as const

export interface NotificationLogEntry {
  id: string
  sentAt: string
  typeName: string
  channel: number
  channelName: string
  recipientPhone?: string | null
  recipientEmail?: string | null
  tenantName?: string | null
  isSuccess: boolean
  errorMessage?: string | null
  message?: string | null
}

interface NotificationLogFilter {
  /** Days, "yyyy-MM-dd". */
  startDate?: string
  endDate?: string
  type?: string
  channel?: string
  isSuccess?: string
  page: number
  pageSize: number
}

/** Access data and options for the platform's telephone exchange. */
export interface NetsantralSettings {
  isEnabled: boolean
  useSmsCredentials: boolean
  /** Whether the server fetches duration, end and recording of calls from the exchange. */
  cdrSyncEnabled: boolean
  username: string
  password: string
  trunk: string
  originateBaseUrl: string | null
  reportBaseUrl: string | null
  ringTimeoutSeconds: number
  timeoutSeconds: number
  originateOrder: DialOrder
}

export type NetsantralConfig = {
  [Name in keyof NetsantralSettings]?: NetsantralSettings[Name] | null
} & LastProviderTest & {
    hasPassword?: boolean
    smsCredentialsAvailable?: boolean
    originateUsesPlainHttp?: boolean
  }

interface NetsantralTestResult extends ProviderTestResult {
  errorCode?: string | null
  warning?: string | null
}

export const adminConfigApi = {
  getSmsConfig: () => getAccount<PlatformSmsSettings>('/admin/config/sms', { ...NEW_SMS_ACCOUNT, useSandbox: false }),
  updateSmsConfig: (data: PlatformSmsSettings) => put('/admin/config/sms', data),
  /** Both tests use the stored settings. */
  testSms: (testPhone: string) => unwrapped(post<ProviderTestResult>('/admin/config/sms/test', { testPhone })),
  getEmailConfig: () => getAccount('/admin/config/email', NEW_MAIL_ACCOUNT),
  updateEmailConfig: (data: MailAccount) => put('/admin/config/email', data),
  testEmail: (testEmail: string) => unwrapped(post<ProviderTestResult>('/admin/config/email/test', { testEmail })),
  getNetsantralConfig: () => getAccount<NetsantralConfig>('/admin/config/netsantral', {}),
  updateNetsantralConfig: (data: NetsantralSettings) => put('/admin/config/netsantral', data),
  testNetsantral: () => post<NetsantralTestResult>('/admin/config/netsantral/test'),
  getNotificationLogs: (filter: NotificationLogFilter) =>
    getPage<NotificationLogEntry>('/admin/config/notification-logs', filter),
}

export const smsConfigQuery = queryOptions({
  queryKey: ['smsConfig'],
  queryFn: () => adminConfigApi.getSmsConfig(),
  meta: { shows: ['settings'] },
  staleTime: 0,
})

export const emailConfigQuery = queryOptions({
  queryKey: ['emailConfig'],
  queryFn: () => adminConfigApi.getEmailConfig(),
  meta: { shows: ['settings'] },
  staleTime: 0,
})

export const netsantralConfigQuery = queryOptions({
  queryKey: ['netsantralConfig'],
  queryFn: () => adminConfigApi.getNetsantralConfig(),
  meta: { shows: ['businesses'] },
  staleTime: 0,
})
