import type { DeletionRequestSource, DeletionRequestStatus } from '../enums/deletionRequests'
import { get, once, path, post, quiet } from '../http/calls'
import type { ListPage } from '../lists'
import { normalizePagedList } from '../lists'

export interface AccountDeletionRequest {
  id: string
  createdAt: string
  /** As it was written: it may hold Turkish or foreign letters. */
  email: string
  /** The form that mails go to, where it differs. */
  emailAscii?: string | null
  source: DeletionRequestSource
  /** The address's owner followed the link that was mailed there. Missing, nobody has to. */
  isVerified?: boolean | null
  emailValid?: boolean | null
  status: DeletionRequestStatus
  statusName: string
  processedAt?: string | null
  userId?: string | null
  userExists: boolean
  /** That account can sign in. */
  userIsActive?: boolean | null
  /** Several accounts have the address, but for capitals. */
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
  /** Of all requests, whatever the filter. */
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
  /** A day. */
  receivedAt?: string
  adminNotes?: string
}

/** Whether the link went out with which the address's owner confirms the request. */
export interface ConfirmationMail {
  verificationEmailSent: boolean
  message?: string | null
}

export interface RecordedRequest extends ConfirmationMail {
  /** It joined one that still waited for the same address. */
  merged: boolean
}

/** The request was changed by somebody else meanwhile. */
const REQUEST_CHANGED = 'REQUEST_CHANGED'
export const ACCOUNT_DELETION_CONFLICT_CODES = [
  REQUEST_CHANGED,
  'REQUEST_ALREADY_VERIFIED',
  'REQUEST_NOT_PENDING',
  'NOT_FOUND',
]
export const ACCOUNT_DELETION_CONFLICT_TEXTS = {
  [REQUEST_CHANGED]: 'Talep bu sırada başka bir işlemle değişti; listeyi yenileyip tekrar deneyin.',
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
  recordEmailRequest: (data: EmailedRequest, idempotencyKey?: string) =>
    post<RecordedRequest>(REQUESTS, data, { ...once(idempotencyKey), ...quiet }),
  resendVerification: (id: string) =>
    post<ConfirmationMail>(path`/admin/account-deletion-requests/${id}/resend-verification`, undefined, quiet),
  suspendUser: (id: string) => post(path`/admin/account-deletion-requests/${id}/suspend`, undefined, quiet),
}
