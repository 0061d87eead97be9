/*
 * Carries out one administrator's action, chosen by name, on one payment. `actOn` finds the
 * payment with its business, picks the function from `ACTIONS`, demands a reason and hands
 * everything over as a `Step`. Actions refuse by throwing, change the payment in place and return
 * nothing; `actOn` then reads its answer from the changed payment. What the seller owes or is owed
 * stands in the ledger of the business, which some actions must update together with the payment.
 */
import {
  SellerLedgerEntryKind as Entry,
  FeeSource,
  RefundRequestStatus as Request,
  TransferStatus as Sent,
  TransferKind,
} from '@/services/enums/payouts'
import { PayoutPaymentStatus as Paid } from '@/services/enums/store'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import type { Fields } from '../../fields'
import type { Tenant } from '../../people'
import { conflict, Refusal } from '../../refusal'
import { type CardPayment, findPayment, move, note, refundableOf, releaseAfter, requireStatus } from './payments'
import { bookRefund, oweFee, refund, refundRequests } from './refunds'
import { creditOf, ledgerOf, post } from './sellerLedger'
import { checkSending, completeTransfer, giveBackNetting, instruct, resend, transfer } from './transfers'

/**
 * What an action works with. The fields in `body` are still unread, while `reason` is already
 * trimmed and not empty.
 */
interface Step {
  service: Call['service']
  tenant: Tenant
  payment: CardPayment
  body: Fields
  reason: string
}

/**
 * Zero passes here, because `setFee` accepts a fee of 0. The actions that send or refund money
 * refuse zero themselves.
 */
const amountOf = (body: Fields) => {
  const amount = body.number('amount')
  if (amount < 0) throw new Refusal(400, 'Tutar geçersiz.', 'INVALID_AMOUNT')
  return amount
}

/** The seller's debt for a transfer that arrived without being owed. */
export const instructionDebtOf = (tenant: Tenant, attemptId: string) =>
  ledgerOf(tenant).entries.find(({ transferAttemptId }) => transferAttemptId === attemptId)

/**
 * Money of this payment that came back after the seller had already paid the debt for it, and that may be sent to the
 * seller now.
 */
export function returnedCreditOf(tenant: Tenant, { attempts }: CardPayment) {
  // The part of each debt that no longer stands is money that came back. A debt of 100 with 40
  // still standing counts as 60.
  const reversed = sumMoney(
    attempts.map(({ id }) => {
      const entry = instructionDebtOf(tenant, id)
      return entry ? entry.amount - entry.standing : 0
    }),
  )
  // An attempt with an unknown result still counts as sent, because the money may have left. Only
  // rejected and failed ones make their amount payable again.
  const sends = attempts.filter(({ kind, status }) => {
    const isGone = status === Sent.Rejected || status === Sent.Failed
    return kind === TransferKind.SellerCredit && !isGone
  })
  const sent = sumMoney(sends.map(({ amount }) => amount))
  const sellerCredit = creditOf(tenant)
  // `payable` is limited by what came back and by the seller's whole credit. With 60 reversed, 20
  // sent and a credit of 30, it is min(40, 30) = 30; a negative result becomes 0.
  return {
    reversed,
    correctionCredit: 0,
    sent,
    sellerCredit,
    payable: Math.max(0, Math.min(sumMoney([reversed, -sent]), sellerCredit)),
    inFlightTransId: sends.find(({ status }) => status !== Sent.Confirmed)?.transId ?? null,
    denialCode: reversed > 0 && sent >= reversed ? 'RETURNED_CREDIT_ALREADY_SENT' : null,
  }
}

function resolveRefund({ tenant, payment, body, reason }: Step) {
  // Kept in a variable because the branch without a refund clears the field, while the amount and
  // the request's id are still needed.
  const open = payment.refundInProgress
  if (!open) throw conflict('Sonucu beklenen iade yok.', 'INVALID_STATE_TRANSITION')
  const outcome = body.text('outcome')
  const isRefunded = outcome === 'refunded'
  if (isRefunded) bookRefund(tenant, payment, open.amount, 'admin:resolve-refund:refunded', reason)
  else {
    Object.assign(payment, { refundInProgress: null, lastError: '' })
    note(payment, 'admin:resolve-refund:not_refunded', reason)
  }
  const request = refundRequests(tenant).find(open.requestId ?? '')
  // If the customer got no refund, the request can be tried again.
  if (request)
    Object.assign(request, {
      status: isRefunded ? Request.Succeeded : Request.Rejected,
      completedAt: isRefunded ? new Date().toISOString() : null,
      lastError: null,
    })
}

