/*
 * Sends a payment's net amount to the seller and records how each try ends. Both transfer and
 * resend first run checkSending, then send, which lets instruct add an attempt and turns its
 * status into the payment's next one. The attempt's transId links it to the report that arrives
 * later through receiveProviderReport. Debts deducted on the way are remembered in
 * payment.adjustment until giveBackNetting restores them.
 */
import { randomUUID } from 'node:crypto'
import { SellerLedgerEntryKind as Entry, TransferStatus as Sent, TransferKind } from '@/services/enums/payouts'
import { PayoutPaymentStatus as Paid } from '@/services/enums/store'
import { sumMoney } from '@/utils/money'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import { isPayoutReady } from '../store/payoutAccount'
import { type Attempt, allPayments, type CardPayment, isBlocked, move, netOf, note } from './payments'
import { platformSettings } from './platformSettings'
import { providerAnswers } from './provider'
import { debtOf, post } from './sellerLedger'

/** Throws when no money may be sent to the seller. */
export function checkSending(service: object, tenant: Tenant, { isTestPayment, hasPaymentAlert }: CardPayment) {
  // The pause comes first, so it is the reason given even when the payment has other obstacles.
  if (platformSettings(service).single.transfersPaused) throw conflict('Transferler durduruldu.', 'TRANSFERS_PAUSED')
  if (isTestPayment) throw conflict('Test ödemesi aktarılamaz.', 'TEST_PAYMENT_NOT_TRANSFERABLE')
  if (hasPaymentAlert) throw conflict('Açık mutabakat alarmı var.', 'PAYMENT_ALERT_OPEN')
  if (!isPayoutReady(tenant)) throw conflict('Satıcı hesabı onaylı değil.', 'PAYOUT_ACCOUNT_NOT_APPROVED')
}

/**
 * Tells the payment service to send money. A missing answer doesn't count as a refusal: the money may be on its way.
 */
export function instruct(service: object, payment: CardPayment, kind: TransferKind, amount: number): Attempt {
  const answer = providerAnswers(service)
  const prefix = kind === TransferKind.Transfer ? 'MPT' : 'MPC'
  const attempt: Attempt = {
    id: randomUUID(),
    kind,
    transId: prefix + randomUUID().replaceAll('-', '').slice(0, 12).toUpperCase(),
    amount,
    status: { accepts: Sent.Accepted, refuses: Sent.Rejected, isSilent: Sent.Unknown }[answer],
    requestedAt: new Date().toISOString(),
    completedAt: null,
    callbackConfirmedAt: null,
    reference: null,
    errorCode: answer === 'refuses' ? 'REJECTED' : null,
    errorMessage: answer === 'refuses' ? 'Alıcı adı IBAN sahibiyle uyuşmuyor.' : null,
  }
  // Refused and unanswered tries are kept as well; a later report finds its attempt in this list.
  payment.attempts.push(attempt)
  return attempt
}

/**
 * Statuses that can directly follow an instruction. Confirmed and Failed come only with a report,
 * and send treats a status missing here as unknown.
 */
const AFTER_SENDING: Partial<Record<Sent, readonly [Paid, string]>> = {
  [Sent.Accepted]: [Paid.TransferRequested, 'transfer:requested'],
  [Sent.Rejected]: [Paid.TransferFailed, 'transfer:rejected'],
  [Sent.Unknown]: [Paid.TransferUnknown, 'transfer:unknown'],
}

/**
 * Returns the attempt's status, so that the caller can undo its own steps after a refusal.
 */
function send(service: object, payment: CardPayment, kind: TransferKind) {
  const { status, errorMessage, transId } = instruct(service, payment, kind, netOf(payment) ?? 0)
  const [next, event] = AFTER_SENDING[status] ?? [Paid.TransferUnknown, 'transfer:unknown']
  payment.lastError = errorMessage ?? ''
  move(payment, next, event, transId)
  return status
}

