import { queryOptions } from '@tanstack/react-query'
import { get, getPage, post, put, unwrapped } from '../http/calls'
import type { LastProviderTest, ProviderTestResult, SmsProviderSettings } from './providers'

// The accounts through which the platform itself writes to people, and what went out through them.

export interface PlatformSmsSettings extends SmsProviderSettings {
  /** Messages go to the provider's trial system. */
  useSandbox: boolean
}

export interface PlatformEmailSettings {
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

export const adminConfigApi = {
  getSmsConfig: () => unwrapped(get<PlatformSmsSettings & LastProviderTest>('/admin/config/sms')),
  updateSmsConfig: (data: PlatformSmsSettings) => put('/admin/config/sms', data),
  /** Both tests use the stored settings. */
  testSms: (testPhone: string) => unwrapped(post<ProviderTestResult>('/admin/config/sms/test', { testPhone })),
  getEmailConfig: () => unwrapped(get<PlatformEmailSettings & LastProviderTest>('/admin/config/email')),
  updateEmailConfig: (data: PlatformEmailSettings) => put('/admin/config/email', data),
  testEmail: (testEmail: string) => unwrapped(post<ProviderTestResult>('/admin/config/email/test', { testEmail })),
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
