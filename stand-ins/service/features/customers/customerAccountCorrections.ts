/*
 * Lets the owner undo or correct entries of a customer's account. Undoing keeps the old entry,
 * marks it as reversed and posts a second one against it; correcting changes the movement in place
 * and adds the former values to the entry's history. Each route checks the entry before its first
 * write. Money that came with a payment is paid back or corrected along with it.
 */
import { randomUUID } from 'node:crypto'
import { CustomerAccountEntryType as EntryType } from '@/services/enums/customers'
import { ActivityLogType } from '@/services/enums/finance'
import type { Call } from '../../call'
import { feature, post, put } from '../../feature'
import { correctMovement } from '../../ledger'
import { fullName } from '../../people'
import { conflict, Refusal } from '../../refusal'
import { logActivity } from '../finance/activityLog'
import { correctPayment, payBack } from '../finance/transactions'
import { cancelCharge, checkDebtLimit, entryDetails, getEntry, momentOf, postEntry } from './customerAccounts'

/** The entry to undo. Refuses the request when the entry can't be undone. */
function entryToUndo({ tenant, body }: Call, customerId: string, entryId: string, type: EntryType) {
  const entry = getEntry(tenant, customerId, entryId)
  if (entry.type !== type) throw conflict('Bu hareket türü iptal edilemez.', 'INVALID_TRANSACTION_TYPE')
  if (entry.isReversed) throw conflict('Bu hareket daha önce iptal edilmiş.', 'ALREADY_REVERSED')
  if (entry.planId) throw conflict('Bu borç bir taksit planının kaynağı.', 'INSTALLMENT_PLAN_SOURCE')
  // Comes last, so that the more exact reasons above are given first. A charge from a sale ends
  // here, for example, because its source makes it not cancellable.
  if (!entry.isReversible && !entry.isCancellable)
    throw conflict('Bu kayıt başka bir işlemden geliyor; o işlem üzerinden iptal edin.', 'NOT_REVERSIBLE')
  return { entry, reason: body.text('reason', '') }
}

function correctEntry({ tenant, user, body }: Call, customerId: string, entryId: string) {
  const entry = getEntry(tenant, customerId, entryId)
  const { notCorrectableReason: reasonCode } = entry
  if (reasonCode) throw conflict('Bu hareket düzeltilemez.', 'NOT_CORRECTABLE', { reasonCode })
  const [amount, reason] = [body.number('amount'), body.text('reason').trim()]
  const [transactionDate, description] = [momentOf(body.text('transactionDate')), body.text('description', '')]
  if (amount <= 0) throw new Refusal(400, 'Geçerli bir tutar giriniz.', 'INVALID_AMOUNT')
  if (reason.length < 3 || reason.length > 200) throw new Refusal(400, 'Düzeltme nedeni geçersiz.', 'VALIDATION_ERROR')

  // The form sends a positive amount, and the old change supplies the sign. A payment of 100 is
  // stored as -100; corrected to 80 it becomes -80, which raises the debt by 20, and that
  // difference is what the limit check gets.
  const change = Math.sign(entry.change) * amount
  checkDebtLimit(tenant, customerId, change - entry.change)
  correctMovement(tenant, customerId, entryId, { change, transactionDate, description })
  // The new amount can go to the part as a whole, because an entry with several parts was refused
  // above. A charge without parts skips the loop.
  const paymentDetails = entry.paymentDetails.map(part => ({ ...part, amount }))
  for (const part of paymentDetails) correctPayment(tenant, part, { sourceId: entryId, transactionDate, description })
  // The entry was copied before the movement changed, so it still holds the old values.
  const correction = {
    id: randomUUID(),
    correctedAt: new Date().toISOString(),
    correctedByName: fullName(user),
    reason,
    oldAmount: entry.amount,
    newAmount: amount,
    oldTransactionDate: entry.transactionDate,
    newTransactionDate: transactionDate,
    oldDescription: entry.description,
    newDescription: description,
  }
  entryDetails(tenant).change(entryId, { paymentDetails, corrections: [...entry.corrections, correction] })
  logActivity(tenant, { type: ActivityLogType.AccountCorrected, description: reason, customerId, amount })
  return getEntry(tenant, customerId, entryId)
}

feature({
  for: ['SalonOwner'],
  routes: [
    post('/customers/:id/account/transactions/:entryId/reverse', (call, id, entryId) => {
      const { entry, reason } = entryToUndo(call, id, entryId, EntryType.Payment)
      const description = reason || 'Ödeme iptali'
      // The mark makes a second request fail with ALREADY_REVERSED. The new entry must be posted
      // before payBack, which needs its id as the source.
      entryDetails(call.tenant).change(entryId, { isReversed: true })
      const sourceId = postEntry(call.tenant, id, {
        type: EntryType.PaymentReversal,
        amount: entry.amount,
        description,
        reversalOfTransactionId: entryId,
      })
      payBack(call.tenant, entry.paymentDetails, { description, sourceId })
    }),
    post('/customers/:id/account/transactions/:entryId/cancel-charge', (call, id, entryId) => {
      const { reason } = entryToUndo(call, id, entryId, EntryType.Charge)
      cancelCharge(call.tenant, id, entryId, { description: reason || 'Borç iptali' })
    }),
    put('/customers/:id/account/transactions/:entryId/correct', correctEntry),
  ],
})