/** Sends the payment to the seller, less the seller's debts. */
export function transfer(service: object, tenant: Tenant, payment: CardPayment) {
  // The checks that throw must all come before the netting entry, or a refused transfer would
  // leave the debt reduced.
  checkSending(service, tenant, payment)
  const worth = netOf(payment)
  if (isBlocked(payment)) throw conflict('Para satıcıya ulaşmış olabilir.', 'CONFIRMED_ATTEMPT_EXISTS')
  if (worth === null) throw conflict('PayTR ücreti henüz belli değil.', 'NOT_ELIGIBLE')
  // With a net amount of 100 and a debt of 30, 30 is taken. With 50 and 80, 50 is taken and a debt
  // of 30 remains. A negative net amount takes nothing.
  const taken = Math.min(debtOf(tenant), Math.max(0, worth))
  if (taken > 0) post(tenant, Entry.Netting, -taken, { reason: 'Aktarımdan düşüldü' })
  // giveBackNetting needs this to know how much to restore.
  payment.adjustment = taken
  // When the debts use up the whole amount, the payment service gets no instruction and the
  // payment counts as transferred at once. Otherwise only a refusal gives the debts back: after
  // silence the money may have left, so the deduction stands.
  if (sumMoney([worth, -taken]) <= 0) {
    payment.transferredAt = new Date().toISOString()
    move(payment, Paid.Transferred, 'transfer:netted')
  } else if (send(service, payment, TransferKind.Transfer) === Sent.Rejected) giveBackNetting(tenant, payment)
}

/** Restores the debts that were deducted from a failed transfer. The next try deducts them again. */
export function giveBackNetting(tenant: Tenant, payment: CardPayment) {
  // The positive entry raises the debt again. Clearing the adjustment afterwards keeps a second
  // call from restoring it twice.
  if (payment.adjustment > 0) post(tenant, Entry.NettingCancelled, payment.adjustment, { reason: 'Aktarım yapılmadı' })
  payment.adjustment = 0
}

/** Sends a returned transfer again, to the account that is approved now. */
export function resend(service: object, tenant: Tenant, payment: CardPayment) {
  checkSending(service, tenant, payment)
  // After a refusal, send has set TransferFailed. Moving back to TransferReturned keeps the
  // payment recognisable as a returned transfer.
  if (send(service, payment, TransferKind.Returned) === Sent.Rejected)
    move(payment, Paid.TransferReturned, 'transfer:returned')
}

export function completeTransfer(
  payment: CardPayment,
  event: string,
  reference: string | null,
  reason: string | null = null,
) {
  // From transferredAt on, bookRefund charges refunds to the seller as debts.
  Object.assign(payment, { transferredAt: new Date().toISOString(), transferReference: reference, lastError: '' })
  move(payment, Paid.Transferred, event, reason)
}

export function receiveProviderReport(service: object, transId: string, result: 'paid' | 'returned') {
  // A report names only the transId, not the tenant, so the payments of the whole service are
  // searched.
  for (const { tenant, payment } of allPayments(service)) {
    const attempt = payment.attempts.find(known => known.transId === transId)
    if (!attempt) continue
    const now = new Date().toISOString()
    const reference = `TRF-${transId.slice(-6)}`
    const isPaid = result === 'paid'
    Object.assign(attempt, {
      status: isPaid ? Sent.Confirmed : Sent.Failed,
      completedAt: now,
      callbackConfirmedAt: isPaid ? now : null,
      reference: isPaid ? reference : null,
    })
    // Paying out a credit leaves the payment's own status alone. If the money comes back, the
    // negative entry restores the credit, since a balance below zero is what the platform owes the
    // seller.
    if (attempt.kind === TransferKind.SellerCredit) {
      if (!isPaid) post(tenant, Entry.CreditPaymentCancelled, -attempt.amount, { reason: 'Gönderim geri döndü' })
      note(payment, isPaid ? 'cashout-callback:credit-confirmed' : 'cashout-callback:credit-returned')
    } else if (isPaid) completeTransfer(payment, 'transfer-callback:confirmed', reference)
    else move(payment, Paid.TransferReturned, 'transfer:returned')
    return
  }
  // Reached only when no attempt has this transId; a match returns from within the loop.
  throw new Error(`No transfer ${transId}`)
}
