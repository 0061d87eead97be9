/*
 * Collects requests to delete an account and lets administrators carry them out. Signed-in users
 * file one for their own account, which counts as verified at once; administrators enter one for
 * an address, and its owner has to confirm it through a mailed link. Both kinds share one table,
 * and suspending is the step that takes a request from pending to processed and blocks the
 * account. The account is looked up anew for each view and each decision, so both go by the users
 * as they are at that moment.
 */
import {
  DELETION_REQUEST_STATUS_LABELS,
  type DeletionRequestSource,
  DeletionRequestStatus as Status,
} from '@/services/enums/deletionRequests'
import { block } from '../../accounts'
import { feature, get, post } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { fullName, tenants, users } from '../../people'
import { conflict, invalid } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'

/** Requests to delete an account; the platform's administrators decide on them. */
export const deletionRequests = table({
  email: '',
  emailAscii: null as string | null,
  source: 'in-app' as DeletionRequestSource,
  /** The address's owner followed the link that was mailed there. */
  isVerified: false,
  status: Status.Pending,
  createdAt: '',
  processedAt: null as string | null,
  /** The account from which the request was sent. Null: the account is found by the e-mail address. */
  userId: null as string | null,
  reason: '',
  adminNotes: null as string | null,
})
type Request = RowOf<typeof deletionRequests>

const EMAIL = /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/
const sameAddress = (one: string, other: string) =>
  one.replaceAll('İ', 'i').toLowerCase() === other.replaceAll('İ', 'i').toLowerCase()

/**
 * A request with a userId is never matched by address: if that user is gone, the result is empty,
 * as the address might belong to someone else. Without a userId, several accounts can share the
 * address, and the callers must deal with more than one.
 */
function accountsOf(service: Service, { userId, email }: Request) {
  const linked = userId && users(service).find(userId)
  if (userId) return linked ? [linked] : []
  return EMAIL.test(email) ? users(service).all.filter(user => sameAddress(user.email, email)) : []
}

function view(service: Service, request: Request) {
  const found = accountsOf(service, request)
  // A person is shown only when exactly one account matches. With two, userExists is false and
  // userMatchAmbiguous true, so no one's details appear by mistake.
  const [user] = found.length === 1 ? found : []
  // The address in an in-app request comes from the form and may differ from the account's. An
  // e-mailed request is matched by its address, so there the comparison would tell nothing and is
  // left undefined.
  const isInApp = request.source === 'in-app'
  return {
    ...request,
    statusName: DELETION_REQUEST_STATUS_LABELS[request.status],
    emailValid: EMAIL.test(request.email),
    emailIsAccountEmail: isInApp && user ? sameAddress(user.email, request.email) : undefined,
    userExists: user !== undefined,
    userIsActive: user?.isActive ?? false,
    userMatchAmbiguous: found.length > 1,
    userFullName: user && fullName(user),
    userPhone: user?.phone,
    userRole: user?.role,
    userEmail: user?.email,
    tenantName: user?.tenantId ? tenants(service).get(user.tenantId).name : undefined,
  }
}

/** Mails the link, with which only the owner of the address can confirm. */
function mailLink(service: Service, { email }: Request) {
  const verificationEmailSent = EMAIL.test(email)
  if (verificationEmailSent) service.log(`E-posta: ${email} için silme talebi onay bağlantısı`)
  return { verificationEmailSent }
}

/** Acts as the owner of the address, who follows the link in the mail. */
export function ownerConfirms(request: Request) {
  // Opens the way to suspending, and ends both resending the link and merging further requests
  // into this one.
  request.isVerified = true
}

/**
 * Both routes that act on a single request pass through here, so a processed one can't be
 * suspended or mailed about again.
 */
function pending(service: Service, id: string) {
  const request = deletionRequests(service).get(id)
  if (request.status !== Status.Pending) throw conflict('Talep daha önce sonuçlandırılmış.', 'REQUEST_NOT_PENDING')
  return request
}

feature({
  for: 'signedIn',
  routes: post('/my/account/deletion-request', ({ service, user, body }) => {
    const email = body.text('email')
    // Compares by userId, so a request that an administrator entered for the same address doesn't
    // count as a duplicate. Once processed, a request no longer stands in the way either.
    if (deletionRequests(service).all.some(request => request.userId === user.id && request.status === Status.Pending))
      throw conflict('Bu hesap için zaten bir silme talebi alınmış.', 'DUPLICATE_REQUEST')
    const createdAt = new Date().toISOString()
    deletionRequests(service).add({
      email,
      reason: body.text('reason'),
      userId: user.id,
      isVerified: true,
      createdAt,
    })
  }),
})

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/account-deletion-requests', ({ service, query }) => {
      // Kept apart from the selection, because pendingCount covers all requests whatever the
      // search, dates or page.
      const all = deletionRequests(service).all
      const found = selectRows(all, query, { search: ['email', 'reason'], date: 'createdAt' })
      const page = pageOf(found, query)
      return {
        ...page,
        items: page.items.map(request => view(service, request)),
        pendingCount: all.filter(({ status }) => status === Status.Pending).length,
      }
    }),
    post('/admin/account-deletion-requests', ({ service, body }) => {
      const email = body.text('email').trim()
      if (!EMAIL.test(email)) throw invalid('Geçerli bir e-posta adresi giriniz.')
      const receivedAt = body.text('receivedAt', '')
      const details = { reason: body.text('reason', ''), adminNotes: body.textOrNull('adminNotes') }
      // Only an unverified pending request takes in another one. Requests filed in the app are
      // verified from the start, so they stay as their users sent them.
      const waiting = deletionRequests(service).all.find(
        request => !request.isVerified && request.status === Status.Pending && sameAddress(request.email, email),
      )
      // A given day is stored as noon at UTC+3, which is 09:00 UTC, so the date reads the same in
      // both zones.
      const request =
        waiting ??
        deletionRequests(service).add({
          email,
          source: 'email',
          createdAt: receivedAt ? `${receivedAt}T12:00:00+03:00` : new Date().toISOString(),
          ...details,
        })
      if (waiting) {
        // The first reason stays and is filled in only if it was empty, while notes add up: 'a'
        // and then 'b' become 'a · b', and two empty ones become null.
        waiting.reason ||= details.reason
        waiting.adminNotes = [waiting.adminNotes, details.adminNotes].filter(Boolean).join(' · ') || null
      }
      return { merged: waiting !== undefined, ...mailLink(service, request) }
    }),
    post('/admin/account-deletion-requests/:id/resend-verification', ({ service }, id) => {
      const request = pending(service, id)
      if (request.isVerified) throw conflict('Talep zaten doğrulanmış.', 'REQUEST_ALREADY_VERIFIED')
      return mailLink(service, request)
    }),
    post('/admin/account-deletion-requests/:id/suspend', ({ service }, id) => {
      const request = pending(service, id)
      // With several accounts at one address, nothing tells which is meant, so any second match
      // refuses the request, as does an account that is already inactive.
      const [user, ...others] = accountsOf(service, request)
      // Without this confirmation, a stranger could have requested the deletion in the owner's name.
      if (!request.isVerified || !user?.isActive || others.length > 0) throw conflict('', 'REQUEST_CHANGED')
      // Blocking comes first: should it throw, the request stays pending. Storing the userId then
      // ties the request to this account, even if the address changes hands later.
      block(service, user)
      Object.assign(request, { status: Status.Processed, processedAt: new Date().toISOString(), userId: user.id })
    }),
  ],
})