function resolveTransfer({ tenant, payment, body, reason }: Step) {
  requireStatus(payment, Paid.TransferUnknown)
  const outcome = body.text('outcome')
  // The payment moves on even if no attempt is marked unknown; then only the payment itself
  // records the outcome.
  const attempt = payment.attempts.findLast(({ status }) => status === Sent.Unknown)
  const completedAt = new Date().toISOString()
  const event = `admin:resolve-unknown:${outcome}`
  if (outcome === 'transferred') {
    if (attempt) Object.assign(attempt, { status: Sent.Confirmed, completedAt })
    completeTransfer(payment, event, body.textOrNull('reference'), reason)
  } else if (outcome === 'returned') {
    if (attempt) Object.assign(attempt, { status: Sent.Failed, completedAt })
    move(payment, Paid.TransferReturned, event, reason)
  } else {
    // Any outcome other than the two above ends here: the attempt is given up, the netting is
    // given back, and the payment is ready for a new transfer.
    if (attempt) Object.assign(attempt, { status: Sent.Abandoned, completedAt })
    giveBackNetting(tenant, payment)
    move(payment, Paid.ReadyForTransfer, event, reason)
  }
}

function setFee({ tenant, payment, body, reason }: Step) {
  requireStatus(payment, Paid.OnHold, Paid.ReadyForTransfer, Paid.RefundRequired, Paid.Refunded)
  // Only a hold that was caused by the missing fee ends when the fee is set. A payment held for
  // another reason gets its fee but stays on hold.
  const wasFeeMissing = payment.holdReason.startsWith('FEE_NOT_FOUND')
  Object.assign(payment, { fee: amountOf(body), feeSource: FeeSource.Administrator })
  if (payment.status === Paid.OnHold && wasFeeMissing) move(payment, Paid.ReadyForTransfer, 'admin:set-fee', reason)
  else note(payment, 'admin:set-fee', reason)
  // After a full refund there is no transfer to take the fee from, so the seller owes it.
  if (payment.status === Paid.Refunded) oweFee(tenant, payment)
}

function refundByHand({ service, tenant, payment, body, reason }: Step) {
  // Checked before the status, so that a repeated request gets this code whatever the status is,
  // and no second refund starts while the first one is open.
  if (payment.refundInProgress) throw conflict('Önceki iadenin sonucu bekleniyor.', 'REFUND_IN_PROGRESS')
  requireStatus(
    payment,
    Paid.Held,
    Paid.ReadyForTransfer,
    Paid.Transferred,
    Paid.OnHold,
    Paid.RefundRequired,
    Paid.TransferFailed,
  )
  const amount = amountOf(body)
  // The limit is what earlier refunds left: of a payment of 150 with 100 refunded, at most 50 can
  // be refunded.
  if (amount === 0 || amount > refundableOf(payment)) throw new Refusal(400, 'Tutar geçersiz.', 'INVALID_AMOUNT')
  const answer = refund(service, tenant, payment, amount, { by: 'admin', reason })
  if (answer === 'refuses') throw conflict('PayTR iadeyi reddetti.', 'REFUND_FAILED')
  if (answer === 'isSilent') throw conflict('İade sonucu bilinmiyor.', 'REFUND_RESULT_UNKNOWN')
}

function payReturnedCredit({ service, tenant, payment, body, reason }: Step) {
  checkSending(service, tenant, payment)
  const amount = amountOf(body)
  // The amount must equal what is payable now, not just stay below it. If another action changed
  // it since the administrator saw it, nothing is sent. After a send of the full amount, the same
  // request fails here, because the new attempt lowers `payable`.
  if (amount <= 0 || amount !== returnedCreditOf(tenant, payment).payable)
    throw conflict('Gönderilebilir tutar değişti.', 'RETURNED_CREDIT_AMOUNT_CHANGED')
  const { status } = instruct(service, payment, TransferKind.SellerCredit, amount)
  // This must come before the ledger entry: a rejected send leaves the seller's credit untouched
  // and can be tried again.
  if (status === Sent.Rejected) throw conflict('PayTR göndermeyi reddetti.', 'RETURNED_CREDIT_REJECTED')
  // Booked for an unknown result too, so that the credit can't be paid out twice while the answer
  // is open.
  post(tenant, Entry.CreditPaid, amount, { reason })
  note(payment, 'admin:pay-returned-credit', reason)
  if (status === Sent.Unknown) payment.lastError = 'Satıcı alacağı gönderimi sonucu bilinmiyor'
}

