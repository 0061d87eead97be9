/*
 * Gives the system administrator a view over the sellers' payout accounts, card payments, refund
 * requests and debts, and the means to decide on them. The data lies with each tenant, so lists
 * gather rows across tenants, filter them and cut out a page, while actions search the tenants for
 * the one that owns the given id. Decisions check the present state before they change it and
 * refuse with a conflict if it does not fit. Ledger corrections are posted as new entries.
 */
import { SellerLedgerEntryKind as Entry, RefundRequestStatus as Request } from '@/services/enums/payouts'
import { PayoutAccountStatus as Account } from '@/services/enums/store'
import { toKurus } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { pageOf, searchable } from '../../lists'
import { type Tenant, tenants } from '../../people'
import { conflict, Refusal } from '../../refusal'
import { payoutAccountOf, platformDecides, viewPayoutAccount } from '../store/payoutAccount'
import { orders } from '../trade/orders'
import { runJob } from './jobs'
import { actOn, instructionDebtOf, reasonOf, returnedCreditOf } from './paymentActions'
import { allPayments, type CardPayment, cardPayments, findPayment, isBlocked, netOf, releaseAfter } from './payments'
import { type RefundRequest, refundRequests } from './refunds'
import { creditOf, debtOf, ledgerOf, post as postEntry } from './sellerLedger'

/**
 * Returns a list of one or none, so that flatMap in listAccounts drops tenants without a payout
 * account.
 */
function accountView(tenant: Tenant) {
  const account = payoutAccountOf(tenant)
  if (!account) return []
  const { reviewedAt, sensitiveChangedAt } = account
  // True if sensitive data changed after the last review. An account that was not reviewed yet
  // gives false, as there is nothing to compare with.
  const requiresReview = Boolean(reviewedAt && sensitiveChangedAt && sensitiveChangedAt > reviewedAt)
  const view = { ...viewPayoutAccount(account), tenantId: tenant.id, requiresReview }
  return [{ tenantName: tenant.name, outstandingDebtKurus: toKurus(debtOf(tenant)), account: view }]
}

function listAccounts({ service, query }: Call) {
  const [status, search] = [query.get('status'), searchable(query.get('search') ?? '')]
  // The account name and the search text both pass through searchable, so they are compared in the
  // same form.
  const found = tenants(service)
    .all.flatMap(accountView)
    .filter(({ account }) => !status || account.status === Number(status))
    .filter(({ tenantName, account }) => searchable(`${tenantName} ${account.legalName}`).includes(search))
  return pageOf(found, query)
}

/**
 * The allowed steps between states. An approved account can't be rejected directly: it must be
 * suspended first. A rejected one can only be approved. An unknown decision finds no entry, which
 * decideAccount treats as a conflict.
 */
const DECISIONS: Partial<Record<string, { from: Account[]; to: Account }>> = {
  approve: { from: [Account.Pending, Account.Rejected, Account.Suspended], to: Account.Approved },
  reject: { from: [Account.Pending, Account.Suspended], to: Account.Rejected },
  suspend: { from: [Account.Approved], to: Account.Suspended },
}

function decideAccount({ service, body }: Call, id: string, name: string) {
  // The id belongs to the account and not to the tenant, so the tenants are searched for its
  // owner.
  const tenant = tenants(service).all.find(one => payoutAccountOf(one)?.id === id)
  const account = tenant && payoutAccountOf(tenant)
  if (!account) throw new Refusal(404, 'Hesap bulunamadı.', 'PAYOUT_ACCOUNT_NOT_FOUND')
  const decision = DECISIONS[name]
  const seen = body.textOrNull('expectedUpdatedAt')
  if (!seen) throw new Refusal(400, 'Sürüm eksik.', 'EXPECTED_VERSION_REQUIRED')
  // The client sends back the updatedAt it has seen. If the account changed in the meantime, the
  // decision would rest on old data and is refused.
  if (seen !== account.updatedAt || !decision?.from.includes(account.status))
    throw conflict('Hesap bilgileri değişti.', 'PAYOUT_ACCOUNT_CHANGED')
  // An approval may come without a reason; for the other decisions it is read through reasonOf.
  const reason = decision.to === Account.Approved ? body.textOrNull('reason') : reasonOf(body)
  platformDecides(tenant, decision.to, reason)
  // Built anew after the decision, so the answer shows the new state.
  return accountView(tenant)[0]?.account
}

