import type { DeletionRequestSource, DeletionRequestStatus } from '../enums/deletionRequests'
import { get, once, path, post, quiet } from '../http/calls'
import type { ListPage } from '../lists'
import { normalizePagedList } from '../lists'

export interface AccountDeletionRequest {
  id: string
  createdAt: string
  /** As the user typed it: may contain Turkish or foreign letters. */
  email: string
  /** ASCII form of `email` that mails are sent to. Null if `email` is plain ASCII. */
  emailAscii?: string | null
  source: DeletionRequestSource
  /** Whether the address's owner opened the link that was mailed there. Undefined if no confirmation is needed. */
  isVerified?: boolean | null
  emailValid?: boolean | null
  status: DeletionRequestStatus
  statusName: string
  processedAt?: string | null
  userId?: string | null
  userExists: boolean
  /** Whether the account can sign in. */
  userIsActive?: boolean | null
  /** True if several accounts have this address when upper and lower case are ignored. */
  userMatchAmbiguous?: boolean | null
  /** False where the user typed another address than the account's. */
  emailIsAccountEmail?: boolean | null
  userFullName?: string | null
  userPhone?: string | null
  userRole?: string | null
  userEmail?: string | null
  tenantName?: string | null
  reason?: string | null
  adminNotes?: string | null
}

export interface DeletionRequestPage extends ListPage<AccountDeletionRequest> {
  /** Pending requests in total, regardless of the filter. */
  pendingCount: number
}

interface DeletionRequestFilter {
  status?: string
  source?: string
  search?: string
  page: number
  pageSize: number
}

export interface EmailedRequest {
  email: string
  reason?: string
  /** "yyyy-MM-dd" */
  receivedAt?: string
  adminNotes?: string
}

/** Whether the mail with the link that confirms the request was sent. */
export interface ConfirmationMail {
  verificationEmailSent: boolean
  message?: string | null
}

export interface RecordedRequest extends ConfirmationMail {
  /** True if the request was added to a pending one for the same address. */
  merged: boolean
}

export const ACCOUNT_DELETION_CONFLICT_TEXTS = {
  REQUEST_CHANGED: 'Talep bu sırada başka bir işlemle değişti; listeyi yenileyip tekrar deneyin.',
}

const REQUESTS = '/admin/account-deletion-requests'

export const accountDeletionRequestsApi = {
  async getRequests(filter: DeletionRequestFilter): Promise<DeletionRequestPage> {
    const answer = await get<{ items: AccountDeletionRequest[]; totalCount: number; pendingCount?: number }>(
      REQUESTS,
      filter,
    )
    return { ...normalizePagedList(answer, filter.pageSize), pendingCount: answer.pendingCount ?? 0 }
  },
  recordEmailRequest: (data: EmailedRequest, idempotencyKey: string) =>
    post<RecordedRequest>(REQUESTS, data, { ...once(idempotencyKey), ...quiet }),
  resendVerification: (id: string, idempotencyKey: string) =>
    post<ConfirmationMail>(path`/admin/account-deletion-requests/${id}/resend-verification`, undefined, {
      ...once(idempotencyKey),
      ...quiet,
    }),
  suspendUser: (id: string) => post(path`/admin/account-deletion-requests/${id}/suspend`, undefined, quiet),
}