function cancelInstructionDebt({ tenant, payment, body, reason }: Step) {
  const entry = instructionDebtOf(tenant, body.text('attemptId'))
  if (!body.flag('panelConfirmed', false))
    throw new Refusal(400, 'Panel teyidi gerekli.', 'PANEL_CONFIRMATION_REQUIRED')
  // Refuses a missing debt as well as one with nothing left standing, so a second cancellation
  // posts no entry.
  if (!entry?.standing) throw conflict('Açık talimat borcu yok.', 'INSTRUCTION_DEBT_NOT_OPEN')
  // The negative amount cancels just the part that still stands. If 40 of 100 stand, the entry is
  // -40 and names the debt it settles.
  post(tenant, Entry.InstructionDebtCancelled, -entry.standing, { reason, settlesId: entry.id })
  note(payment, 'admin:cancel-instruction-debt', reason)
}

const ACTIONS: Partial<Record<string, (step: Step) => void>> = {
  hold({ payment, reason }) {
    requireStatus(payment, Paid.Held, Paid.ReadyForTransfer, Paid.TransferFailed)
    // `move` keeps this text only for a payment on hold; a move to any other status clears it.
    payment.holdReason = reason
    move(payment, Paid.OnHold, 'admin:hold', reason)
  },
  release({ payment, body, reason }) {
    requireStatus(payment, Paid.OnHold)
    // Without `immediate` the payment is held again, and the `release` job waits for the end of
    // the return period. With it, that wait is skipped.
    move(payment, body.flag('immediate', false) ? Paid.ReadyForTransfer : Paid.Held, 'admin:release', reason)
  },
  requeue({ tenant, payment, reason }) {
    requireStatus(payment, Paid.TransferFailed)
    giveBackNetting(tenant, payment)
    move(payment, Paid.ReadyForTransfer, 'admin:requeue', reason)
  },
  'resolve-unknown': resolveTransfer,
  'resend-returned'({ service, tenant, payment, reason }) {
    requireStatus(payment, Paid.TransferReturned)
    resend(service, tenant, payment)
    note(payment, 'admin:resend-returned', reason)
  },
  'set-fee': setFee,
  refund: refundByHand,
  'transfer-now'({ service, tenant, payment, reason }) {
    requireStatus(payment, Paid.ReadyForTransfer)
    // A refusal reaches the administrator here, whereas the `transfers` job swallows it. In that
    // case the note below isn't written.
    transfer(service, tenant, payment)
    note(payment, 'admin:transfer-now', reason)
  },
  'resolve-refund': resolveRefund,
  'void-test'({ payment, reason }) {
    requireStatus(payment, Paid.OnHold)
    move(payment, Paid.Refunded, 'admin:void-test', reason)
  },
  'acknowledge-alert'({ payment, reason }) {
    Object.assign(payment, { hasPaymentAlert: false, lastError: '' })
    note(payment, 'admin:acknowledge-alert', reason)
  },
  'pay-returned-credit': payReturnedCredit,
  'cancel-instruction-debt': cancelInstructionDebt,
}

/**
 * The text is trimmed first, so a reason made of spaces is refused like a missing one.
 */
export function reasonOf(body: Fields) {
  const reason = body.text('reason', '').trim()
  if (!reason) throw new Refusal(400, 'Gerekçe zorunludur.', 'REASON_REQUIRED')
  return reason
}

export function actOn({ service, body }: Call, id: string, action: string) {
  const { tenant, payment } = findPayment(service, id)
  const run = ACTIONS[action]
  if (!run) throw new Refusal(400, 'İşlem tanınmadı.', 'VALIDATION_ERROR')
  // `reasonOf` runs before the action is called, so a missing reason stops the request before
  // anything has changed.
  run({ service, tenant, payment, body, reason: reasonOf(body) })
  return { lastError: payment.lastError || null, releaseAfter: releaseAfter(service, tenant, payment) }
}