function paymentRow(service: Call['service'], tenant: Tenant, payment: CardPayment) {
  // Takes out the attempts, the audit events and the running refund, so that a list row doesn't
  // carry them whole. The row gives a count and single values instead.
  const { attempts, auditEvents: _, refundInProgress, ...record } = payment
  const payee = payoutAccountOf(tenant)
  // Undefined before the first transfer attempt; the transfer id and the payee fields are then
  // null.
  const last = attempts.at(-1)
  return {
    payment: {
      ...record,
      orderNo: orders(tenant).find(payment.orderId)?.orderNo ?? null,
      net: netOf(payment),
      releaseAfter: releaseAfter(service, tenant, payment),
      estimatedTransferDate: payment.transferredAt ? null : releaseAfter(service, tenant, payment),
    },
    tenantId: tenant.id,
    tenantName: tenant.name,
    isTestPayment: payment.isTestPayment,
    hasPaymentAlert: payment.hasPaymentAlert,
    lastError: payment.lastError || null,
    holdReason: payment.holdReason || null,
    refundInProgressAmount: refundInProgress?.amount ?? null,
    refundInProgressAt: refundInProgress?.startedAt ?? null,
    merchantOid: merchantOid(payment),
    transferTransId: last?.transId ?? null,
    payeeNameSnapshot: last && payee ? payee.legalName : null,
    payeeIbanMasked: last && payee ? viewPayoutAccount(payee).ibanMasked : null,
    attemptCount: attempts.length,
    feeSource: payment.feeSource,
    updatedAt: payment.updatedAt,
  }
}

/**
 * Removes the dashes from the id and keeps 16 characters: an id that starts with
 * 12345678-1234-1234 gives MP1234567812341234. The search in listPayments uses the same function,
 * so a value shown in a row can be found again.
 */
const merchantOid = ({ id }: CardPayment) => `MP${id.replaceAll('-', '').slice(0, 16)}`

function listPayments({ service, query }: Call) {
  const [status, channel, tenantId, from, to] = ['status', 'channel', 'tenantId', 'from', 'to'].map(name =>
    query.get(name),
  )
  const search = query.get('search')
  const all = allPayments(service)
  // A filter that is not given lets every payment pass. Both time limits include the moment
  // itself. The search needs a full match with the order number, the merchant id or the transfer
  // id of some attempt.
  const found = all.filter(
    ({ tenant, payment }) =>
      (!status || payment.status === Number(status)) &&
      (!channel || payment.channel === Number(channel)) &&
      (!tenantId || tenant.id === tenantId) &&
      (!from || payment.createdAt >= from) &&
      (!to || payment.createdAt <= to) &&
      (query.get('confirmedAttemptBlocked') !== 'true' || isBlocked(payment)) &&
      (!search ||
        [orders(tenant).find(payment.orderId)?.orderNo, merchantOid(payment)].includes(search) ||
        payment.attempts.some(({ transId }) => transId === search)),
  )
  // Newest first. The sort works on the filtered copy and leaves the gathered list as it was.
  found.sort((a, b) => (a.payment.createdAt < b.payment.createdAt ? 1 : -1))
  const page = pageOf(found, query)
  // Rows are built for the page alone, since each one looks up the order and the account. The
  // count of blocked payments covers all payments, whatever the filters are.
  return {
    ...page,
    items: page.items.map(({ tenant, payment }) => paymentRow(service, tenant, payment)),
    confirmedAttemptBlockedCount: all.filter(({ payment }) => isBlocked(payment)).length,
  }
}

