import { queryOptions } from '@tanstack/react-query'
import { jitteredPollInterval } from '@/utils/polling'
import type { TenantStatus } from '../enums/users'
import { get, getList, once, path, post, put, quiet, remove, takesLong, upload, withLists } from '../http/calls'

/** Bulk outreach sends one text to many businesses and prospects. */
export type OutreachChannel = 'sms' | 'email'

/** Text messages have a `message`, e-mails a `subject` and a `body`. */
export interface OutreachTemplateTexts {
  name: string
  message?: string
  subject?: string
  /** HTML. */
  body?: string
  isHtml?: boolean
}

export interface OutreachTemplate extends OutreachTemplateTexts {
  id: string
}

/** A registered business that messages can be sent to. */
export interface OutreachTenantRecipient {
  tenantId: string
  name: string
  city?: string | null
  phone?: string | null
  email?: string | null
  status: TenantStatus
  hasValidPhone: boolean
  hasValidEmail: boolean
}

export interface FileRecipient {
  name?: string | null
  phone?: string | null
  email?: string | null
}

export interface BulkRecipientParseResult {
  recipients: FileRecipient[]
  withPhone: number
  withEmail: number
  total: number
  detectedPhoneCol?: string | null
  detectedEmailCol?: string | null
  detectedNameCol?: string | null
  /** True if the file had more recipients than one send allows: the rest was left out. */
  truncated?: boolean
  /** Number of names that were shortened. */
  namesTruncated?: number
}

export interface BulkSendRequest {
  channel: OutreachChannel
  templateId?: string
  message?: string
  subject?: string
  body?: string
  isHtml?: boolean
  recipients: FileRecipient[]
  tenantIds?: string[]
  maxCount?: number
}

interface BulkSendAnswer {
  jobId: string
  recipientCount: number
  suppressedCount: number
}

export interface BulkOutreachJob {
  id: string
  status: 'queued' | 'running' | 'completed' | 'failed' | 'cancelled'
  recipientCount?: number
  sentCount?: number
  failedCount?: number
  /** Recipients that were left out because they are blocked. */
  suppressedCount?: number
  error?: string | null
}

export interface BulkOutreachLogEntry {
  id: string
  templateName?: string | null
  subject?: string | null
  messagePreview?: string | null
  createdAt: string
  sentCount: number
  failedCount: number
  recipientCount: number
}

export interface OutreachSuppression {
  id: string
  /** A phone number or an e-mail address. */
  normalizedTarget: string
  reason?: string | null
  createdAt: string
}

interface ChannelPage {
  channel: OutreachChannel
  page: number
  pageSize: number
}

export const bulkOutreachApi = {
  getTemplates: (channel: OutreachChannel, includeInactive = false) =>
    getList<OutreachTemplate>(path`/admin/bulk-outreach/templates/${channel}`, { includeInactive }),
  createTemplate: (channel: OutreachChannel, data: OutreachTemplateTexts, idempotencyKey: string) =>
    post<OutreachTemplate>(path`/admin/bulk-outreach/templates/${channel}`, data, once(idempotencyKey)),
  updateTemplate: (channel: OutreachChannel, id: string, data: OutreachTemplateTexts) =>
    put<OutreachTemplate | undefined>(path`/admin/bulk-outreach/templates/${channel}/${id}`, data),
  deleteTemplate: (channel: OutreachChannel, id: string) =>
    remove(path`/admin/bulk-outreach/templates/${channel}/${id}`),
  parse: (file: File) =>
    withLists(upload<BulkRecipientParseResult>('/admin/bulk-outreach/parse', 'file', file), 'recipients'),
  getTenantRecipients: () =>
    getList<OutreachTenantRecipient>('/admin/bulk-outreach/tenant-recipients', undefined, quiet),
  send: (data: BulkSendRequest, idempotencyKey: string) =>
    post<BulkSendAnswer>('/admin/bulk-outreach/send', data, { ...once(idempotencyKey), ...takesLong }),
  getJob: (id: string) => get<BulkOutreachJob>(path`/admin/bulk-outreach/jobs/${id}`),
  cancelJob: (id: string) => post(path`/admin/bulk-outreach/jobs/${id}/cancel`),
  getLogs: (filter: ChannelPage) => getList<BulkOutreachLogEntry>('/admin/bulk-outreach/logs', filter),
  getSuppressions: (filter: ChannelPage) => getList<OutreachSuppression>('/admin/bulk-outreach/suppression', filter),
  addSuppression: (data: { channel: OutreachChannel; targets: string[]; reason?: string }) =>
    post<{ added: number }>('/admin/bulk-outreach/suppression', data),
}

const JOB_POLL_MS = 2500
const LOG_ENTRIES = 10
const SUPPRESSIONS = 50

export const outreachTemplatesQuery = (channel: OutreachChannel) =>
  queryOptions({
    queryKey: ['bulkOutreachTemplates', channel],
    queryFn: () => bulkOutreachApi.getTemplates(channel),
    meta: { shows: ['messages'] },
  })

export const tenantRecipientsQuery = queryOptions({
  queryKey: ['bulkOutreachTenantRecipients'],
  queryFn: () => bulkOutreachApi.getTenantRecipients(),
  meta: { shows: ['businesses'] },
})

export const isJobOver = ({ status }: BulkOutreachJob) => status !== 'queued' && status !== 'running'

export const outreachJobQuery = (id: string) =>
  queryOptions({
    queryKey: ['bulkOutreachJob', id],
    queryFn: () => bulkOutreachApi.getJob(id),
    meta: { shows: ['messages'] },
    refetchInterval: ({ state }) => !(state.data && isJobOver(state.data)) && jitteredPollInterval(JOB_POLL_MS),
  })

export const outreachLogsQuery = (channel: OutreachChannel) =>
  queryOptions({
    queryKey: ['bulkOutreachLogs', channel],
    queryFn: () => bulkOutreachApi.getLogs({ channel, page: 1, pageSize: LOG_ENTRIES }),
    meta: { shows: ['messages'] },
    staleTime: 0,
  })

export const outreachSuppressionsQuery = (channel: OutreachChannel) =>
  queryOptions({
    queryKey: ['bulkSuppressions', channel],
    queryFn: () => bulkOutreachApi.getSuppressions({ channel, page: 1, pageSize: SUPPRESSIONS }),
    meta: { shows: ['messages'] },
    staleTime: 0,
  })
