export type OutreachChannel = 'sms' | 'email'

export const OUTREACH_CHAT_KEY = ['outreachChat'] as const

export const bulkRecipientsKey = (userId: string | null) => ['bulkOutreachTenantRecipients', userId] as const
export const bulkTemplatesKey = (channel: OutreachChannel) =>
  [channel === 'sms' ? 'bulkSmsTemplates' : 'bulkEmailTemplates'] as const
export const bulkOutreachJobKey = (jobId: string) => ['bulkOutreachJob', jobId] as const
export const bulkOutreachLogsKey = (jobId: string) => ['bulkOutreachLogs', jobId] as const
export const bulkSuppressionsKey = (channel: OutreachChannel) => ['bulkSuppressions', channel] as const