function paymentDetail({ service }: Call, id: string) {
  const { tenant, payment } = findPayment(service, id)
  // Adds to each attempt the debt that still stands for it, or 0 if there is none. The payment
  // shows the sum: attempts with 30 and 20 give 50.
  const attempts = payment.attempts.map(attempt => {
    const openInstructionDebt = instructionDebtOf(tenant, attempt.id)?.standing ?? 0
    return { ...attempt, openInstructionDebt }
  })
  const credit = returnedCreditOf(tenant, payment)
  return {
    payment: {
      ...paymentRow(service, tenant, payment),
      openInstructionDebt: attempts.reduce((sum, attempt) => sum + attempt.openInstructionDebt, 0),
      returnedCreditPayable: credit.payable,
    },
    attempts,
    auditEvents: payment.auditEvents.toReversed(),
    tenantOutstandingDebt: debtOf(tenant),
    returnedCredit: credit.reversed > 0 ? credit : null,
  }
}

const WEEK_MS = 7 * 24 * 60 * 60_000
/**
 * A rejected request still counts as open, so it can become overdue; only success and dismissal
 * end it.
 */
const isOpen = ({ status }: RefundRequest) => status !== Request.Succeeded && status !== Request.Dismissed
const isOverdue = (request: RefundRequest) => isOpen(request) && Date.now() - Date.parse(request.createdAt) > WEEK_MS

function listRefundRequests({ service, query }: Call) {
  const [status, tenantId] = [query.get('status'), query.get('tenantId')]
  // Overdue is worked out once for each request, and the filter, the row and the count below all
  // use that result.
  const all = tenants(service).all.flatMap(tenant =>
    refundRequests(tenant).all.map(request => ({ tenant, request, isOverdue: isOverdue(request) })),
  )
  // The counts are taken from this list, so they follow the chosen tenant but not the status or
  // overdue filter. The numbers stay the same while the user switches between states.
  const own = all.filter(({ tenant }) => !tenantId || tenant.id === tenantId)
  const countOf = (wanted: Request) => own.filter(({ request }) => request.status === wanted).length
  const found = own
    .filter(({ request }) => !status || request.status === Number(status))
    .filter(row => query.get('overdue') !== 'true' || row.isOverdue)
    .sort((a, b) => b.request.createdAt.localeCompare(a.request.createdAt))
  const page = pageOf(found, query)
  return {
    ...page,
    items: page.items.map(({ tenant, request, ...row }) => {
      // The channel and the order number are not part of the request, so they are looked up
      // through its payment, and only for the rows of the page.
      const { channel, orderId } = cardPayments(tenant).get(request.paymentId)
      const { orderNo } = orders(tenant).get(orderId)
      return { ...request, ...row, channel, orderNo, tenantId: tenant.id, tenantName: tenant.name }
    }),
    counts: {
      pending: countOf(Request.Pending),
      waiting: countOf(Request.Waiting),
      unknown: countOf(Request.Unknown),
      needsAdmin: countOf(Request.NeedsAdmin),
      rejected: countOf(Request.Rejected),
      overdue: own.filter(row => row.isOverdue).length,
    },
  }
}

/**
 * Shared by retry and dismiss, which differ in the allowed states, the error code and the fields
 * to change.
 */
function decideRequest({ service, body }: Call, id: string, from: Request[], errorCode: string, change: object) {
  reasonOf(body)
  for (const tenant of tenants(service).all) {
    const request = refundRequests(tenant).find(id)
    if (!request) continue
    // Checked before the change, so a request that has moved on in the meantime keeps its state.
    if (!from.includes(request.status)) throw conflict('İade talebinin durumu değişti.', errorCode)
    Object.assign(request, change)
    return
  }
  throw new Refusal(404, 'İade talebi bulunamadı.', 'REFUND_REQUEST_NOT_FOUND')
}

