/*
 * Sends single SMS messages and campaigns, and reads the SMS balance, the log and the scheduled
 * messages. Both ways of sending take an idempotency key from the caller, which has to outlive a
 * failed attempt to be of use in the next one. Only the balance has a query here; callers of the
 * other reads do their own caching.
 */
import { queryOptions } from '@tanstack/react-query'
import type { NotificationChannel, NotificationStatus, NotificationType } from '../enums/notifications'
import { get, getList, once, path, post, remove, takesLong, unwrapped } from '../http/calls'

export interface SmsSendRequest {
  phone: string
  message: string
}

export interface SmsBalance {
  balance: number
  currency?: string | null
}

/** A message that the server sends by itself when its time comes. */
export interface ScheduledNotification {
  id: string
  type: NotificationType
  channel: NotificationChannel
  phone?: string | null
  message: string
  scheduledAt: string
  status: NotificationStatus
}

export interface SmsLog extends SmsSendRequest {
  id: string
  customerName?: string | null
  createdAt: string
  isSuccess: boolean
  responseCode?: string | null
  errorMessage?: string | null
}

export interface SmsLogList {
  /**
   * May be missing or null, so readers need an empty list as a fallback.
   */
  items?: SmsLog[] | null
  totalCount: number
  totalSent: number
  totalFailed: number
  /** Messages whose result isn't known yet, or never will be. */
  totalPending?: number | null
}

export interface CampaignNotificationRequest {
  campaignId: string
  customerIds: string[]
  channel: CampaignChannel
  /** Text of the SMS. */
  message: string
  /**
   * Optional even if `channel` is 'email' or 'both'. The type doesn't tie the two together, so the
   * caller has to fill in the subject and body.
   */
  emailSubject?: string
  emailBody?: string
}

export type CampaignChannel = 'sms' | 'email' | 'both'

/**
 * Each count may be missing, so give it a default before adding: undefined + 3 is NaN.
 */
export interface CampaignNotificationResult {
  smsSentCount?: number
  smsFailedCount?: number
  emailSentCount?: number
  emailFailedCount?: number
}

export const notificationsApi = {
  // Keep the key when the same message is tried again, and take a new one for the next message.
  sendSms: (sms: SmsSendRequest, idempotencyKey: string) => post('/notifications/sms', sms, once(idempotencyKey)),
  getSmsBalance: () => unwrapped(get<SmsBalance>('/notifications/sms/balance')),
  getSmsLogs: (filter: { phone?: string; isSuccess?: boolean }) =>
    unwrapped(get<SmsLogList>('/notifications/sms/logs', filter)),
  getScheduledNotifications: (filter: { status?: string; type?: string }) =>
    getList<ScheduledNotification>('/notifications/scheduled', filter),
  cancelScheduledNotification: (id: string) => remove(path`/notifications/scheduled/${id}`),
  sendCampaignNotification: (message: CampaignNotificationRequest, idempotencyKey: string) =>
    unwrapped(
      post<CampaignNotificationResult | undefined>('/notifications/campaign/send', message, {
        ...once(idempotencyKey),
        ...takesLong,
      }),
    ),
}

export const smsBalanceQuery = () =>
  queryOptions({
    queryKey: ['smsBalance'],
    // With a stale time of 0, the cached balance is shown at first but fetched again when another
    // component mounts with this query.
    queryFn: () => notificationsApi.getSmsBalance(),
    meta: { shows: ['messages'] },
    staleTime: 0,
  })