function balances({ service, query }: Call) {
  // Without a tenantId the answer holds the balances alone; for one tenant the ledger comes with
  // it.
  const tenant = tenants(service).find(query.get('tenantId') ?? '')
  const rows = (tenant ? [tenant] : tenants(service).all).map(one => ({
    tenantId: one.id,
    tenantName: one.name,
    outstandingDebt: debtOf(one),
    sellerCredit: creditOf(one),
  }))
  // Tenants with neither a debt nor a credit are left out. This also applies to a single chosen
  // tenant, whose balances can then be empty while the ledger is still returned.
  const open = rows.filter(({ outstandingDebt, sellerCredit }) => outstandingDebt > 0 || sellerCredit > 0)
  if (!tenant) return { balances: open }
  // The order is turned around on a copy, because the ledger's own list must not be changed for
  // the view.
  const { entries, ...totals } = ledgerOf(tenant)
  return { balances: open, entries: entries.toReversed(), ...totals }
}

function addDebt({ service, body }: Call) {
  const amount = body.number('amount')
  // A debt must be above 0. Lowering one goes through reverseDebt, which ties the correction to
  // its entry.
  if (amount <= 0) throw new Refusal(400, 'Yalnız borç eklenebilir.', 'MANUAL_CREDIT_REMOVED')
  postEntry(tenants(service).get(body.text('tenantId')), Entry.Manual, amount, { reason: reasonOf(body) })
}

function reverseDebt({ service, body }: Call, id: string) {
  const reason = reasonOf(body)
  const amount = body.number('amount')
  for (const tenant of tenants(service).all) {
    const entry = ledgerOf(tenant).entries.find(known => known.id === id)
    if (!entry) continue
    // At most the amount that is still reversible can be taken back: with 80 left, 50 is accepted
    // and 90 refused. An entry without such an amount counts as 0 and is refused for any amount.
    if (amount <= 0 || amount > (entry.reversible ?? 0))
      throw conflict('Borcun iptal edilebilir açık tutarı yetersiz.', 'DEBT_ENTRY_NOT_OPEN')
    // The old entry is not edited. A negative one is posted that points to it through settlesId.
    postEntry(tenant, Entry.DebtReversal, -amount, { reason, settlesId: id })
    return { amount: -amount }
  }
  throw new Refusal(404, 'Borç kaydı bulunamadı.', 'ADJUSTMENT_NOT_FOUND')
}

// All routes here are for the system administrator. Values from the path, such as the id and the
// decision, reach the handlers as arguments after the call.
feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/marketplace/accounts', listAccounts),
    post('/admin/marketplace/accounts/:id/:decision', decideAccount),
    get('/admin/marketplace/payments', listPayments),
    get('/admin/marketplace/payments/:id', paymentDetail),
    post('/admin/marketplace/payments/:id/actions/:action', actOn),
    get('/admin/marketplace/refund-requests', listRefundRequests),
    post('/admin/marketplace/refund-requests/:id/retry', (call, id) => {
      // Puts the request back in the queue of pending ones and notes the moment of the approval.
      const change = { status: Request.Pending, adminApprovedAt: new Date().toISOString() }
      decideRequest(call, id, [Request.Rejected, Request.NeedsAdmin], 'REFUND_REQUEST_NOT_RETRYABLE', change)
    }),
    post('/admin/marketplace/refund-requests/:id/dismiss', (call, id) => {
      // A request in the Unknown state is in neither list, so it can be neither retried nor
      // dismissed here.
      const from = [Request.Pending, Request.Rejected, Request.NeedsAdmin, Request.Waiting]
      const change = { status: Request.Dismissed, completedAt: new Date().toISOString() }
      decideRequest(call, id, from, 'REFUND_REQUEST_NOT_DISMISSIBLE', change)
    }),
    get('/admin/marketplace/adjustments', balances),
    post('/admin/marketplace/adjustments', addDebt),
    post('/admin/marketplace/adjustments/:id/reverse', reverseDebt),
    post('/admin/marketplace/jobs/:job/run', ({ service }, job) => ({ affected: runJob(service, job) })),
  ],
})
